// Rings and spikes that rise round their owner, and shafts of light from the sky.
#include "effects/scripts/routines.h"

namespace fx {
namespace {

void TallRings(Fx& f, const char* texture, const Paint& paint, float radius, int alpha) {
  if (!f.At(0)) return;
  FillBands(f.Follow().Layered(kPrimDelayedRings, texture, paint), 4, [&](PrimBand& b, int i) {
    SetRing(b, {120, 90 * i, 0.5f * i + radius, 89, alpha, kTallRingsStay, 360, 30 * i});
  });
}

bool FadingTallRings(Fx& f) {
  if (f.Follow().At(0)) {
    FillBands(f.Layered(kPrimDelayedRings, "effect\\ring_yellow.tga"), 4, [](PrimBand& b, int i) {
      SetRing(b, {120, 90 * i, 0.5f * i + 6, 83 - i, 40, kTallRingsFade, 360, 200});
    });
  }
  return f.Str();
}

void SpikesAllRound(Fx& f, const char* texture, float height, SpikeSize size) {
  for (const int turn : {0, 45}) {
    FillBands(f.Layered(kPrimSpikes, texture), 4, [&](PrimBand& b, int i) {
      b.m_radius = height, b.m_startAngle = turn + 90 * i, b.m_ringRadius = 2, b.m_segHeight[kRadiusSlot] = 1;
      b.m_segDone[kStyleSlot] = size;
    });
  }
}

void GreenSpikes(Fx& f) {
  if (f.Follow().At(5)) SpikesAllRound(f, "effect\\magic_green.tga", 2, kLargeSpikes);
  f.effect.StepStr(0, 0, 0);
}

void SmallBlueSpikes(Fx& f) {
  if (f.Follow().At(0)) SpikesAllRound(f, "effect\\magic_blue.tga", 0, kSmallSpikes);
}

void LateBlueSpikes(Fx& f) {
  if (f.At(15)) SpikesAllRound(f.Follow(), "effect\\magic_blue.tga", 1.5f, kLargeSpikes);
}

// From the effect to its launch point.
void SetShaft(Fx& f, PrimBand& b, int index, float radius, int alpha, ColumnStyle style) {
  b.m_alpha = alpha, b.m_segHeight[kRadiusSlot] = b.m_radius = radius, b.m_startAngle = 25 * index;
  b.m_point[1] = f.effect.m_pos, b.m_point[3] = f.effect.m_launchArg, b.m_segDone[kStyleSlot] = style;
}

void Rainbow(Fx& f) {
  if (!f.At(0)) return;
  PrimBand& b = OnlyBand(f.Follow().Layered(kPrimRainbow, "effect\\alpha_center.tga"));
  b.m_tilt = b.m_viewAngle = 360 - Whole(GetCameraLongitude());
  b.m_ringRadius = 50, b.m_arc = 180;
}

void FireWallRing(Fx& f) {
  if (f.At(5)) f.Shake();
  if (!f.At(0)) return;
  f.Wave("effect\\EF_FireWall.wav");
  SetRings(
      f.Follow().Layered(kPrimGrowingDomeRing, "effect\\ring_black.tga", {{255, 50, 255}, kMix}),
      {{25, 0, 2.4f, 70, 0, 0, 315}, {22, 90, 2.7f, 57, 0, 0, 315}, {19, 180, 3, 45, 0, 0, 315}, {30, 0, 2.2f, 90}});
}

// clang-format off
constexpr Script kMagicRingScripts[] = {
    {231, [](Fx& f) { TallRings(f, "effect\\ring_blue.tga", kBlueGlow, 2, 50); }},
    {246, [](Fx& f) { return f.effect.StepStr(0, 0, 0); }},
    {247, [](Fx& f) { TallRings(f, "effect\\ring_blue.tga", kBlueGlow, 11, 70); }},
    {248, FadingTallRings},
    {259, [](Fx& f) { TallRings(f, "effect\\magic_green.tga", kGreenGlow, 2, 50); }},
    {260, [](Fx& f) { TallRings(f, "effect\\ring_red.tga", kRedGlow, 2, 50); }},
    {307, [](Fx& f) { ShaftsFromSky(f, {1, 40}); }},
    {322, [](Fx& f) { ShaftsFromSky(f, {2, 40}); }},
    {323, [](Fx& f) { ShaftsFromSky(f, {0.5f, 30}); }},
    {324, [](Fx& f) { ShaftsFromSky(f, {1, 25, kColumnsStay, {15, 60, 15}}); }},
    {kEffectGreenSpikes, GreenSpikes},
    {410, Rainbow},
    {kEffectSmallBlueSpikes, SmallBlueSpikes},
    {537, FireWallRing},
    {581, [](Fx& f) { ShaftsFromSky(f, {2, 0, kColumnsFade}); }},
    {590, LateBlueSpikes},
    {719, [](Fx& f) { ShaftsFromSky(f, {0.5f, 30, kColumnsFade}); }},
    {834, GreenSpikes},
};
// clang-format on

}  // namespace

void DoubleRing(Fx& f) {
  constexpr Ring kRings[2][4] = {
      {{27, 0, 4.5f, 85}, {28, 90, 5, 80}, {29, 180, 5.5f, 70}, {30, 270, 5, 75}},
      {{30, 90, 5.5f, 50}, {29, 180, 6, 55}, {28, 270, 6.5f, 65}, {27, 0, 6, 60}},
  };
  if (!f.Follow().At(0)) return;
  for (const auto& rings : kRings) {
    FillBands(f.Layered(kPrimPulsingDomeRing, "effect\\ring_blue.tga", kBlueGlow), 4, [&](PrimBand& b, int i) {
      SetRing(b, rings[i]);
      b.m_arc = 315, b.m_point[1].y = b.m_radius;  // the height round which it pulses
    });
  }
}

void ShaftsFromSky(Fx& f, const Shafts& shafts) {
  if (!f.At(0)) return;
  CEffectPrim& p = f.Follow().Layered(kPrimColumns, "effect\\cloud11.tga");
  f.effect.m_launchArg = f.effect.m_pos - shafts.reach;
  FillBands(p, 4,
            [&](PrimBand& b, int i) { SetShaft(f, b, i, shafts.width * (i % 3 + 2), shafts.alpha, shafts.style); });
  p.m_band[3].m_frame = 180;
}

void Spotlight(Fx& f) {
  if (!f.At(0)) return;
  CEffectPrim& p = f.Follow().Layered(kPrimBreathingRings, "effect\\alpha_upper.tga");
  f.effect.m_launchArg = f.effect.m_pos - Vec3{0, 40, 0};
  FillBands(p, 3, [&](PrimBand& b, int i) { SetShaft(f, b, i, 0.5f * i + 3, 30, kColumnsStay); });
}

void RandomShimmer(Fx& f, const char* texture) {
  if (!f.Follow().At(0)) return;
  FillBands(f.Layered(kPrimNeedles, texture), 4, [](PrimBand& b, int) {
    b.m_alpha = 40, b.m_ringRadius = 1, b.m_segHeight[kFootHeightSlot] = 10;
    b.m_tilt = Rand(360);
    b.m_startAngle = Rand(360);
    b.m_arc = Rand(360);
    b.m_radius = Rand(2) + 1;
    const bool isPale = Rand(2) == 0;
    b.m_segHeight[kRedSlot] = b.m_segHeight[kGreenSlot] = isPale ? 105 : 55,
    b.m_segHeight[kBlueSlot] = isPale ? 255 : 225;
  });
}

Scripts GetMagicRingScripts() { return kMagicRingScripts; }

}  // namespace fx
