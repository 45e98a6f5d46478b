#include <algorithm>
#include <cmath>

#include "world/ground.h"

constexpr float kFar = 999999;

void C3dGround15::WorldToCell(float x, float z, int& col, int& row) const {
  col = static_cast<int>(std::floor(x / m_zoom)) + m_width / 2;
  row = static_cast<int>(std::floor(z / m_zoom)) + m_height / 2;
}

static void AddTopHeights(const GroundCell& cell, float& min, float& max) {
  if (!cell.top) return;
  for (const GroundVertex& corner : cell.top->corner) {
    min = std::min(min, corner.y);
    max = std::max(max, corner.y);
  }
}

void C3dGround15::GetCellHeightRange(int col, int row, float& min, float& max) const {
  min = max = 0;
  if (!IsInside(col, row)) return;
  min = kFar;
  max = -kFar;
  AddTopHeights(m_cells[col + row * m_width], min, max);
}

void C3dGround15::GetRectHeightRange(const CellRect& cells, float& min, float& max) const {
  min = max = 0;
  if (!IsInside(cells.x0, cells.z0) || !IsInside(cells.x1, cells.z1) || cells.x0 >= cells.x1 || cells.z0 >= cells.z1) {
    return;
  }
  min = kFar;
  max = -kFar;
  for (int row = cells.z0; row <= cells.z1; ++row) {
    for (int col = cells.x0; col <= cells.x1; ++col) AddTopHeights(m_cells[col + row * m_width], min, max);
  }
}

// The ground cell under a cell to walk on; null outside.
const GroundCell* C3dGround15::GetAttrGroundCell(int ax, int ay) const {
  return ax >= 0 && ay >= 0 && IsInside(ax / 2, ay / 2) ? &m_cells[ax / 2 + ay / 2 * m_width] : nullptr;
}

bool C3dGround::GetAttrCellQuad(GroundQuad& quad, int ax, int ay) const {
  const AttrCell* cell = m_attr ? m_attr->GetCell(ax, ay) : nullptr;
  if (!cell) return false;
  for (int i = 0; i < 4; ++i) quad[i].y = cell->height[i];
  return true;
}

// Spans the whole ground cell, at the heights of the cell to walk on.
bool C3dGround15::GetAttrCellQuad(GroundQuad& quad, int ax, int ay) const {
  const GroundCell* cell = GetAttrGroundCell(ax, ay);
  if (!cell || !cell->top) return false;
  for (int i = 0; i < 4; ++i) {
    const GroundVertex& corner = cell->top->corner[i];
    quad[i] = {corner.x, corner.y, corner.z};
  }
  C3dGround::GetAttrCellQuad(quad, ax, ay);
  return true;
}

void C3dGround15::GetLightColor(float x, float /*y*/, float z, int& r, int& g, int& b) const {
  r = g = b = 255;
  int col, row;
  WorldToCell(x, z, col, row);
  if (!IsInside(col, row)) return;
  const GroundCell& cell = m_cells[col + row * m_width];
  r = cell.r;
  g = cell.g;
  b = cell.b;
}

int C3dGround15::GetAttrLight(int ax, int ay, float& r, float& g, float& b) const {
  LightColor light;
  if (GetAttrGroundCell(ax, ay) && !m_attrLight.empty()) light = m_attrLight[ax + ay * 2 * m_width];
  r = light.r;
  g = light.g;
  b = light.b;
  return 1;
}

void C3dGround15::SetAttrLight(int ax, int ay, float r, float g, float b) {
  if (GetAttrGroundCell(ax, ay) && !m_attrLight.empty()) m_attrLight[ax + ay * 2 * m_width] = {r, g, b};
}

void C3dGround15::GetLightmapSample(int ax, int ay, std::uint8_t& intensity, std::uint8_t& c0, std::uint8_t& c1,
                                    std::uint8_t& c2) const {
  const GroundCell* cell = GetAttrGroundCell(ax, ay);
  const LightmapSlot* light = cell && cell->top ? cell->top->lightmap : nullptr;
  const std::uint32_t sample = light ? light->sample[ax % 2 + ay % 2 * 2] : 0xFFFFFFFF;
  intensity = static_cast<std::uint8_t>(sample >> 24);
  c0 = static_cast<std::uint8_t>(sample >> 16);
  c1 = static_cast<std::uint8_t>(sample >> 8);
  c2 = static_cast<std::uint8_t>(sample);
}

// What lights the actors: the ground's light around them, or full light where they stand on something above it.
void C3dGround15::ComputeAttrLight() {
  constexpr int kAround[5][2] = {{0, 0}, {0, -1}, {0, 1}, {1, 0}, {-1, 0}};
  for (int ay = 0; ay < 2 * m_height; ++ay) {
    for (int ax = 0; ax < 2 * m_width; ++ax) {
      const AttrCell* cell = m_attr ? m_attr->GetCell(ax, ay) : nullptr;
      const float height = cell ? (cell->height[0] + cell->height[1] + cell->height[2] + cell->height[3]) / 4 : 0;
      float min, max;
      GetCellHeightRange(ax / 2, ay / 2, min, max);
      LightColor& light = m_attrLight[ax + ay * 2 * m_width];
      light = {};
      if (min - 2.5f > height) continue;
      int sums[4] = {};
      for (const auto& [dx, dy] : kAround) {
        std::uint8_t parts[4];
        GetLightmapSample(ax + dx, ay + dy, parts[0], parts[1], parts[2], parts[3]);
        for (int i = 0; i < 4; ++i) sums[i] += parts[i];
      }
      const auto average = [&sums](int part) { return static_cast<float>(sums[part]) / 5; };
      const float white = average(0) / 255;
      light = {white + average(1) * 0.0078125f, white + average(2) * 0.0078125f, white + average(3) * 0.0078125f};
      const float largest = std::max({light.r, light.g, light.b});
      if (largest > 1) light = {light.r / largest, light.g / largest, light.b / largest};
    }
  }
}
