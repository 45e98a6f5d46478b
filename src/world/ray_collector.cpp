#include "world/ray_collector.h"

#include <algorithm>
#include <cmath>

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

// The ray through the middle of the screen is parallel to two sides as long as the camera isn't turned.
bool CRayCollector::IntersectBox(const Box& box) const {
  constexpr float kFar = 999999, kParallel = 0.00001f;
  const auto& [origin, dir, length] = m_segment;
  const Vec3 center = (box.min + box.max) * 0.5f, toCenter = center - origin, half = box.max - center;
  const float d[3] = {dir.x, dir.y, dir.z}, e[3] = {toCenter.x, toCenter.y, toCenter.z},
              h[3] = {half.x, half.y, half.z};
  float enter = -kFar, leave = kFar;
  for (int i = 0; i < 3; ++i) {
    if (std::fabs(d[i]) > kParallel) {
      const float t1 = (e[i] - h[i]) / d[i], t2 = (e[i] + h[i]) / d[i];
      enter = std::max(enter, std::min(t1, t2));
      leave = std::min(leave, std::max(t1, t2));
      if (leave < enter || leave < 0) return false;
    } else if (std::fabs(e[i]) > h[i]) {
      return false;
    }
  }
  return length >= (enter > 0 ? enter : leave);
}
