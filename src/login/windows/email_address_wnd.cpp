#include "login/windows/email_address_wnd.h"

#include "app/client_info.h"
#include "app/messages.h"
#include "login/ask_login.h"
#include "ui/controls/button.h"
#include "ui/edits/edit_ctrl.h"
#include "ui/window_mgr.h"

void UIEmailAddressWnd::OnCreate(int cx, int cy) {
  constexpr int kLongest = 49, kBack = 232;
  m_edit = MakeChild<UIEditCtrl>(15, 22, cx - 77, 16);
  m_edit->SetLimit(kLongest);
  m_edit->SetBackColor(kBack, kBack, kBack);
  m_edit->m_maskChar = '*';
  UIWindowMgr::GetInstance().SetFocusEdit(m_edit);
  MakeBitmapButton(*this, "유저인터페이스\\btn_ok", kBtnOk, cx - 55, cy - 28);
  m_enterId = kBtnOk;
}

void UIEmailAddressWnd::OnDraw() {
  constexpr int kHomePrompt = 1815, kPrompt = 299;
  DrawSysBox();
  TextOut(15, 6, GetMsgString(g_serviceType == kServiceKorea ? kHomePrompt : kPrompt));
}

MsgArg UIEmailAddressWnd::SendMsg(UIWindow* sender, int message, MsgArg val1, MsgArg val2, MsgArg val3, MsgArg val4) {
  if (message != UM_COMMAND) return UIFrameWnd::SendMsg(sender, message, val1, val2, val3, val4);
  if (val1 == kBtnOk) AskLogin(LM_SET_EMAIL, ToMsgArg(m_edit->GetText().c_str()));
  UIWindowMgr::GetInstance().m_modalResult = static_cast<int>(val1);
  return 0;
}
