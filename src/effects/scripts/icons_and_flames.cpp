// One picture on or above the owner: icons, cards, glows, flames and flakes.
#include "base/text.h"
#include "effects/scripts/routines.h"

namespace fx {
namespace {

constexpr const char *kMelodyA = "effect\\melody_a.bmp", *kMelodyB = "effect\\melody_b.bmp";
constexpr const char* kRedFlames = "effect\\torch_red%02d.bmp";

// It hangs over that place, so far above the effect.
PrimBand& HangPicture(Fx& f, PrimBand& b, const Vec3& place, float height) {
  b.m_state = 1, b.m_point[0].x = place.x, b.m_point[0].z = place.z, b.m_point[2].y = f.Above(height).y;
  return b;
}

PrimBand& HangAtLaunchPoint(Fx& f, CEffectPrim& p, PrimBand& b, int turn) {
  p.m_offset = f.effect.m_launchArg;
  HangPicture(f, b, p.m_offset, 12).m_point[0].y = f.Above(12).y;
  b.m_tilt = (Aim(p.m_offset, f.effect.m_pos) + turn) % 360;
  return b;
}

std::string ChooseIcon(const char* texture, int mode) {
  constexpr const char* kGems[] = {"effect\\레드젬스톤.bmp", "effect\\블루젬스톤.bmp", "effect\\옐로우젬스톤.bmp"};
  if (mode == 5) return kGems[Rand(3)];
  if (mode == 2) return Rand(2) == 1 ? kMelodyB : kMelodyA;
  if (mode == 8) return FormatToString("effect\\spell_%02d.bmp", 1 + Rand(8));
  return texture;
}

void FloatingIcon(Fx& f, const char* texture, int mode) {
  if (!f.Follow().At(0)) return;
  CEffectPrim& p = f.Layered(kPrimBobbingThing, ChooseIcon(texture, mode));
  PrimBand& b = HangPicture(f, p.m_band[0], f.effect.m_pos, 6);
  b.m_ringRadius = mode == 1 ? 5 : mode == 4 ? 15 : mode == 6 ? 8 : mode == 9 ? 1.5f : 3;
  b.m_alpha = 200, b.m_startAngle = Rand(360), b.m_arc = 45, b.m_segDone[kLookSlot] = 2;
  if (mode == 4) b.m_segHeight[kShiftSlot] = 10;
  if (mode == 2) TurnBandsOn(p);
  if (mode == 3 || mode == 7) b.m_segDone[kLookSlot] = mode;
  if (mode == 5 || mode == 6) b.m_segDone[kLookSlot] = 4;
  if (mode == 9) {
    b.m_segDone[kLookSlot] = kTintedLook;
    b.m_segDone[kTintSlot] = 6;
  }
}

void RedTorch(Fx& f) {
  if (!f.Follow().At(0)) return;
  CEffectPrim& p = f.Banded(kPrimShapeRow).SetTextureSeries(kRedFlames, 1, 13);
  PrimBand& b = HangAtLaunchPoint(f, p, p.m_band[0], 180);
  b.m_ringRadius = 12, b.m_segDone[kLookSlot] = 4, b.m_arc = 135, b.m_startAngle = Rand(360);
}

void FlickeringFlame(Fx& f, const char* pictures, int count, int mode) {
  if (!f.Follow().At(0)) return;
  const float size = f.effect.m_makerParam[0];
  PrimBand& b =
      HangPicture(f, f.Banded(kPrimFlipBook).SetTextureSeries(pictures, 1, count).m_band[0], f.effect.m_pos, 10);
  b.m_ringRadius = size > 0 ? size : 20, b.m_segDone[kLookSlot] = 4, b.m_arc = 135, b.m_alpha = mode == 0 ? 100 : 130;
  b.m_startAngle = Rand(360), b.m_segDone[kModeSlot] = mode;
}

void TarotCard(Fx& f) {
  constexpr int kFirstCard = 523;
  if (f.Follow().At(0)) PictureOverlay(f, FormatToString("effect\\Tarot%02d.tga", f.id - kFirstCard + 1).c_str(), 1);
}

void SafetyMarks(Fx& f) {
  if (!f.Follow().At(0)) return;
  for (PrimBand& b : std::span(f.Layered(kPrimRepeatingPuffs, "effect\\safeline.bmp").m_band).first(2)) {
    HangPicture(f, b, f.effect.m_pos, 0);
    b.m_frame = Rand(11);
    b.m_ringRadius = 5 + Rand(6);
    b.m_arc = 45, b.m_segDone[kLookSlot] = 2;
  }
}

constexpr Script kIconAndFlameScripts[] = {
    {278, [](Fx& f) { FloatingIcon(f, "effect\\zz.bmp", 1); }},
    {279, [](Fx& f) { FloatingIcon(f, "effect\\pocket.bmp", 3); }},
    {281, [](Fx& f) { FloatingIcon(f, "", 2); }},
    {282, [](Fx& f) { FloatingIcon(f, "effect\\twirl.bmp", 7); }},
    {283, SafetyMarks},
    {284, [](Fx& f) { FloatingIcon(f, "", 5); }},
    {286, [](Fx& f) { FloatingIcon(f, kMelodyB, 0); }},
    {288, [](Fx& f) { FloatingIcon(f, "", 8); }},
    {289, [](Fx& f) { FloatingIcon(f, "effect\\idun_apple.bmp", 6); }},
    {291, [](Fx& f) { FloatingIcon(f, kMelodyA, 0); }},
    {293, [](Fx& f) { FloatingIcon(f, "effect\\kiss.bmp", 4); }},
    {370, [](Fx& f) { FloatingIcon(f, "effect\\cross_old.bmp", 9); }},
    {523, TarotCard},
    {524, TarotCard},
    {525, TarotCard},
    {526, TarotCard},
    {527, TarotCard},
    {528, TarotCard},
    {529, TarotCard},
    {530, TarotCard},
    {531, TarotCard},
    {532, TarotCard},
    {533, TarotCard},
    {534, TarotCard},
    {535, TarotCard},
    {536, TarotCard},
    {554, [](Fx& f) { PictureOverlay(f, "effect\\freeze_a.bmp", 2); }},
    {674, [](Fx& f) { FloatingIcon(f, "effect\\curse.bmp", 6); }},
    {689, [](Fx& f) { FlickeringFlame(f, "effect\\dust%02d.bmp", 9, 0); }},
    {690, [](Fx& f) { FlickeringFlame(f, kRedFlames, 13, 1); }},
    {691, [](Fx& f) { FlickeringFlame(f, "effect\\torch_green%02d.bmp", 13, 2); }},
    {693, [](Fx& f) { PictureOverlay(f, "effect\\glow01.bmp", 14); }},
    {694, [](Fx& f) { PictureOverlay(f, "effect\\glow02.bmp", 14); }},
    {696, [](Fx& f) { FlickeringFlame(f, "effect\\torch_violet%02d.bmp", 13, 3); }},
    {701, [](Fx& f) { PictureOverlay(f, "effect\\glow11.bmp", 15); }},
    {702, [](Fx& f) { PictureOverlay(f, "effect\\glow12b .bmp", 14); }},
    {755, [](Fx& f) { PictureOverlay(f, "effect\\마법진1-3.bmp", 19); }},
    {787, RedTorch},
    {788, [](Fx& f) { PictureOverlay(f, "effect\\베놈_상태.bmp", 22); }},
    {789, [](Fx& f) { PictureOverlay(f, "effect\\빙결_상태.bmp", 22); }},
    {790, [](Fx& f) { PictureOverlay(f, "effect\\발화_상태.bmp", 22); }},
    {902, [](Fx& f) { PictureOverlay(f, "pe_fur1_01.bmp", 1); }},
    {940, [](Fx& f) { PictureOverlay(f, "effect\\얼음결정체1.tga", 22); }},
};

}  // namespace

void SnowFlake(Fx& f, int tag) {
  if (!f.Follow().At(0)) return;
  CEffectPrim& p = f.Banded(kPrimTravellingShapes)
                       .SetTextures({"effect\\E9_snow.tga", "effect\\E9_snow01.tga", "effect\\E9_snow02.tga",
                                     "effect\\E9_snow03.tga"});
  for (PrimBand& b : p.m_band) {
    b.m_ringRadius = 2.5f + 0.08f * Rand(21);
    b.m_segDone[kLookSlot] = Rand(4);
    b.m_arc = Rand(360);
    HangAtLaunchPoint(f, p, b, 160 + Rand(41));
    b.m_startAngle = Rand(360);
    b.m_segDone[kPictureSlot] = 3, b.m_segDone[kModeSlot] = tag;
    b.m_segDone[kTravelTimeSlot] = 60 - Rand(21);
  }
}

void PictureOverlay(Fx& f, const char* texture, int mode) {
  constexpr int kAnyArc = -1;
  struct Overlay {
    int mode;
    float size, mapScale;  // with a scale, the map may give the size
    float height;
    int look;
    float shape;
    int arc;
  };
  // clang-format off
  static constexpr Overlay kOverlays[] = {
      { 0,    5,    0, 10,  2, 0, 135},
      { 1,    8,    0, 30,  0, 1, 120},
      { 2,   10,    0, 10,  2, 0, 135},
      { 3,    8,    0, 30,  3, 2, 155},
      { 4,    6,    0, 30,  0, 0, 135},
      {10,   70, 0.7f,  0, 10, 0, kAnyArc},
      {11,   70, 0.7f,  0, 10, 0, kAnyArc},
      {12,  120, 1.2f,  0, 12, 0, kAnyArc},
      {13,  300,    3,  0, 12, 0, kAnyArc},
      {14,   30,    1,  0,  4, 0, kAnyArc},
      {15,   30,    1,  0, 15, 0, kAnyArc},
      {16, 9.5f, 0.9f,  0,  5, 0, kAnyArc},
      {17, 9.5f, 0.9f,  0,  5, 0, kAnyArc},
      {18,    9, 0.9f,  0,  5, 0, kAnyArc},
      {19,    8,    0, 30, 15, 0, kAnyArc},
      {21,   24,    0, 10,  4, 0, 90},
      {22,    4,    0, 30, 16, 0, 135},
  };
  // clang-format on
  if (!f.Follow().At(0)) return;
  const Overlay* row = std::ranges::find(kOverlays, mode, &Overlay::mode);
  if (row == std::end(kOverlays)) return;
  const float mapSize = row->mapScale * f.effect.m_makerParam[0];
  PrimBand& b = HangPicture(f, f.Layered(kPrimGlow, texture).m_band[0], f.effect.m_pos, row->height);
  b.m_ringRadius = (mapSize > 0 ? mapSize : row->size) * (mode == 17 ? 0.85f : 1);
  b.m_segDone[kLookSlot] = row->look, b.m_segHeight[kShapeSlot] = row->shape,
  b.m_arc = row->arc == kAnyArc ? Rand(360) : row->arc;
  b.m_startAngle = Rand(360), b.m_segDone[kModeSlot] = mode == 4 ? 1 : mode;
}

Scripts GetIconAndFlameScripts() { return kIconAndFlameScripts; }

}  // namespace fx
