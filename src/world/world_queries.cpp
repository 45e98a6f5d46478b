#include <cmath>

#include "world/model_instance.h"
#include "world/world.h"

namespace {

// What the player may stand on or bump into.
bool IsSolid(const C3dModelInstance& model) { return !model.m_volumeBoxes.empty() && model.m_blockType == 0; }

}  // namespace

// 0 free, 1 below the ground, 2 inside a model, 3 to 7 by the cell's type.
int CWorld::GetPointState(const Vec3& point) {
  const int type = m_attr->GetAttr(point.x, point.z);
  return type >= 1 && type <= 5 ? type + 2 : GetPointStateNoCell(point);
}

int CWorld::GetPointStateNoCell(const Vec3& point) {
  if (m_attr->GetHeight(point.x, point.z) < point.y) return 1;
  for (C3dModelInstance* model : m_quadRoot.FindLeaf(point.x, point.z)) {
    if (IsSolid(*model) && model->IsInside(point)) return 2;
  }
  return 0;
}

void CWorld::PushOutOfModels(Vec3& point) {
  for (C3dModelInstance* model : m_quadRoot.FindLeaf(point.x, point.z)) {
    if (!IsSolid(*model) || !model->IsInside(point)) continue;
    model->PushOut(point);
    return;
  }
}

float CWorld::GetHeight(const Vec3& point) {
  float height = m_attr->GetHeight(point.x, point.z);
  if (height == point.y) return height;
  for (C3dModelInstance* model : m_quadRoot.FindLeaf(point.x, point.z)) {
    if (IsSolid(*model)) model->GetTopHeight(point, height);
  }
  return height;
}

// Over the nearer edge of the cell, or over the other when that leads onto a blocked cell too.
void CWorld::NudgeOffBlockedCell(Vec3& point) {
  const auto toEdge = [size = static_cast<float>(m_attr->m_cellSize)](float position) {
    const float inCell = std::fmod(position + 10000, size);
    return inCell < size / 2 ? -inCell : size - inCell;
  };
  const auto beyond = [](float distance) { return distance < 0 ? distance - 0.5f : distance + 0.5f; };
  const float dx = toEdge(point.x), dz = toEdge(point.z);
  const Vec3 overX{point.x + beyond(dx), point.y, point.z}, overZ{point.x, point.y, point.z + beyond(dz)};
  const Vec3 first = std::abs(dz) < std::abs(dx) ? overZ : overX;
  const Vec3 second = std::abs(dz) > std::abs(dx) ? overZ : overX;
  point = m_attr->GetAttr(first.x, first.z) == 1 ? second : first;
}

void CWorld::WorldToCell(float x, float z, int& cellX, int& cellZ) const {
  cellX = static_cast<int>(x) / m_attr->m_cellSize + m_attr->m_width / 2;
  cellZ = static_cast<int>(z) / m_attr->m_cellSize + m_attr->m_height / 2;
}

void CWorld::CellToWorld(int cellX, int cellZ, float& x, float& z) const {
  x = static_cast<float>((cellX - m_attr->m_width / 2) * m_attr->m_cellSize);
  z = static_cast<float>((cellZ - m_attr->m_height / 2) * m_attr->m_cellSize);
}

void CWorld::CellToWorldF(float cellX, float cellZ, float& x, float& z) const {
  x = (cellX - m_attr->m_width / 2.0f) * m_attr->m_cellSize;
  z = (cellZ - m_attr->m_height / 2.0f) * m_attr->m_cellSize;
}

void CWorld::SetCellType(int type, int x, int z) {
  if (m_attr) m_attr->SetCellType(type, x, z);
}
