#include "actors/objects/ground_scope.h"

#include <cmath>

#include "actors/actor_messages.h"
#include "app/modes/frame_timer.h"
#include "base/clock.h"
#include "data/id_list.h"
#include "render/texture_mgr.h"
#include "world/ground.h"
#include "world/world.h"

int CGroundScope::GetScopeSize(int skillId) {
  static constexpr std::pair<int, std::string_view> kSizes[] = {
      {3, "11, 25, 47, 69, 80, 86, 88, 110, 129, 130, 137, 140, 381, 483, 2261"},
      {5, "17, 21, 70, 91, 92, 484, 2005, 2032, 2044"},
      {7, "79, 478, 2237, 2450, 2452, 2453, 2454"},
      {9, "83, 89, 2008, 2260, 2446, 2447"},
      {11, "85, 2449"},
      {18, "2213"},
  };
  for (const auto& [size, skills] : kSizes) {
    if (IsListed(skills, skillId)) return size;
  }
  return 0;
}

MsgArg CGroundScope::SendMsg(CGameObject* sender, int message, MsgArg a, MsgArg b, MsgArg c, MsgArg d) {
  switch (message) {
    case AM_SET_KIND:
      m_casterGid = static_cast<std::uint32_t>(a);
      return 0;
    case AM_INIT:
      m_cellX = static_cast<int>(a);
      m_cellY = static_cast<int>(b);
      return 0;
    case AM_SET_END_TIME:
      m_endTime = static_cast<std::uint32_t>(a);
      return 0;
    case AM_SET_CONTENT:
      m_size = GetScopeSize(static_cast<int>(a)) + 2;
      m_spin = 0.5f / static_cast<float>(m_size);
      return 0;
  }
  return CAbleToMakeEffect::SendMsg(sender, message, a, b, c, d);
}

bool CGroundScope::OnProcess() { return !HasPassed(m_endTime + 1); }

void CGroundScope::Render(const Matrix& view) {
  if (!m_texture) m_texture = CTextureMgr::GetInstance().GetTexture("effect\\magic_target.tga");
  if (!m_texture) return;
  C3dGround15& ground = *CWorld::GetInstance()->m_ground;
  const float sine = std::sin(m_angle), cosine = std::cos(m_angle);
  const float size = static_cast<float>(m_size), half = size / 2;
  const Argb color(static_cast<std::uint32_t>(128 + static_cast<int>(40 * sine)) << 24 | 0xFFFFFF);
  const auto turn = [&](int column, int row) {
    const float x = static_cast<float>(column) - half, y = static_cast<float>(row) - half;
    return Vec2{(half + cosine * x + sine * y) / size, (half + cosine * y - sine * x) / size};
  };
  for (int row = 0; row < m_size; ++row) {
    for (int column = 0; column < m_size; ++column) {
      const Vec2 uv[] = {turn(column, row), turn(column + 1, row), turn(column, row + 1), turn(column + 1, row + 1)};
      ground.DrawCellTexture(view, m_cellX - m_size / 2 + column, m_cellY - m_size / 2 + row, color, m_texture, uv);
    }
  }
  if (g_worldTickCount > 0) m_angle += m_spin;
}
