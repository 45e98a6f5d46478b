// Pictures and lights that fly apart, lines that run past, and what covers the view.
#include "effects/scripts/routines.h"

namespace fx {
namespace {

constexpr const char *kLight = "effect\\white01.bmp", *kBlurredLine = "effect\\line3.tga",
                     *kYellowLine = "effect\\line3y.tga";
constexpr Draw kAnyLight{3, kBlueLights};  // or a red or a green one

// The effect's primitives are carried that much higher, until it follows its owner again.
CEffectPrim& LiftEffect(Fx& f, CEffectPrim& p, float height) {
  f.effect.m_pos.y -= height;
  return p;
}

// No wall or hill hides it.
CEffectPrim& OverScene(CEffectPrim& p) {
  p.m_renderFlags = kRenderScreen;
  return p;
}

// Four sweep out from the middle.
struct Sweep {
  const char* texture;
  SweepColor color;
  int length = 24;  // in widths
  Draw delay{25, 10};
  float speed = 3, halfWidth = 0.7f;
};

void LightsSweepingOut(Fx& f, const Sweep& sweep) {
  if (!f.Follow().At(0)) return;
  for (PrimBand& b : LiftEffect(f, f.Layered(kPrimSweepingRectangles, sweep.texture), 9).m_band) {
    b.m_state = 1, b.m_frame = -Whole(sweep.delay()), b.m_ringRadius = -10;
    b.m_segHeight[kSpreadSpeedSlot] = sweep.speed;
    b.m_tilt = Rand(360);
    b.m_arc = Rand(360);
    b.m_segHeight[kSizeSlot] = sweep.halfWidth, b.m_segDone[kStyleSlot] = sweep.color,
    b.m_segDone[kLengthSlot] = sweep.length;
  }
}

// Its delay is drawn before this.
void SetFlyingPicture(Fx& f, PrimBand& b, int style, float speed, float size) {
  b.m_state = 1, b.m_point[0] = f.effect.m_launchArg, b.m_ringRadius = 12;
  b.m_segDone[kStyleSlot] = style, b.m_segHeight[kSpreadSpeedSlot] = speed, b.m_segHeight[kSizeSlot] = size;
  b.m_tilt = Rand(360);
  b.m_arc = Rand(360);
  b.m_startAngle = Rand(360);
  b.m_segHeight[kAngleSlot] = Rand(360);
}

void LightsFlyingApart(Fx& f, const char* texture, Draw delay, Draw style, float size) {
  if (!f.At(0)) return;
  for (PrimBand& b : LiftEffect(f, f.Follow().Layered(kPrimDriftingSquares, texture), 9).m_band) {
    b.m_frame = -Whole(delay());
    SetFlyingPicture(f, b, Whole(style()), 1.5f, size);
  }
}

void LateColumn(Fx& f) {
  if (!f.At(100)) return;
  PrimBand& b = LiftEffect(f, f.Follow().Layered(kPrimTenfoldRing, "effect\\white02.bmp", kRoseGlow), 10).m_band[0];
  b.m_state = 1, b.m_ringRadius = 8, b.m_arc = 360;
}

void ShockwaveStar(Fx& f) {
  if (!f.Follow().At(0)) return;
  for (const int turn : {30, 60}) {
    CEffectPrim& p = f.Follow().Layered(kPrimFacingRays, "effect\\shockwave_c.bmp");
    for (int k = 0; PrimBand & b : LiftEffect(f, p, 9).m_band) {
      b.m_state = 1, b.m_ringRadius = 100, b.m_tilt = turn + 90 * k++;
    }
  }
}

// Only so far round the owner can anything be seen.
void DarknessAround(Fx& f, float sight, DarknessDepth depth) {
  if (!f.Follow().At(0)) return;
  CEffectPrim& p = OverScene(f.Lasting(kPrimDarkness)).SetTextures({"effect\\fullb.tga", "effect\\white02.bmp"});
  PrimBand& b = LiftEffect(f, p, 9).m_band[0];
  b.m_state = 1, b.m_ringRadius = sight, b.m_segDone[kStyleSlot] = depth;
}

void VeilOverView(Fx& f, const char* texture, VeilStyle style) {
  if (!f.Persist().Follow().At(0)) return;
  PrimBand& b = LiftEffect(f, OverScene(f.Lasting(kPrimVeil)).SetTexture(texture), 9).m_band[0];
  b.m_state = 1, b.m_ringRadius = 30, b.m_segDone[kVeilStyleSlot] = style;
}

// clang-format off
constexpr Script kColumnAndStreakScripts[] = {
    {227, [](Fx& f) { Times(20, LightsFlyingApart, f, kLight, {30, 70}, {0, kPaleBlueLights}, 3.5f); }},
    {262, [](Fx& f) { Times(20, LightsSweepingOut, f, {"effect\\alpha_center.tga", kYellowSweep}); }},
    {266, [](Fx& f) { Times(24, LightsSweepingOut, f, {"effect\\lens1.tga", kWhiteSweep}); }},
    {kEffectFlyingCoins, [](Fx& f) { Times(30, PicturesFlyingApart, f, "effect\\coin_a.bmp", kCoins, 1.5f, 3.5f); }},
    {276, [](Fx& f) { Times(20, LightsSweepingOut, f, {"effect\\lens2.tga", kBlueSweep, 16, {10, 20}, 2, 1}); }},
    {300, ShockwaveStar},
    {kEffectDeepDarkness, [](Fx& f) { DarknessAround(f, 50, kDeepDarkness); }},
    {kEffectPoisonVeil, [](Fx& f) { VeilOverView(f, "effect\\poison_f.bmp", kPoisonVeil); }},
    {340, LateColumn},
    {kEffectSpeedLines, [](Fx& f) { LinesRunningPast(f, kBlurredLine, kWhiteLines); }},
    {kEffectDarkness, [](Fx& f) { DarknessAround(f, 130, kLightDarkness); }},
    {476, [](Fx& f) { DarknessAround(f, 120, kLightDarkness); }},
    {477, [](Fx& f) { DarknessAround(f, 110, kLightDarkness); }},
    {478, [](Fx& f) { DarknessAround(f, 100, kLightDarkness); }},
    {479, [](Fx& f) { DarknessAround(f, 90, kLightDarkness); }},
    {480, [](Fx& f) { DarknessAround(f, 80, kLightDarkness); }},
    {481, [](Fx& f) { DarknessAround(f, 70, kLightDarkness); }},
    {482, [](Fx& f) { DarknessAround(f, 60, kLightDarkness); }},
    {483, [](Fx& f) { DarknessAround(f, 50, kLightDarkness); }},
    {484, [](Fx& f) { DarknessAround(f, 40, kLightDarkness); }},
    {623, [](Fx& f) { LinesRunningPast(f, kYellowLine, kGreenLines); }},
    {669, [](Fx& f) { VeilOverView(f, "effect\\white02.bmp", kRedFlashVeil); f.Str(); }},
    {kEffectBlueVeil, [](Fx& f) { VeilOverView(f, "effect\\white02.bmp", kBlueVeil); }},
    {798, [](Fx& f) { Times(16, LightsFlyingApart, f, kLight, {26, 0, 0.5f}, {0, kRedPictures}, 2.5f); }},
    {807, [](Fx& f) { Times(20, LightsFlyingApart, f, kLight, {30, 70}, kAnyLight, 4); }},
    {810, [](Fx& f) { Times(10, LightsFlyingApart, f, "effect\\white03.bmp", {20, 30}, kAnyLight, 3); }},
    {836, [](Fx& f) { LinesRunningPast(f, "effect\\throw.bmp", kYellowLines); }},
    {889, [](Fx& f) { Times(20, LightsSweepingOut, f, {"effect\\alpha_center.tga", kBlueSweep}); }},
    {893, [](Fx& f) { LinesRunningPast(f, kBlurredLine, kBlueLines); }},
    {904, [](Fx& f) { LinesRunningPast(f, "effect\\throw.bmp", kYellowLines); }},
};
// clang-format on

}  // namespace

// They fly off in all directions.
void PicturesFlyingApart(Fx& f, const char* texture, FlightStyle style, float speed, float size) {
  if (!f.At(0)) return;
  for (PrimBand& b : LiftEffect(f, f.Follow().Layered(kPrimDriftingSquares, texture), 12).m_band) {
    b.m_frame = -18 - Rand(30);
    SetFlyingPicture(f, b, style, speed, size);
  }
}

void SlashesToGoal(Fx& f) {
  if (!f.Follow().At(40)) return;
  const int direction = f.GoalHeading() % 360;
  for (const int side : {-1, 1}) {
    CEffectPrim& p = OverScene(f.Follow().Lasting(kPrimFlatStrips)).SetTexture("effect\\slash01.tga");
    for (int k = 0; PrimBand & b : LiftEffect(f, p, 9).m_band) {
      b.m_state = 1, b.m_ringRadius = 100, b.m_radius = 1, b.m_tilt = direction;
      b.m_segHeight[kAsideSlot] = side * (15 + 2.5f * k++);
    }
  }
}

void LinesRunningPast(Fx& f, const char* texture, LineColor color) {
  struct Lines {
    LineColor color;
    Draw width, length, speed;
  };
  constexpr Lines kLines[] = {
      {kWhiteLines, {4, 3, 10}, {31, 20}, {21, 15, 10}},
      {kYellowLines, {6, 5, 10}, {31, 40}, {11, 10, 10}},
      {kGreenLines, {4, 4, 10}, {31, 30}, {21, 15, 10}},
      {kBlueLines, {4, 3, 10}, {31, 20}, {21, 15, 10}},
  };
  if (!f.Follow().At(0)) return;
  const Lines& lines = *std::ranges::find(kLines, color, &Lines::color);
  const int direction = f.GoalHeading();
  for (int i = 0; i < 8; ++i) {
    CEffectPrim& p = f.Layered(kPrimSpeedLines, texture);
    if (color != kBlueLines) OverScene(p);
    for (PrimBand& b : p.m_band) {
      b.m_state = 1, b.m_ringRadius = 100, b.m_tilt = direction;
      b.m_segHeight[kAsideSlot] = (i % 2 == 0 ? -1 : 1) * (15 + Rand(11));
      b.m_segHeight[kWaySlot] = Rand(200);
      b.m_radius = lines.width();
      b.m_segHeight[kLineLengthSlot] = lines.length();
      b.m_segDone[kStyleSlot] = color + Rand(3);
      b.m_segHeight[kLineSpeedSlot] = lines.speed();
    }
  }
}

Scripts GetColumnAndStreakScripts() { return kColumnAndStreakScripts; }

}  // namespace fx
