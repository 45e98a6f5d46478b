// The guild's notice. The master may send it once he has been through subject and body.
#include <array>

#include "app/messages.h"
#include "app/modes/mode_messages.h"
#include "ui/ask_mode.h"
#include "ui/edits/edit_ctrl_var_id.h"
#include "ui/make_controls.h"
#include "ui/window_mgr.h"
#include "windows/guild/guild_wnd.h"
#include "windows/guild/windows.h"

namespace {

class UIGuildNoticeWnd : public UIGuildWnd {
  static constexpr int kBtnSend = 233, kSubjectEdit = 237, kBodyEdit = 238;
  static constexpr int kSubject = 515, kBody = 516;

  int GetTabIndex() const override { return kNoticeTab; }

  void OnCreate(int cx, int cy) override {
    MakeTabs();
    m_subjectEdit = MakeEdit<UIEditCtrlVarId>(*this, 50, 66, cx - 60, 16, 60, 242);
    m_subjectEdit->m_id = kSubjectEdit;
    for (int line = 0; UIEditCtrl * &edit : m_bodyEdits) {
      edit = MakeEdit<UIEditCtrlVarId>(*this, 5, 104 + 19 * line++, cx - 10, 16, 120, 242);
      edit->m_id = kBodyEdit;
    }
    m_subjectEdit->SetText(Guild().m_noticeSubject);
    m_bodyEdits[0]->SetText(Guild().m_noticeText);
    m_sendButton = MakeButton(*this, "btn_send", kBtnSend, cx - 46, cy - 24);
    Reload();
    UIWindowMgr::GetInstance().SetFocusEdit(m_subjectEdit);
  }

  void Reload() override { ShowControl(m_sendButton, IsMaster() && m_subjectChanged && m_bodyChanged); }

  void OnCommand(const Command& command) override {
    if (command.id == kSubjectEdit) m_subjectChanged = true;
    if (command.id == kBodyEdit) m_bodyChanged = true;
    if (command.id == kBtnSend) Send();
    Reload();
    UIGuildWnd::OnCommand(command);
  }

  void Send() {
    std::string body;
    for (UIEditCtrl* edit : m_bodyEdits) {
      if (!edit->GetText().empty()) body += edit->GetText() + ' ';
    }
    if (IsMaster()) {
      AskMode(MM_GUILD_NOTICE, Guild().m_guildId, ToMsgArg(m_subjectEdit->GetText().c_str()), ToMsgArg(body.c_str()));
    }
    m_subjectChanged = m_bodyChanged = false;
  }

  void OnDraw() override {
    UIGuildWnd::OnDraw();
    TextOut(5, 67, FormatToString("%s:", GetMsgString(kSubject)));
    TextOut(5, 86, GetMsgString(kBody));
  }

  UIEditCtrl* m_subjectEdit = nullptr;
  std::array<UIEditCtrl*, 9> m_bodyEdits{};
  UIBitmapButton* m_sendButton = nullptr;
  bool m_subjectChanged = false, m_bodyChanged = false;
};

}  // namespace

void AddGuildNoticeWnd() { AddGuildPage(kWndGuildNotice, New<UIGuildNoticeWnd>); }
