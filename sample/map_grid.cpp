#include "sample/map_grid.h"

#include "base/text.h"
#include "quest/navi_mgr.h"

void AddMapGrid(CNaviMgr& guide, int columns, int rows) {
  const auto name = [=](int x, int y) { return FormatToString("%d,%d", (x + columns) % columns, (y + rows) % rows); };
  for (int i = 0; i < columns * rows; ++i) guide.AddMap({.m_name = name(i % columns, i / columns)});
  for (const auto& map : guide.m_maps) {
    for (const Point step : {Point{1, 0}, {0, 1}, {-1, 0}, {0, -1}}) {
      CNaviMap* next = guide.FindMapByName(name(map->m_index % columns + step.x, map->m_index / columns + step.y));
      map->AddLink(
          std::make_unique<CNavi_Link>(CNavi_Object(CNavi_Link::kWarp, 0, "", "", {}, map.get()), next, Point()));
    }
  }
  for (const auto& map : guide.m_maps) {
    for (const auto& link : map->m_links) {
      for (const auto& onward : link->GetDestMap()->m_links) link->AddArrivalDistance({onward.get(), 50});
    }
  }
}
