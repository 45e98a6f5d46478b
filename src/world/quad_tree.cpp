#include "world/quad_tree.h"

#include <algorithm>

#include "world/ground.h"
#include "world/model_instance.h"

namespace {

constexpr float kNoLimit = 999999;

}  // namespace

void CQuadTreeNode::Subdivide(int depth) {
  m_min.y = -kNoLimit;
  m_max.y = kNoLimit;
  m_center = {(m_min.x + m_max.x) / 2, 0, (m_min.z + m_max.z) / 2};
  m_half = m_max - m_center;
  if (depth == kLeafDepth) return;
  for (int i = 0; i < 4; ++i) {
    m_children[i] = std::make_unique<CQuadTreeNode>();
    CQuadTreeNode& child = *m_children[i];
    child.m_parent = this;
    child.m_min.x = i % 2 ? m_center.x : m_min.x;
    child.m_max.x = i % 2 ? m_max.x : m_center.x;
    child.m_min.z = i / 2 ? m_center.z : m_min.z;
    child.m_max.z = i / 2 ? m_max.z : m_center.z;
    child.Subdivide(depth + 1);
  }
}

void CQuadTreeNode::SetGround(C3dGround15* ground, int depth) {
  m_dirty = 1;
  m_ground = ground;
  ground->WorldToCell(m_min.x, m_min.z, m_groundRect.x0, m_groundRect.z0);
  ground->WorldToCell(m_max.x, m_max.z, m_groundRect.x1, m_groundRect.z1);
  // With an odd number of cells the grid begins half a cell beside the tree.
  m_groundRect.x0 = std::clamp(m_groundRect.x0, 0, ground->m_width - 1);
  m_groundRect.x1 = std::clamp(m_groundRect.x1, 0, ground->m_width - 1);
  m_groundRect.z0 = std::clamp(m_groundRect.z0, 0, ground->m_height - 1);
  m_groundRect.z1 = std::clamp(m_groundRect.z1, 0, ground->m_height - 1);
  if (depth == kLeafDepth) return;
  for (auto& child : m_children) child->SetGround(ground, depth + 1);
}

void CQuadTreeNode::SetAttr(C3dAttr* attr, int depth) {
  m_dirty = 1;
  m_attr = attr;
  attr->WorldToCell(m_min.x, m_min.z, m_attrRect.x0, m_attrRect.z0);
  attr->WorldToCell(m_max.x, m_max.z, m_attrRect.x1, m_attrRect.z1);
  // Picking walks these cells in each frame. A node beside the grid keeps none.
  m_attrRect.x0 = std::max(m_attrRect.x0, 0);
  m_attrRect.z0 = std::max(m_attrRect.z0, 0);
  m_attrRect.x1 = std::min(m_attrRect.x1, attr->m_width - 1);
  m_attrRect.z1 = std::min(m_attrRect.z1, attr->m_height - 1);
  if (depth == kLeafDepth) return;
  for (auto& child : m_children) child->SetAttr(attr, depth + 1);
}

void CQuadTreeNode::CopyBounds(int depth, const std::vector<RswTreeNode>& source, std::size_t& next) {
  const RswTreeNode& bounds = source[next++];
  m_dirty = 0;
  m_max = bounds.max;
  m_min = bounds.min;
  m_half = bounds.half;
  m_center = bounds.center;
  m_storedRange = {bounds.min.y, bounds.max.y};
  if (depth == kLeafDepth) return;
  for (auto& child : m_children) child->CopyBounds(depth + 1, source, next);
}

void CQuadTreeNode::UpdateYBounds(int depth) {
  m_dirty = 0;
  if (depth < kLeafDepth) {
    for (auto& child : m_children) {
      if (child->m_dirty) child->UpdateYBounds(depth + 1);
    }
    return;
  }
  float groundMin, groundMax, attrMin, attrMax;
  m_ground->GetRectHeightRange(m_groundRect, groundMin, groundMax);
  m_attr->GetHeightRange(m_attrRect, attrMin, attrMax);
  m_min.y = std::min(groundMin, attrMin);
  m_max.y = std::max(groundMax, attrMax);
  if (m_storedRange) {
    m_min.y = std::min(m_min.y, m_storedRange->first);
    m_max.y = std::max(m_max.y, m_storedRange->second);
  }
  for (const C3dModelInstance* model : m_models) {
    m_min.y = std::min(m_min.y, model->m_boundMin.y);
    m_max.y = std::max(m_max.y, model->m_boundMax.y);
  }
  for (CQuadTreeNode* node = this; node; node = node->m_parent) {
    node->m_min.y = std::min(node->m_min.y, m_min.y);
    node->m_max.y = std::max(node->m_max.y, m_max.y);
    node->m_center.y = (node->m_min.y + node->m_max.y) / 2;
    node->m_half = node->m_max - node->m_center;
  }
}

// Models are sorted by x and z alone: one that hangs high above the ground belongs to the tree as well.
void CQuadTreeNode::Insert(C3dModelInstance* instance, int depth) {
  if (depth == kLeafDepth) {
    m_models.push_back(instance);
    MarkDirty();
    return;
  }
  for (auto& child : m_children) {
    const Box column{{child->m_min.x, -kNoLimit, child->m_min.z}, {child->m_max.x, kNoLimit, child->m_max.z}};
    if (IntersectBoxOrientedBox(column, instance->m_box)) child->Insert(instance, depth + 1);
  }
}

void CQuadTreeNode::Remove(C3dModelInstance* instance, int depth) {
  if (depth == kLeafDepth) {
    if (std::erase(m_models, instance) > 0) MarkDirty();
    return;
  }
  for (auto& child : m_children) {
    if (child) child->Remove(instance, depth + 1);
  }
}

std::vector<C3dModelInstance*>& CQuadTreeNode::FindLeaf(float x, float z) {
  CQuadTreeNode* node = this;
  while (node->m_children[0]) {
    const int child = (x >= node->m_center.x ? 1 : 0) + (z >= node->m_center.z ? 2 : 0);
    node = node->m_children[child].get();
  }
  return node->m_models;
}

void CQuadTreeNode::Clear() {
  for (auto& child : m_children) child.reset();
  m_models.clear();
}

void CQuadTreeNode::MarkDirty() {
  for (CQuadTreeNode* node = this; node; node = node->m_parent) node->m_dirty = 1;
}
