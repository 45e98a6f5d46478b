#include "ui/manager/snap_mgr.h"

#include <algorithm>
#include <cstdlib>

#include "ui/frame_window.h"
#include "ui/window_mgr.h"

namespace {

constexpr SnapObject::Side kOpposite[] = {SnapObject::kRight, SnapObject::kBottom, SnapObject::kLeft, SnapObject::kTop};

SnapEdges GetEdges(const UIFrameWnd& window) {
  SnapEdges edges;
  edges.Set(window.m_x, window.m_y, window.m_w, window.m_h);
  return edges;
}

bool Touch(const SnapEdges::Edge& a, const SnapEdges::Edge& b) {
  return a.at == b.at && a.from <= b.to && b.from <= a.to;
}

template <class Container, class Value>
bool Contains(const Container& container, const Value& value) {
  return std::find(container.begin(), container.end(), value) != container.end();
}

}  // namespace

SnapObject::Side SnapObject::TouchSide(const SnapObject& other) const {
  const SnapEdges mine = GetEdges(*m_wnd), theirs = GetEdges(*other.m_wnd);
  if (Touch(mine.left, theirs.right)) return kLeft;
  if (Touch(mine.right, theirs.left)) return kRight;
  if (Touch(mine.top, theirs.bottom)) return kTop;
  if (Touch(mine.bottom, theirs.top)) return kBottom;
  return kNone;
}

void SnapObject::Unlink(SnapObject* other) {
  for (auto& links : m_links) links.remove(other);
}

void SnapObject::Link(SnapObject* other, Side side) {
  Unlink(other);
  other->Unlink(this);
  if (side == kNone) return;
  m_links[side].push_back(other);
  other->m_links[kOpposite[side]].push_back(this);
}

CSnapMgr& CSnapMgr::GetInstance() {
  static CSnapMgr instance;
  return instance;
}

SnapObject* CSnapMgr::Find(const UIFrameWnd* window) const {
  const auto at =
      std::find_if(m_objects.begin(), m_objects.end(), [=](auto& object) { return object->m_wnd == window; });
  return at != m_objects.end() ? at->get() : nullptr;
}

void CSnapMgr::AddAnchor(UIFrameWnd* window) {
  if (m_anchor || Find(window)) return;
  m_anchor = m_objects.emplace_back(std::make_unique<SnapObject>()).get();
  m_anchor->m_wnd = window;
}

void CSnapMgr::Add(UIFrameWnd* window) {
  if (Find(window)) return;
  auto added = std::make_unique<SnapObject>();
  added->m_wnd = window;
  for (const auto& object : m_objects) added->Link(object.get(), added->TouchSide(*object));
  m_objects.push_back(std::move(added));
}

void CSnapMgr::Remove(UIFrameWnd* window) {
  SnapObject* removed = Find(window);
  if (!removed) return;
  if (removed == m_anchor) m_anchor = nullptr;
  for (const auto& object : m_objects) object->Unlink(removed);
  m_objects.remove_if([=](auto& object) { return object.get() == removed; });
}

void CSnapMgr::DeleteAll() {
  m_objects.clear();
  m_anchor = nullptr;
}

bool CSnapMgr::IsRegistered(const UIFrameWnd* window) const { return Find(window) != nullptr; }

bool CSnapMgr::IsAnchor(const UIFrameWnd* window) const { return m_anchor && m_anchor->m_wnd == window; }

bool CSnapMgr::IsInAnchorGroup(const UIFrameWnd* window) const {
  return m_anchor && AreLinked(window, m_anchor->m_wnd);
}

bool CSnapMgr::AreLinked(const UIFrameWnd* a, const UIFrameWnd* b) const {
  SnapObject* from = Find(a);
  const SnapObject* to = Find(b);
  return from && to && from != to && Contains(Collect(from), to);
}

// Everything that hangs on the object, through the links of one side or of all. The object itself comes first.
CSnapMgr::Objects CSnapMgr::Collect(SnapObject* from, int side) const {
  for (const auto& object : m_objects) object->m_visited = 0;
  Objects found;
  const auto visit = [&](SnapObject* object) {
    if (!std::exchange(object->m_visited, 1)) found.push_back(object);
  };
  visit(from);
  for (std::size_t i = 0; i < found.size(); ++i) {
    for (int s = 0; s < 4; ++s) {
      if (side != SnapObject::kNone && side != s) continue;
      for (SnapObject* link : found[i]->m_links[s]) visit(link);
    }
  }
  return found;
}

// The windows that move with the anchor; none for any other window.
CSnapMgr::Objects CSnapMgr::GetGroupOf(const UIFrameWnd* anchor) const {
  if (!IsAnchor(anchor)) return {};
  Objects group = Collect(m_anchor);
  group.erase(group.begin());
  return group;
}

void CSnapMgr::BeginGroupMove(UIFrameWnd* window) {
  for (const SnapObject* object : GetGroupOf(window)) object->m_wnd->SavePos();
}

Point CSnapMgr::SnapGroup(UIFrameWnd* window, int dx, int dy) {
  Point largest;
  for (const SnapObject* object : GetGroupOf(window)) {
    UIFrameWnd& member = *object->m_wnd;
    const Point before{member.m_x, member.m_y};
    member.MoveRelative(dx, dy);
    Point by;
    UIWindowMgr::GetInstance().GetSnapOffsets(&member, by.x, by.y, true);
    member.m_x = before.x;
    member.m_y = before.y;
    if (std::abs(by.x) > std::abs(largest.x)) largest.x = by.x;
    if (std::abs(by.y) > std::abs(largest.y)) largest.y = by.y;
  }
  return largest;
}

void CSnapMgr::MoveGroup(UIFrameWnd* window, int dx, int dy) {
  for (const SnapObject* object : GetGroupOf(window)) {
    object->m_wnd->MoveRelative(dx, dy);
    UIWindowMgr::GetInstance().SaveWndRect(object->m_wnd);
  }
}

void CSnapMgr::Relink(UIFrameWnd* window) {
  if (!Find(window)) return;
  for (const auto& a : m_objects) {
    for (const auto& b : m_objects) {
      if (a != b) a->Link(b.get(), a->TouchSide(*b));
    }
  }
}
