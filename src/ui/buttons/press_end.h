#pragma once

#include "ui/buttons/button.h"
#include "ui/window_mgr.h"

// Ends a press that began on the button. True when the mouse is still over it, and it hasn't been disabled
// meanwhile: a click.
inline bool EndPress(UIButton& button, int x, int y) {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  if (windows.GetCapture() != &button) return false;
  windows.ReleaseCapture();
  const bool isInside = !button.m_disabled && Rect{0, 0, button.m_w, button.m_h}.Contains(x, y);
  button.SetState(isInside);
  return isInside;
}
