#include "world/ground.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "world/flat_ground.h"

namespace {

TEST(Ground, IsCentredOnTheWorld) {
  const BuiltGround wide(MakeFlatGround(5, 2));
  EXPECT_EQ(wide.m_cells[0].top->corner[0].x, -20);
  EXPECT_EQ(wide.m_cells[4].top->corner[3].x, 30);
  EXPECT_EQ(wide.m_cells[5].top->corner[3].z, 10);
  int col, row;
  BuiltGround(MakeFlatGround(4, 4)).WorldToCell(-0.1f, 0.1f, col, row);
  EXPECT_EQ(col, 1);
  EXPECT_EQ(row, 2);
}

TEST(Ground, TakesTheColourOfACornerFromTheCellThatBeginsThere) {
  GroundFile file = MakeFlatGround(2, 2);
  file.surfaces[3].color = 0xFF804020;
  const BuiltGround lit(file);
  const GroundFace& first = *lit.m_cells[0].top;
  EXPECT_EQ(first.corner[0].color, kWhite);
  EXPECT_EQ(first.corner[3].color, 0xFF804020);
  EXPECT_EQ(lit.m_cells[3].top->corner[1].color, kBlack);  // no cell begins beyond the edge
  EXPECT_EQ(BuiltGround(file, {0, -1, 0}).m_cells[0].top->corner[0].color, kBlack);
}

TEST(Ground, SmoothsHillsButNotSteps) {
  const Vec3 slanted{0.6f, 0.8f, 0};
  GroundFile hill = MakeFlatGround(3, 1);
  hill.cells[1] = {{0, -10, 0, -10}, 1, -1, -1};
  hill.cells[2] = {{-10, -10, -10, -10}, 2, -1, -1};
  const BuiltGround smooth(hill, slanted);
  hill.cells[0] = {{5, 5, 5, 5}, 0, -1, -1};
  const BuiltGround stepped(hill, slanted);
  // The foot of the slope is darker where flat ground joins it than where it ends in a step.
  EXPECT_GT(smooth.m_cells[0].top->corner[1].color, stepped.m_cells[0].top->corner[1].color);
  EXPECT_EQ(stepped.m_cells[0].top->corner[1].color, 0xFFCCCCCC);  // 0.8 of the light
}

TEST(Ground, WallsStandBetweenCellsAndFaceTheLowerOne) {
  GroundFile file = MakeFlatGround(2, 2);
  for (int i = 0; i < 3; ++i) file.surfaces.push_back(file.surfaces[0]);
  file.cells[0] = {{0, 0, 0, 0}, 0, 4, 5};
  file.cells[1] = {{-8, -8, -8, -8}, 1, -1, 6};  // the last column has no right wall
  file.cells[2] = {{8, 8, 8, 8}, 7, -1, -1};     // the surfaces end at 6
  const BuiltGround east(file, {1, 0, 0}), north(file, {0, 0, -1});
  const GroundCell& cell = east.m_cells[0];
  ASSERT_TRUE(cell.right && cell.front);
  EXPECT_EQ(cell.right->corner[0].z, 0);
  EXPECT_EQ(cell.right->corner[1].z, -10);
  EXPECT_EQ(cell.right->corner[3].y, -8);
  EXPECT_EQ(cell.right->corner[1].color, kWhite);
  EXPECT_EQ(cell.front->corner[2].y, 8);
  EXPECT_EQ(north.m_cells[0].front->corner[3].color, kWhite);
  EXPECT_FALSE(east.m_cells[1].right);
  EXPECT_FALSE(east.m_cells[2].top);
  EXPECT_TRUE(north.m_cells[0].front->corner[2].color == kBlack);  // there the cell has no top
}

TEST(Ground, TellsHowHighItLies) {
  GroundFile file = MakeFlatGround(3, 3);
  file.cells[4] = {{-3, 0, 5, 0}, 4, -1, -1};
  file.cells[8].top = -1;
  const BuiltGround ground(file);
  struct Case {
    CellRect cells;
    float min, max;
  };
  for (const Case& c : {Case{{0, 0, 1, 1}, -3, 5}, Case{{1, 0, 1, 2}, 0, 0}, Case{{0, 0, 3, 1}, 0, 0}}) {
    float min, max;
    ground.GetRectHeightRange(c.cells, min, max);
    EXPECT_EQ(min, c.min);
    EXPECT_EQ(max, c.max);
  }
  float min, max;
  ground.GetCellHeightRange(2, 2, min, max);
  EXPECT_GT(min, max);
  ground.GetCellHeightRange(3, 0, min, max);
  EXPECT_EQ(min, 0);
}

TEST(Ground, LaysACellToWalkOnOverItsGroundCell) {
  BuiltGround ground(MakeFlatGround(2, 2));
  C3dAttr attr;
  attr.Create(3, 4);
  attr.m_cells[1] = {{1, 2, 3, 4}, 0};
  ground.m_attr = &attr;
  GroundQuad quad;
  ASSERT_TRUE(ground.GetAttrCellQuad(quad, 1, 0));
  EXPECT_EQ(quad[3], (Vec3{0, 4, 0}));
  ASSERT_TRUE(ground.GetAttrCellQuad(quad, 3, 0));  // the ground reaches farther than the cells
  EXPECT_EQ(quad[3], (Vec3{10, 0, 0}));
  EXPECT_FALSE(ground.GetAttrCellQuad(quad, 4, 0));
  EXPECT_FALSE(ground.GetAttrCellQuad(quad, 0, -1));
}

TEST(Ground, LightsWhatStandsOnIt) {
  BuiltGround ground(MakeFlatGround(3, 3));
  C3dAttr attr;
  attr.Create(6, 6);
  attr.m_cells[2 + 2 * 6] = {{-3, -3, -3, -3}, 0};
  ground.m_attr = &attr;
  ground.ComputeAttrLight();
  float r, g, b;
  EXPECT_EQ(ground.GetAttrLight(3, 3, r, g, b), 1);
  EXPECT_FLOAT_EQ(r, 100 / 255.0f + 10 / 128.0f);
  EXPECT_FLOAT_EQ(b, 100 / 255.0f + 30 / 128.0f);
  ground.GetAttrLight(2, 2, r, g, b);  // on a bridge
  EXPECT_EQ(r, 1);
  ground.GetAttrLight(0, 3, r, g, b);  // beyond the edge all is bright
  EXPECT_FLOAT_EQ(b, 1);
  EXPECT_FLOAT_EQ(r, (131 / 255.0f + 59 / 128.0f) / (131 / 255.0f + 75 / 128.0f));
  ground.GetAttrLight(9, 0, r, g, b);
  EXPECT_EQ(r, 1);

  int red, green, blue;
  ground.GetLightColor(-6, 0, -6, red, green, blue);
  EXPECT_EQ(red, 20);
  EXPECT_EQ(blue, 60);
  ground.GetLightColor(40, 0, 0, red, green, blue);
  EXPECT_EQ(red, 255);
}

TEST(Lightmaps, FillPagesOf1024) {
  GroundFile file = MakeFlatGround(1, 1);
  file.lightmaps.resize(1025);
  for (int i = 0; i < 64; ++i) file.lightmaps[33][i] = static_cast<std::uint8_t>(i);
  const std::uint8_t color[] = {10, 20, 30};
  std::copy_n(color, 3, &file.lightmaps[33][64 + 36 * 3]);
  const BuiltGround ground(file);
  const CLightmapMgr& lightmaps = ground.m_lightmaps;
  ASSERT_EQ(lightmaps.m_pages.size(), 2u);
  EXPECT_EQ(lightmaps.m_slots[1023].page, lightmaps.m_pages[0].get());
  EXPECT_EQ(lightmaps.m_slots[1024].page, lightmaps.m_pages[1].get());
  EXPECT_EQ(lightmaps.m_slots[1024].uv[0][0], 1 / 256.0f);
  const LightmapSlot& slot = lightmaps.m_slots[33];
  EXPECT_EQ(slot.uv[0][0], 9 / 256.0f);
  EXPECT_EQ(slot.uv[3][1], 15 / 256.0f);
  EXPECT_EQ(slot.g, 20);
  constexpr std::uint32_t kAlphas[] = {9, 13, 41, 45};
  for (int i = 0; i < 4; ++i) EXPECT_EQ(slot.sample[i] >> 24, kAlphas[i]);
}

}  // namespace
