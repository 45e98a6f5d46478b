// The flashes, copies, hops and spins that effects lay on a sprite through its m_renderFlags.
#include <algorithm>

#include "actors/game_actor.h"
#include "actors/render_object.h"
#include "base/color.h"
#include "base/random.h"
#include "base/trunc_int.h"

namespace {

constexpr std::uint32_t kWhiteRgb = 0xFFFFFF;
constexpr int kSizeChangeSteps = 45;

std::uint32_t WithAlpha(int alpha, std::uint32_t rgb) { return static_cast<std::uint32_t>(alpha) << 24 | rgb; }

// The larger a copy, the further before (side 1) or behind (side -1) its layer it lies.
void RenderGrownCopy(LayerQuad quad, float pixels, float side, std::uint32_t color, SpriteMode mode) {
  quad.Grow(pixels);
  quad.Raise(side * (pixels * 0.000005f + 0.00001f));
  quad.color = color;
  CRenderObject::RenderSprite(quad, mode);
}

// One turn that starts and ends slowly.
float GetSpinAngle(int frame) {
  const float angle = frame > 36 ? 0 : 180 - GetCosByDeg(5 * frame) * 180;
  return angle >= 360 ? angle - 360 : angle;
}

// From 0.5 at the first step down to 0.
float GetSizeLeft(int step) { return step < kSizeChangeSteps ? (GetSinByDeg(90 + 4 * step) + 1) * 0.25f : 0; }

}  // namespace

void CRenderObject::RenderFlagEffects(SpriteLayer& layer) {
  LayerQuad& quad = layer.quad;
  if (Argb(quad.color).A() < 255) layer.mode = kSpriteTranslucent;
  if (m_renderFlags == 0) return;
  if (m_renderFlags & kDrawAdditive) layer.mode = kSpriteAdditive;
  RenderOutline(layer);
  const float unit = GetEffectUnit();
  if (m_renderFlags & kDrawGrowingCopies) {
    for (int n = 1; n <= 10; ++n) {
      const int alpha = m_effectFrame > 130 ? 245 - 10 * n - m_effectFrame : m_effectFrame - 5 * n - 50;
      const std::uint32_t color = WithAlpha(std::clamp(alpha, 0, 200), kWhiteRgb);
      RenderGrownCopy(quad, unit * 3 * static_cast<float>(n), 1, color, kSpriteAdditive);
    }
  }
  if (m_renderFlags & (kDrawBlueDoubles | kDrawGreenDoubles)) {
    const std::uint32_t color = WithAlpha(m_doubleAlpha, m_renderFlags & kDrawBlueDoubles ? 0x3737FF : 0x059B05);
    for (const float n : {1.f, 2.f}) RenderGrownCopy(quad, unit * n, 1, color, kSpriteAdditive);
  }
  RenderAfterImages(layer);
  RenderTrail(layer);
  CalcJitter(layer);
  if (m_renderFlags & kDrawTilt) {
    quad.angle = layer.plain.angle + 60;
    if (quad.angle >= 360) quad.angle -= 360;
  }
  if (m_renderFlags & kDrawBlueDoubles) quad.color = 0x643737FF;
}

void CRenderObject::RenderOutline(const SpriteLayer& layer) {
  if (!(m_renderFlags & kDrawOutline)) return;
  if (++m_outlinePhase > 180) m_outlinePhase = 0;
  LayerQuad outline = layer.plain;
  outline.Grow(GetEffectUnit() * (GetSinByDeg(m_outlinePhase) * 1.5f + 5));
  outline.Raise(-0.00005f);
  RenderSprite(outline, kSpriteAdditive);
}

void CRenderObject::RenderAfterImages(const SpriteLayer& layer) const {
  if (!(m_renderFlags & kDrawAfterImages)) return;
  const float away = GetEffectUnit() * m_effectFrame * ((layer.plain.bottom - layer.plain.top) * 0.05f);
  for (const Vec2 move : {Vec2{away, 0}, {-away, 0}, {0, away}, {0, -away}}) {
    LayerQuad copy = layer.plain;
    copy.Move(move.x, move.y);
    copy.Raise(0.1f);
    copy.color = WithAlpha(std::max(0, 150 - 5 * m_effectFrame), kWhiteRgb);
    RenderSprite(copy, kSpriteOverlay);
  }
}

