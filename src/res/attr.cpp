#include "res/attr.h"

#include <algorithm>
#include <cmath>

#include "app/home_text.h"
#include "base/errors.h"
#include "fs/data_file.h"

constexpr float kFar = 999999;

bool C3dAttr::Load(const std::string& fullName) {
  CDataFile file;
  if (!file.Open(fullName)) return false;
  ByteReader in = file.Reader();
  if (!in.Magic("NMAT")) {
    ShowErrorMessage(
        HomeText("Block Attr 이 지원되지 않는 옛버젼의 GAT 파일입니다. 새 버젼의 MAPWRIGHT 에서 교정하세요",
                 "This GAT file is too old to hold block attributes. Save it anew with a newer MAPWRIGHT."));
    return false;
  }
  const int major = in.U8(), minor = in.U8();
  if (major != 1 || minor > 2) {
    // The map still opens, without any cell to walk on.
    ShowErrorMessage("C3dAttr::Unsupported Version");
    Reset();
    return true;
  }
  const int width = in.I32(), height = in.I32();
  if (width <= 0 || height <= 0 || in.Count(std::int64_t{width} * height, 20) == 0) return false;
  Create(width, height);
  for (AttrCell& cell : m_cells) {
    for (float& corner : cell.height) corner = in.F32();
    cell.type = in.I32();
  }
  return true;
}

void C3dAttr::Create(int width, int height) {
  Reset();
  m_cells.resize(static_cast<std::size_t>(width) * height);
  m_width = width;
  m_height = height;
}

const AttrCell* C3dAttr::GetCell(int x, int z) const {
  return x >= 0 && x < m_width && z >= 0 && z < m_height ? &m_cells[x + z * m_width] : nullptr;
}

// Where a world coordinate lies among `count` cells. Less than a cell before the first still belongs to the first.
// False outside.
static bool FindCell(float world, int count, int cellSize, int& cell, float& offset) {
  const float place = world + static_cast<float>(count) * static_cast<float>(cellSize) * 0.5f;
  const float index = std::trunc(place / static_cast<float>(cellSize));
  if (!(index >= 0 && index < static_cast<float>(count))) return false;
  cell = static_cast<int>(index);
  offset = place - index * static_cast<float>(cellSize);
  return true;
}

int C3dAttr::GetAttr(float worldX, float worldZ) const {
  int x, z;
  float dx, dz;
  if (!FindCell(worldX, m_width, m_cellSize, x, dx) || !FindCell(worldZ, m_height, m_cellSize, z, dz)) {
    for (float place : {worldX, worldZ}) ShowNumberMessage(static_cast<int>(place));
    return 1;
  }
  return m_cells[x + z * m_width].type;
}

float C3dAttr::GetHeight(float worldX, float worldZ) const {
  int x, z;
  float dx, dz;
  if (!FindCell(worldX, m_width, m_cellSize, x, dx) || !FindCell(worldZ, m_height, m_cellSize, z, dz)) return 0;
  const float* h = m_cells[x + z * m_width].height;
  const float size = static_cast<float>(m_cellSize);
  const float left = h[0] + (h[2] - h[0]) * dz / size, right = h[1] + (h[3] - h[1]) * dz / size;
  return left + dx * (right - left) / size;
}

bool C3dAttr::IsPassable(int x, int z) const {
  const AttrCell* cell = GetCell(x, z);
  return cell && cell->type != kWallCell && cell->type != kCliffCell;
}

void C3dAttr::SetCellType(int type, int x, int z) {
  if (GetCell(x, z)) m_cells[x + z * m_width].type = type;
}

void C3dAttr::GetHeightRange(const CellRect& rect, float& min, float& max) const {
  min = kFar;
  max = -kFar;
  for (int z = std::max(rect.z0, 0); z <= std::min(rect.z1, m_height - 1); ++z) {
    for (int x = std::max(rect.x0, 0); x <= std::min(rect.x1, m_width - 1); ++x) {
      for (float height : m_cells[x + z * m_width].height) {
        min = std::min(min, height);
        max = std::max(max, height);
      }
    }
  }
}

float C3dAttr::RayTestCell(const Ray& ray, int x, int z) const {
  const AttrCell* cell = GetCell(x, z);
  if (!cell) return 0;
  const float* h = cell->height;
  float x0, z0, x1, z1;
  CellToWorld(static_cast<float>(x), static_cast<float>(z), x0, z0);
  CellToWorld(static_cast<float>(x + 1), static_cast<float>(z + 1), x1, z1);
  const Vec3 a{x0, h[0], z0}, b{x1, h[1], z0}, c{x0, h[2], z1}, d{x1, h[3], z1};
  float u, v, t, nearest = kMiss;
  if (IntersectRayTriangle(ray, a, b, c, u, v, t)) nearest = std::min(nearest, t);
  if (IntersectRayTriangle(ray, b, d, c, u, v, t)) nearest = std::min(nearest, t);
  return nearest;
}

void C3dAttr::CellToWorld(float cellX, float cellZ, float& worldX, float& worldZ) const {
  const int middleX = m_width / 2, middleZ = m_height / 2;  // a whole cell, also on maps of odd size
  worldX = (cellX - static_cast<float>(middleX)) * static_cast<float>(m_cellSize);
  worldZ = (cellZ - static_cast<float>(middleZ)) * static_cast<float>(m_cellSize);
}

void C3dAttr::WorldToCell(float worldX, float worldZ, int& x, int& z) const {
  const float size = static_cast<float>(m_cellSize);
  x = static_cast<int>(std::floor(worldX / size)) + m_width / 2;
  z = static_cast<int>(std::floor(worldZ / size)) + m_height / 2;
}
