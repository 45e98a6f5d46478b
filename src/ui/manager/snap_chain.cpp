#include <algorithm>

#include "ui/frame_window.h"
#include "ui/manager/snap_mgr.h"
#include "ui/window_mgr.h"

// The height of a window and of the chain that hangs on one side of it. Links may be older than the last move, so the
// walk ends after as many steps as there are windows.
int CSnapMgr::GetChainHeight(const SnapObject& start, int side) const {
  int height = start.m_wnd->m_h;
  const SnapObject* object = &start;
  for (std::size_t steps = 1; steps < m_objects.size(); ++steps) {
    const auto& links = object->m_links[side];
    const auto next = std::find_if(links.rbegin(), links.rend(), [](auto* link) { return link->m_wnd->m_h > 0; });
    if (next == links.rend()) break;
    object = *next;
    height += object->m_wnd->m_h;
  }
  return height;
}

// What hangs below moves down. Where the chain ends at the screen's bottom, or the window stands above the anchor, the
// bottom stays and everything above it moves up instead.
void CSnapMgr::MoveChain(UIFrameWnd* window, int dx, int dy, int side) {
  SnapObject* changed = Find(window);
  if (!changed || side == SnapObject::kNone) return;
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  const auto move = [&](UIFrameWnd& moved) {
    moved.m_x += dx;
    moved.m_y += dy;
    windows.SaveWndRect(&moved);
  };

  const bool beginsAtTop = window->m_y + window->m_h == GetChainHeight(*changed, SnapObject::kTop);
  const bool endsAtBottom = window->m_y - dy + GetChainHeight(*changed, SnapObject::kBottom) == windows.m_screenHeight;
  if (!beginsAtTop && (changed != m_anchor || endsAtBottom)) {
    const auto isAboveAnchor = [&] {
      const Objects above = m_anchor ? Collect(m_anchor, SnapObject::kTop) : Objects();
      return std::find(above.begin(), above.end(), changed) != above.end();
    };
    if (side == SnapObject::kBottom && (endsAtBottom || isAboveAnchor())) {
      side = SnapObject::kTop;
      dy = -dy;
    }
    if (side == SnapObject::kTop) move(*window);
  }
  for (const SnapObject* object : Collect(changed, side)) {
    if (object != changed) move(*object->m_wnd);
  }
  Relink(window);
}
