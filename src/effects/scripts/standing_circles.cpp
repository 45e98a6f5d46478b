// Rings that stand on the ground round the owner: healing, guarding, portals and clouds.
#include "effects/scripts/routines.h"

namespace fx {
namespace {

constexpr const char *kBlueWall = "effect\\ring_blue.tga", *kFadingWall = "effect\\alpha_down.tga";

Ring StandingRing(float radius, int startAngle, float width, int tilt, int viewAngle) {
  return {radius, startAngle, width, tilt, 0, viewAngle};
}

// With a mark, every segment of theirs gets it.
void StandRings(CEffectPrim& p, std::initializer_list<Ring> rings, int mark = 0) {
  SetRings(p, rings);
  for (PrimBand& b : std::span(p.m_band).first(rings.size())) b.m_segDone.fill(mark);
}

void HealingBubbles(Fx& f, bool isBlinking, float width, float speed) {
  CEffectPrim& p = f.Banded(kPrimBlinkingSparks);
  if (isBlinking) {
    p.SetTextures({"effect\\pok1.tga", "effect\\pok3.tga"});
  } else {
    p.SetTexture("effect\\pok1.tga");
  }
  for (PrimBand& b : p.m_band) {
    b.m_state = 1;
    b.m_ringRadius = width + Rand(10) * 0.1f;
    b.m_point[0] = Scattered(f.effect.m_pos, 6);
    b.m_segHeight[kRiseSlot] = Rand(40) * 0.01f + speed, b.m_segDone[kBlinksSlot] = isBlinking,
    b.m_segDone[kLookSlot] = 11;
  }
}

void HealingCircle(Fx& f, int variant) {
  if (f.Follow().At(0)) {
    CEffectPrim& p = f.Layered(kPrimStyledRing, kFadingWall, variant == 0 ? kDullGreenGlow : kWhiteGlow);
    const int angle = Rand(360), frames = variant == 0 ? 60 : 30;
    const float radius = variant == 0 ? 40 : 40 + Rand(20);
    const float width = variant == 0 ? 4.6f : 4.5f + Rand(100) * 0.005f;
    StandRings(
        p, {StandingRing(radius, angle, width, 90, frames), StandingRing(radius, Rand(360), width + 0.2f, 90, frames)});
    f.Wave("_heal_effect.wav");
  }
  if (f.Every(6) && f.In(1, variant == 0 ? 50 : 25)) HealingBubbles(f, variant == 1, 2, variant == 1 ? 0.4f : 0.3f);
}

void TeleportCircle(Fx& f) {
  if (!f.Follow().At(0)) return;
  f.Wave("effect\\EF_Teleportation.wav");
  StandRings(f.Layered(kPrimStyledRing, "effect\\ring_purple.tga", kBlueGlow),
             {StandingRing(180, 270, 1.8f, 90, 58), StandingRing(70, 180, 2, 88, 60),
              StandingRing(45, 90, 2.2f, 86, 60), StandingRing(20, 0, 2.4f, 84, 60)});
}

void GuardingRing(Fx& f, const char* wave, const char* texture, const char* second, float radius, int look) {
  if (!f.Follow().At(0)) return;
  f.Wave(wave);
  PrimBand& b = f.Banded(kPrimShield).SetTextures({texture, second}).m_band[0];
  b.m_state = 1, b.m_radius = radius, b.m_ringRadius = 1, b.m_segDone[kStyleSlot] = look;
}

void NarrowGuardRing(Fx& f, int look) {
  GuardingRing(f, "effect\\kyrie_guard.wav", "effect\\guardK.tga", "effect\\guardK2.tga", 7.8f, look);
}

void PortalCircle(Fx& f) {
  if (!f.Follow().At(0)) return;
  f.Wave("effect\\EF_Portal.wav", -150);
  StandRings(f.Layered(kPrimStyledRing, kBlueWall, kBlueGlow),
             {StandingRing(30, Rand(360), 3.7f, 90, 1400), StandingRing(30, Rand(360), 3.4f, 90, 1400),
              StandingRing(4, Rand(360), 3.6f, 10, 1400), StandingRing(4, Rand(360), 3.7f, 5, 1400)},
             2);
}

using ThreeRings = std::array<float, 3>;

CEffectPrim& NestedWalls(CEffectPrim& p, ThreeRings radii, ThreeRings widths, int tilt, int viewAngle, int mark = 0) {
  for (int k = 0; k < 3; ++k) {
    SetRing(p.m_band[k], StandingRing(radii[k], Rand(360), widths[k], tilt, viewAngle));
    p.m_band[k].m_segDone.fill(mark);
  }
  return p;
}

void GlassWallCircle(Fx& f) {
  if (f.Follow().At(0)) {
    f.Wave("effect\\EF_GlassWall.wav");
    NestedWalls(f.Layered(kPrimStyledRing, kFadingWall, kPinkGlow), {34, 37, 40}, {3.6f, 3.3f, 3}, 90, 3080)
        .m_band[0]
        .m_viewAngle = 5500;
  }
  f.Str();
}

// Three that spread one after the other, so many frames apart.
void PortalRingWaves(Fx& f, const char* texture, const Paint& paint, int viewAngle, int delay, int mode) {
  CEffectPrim& p = f.Layered(kPrimSpreadingRings, texture, paint);
  for (int k = 0; k < 3; ++k) {
    SetRing(p.m_band[k], {kLiftedWall, 25 * k, 0, 2 + k, 0, viewAngle, 360, -delay * k});
    p.m_band[k].m_segDone.fill(1);
  }
  p.m_band[3].m_viewAngle = mode;
}

void PortalBeingOpened(Fx& f) {
  if (f.Every(14)) f.Follow().Wave("effect\\EF_ReadyPortal.wav");
  if (f.At(0)) PortalRingWaves(f, kBlueWall, kWhiteGlow, 100, 10, 1);
}

void SetCloudArc(PrimBand& b, int k, float radius, float width, int tilt, int viewAngle, float fill) {
  SetRing(b, {radius, 90 * k, width, tilt, 0, viewAngle, 30});
  b.m_segHeight.fill(fill);
}

void PortalClouds(Fx& f, const Paint& paint, std::array<float, 4> radii, std::array<float, 4> widths, int viewAngle) {
  CEffectPrim& p = f.Layered(kPrimLiftedArc, "effect\\cloud11.tga", paint);
  for (int k = 0; k < 4; ++k) SetCloudArc(p.m_band[k], k, radii[k], widths[k], 90, viewAngle, 1.5f);
}

void ThreeStageCircle(Fx& f, int variant) {
  const bool isRed = variant == 3;
  const Paint& paint = isRed ? kPinkGlow : kBlueGlow;
  if (f.At(0)) {
    CEffectPrim& p = f.Layered(kPrimStyledRing, isRed ? "effect\\ring_red.tga" : "effect\\magic_violet.tga", paint);
    NestedWalls(p, {50, 50, 50}, {4, 3, 2}, 90, 1400, 1);
  }
  if (f.At(1)) {
    PortalRingWaves(f.Follow(), isRed ? "effect\\ring_red.tga" : kBlueWall, paint, 3111, isRed ? 20 : 10, variant);
  }
  if (f.At(2)) PortalClouds(f, paint, {1.5f, 3.5f, 5.5f, 7.5f}, {9, 7.5f, 6, 4.5f}, 0);
}

void TwoStageCircle(Fx& f, int viewAngle) {
  if (f.At(0))
    NestedWalls(f.Layered(kPrimStyledRing, "effect\\magic_violet.tga", kBlueGlow), {80, 80, 80}, {7, 5.5f, 4}, 90,
                viewAngle, 3);
  if (f.At(2)) PortalClouds(f, kBlueGlow, {2.5f, 5, 7.5f, 10}, {13, 11, 9, 8}, 3);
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
           {StandingRing(20, angle, 5, 70, 0), StandingRing(20, angle + 9, 5, 62, 1)});
}

constexpr Script kStandingCircleScripts[] = {
    {312, [](Fx& f) { HealingCircle(f, 0); }},
    {313, [](Fx& f) { BlessingCircle(f, "effect\\ring_white.tga", 0); }},
    {314, TeleportCircle},
    {315, GlassWallCircle},
    {316, PortalBeingOpened},
    {317, [](Fx& f) { ThreeStageCircle(f, 0); }},
    {320, [](Fx& f) { HealingCircle(f, 1); }},
    {321, LastingGateway},
    {325, [](Fx& f) { BlessingCircle(f, "effect\\ring_white.tga", 1); }},
    {336, [](Fx& f) { NarrowGuardRing(f, 0); }},
    {339, RingsSweepingAbout},
    {341, [](Fx& f) { ThreeStageCircle(f, 3); }},
    {344, PortalCircle},
    {487, [](Fx& f) { TwoBandRings(f.Follow(), kPrimTiltingRing, "effect\\ring_black.tga", kDarkened, kDarkened); }},
    {561, [](Fx& f) { TwoStageCircle(f, 1400); }},
    {562, [](Fx& f) { TwoStageCircle(f, -1); }},
    {675, [](Fx& f) { NarrowGuardRing(f, 2); }},
};

}  // namespace

