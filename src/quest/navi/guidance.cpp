// Leads the player over the map at hand: to the route's next link, or to the goal.
#include <algorithm>
#include <cstdlib>

#include "base/clock.h"
#include "base/text.h"
#include "game/game_mode.h"
#include "quest/navi_mgr.h"
#include "render/texture_mgr.h"
#include "ui/window_mgr.h"
#include "windows/hud/navigation_wnd.h"
#include "world/ground.h"

bool QueryPlayerCellPos(int& x, int& y) {
  const CGameMode* game = GetGameMode();
  if (!game || !game->HasPlayer()) return false;
  const Point cell = game->GetPlayerCellPos();
  x = cell.x;
  y = cell.y;
  return true;
}

int CNaviMgr::UpdateGuide() {
  m_showPath = m_arriveWatch = false;  // also on an unknown map: they belong to the last one
  const CNaviMap* map = FindCurrentMap();
  if (!map) return kUnknownMap;
  Point player;
  QueryPlayerCellPos(player.x, player.y);

  if (IsAtTarget(m_goalX, m_goalY)) {  // the way here ends beside it
    EndGuide();
    return kGoalIsHere;
  }
  int result;
  if (map == m_goalMap && !m_target.HasCell()) {
    result = m_target.m_kind == NaviEntry::kMap ? kMapReached : kMonsterMapReached;
    EndGuide();
    return result;
  }
  if (map == m_goalMap && PlanWalkToTarget(player, {m_goalX, m_goalY}, true)) {
    m_routeStep = -1;
    m_shown = m_target;
    BuildTargetInfo();
    m_showPath = m_arriveWatch = true;
    result = m_target.m_kind == NaviEntry::kNpc ? kGoToNpc : kGoToCell;
  } else if (LocateRouteStep(map, player.x, player.y)) {
    result = m_route[m_routeStep]->IsScroll() ? kUseScroll : kGoToLink;
  } else {
    return kNoRoute;
  }
  LoadMarkerTextures();
  SetDisplayMode(kGuiding);
  return result;
}

bool CNaviMgr::LocateRouteStep(const CNaviMap* map, int x, int y) {
  if (m_route.empty() || !map) return false;
  AttachCurrentMapGrid();
  const auto leadTo = [&](int step) {
    const Point link = m_route[step]->GetPos();
    if (!PlanWalkPath(x, y, link.x, link.y, true)) return false;
    SelectRouteStep(m_routeStep = step);
    return m_showPath = true;
  };
  // A route may cross a map twice. Who has just come through a link is known to be at the one after it.
  std::vector<int> candidates;
  for (int step = GetRouteLength() - 1; step > 0; --step) {
    if (m_route[step]->GetMap() != map) continue;
    if (m_route[step - 1]->GetArrival() != Point{x, y}) {
      candidates.push_back(step);
    } else if (leadTo(step)) {
      return true;
    }
  }
  if ((m_route[0]->GetMap() == map && leadTo(0)) || std::ranges::any_of(candidates, leadTo)) return true;
  m_showPath = false;
  if (!m_route[0]->IsScroll()) return false;
  SelectRouteStep(m_routeStep = 0);
  return true;
}

bool CNaviMgr::PlanWalkPath(int fromX, int fromY, int toX, int toY, bool withPoints) {
  m_path = {};
  const bool isFound = IsWalkable({toX, toY}) && m_planner.FindPath(0, fromX, fromY, 8, 8, toX, toY, 1, m_path);
  if (!withPoints) return isFound;
  m_pathPoints.clear();
  const CNaviMap* map = FindCurrentMap();
  if (!isFound || !map) return isFound;
  for (const PathCell& cell : m_path.m_cells) {
    const Point point = CellToMapPicture(map, cell.x, cell.y, kPictureSize);
    if (std::ranges::find(m_pathPoints, point) == m_pathPoints.end()) m_pathPoints.push_back(point);
  }
  if (UINavigationWnd* window = GetWindow()) window->Invalidate();
  return true;
}

