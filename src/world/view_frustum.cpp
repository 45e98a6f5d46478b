#include <cmath>

#include "render/renderer.h"
#include "world/quad_tree.h"
#include "world/view.h"

void CViewFrustum::Build(const Matrix& view) {
  const CRenderer& renderer = *CRenderer::GetInstance();
  const float across = renderer.m_aspectCot, down = renderer.m_cot;
  const Plane inView[6] = {{{-across, 0, 1}, 0}, {{across, 0, 1}, 0}, {{0, -down, 1}, 0},
                           {{0, down, 1}, 0},    {{0, 0, 1}, -10},    {{0, 0, -1}, 1500}};
  for (int i = 0; i < 6; ++i) {
    const Vec3& n = inView[i].normal;
    const auto along = [&](const float* row) { return n.x * row[0] + n.y * row[1] + n.z * row[2]; };
    m_planes[i] = {{along(view.m[0]), along(view.m[1]), along(view.m[2])}, along(view.m[3]) + inView[i].d};
  }
}

CViewFrustum::Test CViewFrustum::TestBox(const OrientedBox& box) const {
  Test result = kInside;
  for (const Plane& plane : m_planes) {
    float reach = 0;
    for (int k = 0; k < 3; ++k) reach += std::abs(plane.normal.Dot(box.axis[k])) * box.extent[k];
    const float distance = plane.normal.Dot(box.center) + plane.d;
    if (distance <= -reach) return kOutside;
    if (distance <= reach) result = kCrossing;
  }
  return result;
}

void CViewFrustum::CollectLeaves(const CQuadTreeNode& root) {
  m_inside.clear();
  m_crossing.clear();
  CollectChildren(root, 0, false);
}

void CViewFrustum::CollectChildren(const CQuadTreeNode& node, int depth, bool isInside) {
  for (const auto& child : node.m_children) {
    const Vec3& half = child->m_half;
    const Test test =
        isInside ? kInside : TestBox({{half.x, half.y, half.z}, child->m_center, {{1, 0, 0}, {0, 1, 0}, {0, 0, 1}}});
    if (test == kOutside) continue;
    if (depth + 1 < CQuadTreeNode::kLeafDepth) {
      CollectChildren(*child, depth + 1, test == kInside);
    } else {
      (test == kInside ? m_inside : m_crossing).push_back(child.get());
    }
  }
}
