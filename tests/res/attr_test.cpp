#include "res/attr.h"

#include <gtest/gtest.h>

#include "res/map_file.h"
#include "sample/formats/attr_file.h"
#include "shown_boxes.h"

namespace {

C3dAttr MakeGrid(int width, int height) {
  C3dAttr attr;
  attr.Create(width, height);
  return attr;
}

TEST(Attr, LoadsWhatTheWriterWrote) {
  C3dAttr attr = MakeGrid(3, 2), loaded;
  attr.m_cells[4] = {{1, 2, 3, 4}, 5};
  ASSERT_TRUE(LoadFrom(loaded, WriteAttr(attr)));
  EXPECT_EQ(loaded.m_width, 3);
  EXPECT_EQ(loaded.m_height, 2);
  EXPECT_EQ(loaded.GetCell(1, 1)->height[3], 4);
  EXPECT_FALSE(loaded.IsPassable(1, 1));
  EXPECT_TRUE(loaded.IsPassable(2, 1));
  EXPECT_EQ(loaded.GetCell(3, 1), nullptr);
}

TEST(Attr, RefusesWhatItCannotRead) {
  const Bytes good = WriteAttr(MakeGrid(4, 4));
  C3dAttr attr;
  {
    const ShownBoxes shown;
    EXPECT_FALSE(LoadFrom(attr, Bytes(good.begin(), good.end() - 1)));
    EXPECT_EQ(shown.Texts(), "");
    Bytes other = good;
    other[0] = 'X';
    EXPECT_FALSE(LoadFrom(attr, other));
    EXPECT_NE(shown.Texts(), "");
  }
  // A newer version opens as a map without cells.
  const ShownBoxes shown;
  EXPECT_TRUE(LoadFrom(attr, WriteAttr(MakeGrid(4, 4), 3)));
  EXPECT_EQ(attr.m_width, 0);
  EXPECT_EQ(attr.GetHeight(0, 0), 0);
  EXPECT_EQ(attr.GetAttr(7.9f, -3), 1);
  EXPECT_EQ(shown.Texts(), "C3dAttr::Unsupported Version|7\n|-3\n|");
}

TEST(Attr, FindsTheCellUnderAPoint) {
  C3dAttr attr = MakeGrid(4, 4);
  for (int i = 0; i < 16; ++i) attr.m_cells[i].type = i;
  EXPECT_EQ(attr.GetAttr(0, 0), 10);
  EXPECT_EQ(attr.GetAttr(-10, -10), 0);
  EXPECT_EQ(attr.GetAttr(-12, 9.9f), 12);  // just beside the grid still counts as its first column
  int x, z;
  MakeGrid(10, 10).WorldToCell(-3, 0, x, z);
  EXPECT_EQ(x, 4);
  EXPECT_EQ(z, 5);
}

TEST(Attr, HeightFollowsTheCorners) {
  C3dAttr attr = MakeGrid(4, 4);
  attr.m_cells[10] = {{0, 10, 0, 10}, 0};  // from the origin to (5, 5)
  EXPECT_FLOAT_EQ(attr.GetHeight(2.5f, 2.5f), 5);
  EXPECT_FLOAT_EQ(attr.GetHeight(4.5f, 1), 9);
  float min, max;
  attr.GetHeightRange({2, 2, 99, 99}, min, max);
  EXPECT_EQ(min, 0);
  EXPECT_EQ(max, 10);
  attr.GetHeightRange({4, 0, 9, 9}, min, max);
  EXPECT_EQ(min, 999999);
  EXPECT_EQ(max, -999999);
  EXPECT_FLOAT_EQ(attr.RayTestCell({{1, -20, 1}, {0, 1, 0}}, 2, 2), 22);
  EXPECT_FLOAT_EQ(attr.RayTestCell({{4, -20, 4}, {0, 1, 0}}, 2, 2), 28);
  EXPECT_FLOAT_EQ(attr.RayTestCell({{4, 20, 4}, {0, 1, 0}}, 2, 2), -12);  // behind the origin
  EXPECT_EQ(attr.RayTestCell({{6, -20, 1}, {0, 1, 0}}, 2, 2), 999999);
  EXPECT_EQ(attr.RayTestCell({{1, -20, 1}, {0, 1, 0}}, 4, 2), 0);
}

TEST(Attr, TypesOutsideTheGridAreIgnored) {
  C3dAttr attr = MakeGrid(2, 2);
  for (int type : {0, 1, 2, 3, 4, 5}) {
    attr.SetCellType(type, 1, 0);
    EXPECT_EQ(attr.IsPassable(1, 0), type != 1 && type != 5) << type;
  }
  attr.SetCellType(1, 2, 0);
  attr.SetCellType(1, 0, -1);
  EXPECT_TRUE(attr.IsPassable(0, 1));
  EXPECT_FALSE(attr.IsPassable(-1, 0));
}

}  // namespace