bool CNaviMgr::PlanWalkToTarget(Point from, Point at, bool withPoints) {
  if (PlanWalkPath(from.x, from.y, at.x, at.y, withPoints)) return true;
  if (!m_target.m_object || !m_planner.m_attr) return false;
  const Point footing = FindFooting(from, at);
  return footing != at && PlanWalkPath(from.x, from.y, footing.x, footing.y, withPoints);
}

float ComputeMinimapScale(int& offsetX, int& offsetY, int width, int height, int size) {
  width = std::max(width, 1);
  height = std::max(height, 1);
  const int side = std::max(width, height);
  const float scale = static_cast<float>(size) / static_cast<float>(side);
  offsetX = static_cast<int>((side - width) * 0.5 * scale);
  offsetY = static_cast<int>((side - height) * 0.5 * scale);
  return scale;
}

Point CNaviMgr::CellToMapPicture(const CNaviMap* map, int x, int y, int size) {
  if (!map) return {-1, -1};
  Point offset;
  const float scale = ComputeMinimapScale(offset.x, offset.y, map->GetWidth(), map->GetHeight(), size);
  const auto place = [=](int cell, int start) {
    return std::clamp(scale * static_cast<float>(cell) + static_cast<float>(start), 0.0f, static_cast<float>(size));
  };
  return {static_cast<int>(place(x, offset.x)), static_cast<int>(static_cast<float>(size) - place(y, offset.y))};
}

void CNaviMgr::LoadMarkerTextures() {
  for (int direction = 0; TextureRef & texture : m_markerTex) {
    texture = CTextureMgr::GetInstance().GetTexture(
        FormatToString("유저인터페이스\\navigation_interface\\Navi_grid_%d.tga", direction++));
  }
}

void CNaviMgr::DrawPathMarkers(const Matrix& view) {
  constexpr int kSight = 10;
  constexpr Argb kBright(0xAAFF0000), kDim(0x77990000);
  constexpr Vec2 kWhole[] = {{0, 0}, {1, 0}, {0, 1}, {1, 1}};
  const std::vector<PathCell>& cells = m_path.m_cells;
  Point player;
  if (!m_showPath || cells.empty() || !QueryPlayerCellPos(player.x, player.y)) return;
  if (std::ranges::any_of(m_markerTex, [](const CTexture* texture) { return !texture; })) return;

  const std::size_t bright = NowMs() % 1000 / 100;
  bool isNear = false;
  for (std::size_t i = 0; i < cells.size(); ++i) {
    const PathCell& cell = cells[i];
    if (std::abs(cell.x - player.x) > kSight || std::abs(cell.y - player.y) > kSight) continue;
    isNear = true;
    if (!m_ground || i == 0 || i + 1 == cells.size()) continue;  // no arrow under the player, nor on the goal
    m_ground->DrawCellTexture(view, cell.x, cell.y, i % 10 == bright ? kBright : kDim, m_markerTex[cell.dir], kWhole);
  }
  if (!isNear) PlanWalkPath(player.x, player.y, cells.back().x, cells.back().y, true);
}

void CNaviMgr::OnPlayerCellChanged(int x, int y) {
  if (m_displayMode != kGuiding) return;
  if (UINavigationWnd* window = GetWindow()) window->Invalidate();
  if (!m_arriveWatch || std::abs(m_goalX - x) > kNear || std::abs(m_goalY - y) > kNear) return;
  EndGuide();
  ShowResultMessage(kArrived, kChatAndBox);
}

void CNaviMgr::ResumeGuide() {
  if (m_displayMode == kIdle) return;
  if (m_displayMode == kShowing) {
    BuildTargetInfo();
  } else {
    ShowResultMessage(UpdateGuide(), kChatOnly);
    if (m_noWindow) return;
  }
  ShowWindow();
}
