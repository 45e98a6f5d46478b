#include "ui/edits/edit_ctrl2.h"

#include "ui/window_mgr.h"

MsgArg UIEditCtrl2::SendMsg(UIWindow* sender, int message, MsgArg val1, MsgArg val2, MsgArg val3, MsgArg val4) {
  if (message != UM_ENTER) return UIEditCtrl::SendMsg(sender, message, val1, val2, val3, val4);
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  if (windows.IsLastFocusable(windows.GetFocusEdit())) {
    windows.FocusFirstSibling();
  } else {
    windows.FocusNext();
  }
  return UIWindow::SendMsg(sender, message);
}
