#include "windows/info/windows.h"

#include "windows/info/menu_wnd.h"
#include "windows/info/say_dialog_wnd.h"

void AddInfoWindows() { UIWindowMgr::GetInstance().AddWindowSpecs({UIMenuWnd::GetSpec(), UISayDialogWnd::GetSpec()}); }
