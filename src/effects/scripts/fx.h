#pragma once

#include <algorithm>
#include <initializer_list>
#include <span>
#include <string_view>

#include "actors/able_to_make_effect.h"
#include "effects/effect_duration.h"
#include "effects/effect_id.h"
#include "effects/effect_prim.h"
#include "effects/prim_kind_id.h"
#include "effects/prim_settings.h"
#include "effects/qrv_effect.h"
#include "effects/routine.h"
#include "effects/words.h"
#include "render/primitives.h"

namespace fx {

// One step of an effect, with the verbs of its script.
struct Fx {
  explicit Fx(CQrvEffect& running)
      : effect(running), owner(*running.m_master), id(running.m_effectId), frame(running.m_stateCnt) {}

  // ---- When ----
  bool At(int when) const { return frame == when; }
  bool At(std::initializer_list<int> frames) const { return IsAnyOf(frame, frames); }
  bool In(int first, int last) const { return frame >= first && frame <= last; }
  bool Every(int period) const { return fx::Every(frame, period); }
  Fx& Persist();  // one that is meant for ever starts again before its time is up

  // ---- Sounds, the camera and the animation ----
  Fx& Follow() { return effect.m_pos = owner.m_pos, *this; }
  Vec3 Above(float height) const { return effect.m_pos - Vec3{0, height, 0}; }
  void Anchor() { effect.m_screenPos = ToScreen(owner.m_pos); }
  void Wave(std::string_view name, float height = 0) const;  // where the effect is
  void PlayCues();                                           // comes before every script
  static void WaveAtPlayer(std::string_view name);
  static constexpr int kBriefly = 1;
  static void Shake(int milliseconds = 0);  // or kBriefly
  bool Str() { return effect.StepStrDefault(); }

  // ---- The owner ----
  int Heading() const;  // his facing, as the primitives' matrices count
  int GoalHeading() const { return Aim(effect.m_pos, effect.m_launchArg); }
  void Bit(std::uint32_t bit) { owner.m_renderFlags |= bit; }
  void Tint(int red, int green, int blue) { owner.SetArgb(-1, red, green, blue); }
  void Blink(int red, int green, int blue);  // lit in even frames, plain in odd ones

  // ---- Primitives ----
  CEffectPrim& Prim(int kind, const Vec3& offset = {}) { return effect.LaunchEffectPrim(kind, offset); }
  CEffectPrim& Timed(int kind, int life);
  CEffectPrim& Lasting(int kind) { return Timed(kind, effect.m_duration); }
  // One made of bands: in the effects' draw list, and as long-lived as the effect.
  CEffectPrim& Banded(int kind, const Paint& paint = {});
  CEffectPrim& Layered(int kind, std::string_view texture, const Paint& paint = {});

  CQrvEffect& effect;
  CAbleToMakeEffect& owner;
  const int id;
  const int& frame;  // the effect's own count, which some scripts set back
};

// Switches the first bands on, one by one, and has each filled: fill(band, index).
void FillBands(CEffectPrim& p, int count, auto fill) {
  for (int index = 0; index < count; ++index) {
    p.m_band[index].m_state = 1;
    fill(p.m_band[index], index);
  }
}
// The first, switched on.
inline PrimBand& OnlyBand(CEffectPrim& p) {
  p.m_band[0].m_state = 1;
  return p.m_band[0];
}
void DrawAngles(std::span<float> angles);  // Rand(360) for each

inline CEffectPrim& TurnBandsOn(CEffectPrim& p) {
  for (PrimBand& band : p.m_band) band.m_state = 1;
  return p;
}

// Calls a routine so many times with the same arguments.
template <class... Args>
void Times(int count, void (*routine)(Fx&, Args...), Fx& f, std::type_identity_t<Args>... args) {
  for (int i = 0; i < count; ++i) routine(f, args...);
}

// A band of a ring that is on. To a wall `radius` is its height; how wide the ring is says `ringRadius`.
struct Ring {
  float radius;
  int startAngle;
  float ringRadius;
  int tilt;
  int alpha = 0, viewAngle = 0, arc = 360, frame = 0;
};
void SetRing(PrimBand& band, const Ring& ring);
void SetRings(CEffectPrim& p, std::initializer_list<Ring> rings);  // from the first band on

// Whole units away on x and z, up to the spread.
inline Vec3 Scattered(const Vec3& place, int spread) {
  return {place.x + Rand(2 * spread + 1) - spread, place.y, place.z + Rand(2 * spread + 1) - spread};
}

// (Rand(count) + add) / divisor, drawn when it is called: for the columns of tables.
struct Draw {
  int count, add = 0;
  float divisor = 1;
  float operator()() const { return static_cast<float>(Rand(count) + add) / divisor; }
};

struct Script {
  int id;
  Routine<Fx> run;
};
using Scripts = std::span<const Script>;

// Each source of this folder has the rows of its ids.
#define EFFECT_SCRIPTS(theme) Scripts theme();
#include "effects/scripts/themes.inc"
#undef EFFECT_SCRIPTS

}  // namespace fx
