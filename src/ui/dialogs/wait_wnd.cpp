#include "ui/dialogs/wait_wnd.h"

#include "app/messages.h"
#include "login/login_messages.h"
#include "ui/ask_mode.h"
#include "ui/interface_bitmap.h"
#include "ui/make_controls.h"
#include "ui/text/dialog_text.h"

WindowSpec UIWaitWnd::GetSpec() {
  return {.id = kWndWait,
          .make = New<UIWaitWnd>,
          .place = PlaceDialog,
          .flags = WindowSpec::kAlwaysNew | WindowSpec::kClosesItself};
}

void UIWaitWnd::OnCreate(int cx, int cy) {
  m_viewer = MakeDialogText(*this, 10, 22, cx - 20, cy - 55);
  m_viewer->AddText(GetMsgString(kTextPleaseWait), kDialogLineLength);
  m_cancelButton = MakeButton(*this, "btn_cancel", kBtnCancel, 0, 50);
  m_cancelButton->Move((cx - m_cancelButton->m_w) / 2, 50);
}

void UIWaitWnd::SetText(std::string_view text) { SetDialogText(*m_viewer, text); }

MsgArg UIWaitWnd::SendMsg(UIWindow* /*sender*/, int message, MsgArg val1, MsgArg /*val2*/, MsgArg /*val3*/,
                          MsgArg /*val4*/) {
  if (message == UM_COMMAND && val1 == kBtnCancel) {
    AskMode(LM_CANCEL_WAIT);
  } else if (message == UM_LAYOUT) {
    m_cancelButton->Move((m_w - m_cancelButton->m_w) / 2, m_h - m_cancelButton->m_h - 5);
  }
  return 0;
}

void UIWaitWnd::OnDraw() { DrawBitmap(0, 0, GetInterfaceBitmap("유저인터페이스\\win_msgbox.bmp"), false); }
