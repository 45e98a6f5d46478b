// Discs, marks and pulses on the ground: magic circles, swirls, webs and footprints.
#include "effects/scripts/routines.h"

namespace fx {
namespace {

void ShockRingToTarget(Fx& f) {
  if (!f.Follow().At(0)) return;
  PrimBand& b = OnlyBand(f.Layered(kPrimUprightDiamond, "effect\\emp shock.tga"));
  b.m_ringRadius = 5, b.m_point[0] = f.effect.m_launchArg, b.m_arc = Rand(360);
  Wrap(b.m_tilt = f.GoalHeading() + 90);
}

void SetTwinDiscs(CEffectPrim& p, float ringRadius, int alpha) {
  FillBands(p, 2, [&](PrimBand& b, int k) {
    b.m_ringRadius = ringRadius, b.m_alpha = alpha, b.m_segHeight[kLiftSlot] = -1, b.m_tilt = 180 * k,
    b.m_startAngle = 23 * k;
  });
}

void DiscByMode(Fx& f, const char* texture, int mode) {
  constexpr struct {
    float radius;
    int alpha, viewAngle;
    float side;
  } kModes[] = {{50, 30, 864, 5}, {16, 120, 1880, 2.5f}, {32, 30, 29999, 2.5f}};
  if (!f.Follow().At(0)) return;
  const auto& row = kModes[mode];
  PrimBand& b = OnlyBand(f.Layered(kPrimSwellingBox, texture));
  b.m_arc = Rand(360), b.m_segHeight[kBoxStyleSlot] = mode;
  b.m_radius = row.radius, b.m_alpha = row.alpha, b.m_viewAngle = row.viewAngle;
  b.m_segHeight[kHalfWidthSlot] = b.m_segHeight[kHalfDepthSlot] = row.side;
}

void DoubleShockPulse(Fx& f) {
  if (!f.Follow().Persist().At({0, 10})) return;
  FillBands(f.Layered(kPrimPaletteSquares, "effect\\emp shock.tga"), 4, [](PrimBand& b, int k) {
    b.m_frame = -20 * k;
    b.m_arc = Rand(360);
    b.m_radius = 10;
    b.m_startAngle = Rand(360);
    b.m_alpha = 200;
    b.m_segHeight[kPaletteLiftSlot] = 10, b.m_segHeight[kPaletteShadeSlot] = k;
  });
}

void SwirlDisc(Fx& f, const char* texture, const Paint& paint) {
  if (!f.Follow().At(0)) return;
  SetRings(f.Layered(kPrimWobblingRing, texture, paint),
           {{25.0f + Rand(10), Rand(360), 0, 90, 50 - Rand(10), Rand(360), 315}});
}

void FlashDisc(Fx& f) {
  if (!f.Follow().At(0)) return;
  PrimBand& b = OnlyBand(f.Layered(kPrimFloatingBox, "effect\\white02.bmp"));
  b.m_ringRadius = 1.6f;
  b.m_tilt = Rand(360);
  b.m_startAngle = Rand(360);
  b.m_segHeight[kLiftSlot] = -12, b.m_segDone[kShadeSlot] = Rand(31);
}

// The launch point's x is the walker's heading.
void Footprint(Fx& f, const char* texture, bool isLarge) {
  if (!f.Follow().At(0)) return;
  CEffectPrim& p = f.Layered(kPrimFadingSquare, texture, isLarge ? kWhiteGlow : kUnpainted);
  p.m_renderFlags = kRenderBlend;
  if (isLarge) p.m_flags |= kSquareIsDouble;
  PrimBand& b = OnlyBand(p);
  b.m_ringRadius = isLarge ? 6 : 5, b.m_startAngle = Whole(f.effect.m_launchArg.x);
  b.m_alpha = 150, b.m_segHeight[kLiftSlot] = -0.2f;
}

void GroundTargetMark(Fx& f) {
  if (f.Follow().At(0)) OnlyBand(f.Layered(kPrimMagicCircle, "effect\\magic_target.tga"));
}

constexpr Script kGroundDiscScripts[] = {
    {201, [](Fx& f) { TwinDiscByMode(f, "effect\\pikapika2.bmp", 0); }},
    {242, [](Fx& f) { MarkDisc(f, "effect\\aaa copy.bmp", 1); }},
    {280, [](Fx& f) { SwirlDisc(f, "effect\\twirl.bmp", kYellowGlow); }},
    {285, [](Fx& f) { SwirlDisc(f, "effect\\twirl.bmp", kBlueGlow); }},
    {318, [](Fx& f) { DiscByMode(f, "effect\\ring_red.tga", 0); }},
    {319, [](Fx& f) { DiscByMode(f, "effect\\alpha_down.tga", 1); }},
    {326, [](Fx& f) { Footprint(f, "effect\\foot_l_b.tga", false); }},
    {327, [](Fx& f) { Footprint(f, "effect\\foot_r_b.tga", false); }},
    {398, [](Fx& f) { TwinDiscByMode(f, "effect\\pikapika2.bmp", 0); }},
    {404, [](Fx& f) { MarkDisc(f, "effect\\spiderweb.tga", 2); }},
    {405, [](Fx& f) { DiscByMode(f, "effect\\ring_white.tga", 2); }},
    {416, ShockRingToTarget},
    {447, [](Fx& f) { Footprint(f, "effect\\foot_l2.tga", true); }},
    {448, [](Fx& f) { Footprint(f, "effect\\foot_r2.tga", true); }},
    {513, GroundTargetMark},
    {517, FlashDisc},
    {671, [](Fx& f) { MarkDisc(f, "effect\\hanmoon1.tga", 3); }},
    {672, [](Fx& f) { MarkDisc(f, "effect\\hanmoon2.tga", 3); }},
    {680, [](Fx& f) { TwinDiscByMode(f, "effect\\pikapika2.bmp", 1); }},
    {757, DoubleShockPulse},
    {783, [](Fx& f) { SwirlDisc(f, "effect\\slash01.tga", kYellowGlow); }},
    {784, [](Fx& f) { SwirlDisc(f, "effect\\썬더스톰파티클.tga", kYellowGlow); }},
};

}  // namespace

void LayeredPulse(Fx& f, const char* texture, int index, int mode) {
  if (!f.Follow().At(0)) return;
  FillBands(f.Layered(kPrimTiltedRays, texture), 4, [&](PrimBand& b, int k) {
    b.m_segHeight[kModeSlot] = mode, b.m_frame = IsAnyOf(mode, {2, 3, 6}) ? 0 : -24, b.m_ringRadius = 2;
    b.m_tilt = 90 * k + (mode == 3 ? 7 : 22) * index, b.m_startAngle = Rand(360), b.m_segHeight[kLiftSlot] = -12;
  });
}

// In modes 4 and 14 the map may give its width; 1 and 3 are the faint twins of 0 and 2.
void MagicCircleDisc(Fx& f, const char* texture, int mode) {
  if (!f.Follow().At(0)) return;
  const bool isOfMap = mode == 4 || mode == 14;
  const float given = f.effect.m_makerParam[0];
  const Paint paint = isOfMap ? Paint{{55, 55, 255}} : mode == 5 ? Paint{{105, 225, 105}} : kUnpainted;
  PrimBand& b = OnlyBand(f.Layered(kPrimTurningSquare, texture, paint));
  b.m_ringRadius = isOfMap && given > 0 ? given : isOfMap || mode == 2 || mode == 3 ? 40 : 30;
  b.m_segHeight[kModeSlot] = mode;
  if (mode == 1 || mode == 3) {
    b.m_startAngle = 358, b.m_alpha = 50, b.m_segHeight[kLiftSlot] = -0.4f;
  } else {
    b.m_alpha = mode == 0 || mode == 2 ? 200 : 250, b.m_segHeight[kLiftSlot] = -0.5f;
  }
}

void TwinDisc(Fx& f, const char* texture) {
  if (f.Follow().At(0)) SetTwinDiscs(f.Layered(kPrimPulsingSquares, texture), 46, 25);
}

void TwinDiscByMode(Fx& f, const char* texture, int mode) {
  constexpr Paint kPaints[] = {kWhiteGlow, {{35, 255, 35}}, {{105, 105, 255}}, {{35, 35, 255}}};
  if (f.Follow().Persist().At(0))
    SetTwinDiscs(f.Layered(kPrimPulsingSquares, texture, kPaints[mode]), mode == 3 ? 24 : 15, 200);
}

void DelayedDisc(Fx& f, const char* texture, int delay, int mode) {
  constexpr Paint kPaints[] = {kWhiteGlow, {{255, 0, 0}}, {{255, 255, 0}}, {{55, 55, 255}}, {{5, 5, 255}, kAdd, true}};
  constexpr Paint kDarkRed{{155, 5, 5}, kAdd, true};
  if (!f.Follow().At(0)) return;
  CEffectPrim& p = f.Layered(kPrimGrowingSquares, texture, mode == 10 ? kDarkRed : kPaints[mode]);
  if (mode == 1) p.m_flags |= kSquareIsDouble;
  if (mode == 4) p.m_flags |= kSquareFlaresUp;
  PrimBand& b = OnlyBand(p);
  b.m_frame = delay, b.m_ringRadius = mode == 3 ? 13 : 15, b.m_segHeight[kLiftSlot] = mode == 3 ? -5 - Rand(6) : -5;
}

void RandomDisc(Fx& f, const char* texture, const Paint& paint) {
  if (f.Follow().At(0))
    SetRings(f.Layered(kPrimSmallRestartingRing, texture, paint), {{15, Rand(360), 2.6f, 80, Rand(100)}});
}

void RingBurst(Fx& f, const char* texture) {
  if (!f.Follow().In(0, 3)) return;
  FillBands(f.Layered(kPrimSteppedCrowns, texture, kUnpainted), 4, [&](PrimBand& b, int k) {
    const float width = 2 * f.frame + 0.5f + 0.5f * k;
    SetRing(b, {15.0f + k, Rand(360), width, 80, Rand(100)});
    b.m_point[1].x = width, b.m_ringRadius += (k % 2 == 0 ? -0.1f : 0.1f) * Rand(21);
  });
}

// Modes come in pairs of an inner and an outer aura: 0 and 1 are wide, 10 and 11 last as the effect does, 20 and 21.
void AuraDisc(Fx& f, const char* texture, int mode) {
  if (!f.Follow().At(0)) return;
  const bool isWide = mode < 10, isOuter = mode % 10 == 1;
  const int life = f.effect.m_duration;
  const int end = isWide ? 2415 : mode >= 20 ? 2170 : life <= 30000 ? std::max(life, 0) - 90 : 30000;
  const float side = (isWide ? 12.5f : 7) + (isOuter ? 1.5f : 0), step = isWide ? 53.2f : 30.2f;
  FillBands(f.Layered(kPrimFence, texture), 4, [&](PrimBand& b, int k) {
    b.m_radius = (isOuter ? 20 : 30) + k, b.m_segHeight[kModeSlot] = mode;
    if (k < 2) {
      b.m_alpha = isOuter ? 32 : 65, b.m_viewAngle = mode == 1 || mode == 21 ? end - 30 : end;
      b.m_segHeight[kHalfWidthSlot] = side + 0.4f * k;
    } else {
      b.m_alpha = 15, b.m_viewAngle = end, b.m_ringRadius = step * (k - 2) + (isOuter ? step / 2 : 0);
      b.m_segHeight[kHalfWidthSlot] = side + 0.8f, b.m_segHeight[kPieceLengthSlot] = isWide ? 26.6f : 18.6f;
    }
    b.m_segHeight[kHalfDepthSlot] = b.m_segHeight[kHalfWidthSlot];
  });
}

void MarkDisc(Fx& f, const char* texture, int mode) {
  constexpr struct {
    float ringRadius;
    int startAngle, alpha;
    Paint paint{};
  } kModesFromOne[] = {{7, 0, 100}, {12, 0, 100}, {10, 225, 250, {{55, 55, 255}}}, {12, 0, 200}};
  if (!f.Follow().At(0)) return;
  const auto& row = kModesFromOne[mode - 1];
  PrimBand& b = OnlyBand(f.Layered(kPrimSpinningSquares, texture, row.paint));
  b.m_tilt = Rand(360), b.m_segHeight[kLiftSlot] = -2, b.m_segHeight[kModeSlot] = mode;
  b.m_ringRadius = row.ringRadius, b.m_startAngle = row.startAngle, b.m_alpha = row.alpha;
}

Scripts GetGroundDiscScripts() { return kGroundDiscScripts; }

}  // namespace fx
