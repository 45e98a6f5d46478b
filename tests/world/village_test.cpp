#include "sample/village/village.h"

#include <gtest/gtest.h>

#include "sample/village/village_ground.h"
#include "world/path.h"

TEST(Village, CanBeWalkedFromEndToEnd) {
  C3dAttr attr = MakeVillageAttr();
  CPathPlanner planner(true);
  planner.m_attr = &attr;
  const village::Place places[] = {
      village::kSouthGate, village::kEastGate, {225, 147}, {-272, 35}, {210, -74}, {-250, -20},
  };
  for (const village::Place& place : places) {
    int x, z;
    attr.WorldToCell(place.x, place.z, x, z);
    CPathInfo path;
    EXPECT_TRUE(planner.FindPath(0, village::kStartCellX, village::kStartCellY, 8, 8, x, z, 150, path))
        << place.x << " " << place.z;
    // Nobody climbs the terrace's walls.
    for (std::size_t i = 1; i < path.m_cells.size(); ++i) {
      const AttrCell &from = *attr.GetCell(path.m_cells[i - 1].x, path.m_cells[i - 1].y),
                     &to = *attr.GetCell(path.m_cells[i].x, path.m_cells[i].y);
      ASSERT_LT(std::abs(from.height[0] - to.height[0]), 8) << path.m_cells[i].x << " " << path.m_cells[i].y;
    }
  }
}
