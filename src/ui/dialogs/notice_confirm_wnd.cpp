#include "ui/dialogs/notice_confirm_wnd.h"

#include "app/messages.h"
#include "app/modes/mode_messages.h"
#include "ui/ask_mode.h"
#include "ui/interface_bitmap.h"
#include "ui/make_controls.h"
#include "ui/text/dialog_text.h"

WindowSpec UINoticeConfirmWnd::GetSpec() {
  return {.id = kWndNoticeConfirm,
          .make = New<UINoticeConfirmWnd>,
          .place = PlaceDialog,
          .flags = WindowSpec::kAlwaysNew | WindowSpec::kClosesItself};
}

void UINoticeConfirmWnd::OnCreate(int cx, int cy) {
  constexpr int kDoYouAgree = 0;
  MakeButton(*this, "btn_ok", kBtnOk, 189, 96);
  MakeButton(*this, "btn_cancel", kBtnCancel, 234, 96);
  m_enterId = kBtnOk;
  MakeDialogText(*this, 10, 22, cx - 20, cy - 55)->AddText(GetMsgString(kDoYouAgree), kDialogLineLength);
}

MsgArg UINoticeConfirmWnd::SendMsg(UIWindow* sender, int message, MsgArg val1, MsgArg val2, MsgArg val3, MsgArg val4) {
  switch (message) {
    case UM_COMMAND:
      if (val1 == kBtnOk) AskMode(m_okModeMsg);
      if (val1 == kBtnCancel) AskMode(MM_QUIT);
      return 0;
    case UM_SETOKMSG:
      m_okModeMsg = static_cast<int>(val1);
      return 0;
    default:
      return UIFrameWnd::SendMsg(sender, message, val1, val2, val3, val4);
  }
}

void UINoticeConfirmWnd::OnDraw() { DrawBitmap(0, 0, GetInterfaceBitmap("유저인터페이스\\win_msgbox.bmp"), false); }
