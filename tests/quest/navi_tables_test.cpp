#include <gtest/gtest.h>

#include <algorithm>
#include <lua.hpp>
#include <string>

#include "app/messages.h"
#include "base/text.h"
#include "data/scripts/lua_host.h"
#include "quest/navi_mgr.h"
#include "sample/map_grid.h"
#include "shown_boxes.h"

namespace {

// From "home" to "far": by airship (1), by a service (2), by a scroll (9), or on foot over "road" (3 or 4, then 5).
constexpr char kNaviWorld[] = R"(
  local function Rows(rows) return function(i) return unpack(rows[i] or {}) end end
  queryNavi_MapInfo = Rows {{"home", "Home", 5001, 100, 50}, {"road", "Road", 5001, 9, 9}, {"far", "Far", 1, 9, 9}}
  queryNavi_NpcInfo = Rows {{"lost", 6, 101, 0, "Nobody", "", 1, 1}, {"far", 7, 101, 0, "Ann", "", 3, 4}}
  queryNavi_MobInfo = Rows {{"road", 8, 301, 1002, "Eleven char", "", 30, 21 * 65536 + 2 * 256 + 9}}
  queryNavi_LinkInfo = Rows {
    {"home", 1, 205, 0, "", "", 1, 1, "far", 1, 1}, {"home", 2, 203, 0, "", "", 2, 2, "far", 2, 2},
    {"home", 3, 999, 0, "", "", 3, 3, "road", 3, 3}, {"home", 4, 200, 0, "", "", 4, 4, "road", 4, 4},
    {"home", 6, 200, 0, "", "", 6, 6, "lost", 6, 6}, {"road", 5, 200, 0, "", "", 5, 5, "far", 5, 5}}
  queryNavi_Distance_Map = Rows {{"lost", 1}, [4] = {"home", 2}}
  function queryNavi_Distance_Link(i, j) return 2 + j end
  function queryNavi_Distance_Pass(i, j, k) return k == 1 and "E" or "NULL", 5, j == 1 and 40 or 30 end
  queryNavi_NpcDistance_Map = Rows {{"far", 1}}
  function queryNavi_NpcDistance_Link() return 7 end
  function queryNavi_NpcDistance_Pass(i, j, k) return unpack(({{"road", 5, 7}, {"NULL", 9, 2}})[k] or {"", 0, 0}) end
  queryNavi_Scroll = Rows {{"Scroll", 9, 0, "far", 1, 1}}
  function queryNavi_Scroll_Pass() return 0, 0 end
)";

struct NaviTables : testing::Test {
  void Load(const char* change = "") {
    host.Reset();
    ASSERT_EQ(luaL_dostring(host.GetState(), (std::string(kNaviWorld) + change).c_str()), 0);
    guide.LoadTables(host);
  }
  ShownBoxes boxes;
  CLuaHost host;
  CNaviMgr guide;
};

TEST_F(NaviTables, LeadOverTheFewestLinksThatAreAllowed) {
  Load();
  CNaviMap *home = guide.FindMapByName("home"), *far = guide.FindMapByName("far");
  ASSERT_EQ(home->GetLinkCount(), 4);
  EXPECT_EQ(home->FindLink(3, true)->GetKind(), 200);
  for (const auto& link : home->m_links) guide.m_startLinks.push_back({link.get(), link->GetId() < 3 ? 500 : 10});
  guide.m_goalLinks.assign(far->FindNpcAt(3, 4)->DistancesBegin(), far->FindNpcAt(3, 4)->DistancesEnd());
  guide.SetGoal(far, 3, 4);
  const struct {
    bool anywhere, service, scroll, plane;
    int mode;
    const char* way;
  } kCases[] = {{true, 0, 0, 0, 1, "4 5 =40"}, {true, 1, 0, 0, 0, "4 5 =40"}, {true, 1, 0, 0, 1, "2 =500"},
                {true, 1, 0, 1, 1, "1 =500"},  {true, 0, 1, 1, 0, "9 =1"},    {false, 1, 0, 1, 1, "4 5 =47"},
                {false, 0, 1, 0, 0, "9 =3"}};
  std::vector<CNavi_Link*> route;
  for (const auto& c : kCases) {
    const int cost = guide.FindRoute(route, c.anywhere, c.service, c.scroll, c.plane, c.mode);
    std::string way;
    for (const CNavi_Link* link : route) way += FormatToString("%d ", link->GetId());
    EXPECT_EQ(way + '=' + std::to_string(cost), c.way);
  }
  guide.m_startLinks = {{home->FindLink(3, true), 49960}};
  EXPECT_EQ(guide.FindRoute(route, true, false, false, false, 0), 0);
  EXPECT_EQ(route.size(), 1u);
  EXPECT_EQ(boxes.Texts(), "");
}

TEST_F(NaviTables, CrossAGridOfMaps) {
  AddMapGrid(guide, 40, 25);
  for (const auto& link : guide.m_maps[0]->m_links) guide.m_startLinks.push_back({link.get(), 50});
  guide.SetGoal(guide.FindMapByName("19,12"), -1, -1);
  std::vector<CNavi_Link*> route;
  EXPECT_EQ(guide.FindRoute(route, true, false, false, false, 0), 31 * 50);
  ASSERT_EQ(route.size(), 31u);
  EXPECT_EQ(route[18]->GetDestMapName(), "19,0");  // of equal ways the earlier: first along the row
  for (std::size_t i = 1; i < route.size(); ++i) EXPECT_EQ(route[i]->GetMap(), route[i - 1]->GetDestMap());
}

TEST_F(NaviTables, SurviveBrokenAndEndlessScripts) {
  Load("queryNavi_Distance_Pass = nil; function queryNavi_NpcDistance_Pass() return 'road', 77, 1 end");
  const std::string told = boxes.Texts();
  EXPECT_EQ(std::ranges::count(told, '|'), 2) << told;
  EXPECT_TRUE(guide.FindScrollLink(9, true));
}

TEST_F(NaviTables, DescribeAMonster) {
  Load();
  ASSERT_TRUE(guide.BuildInfoLines({NaviEntry::kMonster, guide.FindMapByName("road")->FindMonsterByValue(1002)}));
  std::string lines;
  for (const auto& [style, x, y, text] : guide.m_infoLines) lines += FormatToString("%d %d %d %s|", style, x, y, text);
  EXPECT_EQ(lines, FormatToString(
                       "2 10 45 [Eleven cha|2 10 59 r]|2 10 157 %s|2 93 59 %s|2 112 87 %s|2 100 73 %s|1 10 45 [Road]|",
                       FormatMsg(2261, 30), FormatMsg(2263, 1), GetMsgString(2274), GetMsgString(2284)));
  EXPECT_EQ(guide.CellToMapPictureByName("home", 50, 0, 126), (Point{63, 95}));
}

}  // namespace
