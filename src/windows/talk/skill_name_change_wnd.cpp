#include <string>

#include "app/modes/mode_messages.h"
#include "data/skills/skill_info.h"
#include "ui/ask_mode.h"
#include "ui/edits/edit_ctrl.h"
#include "ui/frame_window.h"
#include "ui/window_mgr.h"
#include "windows/talk/answering.h"
#include "windows/talk/windows.h"

namespace {

// Asks for a skill's new name. No menu offers it, and the mode has no request for the answer.
class UISkillNameChangeWnd : public UIFrameWnd {
  void OnCreate(int /*cx*/, int /*cy*/) override {
    m_edit = MakeAnswerLine(*this, 29);
    UIWindowMgr::GetInstance().SetFocusEdit(m_edit);
  }

  void OnDraw() override {
    DrawSysBox();
    TextOut(15, 6, m_skillName);
  }

  MsgArg OnMessage(const Message& message) override {
    if (message.id != UM_SETSKILL) return UIFrameWnd::OnMessage(message);
    m_skillId = static_cast<int>(message.a);
    m_skillName = GetSkillName(m_skillId);
    m_edit->SetText(m_skillName);
    UIWindowMgr::GetInstance().SetFocusEdit(m_edit);
    return 0;
  }

  void OnCommand(const Command& command) override {
    if (command.id != kBtnOk) return;
    const std::string name = m_edit->GetText();
    if (m_skillId != -1 && !name.empty()) AskMode(MM_SKILL_RENAME, m_skillId, ToMsgArg(name.c_str()));
    Close();
  }

  UIEditCtrl* m_edit = nullptr;
  int m_skillId = -1;
  std::string m_skillName;
};

}  // namespace

void AddSkillNameChangeWnd() {
  AddWindowSpec({.id = kWndSkillNameChange,
                 .make = New<UISkillNameChangeWnd>,
                 .size = {280, 48},
                 .place = PlaceShifted(185, 180)});
}
