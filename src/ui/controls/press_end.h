#pragma once

#include "ui/controls/button.h"
#include "ui/window_mgr.h"

// Ends a press that began on the button. True when the mouse is still over it: a click.
inline bool EndPress(UIButton& button, int x, int y) {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  if (button.m_disabled || windows.GetCapture() != &button) return false;
  windows.ReleaseCapture();
  const bool isInside = Rect{0, 0, button.m_w, button.m_h}.Contains(x, y);
  button.SetState(isInside);
  return isInside;
}
