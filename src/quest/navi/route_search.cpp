// From the links that the player can walk to, one link further at each level, until one leads to the goal.
#include <algorithm>
#include <utility>

#include "app/messages.h"
#include "game/game_mode.h"
#include "game/notices.h"
#include "quest/navi_mgr.h"
#include "res/attr.h"
#include "world/world.h"

Point CNaviMgr::GetTargetCell(int x, int y) const {
  if (!m_target.HasCell()) return {-1, -1};
  return m_target.m_object ? m_target.m_object->GetPos() : Point{x, y};
}

bool CNaviMgr::SetGoal(CNaviMap* map, int x, int y) {
  if (!map) return false;
  m_goalMap = map;
  m_goalX = x;
  m_goalY = y;
  return true;
}

bool CNaviMgr::SetGoalToTarget(int x, int y) {
  const Point cell = GetTargetCell(x, y);
  return SetGoal(m_target.m_map, cell.x, cell.y);
}

bool CNaviMgr::AttachCurrentMapGrid() {
  const CGameMode* game = GetGameMode();
  const CWorld* world = game ? game->m_world.get() : nullptr;
  m_planner.m_attr = world ? world->m_attr : nullptr;
  m_ground = world ? world->m_ground.get() : nullptr;
  return m_planner.m_attr;
}

// The planner would search the whole map before it gave up.
bool CNaviMgr::IsWalkable(Point cell) const { return m_planner.m_attr && m_planner.m_attr->IsPassable(cell.x, cell.y); }

// Some people stand where nobody comes: on a pedestal, behind a counter. The walk to them ends on the nearest cell that
// can be reached, but for the walker's own, to which there is no walk.
Point CNaviMgr::FindFooting(Point from, Point at) {
  CPathInfo none;
  m_planner.Reset();
  m_planner.FindPath(0, from.x, from.y, 8, 8, at.x, at.y, 1, none);  // in vain, but it comes to all that can be reached
  const auto findReached = [this](Point cell) {
    return IsWalkable(cell) ? m_planner.FindNode(cell.x, cell.y) : nullptr;
  };
  // He may be near, and yet in another house, which has its own way in.
  const CNavi_Object& person = *m_target.m_object;
  const auto leadsHere = [&](const NaviDistance& way) { return findReached(way.m_target->GetArrival()) != nullptr; };
  const bool isKnownHere = std::any_of(person.DistancesBegin(), person.DistancesEnd(), leadsHere);
  if (!isKnownHere && person.DistanceCount() != 0) return at;

  const auto measure = [at](const PathNode& node) {
    return std::pair(std::max(std::abs(node.x - at.x), std::abs(node.y - at.y)), node.g);
  };
  const PathNode* best = nullptr;
  for (int x = 0; x < m_planner.m_attr->m_width; ++x) {
    for (int y = 0; y < m_planner.m_attr->m_height; ++y) {
      const PathNode* node = Point{x, y} != from ? findReached({x, y}) : nullptr;
      if (node && (!best || measure(*node) < measure(*best))) best = node;
    }
  }
  return best && (isKnownHere || measure(*best).first <= kNear) ? Point{best->x, best->y} : at;
}

int CNaviMgr::MeasureWalk(Point from, Point to) {
  if (!IsWalkable(to)) return 0;
  CPathInfo walk;
  m_planner.FindPath(1, from.x, from.y, 8, 8, to.x, to.y, 10, walk);
  return static_cast<int>(walk.m_cells.size());
}

bool CNaviMgr::CollectLinksInto(const CNaviMap* map, std::vector<CNavi_Link*>& links) const {
  const auto collect = [&](const std::vector<std::unique_ptr<CNavi_Link>>& list) {
    for (const auto& link : list) {
      if (link->GetDestMap() == map) links.push_back(link.get());
    }
  };
  for (const auto& from : m_maps) collect(from->m_links);
  collect(m_scrollLinks);
  return !links.empty();
}

bool CNaviMgr::PrepareGoal(int x, int y) {
  if (!m_target.m_map) return false;
  m_goalLinks.clear();
  std::vector<CNavi_Link*> entrances;
  if (m_target.m_kind == NaviEntry::kNpc) {
    m_goalLinks.assign(m_target.m_object->DistancesBegin(), m_target.m_object->DistancesEnd());
  } else if (!CollectLinksInto(m_target.m_map, entrances)) {
    return false;
  } else if (m_target.m_kind == NaviEntry::kCell) {
    const ResRef grid(CResourceCache::GetInstance().Get<C3dAttr>(m_target.m_map->m_name + ".gat"));
    if (!grid || !grid->IsPassable(x, y)) return false;
    m_planner.m_attr = grid.get();
    for (CNavi_Link* link : entrances) {
      if (const int cells = MeasureWalk(link->GetArrival(), {x, y})) m_goalLinks.push_back({link, cells});
    }
    AttachCurrentMapGrid();
  } else {
    for (CNavi_Link* link : entrances) m_goalLinks.push_back({link, 0});
  }
  return !m_goalLinks.empty() && SetGoalToTarget(x, y);
}

