#pragma once

#include <algorithm>

#include "ui/window.h"
#include "ui/window_mgr.h"

// To that place, or as near to it as a small screen allows.
inline void MoveOnScreen(UIWindow& window, int x, int y) {
  const UIWindowMgr& windows = UIWindowMgr::GetInstance();
  window.Move(std::max(std::min(x, windows.m_screenWidth - window.m_w), 0),
              std::max(std::min(y, windows.m_screenHeight - window.m_h), 0));
}
