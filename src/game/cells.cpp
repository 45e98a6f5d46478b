// Cells, places in the world, and who stands there.
#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "actors/pc/player.h"
#include "base/text.h"
#include "data/client_context.h"
#include "game/game_mode.h"
#include "game/map_looks.h"
#include "world/world.h"

namespace {

// The last one tried when none is free.
Point FindFreeNeighbour(const C3dAttr& grid, Point cell) {
  constexpr Point kSteps[] = {{1, 0}, {1, 1}, {1, -1}, {-1, 0}, {-1, 1}, {-1, -1}, {0, 1}, {0, -1}};
  Point tried;
  for (const Point step : kSteps) {
    tried = {cell.x + step.x, cell.y + step.y};
    if (grid.IsPassable(tried.x, tried.y)) break;
  }
  return tried;
}

}  // namespace

CPlayer& CGameMode::GetPlayer() const { return *m_world->m_player; }

CGameActor* CGameMode::FindActorOrPlayer(std::uint32_t id) const {
  return id == CClientContext::GetInstance().m_accountId ? m_world->m_player : m_world->FindActorById(id);
}

Point CGameMode::GetCellPos(float x, float z) const {
  const SubCell place = GetCellAndSubCell(x, z);
  return {place.x, place.y};
}

Point CGameMode::GetPlayerCellPos() const { return GetCellPos(GetPlayer().m_pos.x, GetPlayer().m_pos.z); }

SubCell CGameMode::GetCellAndSubCell(float x, float z) const {
  const C3dAttr& grid = *m_world->m_attr;
  const float cellX = static_cast<float>(grid.m_width / 2) + x / static_cast<float>(grid.m_cellSize);
  const float cellY = static_cast<float>(grid.m_height / 2) + z / static_cast<float>(grid.m_cellSize);
  const auto whole = [](float value) { return static_cast<int>(std::floor(value)); };
  const auto sixteenths = [&](float value) { return whole((value - std::floor(value)) * 16) % 16; };
  return {whole(cellX), whole(cellY), sixteenths(cellX), sixteenths(cellY)};
}

Vec3 CGameMode::GetWorldPos(int cellX, int cellY) const { return GetWorldPosOfSubCell({cellX, cellY}); }

Vec3 CGameMode::GetWorldPosOfSubCell(const SubCell& place) const {
  Vec3 position;
  m_world->CellToWorldF(static_cast<float>(place.x) + static_cast<float>(place.subX) / 16,
                        static_cast<float>(place.y) + static_cast<float>(place.subY) / 16, position.x, position.z);
  position.y = m_world->m_attr->GetHeight(position.x, position.z);
  return position;
}

bool CGameMode::IsWithinCells(Point a, Point b, int range) {
  return std::abs(a.x - b.x) <= range && std::abs(a.y - b.y) <= range;
}

std::string CGameMode::GetLocationText() const {
  const Point cell = GetPlayerCellPos();
  const std::string map = m_rswName.size() > 4 ? CutEnding(m_rswName) : m_rswName;
  return FormatToString("Location: %s ( %d , %d )", map, cell.x, cell.y);
}

bool CGameMode::IsBlockedCell(int x, int y) const {
  return std::ranges::any_of(m_actorMarks, [&](const auto& mark) { return mark.second.x == x && mark.second.y == y; });
}

Point CGameMode::FindCellTowards(const Vec3& source, const Vec3& target, int range) const {
  const float dx = source.x - target.x, dz = source.z - target.z, distance = std::sqrt(dx * dx + dz * dz);
  const float share = distance > 0 ? static_cast<float>(range) * 5 / distance : 0;
  const Point cell = GetCellPos(target.x + dx * share, target.z + dz * share);
  return m_world->m_attr->IsPassable(cell.x, cell.y) ? cell : FindFreeNeighbour(*m_world->m_attr, cell);
}

Point CGameMode::FindCellNextTo(Point toward, Point cell) const {
  const auto step = [](int from, int to) { return from + (to > from) - (to < from); };
  const Point next{step(cell.x, toward.x), step(cell.y, toward.y)};
  return m_world->m_attr->IsPassable(next.x, next.y) ? next : FindFreeNeighbour(*m_world->m_attr, cell);
}
