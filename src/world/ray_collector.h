#pragma once

#include <vector>

#include "base/math3d.h"

class CQuadTreeNode;

// The leaves of the map's tree that a ray or segment meets, in the tree's order.
class CRayCollector {
 public:
  void Collect(const Ray& ray, CQuadTreeNode& root);
  void CollectSegment(const RaySegment& segment, CQuadTreeNode& root);
  bool IntersectBox(const Box& box) const;

  std::vector<CQuadTreeNode*> m_leaves;
  RaySegment m_segment;

 private:
  void CollectLeaves(CQuadTreeNode& node, int depth);
};
