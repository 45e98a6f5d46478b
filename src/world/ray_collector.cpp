#include "world/ray_collector.h"

#include <algorithm>

#include "world/quad_tree.h"

void CRayCollector::Collect(const Ray& ray, CQuadTreeNode& root) {
  CollectSegment({ray.origin, ray.dir, 999999}, root);
}

void CRayCollector::CollectSegment(const RaySegment& segment, CQuadTreeNode& root) {
  m_segment = segment;
  CollectLeaves(root, 0);
}

void CRayCollector::CollectLeaves(CQuadTreeNode& node, int depth) {
  if (depth == CQuadTreeNode::kLeafDepth) {
    m_leaves.push_back(&node);
    return;
  }
  for (auto& child : node.m_children) {
    if (IntersectBox({child->m_min, child->m_max})) CollectLeaves(*child, depth + 1);
  }
}

bool CRayCollector::IntersectBox(const Box& box) const {
  const float min[] = {box.min.x, box.min.y, box.min.z}, max[] = {box.max.x, box.max.y, box.max.z};
  const float origin[] = {m_segment.origin.x, m_segment.origin.y, m_segment.origin.z};
  const float dir[] = {m_segment.dir.x, m_segment.dir.y, m_segment.dir.z};
  float entry = -999999, exit = 999999;
  for (int axis = 0; axis < 3; ++axis) {
    const float center = (max[axis] + min[axis]) / 2, half = max[axis] - center;
    const float distance = center - origin[axis];
    if (CalcAbs(dir[axis]) > 0.00001f) {
      const auto [near, far] = std::minmax({(distance - half) / dir[axis], (distance + half) / dir[axis]});
      entry = std::max(entry, near);
      exit = std::min(exit, far);
      if (exit < entry || exit < 0) return false;
    } else if (CalcAbs(distance) > 0.7f * half) {
      return false;  // along the slab, and not well inside
    }
  }
  return m_segment.length >= (entry > 0 ? entry : exit);
}
