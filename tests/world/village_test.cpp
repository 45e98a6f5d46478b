#include "sample/village/village.h"

#include <gtest/gtest.h>

#include "sample/village/village_ground.h"
#include "world/path.h"

TEST(Village, CanBeWalkedFromEndToEnd) {
  C3dAttr attr = MakeVillageAttr();
  CPathPlanner planner(true);
  planner.m_attr = &attr;
  const village::Place places[] = {
      {4, -410}, {410, -50}, {225, 147}, {-272, 35}, {210, -74}, {-250, -20},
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

TEST(Village, KeepsThePlacesOfItsServerFree) {
  C3dAttr village = MakeVillageAttr(), meadow = MakeMeadowAttr();
  const auto expectWay = [&](std::string_view map, places::Cell to) {
    const bool isVillage = map == places::kVillage;
    const places::Cell from = isVillage ? places::Cell{100, 90} : places::Cell{60, 94};
    CPathPlanner planner(true);
    planner.m_attr = isVillage ? &village : &meadow;
    CPathInfo path;
    EXPECT_TRUE(planner.FindPath(0, from.x, from.y, 8, 8, to.x, to.y, 150, path)) << map << " " << to.x << " " << to.y;
  };
  for (const places::Portal& portal : places::kPortals) {
    for (int i = 0; i < 9; ++i) expectWay(portal.map, {portal.at.x + i % 3 - 1, portal.at.y + i / 3 - 1});
    expectWay(portal.toMap, portal.arrival);
  }
  for (const places::Cell cell : {places::kStart, places::kGardener, places::kInnkeeper, places::kSmith,
                                  places::kShopkeeper, places::kStorekeeper, places::kShowman, places::kSignpost}) {
    expectWay(places::kVillage, cell);
  }
  for (const places::Cell cell : places::kSpareCells) expectWay(places::kVillage, cell);
  expectWay(places::kMeadow, places::kHunter);
  for (const auto& [attr, area] : {std::pair{&village, places::kCrowd}, {&meadow, places::kMonsterField}}) {
    for (int y = area.low.y; y <= area.high.y; ++y) {
      for (int x = area.low.x; x <= area.high.x; ++x) EXPECT_EQ(attr->GetCell(x, y)->type, 0) << x << " " << y;
    }
  }
}
