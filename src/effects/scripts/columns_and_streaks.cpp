// Columns, specks and streaks of light.
#include "effects/scripts/routines.h"

namespace fx {
namespace {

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

// Its delay is drawn before this.
void SetColumnBand(Fx& f, PrimBand& b, int style, float speed, float size) {
  b.m_state = 1, b.m_point[0] = f.effect.m_launchArg, b.m_ringRadius = 12;
  b.m_segDone[kStyleSlot] = style, b.m_segHeight[kSpreadSpeedSlot] = speed, b.m_segHeight[kSizeSlot] = size;
  b.m_tilt = Rand(360);
  b.m_arc = Rand(360);
  b.m_startAngle = Rand(360);
  b.m_segHeight[kAngleSlot] = Rand(360);
}

void ColumnOfPictures(Fx& f, const char* texture, int style, float speed, float size) {
  if (!f.At(0)) return;
  for (PrimBand& b : LiftEffect(f, f.Follow().Layered(kPrimDriftingSquares, texture), 12).m_band) {
    b.m_frame = -18 - Rand(30);
    SetColumnBand(f, b, style, speed, size);
  }
}

void SetLensSpecks(Fx& f, const char* texture, Draw delay, float speed, float size, int style, int length) {
  for (PrimBand& b : LiftEffect(f, f.Layered(kPrimSweepingRectangles, texture), 9).m_band) {
    b.m_state = 1, b.m_frame = -Whole(delay()), b.m_ringRadius = -10, b.m_segHeight[kSpreadSpeedSlot] = speed;
    b.m_tilt = Rand(360);
    b.m_arc = Rand(360);
    b.m_segHeight[kSizeSlot] = size, b.m_segDone[kStyleSlot] = style, b.m_segDone[kLengthSlot] = length;
  }
}

void LateColumn(Fx& f) {
  if (!f.At(100)) return;
  PrimBand& b = LiftEffect(f, f.Follow().Layered(kPrimTenfoldRing, "effect\\white02.bmp", kRoseGlow), 10).m_band[0];
  b.m_state = 1, b.m_ringRadius = 8, b.m_arc = 360;
}

void FullColumn(Fx& f, int mode) {
  if (!f.Follow().At(0)) return;
  CEffectPrim& p = OverScene(f.Lasting(kPrimDarkness)).SetTextures({"effect\\fullb.tga", "effect\\white02.bmp"});
  PrimBand& b = LiftEffect(f, p, 9).m_band[0];
  b.m_state = 1, b.m_ringRadius = mode != 0 ? 140 - 10 * mode : 50, b.m_segDone[kStyleSlot] = mode != 0;
}

constexpr Script kColumnAndStreakScripts[] = {
    {334, [](Fx& f) { FullColumn(f, 0); }},
    {335, [](Fx& f) { PoisonColumn(f, 0); }},
    {340, LateColumn},
    {475, [](Fx& f) { FullColumn(f, 1); }},
    {476, [](Fx& f) { FullColumn(f, 2); }},
    {477, [](Fx& f) { FullColumn(f, 3); }},
    {478, [](Fx& f) { FullColumn(f, 4); }},
    {479, [](Fx& f) { FullColumn(f, 5); }},
    {480, [](Fx& f) { FullColumn(f, 6); }},
    {481, [](Fx& f) { FullColumn(f, 7); }},
    {482, [](Fx& f) { FullColumn(f, 8); }},
    {483, [](Fx& f) { FullColumn(f, 9); }},
    {484, [](Fx& f) { FullColumn(f, 10); }},
    {673, [](Fx& f) { PoisonColumn(f, 2); }},
};

}  // namespace

void LightColumns(Fx& f, int mode) {
  if (!f.At(0)) return;
  CEffectPrim& p = f.Follow().Layered(kPrimDriftingSquares, mode == 4 ? "effect\\white03.bmp" : "effect\\white01.bmp");
  for (PrimBand& b : LiftEffect(f, p, 9).m_band) {
    if (mode == 0) {
      b.m_frame = -70 - Rand(30);
      SetColumnBand(f, b, 0, 1.5f, 3.5f);
    }
    if (mode == 2) {
      b.m_frame = -2 * Rand(26);
      SetColumnBand(f, b, 2, 1.5f, 2.5f);
    }
    if (mode == 3) {
      b.m_frame = -70 - Rand(30);
      SetColumnBand(f, b, 3 + Rand(3), 1.5f, 4);
    }
    if (mode == 4) {
      b.m_frame = -30 - Rand(20);
      SetColumnBand(f, b, 3 + Rand(3), 1.5f, 3);
    }
  }
}

void CoinColumn(Fx& f, const char* texture) { ColumnOfPictures(f, texture, 1, 1.5f, 3.5f); }

void RisingPicture(Fx& f, const char* texture, float size, int mode) {
  ColumnOfPictures(f, texture, mode == 1 ? 6 : mode == 7 ? 7 : 2, 1, size);
}

void LensSpecks(Fx& f, const char* texture, int mode) {
  if (f.Follow().At(0)) SetLensSpecks(f, texture, {25, 10}, 3, 0.7f, mode, 24);
}

void ShortLensSpecks(Fx& f, const char* texture, int mode) {
  if (f.At(0)) SetLensSpecks(f.Follow(), texture, {10, 20}, 2, 1, mode, 16);
}

void ShockwaveBands(Fx& f, int angle) {
  if (!f.Follow().At(0)) return;
  for (int k = 0; PrimBand & b : LiftEffect(f, f.Layered(kPrimFacingRays, "effect\\shockwave_c.bmp"), 9).m_band) {
    b.m_state = 1, b.m_ringRadius = 100, b.m_tilt = angle + 90 * k++;
  }
}

void LaunchSlash(Fx& f, int side) {
  if (!f.Follow().At(40)) return;
  CEffectPrim& p = OverScene(f.Lasting(kPrimFlatStrips)).SetTexture("effect\\slash01.tga");
  const int direction = f.GoalHeading() % 360;
  for (int k = 0; PrimBand & b : LiftEffect(f, p, 9).m_band) {
    b.m_state = 1, b.m_ringRadius = 100, b.m_radius = 1, b.m_tilt = direction;
    b.m_segHeight[kAsideSlot] = (side != 0 ? 1 : -1) * (15 + 2.5f * k++);
  }
}

CEffectPrim& SetSpeedLines(Fx& f, CEffectPrim& p, int mode, const SpeedLines& lines) {
  const int direction = f.GoalHeading();
  for (PrimBand& b : p.m_band) {
    b.m_state = 1, b.m_ringRadius = 100, b.m_tilt = direction;
    b.m_segHeight[kAsideSlot] = (mode % 10 == 0 ? -1 : 1) * (15 + Rand(11));
    b.m_segHeight[kWaySlot] = Rand(200);
    b.m_radius = lines.width();
    b.m_segHeight[kLineLengthSlot] = lines.length();
    b.m_segDone[kStyleSlot] = Whole(lines.style());
    b.m_segHeight[kLineSpeedSlot] = lines.speed();
  }
  return p;
}

// The mode's tens choose the look.
void LineStreaks(Fx& f, int mode) {
  constexpr SpeedLines kStreaks[] = {
      {{4, 3, 10}, {31, 20}, {3, 0}, {21, 15, 10}},
      {{6, 5, 10}, {31, 40}, {3, 10}, {11, 10, 10}},
      {{4, 4, 10}, {31, 30}, {3, 20}, {21, 15, 10}},
  };
  if (!f.Follow().At(0)) return;
  CEffectPrim& p =
      OverScene(f.Lasting(kPrimSpeedLines)).SetTexture(mode >= 10 ? "effect\\line3y.tga" : "effect\\line3.tga");
  SetSpeedLines(f, p, mode, kStreaks[std::min(mode / 10, 2)]);
}

void PoisonColumn(Fx& f, int mode) {
  if (!f.Persist().Follow().At(0)) return;
  CEffectPrim& p =
      OverScene(f.Lasting(kPrimVeil)).SetTexture(mode == 0 ? "effect\\poison_f.bmp" : "effect\\white02.bmp");
  PrimBand& b = LiftEffect(f, p, 9).m_band[0];
  b.m_state = 1, b.m_ringRadius = 30, b.m_segDone[kVeilStyleSlot] = mode;
}

Scripts GetColumnAndStreakScripts() { return kColumnAndStreakScripts; }

}  // namespace fx
