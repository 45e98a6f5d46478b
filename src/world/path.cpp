#include "world/path.h"

#include <algorithm>
#include <bit>
#include <cmath>

#include "res/attr.h"

CPathPlanner::CPathPlanner(bool isUnbounded) : m_unbounded(isUnbounded) {
  if (m_unbounded) return;
  m_pool.resize(kPoolSize);
  m_nodes.resize(std::bit_ceil(2u * kPoolSize));
  m_open.reserve(kPoolSize);
}

CPathPlanner& CPathPlanner::GetInstance() {
  static CPathPlanner planner;
  return planner;
}

void CPathPlanner::Reset() {
  std::fill(m_nodes.begin(), m_nodes.end(), nullptr);
  m_open.clear();
  m_nodeCount = 0;
}

// In this order: it decides among equally good ways.
struct Step {
  int dx, dy, cost, dir;
};
constexpr Step kSteps[] = {{1, -1, 14, 5}, {1, 0, 10, 6},  {1, 1, 14, 7},   {0, 1, 10, 0},
                           {-1, 1, 14, 1}, {-1, 0, 10, 2}, {-1, -1, 14, 3}, {0, -1, 10, 4}};

bool CPathPlanner::FindPath(std::uint32_t startTime, int startX, int startY, int startSubX, int startSubY, int goalX,
                            int goalY, int msPerCell, CPathInfo& path) {
  m_goalX = goalX;
  m_goalY = goalY;
  if (!m_attr || (startX == goalX && startY == goalY)) return false;
  path.m_cursor = 0;
  // A step leads onto the grid from the cells around it, from further away none does.
  const bool isNear = startX >= -1 && startX <= m_attr->m_width && startY >= -1 && startY <= m_attr->m_height;
  if (!isNear || !m_attr->GetCell(goalX, goalY)) return false;
  Reset();

  PathNode* start = GetNode(startX, startY);
  if (!start) return false;  // a grid without cells
  start->state = 1;
  start->f = Estimate(startX, startY);
  PushOpen(start);
  while (!m_open.empty()) {
    PathNode& nearest = *PopOpen();
    if (nearest.x == goalX && nearest.y == goalY) {
      BuildPath(nearest, startTime, startSubX, startSubY, msPerCell, path);
      return true;
    }
    for (const Step& step : kSteps) {
      const int x = nearest.x + step.dx, y = nearest.y + step.dy;
      if (CanStep(nearest.x, nearest.y, x, y) && !Relax(nearest, x, y, step.cost, step.dir)) return false;
    }
    nearest.state = 2;
  }
  return false;
}

// Corners are not cut: a diagonal step needs both cells that it passes by.
bool CPathPlanner::CanStep(int x, int y, int nextX, int nextY) const {
  if (!m_attr->IsPassable(nextX, nextY)) return false;
  return x == nextX || y == nextY || (m_attr->IsPassable(x, nextY) && m_attr->IsPassable(nextX, y));
}

// False when the pool is used up.
bool CPathPlanner::Relax(PathNode& from, int x, int y, int cost, int dir) {
  PathNode* node = GetNode(x, y);
  if (!node) return false;
  const int g = from.g + cost;
  if (node->state != 0 && g >= node->g) return true;
  node->parent = &from;
  node->g = g;
  node->f = g + Estimate(x, y);
  node->dir = dir;
  if (node->state == 0) {
    PushOpen(node);
  } else if (node->heapPlace >= 0) {
    SiftUp(node->heapPlace, node);
  }
  node->state = 1;  // a closed node too, though it isn't searched again
  return true;
}

int CPathPlanner::Estimate(int x, int y) const { return 10 * (std::abs(x - m_goalX) + std::abs(y - m_goalY)); }

int CPathPlanner::GetKey(int x, int y) const { return x + y * m_attr->m_width; }

