#pragma once

#include "ui/buttons/button.h"
#include "ui/window_mgr.h"

// Ends a press for which the control has taken the mouse. True when that is still over it: a click.
inline bool EndPress(const UIWindow& control, int x, int y) {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  if (windows.GetCapture() != &control) return false;
  windows.ReleaseCapture();
  return Rect{0, 0, control.m_w, control.m_h}.Contains(x, y);
}

// A button may have been disabled meanwhile.
inline bool EndPress(UIButton& button, int x, int y) {
  if (UIWindowMgr::GetInstance().GetCapture() != &button) return false;
  const bool isClick = EndPress(static_cast<const UIWindow&>(button), x, y) && !button.m_disabled;
  button.SetState(isClick);
  return isClick;
}
