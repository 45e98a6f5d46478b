// What winds or circles round the owner's body: spokes, wings, ivy and spheres.
#include "effects/scripts/routines.h"

namespace fx {
namespace {

void SetSpokeBands(CEffectPrim& p, float length, float turn) {
  for (int k = 0; k < 4; ++k) {
    SetRing(p.m_band[k], {8, 0, 8, 45 * k});
    p.m_band[k].m_segHeight[kWideningSlot] = length, p.m_band[k].m_segHeight[kOpeningSlot] = turn * k;
  }
}

void PairOfWings(Fx& f) {
  if (!f.Follow().At(0)) return;
  for (PrimBand& b : std::span(f.Layered(kPrimWings, "effect\\wing003.bmp").m_band).first(2)) {
    b.m_state = 1, b.m_radius = 10, b.m_ringRadius = 2, b.m_segHeight[kLiftSlot] = -8, b.m_alpha = 200;
  }
}

void SetIvy(CEffectPrim& p, int index, bool isDelayed, float radius, float width, float y, int alpha) {
  for (int k = 0; PrimBand & b : p.m_band) {
    b.m_state = 1;
    b.m_frame = isDelayed ? -Rand(20) : 0;
    b.m_radius = radius + Rand(11) * 0.2f;
    b.m_ringRadius = width, b.m_segHeight[kLiftSlot] = y, b.m_startAngle = Rand(360), b.m_tilt = 45 * k++ + index;
    b.m_alpha = alpha;
    b.m_arc = 180 + Rand(91);
    b.m_segHeight[kSpeedSlot] = 3 + Rand(4);
  }
}

void ThunderstormColumn(Fx& f) {
  if (!f.Follow().At(0)) return;
  const float given = f.effect.m_makerParam[0], height = given > 1 ? given : 50;
  PrimBand& b = TurnBandsOn(f.Layered(kPrimSinkingHead, "effect\\썬더스톰파티클.tga")).m_band[0];
  b.m_ringRadius = 1, b.m_point[2].y = -height, b.m_segHeight[kSpeedSlot] = 1, b.m_arc = Rand(360);
  b.m_segDone[kLookSlot] = 2, b.m_segDone[kFallTimeSlot] = Whole(height) & 0xFF;
}

// No more than five are shown: beyond that, the count changes their look.
void CirclingSpheres(Fx& f, int variant, const char* texture = "effect\\thunder_center.bmp") {
  if (!f.Follow().At(0)) return;
  const float count = f.effect.m_launchArg.x;
  for (int i = 0; i < std::min(Whole(count), 5); ++i) {
    PrimBand& b = f.Layered(kPrimSpiritOrb, texture).m_band[0];
    DrawAngles(std::span(b.m_segHeight).first(6));
    float &angle = b.m_segHeight[kOrbitAngleSlot], &y = b.m_segHeight[kOrbitHeightSlot];
    const bool isDouble = count - i >= 6;
    b.m_state = 1, angle = 72 * i, y = -15;
    if (variant == 1) {
      y = -14, b.m_ringRadius = 1.3f, b.m_segHeight[kIsSmallSlot] = 1;
    } else if (variant == 3) {
      if (count <= 5) angle = 360 * i / count;
      b.m_ringRadius = isDouble ? 2 : 1, b.m_segDone[kStyleSlot] = kWhiteOrb;
    } else if (variant >= 10) {
      angle += Rand(360);
      Wrap(angle);
      b.m_ringRadius = 6, b.m_segDone[kStyleSlot] = variant;
    } else {
      b.m_ringRadius = 2, b.m_segDone[kStyleSlot] = count - i >= 11          ? kDazzlingOrb
                                                    : count > 10 || isDouble ? kBrightOrb
                                                                             : kBlueOrb;
    }
    b.m_segHeight[kThrobSlot] = Rand(360);
  }
}

constexpr Script kIvyAndSphereScripts[] = {
    {228, [](Fx& f) { CirclingSpheres(f, 0); }},
    {345, PairOfWings},
    {436, [](Fx& f) { HalfRing(f, "effect\\white02.bmp"); }},
    {504, [](Fx& f) { CirclingSpheres(f, 1); }},
    {629, [](Fx& f) { CirclingSpheres(f, 3); }},
    {665, ThunderstormColumn},
    {735, [](Fx& f) { CirclingSpheres(f, 10, "effect\\fire-1.bmp"); }},
    {736, [](Fx& f) { CirclingSpheres(f, 11, "effect\\lightning-1.bmp"); }},
    {737, [](Fx& f) { CirclingSpheres(f, 12, "effect\\water-1.bmp"); }},
    {738, [](Fx& f) { CirclingSpheres(f, 13, "effect\\stone-1.bmp"); }},
};

}  // namespace

void HalfRing(Fx& f, const char* texture) {
  if (!f.Follow().At(0)) return;
  CEffectPrim& p = f.Layered(kPrimSideSphere, texture);
  p.m_renderFlags = kRenderScreen;
  SetRing(p.m_band[0], {.radius = 8, .startAngle = 0, .ringRadius = 8, .tilt = 0, .arc = 180});
}

void SpokeRing(Fx& f, const char* texture) {
  if (!f.Follow().At(0)) return;
  CEffectPrim& p = f.Layered(kPrimSideRing, texture);
  p.m_renderFlags = kRenderScreen;
  SetSpokeBands(p, 20, 0);
}

void SpokeRingsTwice(Fx& f, const char* texture) {
  if (f.Follow().At({0, 4})) SetSpokeBands(f.Layered(kPrimOpeningCone, texture, kBlueGlow), 10, 22);
}

void Ivy(Fx& f, const char* texture, int i, int variant) {
  if (f.Follow().At(0))
    SetIvy(f.Layered(kPrimHoops, texture, variant == 1 ? kPinkGlow : kBlueGlow), i, false, 4, 14, -14, 100);
}

void SmallIvy(Fx& f, const char* texture, int i) {
  if (f.Follow().At(0)) SetIvy(f.Layered(kPrimWideningHoops, texture, kPinkGlow), i, true, 2, 5, -10, 0);
}

void BallsOfLight(Fx& f, const char* texture) {
  if (!f.Follow().At(30)) return;
  for (PrimBand& b : f.Layered(kPrimThreeSlowingSparks, texture).m_band) {
    b.m_state = 1, b.m_radius = 1, b.m_ringRadius = 2.5f + Rand(6) * 0.1f;
    for (int orbit = 0; orbit < 3; ++orbit) {
      b.Group(orbit)[kSparkAzimuth] = Rand(360);
      b.Group(orbit)[kSparkElevation] = Rand(180);
      b.m_segHeight[kSparkAlphaSlot + orbit] = 230;
    }
    b.m_segHeight[kSparkColorSlot] = kPinkSparks + Rand(3);
  }
}

Scripts GetIvyAndSphereScripts() { return kIvyAndSphereScripts; }

}  // namespace fx