void WideGuardRing(Fx& f, const char* texture) {
  GuardingRing(f, "effect\\black_maximize_power_sword_bic.wav", texture, "effect\\a01.bmp", 10, 1);
}

void BlessingCircle(Fx& f, const char* texture, int variant) {
  if (f.Follow().At(0)) {
    const int frames = variant == 0 ? 60 : 40;
    const float radius = variant == 0 ? 12 : 18;
    StandRings(f.Layered(kPrimStyledRing, texture, variant == 2 ? kBlueGlow : kDullGreenGlow),
               {StandingRing(60, 0, 4.6f, 90, frames), StandingRing(60, 180, 5, 90, frames),
                StandingRing(radius, Rand(360), 5, 50, frames), StandingRing(radius, Rand(360), 5.2f, 48, frames)});
    if (variant != 2) f.Wave("_heal_effect.wav");
  }
  if (variant != 2 && f.In(1, 50) && f.Every(6)) HealingBubbles(f, true, 2, variant == 0 ? 0.4f : 0.6f);
  if (variant != 1) return;
  if (f.At(1)) {
    StandRings(f.Layered(kPrimStyledRing, kFadingWall, kDullGreenGlow),
               {StandingRing(90, 0, 4.2f, 90, 40), StandingRing(90, 90, 4.3f, 90, 40),
                StandingRing(10, Rand(360), 5.3f, 46, 30), StandingRing(10, Rand(360), 5.4f, 44, 30)});
  }
  if (f.frame <= 50 && f.frame % 9 == 2) HealingBubbles(f, true, 2.4f, 0.4f);
}

