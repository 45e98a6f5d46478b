#include "login/windows.h"

#include "login/change_name_wnd.h"
#include "login/email_address_wnd.h"
#include "login/login_wnd.h"
#include "login/make_char_wnd.h"
#include "login/notice_wnd.h"
#include "login/second_password_edit_wnd.h"
#include "login/sel_char_for_u_server_wnd.h"
#include "login/select_char_wnd.h"
#include "login/select_server_wnd.h"

void AddLoginWindows() {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  windows.AddWindowSpecs({UIChangeNameWnd::GetSpec(), UILoginWnd::GetSpec(), UIMakeCharWnd::GetSpec(),
                          UINoticeWnd::GetSpec(), UISecondPasswordEditWnd::GetSpec(),
                          UISecondPasswordInputWnd::GetSpec(), UISelCharForUServerWnd::GetSpec(),
                          UISelectCharWnd::GetSpec(), UISelectServerWnd::GetSpec()});
  windows.m_makeEmailAddressWnd = New<UIEmailAddressWnd>;
}
