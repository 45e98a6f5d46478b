#include "app/messages.h"
#include "data/client_context.h"
#include "game/notices.h"
#include "ui/edits/edit_ctrl.h"
#include "ui/frame_window.h"
#include "ui/window_mgr.h"
#include "windows/talk/answering.h"
#include "windows/talk/windows.h"

namespace {

// Asks what whispers shall be answered with while the player is away.
class UIAutoMessageWnd : public UIFrameWnd {
  static constexpr int kSwitchedOn = 942, kPrompt = 944;  // texts

  void OnCreate(int /*cx*/, int /*cy*/) override {
    m_edit = MakeAnswerLine(*this, 100);
    m_edit->SetText(CClientContext::GetInstance().m_autoReplyText);
    m_escId = kBtnCancel;
    UIWindowMgr::GetInstance().SetFocusEdit(m_edit);  // or the player says it aloud
  }

  void OnDraw() override {
    DrawSysBox();
    TextOut(15, 6, GetMsgString(kPrompt));
  }

  void OnCommand(const Command& command) override {
    if (command.id == kBtnCancel) Close();
    if (command.id != kBtnOk) return;
    CClientContext& context = CClientContext::GetInstance();
    context.m_autoReplyText = m_edit->GetText();
    context.m_autoReply = 1;  // Esc has switched it off meanwhile, perhaps
    Chat(GetMsgString(kSwitchedOn), kChatPaleYellow);
    Close();
  }

  UIEditCtrl* m_edit = nullptr;
};

}  // namespace

void AddAutoMessageWnd() {
  AddWindowSpec(
      {.id = kWndAutoMessage, .make = New<UIAutoMessageWnd>, .size = {280, 48}, .place = PlaceShifted(185, 180)});
}
