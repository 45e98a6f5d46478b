#include <cstdlib>
#include <utility>

#include "ui/manager/snap_mgr.h"

namespace {

constexpr int kReach = 10;

bool IsNear(const SnapEdges::Edge& a, const SnapEdges::Edge& b) { return std::abs(a.at - b.at) <= kReach; }

// Edges that only touch at their ends count.
bool RunBeside(const SnapEdges::Edge& a, const SnapEdges::Edge& b) { return a.from <= b.to && b.from <= a.to; }

// Moves the second edge onto the first when it is near enough.
bool Snap(const SnapEdges::Edge& to, const SnapEdges::Edge& edge, int& offset) {
  if (!IsNear(to, edge)) return false;
  offset = to.at - edge.at;
  return true;
}

}  // namespace

void SnapEdges::Set(int x, int y, int w, int h) {
  left = {x, y, y + h};
  right = {x + w, y, y + h};
  top = {y, x, x + w};
  bottom = {y + h, x, x + w};
}

void SnapEdges::Mirror() {
  std::swap(left, right);
  std::swap(top, bottom);
}

Point SnapEdges::GetSnapOffset(const SnapEdges& moving) const {
  Point by;
  if (RunBeside(left, moving.left) && (Snap(left, moving.right, by.x) || Snap(right, moving.left, by.x))) {
    if (!Snap(top, moving.top, by.y)) Snap(bottom, moving.bottom, by.y);
  }
  if (RunBeside(top, moving.top) && (Snap(top, moving.bottom, by.y) || Snap(bottom, moving.top, by.y))) {
    if (!Snap(left, moving.left, by.x)) Snap(right, moving.right, by.x);
  }
  return by;
}