// The slot that holds the cell's node, or the free one where it belongs. The table is at most half full.
PathNode*& CPathPlanner::GetSlot(int key) {
  std::size_t slot = static_cast<std::uint32_t>(key) * 2654435769u >> (32 - std::countr_zero(m_nodes.size()));
  while (m_nodes[slot] && GetKey(m_nodes[slot]->x, m_nodes[slot]->y) != key) slot = (slot + 1) % m_nodes.size();
  return m_nodes[slot];
}

PathNode* CPathPlanner::GetNode(int x, int y) {
  if (m_unbounded && m_nodeCount == 0) {
    m_pool.resize(static_cast<std::size_t>(m_attr->m_width) * m_attr->m_height + 1);
    m_nodes.assign(std::bit_ceil(2 * m_pool.size()), nullptr);
  }
  PathNode*& slot = GetSlot(GetKey(x, y));
  if (!slot && static_cast<std::size_t>(m_nodeCount) + 1 < m_pool.size()) {
    slot = &m_pool[m_nodeCount++];
    *slot = {.x = x, .y = y};
  }
  return slot;
}

PathNode* CPathPlanner::FindNode(int x, int y) { return m_nodes.empty() ? nullptr : GetSlot(GetKey(x, y)); }

void CPathPlanner::SetNode(PathNode* node) { GetSlot(GetKey(node->x, node->y)) = node; }

void CPathPlanner::PushOpen(PathNode* node) {
  m_open.push_back(node);
  SiftUp(m_open.size() - 1, node);
}

// Equal nodes keep their order here and below, since it decides which of equally good ways is taken.
void CPathPlanner::SiftUp(std::size_t place, PathNode* node) {
  while (place > 0 && m_open[(place - 1) / 2]->f > node->f) {
    m_open[place] = m_open[(place - 1) / 2];
    m_open[place]->heapPlace = static_cast<int>(place);
    place = (place - 1) / 2;
  }
  m_open[place] = node;
  node->heapPlace = static_cast<int>(place);
}

PathNode* CPathPlanner::PopOpen() {
  PathNode* top = m_open.front();
  PathNode* last = m_open.back();
  top->heapPlace = -1;
  m_open.pop_back();
  if (m_open.empty()) return top;
  std::size_t hole = 0;
  for (std::size_t child; (child = 2 * hole + 1) < m_open.size(); hole = child) {
    if (child + 1 < m_open.size() && m_open[child + 1]->f <= m_open[child]->f) ++child;
    m_open[hole] = m_open[child];
    m_open[hole]->heapPlace = static_cast<int>(hole);
  }
  SiftUp(hole, last);
  return top;
}

// The sub-cell counts sixteenths. On the map's edge the place within the cell counts from its border.
static float GetExactStart(int cell, int subCell) {
  const float offset = static_cast<float>(subCell) / 16;
  return cell > 0 ? static_cast<float>(cell) - 0.5f + offset : offset;
}

void CPathPlanner::BuildPath(const PathNode& goal, std::uint32_t startTime, int startSubX, int startSubY, int msPerCell,
                             CPathInfo& path) const {
  std::size_t count = 0;
  for (const PathNode* node = &goal; node; node = node->parent) ++count;
  path.m_cells.resize(count);
  for (const PathNode* node = &goal; node; node = node->parent) {
    path.m_cells[--count] = {node->x, node->y, node->dir, startTime};
  }
  PathCell* cells = path.m_cells.data();
  path.m_startX = GetExactStart(cells[0].x, startSubX);
  path.m_startY = GetExactStart(cells[0].y, startSubY);

  msPerCell = std::clamp(msPerCell, 0, 1 << 30);  // a server may name any
  const float dx = static_cast<float>(cells[1].x) - path.m_startX, dy = static_cast<float>(cells[1].y) - path.m_startY;
  cells[1].time = startTime + static_cast<std::uint32_t>(static_cast<float>(msPerCell) * std::sqrt(dx * dx + dy * dy));
  const auto diagonal = static_cast<std::uint32_t>(msPerCell * 1.414);
  for (std::size_t i = 2; i < path.m_cells.size(); ++i) {
    cells[i].time = cells[i - 1].time + (cells[i].dir % 2 ? diagonal : static_cast<std::uint32_t>(msPerCell));
  }
}
