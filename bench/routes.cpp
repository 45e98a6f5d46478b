#include "bench/compare.h"
#include "bench/rows.h"
#include "quest/navi_mgr.h"
#include "sample/map_grid.h"

// To the farthest map, so that every link is looked at.
double FindLongRoute() {
  constexpr double kOneTick = 0.016;
  constexpr int kColumns = 40, kRows = 25, kLinks = kColumns / 2 + kRows / 2;
  CNaviMgr guide;
  AddMapGrid(guide, kColumns, kRows);
  for (const auto& link : guide.m_maps[0]->m_links) guide.m_startLinks.push_back({link.get(), 50});
  guide.SetGoal(guide.FindMapByName("20,12"), -1, -1);
  std::vector<CNavi_Link*> entrances, route;
  const double seconds = SecondsOf([&] {
    guide.CollectLinksInto(guide.GetGoalMap(), entrances);
    guide.FindRoute(route, true, true, true, true, 0);
  });
  return route.size() == kLinks ? seconds / kOneTick : kFailed;
}
