#include "windows/hud/cooltimer_mgr.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "render/renderer.h"
#include "render/texture.h"
#include "replay/replay_mgr.h"

namespace {

constexpr int kTriangles = 8;

// Where the hand of a clock meets the icon's edge. It starts at the top and turns clockwise; 1 is a whole round.
Vec2 GetEdgePoint(float part, float halfWidth, float halfHeight) {
  const float angle = part * 2 * std::numbers::pi_v<float>;
  const float x = std::sin(angle), y = -std::cos(angle);
  const float reach = std::max(std::abs(x), std::abs(y));
  return {x / reach * halfWidth, y / reach * halfHeight};
}

}  // namespace

float CoolTimer::GetPart(std::uint32_t now) const {
  if (duration == 0) return 0;  // nobody told how long it lasts in all
  return std::clamp(static_cast<float>(now - start + elapsed) / static_cast<float>(duration), 0.0f, 1.0f);
}

void CCooltimerMgr::StartTimer(int key, std::uint32_t duration, std::uint32_t start, std::uint32_t elapsed) {
  m_timers[key] = {start, duration, elapsed};
}

CoolTimer* CCooltimerMgr::FindTimer(int key) {
  const auto found = m_timers.find(key);
  return found == m_timers.end() ? nullptr : &found->second;
}

void CCooltimerMgr::DrawSweep(CoolTimer& timer, float x, float y, float halfWidth, float halfHeight, Argb color) {
  timer.x = x;
  timer.y = y;
  if (x <= 0 || y <= 0 || color.value >> 24 == 0) return;
  const float part = timer.GetPart(GameNow());
  const Vec2 middle{x, y};
  for (int i = 0; i < kTriangles; ++i) {
    const float from = std::min(static_cast<float>(i) / kTriangles, part);
    const float to = std::min(static_cast<float>(i + 1) / kTriangles, part);
    Vec2 first = GetEdgePoint(from, halfWidth, halfHeight), second = GetEdgePoint(to, halfWidth, halfHeight);
    first.Add(middle);
    second.Add(middle);
    m_triangles.push_back({{middle, first, second}, color});
  }
}

void CCooltimerMgr::Flush() {
  CRenderer* renderer = CRenderer::GetInstance();
  for (const Triangle& triangle : m_triangles) {
    TriFace face;
    face.texture = GetDummyTexture();
    for (int i = 0; i < 3; ++i) {
      face.verts[i] = {triangle.corners[i].x, triangle.corners[i].y, 0.000001f, 0.999999f, triangle.color.value};
    }
    renderer->AddTriangle(&face, kRenderScreen);
  }
  m_triangles.clear();
}
