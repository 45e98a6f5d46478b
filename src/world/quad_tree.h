#pragma once

#include <array>
#include <memory>
#include <optional>
#include <utility>
#include <vector>

#include "base/math3d.h"
#include "res/attr.h"
#include "res/world_res.h"

class C3dGround15;
class C3dModelInstance;

// A complete tree of the map in x and z: depth 0 is the root, depth 5 the leaves. Leaves hold the models that stand
// there; the camera walks the tree to find what it sees.
class CQuadTreeNode {
 public:
  static constexpr int kLeafDepth = 5;

  void Subdivide(int depth);
  void SetGround(C3dGround15* ground, int depth);
  void SetAttr(C3dAttr* attr, int depth);
  // From a world file, beginning at the record `next`.
  void CopyBounds(int depth, const std::vector<RswTreeNode>& source, std::size_t& next);
  void UpdateYBounds(int depth);
  void Insert(C3dModelInstance* instance, int depth);
  void Remove(C3dModelInstance* instance, int depth);
  std::vector<C3dModelInstance*>& FindLeaf(float x, float z);
  void Clear();

  CQuadTreeNode* m_parent = nullptr;
  std::array<std::unique_ptr<CQuadTreeNode>, 4> m_children;  // low x low z, high x low z, low x high z, high x high z
  Vec3 m_min, m_max, m_center, m_half;
  int m_dirty = 1;                          // models have come or gone: the height range must be found again
  std::vector<C3dModelInstance*> m_models;  // one may lie in several leaves
  C3dGround15* m_ground = nullptr;
  CellRect m_groundRect;
  C3dAttr* m_attr = nullptr;
  CellRect m_attrRect;

 private:
  void MarkDirty();

  // The heights that the world file gave. They may cover what can't be found again: water, moving parts.
  std::optional<std::pair<float, float>> m_storedRange;
};
