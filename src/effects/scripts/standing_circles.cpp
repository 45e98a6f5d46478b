// Rings that stand on the ground round the owner: healing, guarding, portals and clouds.
#include "effects/scripts/routines.h"

namespace fx {
namespace {

constexpr const char *kBlueWall = "effect\\ring_blue.tga", *kRedWall = "effect\\ring_red.tga",
                     *kWhiteWall = "effect\\ring_white.tga", *kVioletWall = "effect\\magic_violet.tga",
                     *kFadingWall = "effect\\alpha_down.tga", *kCloud = "effect\\cloud11.tga";

// It begins to fade in that tick.
Ring StandingRing(float height, int startAngle, float radius, int tilt, int fadeStart) {
  return {height, startAngle, radius, tilt, 0, fadeStart};
}

void StandRings(CEffectPrim& p, std::initializer_list<Ring> rings, WallStyle style = kWavingWall) {
  SetRings(p, rings);
  for (PrimBand& b : std::span(p.m_band).first(rings.size())) b.m_segDone.fill(style);
}

enum Bubbles : int { kPlainBubbles = 0, kBlinkingBubbles = 1 };

void HealingBubbles(Fx& f, Bubbles bubbles, float width, float speed) {
  CEffectPrim& p = f.Banded(kPrimBlinkingSparks);
  if (bubbles == kBlinkingBubbles) {
    p.SetTextures({"effect\\pok1.tga", "effect\\pok3.tga"});
  } else {
    p.SetTexture("effect\\pok1.tga");
  }
  for (PrimBand& b : p.m_band) {
    b.m_state = 1;
    b.m_ringRadius = width + Rand(10) * 0.1f;
    b.m_point[0] = Scattered(f.effect.m_pos, 6);
    b.m_segHeight[kRiseSlot] = Rand(40) * 0.01f + speed, b.m_segDone[kBlinksSlot] = bubbles,
    b.m_segDone[kLookSlot] = kLookPaleGreenLight;
  }
}

enum HealingLength { kLongHealing, kBriefHealing };

void HealingCircle(Fx& f, HealingLength length) {
  const bool isBrief = length == kBriefHealing;
  if (f.Follow().At(0)) {
    CEffectPrim& p = f.Layered(kPrimStyledRing, kFadingWall, isBrief ? kWhiteGlow : kDullGreenGlow);
    const int angle = Rand(360), fadeStart = isBrief ? 30 : 60;
    const float height = isBrief ? 40 + Rand(20) : 40;
    const float radius = isBrief ? 4.5f + Rand(100) * 0.005f : 4.6f;
    StandRings(p, {StandingRing(height, angle, radius, 90, fadeStart),
                   StandingRing(height, Rand(360), radius + 0.2f, 90, fadeStart)});
    f.Wave("_heal_effect.wav");
  }
  if (!f.Every(6) || !f.In(1, isBrief ? 25 : 50)) return;
  HealingBubbles(f, isBrief ? kBlinkingBubbles : kPlainBubbles, 2, isBrief ? 0.4f : 0.3f);
}

void StandBlessingWalls(Fx& f, const char* texture, const Paint& paint, float lowHeight, int fadeStart) {
  StandRings(
      f.Layered(kPrimStyledRing, texture, paint),
      {StandingRing(60, 0, 4.6f, 90, fadeStart), StandingRing(60, 180, 5, 90, fadeStart),
       StandingRing(lowHeight, Rand(360), 5, 50, fadeStart), StandingRing(lowHeight, Rand(360), 5.2f, 48, fadeStart)});
}

void BlessingCircle(Fx& f, float lowHeight, int fadeStart, float bubbleSpeed) {
  if (f.Follow().At(0)) {
    StandBlessingWalls(f, kWhiteWall, kDullGreenGlow, lowHeight, fadeStart);
    f.Wave("_heal_effect.wav");
  }
  if (f.In(1, 50) && f.Every(6)) HealingBubbles(f, kBlinkingBubbles, 2, bubbleSpeed);
}

void GreatBlessingCircle(Fx& f) {
  BlessingCircle(f, 18, 40, 0.6f);
  if (f.At(1)) {
    StandRings(f.Layered(kPrimStyledRing, kFadingWall, kDullGreenGlow),
               {StandingRing(90, 0, 4.2f, 90, 40), StandingRing(90, 90, 4.3f, 90, 40),
                StandingRing(10, Rand(360), 5.3f, 46, 30), StandingRing(10, Rand(360), 5.4f, 44, 30)});
  }
  if (f.frame <= 50 && f.frame % 9 == 2) HealingBubbles(f, kBlinkingBubbles, 2.4f, 0.4f);
}

void SilentBlueBlessingCircle(Fx& f) {
  if (f.Follow().At(0)) StandBlessingWalls(f, kBlueWall, kBlueGlow, 18, 40);
}

void TeleportCircle(Fx& f) {
  if (!f.Follow().At(0)) return;
  f.Wave("effect\\EF_Teleportation.wav");
  StandRings(f.Layered(kPrimStyledRing, "effect\\ring_purple.tga", kBlueGlow),
             {StandingRing(180, 270, 1.8f, 90, 58), StandingRing(70, 180, 2, 88, 60),
              StandingRing(45, 90, 2.2f, 86, 60), StandingRing(20, 0, 2.4f, 84, 60)});
}

void GuardingRing(Fx& f, const char* wave, const char* texture, const char* second, float radius, ShieldStyle style) {
  if (!f.Follow().At(0)) return;
  f.Wave(wave);
  PrimBand& b = f.Banded(kPrimShield).SetTextures({texture, second}).m_band[0];
  b.m_state = 1, b.m_radius = radius, b.m_ringRadius = 1, b.m_segDone[kStyleSlot] = style;
}

void NarrowGuardRing(Fx& f, ShieldStyle style) {
  GuardingRing(f, "effect\\kyrie_guard.wav", "effect\\guardK.tga", "effect\\guardK2.tga", 7.8f, style);
}

void PortalCircle(Fx& f) {
  if (!f.Follow().At(0)) return;
  f.Wave("effect\\EF_Portal.wav", -150);
  StandRings(f.Layered(kPrimStyledRing, kBlueWall, kBlueGlow),
             {StandingRing(30, Rand(360), 3.7f, 90, 1400), StandingRing(30, Rand(360), 3.4f, 90, 1400),
              StandingRing(4, Rand(360), 3.6f, 10, 1400), StandingRing(4, Rand(360), 3.7f, 5, 1400)},
             kFlaringWall);
}

using ThreeRings = std::array<float, 3>;

CEffectPrim& NestedWalls(CEffectPrim& p, ThreeRings heights, ThreeRings radii, int tilt, int fadeStart,
                         WallStyle style = kWavingWall) {
  for (int k = 0; k < 3; ++k) {
    SetRing(p.m_band[k], StandingRing(heights[k], Rand(360), radii[k], tilt, fadeStart));
    p.m_band[k].m_segDone.fill(style);
  }
  return p;
}

void GlassWallCircle(Fx& f) {
  if (f.Follow().At(0)) {
    f.Wave("effect\\EF_GlassWall.wav");
    // The lowest stays longest.
    NestedWalls(f.Layered(kPrimStyledRing, kFadingWall, kPinkGlow), {34, 37, 40}, {3.6f, 3.3f, 3}, 90, 3080)
        .m_band[0]
        .m_viewAngle = 5500;
  }
  f.Str();
}

void PortalBeingOpened(Fx& f) {
  if (f.Every(14)) f.Follow().Wave("effect\\EF_ReadyPortal.wav");
  if (f.At(0)) RingsSpreading(f, kBlueWall, kWhiteGlow, 10, kSpreadsBriefly);
}

void SetCloudArc(PrimBand& b, int k, float height, float radius, int tilt, ArcStyle style, float width) {
  SetRing(b, {height, 90 * k, radius, tilt, 0, style, 30});
  b.m_segHeight.fill(width);
}

using FourClouds = std::array<float, 4>;

void PortalClouds(Fx& f, const Paint& paint, FourClouds heights, FourClouds radii, ArcStyle style) {
  CEffectPrim& p = f.Layered(kPrimLiftedArc, kCloud, paint);
  for (int k = 0; k < 4; ++k) SetCloudArc(p.m_band[k], k, heights[k], radii[k], 90, style, 1.5f);
}

void CloudyPortal(Fx& f, const char* wall, const char* rings, const Paint& paint, int delay, SpreadStyle style) {
  if (f.At(0)) NestedWalls(f.Layered(kPrimStyledRing, wall, paint), {50, 50, 50}, {4, 3, 2}, 90, 1400, kFastWall);
  if (f.At(1)) RingsSpreading(f.Follow(), rings, paint, delay, style);
  if (f.At(2)) PortalClouds(f, paint, {1.5f, 3.5f, 5.5f, 7.5f}, {9, 7.5f, 6, 4.5f}, kArcStays);
}

void WidePortal(Fx& f, int fadeStart) {
  if (f.At(0)) {
    NestedWalls(f.Layered(kPrimStyledRing, kVioletWall, kBlueGlow), {80, 80, 80}, {7, 5.5f, 4}, 90, fadeStart,
                kSlowWall);
  }
  if (f.At(2)) PortalClouds(f, kBlueGlow, {2.5f, 5, 7.5f, 10}, {13, 11, 9, 8}, kArcStaysForEver);
}

void TwoBandRings(Fx& f, int kind, const char* texture, const Paint& first, const Paint& second) {
  const auto band = [](int angle, float width, int tilt) { return Ring{width, angle, width, tilt}; };
  if (f.At(1)) {
    SetRings(f.Follow().Layered(kind, texture, first),
             {band(270, 2.5f, 53), band(0, 5, 60), band(90, 7.5f, 55), band(180, 10, 50)});
  } else if (f.At(2)) {
    SetRings(f.Follow().Layered(kind, texture, second),
             {band(271, 2.7f, 52), band(1, 5.2f, 59), band(91, 7.7f, 54), band(181, 10.2f, 49)});
  }
}

void LastingGateway(Fx& f) {
  if (f.At(kEndlessEffect - 1)) f.effect.m_stateCnt = 0;
  TwoBandRings(f, kPrimClosingRing, kBlueWall, {{170, 170, 255}}, kBlueGlow);
  if (f.At(0)) {
    CEffectPrim& p = f.Timed(kPrimFlatRing, kEndlessEffect).FadeIn(10, 128).FadeLastFrames(10).SetTexture(kFadingWall);
    p.m_flags |= kRingFilled, p.m_radius = 15, p.m_centerOffset.y -= 1.5f, p.m_pitch = 90;
    p.InitTrail();
  }
  if (!f.Every(10)) return;
  CEffectPrim& p = f.Timed(kPrimOrbitingParticle, 70).SetSpeed2(-0.3f, 1 / -1.5f).FadeOverLast(3);
  p.m_radius = 4.5f + 0.75f * (Rand(200) / 100);
  p.m_radiusSpeed = 0.0005f;
  p.m_angle = Rand(360);
  p.m_angleSpeed = Rand(2) == 0 ? 2.5f - Rand(11) * 0.1f : Rand(11) * 0.1f - 2.5f;
  p.m_matrix.MakeYRotation(Rad(p.m_angle));
  p.m_centerOffset = Transformed({0, 0, p.m_radius}, p.m_matrix), p.m_size = 0.7f + Rand(10) / 10;
  p.ShowSprite("이팩트\\particle1");
}

void RingsSweepingAbout(Fx& f) {
  if (f.Follow().At(0)) f.effect.m_scriptState = 0;
  if (f.At(20)) f.Wave("shellbak_attack.wav");
  if (f.At(30)) f.Wave("effect\\EF_MagnumBreak.wav");
  if (!f.In(25, 55) || !f.Every(3) || ++f.effect.m_scriptState >= 11) return;
  const int angle = (f.frame - 25) * 6;
  SetRings(f.Layered(kPrimFlashingRing, "effect\\ring_yellow.tga"),
           {{20, angle, 5, 70, 0, kBrightFlash}, {20, angle + 9, 5, 62, 0, kFaintFlash}});
}

// Its walls rise one after the other, the last ones highest.
void StageGlassWalls(Fx& f, ThreeRings heights, ThreeRings radii, int tilt) {
  NestedWalls(f.Layered(kPrimStyledRing, kFadingWall, kDeepGreenGlow), heights, radii, tilt, 3080);
}

constexpr Script kStandingCircleScripts[] = {
    {kEffectBlueBlessing, SilentBlueBlessingCircle},
    {kEffectHealingCircle, [](Fx& f) { HealingCircle(f, kLongHealing); }},
    {kEffectBlessingCircle, [](Fx& f) { BlessingCircle(f, 12, 60, 0.4f); }},
    {kEffectTeleportCircle, TeleportCircle},
    {315, GlassWallCircle},
    {316, PortalBeingOpened},
    {kEffectCloudyPortal, [](Fx& f) { CloudyPortal(f, kVioletWall, kBlueWall, kBlueGlow, 10, kSpreadsLong); }},
    {320, [](Fx& f) { HealingCircle(f, kBriefHealing); }},
    {kEffectGateway, LastingGateway},
    {kEffectGreatBlessingCircle, GreatBlessingCircle},
    {kEffectGreenGuardRing, [](Fx& f) { NarrowGuardRing(f, kGreenShield); }},
    {339, RingsSweepingAbout},
    {341, [](Fx& f) { CloudyPortal(f, kRedWall, kRedWall, kPinkGlow, 20, kShrinksLong); }},
    {kEffectPortalCircle, PortalCircle},
    {kEffectBlackRings,
     [](Fx& f) { TwoBandRings(f.Follow(), kPrimTiltingRing, "effect\\ring_black.tga", kDarkened, kDarkened); }},
    {561, [](Fx& f) { WidePortal(f, 1400); }},
    {562, [](Fx& f) { WidePortal(f, kNeverFades); }},
    {675, [](Fx& f) { NarrowGuardRing(f, kOrangeShield); }},
    {754, [](Fx& f) { GuardedPortal(f, kHighPortal); }},
};

}  // namespace

void WideGuardRing(Fx& f, const char* texture) {
  GuardingRing(f, "effect\\black_maximize_power_sword_bic.wav", texture, "effect\\a01.bmp", 10, kSpinningShield);
}

// Three that spread one after the other, so many frames apart.
void RingsSpreading(Fx& f, const char* texture, const Paint& paint, int delay, SpreadStyle style) {
  CEffectPrim& p = f.Layered(kPrimSpreadingRings, texture, paint);
  for (int k = 0; k < 3; ++k) SetRing(p.m_band[k], {kLiftedWall, 25 * k, 0, 2 + k, 0, 0, 360, -delay * k});
  p.m_band[3].m_viewAngle = style;
}

void GuardedPortal(Fx& f, PortalHeight height) {
  if (f.Every(100)) RingsSpreading(f, kWhiteWall, kDeepGreenGlow, 10, kSpreadsBriefly);
  if (f.Follow().At(0)) StageGlassWalls(f, {13, 14, 15}, {3.6f, 3.3f, 3}, 25);
  if (f.At(30)) {
    f.Wave("effect\\EF_GlassWall.wav");
    StageGlassWalls(f, height == kLowPortal ? ThreeRings{24, 27, 30} : ThreeRings{34, 37, 40}, {3.6f, 3.3f, 3}, 90);
  }
  if (f.At(60) && height == kHighPortal) StageGlassWalls(f, {74, 77, 80}, {1.3f, 1, 0.7f}, 90);
}

void DispersingClouds(Fx& f, const Paint& paint, float lowest, float leastRadius, float radiusStep) {
  if (!f.Follow().At(0)) return;
  CEffectPrim& p = f.Layered(kPrimLiftedArc, kCloud, paint);
  for (int k = 0; k < 4; ++k) {
    const float radius = leastRadius + Rand(101) * radiusStep;
    SetCloudArc(p.m_band[k], k, lowest + 2 * k, radius, 80 + Rand(21), kArcDisperses, 1);
  }
}

void StormClouds(Fx& f) {
  if (!f.Follow().At(0)) return;
  CEffectPrim &high = f.Layered(kPrimLiftedArc, kCloud), &low = f.Layered(kPrimLiftedArc, kCloud);
  for (int k = 0; k < 4; ++k)
    SetCloudArc(high.m_band[k], k, 48 - 5 * k, 14 - 2 * k, 80 + Rand(21), kWideArcDisperses, 1);
  for (int k = 0; k < 4; ++k) SetCloudArc(low.m_band[k], k, 28 - 5 * k, 6 - k, 80 + Rand(21), kWideArcDisperses, 1);
}

Scripts GetStandingCircleScripts() { return kStandingCircleScripts; }

}  // namespace fx
