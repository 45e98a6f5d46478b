#include "data/client_context.h"
#include "ui/frame_window.h"
#include "ui/manager/snap_mgr.h"
#include "ui/window_mgr.h"

// Frames snap to each other only when the player has asked for it ("/window"), to the screen's edges always.
void UIWindowMgr::SaveWndRect(UIFrameWnd* window) {
  if (!CClientContext::GetInstance().m_isWindowCmdOn) return;
  m_snapRects[window].Set(window->m_x, window->m_y, window->m_w, window->m_h);
}

void UIWindowMgr::RemoveWndRect(UIFrameWnd* window) { m_snapRects.erase(window); }

// What puts the window flush against the first edge in reach, for each axis. A group that moves together doesn't snap
// to itself; sticky: the window is moved as one of the anchor's group.
void UIWindowMgr::GetSnapOffsets(UIFrameWnd* window, int& dx, int& dy, bool isSticky) {
  const CSnapMgr& snap = CSnapMgr::GetInstance();
  SnapEdges moving, screen;
  moving.Set(window->m_x, window->m_y, window->m_w, window->m_h);
  screen.Set(0, 0, m_screenWidth, m_screenHeight);
  screen.Mirror();
  const Point toScreen = screen.GetSnapOffset(moving);
  dx = toScreen.x;
  dy = toScreen.y;

  const auto isPassedOver = [&](const UIFrameWnd* other) {
    const bool isInGroup = snap.IsInAnchorGroup(other), isLinked = snap.AreLinked(window, other);
    if (other == window || !other->m_show) return true;
    if (isSticky) return snap.IsAnchor(other) || isLinked || isInGroup;
    return snap.IsAnchor(window) && (isInGroup || isLinked != isInGroup);
  };
  if (!CClientContext::GetInstance().m_isWindowCmdOn) m_snapRects.clear();  // nobody keeps them up to date
  for (const auto& [other, edges] : m_snapRects) {
    if (dx != 0 && dy != 0) return;
    if (isPassedOver(static_cast<const UIFrameWnd*>(other))) continue;
    const Point by = edges.GetSnapOffset(moving);
    if (dx == 0) dx = by.x;
    if (dy == 0) dy = by.y;
  }
}