void CRenderObject::RenderTrail(SpriteLayer& layer) {
  if (!(m_renderFlags & kDrawTrail) || layer.mode == kSpriteAdditive) return;
  if (++m_trailPhase >= 200) m_trailPhase = 0;
  for (const float start : {5.f, 10.f, 15.f, 20.f}) {
    float reach = m_trailPhase * 0.1f + start;
    if (reach >= 20) reach -= 20;
    const std::uint32_t color = WithAlpha(static_cast<int>(100 - 5 * reach), kWhiteRgb);
    RenderGrownCopy(layer.quad, GetEffectUnit() * reach, -1, color, layer.mode);
  }
  layer.quad.color = 0x96FFFFFF;
}

void CRenderObject::CalcJitter(SpriteLayer& layer) const {
  if (!(m_renderFlags & kDrawJitter)) return;
  for (const auto edge : {&LayerQuad::top, &LayerQuad::bottom, &LayerQuad::left, &LayerQuad::right}) {
    layer.quad.*edge = layer.plain.*edge + GetEffectUnit() * static_cast<float>(GameRand() % 21 - 10);
  }
}

void CRenderObject::RenderFlash(const LayerQuad& quad) const {
  static constexpr int kAlphas[] = {0, 50, 100, 150, 200, 250, 255, 255, 255, 0xAF, 0x5F, 0x0F};  // by frame
  if (m_renderFlags & kDrawFlash && m_effectFrame >= 0 && m_effectFrame < std::ssize(kAlphas)) {
    LayerQuad flash = quad;
    flash.color = WithAlpha(kAlphas[m_effectFrame], kWhiteRgb);
    RenderSprite(flash, kSpriteAdditive);
  }
  if (m_renderFlags & kDrawBluePulse) RenderPulse(quad, 0x0505FF);
  if (m_renderFlags & kDrawRedPulse) RenderPulse(quad, 0xFF0505);
}

void CRenderObject::RenderPulse(LayerQuad quad, std::uint32_t rgb) const {
  const int count = m_pulseCount;
  if (count > 50) return;
  quad.color = WithAlpha(count <= 10 ? 15 * count : count <= 20 ? 160 : 255 - 5 * count, rgb);
  RenderSprite(quad, kSpriteAdditive);
  RenderSprite(quad, kSpriteAdditive);
}

void CRenderObject::ApplySizeChange(float& scale) const {
  if (m_renderFlags & kDrawShrinking) scale *= 0.5f + GetSizeLeft(m_shrinkStep);
  if (m_renderFlags & kDrawGrowing) scale *= 1.5f - GetSizeLeft(m_growStep);
}

void CRenderObject::ApplyHopSquash(float& top, float& bottom) const {
  const int frame = m_effectFrame;
  if (m_renderFlags & kDrawHop && frame <= 23) {
    const float part = frame <= 18   ? 0.3f * GetSinByDeg(5 * frame)
                       : frame <= 20 ? 0.3f
                                     : static_cast<float>(23 - frame) * 0.1f;
    const float lift = (bottom - top) * part;
    top -= lift;
    bottom -= lift;
  }
  if (m_renderFlags & kDrawSquash && frame <= 33) {
    const float left =
        frame <= 3 ? 1 - 0.2f * static_cast<float>(frame) : 0.4f - 0.01f * static_cast<float>(GameRand() % 6);
    top += (bottom - top) * (1 - left);
  }
}

void CRenderObject::ApplySpin(float& angle) const {
  if (m_renderFlags & kDrawSpin) angle = GetSpinAngle(m_effectFrame);
}

void CRenderObject::GetSpinOffset(int mode, Point& offset, Point& headOffset) const {
  if (!(m_renderFlags & kDrawSpin) || mode < 1) return;
  const int angle = static_cast<int>(GetSpinAngle(m_effectFrame));
  const float radius = mode == 1 ? 40 : 10;
  offset.x = TruncInt(static_cast<float>(offset.x) + GetSinByDeg(angle) * radius);
  offset.y = TruncInt(static_cast<float>(offset.y) - (GetCosByDeg(angle) * radius - radius));
  if (mode == 1) headOffset = offset;
}

std::uint16_t CRenderObject::GetBobOffset() {
  m_bobPhase = static_cast<std::int16_t>((m_bobPhase + 2) % 360);
  const bool isLow = m_stateId == kStateStand || m_stateId == kStateWalk || m_renderFlags & kDrawRedPulse;
  if (isLow || m_stateId == kStateSit) {
    const int target = isLow ? 20 : 100;
    if (m_bobPhase % 30 == 0) m_bobAmplitude += (m_bobAmplitude < target) - (m_bobAmplitude > target);
  } else if (m_bobAmplitude > 0) {
    --m_bobAmplitude;
  }
  const auto height = static_cast<float>(TruncInt(GetSinByDeg(m_bobPhase) * 4 + m_bobAmplitude));
  return static_cast<std::uint16_t>(std::max(TruncInt(GetEffectUnit() * height), 0));
}
