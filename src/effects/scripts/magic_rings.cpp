// Rings that spread or rise around their owner, and clouds that leave him.
#include "effects/scripts/routines.h"

namespace fx {
namespace {

void TallRingColumn(Fx& f, const char* texture, int variant) {
  if (!f.At(0)) return;
  constexpr Paint kPaints[] = {kBlueGlow, kBlueGlow, kGreenGlow, kRedGlow};
  FillBands(f.Follow().Layered(kPrimDelayedRings, texture, kPaints[variant]), 4, [&](PrimBand& b, int i) {
    SetRing(b, {120, 90 * i, 0.5f * i + (variant == 1 ? 11 : 2), 89, variant == 1 ? 70 : 50, 0, 360, 30 * i});
  });
}

CEffectPrim& SpreadMagicRing(Fx& f, const char* texture, float radius, int startAngle) {
  CEffectPrim& p = f.Layered(kPrimSpikes, texture);
  FillBands(p, 4, [&](PrimBand& b, int i) {
    b.m_radius = radius, b.m_startAngle = startAngle + 90 * i, b.m_ringRadius = 2, b.m_segHeight[kRadiusSlot] = 1;
  });
  return p;
}

// From the effect to its launch point.
void SetRisingLayer(Fx& f, PrimBand& b, int index, float radius, int alpha, int variant) {
  b.m_alpha = alpha, b.m_segHeight[kRadiusSlot] = b.m_radius = radius, b.m_startAngle = 25 * index;
  b.m_point[1] = f.effect.m_pos, b.m_point[3] = f.effect.m_launchArg, b.m_segDone[kStyleSlot] = variant;
}

void HalfDiscToCamera(Fx& f) {
  if (!f.At(0)) return;
  PrimBand& b = OnlyBand(f.Follow().Layered(kPrimRainbow, "effect\\alpha_center.tga"));
  b.m_tilt = b.m_viewAngle = 360 - Whole(GetCameraLongitude());
  b.m_ringRadius = 50, b.m_arc = 180;
}

constexpr Script kMagicRingScripts[] = {
    {231, [](Fx& f) { TallRingColumn(f, "effect\\ring_blue.tga", 0); }},
    {246, [](Fx& f) { return f.effect.StepStr(0, 0, 0); }},
    {247, [](Fx& f) { TallRingColumn(f, "effect\\ring_blue.tga", 1); }},
    {259, [](Fx& f) { TallRingColumn(f, "effect\\magic_green.tga", 2); }},
    {260, [](Fx& f) { TallRingColumn(f, "effect\\ring_red.tga", 3); }},
    {307, [](Fx& f) { CloudsFromOwner(f, "effect\\cloud11.tga", 0); }},
    {322, [](Fx& f) { CloudsFromOwner(f, "effect\\cloud11.tga", 1); }},
    {323, [](Fx& f) { CloudsFromOwner(f, "effect\\cloud11.tga", 2); }},
    {324, [](Fx& f) { CloudsFromOwner(f, "effect\\cloud11.tga", 10); }},
    {410, HalfDiscToCamera},
    {581, [](Fx& f) { CloudsFromOwner(f, "effect\\cloud11.tga", 11); }},
    {719, [](Fx& f) { CloudsFromOwner(f, "effect\\cloud11.tga", 12); }},
};

}  // namespace

void FireWallRing(Fx& f, const char* texture) {
  if (!f.At(0)) return;
  f.Wave("effect\\EF_FireWall.wav");
  SetRings(
      f.Follow().Layered(kPrimGrowingDomeRing, texture, {{255, 50, 255}, kMix}),
      {{25, 0, 2.4f, 70, 0, 0, 315}, {22, 90, 2.7f, 57, 0, 0, 315}, {19, 180, 3, 45, 0, 0, 315}, {30, 0, 2.2f, 90}});
}

void DoubleRing(Fx& f, const char* texture, int pattern) {
  constexpr Ring kPatterns[2][4] = {
      {{27, 0, 4.5f, 85}, {28, 90, 5, 80}, {29, 180, 5.5f, 70}, {30, 270, 5, 75}},
      {{30, 90, 5.5f, 50}, {29, 180, 6, 55}, {28, 270, 6.5f, 65}, {27, 0, 6, 60}},
  };
  if (!f.Follow().At(0)) return;
  FillBands(f.Layered(kPrimPulsingDomeRing, texture, kBlueGlow), 4, [&](PrimBand& b, int i) {
    SetRing(b, kPatterns[pattern][i]);
    b.m_arc = 315, b.m_point[1].x = b.m_tilt, b.m_point[1].y = b.m_radius;
  });
}

void FourLayerRings(Fx& f, const char* texture) {
  if (!f.Follow().At(0)) return;
  FillBands(f.Layered(kPrimDelayedRings, texture), 4, [](PrimBand& b, int i) {
    SetRing(b, {120, 90 * i, 0.5f * i + 6, 83 - i, 40, 1, 360, 200});
  });
}

void GreenMagicRing(Fx& f, int startAngle) {
  if (f.Follow().At(5)) SpreadMagicRing(f, "effect\\magic_green.tga", 2, startAngle);
  if (startAngle == 0) f.effect.StepStr(0, 0, 0);
}

void BlueMagicRing(Fx& f, int startAngle) {
  if (!f.Follow().At(0)) return;
  for (PrimBand& b : SpreadMagicRing(f, "effect\\magic_blue.tga", 0, startAngle).m_band) b.m_segDone[kStyleSlot] = 1;
}

void InstantBlueMagicRing(Fx& f, int startAngle) {
  SpreadMagicRing(f.Follow(), "effect\\magic_blue.tga", 1.5f, startAngle);
}

void CloudsFromOwner(Fx& f, const char* texture, int variant) {
  if (!f.At(0)) return;
  const bool isThin = IsAnyOf(variant, {2, 12, 13}), isWide = IsAnyOf(variant, {1, 11});
  const int alpha = isThin ? 30 : variant == 10 ? 25 : variant == 11 ? 0 : 40;
  const float scale = isWide ? 2 : isThin ? 0.5f : 1;
  CEffectPrim& p = f.Follow().Layered(kPrimColumns, texture);
  f.effect.m_launchArg = f.effect.m_pos - (variant == 10 ? Vec3{15, 60, 15} : Vec3{70, 300, 70});
  FillBands(p, 4, [&](PrimBand& b, int i) { SetRisingLayer(f, b, i, scale * (i % 3 + 2), alpha, variant); });
  p.m_band[3].m_frame = 180;
}

void RisingLayers(Fx& f, const char* texture, int variant) {
  if (!f.At(0)) return;
  CEffectPrim& p = f.Follow().Layered(kPrimBreathingRings, texture);
  f.effect.m_launchArg = f.effect.m_pos - Vec3{0, 40, 0};
  FillBands(p, 3, [&](PrimBand& b, int i) { SetRisingLayer(f, b, i, 0.5f * i + 3, 30, variant); });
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
