// Flat pictures that rise from their owner, whirl round him or fly out and come back.
#include <string>

#include "data/context/client_items.h"
#include "data/skills/skill_info.h"
#include "effects/scripts/routines.h"

namespace fx {
namespace {

// The first band is the picture; the others, unseen at first, trail it.
PrimBand& PictureWithEchoes(Fx& f, int kind, const char* texture) {
  return TurnBandsOn(f.Layered(kind, texture)).m_band[0];
}

void ThrownBoomerang(Fx& f, const char* texture) {
  if (!f.Follow().At(0)) return;
  f.Wave("effect\\cru_shield boomerang.wav");
  const Vec3 way = f.effect.m_launchArg - f.effect.m_pos;
  PrimBand& b = PictureWithEchoes(f, kPrimReturningHead, texture);
  f.effect.m_curPrim->m_offset = f.effect.m_launchArg;
  b.m_radius = CalcSqrt(way.x * way.x + way.z * way.z), b.m_ringRadius = 7, b.m_alpha = 255;
  b.m_point[0] = f.effect.m_pos - Vec3{0, 8, 0};
  b.m_segHeight[kSpeedSlot] = 2, b.m_segHeight[kRiseSlot] = Ratio(b.m_segHeight[kSpeedSlot], b.m_radius) * way.y;
}

void CirclingShields(Fx& f) {
  if (f.Follow().At(0)) f.Wave("effect\\cru_shield boomerang.wav");
  if (!f.At({0, 3, 6, 9, 12})) return;
  PrimBand& b = PictureWithEchoes(f, kPrimRunningHead, "effect\\shield_boomerang.bmp");
  b.m_ringRadius = 5, b.m_alpha = 25, b.m_startAngle = Rand(360), b.m_segHeight[kSpeedSlot] = 2.5f;
  const float away = b.m_segHeight[kSpeedSlot] * 15;
  b.m_point[0] = f.effect.m_pos - Vec3{away * Cos(b.m_startAngle), 8, away * Sin(b.m_startAngle)};
}

void SpellSoulWord(Fx& f, std::initializer_list<std::string_view> letters, int start, int place) {
  FillBands(f.Layered(kPrimLayeredSquares, *letters.begin()).SetTextures(letters), 4, [&](PrimBand& b, int i) {
    b.m_frame = start + 20 * i, b.m_ringRadius = 5, b.m_segHeight[kAsideSlot] = place - 6 * i;
    b.m_segDone[kPictureSlot] = i, b.m_segDone[kModeSlot] = kLetterSign;
  });
}

PrimBand& WhirlingSquares(Fx& f, StormColor color, int count, float height) {
  PrimBand& b = OnlyBand(f.Layered(kPrimSquareStack, "effect\\storm2.tga"));
  b.m_startAngle = Rand(360), b.m_segHeight[kGapSlot] = 5, b.m_segDone[kModeSlot] = color;
  b.m_segDone[kCountSlot] = count, b.m_segHeight[kLiftSlot] = height;
  return b;
}

constexpr Script kFlatPictureScripts[] = {
    {249, [](Fx& f) { ThrownBoomerang(f, "effect\\shield_boomerang.bmp"); }},
    {494, [](Fx& f) { ThrownBoomerang(f, "effect\\토마.bmp"); }},
    {520, CirclingShields},
    {774, [](Fx& f) { ThrownBoomerang(f, "유저인터페이스\\item\\배틀액스.bmp"); }},
};

}  // namespace

// After frame 0 it is the small picture of a skill: any of two runs of them, or in mode 2 always the same.
void PictureFromOwner(Fx& f, const char* texture, int frame, int mode) {
  if (!f.Follow().At(frame)) return;
  const bool isSmall = frame > 0;
  std::string file = texture;
  if (mode == 2 || isSmall) {
    const int skill = mode == 2 ? 2285 : Rand(2) == 0 ? Rand(12) + 9 : Rand(13) + 80;
    file = ClientItems::GetItemBitmapPath(GetSkillIdName(skill));
  }
  PrimBand& b = OnlyBand(f.Layered(kPrimLayeredSquares, file));
  b.m_ringRadius = isSmall ? 5 : 18, b.m_segHeight[kAsideSlot] = isSmall ? 1 : 0,
  b.m_segDone[kModeSlot] = isSmall ? kSmallPictureSign : kPictureSign;
}

void FrozenDisc(Fx& f, const char* texture) {
  if (!f.Follow().At(0)) return;
  PrimBand& b = OnlyBand(f.Layered(kPrimNestedSquares, texture));
  b.m_ringRadius = 24, b.m_segDone[kModeSlot] = kWideNest;
}

void SoulLetters(Fx& f) {
  if (f.Follow().At(1)) {
    SpellSoulWord(f, {"effect\\soul_l.tga", "effect\\soul_u.tga", "effect\\soul_o.tga", "effect\\soul_s.tga"}, -60, -4);
  }
  if (f.At(21)) {
    SpellSoulWord(f, {"effect\\soul_k.tga", "effect\\soul_n.tga", "effect\\soul_i.tga", "effect\\soul_l.tga"}, -120,
                  22);
  }
}

void Whirlwind(Fx& f, StormColor color) {
  if (!f.Follow().At(0)) return;
  PrimBand& b = WhirlingSquares(f, color, 10, 50);
  b.m_radius = 40, b.m_ringRadius = 2;
}

void WhirlingColumn(Fx& f) {
  if (!f.Follow().At(0)) return;
  PrimBand& b = WhirlingSquares(f, kBrightBlueStorm, 14, 70);
  b.m_radius = 14, b.m_segDone[kStaySlot] = kLongStorm;
}

// 0 is a sign, 1 to 3 are potions, 4 is a weapon.
void PictureAboveOwner(Fx& f, const char* texture, int variant) {
  if (!f.Follow().At(0)) return;
  const bool isPotion = IsAnyOf(variant, {1, 2, 3});
  PrimBand& b = PictureWithEchoes(f, kPrimStrikingHead, texture);
  b.m_ringRadius = isPotion ? 8 : variant == 4 ? 14 : 12;
  b.m_point[2].y = isPotion ? -80 : variant == 4 ? -115 - Rand(56) : -115;
  b.m_segHeight[kSpeedSlot] = 3, b.m_arc = Rand(360), b.m_segDone[kLookSlot] = isPotion ? kTintedLook : 7,
  b.m_segDone[kModeSlot] = variant;
  if (isPotion) b.m_segDone[kTintSlot] = std::array{1, 3, 4}[variant - 1];
}

Scripts GetFlatPictureScripts() { return kFlatPictureScripts; }

}  // namespace fx
