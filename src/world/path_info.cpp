#include "world/path.h"

// The server's clock wraps too.
static bool IsBefore(std::uint32_t time, std::uint32_t other) { return static_cast<std::int32_t>(time - other) < 0; }

int CPathInfo::GetPosition(std::uint32_t time, float& x, float& y, int& dir) {
  x = y = 0;
  dir = 0;
  if (m_cells.empty()) return -1;
  const auto standOn = [&](const PathCell& cell) {
    x = static_cast<float>(cell.x);
    y = static_cast<float>(cell.y);
  };
  const std::size_t last = m_cells.size() - 1;
  if (IsBefore(time, m_cells[0].time)) {
    standOn(m_cells[0]);
    dir = m_cells[last > 0].dir;
    return 0;
  }
  for (std::size_t i = m_cursor; i < last; ++i) {
    const PathCell &from = m_cells[i], &to = m_cells[i + 1];
    if (IsBefore(time, from.time) || !IsBefore(time, to.time)) continue;
    standOn(from);
    if (i == 0) {
      x = m_startX;
      y = m_startY;
    }
    const std::uint32_t duration = to.time - from.time;
    const float part = static_cast<float>(time - from.time) / static_cast<float>(duration);
    x += (static_cast<float>(to.x) - x) * part;
    y += (static_cast<float>(to.y) - y) * part;
    dir = IsBefore(time, from.time + duration / 2) ? from.dir : to.dir;  // turns half-way
    m_cursor = static_cast<int>(i);
    return m_cursor;
  }
  standOn(m_cells[last]);
  dir = m_cells[last].dir;
  return -1;
}

int CPathInfo::GetNextCell(std::uint32_t time, std::uint32_t& arrival, int& x, int& y) const {
  if (m_cells.empty() || m_cells[0].time == 0) return -1;
  const std::size_t last = m_cells.size() - 1;
  const auto answer = [&](std::size_t next, int segment) {
    arrival = m_cells[next].time;
    x = m_cells[next].x;
    y = m_cells[next].y;
    return segment;
  };
  if (IsBefore(time, m_cells[0].time)) return answer(last > 0, 0);
  for (std::size_t i = 0; i < last; ++i) {
    if (IsBefore(time, m_cells[i].time) || !IsBefore(time, m_cells[i + 1].time)) continue;
    return answer(i + 1, static_cast<int>(i));
  }
  return answer(last, -1);
}
