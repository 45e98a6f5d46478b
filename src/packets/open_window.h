#pragma once

#include "ui/window_mgr.h"

// Makes the window, unless it is there already, and tells it something.
inline void OpenAndTell(int id, int message, MsgArg a = 0, MsgArg b = 0, MsgArg c = 0) {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  if (windows.MakeWindow(id)) windows.Tell(id, message, a, b, c);
}
