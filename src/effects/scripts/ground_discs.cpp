// Discs, marks and pulses on the ground: magic circles, swirls, webs and footprints.
#include "base/text.h"
#include "effects/scripts/routines.h"

namespace fx {
namespace {

void ShockRingToTarget(Fx& f) {
  if (!f.Follow().At(0)) return;
  PrimBand& b = OnlyBand(f.Layered(kPrimUprightDiamond, "effect\\emp shock.tga"));
  b.m_ringRadius = 5, b.m_point[0] = f.effect.m_launchArg, b.m_arc = Rand(360);
  Wrap(b.m_tilt = f.GoalHeading() + 90);
}

// It swells and shrinks.
struct Box {
  int style;
  float height;
  int alpha, fadeStart;
  float halfWidth;
};

void SwellingBox(Fx& f, const char* texture, const Box& box) {
  if (!f.Follow().At(0)) return;
  PrimBand& b = OnlyBand(f.Layered(kPrimSwellingBox, texture));
  b.m_arc = Rand(360), b.m_segHeight[kBoxStyleSlot] = box.style;
  b.m_radius = box.height, b.m_alpha = box.alpha, b.m_viewAngle = box.fadeStart;
  b.m_segHeight[kHalfWidthSlot] = b.m_segHeight[kHalfDepthSlot] = box.halfWidth;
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

enum FootSize { kSmallFoot, kLargeFoot };

// The launch point's x is the walker's heading.
void Footprint(Fx& f, const char* texture, FootSize size) {
  if (!f.Follow().At(0)) return;
  const bool isLarge = size == kLargeFoot;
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

void SmallPulsingRing(Fx& f, const char* texture, const Paint& paint) {
  if (f.Follow().At(0))
    SetRings(f.Layered(kPrimSmallRestartingRing, texture, paint), {{15, Rand(360), 2.6f, 80, Rand(100)}});
}

void RingsInSteps(Fx& f) {
  if (!f.Follow().In(0, 3)) return;
  FillBands(f.Layered(kPrimSteppedCrowns, "effect\\ring_blue.tga", kUnpainted), 4, [&](PrimBand& b, int k) {
    const float width = 2 * f.frame + 0.5f + 0.5f * k;
    SetRing(b, {15.0f + k, Rand(360), width, 80, Rand(100)});
    b.m_point[1].x = width, b.m_ringRadius += (k % 2 == 0 ? -0.1f : 0.1f) * Rand(21);
  });
}

enum FencePlace { kInnerFence, kOuterFence };

void FenceOfLight(Fx& f, const char* texture, int style, FencePlace place) {
  if (!f.Follow().At(0)) return;
  const bool isWide = style == kGreenFence, isOuter = place == kOuterFence;
  const int life = f.effect.m_duration;
  const int end = isWide ? 2415 : style == kBlueFenceUntilMoved ? 2170 : life <= 30000 ? std::max(life, 0) - 90 : 30000;
  const float side = (isWide ? 12.5f : 7) + (isOuter ? 1.5f : 0), step = isWide ? 53.2f : 30.2f;
  FillBands(f.Layered(kPrimFence, texture), 4, [&](PrimBand& b, int k) {
    b.m_radius = (isOuter ? 20 : 30) + k, b.m_segHeight[kModeSlot] = isWide && isOuter ? kOuterGreenFence : style;
    if (k < 2) {
      b.m_alpha = isOuter ? 32 : 65, b.m_viewAngle = isOuter && style != kBlueFence ? end - 30 : end;
      b.m_segHeight[kHalfWidthSlot] = side + 0.4f * k;
    } else {
      b.m_alpha = 15, b.m_viewAngle = end, b.m_ringRadius = step * (k - 2) + (isOuter ? step / 2 : 0);
      b.m_segHeight[kHalfWidthSlot] = side + 0.8f, b.m_segHeight[kPieceLengthSlot] = isWide ? 26.6f : 18.6f;
    }
    b.m_segHeight[kHalfDepthSlot] = b.m_segHeight[kHalfWidthSlot];
  });
}

void FencesOfLight(Fx& f, const char* texture, int style) {
  FenceOfLight(f, texture, style, kInnerFence);
  FenceOfLight(f, texture, style, kOuterFence);
}

struct Mark {
  float radius;
  int startAngle, alpha;
  Paint paint{};
  int motion = 0;
};

void MarkOnGround(Fx& f, const char* texture, const Mark& mark) {
  if (!f.Follow().At(0)) return;
  PrimBand& b = OnlyBand(f.Layered(kPrimSpinningSquares, texture, mark.paint));
  b.m_tilt = Rand(360), b.m_segHeight[kLiftSlot] = -2, b.m_segHeight[kModeSlot] = mark.motion;
  b.m_ringRadius = mark.radius, b.m_startAngle = mark.startAngle, b.m_alpha = mark.alpha;
}

PrimBand& TurningCircle(Fx& f, const char* texture, const Paint& paint, float radius, int alpha) {
  PrimBand& b = OnlyBand(f.Layered(kPrimTurningSquare, texture, paint));
  b.m_ringRadius = radius, b.m_alpha = alpha, b.m_segHeight[kLiftSlot] = -0.5f;
  return b;
}

// Three pictures, of which the second turns the other way. The map may give their width.
void MagicCircleOfMap(Fx& f, int circle) {
  if (!f.Follow().At(0)) return;
  const float given = f.effect.m_makerParam[0];
  for (int layer = 1; layer <= 3; ++layer) {
    const std::string texture = FormatToString("effect\\마법진%d-%d.bmp", circle, layer);
    PrimBand& b = TurningCircle(f, texture.c_str(), {{55, 55, 255}}, given > 0 ? given : 40, 250);
    b.m_segHeight[kModeSlot] = layer == 2 ? kTurnsBackwards : 0;
  }
}

constexpr const char *kSparkle = "effect\\pikapika2.bmp", *kTwirl = "effect\\twirl.bmp",
                     *kBlueRingPicture = "effect\\ring_blue.tga", *kSoftEdge = "effect\\alpha_down.tga";
constexpr Mark kLetter{10, 225, 250, {{55, 55, 255}}};

// clang-format off
constexpr Script kGroundDiscScripts[] = {
    {kEffectPulsingSparkle, [](Fx& f) { PulsingGlow(f.Persist(), kSparkle, kWhiteGlow, 15, 200); }},
    {239, [](Fx& f) { SmallPulsingRing(f, "effect\\ring_red.tga", kUnpainted); }},
    {240, [](Fx& f) { SmallPulsingRing(f, kBlueRingPicture, kUnpainted); }},
    {241, [](Fx& f) { SmallPulsingRing(f, "effect\\magic_green.tga", kUnpainted); }},
    {242, [](Fx& f) { MarkOnGround(f, "effect\\aaa copy.bmp", {7, 0, 100}); }},
    {280, [](Fx& f) { SwirlDisc(f, kTwirl, kYellowGlow); }},
    {285, [](Fx& f) { SwirlDisc(f, kTwirl, kBlueGlow); }},
    {318, [](Fx& f) { SwellingBox(f, "effect\\ring_red.tga", {kWhiteBox, 50, 30, 864, 5}); }},
    {319, [](Fx& f) { SwellingBox(f, kSoftEdge, {kPaleGreenBox, 16, 120, 1880, 2.5f}); }},
    {326, [](Fx& f) { Footprint(f, "effect\\foot_l_b.tga", kSmallFoot); }},
    {327, [](Fx& f) { Footprint(f, "effect\\foot_r_b.tga", kSmallFoot); }},
    {374, [](Fx& f) { FencesOfLight(f, kSoftEdge, kGreenFence); }},
    {386, [](Fx& f) { RaysFlyingApart(f, 12, kSlowWhiteRays); }},
    {398, [](Fx& f) { PulsingGlow(f.Persist(), kSparkle, kWhiteGlow, 15, 200); }},
    {404, [](Fx& f) { MarkOnGround(f, "effect\\spiderweb.tga", {12, 0, 100, {}, kBreathesSlowly}); }},
    {405, [](Fx& f) { SwellingBox(f, "effect\\ring_white.tga", {kCrossedDarkBox, 32, 30, 29999, 2.5f}); }},
    {416, ShockRingToTarget},
    {447, [](Fx& f) { Footprint(f, "effect\\foot_l2.tga", kLargeFoot); }},
    {448, [](Fx& f) { Footprint(f, "effect\\foot_r2.tga", kLargeFoot); }},
    {513, GroundTargetMark},
    {517, FlashDisc},
    {620, [](Fx& f) { SmallPulsingRing(f, kBlueRingPicture, {{120, 120, 255}, kMix}); }},
    {628, [](Fx& f) { RaysFlyingApart(f, 6, kWhiteRays); }},
    {671, [](Fx& f) { MarkOnGround(f, "effect\\hanmoon1.tga", kLetter); }},
    {672, [](Fx& f) { MarkOnGround(f, "effect\\hanmoon2.tga", kLetter); }},
    {kEffectPulsingGreenSparkle, [](Fx& f) { PulsingGlow(f.Persist(), kSparkle, {{35, 255, 35}}, 15, 200); }},
    {687, [](Fx& f) { MagicCircleOfMap(f, 1); }},
    {688, [](Fx& f) { MagicCircleOfMap(f, 2); }},
    {715, [](Fx& f) { FencesOfLight(f, kBlueRingPicture, kBlueFence); }},
    {716, [](Fx& f) { FencesOfLight(f, kBlueRingPicture, kBlueFence); }},
    {kEffectDoubleShockPulse, DoubleShockPulse},
    {783, [](Fx& f) { SwirlDisc(f, "effect\\slash01.tga", kYellowGlow); }},
    {784, [](Fx& f) { SwirlDisc(f, "effect\\썬더스톰파티클.tga", kYellowGlow); }},
    {802, [](Fx& f) { FencesOfLight(f, kSoftEdge, kBlueFenceUntilMoved); }},
    {kEffectBlueRays, [](Fx& f) { RaysFlyingApart(f, 8, kSlowBlueRays); }},
    {939, RingsInSteps},
};
// clang-format on

}  // namespace

void RaysFlyingApart(Fx& f, int count, int style) {
  if (!f.Follow().At(0)) return;
  const bool isSlow = IsAnyOf(style, {kSlowYellowRays, kSlowWhiteRays, kSlowBlueRays});
  for (int i = 0; i < count; ++i) {
    FillBands(f.Layered(kPrimTiltedRays, "effect\\alpha_center.tga"), 4, [&](PrimBand& b, int k) {
      b.m_segHeight[kModeSlot] = style, b.m_frame = isSlow ? 0 : -24, b.m_ringRadius = 2;
      b.m_tilt = 90 * k + (style == kSlowWhiteRays ? 7 : 22) * i, b.m_startAngle = Rand(360);
      b.m_segHeight[kLiftSlot] = -12;
    });
  }
}

void MagicCircle(Fx& f, float radius) {
  if (!f.Follow().At(0)) return;
  TurningCircle(f, "effect\\mjin2.tga", kUnpainted, radius, 200);
  PrimBand& faint = TurningCircle(f, "effect\\mjin.tga", kUnpainted, radius, 50);
  faint.m_startAngle = 358, faint.m_segHeight[kLiftSlot] = -0.4f;
}

void GreenMagicCircle(Fx& f) {
  if (f.Follow().At(0)) TurningCircle(f, "effect\\glow04.bmp", {{105, 225, 105}}, 30, 250);
}

void PulsingGlow(Fx& f, const char* texture, const Paint& paint, float radius, int alpha) {
  if (!f.Follow().At(0)) return;
  FillBands(f.Layered(kPrimPulsingSquares, texture, paint), 2, [&](PrimBand& b, int k) {
    b.m_ringRadius = radius, b.m_alpha = alpha, b.m_segHeight[kLiftSlot] = -1, b.m_tilt = 180 * k;
    b.m_startAngle = 23 * k;
  });
}

void FlashOnGround(Fx& f, const char* texture, const GroundFlash& flash) {
  if (!f.Follow().At(0)) return;
  CEffectPrim& p = f.Layered(kPrimGrowingSquares, texture, flash.paint);
  p.m_flags |= flash.flags;
  PrimBand& b = OnlyBand(p);
  b.m_frame = -flash.delay, b.m_ringRadius = flash.radius, b.m_segHeight[kLiftSlot] = -flash.height();
}

void SpinningMark(Fx& f, const char* texture) { MarkOnGround(f, texture, {12, 0, 200, {}, kSpinsFast}); }

Scripts GetGroundDiscScripts() { return kGroundDiscScripts; }

}  // namespace fx