bool CNaviMgr::PrepareStart() {
  constexpr int kNoGuideHere = 2293;
  const CNaviMap* map = FindCurrentMap();
  if (!map) {
    NoticeBox(GetMsgString(kNoGuideHere));
    return false;
  }
  Point player;
  if (map->GetLinkCount() == 0 || !QueryPlayerCellPos(player.x, player.y)) return false;
  AttachCurrentMapGrid();
  m_startLinks.clear();
  for (const auto& link : map->m_links) {
    if (const int cells = MeasureWalk(player, link->GetPos())) m_startLinks.push_back({link.get(), cells});
  }
  return !m_startLinks.empty();
}

int CNaviMgr::FindRoute(std::vector<CNavi_Link*>& route, bool arrivesAnywhere, bool byService, bool byScroll,
                        bool byPlane, int serviceMode) {
  constexpr int kMostLinks = 99;
  const auto isAllowed = [&](const CNavi_Link& link) {
    switch (link.GetKind()) {
      case CNavi_Link::kService:
        return byService;
      case CNavi_Link::kServiceMode2:
        return byService && serviceMode == 2;
      case CNavi_Link::kServiceMode1:
        return byService && serviceMode == 1;
      case CNavi_Link::kAirship:
        return byPlane;
      default:
        return true;
    }
  };
  // A link has one node, for the cheapest way that reaches it on its level. One for each way would be billions.
  const auto reach = [&](CNavi_Link& link, int level, int parent, int cost) {
    if (!isAllowed(link)) return;
    if (link.GetVisitDepth() == 0) {
      link.SetVisitDepth(level);
      link.m_visitNode = static_cast<int>(m_nodes.size());
      m_nodes.push_back({parent, &link, cost});
    } else if (link.GetVisitDepth() == level && cost < m_nodes[link.m_visitNode].m_cost) {
      m_nodes[link.m_visitNode] = {parent, &link, cost};
    }
  };

  if (byScroll) {
    for (const auto& scroll : m_scrollLinks) reach(*scroll, 1, -1, 1);
  }
  for (const auto& [link, cells] : m_startLinks) reach(*link, 1, -1, cells);
  int best = -1;
  bool isFound = false;
  for (int level = 1, node = 0; !isFound && level <= kMostLinks && node < std::ssize(m_nodes); ++level) {
    for (const auto levelEnd = std::ssize(m_nodes); node < levelEnd; ++node) {
      isFound |= TestGoal(node, best, arrivesAnywhere);
      if (isFound) continue;
      const NaviSearchNode from = m_nodes[node];
      for (const auto& [link, cells] : from.m_link->m_arrivalDistances)
        reach(*link, level + 1, node, from.m_cost + cells);
    }
  }

  const int cost = best >= 0 ? m_bestCost : 0;
  if (best >= 0) route.clear();
  for (int node = best; node >= 0; node = m_nodes[node].m_parent) route.insert(route.begin(), m_nodes[node].m_link);
  m_bestCost = kNoCost;
  m_nodes.clear();
  ResetVisitDepths();
  return cost;
}

bool CNaviMgr::TestGoal(int node, int& bestNode, bool arrivesAnywhere) {
  const CNavi_Link* link = m_nodes[node].m_link;
  if (link->GetDestMap() != m_goalMap) return false;
  int cost = m_nodes[node].m_cost;
  if (!arrivesAnywhere) {
    const auto entrance = std::ranges::find(m_goalLinks, link, &NaviDistance::m_target);
    if (entrance == m_goalLinks.end()) return false;
    cost += entrance->m_distance;
  }
  if (cost < m_bestCost) {
    m_bestCost = cost;
    bestNode = node;
  }
  return true;
}

void CNaviMgr::ResetVisitDepths() {
  for (const auto& map : m_maps) {
    for (const auto& link : map->m_links) link->SetVisitDepth(0);
  }
  for (const auto& scroll : m_scrollLinks) scroll->SetVisitDepth(0);
}
