// What effects add to a player's figure through m_renderFlags: glows, doubles, slides and footprints.
#include <algorithm>
#include <cmath>

#include "actors/objects/effect_launcher.h"
#include "actors/pc/figure.h"
#include "app/modes/frame_timer.h"
#include "data/id_list.h"
#include "data/jobs/job_rules.h"
#include "game/game_mode.h"
#include "render/renderer.h"

namespace {

std::uint32_t GetWhite(int alpha) { return static_cast<std::uint32_t>(std::clamp(alpha, 0, 255)) << 24 | 0xFFFFFF; }

int GetFootprintAngle(float dx, float dz) {
  const float cosine = dx / std::hypot(dx, dz);
  int angle = 0;
  while (angle < 180 && GetCosByDeg(angle) > cosine) ++angle;
  return ((dz < 0 ? 360 - angle : angle) + 135) % 360;
}

}  // namespace

void CPc::RenderLayerFlagEffects(Figure& figure, int layer, SpriteLayer& drawn) {
  LayerQuad& quad = drawn.quad;
  if (figure.job == Figure::kFloatingJob) {
    const float bob = GetBobOffset();   // each layer drives the swing on,
    if (!figure.bob) figure.bob = bob;  // but all float at one height
    quad.Move(0, -*figure.bob);
    drawn.plain.Move(0, -*figure.bob);
  }
  if (m_renderFlags == 0) return;

  const bool isOfBody = layer < kLayerWeapon, isSliding = m_renderFlags & (kDrawSlideOut | kDrawSlideIn);
  if (isOfBody && m_renderFlags & kDrawAdditive) drawn.mode = kSpriteAdditive;
  if (layer == kLayerWeapon && m_renderFlags & kDrawBlueDoubles) drawn.mode = kSpriteAdditive;
  if (layer == kLayerWeapon && m_renderFlags & kDrawWeaponFlicker) {
    m_cpcDrawFlag = !m_cpcDrawFlag;
    if (m_cpcDrawFlag) RenderSprite(quad, kSpriteAdditive);
  }
  if (isOfBody && !isSliding && m_renderFlags & kDrawOutline) RenderGlow(drawn);
  if (m_renderFlags & (kDrawGrowingCopies | kDrawGreenDoubles) && !(m_renderFlags & kDrawSlideIn))
    RenderDoubles(figure, drawn);
  if (!isSliding) {
    RenderAfterImages(drawn);
    RenderTrail(drawn);
  }
  CalcJitter(drawn);

  const float unit = GetEffectUnit();
  if (m_renderFlags & kDrawSlideOut) {
    quad.Move(-unit * 20 * m_effectFrame, 0);
    quad.color = GetWhite(255 - 20 * m_effectFrame);
  }
  if (m_renderFlags & kDrawSlideIn) {
    quad.Move(-unit * static_cast<float>(std::max(500 - 20 * m_pulseCount, 0)), 0);
    quad.color = GetWhite(17 * m_pulseCount - 170);
  }
  if (m_renderFlags & kDrawTilt) {  // only his head and what it wears are left
    if (layer == kLayerBody || !isOfBody) {
      quad.color = 0x1E373737;
      drawn.mode = kSpriteAdditive;
    }
    quad.Move(unit * 60, 0);
  }
}

void CPc::RenderGlow(const SpriteLayer& drawn) {
  if (++m_outlinePhase > 180) m_outlinePhase = 0;
  const float sine = GetSinByDeg(m_outlinePhase);
  for (const auto& [reach, alpha] : {std::pair{sine + 3, 0x64}, {2 * sine + 5, 0x78}}) {
    LayerQuad glow = drawn.plain;
    glow.Grow(GetEffectUnit() * reach);
    glow.Raise(-0.00005f);
    glow.color = GetWhite(alpha);
    RenderSprite(glow, kSpriteAdditive);
  }
}

// They keep the job's own size while the figure shrinks or grows.
void CPc::RenderDoubles(const Figure& figure, const SpriteLayer& drawn) const {
  constexpr IdRange kSmallJobs[] = {{4030, 4044}, {4096, 4108}, {4158, 4182}};
  const float jobScale = IsSmallestJob(figure.job) ? 0.75f : IsListed(kSmallJobs, figure.job) ? 0.82f : 1;
  const float scale = CRenderer::GetInstance()->GetPixelRatio(figure.at.oow) * jobScale / figure.at.scale;
  for (const float k : {1.f, 2.f}) {
    LayerQuad copy = drawn.quad;
    const float growth = (scale * (1 + 0.01f * k) - 1) / 2;
    const float wider = (copy.right - copy.left) * growth, higher = (copy.bottom - copy.top) * growth;
    copy.left -= wider;
    copy.right += wider;
    copy.top -= higher;
    copy.bottom += higher;
    copy.Raise(0.00001f + 0.000005f * 3 * k);
    copy.color = std::uint32_t{m_doubleAlpha} << 24 | (m_renderFlags & kDrawGrowingCopies ? 0x3737FF : 0x056405);
    if (copy.IsOnScreen()) RenderSprite(copy, kSpriteAdditive);
  }
}

void CPc::LeaveFootprints(int kind) {
  if (g_worldTickCount == 0) return;
  const int period = kind == 1 ? 12 : 7;
  if (m_footstepCount == 0) m_footstepPos = m_pos;
  if (++m_footstepCount > 2 * period) m_footstepCount = 1;
  if (m_footstepCount % period != 0) return;
  const float dx = m_pos.x - m_footstepPos.x, dz = m_pos.z - m_footstepPos.z;
  m_footstepPos = m_pos;
  if ((dx == 0 && dz == 0) || (kind != 1 && (kind != 2 || m_footprintLevel <= period))) return;
  const int effect = (kind == 1 ? 326 : 447) + (m_footstepCount != period);  // one foot, then the other
  GetGameMode()->SpawnDummyEffectLauncher(m_footstepPos, effect, CDummyEffectLauncher::kLifetimeWithValue,
                                          GetFootprintAngle(dx, dz));
}
