#include "effects/scripts/fx.h"

#include "app/modes/mode_messages.h"
#include "base/errors.h"
#include "base/text.h"
#include "effects/kinds/kind_table.h"
#include "res/wave.h"
#include "ui/ask_mode.h"

namespace fx {

Fx& Fx::Persist() {
  if (frame >= kEndlessEffect - 1) {
    effect.m_stateCnt = 0;
    effect.m_duration = kEndlessEffect;
  }
  return *this;
}

void Fx::Wave(std::string_view name, float height) const {
  const Vec3 away = effect.m_pos - GetPlayerPos();
  PlayWave(name, away.x, height, away.z);
}

void Fx::WaveAtPlayer(std::string_view name) { PlayWave(name); }

void Fx::Shake(int milliseconds) { AskMode(MM_SHAKE_VIEW, milliseconds); }

void Fx::Blink(int red, int green, int blue) {
  if (!Every(2)) return Tint(255, 255, 255);
  Bit(kDrawAdditive);
  Tint(red, green, blue);
}

int Fx::Heading() const {
  const int degrees = Whole(180 - owner.m_roty);
  return degrees < 0 ? degrees + 360 : degrees;
}

CEffectPrim& Fx::Timed(int kind, int life) {
  CEffectPrim& p = Prim(kind);
  p.m_lifeTime = life;
  return p;
}

CEffectPrim& Fx::Layered(int kind, std::string_view texture, const Paint& paint) {
  return Banded(kind, paint).SetTexture(texture);
}

CEffectPrim& Fx::Banded(int kind, const Paint& paint) {
  const PrimKind* row = FindPrimKind(kind);
  if (paint != Paint{} && !(row && row->rules & kPainted))
    ShowErrorMessage(FormatToString("Primitives of kind %d can't be painted", kind));
  CEffectPrim& p = Lasting(kind);
  p.m_renderFlags = kRenderBlend | kRenderEffect;
  p.m_paint = paint;
  return p;
}

void DrawAngles(std::span<float> angles) {
  for (float& angle : angles) angle = Rand(360);
}

void SetRing(PrimBand& band, const Ring& ring) {
  band.m_state = 1;
  band.m_radius = ring.radius;
  band.m_startAngle = ring.startAngle;
  band.m_ringRadius = ring.ringRadius;
  band.m_tilt = ring.tilt;
  band.m_alpha = ring.alpha;
  band.m_viewAngle = ring.viewAngle;
  band.m_arc = ring.arc;
  band.m_frame = ring.frame;
}

void SetRings(CEffectPrim& p, std::initializer_list<Ring> rings) {
  for (std::size_t index = 0; const Ring& ring : rings) SetRing(p.m_band.at(index++), ring);
}

}  // namespace fx
