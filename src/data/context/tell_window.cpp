#include "data/context/tell_window.h"

#include "ui/window.h"
#include "ui/window_mgr.h"

void RefreshWindow(int windowId) { TellWindow(windowId, UM_REFRESHITEM); }

void RedrawWindow(int windowId) {
  if (UIWindow* window = UIWindowMgr::GetInstance().GetWindow(windowId)) window->InvalidateAll();
}

void TellWindow(int windowId, int message) {
  if (UIWindow* window = UIWindowMgr::GetInstance().GetWindow(windowId)) window->SendMsg(nullptr, message);
}
