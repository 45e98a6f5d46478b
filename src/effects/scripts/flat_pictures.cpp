// Flat pictures that rise from their owner, whirl round him or fly out and come back.
#include <string>

#include "data/context/client_items.h"
#include "data/skills/skill_info.h"
#include "effects/scripts/routines.h"

namespace fx {
namespace {

constexpr const char* kGroundExplosion = "effect\\explosive_1_128.bmp";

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

PrimBand& PictureOnOwner(Fx& f, std::string_view file, SignStyle style, float size) {
  PrimBand& b = OnlyBand(f.Layered(kPrimLayeredSquares, file));
  b.m_ringRadius = size, b.m_segDone[kModeSlot] = style;
  return b;
}

void LargePicture(Fx& f, const char* texture) {
  if (f.Follow().At(0)) PictureOnOwner(f, texture, kPictureSign, 18);
}

constexpr int kAnySkill = 0;

// One after the other.
void SkillIcons(Fx& f, int count, int skill) {
  if (f.Follow().frame % 30 != 1 || f.frame / 30 >= count) return;
  if (skill == kAnySkill) skill = Rand(2) == 0 ? Rand(12) + 9 : Rand(13) + 80;
  const std::string file = ClientItems::GetItemBitmapPath(GetSkillIdName(skill));
  PictureOnOwner(f, file, kSmallPictureSign, 5).m_segHeight[kAsideSlot] = 1;
}

PrimBand& FallingPicture(Fx& f, const char* texture, StrikeStyle style, float size, float y) {
  PrimBand& b = PictureWithEchoes(f, kPrimStrikingHead, texture);
  b.m_ringRadius = size, b.m_point[2].y = y, b.m_segHeight[kSpeedSlot] = 3, b.m_arc = Rand(360);
  b.m_segDone[kLookSlot] = kLookWhiteLight, b.m_segDone[kModeSlot] = style;
  return b;
}

void FallingSign(Fx& f, const char* texture) {
  if (f.Follow().At(0)) FallingPicture(f, texture, kSignStrikes, 12, -115);
  FlashOnGround(f, kGroundExplosion, {.delay = 28});
}

void FallingWeapons(Fx& f) {
  constexpr const char* kWeapons[] = {"유저인터페이스\\item\\스피어.bmp", "유저인터페이스\\item\\파이크.bmp",
                                      "유저인터페이스\\item\\궁그닐.bmp"};
  for (const char* texture : kWeapons) {
    if (f.Follow().At(0)) FallingPicture(f, texture, kWeaponStrikes, 14, -115 - Rand(56));
  }
  FlashOnGround(f, kGroundExplosion, {.delay = 28});
}

void FallingPotion(Fx& f, const char* texture, PotionTint tint, const Paint& flash, std::uint32_t flags = 0) {
  if (f.Follow().At(0)) {
    PrimBand& b = FallingPicture(f, texture, kPotionPours, 8, -80);
    b.m_segDone[kLookSlot] = kLookPotion, b.m_segDone[kTintSlot] = tint;
  }
  FlashOnGround(f, "effect\\bbbb.bmp", {.delay = 16, .paint = flash, .flags = flags});
}

// clang-format off
constexpr Script kFlatPictureScripts[] = {
    {249, [](Fx& f) { ThrownBoomerang(f, "effect\\shield_boomerang.bmp"); }},
    {365, [](Fx& f) { FallingSign(f, "effect\\cross_old.bmp"); }},
    {kEffectFirstLetter, [](Fx& f) { LargePicture(f, "effect\\hanmoon1.tga"); }},
    {468, [](Fx& f) { LargePicture(f, "effect\\hanmoon2.tga"); }},
    {469, [](Fx& f) { LargePicture(f, "effect\\hanmoon3.tga"); }},
    {470, [](Fx& f) { LargePicture(f, "effect\\hanmoon4.tga"); }},
    {471, [](Fx& f) { LargePicture(f, "effect\\hanmoon7.tga"); }},
    {472, [](Fx& f) { LargePicture(f, "effect\\hanmoon5.tga"); }},
    {473, [](Fx& f) { LargePicture(f, "effect\\hanmoon6.tga"); }},
    {494, [](Fx& f) { ThrownBoomerang(f, "effect\\토마.bmp"); }},
    {kEffectFallingRedPotion,
     [](Fx& f) { FallingPotion(f, "유저인터페이스\\레드슬림포션.bmp", kRedPotion, {{255, 0, 0}}, kSquareIsDouble); }},
    {kEffectFallingYellowPotion,
     [](Fx& f) { FallingPotion(f, "유저인터페이스\\옐로우슬림포션.bmp", kYellowPotion, {{255, 255, 0}}); }},
    {kEffectFallingWhitePotion, [](Fx& f) { FallingPotion(f, "유저인터페이스\\화이트슬림포션.bmp", kWhitePotion, kWhiteGlow); }},
    {520, CirclingShields},
    {774, [](Fx& f) { ThrownBoomerang(f, "유저인터페이스\\item\\배틀액스.bmp"); }},
    {kEffectSkillIcons, [](Fx& f) { SkillIcons(f, 10, kAnySkill); }},
    {808, [](Fx& f) { SkillIcons(f, 5, 2285); }},
    {906, [](Fx& f) { FallingSign(f, "effect\\shield.bmp"); }},
    {kEffectFallingWeapons, FallingWeapons},
};
// clang-format on

}  // namespace

void FrozenDisc(Fx& f) {
  if (!f.Follow().At(0)) return;
  OnlyBand(f.Layered(kPrimNestedSquares, "effect\\freeze_a.bmp")).m_ringRadius = 24;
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

Scripts GetFlatPictureScripts() { return kFlatPictureScripts; }

}  // namespace fx
