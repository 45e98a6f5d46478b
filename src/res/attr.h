#pragma once

#include <cstdint>
#include <vector>

#include "base/math3d.h"
#include "res/resource.h"

// Nobody walks there; other types are free.
enum CellType : int { kWallCell = 1, kCliffCell = 5 };

struct AttrCell {
  float height[4] = {};  // low x low z, high x low z, low x high z, high x high z
  int type = 0;
};

struct CellRect {
  int x0 = 0, z0 = 0, x1 = 0, z1 = 0;  // all inclusive
  bool operator==(const CellRect&) const = default;
};

// A map's cells: how high they lie and whether one can walk there. The grid is centred on the world's origin.
class C3dAttr : public CRes {
 public:
  std::unique_ptr<CRes> Clone() const override { return std::make_unique<C3dAttr>(); }
  bool Load(const std::string& fullName) override;
  void Reset() override { m_width = m_height = 0; }
  void Create(int width, int height);

  const AttrCell* GetCell(int x, int z) const;  // null outside
  int GetAttr(float worldX, float worldZ) const;
  float GetHeight(float worldX, float worldZ) const;
  bool IsPassable(int x, int z) const;
  void SetCellType(int type, int x, int z);
  void GetHeightRange(const CellRect& rect, float& min, float& max) const;
  static constexpr float kMiss = 999999;
  float RayTestCell(const Ray& ray, int x, int z) const;  // the distance; 0 outside the grid
  void CellToWorld(float cellX, float cellZ, float& worldX, float& worldZ) const;
  void WorldToCell(float worldX, float worldZ, int& x, int& z) const;

  int m_width = 0, m_height = 0;
  int m_cellSize = 5;
  std::vector<AttrCell> m_cells;  // x + z * width
};
