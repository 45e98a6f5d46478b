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
  b.m_alpha = 5, b.m_point[0] = f.Above(8), b.m_segDone[kLookSlot] = kLookPaleBlueLight,
  b.m_segDone[kIsFlickedSlot] = 1;
  b.m_segHeight[kSpeedSlot] = 2, b.m_segHeight[kRiseSlot] = (p.m_offset.y - f.effect.m_pos.y) * Ratio(2, b.m_radius);
}

struct FlightPath {
  float speed, size;
  float height;  // of its arc
  int turn;      // a tick
};

PrimBand& ThrowItem(Fx& f, const char* texture, const FlightPath& path, BillboardLook look) {
  CEffectPrim& p = TurnBandsOn(f.Layered(kPrimArcingHead, texture));
  p.m_offset = f.effect.m_launchArg;
  const Vec3& hand = f.effect.m_pos;
  const float distance = GroundDistanceToLaunchPoint(f);
  PrimBand& b = p.m_band[0];
  b.m_radius = distance, b.m_ringRadius = path.size, b.m_alpha = 255, b.m_segDone[kLookSlot] = look;
  b.m_point[0] = {hand.x, 0, hand.z}, b.m_point[2].y = hand.y - 8;
  b.m_segHeight[kSpeedSlot] = path.speed;
  b.m_segHeight[kRiseSlot] = Ratio(path.speed, distance) * (p.m_offset.y - hand.y);
  b.m_segHeight[kArcHeightSlot] = path.height, b.m_segHeight[kTurnSlot] = path.turn;
  for (int frames = 0; frames < 100 && b.m_segDone[kFlightTimeSlot] == 0; ++frames) {
    if (frames * path.speed > distance) b.m_segDone[kFlightTimeSlot] = frames;
  }
  return b;
}

// However far it goes, it takes the same time.
PrimBand& ThrowBottle(Fx& f, const char* texture, BillboardLook look) {
  return ThrowItem(f, texture, {GroundDistanceToLaunchPoint(f) / 25, 3, 30, 10}, look);
}

void ThrownBottle(Fx& f) {
  if (f.Follow().At(0)) ThrowBottle(f, "유저인터페이스\\item\\빈병.bmp", kLookGreen);
}

// The effect knows its tint.
void ThrownPotion(Fx& f, const char* texture) {
  if (f.Follow().At(0)) ThrowBottle(f, texture, kLookPotion).m_segDone[kTintSlot] = f.effect.m_repeatCount & 0xFF;
}

void FireAndAcidBottles(Fx& f) {
  f.Follow();
  const auto bottle = [&](const char* texture) {
    ThrowBottle(f, texture, kLookPotion).m_segDone[kTintSlot] = kWhitePotion;
  };
  if (f.At(5)) bottle("유저인터페이스\\item\\화염병.bmp");
  if (f.At(10)) bottle("유저인터페이스\\item\\염산병.bmp");
}

void ThrownStone(Fx& f) {
  if (f.Follow().At(0)) ThrowItem(f, "유저인터페이스\\item\\돌.bmp", {2, 2, 10, 10}, kLookPlain);
}

void ThrownWeapon(Fx& f, const char* texture) {
  if (f.Follow().At(0)) ThrowItem(f, texture, {3, 4, 1, 45}, kLookLilac).m_arc = 330;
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

constexpr Script kThrowAndBeamScripts[] = {
    {kEffectFlickeringBeam, [](Fx& f) { BeamToTarget(f, "effect\\cloud11.tga", 45, 0.4f, kFlickeringBeam); }},
    {265, [](Fx& f) { LineToLaunchPoint(f, kPrimReturningHead, "effect\\mon_탄지신통.wav"); }},
    {298, ThrownBottle},
    {kEffectThrownPotion, [](Fx& f) { ThrownPotion(f, "유저인터페이스\\item\\빈포션병.bmp"); }},
    {308, ThrownStone},
    {329, CloudStreakShower},
    {kEffectThinBeam, [](Fx& f) { BeamToTarget(f, "effect\\alpha_center.tga", 0, 0.2f, kRedBeam); }},
    {388, ShortStreakShower},
    {393, LongStreakShower},
    {kEffectThickBeam, [](Fx& f) { BeamToTarget(f, "effect\\alpha_center.tga", 0, 0.7f, kPinkBeam); }},
    {412, [](Fx& f) { LineToLaunchPoint(f, kPrimSmokingHead, nullptr); }},
    {kEffectFireAndAcidBottles, FireAndAcidBottles},
    {kEffectThrownBerserkPotion, [](Fx& f) { ThrownPotion(f, "유저인터페이스\\item\\버서크포션.bmp"); }},
    {600, [](Fx& f) { ThrownWeapon(f, "유저인터페이스\\item\\베넘나이프.bmp"); }},
    {613, [](Fx& f) { ThrownWeapon(f, "유저인터페이스\\item\\수리검.bmp"); }},
    {614, [](Fx& f) { ThrownWeapon(f, "유저인터페이스\\item\\쿠나이_독.bmp"); }},
    {615, [](Fx& f) { ThrownWeapon(f, "유저인터페이스\\item\\풍마_열화.bmp"); }},
    {616, [](Fx& f) { ThrownWeapon(f, "effect\\coin_a.bmp"); }},
    {kEffectDarkBeam, [](Fx& f) { BeamToTarget(f, "effect\\cloud11.tga", 45, 0.4f, kDarkBeam); }},
    {kEffectThrownMushroom, [](Fx& f) { ThrownPotion(f, "유저인터페이스\\item\\폭탄버섯포자.bmp"); }},
};

}  // namespace

Scripts GetThrowAndBeamScripts() { return kThrowAndBeamScripts; }

}  // namespace fx
