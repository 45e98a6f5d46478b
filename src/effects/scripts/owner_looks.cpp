// Effects that tint, turn or otherwise change the drawing of their owner, many beside a routine of another source.
#include <climits>
#include <utility>

#include "actors/actor_messages.h"
#include "actors/objects/attach_kind.h"
#include "effects/scripts/owner_copy.h"
#include "effects/scripts/routines.h"

namespace fx {
namespace {

// False: he has the bit already, and with it the values of whoever gave it.
bool Claim(Fx& f, std::uint32_t bit) {
  if (f.owner.m_renderFlags & bit) return false;
  f.Bit(bit);
  return true;
}

void Light(Fx& f, int first, int last, std::uint32_t bits, Color color) {
  if (f.In(first, last)) {
    f.Bit(bits);
    f.Tint(color.red, color.green, color.blue);
  }
}

void Flicker(Fx& f, int first, int last, Color color, std::uint32_t bits = 0) {
  if (f.In(first, last)) {
    f.Bit(bits);
    f.Blink(color.red, color.green, color.blue);
  }
}

Color DrawAnyColor(int count) { return {Rand(count), Rand(count), Rand(count)}; }

// The owner's drawing counts its own frames from the first of these.
void Perform(Fx& f, int first, int last, std::uint32_t bit, int frame) {
  if (f.In(first, last) && Claim(f, bit)) f.owner.m_effectFrame = frame;
}

void Count(Fx& f, std::uint32_t bit, int frame) {
  f.Bit(bit);
  f.owner.m_effectFrame = frame;
}

void TurnOwner(Fx& f, int degrees) {
  if ((f.owner.m_roty += degrees) > 360) f.owner.m_roty -= 360;
}

void SpinUp(Fx& f) { TurnOwner(f, f.frame <= 15 ? 12 : f.frame <= 30 ? 18 : f.frame <= 40 ? 24 : 48); }

void SpinUpAndDown(Fx& f) {
  constexpr std::pair<int, int> kStages[] = {{7, 12}, {15, 18}, {20, 24}, {25, 48}, {32, 24}, {37, 18}, {45, 12}};
  const auto* stage = std::ranges::lower_bound(kStages, f.frame, {}, &std::pair<int, int>::first);
  TurnOwner(f, stage == std::end(kStages) ? 0 : stage->second);
}

void ShakeInColors(Fx& f) {
  if (f.At(30)) f.Shake();
  Light(f, 30, 60, kDrawAdditive, DrawAnyColor(255));
}

void ShakingSpin(Fx& f) {
  if (f.At(30)) f.Shake();
  if (f.In(30, 54)) TurnOwner(f, 30);
  if (f.In(30, 50) && f.frame % 10 < 5) f.Bit(kDrawAdditive);
}

void KyrieGuard(Fx& f) {
  const int grey = f.frame % 6 < 3 ? 100 : 250;
  Light(f, 0, 29, kDrawOutline, {grey, grey, grey});
  f.Str();
}

void MeteorAssault(Fx& f) {
  Light(f, 0, 10, kDrawAdditive, {255, 0, 255});
  for (int degrees = 0; degrees < 360; degrees += 45) AngledSlash(f, degrees);
}

void SlideInSpinning(Fx& f) {
  if (Claim(f, kDrawSlideIn)) f.owner.m_pulseCount = f.frame;
  Perform(f, 0, 24, kDrawSpin, f.frame + 11);
}

void ComfortRings(Fx& f) {
  if (Claim(f, kDrawGrowingCopies) && f.frame < 400) f.owner.m_doubleAlpha = f.frame < 200 ? f.frame : 400 - f.frame;
  DoubleRing(f);
}

void StormKick(Fx& f, StormColor color, int lastTurn, int degrees) {
  StormWithClouds(f, color);
  if (f.frame <= lastTurn) TurnOwner(f, degrees);
}

void FlyingKick(Fx& f) {
  constexpr int kKickPose = 27;
  if (f.At(5)) {
    f.owner.m_stateId = kKickPose;
    f.owner.SetMotionRange(96, 5, 5, 96, 5, 1, 25, 0);
  }
  if (f.At(35) && f.owner.m_stateId == kKickPose) f.owner.m_stateId = kStateAttack;
}

void DodgeInSpecks(Fx& f) {
  constexpr int kDodgePose = 37;
  if (f.At(15)) {
    f.owner.m_stateId = kDodgePose;
    f.owner.SetMotionRange(96, 2, 2, 96, 2, 1, 25, 0);
  }
  Times(30, BlueSpecks, f);
}

void BluePulseAndSparks(Fx& f) {
  if (f.frame < 200 && Claim(f, kDrawBluePulse)) {
    if (f.In(0, 25)) f.owner.m_pulseCount = f.frame;
    if (f.In(151, 175)) f.owner.m_pulseCount = 175 - f.frame;
  }
  PoppingSparks(f, kLookPaleBlueLight);
}

void QuickPulse(Fx& f, std::uint32_t bit) {
  if (f.In(0, 16)) {
    f.Bit(bit);
    f.owner.m_pulseCount = f.frame * 3;
  }
}

void HoldPulse(Fx& f, int period, std::uint32_t bit) {
  if (f.Every(period) && Claim(f, bit)) f.owner.m_pulseCount = 20;
}

void ShakeInOutline(Fx& f, int last) {
  if (f.At(44)) f.Shake();
  Light(f, 20, last, kDrawOutline, {255, 255, 150});
}

void RedShiver(Fx& f) {
  if (f.frame < 21) return;
  Count(f, kDrawJitter, f.frame);
  if (f.Every(2)) {
    f.Tint(250, 50, 50);
  } else {
    f.Tint(255, 255, 255);
  }
}

void ShowOne(Fx& f, std::uint32_t argb) {
  if (f.At(0)) f.owner.SendMsg(nullptr, AM_SHOW_NUMBER, 1, argb, kMsgRisingDigit);
}

void EndCloseConfine(Fx& f) {
  if (f.At(0)) f.owner.SendMsg(nullptr, AM_STOP_EFFECT, kEffectHeldFast);
}

void GustsInLight(Fx& f, Color color, GustStyle style) {
  Light(f, 0, 10, kDrawAdditive, color);
  AimedGusts(f, style);
}

void Frostbite(Fx& f) {
  Flicker(f, 6, 40, {0, 0, 255}, kDrawOutline);
  Times(3, SnowFlake, f);
}

void Stasis(Fx& f) {
  constexpr const char* kBalls[] = {"effect\\thunder_ball_0001.bmp", "effect\\thunder_ball_0002.bmp",
                                    "effect\\thunder_ball_0003.bmp", "effect\\thunder_ball_0004.bmp",
                                    "effect\\thunder_ball_0005.bmp", "effect\\thunder_ball_0006.bmp"};
  Flicker(f, 6, 40, {0, 0, 255});
  for (int i = 0; i < 6; ++i)
    FlashOnGround(f, kBalls[i], {.delay = 10 + 4 * i, .paint = {{55, 55, 255}}, .radius = 13, .height = {6, 5}});
}

void RainbowCasting(Fx& f) {
  Light(f, 0, INT_MAX, f.frame % 5 < 2 ? std::uint32_t{kDrawAdditive} : 0, DrawAnyColor(256));
  ColorCyclingRings(f);
}

void BubbleBreath(Fx& f, Color color, const Paint& bubbles) {
  Flicker(f, 4, 52, color, f.Every(2) ? std::uint32_t{kDrawOutline} : 0);
  BubbleArc(f, bubbles);
}

void ElementRings(Fx& f, const char* texture, WideningStyle style, Color color) {
  Count(f, kDrawAfterImages, f.frame);
  ConcentricRings(f, texture, style);
  Light(f, 0, 30, kDrawAdditive | kDrawOutline, color);
}

void WhiteElementRings(Fx& f) {
  ConcentricRings(f, "effect\\ring_white.tga", kElementRings);
  if (f.In(10, 34) && f.frame % 4 < 2) f.Bit(kDrawAdditive | kDrawOutline);
}

void ShadowBehind(Fx& f) {
  CHalluPC2* copy = CopyOwner<CHalluPC2>(f);
  if (!copy) return;
  copy->m_pos = f.owner.m_pos + Vec3{-5 * Sin(f.owner.m_roty), 0, 5 * Cos(f.owner.m_roty)};
  copy->SetArgb(100, 192, 192, 192);
}

constexpr int kEver = INT_MAX;

// clang-format off
constexpr Script kOwnerLookScripts[] = {
    {303, [](Fx& f) { SlashesToGoal(f); ShakeInOutline(f, 120); }},
    {361, [](Fx& f) { GustsInLight(f, {255, 0, 255}, kPurpleSlashes); }},
    {kEffectRedRays, [](Fx& f) { RaysFlyingApart(f, 5, kRedRays); Light(f, 20, 40, kDrawOutline, {255, 200, 200}); }},
    {kEffectRedGlow, [](Fx& f) { Light(f, 0, kEver, kDrawAdditive, {255, 100, 100}); }},
    {kEffectPaleYellowGlow, [](Fx& f) { f.Tint(255, 255, 160); f.Str(); }},
    {kEffectBrightOutline, [](Fx& f) { f.Bit(kDrawOutline); }},
    {376, [](Fx& f) { BouncingStreaks(f, kRedTube); Light(f, 10, 20, kDrawOutline, {255, 120, 50}); }},
    {377, [](Fx& f) { RaysFlyingApart(f, 8, kSlowYellowRays); if (f.In(5, 35)) f.Bit(kDrawAdditive); }},
    {kEffectSparkFanAndBlueLight, [](Fx& f) { BlueSparkFan(f); Light(f, 55, 65, kDrawAdditive, {100, 100, 255}); }},
    {kEffectDeepeningBlueTint, [](Fx& f) { if (f.In(0, 200)) f.Tint(205 - f.frame, 205 - f.frame, 255); }},
    {380, ShakeInColors},
    {kEffectFlickeringWeapon, [](Fx& f) { f.Bit(kDrawWeaponFlicker); }},
    {383, [](Fx& f) { GreenSparkFan(f); if (f.In(50, 80)) Light(f, 50, 80, kDrawOutline, {2 * (125 - f.frame), 2 * (125 - f.frame), 250}); }},
    {kEffectGoldenLight, [](Fx& f) { Light(f, 40, 70, kDrawAdditive, {200, 150, 50}); }},
    {387, ShakingSpin},
    {389, [](Fx& f) { DispersingClouds(f, kWhiteGlow, 5, 4.5f, 0.03f); Light(f, 5, 25, kDrawAdditive, {220, 250, 220}); }},
    {392, KyrieGuard},
    {kEffectPinkGlow, [](Fx& f) { Light(f, 0, kEver, kDrawAdditive | kDrawOutline, {255, 89, 182}); }},
    {399, [](Fx& f) { RaysFlyingApart(f, 6, kYellowRays); Light(f, 20, 50, kDrawOutline, {255, 255, 200}); }},
    {400, [](Fx& f) { RaysFlyingApart(f, 6, kWhiteRays); Light(f, 20, 50, kDrawOutline, {255, 255, 255}); }},
    {kEffectDispersingClouds,
     [](Fx& f) { DispersingClouds(f, kYellowGlow, 3, 2.5f, 0.01f); Light(f, 5, 65, kDrawAdditive, {250, 250, 200}); }},
    {403, [](Fx& f) { Light(f, 0, 60, kDrawAdditive, DrawAnyColor(255)); }},
    {409, MeteorAssault},
    {413, [](Fx& f) { Perform(f, 17, 50, kDrawSquash, f.frame - 17); }},
    {414, [](Fx& f) { Perform(f, 0, 17, kDrawSpin, 2 * f.frame); }},
    {415, [](Fx& f) { Perform(f, 30, kEver, kDrawHop, f.frame - 30); }},
    {417, [](Fx& f) { if (Claim(f, kDrawFlash) && f.frame < 15) f.owner.m_effectFrame = f.frame; }},
    {kEffectTrail, [](Fx& f) { f.Bit(kDrawTrail); }},
    {kEffectShrinking, [](Fx& f) { if (Claim(f, kDrawShrinking) && f.frame <= 45) f.owner.m_shrinkStep = f.frame; }},
    {421, [](Fx& f) { if (Claim(f, kDrawShrinking)) f.owner.m_shrinkStep = 45; }},
    {422, [](Fx& f) { if (Claim(f, kDrawGrowing) && f.frame <= 45) f.owner.m_growStep = f.frame; }},
    {423, [](Fx& f) { if (Claim(f, kDrawGrowing)) f.owner.m_growStep = 45; }},
    {kEffectSlowBlueDoubles,
     [](Fx& f) { if (Claim(f, kDrawGrowingCopies)) f.owner.m_doubleAlpha = std::min(f.frame, 200); }},
    {425, [](Fx& f) { if (f.frame >= 30) Count(f, kDrawAfterImages, f.frame - 30); }},
    {kEffectJitter, [](Fx& f) { Perform(f, 0, kEver, kDrawJitter, f.frame); }},
    {kEffectGrowingCopies,
     [](Fx& f) { if (Claim(f, kDrawGrowingCopies) && f.frame < 150) f.owner.m_effectFrame = f.frame + 50; }},
    {435, [](Fx& f) { StormKick(f, kBlueStorm, 47, 30); }},
    {kEffectFootprints, [](Fx& f) { if (Claim(f, kDrawFootprints)) f.owner.m_footprintLevel = f.frame; }},
    {kEffectSlidingOut, [](Fx& f) { Perform(f, 36, kEver, kDrawSlideOut, f.frame - 35); }},
    {kEffectSlidingInSpinning, SlideInSpinning},
    {449, [](Fx& f) { if (Claim(f, kDrawBluePulse) && f.frame <= 50) f.owner.m_pulseCount = f.frame; }},
    {457, FlyingKick},
    {458, [](Fx& f) { Perform(f, 0, kEver, kDrawJitter, f.frame); }},
    {459, [](Fx& f) { StormKick(f, kBrownStorm, 50, 14); }},
    {463, DodgeInSpecks},
    {466, [](Fx& f) { Perform(f, 14, 49, kDrawSpin, f.frame - 14); }},
    {kEffectBlueDoubles, [](Fx& f) { f.Bit(kDrawBlueDoubles); }},
    {kEffectComfortRings, ComfortRings},
    {493, [](Fx& f) { PoisonBubblesWithSound(f); Flicker(f, 0, 80, {255, 0, 255}); }},
    {496, [](Fx& f) { WideGuardRing(f, "effect\\a01.bmp"); Flicker(f, 10, 30, {250, 250, 250}); }},
    {kEffectBlueFlicker, [](Fx& f) { Flicker(f, 0, 30, {0, 0, 255}, kDrawOutline); }},
    {501, [](Fx& f) { if (f.owner.m_stateId == kStateStand) SpinUp(f); }},
    {502, [](Fx& f) { Flicker(f, 0, 140, {250, 250, 100}, kDrawOutline); }},
    {505, [](Fx& f) { Flicker(f, 10, 35, {250, 250, 100}); }},
    {512, [](Fx& f) { LinesRunningPast(f, "effect\\line3y.tga", kYellowLines); ShakeInOutline(f, 100); }},
    {521, [](Fx& f) { Flicker(f, 10, 50, {255, 0, 0}, kDrawOutline); }},
    {538, [](Fx& f) { Flicker(f, 0, 30, {0, 255, 0}, kDrawOutline); }},
    {kEffectGrowingBack,
     [](Fx& f) { if (f.In(0, 15) && Claim(f, kDrawShrinking)) f.owner.m_shrinkStep = (15 - f.frame) * 3; }},
    {kEffectBluePulse,
     [](Fx& f) { if (f.frame < 151 && Claim(f, kDrawBluePulse)) f.owner.m_pulseCount = f.frame / 3; }},
    {kEffectBluePulseAndSparks, BluePulseAndSparks},
    {kEffectRedPulse, [](Fx& f) { if (Claim(f, kDrawRedPulse)) f.owner.m_pulseCount = std::min(f.frame / 8, 25); }},
    {548, [](Fx& f) { QuickPulse(f, kDrawRedPulse); }},
    {549, [](Fx& f) { QuickPulse(f, kDrawBluePulse); }},
    {550, [](Fx& f) { if (f.In(31, 50)) Count(f, kDrawJitter, f.frame); }},
    {599, [](Fx& f) { Flicker(f, 5, 25, {250, 250, 100}); }},
    {602, RedShiver},
    {605, EndCloseConfine},
    {625, [](Fx& f) { HoldPulse(f, 4, kDrawBluePulse); }},
    {626, [](Fx& f) { HoldPulse(f, 4, kDrawRedPulse); }},
    {652, [](Fx& f) { ShowOne(f, 0xFFFF0000); }},
    {653, [](Fx& f) { ShowOne(f, 0xFFFF0000); }},
    {654, [](Fx& f) { ShowOne(f, 0xFFFF00FF); }},
    {kEffectGreenDoubles,
     [](Fx& f) { if (Claim(f, kDrawGreenDoubles)) f.owner.m_doubleAlpha = std::min(f.frame, 200); }},
    {kEffectFadingGreenDoubles,
     [](Fx& f) { if (f.In(0, 39) && Claim(f, kDrawGreenDoubles)) f.owner.m_doubleAlpha = 200 - 5 * f.frame; }},
    {kEffectFadingInBlueDoubles,
     [](Fx& f) { if (Claim(f, kDrawBlueDoubles)) f.owner.m_doubleAlpha = 8 * std::min(f.frame, 25); }},
    {720, [](Fx& f) { GustsInLight(f, {205, 205, 0}, kSonicWaves); }},
    {733, [](Fx& f) { GustsInLight(f, {155, 155, 255}, kSonicWaves); }},
    {750, [](Fx& f) { Light(f, 10, 40, f.Every(2) ? std::uint32_t{kDrawAdditive} : 0, {155, 155, 255}); f.Str(); }},
    {kEffectMagentaFlicker, [](Fx& f) { Flicker(f, 0, 30, {255, 0, 255}, kDrawOutline); }},
    {775, [](Fx& f) { if (IsAnyOf(f.owner.m_stateId, {kStateStand, kStateAttack})) SpinUp(f); }},
    {777, [](Fx& f) { Flicker(f, 0, 60, {155, 155, 255}, kDrawOutline); RisingSparks(f, "effect\\EF_IncAgility.wav", kFineSparks); }},
    {779, [](Fx& f) { Flicker(f, 0, 60, {155, 155, 255}, kDrawOutline); RisingSparks(f, "effect\\소울 체인지.wav", kFineSparks); }},
    {782, [](Fx& f) { WideGuardRing(f, "effect\\성체강복.tga"); Flicker(f, 10, 30, {250, 250, 0}); }},
    {786, [](Fx& f) { Flicker(f, 10, 90, {250, 250, 250}); RisingFlash(f, {{210, 250, 210}, "effect\\ANALYZE.wav"}); TargetMark(f); }},
    {kEffectFrostbite, Frostbite},
    {799, Stasis},
    {805, RainbowCasting},
    {812, [](Fx& f) { Light(f, 6, 60, 0, f.Every(2) ? Color{0, 0, 0} : Color{}); RisingFlash(f, {.color = {10, 10, 10}, .isBrief = true}); }},
    {kEffectTilt, [](Fx& f) { f.Bit(kDrawTilt); }},
    {832, [](Fx& f) { BubbleBreath(f, {5, 5, 255}, kUnpainted); }},
    {835, [](Fx& f) { LinesRunningPast(f, "effect\\line3y.tga", kYellowLines); ShakeInOutline(f, 100); }},
    {837, [](Fx& f) { BlueCastingRing(f); Wrap(f.owner.m_roty += 12); }},
    {847, [](Fx& f) { Flicker(f, 4, 90, {255, 89, 182}); PaleSparks(f, {255, 0, 0}); }},
    {848, [](Fx& f) { Flicker(f, 4, 90, {182, 89, 255}); PaleSparks(f, {0, 0, 255}); }},
    {864, [](Fx& f) { Flicker(f, 4, 90, {182, 89, 255}); PaleSparks(f, {0, 0, 255}); ManyColoredSparks(f); }},
    {kEffectBlueRings, [](Fx& f) { ElementRings(f, "effect\\ring_blue.tga", kWaterRings, {0, 0, 255}); }},
    {890, SpinUpAndDown},
    {907, [](Fx& f) { f.Bit(f.frame % 4 < 2 ? std::uint32_t{kDrawBlueDoubles} : 0); ShieldsAndSwords(f, kBluePicturesInFront); }},
    {928, Frostbite},
    {934, WhiteElementRings},
    {936, [](Fx& f) { ElementRings(f, "effect\\ring_red.tga", kElementRings, {255, 0, 0}); }},
    {937, [](Fx& f) { ElementRings(f, "effect\\ring_yellow.tga", kElementRings, {255, 255, 0}); }},
    {938, [](Fx& f) { ElementRings(f, "effect\\ring_brown.tga", kElementRings, {80, 40, 0}); }},
    {943, [](Fx& f) { BubbleBreath(f, {55, 255, 55}, kGreenGlow); }},
    {kEffectGreyTint, [](Fx& f) { f.Tint(105, 105, 105); }},
    {kEffectHeldBluePulse, [](Fx& f) { HoldPulse(f, 1, kDrawBluePulse); }},
    {kEffectShadowBehind, ShadowBehind},
};
// clang-format on

}  // namespace

Scripts GetOwnerLookScripts() { return kOwnerLookScripts; }

}  // namespace fx
