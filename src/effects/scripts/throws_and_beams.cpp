// What goes from the owner to another place: thrown things, beams, lines and showers of streaks.
#include "actors/game_actor.h"
#include "effects/scripts/routines.h"

namespace fx {
namespace {

float GroundDistanceToLaunchPoint(Fx& f) {
  return f.effect.GetDistanceTo(f.effect.m_launchArg.x, f.effect.m_launchArg.z);
}

void BeamToTarget(Fx& f, const char* texture, int alpha, float radius, float style) {
  if (!f.Follow().At(0)) return;
  CEffectPrim& p = f.Layered(kPrimBeam, texture);
  p.m_targetId = f.effect.m_linkTargetId;
  PrimBand& b = p.m_band[0];
  b.m_alpha = alpha, b.m_radius = radius, b.m_segHeight[kModeSlot] = style, b.m_point[1] = f.effect.m_pos;
  if (const CGameActor* target = FindEffectActor(p.m_targetId)) {
    b.m_state = 1;
    b.m_point[3] = target->m_pos;
  }
}

void LineToLaunchPoint(Fx& f, int kind, const char* wave) {
  if (!f.Follow().At(0)) return;
  if (wave) f.Wave(wave);
  CEffectPrim& p = TurnBandsOn(f.Layered(kind, "effect\\blue_ivy.bmp"));
  p.m_offset = f.effect.m_launchArg;
  PrimBand& b = p.m_band[0];
  b.m_frame = -15, b.m_radius = GroundDistanceToLaunchPoint(f), b.m_ringRadius = f.effect.m_repeatCount * 0.4f + 2;
  b.m_alpha = 5, b.m_point[0] = f.Above(8), b.m_segDone[kLookSlot] = 1;
  b.m_segHeight[kSpeedSlot] = 2, b.m_segHeight[kRiseSlot] = (p.m_offset.y - f.effect.m_pos.y) * Ratio(2, b.m_radius);
}

// They start a little behind the owner. dress(band) finishes each.
void AimedStreakShower(Fx& f, const char* texture, Draw delay, float step, float half, auto dress) {
  CEffectPrim& p = f.Layered(kPrimLances, texture);
  p.m_offset = f.effect.m_launchArg;
  const int degrees = Aim(f.effect.m_pos, p.m_offset);
  for (PrimBand& b : p.m_band) {
    b.m_state = 1, b.m_frame = -Whole(delay()), b.m_startAngle = degrees;
    const Vec3 start = f.effect.m_pos + Vec3{Rand(100) * step - half, 0, Rand(100) * step - half};
    const float behind = Rand(100) * 0.15f;
    b.m_point[0] = b.m_point[1] = start - Vec3{Cos(degrees), 0, Sin(degrees)} * behind;
    dress(b);
  }
}

void CloudStreakShower(Fx& f) {
  if (f.Follow().In(0, 1)) {
    AimedStreakShower(f, "effect\\cloud11.tga", {20}, 0.06f, 3, [](PrimBand& b) {
      b.m_radius = 0.25f;
      b.m_segHeight[kLiftSlot] = 8 + Rand(100) * 0.04f;
      b.m_ringRadius = 20 + Rand(100) * 0.2f;
    });
  }
  if (f.At({10, 30})) f.Wave("effect\\EF_hit2.wav");
  if (f.At(20)) f.Wave("effect\\EF_hit4.wav");
}

constexpr Script kThrowAndBeamScripts[] = {
    {232, [](Fx& f) { BeamToTarget(f, "effect\\cloud11.tga", 45, 0.4f, kFlickeringBeam); }},
    {265, [](Fx& f) { LineToLaunchPoint(f, kPrimReturningHead, "effect\\mon_탄지신통.wav"); }},
    {298, [](Fx& f) { ThrownItem(f, "유저인터페이스\\item\\빈병.bmp", 0); }},
    {299, [](Fx& f) { ThrownItem(f, "유저인터페이스\\item\\빈포션병.bmp", 1); }},
    {308, [](Fx& f) { ThrownItem(f, "유저인터페이스\\item\\돌.bmp", 2); }},
    {329, CloudStreakShower},
    {412, [](Fx& f) { LineToLaunchPoint(f, kPrimSmokingHead, nullptr); }},
    {541, [](Fx& f) { ThrownItem(f, "유저인터페이스\\item\\버서크포션.bmp", 1); }},
    {600, [](Fx& f) { ThrownItem(f, "유저인터페이스\\item\\베넘나이프.bmp", 3); }},
    {613, [](Fx& f) { ThrownItem(f, "유저인터페이스\\item\\수리검.bmp", 3); }},
    {614, [](Fx& f) { ThrownItem(f, "유저인터페이스\\item\\쿠나이_독.bmp", 3); }},
    {615, [](Fx& f) { ThrownItem(f, "유저인터페이스\\item\\풍마_열화.bmp", 3); }},
    {616, [](Fx& f) { ThrownItem(f, "effect\\coin_a.bmp", 3); }},
    {819, [](Fx& f) { BeamToTarget(f, "effect\\cloud11.tga", 45, 0.4f, kDarkBeam); }},
    {914, [](Fx& f) { ThrownItem(f, "유저인터페이스\\item\\폭탄버섯포자.bmp", 1); }},
};

}  // namespace

void ThrownItem(Fx& f, const char* texture, int mode) {
  if (!f.Follow().At(mode == 10 ? 5 : mode == 11 ? 10 : 0)) return;
  CEffectPrim& p = TurnBandsOn(f.Layered(kPrimArcingHead, texture));
  p.m_offset = f.effect.m_launchArg;
  const Vec3& hand = f.effect.m_pos;
  const float distance = GroundDistanceToLaunchPoint(f), speed = mode == 2 ? 2 : mode == 3 ? 3 : distance / 25;
  PrimBand& b = p.m_band[0];
  b.m_radius = distance, b.m_ringRadius = mode == 2 ? 2 : mode == 3 ? 4 : 3, b.m_alpha = 255;
  b.m_point[0] = {hand.x, 0, hand.z}, b.m_point[2].y = hand.y - 8;
  b.m_segHeight[kSpeedSlot] = speed, b.m_segHeight[kRiseSlot] = Ratio(speed, distance) * (p.m_offset.y - hand.y);
  if (mode == 0) b.m_segDone[kLookSlot] = 8;
  if (mode == 1) {
    b.m_segDone[kLookSlot] = kTintedLook;
    b.m_segDone[kTintSlot] = f.effect.m_repeatCount & 0xFF;
  }
  if (mode == 3) {
    b.m_segDone[kLookSlot] = 15;
    b.m_arc = 330;
  }
  if (mode >= 10) {
    b.m_segDone[kLookSlot] = kTintedLook;
    b.m_segDone[kTintSlot] = 4;
  }
  for (int frames = 0; frames < 100 && b.m_segDone[kFlightTimeSlot] == 0; ++frames) {
    if (frames * speed > distance) b.m_segDone[kFlightTimeSlot] = frames;
  }
}

void ThinLightBeam(Fx& f) { BeamToTarget(f, "effect\\alpha_center.tga", 0, 0.2f, kRedBeam); }
void ThickLightBeam(Fx& f) { BeamToTarget(f, "effect\\alpha_center.tga", 0, 0.7f, kPinkBeam); }

void ShortStreakShower(Fx& f) {
  if (!f.Follow().In(0, 3)) return;
  AimedStreakShower(f, "effect\\alpha_center.tga", {20, 45}, 0.08f, 4, [&](PrimBand& b) {
    b.m_radius = 0.05f, b.m_segHeight[kLiftSlot] = 8 + Rand(100) * 0.04f;
    b.m_ringRadius = GroundDistanceToLaunchPoint(f) + Rand(100) * 0.6f, b.m_segHeight[kModeSlot] = kWhiteLances;
  });
}

void LongStreakShower(Fx& f) {
  if (!f.Follow().In(0, 8)) return;
  AimedStreakShower(f, "effect\\alpha_center.tga", {110, 30}, 0.08f, 4, [&](PrimBand& b) {
    b.m_radius = 0.02f + Rand(11) * 0.008f;
    b.m_segHeight[kLiftSlot] = 4 + Rand(100) * 0.06f;
    b.m_ringRadius = GroundDistanceToLaunchPoint(f) + Rand(100) * 0.3f, b.m_segHeight[kModeSlot] = kPinkLances;
  });
}

Scripts GetThrowAndBeamScripts() { return kThrowAndBeamScripts; }

}  // namespace fx
