#pragma once

#include <array>
#include <memory>
#include <vector>

#include "base/math3d.h"
#include "res/attr.h"
#include "res/world_res.h"

class C3dGround;
class C3dModelInstance;

// A complete tree of the map in x and z: depth 0 is the root, depth 5 the leaves.
class CQuadTreeNode {
 public:
  static constexpr int kLeafDepth = 5, kNodeCount = 1365;

  void Subdivide(int depth);
  void SetGround(C3dGround* ground, int depth);
  void SetAttr(C3dAttr* attr, int depth);
  void CopyBounds(int depth, const std::vector<RswTreeNode>& source, std::size_t& next);
  void UpdateYBounds(int depth);
  void Insert(C3dModelInstance* instance, int depth);
  void Remove(C3dModelInstance* instance, int depth);
  CQuadTreeNode* FindLeaf(float x, float z);
  void Clear();

  CQuadTreeNode* m_parent = nullptr;
  std::array<std::unique_ptr<CQuadTreeNode>, 4> m_children;
  Vec3 m_min, m_max, m_center, m_half;
  int m_dirty = 1;
  std::vector<C3dModelInstance*> m_models;  // one may lie in several leaves
  C3dGround* m_ground = nullptr;
  CellRect m_groundRect;
  C3dAttr* m_attr = nullptr;
  CellRect m_attrRect;
};

// The leaves that a ray or segment meets.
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
