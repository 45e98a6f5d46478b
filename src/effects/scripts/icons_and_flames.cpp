// One picture on or above the owner: icons, cards, glows, flames and flakes.
#include "base/text.h"
#include "effects/scripts/routines.h"

namespace fx {
namespace {

constexpr const char *kMelodyA = "effect\\melody_a.bmp", *kMelodyB = "effect\\melody_b.bmp";
constexpr const char* kRedFlames = "effect\\torch_red%02d.bmp";

// It hangs over that place, so far above the effect.
PrimBand& HangPicture(Fx& f, PrimBand& b, const Vec3& place, float height) {
  const float y = b.m_point[2].y = f.Above(height).y;
  b.m_state = 1, b.m_point[0] = {place.x, y, place.z};
  return b;
}

PrimBand& HangAtLaunchPoint(Fx& f, CEffectPrim& p, PrimBand& b, int turn) {
  p.m_offset = f.effect.m_launchArg;
  HangPicture(f, b, p.m_offset, 12);
  b.m_tilt = (Aim(p.m_offset, f.effect.m_pos) + turn) % 360;
  return b;
}

PrimBand& FloatIcon(Fx& f, std::string_view texture, float size, BillboardLook look) {
  PrimBand& b = HangPicture(f, f.Layered(kPrimBobbingThing, texture).m_band[0], f.effect.m_pos, 6);
  b.m_ringRadius = size, b.m_alpha = 200, b.m_startAngle = Rand(360), b.m_arc = 45, b.m_segDone[kLookSlot] = look;
  return b;
}

void FloatingIcon(Fx& f, const char* texture, float size = 3, BillboardLook look = kLookBlueLight) {
  if (f.Follow().At(0)) FloatIcon(f, texture, size, look);
}

void FloatingGem(Fx& f) {
  constexpr const char* kGems[] = {"effect\\레드젬스톤.bmp", "effect\\블루젬스톤.bmp", "effect\\옐로우젬스톤.bmp"};
  if (f.Follow().At(0)) FloatIcon(f, kGems[Rand(3)], 3, kLookMirrored);
}

void FloatingSpellLetter(Fx& f) {
  if (f.Follow().At(0)) FloatIcon(f, FormatToString("effect\\spell_%02d.bmp", 1 + Rand(8)), 3, kLookBlueLight);
}

void NoteWithEchoes(Fx& f) {
  if (!f.Follow().At(0)) return;
  FloatIcon(f, Rand(2) == 1 ? kMelodyB : kMelodyA, 3, kLookBlueLight);
  TurnBandsOn(*f.effect.m_curPrim);
}

void SpinningTwirl(Fx& f) {
  if (f.Follow().At(0)) FloatIcon(f, "effect\\twirl.bmp", 3, kLookWhiteLight).m_segDone[kSpinsSlot] = 1;
}

void KissAside(Fx& f) {
  if (f.Follow().At(0)) FloatIcon(f, "effect\\kiss.bmp", 15, kLookBlueLight).m_segHeight[kShiftSlot] = 4;
}

void RedTorch(Fx& f) {
  if (!f.Follow().At(0)) return;
  CEffectPrim& p = f.Banded(kPrimShapeRow).SetTextureSeries(kRedFlames, 1, 13);
  PrimBand& b = HangAtLaunchPoint(f, p, p.m_band[0], 180);
  b.m_ringRadius = 12, b.m_arc = 135, b.m_startAngle = Rand(360);
}

void FlickeringFlame(Fx& f, const char* pictures, int count, int alpha = 130, int ticksAPicture = 6) {
  if (!f.Follow().At(0)) return;
  const float size = f.effect.m_makerParam[0];
  PrimBand& b =
      HangPicture(f, f.Banded(kPrimFlipBook).SetTextureSeries(pictures, 1, count).m_band[0], f.effect.m_pos, 10);
  b.m_ringRadius = size > 0 ? size : 20, b.m_segDone[kLookSlot] = kLookWhiteLight, b.m_arc = 135, b.m_alpha = alpha;
  b.m_startAngle = Rand(360), b.m_segDone[kPictureTimeSlot] = ticksAPicture;
}

PrimBand& ShowGlow(Fx& f, std::string_view texture, float size, float height, BillboardLook look, int arc,
                   GlowFade fade = kGlowStays) {
  PrimBand& b = HangPicture(f, f.Layered(kPrimGlow, texture).m_band[0], f.effect.m_pos, height);
  b.m_ringRadius = size, b.m_arc = arc, b.m_segDone[kLookSlot] = look, b.m_segDone[kModeSlot] = fade;
  b.m_startAngle = Rand(360);
  return b;
}

PrimBand& ShowPassingPicture(Fx& f, std::string_view texture, float size, BillboardShape shape) {
  constexpr int kUprightArcs[] = {135, 120, 155};
  PrimBand& b = ShowGlow(f, texture, size, 30, kLookPlain, kUprightArcs[shape], kGlowPasses);
  b.m_segHeight[kShapeSlot] = shape;
  return b;
}

void PassingPicture(Fx& f, const char* texture, float size, BillboardShape shape) {
  if (f.Follow().At(0)) ShowPassingPicture(f, texture, size, shape);
}

void TarotCard(Fx& f) {
  constexpr int kFirstCard = 523;
  if (f.Follow().At(0))
    ShowPassingPicture(f, FormatToString("effect\\Tarot%02d.tga", f.id - kFirstCard + 1), 8, kTallShape);
}

void PassingBanner(Fx& f, const char* texture) {
  if (!f.Follow().At(0)) return;
  PrimBand& b = ShowPassingPicture(f, texture, 8, kWideShape);
  b.m_segHeight[kShiftSlot] = 3.1f, b.m_segHeight[kDropSlot] = 6;
}

void StatusPicture(Fx& f, const char* texture) {
  if (f.Follow().At(0)) ShowGlow(f, texture, 4, 30, kLookMirrored, 135, kGlowComes);
}

void FrostFlash(Fx& f) {
  if (f.Follow().At(0)) ShowGlow(f, "effect\\freeze_a.bmp", 10, 10, kLookBlueLight, 135, kGlowFlashesUp);
}

void ShimmeringFlash(Fx& f) {
  if (f.Follow().At(0)) ShowGlow(f, "effect\\thunder_center.bmp", 5, 10, kLookBlueLight, 135, kGlowDawns);
  Times(80, RandomShimmer, f, "effect\\white02.bmp");
}

void TurningSign(Fx& f) {
  if (!f.Follow().At(0)) return;
  PrimBand& b = ShowGlow(f, "effect\\마법진1-3.bmp", 8, 30, kLookTealLight, Rand(360));
  b.m_alpha = 250, b.m_segHeight[kTurnSlot] = 1;
}

struct MapGlow {
  float size, mapScale;  // the map may give the size
  BillboardLook look;
  int alpha, turn = 0;
};

PrimBand& ShowMapGlow(Fx& f, const char* texture, const MapGlow& glow) {
  const float mapSize = glow.mapScale * f.effect.m_makerParam[0];
  PrimBand& b = ShowGlow(f, texture, mapSize > 0 ? mapSize : glow.size, 0, glow.look, Rand(360));
  b.m_alpha = glow.alpha, b.m_segHeight[kTurnSlot] = glow.turn;
  return b;
}

void FaintGlow(Fx& f, const char* texture) {
  if (f.Follow().At(0)) ShowMapGlow(f, texture, {30, 1, kLookWhiteLight, 50, 1});
}

void TealGlow(Fx& f) {
  if (f.Follow().At(0)) ShowMapGlow(f, "effect\\glow11.bmp", {30, 1, kLookTealLight, 250, 1});
}

void NestedGlows(Fx& f, std::array<const char*, 4> textures) {
  constexpr MapGlow kGlows[] = {{120, 1.2f, kLookDimLight, 150, -1},
                                {300, 3, kLookDimLight, 250, 1},
                                {70, 0.7f, kLookGreyLight, 150, -1},
                                {70, 0.7f, kLookGreyLight, 150, 1}};
  for (int i = 0; i < 4 && f.Follow().At(0); ++i) ShowMapGlow(f, textures[i], kGlows[i]);
}

void GlowInSwarm(Fx& f, const char* texture, const Swarm& swarm) {
  constexpr MapGlow kTurning{9.5f, 0.9f, kLookGreenLight, 100, -1};
  if (f.Follow().At(0)) {
    ShowMapGlow(f, "effect\\b.bmp", {9, 0.9f, kLookGreenLight, 100});
    ShowMapGlow(f, texture, kTurning);
    ShowMapGlow(f, texture, kTurning).m_ringRadius *= 0.85f;
  }
  SpeckSwarm(f, swarm);
}

void SafetyMarks(Fx& f) {
  if (!f.Follow().At(0)) return;
  for (PrimBand& b : std::span(f.Layered(kPrimRepeatingPuffs, "effect\\safeline.bmp").m_band).first(2)) {
    HangPicture(f, b, f.effect.m_pos, 0);
    b.m_frame = Rand(11);
    b.m_ringRadius = 5 + Rand(6);
    b.m_arc = 45, b.m_segDone[kLookSlot] = kLookBlueLight;
  }
}

// clang-format off
constexpr Script kIconAndFlameScripts[] = {
    {278, [](Fx& f) { FloatingIcon(f, "effect\\zz.bmp", 5); }},
    {279, [](Fx& f) { FloatingIcon(f, "effect\\pocket.bmp", 3, kLookOchreLight); }},
    {281, NoteWithEchoes},
    {282, SpinningTwirl},
    {283, SafetyMarks},
    {284, FloatingGem},
    {286, [](Fx& f) { FloatingIcon(f, kMelodyB); }},
    {288, FloatingSpellLetter},
    {289, [](Fx& f) { FloatingIcon(f, "effect\\idun_apple.bmp", 8, kLookMirrored); }},
    {291, [](Fx& f) { FloatingIcon(f, kMelodyA); }},
    {293, KissAside},
    {348, ShimmeringFlash},
    {370, [](Fx& f) { FloatingIcon(f, "effect\\cross_old.bmp", 1.5f, kLookWhiteLight); }},
    {381, ShimmeringFlash},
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
    {554, FrostFlash},
    {610, [](Fx& f) { PassingBanner(f, "effect\\success.bmp"); }},
    {611, [](Fx& f) { PassingBanner(f, "effect\\failed.bmp"); }},
    {674, [](Fx& f) { FloatingIcon(f, "effect\\curse.bmp", 8, kLookMirrored); }},
    {676, [](Fx& f) { PassingPicture(f, "effect\\blast_mine##clock.bmp", 6, kSquareShape); }},
    {681, [](Fx& f) { NestedGlows(f, {"effect\\구체2.bmp", "effect\\구체3.bmp", "effect\\구체4.bmp", "effect\\구체5.bmp"}); }},
    {689, [](Fx& f) { FlickeringFlame(f, "effect\\dust%02d.bmp", 9, 100, 8); }},
    {690, [](Fx& f) { FlickeringFlame(f, kRedFlames, 13); }},
    {691, [](Fx& f) { FlickeringFlame(f, "effect\\torch_green%02d.bmp", 13); }},
    {693, [](Fx& f) { FaintGlow(f, "effect\\glow01.bmp"); }},
    {694, [](Fx& f) { FaintGlow(f, "effect\\glow02.bmp"); }},
    {696, [](Fx& f) { FlickeringFlame(f, "effect\\torch_violet%02d.bmp", 13); }},
    {700, [](Fx& f) { NestedGlows(f, {"effect\\구체12.bmp", "effect\\구체3.bmp", "effect\\구체14.bmp", "effect\\구체15.bmp"}); }},
    {701, TealGlow},
    {702, [](Fx& f) { FaintGlow(f, "effect\\glow12b .bmp"); }},
    {710, [](Fx& f) { GlowInSwarm(f, "effect\\glow02.bmp", {kHoveringSwarm, kMurkyGreenGlow}); }},
    {712, [](Fx& f) { GlowInSwarm(f, "effect\\glow03.bmp", {.style = kHoveringSwarm, .paint = {{250, 70, 100}}, .size = 0.8f, .bands = 2}); }},
    {kEffectTurningSign, TurningSign},
    {kEffectRedTorch, RedTorch},
    {kEffectSignOfPoison, [](Fx& f) { StatusPicture(f, "effect\\베놈_상태.bmp"); }},
    {kEffectSignOfFrost, [](Fx& f) { StatusPicture(f, "effect\\빙결_상태.bmp"); }},
    {kEffectSignOfFire, [](Fx& f) { StatusPicture(f, "effect\\발화_상태.bmp"); }},
    {902, [](Fx& f) { PassingPicture(f, "pe_fur1_01.bmp", 8, kTallShape); }},
    {kEffectIceCrystal, [](Fx& f) { StatusPicture(f, "effect\\얼음결정체1.tga"); }},
};
// clang-format on

}  // namespace

void SnowFlake(Fx& f) {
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
    b.m_segDone[kPictureSlot] = 3;
    b.m_segDone[kTravelTimeSlot] = 60 - Rand(21);
  }
}

void TargetMark(Fx& f) {
  if (f.Follow().At(0)) ShowGlow(f, "effect\\target3.bmp", 24, 10, kLookWhiteLight, 90).m_alpha = 250;
}

Scripts GetIconAndFlameScripts() { return kIconAndFlameScripts; }

}  // namespace fx
