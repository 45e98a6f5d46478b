#include "login/windows/windows.h"

#include "login/windows/login_wnd.h"
#include "login/windows/make_char_wnd.h"
#include "login/windows/notice_wnd.h"
#include "login/windows/second_password_edit_wnd.h"
#include "login/windows/sel_char_for_u_server_wnd.h"
#include "login/windows/select_char_wnd.h"
#include "login/windows/select_server_wnd.h"

void AddLoginWindows() {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  windows.AddWindowSpecs({UILoginWnd::GetSpec(), UIMakeCharWnd::GetSpec(), UINoticeWnd::GetSpec(),
                          UISecondPasswordEditWnd::GetSpec(), UISecondPasswordInputWnd::GetSpec(),
                          UISelCharForUServerWnd::GetSpec(), UISelectCharWnd::GetSpec(), UISelectServerWnd::GetSpec()});
  AddChangeNameWnd();
  AddEmailAddressWnd();
}
