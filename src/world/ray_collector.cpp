#include "world/ray_collector.h"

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
