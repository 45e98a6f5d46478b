#include "spare/ground_grid.h"

#include "render/renderer.h"
#include "render/screen_draw.h"
#include "res/attr.h"

void DrawGroundGrid(const C3dAttr& attr, const Matrix& view, const Vec3& center, int reach, Argb color) {
  constexpr float kCellSize = 5;
  constexpr int kAround[] = {0, 1, 3, 2, 0};
  int middleX, middleZ;
  attr.WorldToCell(center.x, center.z, middleX, middleZ);
  for (int z = middleZ - reach; z <= middleZ + reach; ++z) {
    for (int x = middleX - reach; x <= middleX + reach; ++x) {
      const auto* cell = attr.GetCell(x, z);
      if (!cell) continue;
      TLVertex corners[4];
      for (int i = 0; i < 4; ++i) {
        const Vec3 corner{static_cast<float>(x + i % 2 - attr.m_width / 2) * kCellSize, cell->height[i],
                          static_cast<float>(z + i / 2 - attr.m_height / 2) * kCellSize};
        CRenderer::GetInstance()->ProjectVertex(corner, view, corners[i]);
      }
      for (int side = 0; side < 4; ++side) {
        const TLVertex &from = corners[kAround[side]], &to = corners[kAround[side + 1]];
        if (from.rhw > 0 && to.rhw > 0) DrawThickLine(from.x, from.y, to.x, to.y, 1, nullptr, color);
      }
    }
  }
}