void GlassWallStages(Fx& f, const char* texture, int variant) {
  const auto stage = [&](ThreeRings radii, ThreeRings widths, int tilt) {
    NestedWalls(f.Layered(kPrimStyledRing, texture, kDeepGreenGlow), radii, widths, tilt, 3080);
  };
  if (f.Follow().At(0)) stage({13, 14, 15}, {3.6f, 3.3f, 3}, 25);
  if (f.At(30)) {
    f.Wave("effect\\EF_GlassWall.wav");
    stage(variant == 1 ? ThreeRings{24, 27, 30} : ThreeRings{34, 37, 40}, {3.6f, 3.3f, 3}, 90);
  }
  if (f.At(60) && variant == 0) stage({74, 77, 80}, {1.3f, 1, 0.7f}, 90);
}

void WhitePortalRings(Fx& f) {
  if (f.Every(100)) PortalRingWaves(f, "effect\\ring_white.tga", kDeepGreenGlow, 100, 10, 1);
}

void CloudRings(Fx& f, int variant) {
  if (!f.Follow().At(0)) return;
  CEffectPrim& p = f.Layered(kPrimLiftedArc, "effect\\cloud11.tga", variant == 1 ? kYellowGlow : kWhiteGlow);
  for (int k = 0; k < 4; ++k) {
    const auto cloud = [&](float radius, float width) {
      SetCloudArc(p.m_band[k], k, radius, width, 80 + Rand(21), variant < 2 ? 1 : 2, 1);
    };
    if (variant == 0) cloud(5 + 2 * k, 4.5f + Rand(101) * 0.03f);
    if (variant == 1) cloud(3 + 2 * k, 2.5f + Rand(101) * 0.01f);
    if (variant == 2) cloud(48 - 5 * k, 14 - 2 * k);
    if (variant == 3) cloud(28 - 5 * k, 6 - k);
  }
}

Scripts GetStandingCircleScripts() { return kStandingCircleScripts; }

}  // namespace fx
