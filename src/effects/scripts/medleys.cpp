// Effects that are put together from the routines of other sources.
#include <string>

#include "effects/scripts/routines.h"

namespace fx {
namespace {

constexpr const char *kExplosion = "effect\\explosive_1_128.bmp", *kBlueRing = "effect\\ring_blue.tga",
                     *kNoteA = "effect\\melody_a.bmp", *kNoteB = "effect\\melody_b.bmp";

void ItemsFlyingApart(Fx& f, FlightStyle style, std::initializer_list<std::string_view> names) {
  static std::string path;  // keeps its storage from frame to frame
  for (const std::string_view name : names) {
    path.assign("유저인터페이스\\item\\").append(name).append(".bmp");
    PicturesFlyingApart(f, path.c_str(), style, 1, name == "상자" ? 4 : 5);
  }
}

void HeartOfRings(Fx& f) {
  constexpr Vec2 kOutline[] = {{0, 9.99f},        {-3.51f, 11.88f}, {-7.83f, 12.96f},  {-12.42f, 11.34f},
                               {-15.12f, 7.02f},  {-15.39f, 1.62f}, {-13.77f, -3.24f}, {-10.8f, -7.02f},
                               {-6.75f, -10.26f}, {-2.7f, -12.69f}, {0, -16.2f},       {2.97f, -12.69f},
                               {7.02f, -10.26f},  {11.07f, -7.02f}, {14.04f, -3.24f},  {15.66f, 1.62f},
                               {15.39f, 7.02f},   {12.69f, 11.34f}, {8.1f, 12.96f},    {3.78f, 11.88f}};
  if (!f.At(0)) return;
  for (const auto [x, z] : kOutline) GroundRingPair(f, "effect\\ring_red.tga", x, z);
}

void SparklingAnimation(Fx& f) {
  ManyColoredSparks(f);
  f.Str();
}

void RipplingMark(Fx& f, const char* texture, const Paint& ripples) {
  SpinningMark(f, texture);
  RippleRing(f, ripples);
}

// clang-format off
constexpr Script kMedleyScripts[] = {
    {343, HeartOfRings},
    {460, [](Fx& f) { StormWithClouds(f, kWhiteStorm); }},
    {kEffectLightBlueStorm, [](Fx& f) { StormWithClouds(f, kLightBlueStorm); }},
    {464, [](Fx& f) { StormWithClouds(f, kBrightRedStorm); }},
    {465, [](Fx& f) { StormWithClouds(f, kGreenStorm); }},
    {kEffectShieldsAndSwords, [](Fx& f) { ShieldsAndSwords(f, kRedPictures); }},
    {kEffectSoulLetters, [](Fx& f) { FlybySpeck(f); SoulLetters(f); }},
    {563, [](Fx& f) { if (f.frame < 100 && f.Every(5)) f.Shake(); }},
    {618, [](Fx& f) { ScatteredPetals(f); RaysFlyingApart(f, 2, kSlowYellowRays); }},
    {kEffectGunsFlyingApart, [](Fx& f) { ItemsFlyingApart(f, kRedPictures, {"골드룩스", "더개리슨", "더블샷건", "더스크"}); }},
    {650, [](Fx& f) { MagicCircle(f, 30); PulsingGlow(f, "effect\\pikapika2.bmp", kWhiteGlow, 46, 25); FlatRingStack(f, kBlueRing); }},
    {651, [](Fx& f) { MagicCircle(f, 40); SparkleColumn(f, kWhiteGlow, 130); }},
    {695, [](Fx& f) { GreenMagicCircle(f); SparkleColumn(f, {{155, 255, 155}}, 150); }},
    {703, [](Fx& f) { Spotlight(f); SpeckSwarm(f, {kFallingSwarm}); }},
    {711, [](Fx& f) { MagentaVeil(f); Times(2, SpeckSwarm, f, {kRainingSwarm, kMurkyGreenGlow}); }},
    {718, [](Fx& f) { TurningRings(f, "effect\\ring_white.tga"); Times(3, WhitePillars, f); }},
    {722, [](Fx& f) { RisingFlash(f, {.color = {250, 210, 140}}); f.Str(); }},
    {724, [](Fx& f) { RisingFlash(f, {.color = {140, 255, 140}}); }},
    {kEffectFrozenDisc, [](Fx& f) { FrozenDisc(f); GroundSnowFlakes(f); }},
    {753, [](Fx& f) { BluePuffs(f); Whirlwind(f, kFaintStorm); }},
    {770, [](Fx& f) { ItemsFlyingApart(f, kRedPictures, {"루드라의활", "아트로스의흉기", "모닝스타", "바스타드소드", "글레이브", "블레이드휩", "드래곤슬레이어", "배틀액스"}); }},
    {771, {}}, {776, {}},  // only their sounds
    {796, [](Fx& f) { WhirlingColumn(f); WhiteFlash(f); }},
    {813, SparklingAnimation}, {814, SparklingAnimation}, {815, SparklingAnimation},
    {816, SparklingAnimation}, {817, SparklingAnimation}, {818, SparklingAnimation},
    {kEffectJewelleryFlyingApart,
     [](Fx& f) { ItemsFlyingApart(f, kRedPicturesInFront, {"갈색반지", "금반지", "금방울", "꽃반지", "낡은펜던트", "눈구슬반지", "상자", "수제초콜렛"}); }},
    {822, [](Fx& f) { RipplingMark(f, "effect\\twirl.bmp", kBlueGlow); }},
    {825, [](Fx& f) { ShaftsFromSky(f, {0.5f, 30, kBlueColumnsStay}); RipplingMark(f, "effect\\구체15.bmp", kBlueGlow); }},
    {828, [](Fx& f) { RipplingMark(f, "effect\\bbbb.bmp", kRedGlow); }},
    {869, [](Fx& f) { for (const char* note : {kNoteA, kNoteB, kNoteA, kNoteB}) PicturesFlyingApart(f, note, kRedPicturesInFront, 1, 6); }},
    {kEffectPulsingBlueCircles, [](Fx& f) { PulsingGlow(f.Persist(), "effect\\emp shock.tga", {{105, 105, 255}}, 15, 200); PulsingGlow(f, "effect\\cir0002.bmp", {{35, 35, 255}}, 24, 200); }},
    {883, [](Fx& f) { RisingTree(f); GuardedPortal(f, kLowPortal); }},
    {kEffectBlueExplosion,
     [](Fx& f) { FlashOnGround(f, kExplosion, {.paint = {{5, 5, 255}, kAdd, true}, .flags = kSquareFlaresUp}); }},
    {905, [](Fx& f) { FlashOnGround(f, kExplosion, {.paint = {{155, 5, 5}, kAdd, true}}); }},
};
// clang-format on

}  // namespace

void StormWithClouds(Fx& f, StormColor color) {
  Whirlwind(f, color);
  StormClouds(f);
}

void ShieldsAndSwords(Fx& f, FlightStyle style) {
  for (int i = 0; i < 4; ++i) {
    PicturesFlyingApart(f, "effect\\shield.bmp", style, 1, 5);
    PicturesFlyingApart(f, "effect\\sword.bmp", style, 1, 9);
  }
}

Scripts GetMedleyScripts() { return kMedleyScripts; }

}  // namespace fx
