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

struct Vine {
  float thickness, radius, y;
  int alpha = 0;
  bool isDelayed = false;
};

void SetIvy(CEffectPrim& p, int tilt, const Vine& vine) {
  for (int k = 0; PrimBand & b : p.m_band) {
    b.m_state = 1;
    b.m_frame = vine.isDelayed ? -Rand(20) : 0;
    b.m_radius = vine.thickness + Rand(11) * 0.2f;
    b.m_ringRadius = vine.radius, b.m_segHeight[kLiftSlot] = vine.y, b.m_startAngle = Rand(360),
    b.m_tilt = 45 * k++ + tilt;
    b.m_alpha = vine.alpha;
    b.m_arc = 180 + Rand(91);
    b.m_segHeight[kSpeedSlot] = 3 + Rand(4);
  }
}

void ThunderstormColumn(Fx& f) {
  if (!f.Follow().At(0)) return;
  const float given = f.effect.m_makerParam[0], height = given > 1 ? given : 50;
  PrimBand& b = TurnBandsOn(f.Layered(kPrimSinkingHead, "effect\\썬더스톰파티클.tga")).m_band[0];
  b.m_ringRadius = 1, b.m_point[2].y = -height, b.m_segHeight[kSpeedSlot] = 1, b.m_arc = Rand(360);
  b.m_segDone[kLookSlot] = kLookBlueLight, b.m_segDone[kFallTimeSlot] = Whole(height) & 0xFF;
}

// No more than five are shown. dress(band, i, count) finishes each.
void CirclingSpheres(Fx& f, const char* texture, auto dress) {
  if (!f.Follow().At(0)) return;
  const float count = f.effect.m_launchArg.x;
  for (int i = 0; i < std::min(Whole(count), 5); ++i) {
    PrimBand& b = f.Layered(kPrimSpiritOrb, texture).m_band[0];
    DrawAngles(std::span(b.m_segHeight).first(6));
    b.m_state = 1, b.m_segHeight[kOrbitAngleSlot] = 72 * i, b.m_segHeight[kOrbitHeightSlot] = -15;
    dress(b, i, count);
    b.m_segHeight[kThrobSlot] = Rand(360);
  }
}

// Beyond five, the count makes them brighter.
void SpiritSpheres(Fx& f) {
  CirclingSpheres(f, "effect\\thunder_center.bmp", [](PrimBand& b, int i, float count) {
    b.m_ringRadius = 2, b.m_segDone[kStyleSlot] = count - i >= 11                ? kDazzlingOrb
                                                  : count > 10 || count - i >= 6 ? kBrightOrb
                                                                                 : kBlueOrb;
  });
}

void SmallSpheres(Fx& f) {
  CirclingSpheres(f, "effect\\thunder_center.bmp", [](PrimBand& b, int, float) {
    b.m_segHeight[kOrbitHeightSlot] = -14, b.m_ringRadius = 1.3f, b.m_segHeight[kIsSmallSlot] = 1;
  });
}

void WhiteSpheres(Fx& f) {
  CirclingSpheres(f, "effect\\thunder_center.bmp", [](PrimBand& b, int i, float count) {
    if (count <= 5) b.m_segHeight[kOrbitAngleSlot] = 360 * i / count;
    b.m_ringRadius = count - i >= 6 ? 2 : 1, b.m_segDone[kStyleSlot] = kWhiteOrb;
  });
}

void ElementSpheres(Fx& f, const char* texture, OrbStyle style) {
  CirclingSpheres(f, texture, [&](PrimBand& b, int, float) {
    Wrap(b.m_segHeight[kOrbitAngleSlot] += Rand(360));
    b.m_ringRadius = 6, b.m_segDone[kStyleSlot] = style;
  });
}

void HalfRing(Fx& f) {
  if (!f.Follow().At(0)) return;
  CEffectPrim& p = f.Layered(kPrimSideSphere, "effect\\white02.bmp");
  p.m_renderFlags = kRenderScreen;
  SetRing(p.m_band[0], {.radius = 8, .startAngle = 0, .ringRadius = 8, .tilt = 0, .arc = 180});
}

void HalfRingWithSpokes(Fx& f) {
  HalfRing(f);
  if (!f.At(0)) return;
  CEffectPrim& p = f.Layered(kPrimSideRing, "effect\\ring_blue.tga");
  p.m_renderFlags = kRenderScreen;
  SetSpokeBands(p, 20, 0);
}

void SpokesTwice(Fx& f) {
  if (f.Follow().At({0, 4})) SetSpokeBands(f.Layered(kPrimOpeningCone, "effect\\cloud11.tga", kBlueGlow), 10, 22);
}

void Ivy(Fx& f, const char* texture, const Paint& paint) {
  if (!f.Follow().At(0)) return;
  for (int tilt = 0; tilt <= 36; tilt += 9)
    SetIvy(f.Layered(kPrimHoops, texture, paint), tilt, {.thickness = 4, .radius = 14, .y = -14, .alpha = 100});
}

void SmallFireIvy(Fx& f) {
  if (!f.Follow().At(0)) return;
  for (int tilt = 0; tilt <= 36; tilt += 9)
    SetIvy(f.Layered(kPrimWideningHoops, "effect\\fire_ivy.bmp", kPinkGlow), tilt,
           {.thickness = 2, .radius = 5, .y = -10, .isDelayed = true});
}

void BallOfLight(Fx& f) {
  if (!f.Follow().At(30)) return;
  for (PrimBand& b : f.Layered(kPrimThreeSlowingSparks, "effect\\whitelight.tga").m_band) {
    b.m_state = 1, b.m_radius = 1, b.m_ringRadius = 2.5f + Rand(6) * 0.1f;
    for (int orbit = 0; orbit < 3; ++orbit) {
      b.Group(orbit)[kSparkAzimuth] = Rand(360);
      b.Group(orbit)[kSparkElevation] = Rand(180);
      b.m_segHeight[kSparkAlphaSlot + orbit] = 230;
    }
    b.m_segHeight[kSparkColorSlot] = kPinkSparks + Rand(3);
  }
}

constexpr Script kIvyAndSphereScripts[] = {
    {kEffectSpiritSpheres, SpiritSpheres},
    {345, PairOfWings},
    {346, [](Fx& f) { Ivy(f, "effect\\blue_ivy.bmp", kBlueGlow); }},
    {kEffectFieryIvy, [](Fx& f) { Ivy(f, "effect\\fire_ivy.bmp", kPinkGlow); }},
    {408, SmallFireIvy},
    {436, HalfRing},
    {437, HalfRingWithSpokes},
    {438, SpokesTwice},
    {kEffectSmallSpheres, SmallSpheres},
    {518, [](Fx& f) { Times(4, BallOfLight, f); }},
    {kEffectWhiteSpheres, WhiteSpheres},
    {665, ThunderstormColumn},
    {kEffectFireOrb, [](Fx& f) { ElementSpheres(f, "effect\\fire-1.bmp", kFireOrb); }},
    {kEffectLightningOrb, [](Fx& f) { ElementSpheres(f, "effect\\lightning-1.bmp", kLightningOrb); }},
    {kEffectWaterOrb, [](Fx& f) { ElementSpheres(f, "effect\\water-1.bmp", kWaterOrb); }},
    {kEffectStoneOrb, [](Fx& f) { ElementSpheres(f, "effect\\stone-1.bmp", kStoneOrb); }},
};

}  // namespace

Scripts GetIvyAndSphereScripts() { return kIvyAndSphereScripts; }

}  // namespace fx
