#include "world/path.h"

#include <gtest/gtest.h>

#include <climits>

#include "res/attr.h"

namespace {

// Rows from low y to high y; '#' can't be walked.
C3dAttr MakeMap(const std::vector<std::string>& rows) {
  C3dAttr attr;
  attr.Create(static_cast<int>(rows[0].size()), static_cast<int>(rows.size()));
  for (int y = 0; y < attr.m_height; ++y) {
    for (int x = 0; x < attr.m_width; ++x) attr.SetCellType(rows[y][x] == '#' ? 1 : 0, x, y);
  }
  return attr;
}

std::string Cells(const CPathInfo& path) {
  std::string text;
  for (const PathCell& cell : path.m_cells) {
    text += std::to_string(cell.x) + "," + std::to_string(cell.y) + ":" + std::to_string(cell.dir) + " ";
  }
  return text;
}

TEST(Path, StampsEachCellWithItsArrival) {
  C3dAttr map = MakeMap(std::vector<std::string>(20, std::string(20, '.')));
  CPathPlanner planner;
  planner.m_attr = &map;
  CPathInfo path;
  ASSERT_TRUE(planner.FindPath(1000, 10, 10, 8, 8, 12, 10, 150, path));
  EXPECT_EQ(Cells(path), "10,10:0 11,10:6 12,10:6 ");
  EXPECT_EQ(path.m_startX, 10);
  EXPECT_EQ(path.m_cells[1].time, 1150u);
  EXPECT_EQ(path.GetDuration(), 300u);

  // From the edge of the cell and of the map; diagonal steps take longer.
  ASSERT_TRUE(planner.FindPath(1000, 0, 5, 8, 0, 3, 8, 150, path));
  EXPECT_EQ(Cells(path), "0,5:0 1,6:7 2,7:7 3,8:7 ");
  EXPECT_EQ(path.m_startX, 0.5f);
  EXPECT_EQ(path.m_startY, 4.5f);
  EXPECT_EQ(path.m_cells[1].time, 1000u + 237);  // 150 x 1.58
  EXPECT_EQ(path.m_cells[3].time, 1000u + 237 + 2 * 212);

  ASSERT_TRUE(planner.FindPath(1000, 0, 5, 8, 0, 3, 8, -150, path));
  EXPECT_EQ(path.GetDuration(), 0u) << "whom the server gives such a speed is there at once";
}

TEST(Path, GoesAroundWithoutCuttingCorners) {
  C3dAttr map = MakeMap({"....",  //
                         ".##.",  //
                         "...."});
  CPathPlanner planner;
  planner.m_attr = &map;
  CPathInfo path;
  ASSERT_TRUE(planner.FindPath(0, 0, 1, 8, 8, 3, 1, 100, path));
  EXPECT_EQ(path.m_cells.size(), 6u);
  EXPECT_FALSE(planner.CanStep(0, 1, 1, 0));
  EXPECT_FALSE(planner.CanStep(0, 0, 1, 1));
  EXPECT_FALSE(planner.CanStep(3, 0, 4, 0));
  EXPECT_TRUE(planner.CanStep(0, 0, 0, 1));
}

TEST(Path, FailureKeepsTheOldPath) {
  C3dAttr map = MakeMap({"..#.",  //
                         "..#.",  //
                         "..#."});
  CPathPlanner planner;
  CPathInfo path;
  EXPECT_FALSE(planner.FindPath(0, 0, 0, 8, 8, 1, 1, 100, path));  // no map yet
  planner.m_attr = &map;
  ASSERT_TRUE(planner.FindPath(0, 0, 0, 8, 8, 1, 1, 100, path));
  const std::string before = Cells(path);
  EXPECT_FALSE(planner.FindPath(0, 0, 0, 8, 8, 3, 1, 100, path));
  EXPECT_FALSE(planner.FindPath(0, 1, 1, 8, 8, 1, 1, 100, path));
  EXPECT_EQ(Cells(path), before);
}

TEST(Path, OnlyTheUnboundedPlannerSearchesTheWholeMap) {
  std::vector<std::string> rows(40, std::string(40, '.'));
  for (int y = 0; y < 39; ++y) rows[y][20] = '#';
  C3dAttr map = MakeMap(rows);
  CPathPlanner actors, guide(true);
  actors.m_attr = guide.m_attr = &map;
  CPathInfo path;
  EXPECT_FALSE(actors.FindPath(0, 15, 5, 8, 8, 25, 5, 100, path));
  ASSERT_TRUE(guide.FindPath(0, 15, 5, 8, 8, 25, 5, 100, path));
  EXPECT_EQ(path.m_cells.back().x, 25);
  for (std::size_t i = 1; i < path.m_cells.size(); ++i) {
    const PathCell &a = path.m_cells[i - 1], &b = path.m_cells[i];
    ASSERT_TRUE(guide.CanStep(a.x, a.y, b.x, b.y));
  }
  EXPECT_TRUE(actors.FindPath(0, 0, 0, 8, 8, 14, 3, 100, path));  // a used-up pool is whole again
}

TEST(Path, ThereIsNoneFromOrToFarOutside) {
  C3dAttr map = MakeMap(std::vector<std::string>(20, std::string(20, '.')));
  CPathPlanner actors, guide(true);
  CPathInfo path;
  for (CPathPlanner* planner : {&actors, &guide}) {
    planner->m_attr = &map;
    for (const int far : {INT_MIN, -2, 21, INT_MAX}) {
      EXPECT_FALSE(planner->FindPath(1, far, far, 8, 8, 5, 5, 10, path)) << far;
      EXPECT_FALSE(planner->FindPath(1, 5, 5, 8, 8, far, far, 10, path)) << far;
    }
    EXPECT_TRUE(planner->FindPath(1, -1, 5, 8, 8, 5, 5, 10, path)) << "one step leads back";
  }
}

TEST(Path, ThereIsNoneOnAGridWithoutCells) {
  C3dAttr empty;
  CPathPlanner planner(true);
  planner.m_attr = &empty;
  CPathInfo path;
  EXPECT_FALSE(planner.FindPath(0, 1, 1, 8, 8, 2, 2, 150, path));
}

TEST(Path, FollowsTheClock) {
  CPathInfo path;
  float x, y;
  int dir, cellX, cellY;
  std::uint32_t arrival;
  EXPECT_EQ(path.GetPosition(5, x, y, dir), -1);
  EXPECT_EQ(path.GetNextCell(5, arrival, cellX, cellY), -1);
  path.m_startX = 3.5f, path.m_startY = 4;
  struct Case {
    std::uint32_t time;
    int segment;
    float x, y;
    int dir, nextX, nextY;
  };
  // The clock may also wrap on the way.
  for (const std::uint32_t start : {1000u, 0u - 50, 0u - 175}) {
    path.m_cells = {{4, 4, 0, start}, {5, 4, 6, start + 100}, {5, 5, 0, start + 250}};
    path.m_cursor = 0;
    for (const Case& c :
         {Case{0u - 100, 0, 4, 4, 6, 5, 4}, Case{0, 0, 3.5f, 4, 0, 5, 4}, Case{50, 0, 4.25f, 4, 6, 5, 4},
          Case{100, 1, 5, 4, 6, 5, 5}, Case{174, 1, 5, 4 + 74 / 150.0f, 6, 5, 5}, Case{175, 1, 5, 4.5f, 0, 5, 5},
          Case{250, -1, 5, 5, 0, 5, 5}}) {
      SCOPED_TRACE(testing::Message() << start << " + " << c.time);
      EXPECT_EQ(path.GetPosition(start + c.time, x, y, dir), c.segment);
      EXPECT_FLOAT_EQ(x, c.x);
      EXPECT_FLOAT_EQ(y, c.y);
      EXPECT_EQ(dir, c.dir);
      EXPECT_EQ(path.GetNextCell(start + c.time, arrival, cellX, cellY), c.segment);
      EXPECT_EQ(cellX, c.nextX);
      EXPECT_EQ(cellY, c.nextY);
    }
  }
}

}  // namespace
