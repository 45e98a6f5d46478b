#include "app/messages.h"
#include "app/modes/mode_messages.h"
#include "ui/ask_mode.h"
#include "ui/frame_window.h"
#include "ui/make_controls.h"
#include "ui/window_mgr.h"
#include "windows/talk/windows.h"

namespace {

// Asks what a skill shall write on the ground.
class UIGraffiStrboxWnd : public UIFrameWnd {
 protected:
  void OnCreate(int /*cx*/, int /*cy*/) override {
    m_edit = MakeEdit(*this, 22, 50, 240, 16, 78, 242);
    MakeOkCancel(*this, -91);
    m_enterId = kBtnOk;
    UIWindowMgr::GetInstance().SetFocusEdit(m_edit);
  }

  void OnDraw() override {
    constexpr int kPrompt = 436;
    DrawBody(DrawTitleBar(false, {}));
    DrawButtonBar(2);
    DrawRaised(16, 22, kPrompt);
  }

  MsgArg OnMessage(const Message& message) override {
    if (message.id == UM_SETSKILL && message.a) m_skill = *FromMsgArg<const CellSkill>(message.a);
    return UIFrameWnd::OnMessage(message);
  }

  void OnCommand(const Command& command) override {
    if (command.id == kBtnOk) {
      m_skill.text = m_edit->GetText();
      AskMode(MM_GROUND_SKILL_TEXT, ToMsgArg(&m_skill));
    }
    if (command.id == kBtnOk || command.id == kBtnCancel) Close();
  }

  void DrawRaised(int x, int y, int text) {
    TextOut(x + 1, y + 1, GetMsgString(text), 0, 0, 12, Rgb(255, 255, 255));
    TextOut(x, y, GetMsgString(text));
  }

 private:
  UIEditCtrl* m_edit = nullptr;
  CellSkill m_skill;
};

// The same for what a trap shall say.
class UITalkboxTrapInputWnd : public UIGraffiStrboxWnd {
  void OnDraw() override {
    constexpr int kTitle = 435;
    UIGraffiStrboxWnd::OnDraw();
    DrawRaised(16, 2, kTitle);
  }
};

}  // namespace

void AddGroundTextWnds() {
  constexpr auto kFlags = WindowSpec::kAlwaysNew | WindowSpec::kClosesItself;
  const auto place = PlaceScaled(185, 300, -60);
  AddWindowSpec({.id = kWndTalkboxTrapInput, .make = New<UITalkboxTrapInputWnd>, .place = place, .flags = kFlags});
  AddWindowSpec({.id = kWndGraffiStrbox, .make = New<UIGraffiStrboxWnd>, .place = place, .flags = kFlags});
}
