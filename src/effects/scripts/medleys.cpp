// Effects that are put together from the routines of other sources.
#include <string>

#include "effects/scripts/routines.h"
#include "res/wave.h"

namespace fx {
namespace {

constexpr const char *kSoftCenter = "effect\\alpha_center.tga", *kSoftFade = "effect\\alpha_down.tga",
                     *kWhiteLight = "effect\\whitelight.tga", *kWhiteDot = "effect\\white02.bmp",
                     *kGust = "effect\\270바람.tga", *kExplosion = "effect\\explosive_1_128.bmp",
                     *kBlueRing = "effect\\ring_blue.tga", *kRedRing = "effect\\ring_red.tga",
                     *kNoteA = "effect\\melody_a.bmp", *kNoteB = "effect\\melody_b.bmp";

struct Picture {
  const char* texture;
  int mode;
};

void Overlays(Fx& f, std::initializer_list<Picture> pictures) {
  for (const auto [texture, mode] : pictures) PictureOverlay(f, texture, mode);
}

void ItemsFlyingApart(Fx& f, FlightStyle style, std::initializer_list<std::string_view> names) {
  static std::string path;  // keeps its storage from frame to frame
  for (const std::string_view name : names) {
    path.assign("유저인터페이스\\item\\").append(name).append(".bmp");
    PicturesFlyingApart(f, path.c_str(), style, 1, name == "상자" ? 4 : 5);
  }
}

void IvyFan(Fx& f, const char* texture, int variant) {
  for (int i = 0; i <= 36; i += 9) Ivy(f, texture, i, variant);
}

void SmallIvyFan(Fx& f) {
  for (int i = 0; i <= 36; i += 9) SmallIvy(f, "effect\\fire_ivy.bmp", i);
}

void HeartOfRings(Fx& f) {
  constexpr Vec2 kOutline[] = {{0, 9.99f},        {-3.51f, 11.88f}, {-7.83f, 12.96f},  {-12.42f, 11.34f},
                               {-15.12f, 7.02f},  {-15.39f, 1.62f}, {-13.77f, -3.24f}, {-10.8f, -7.02f},
                               {-6.75f, -10.26f}, {-2.7f, -12.69f}, {0, -16.2f},       {2.97f, -12.69f},
                               {7.02f, -10.26f},  {11.07f, -7.02f}, {14.04f, -3.24f},  {15.66f, 1.62f},
                               {15.39f, 7.02f},   {12.69f, 11.34f}, {8.1f, 12.96f},    {3.78f, 11.88f}};
  if (!f.At(0)) return;
  for (const auto [x, z] : kOutline) GroundRingPair(f, kRedRing, x, z);
}

void ShimmeringFlash(Fx& f) {
  PictureOverlay(f, "effect\\thunder_center.bmp", 0);
  Times(80, RandomShimmer, f, kWhiteDot);
}

void FallingPotion(Fx& f, const char* texture, int variant, const Paint& paint, std::uint32_t flags = 0) {
  PictureAboveOwner(f, texture, variant);
  FlashOnGround(f, "effect\\bbbb.bmp", {.delay = 16, .paint = paint, .flags = flags});
}

void PicturesAndExplosion(Fx& f, int variant, std::initializer_list<const char*> textures) {
  for (const char* texture : textures) PictureAboveOwner(f, texture, variant);
  FlashOnGround(f, kExplosion, {.delay = 28});
}

// The sound sinks as the blades go on.
void WhirlingBlades(Fx& f, const char* texture, int firstMode) {
  if (f.At({5, 20, 35, 50, 65})) {
    f.Follow();
    PlayWave("effect\\T_날라차기.wav", 0, f.frame <= 50 ? 5 - f.frame : -50, 0);
  }
  WindBlade(f, texture, firstMode);
  WindBlade(f, texture, firstMode + 1);
}

void WindPulses(Fx& f) {
  for (int i = 0; i < f.effect.m_repeatCount; ++i) WindPulse(f, kGust, i % 2);
}

void GlowInSwarm(Fx& f, const char* glow, const Swarm& swarm) {
  Overlays(f, {{"effect\\b.bmp", 18}, {glow, 16}, {glow, 17}});
  SpeckSwarm(f, swarm);
}

void PicturesInTurn(Fx& f, int count, int mode) {
  for (int i = 0; i < count; ++i) PictureFromOwner(f, "", 30 * i + 1, mode);
}

void TetraVortex(Fx& f) {
  if (f.At({0, 40, 80})) f.Shake();
  Vortex(f);
  Times(7, AimedRingScatter, f, kRedRing, 10);
}

void SparklingAnimation(Fx& f) {
  ManyColoredSparks(f);
  f.Str();
}

void RipplingMark(Fx& f, const char* texture, const Paint& ripples) {
  SpinningMark(f, texture);
  RippleRing(f, ripples);
}

void Song(Fx& f, int mode) {
  NoteLine(f, mode, "effect\\line3.tga");
  FloatingNotes(f, kNoteA, mode);
  FloatingNotes(f, kNoteB, mode);
}

// clang-format off
constexpr Script kMedleyScripts[] = {
    {244, [](Fx& f) { f.Str(); MagicRodSound(f); }},
    {264, [](Fx& f) { Times(5, ThunderSparksAtLaunchPoint, f); }},
    {275, [](Fx& f) { Times(20, ThunderSparksAtLaunchPoint, f); }},
    {310, [](Fx& f) { Times(20, ThunderSparks, f); }},
    {343, HeartOfRings},
    {346, [](Fx& f) { IvyFan(f, "effect\\blue_ivy.bmp", 0); }},
    {348, ShimmeringFlash},
    {365, [](Fx& f) { PicturesAndExplosion(f, 0, {"effect\\cross_old.bmp"}); }},
    {381, ShimmeringFlash},
    {384, ThinLightBeam},
    {388, ShortStreakShower},
    {393, LongStreakShower},
    {394, [](Fx& f) { IvyFan(f, "effect\\fire_ivy.bmp", 1); }},
    {395, ThickLightBeam},
    {408, SmallIvyFan},
    {432, [](Fx& f) { LateElectricBolts(f, 0, 0); LateElectricBolts(f, 0, 180); }},
    {433, [](Fx& f) { Times(2, AimedElectricBolts, f, 0, 0); }},
    {437, [](Fx& f) { HalfRing(f, kWhiteDot); SpokeRing(f, kBlueRing); }},
    {438, [](Fx& f) { SpokeRingsTwice(f, "effect\\cloud11.tga"); }},
    {460, [](Fx& f) { StormWithClouds(f, kWhiteStorm); }},
    {461, [](Fx& f) { StormWithClouds(f, kLightBlueStorm); }},
    {464, [](Fx& f) { StormWithClouds(f, kBrightRedStorm); }},
    {465, [](Fx& f) { StormWithClouds(f, kGreenStorm); }},
    {467, [](Fx& f) { PictureFromOwner(f, "effect\\hanmoon1.tga", 0, 0); }},
    {468, [](Fx& f) { PictureFromOwner(f, "effect\\hanmoon2.tga", 0, 0); }},
    {469, [](Fx& f) { PictureFromOwner(f, "effect\\hanmoon3.tga", 0, 0); }},
    {470, [](Fx& f) { PictureFromOwner(f, "effect\\hanmoon4.tga", 0, 0); }},
    {471, [](Fx& f) { PictureFromOwner(f, "effect\\hanmoon7.tga", 0, 0); }},
    {472, [](Fx& f) { PictureFromOwner(f, "effect\\hanmoon5.tga", 0, 0); }},
    {473, [](Fx& f) { PictureFromOwner(f, "effect\\hanmoon6.tga", 0, 0); }},
    {495, [](Fx& f) { ShieldsAndSwords(f, kRedPictures); }},
    {497, [](Fx& f) { FallingPotion(f, "유저인터페이스\\레드슬림포션.bmp", 1, {{255, 0, 0}}, kSquareIsDouble); }},
    {498, [](Fx& f) { FallingPotion(f, "유저인터페이스\\옐로우슬림포션.bmp", 2, {{255, 255, 0}}); }},
    {499, [](Fx& f) { FallingPotion(f, "유저인터페이스\\화이트슬림포션.bmp", 3, kWhiteGlow); }},
    {503, [](Fx& f) { FlybySpeck(f); SoulLetters(f); }},
    {518, [](Fx& f) { Times(4, BallsOfLight, f, kWhiteLight); }},
    {539, [](Fx& f) { ThrownItem(f, "유저인터페이스\\item\\화염병.bmp", 10); ThrownItem(f, "유저인터페이스\\item\\염산병.bmp", 11); }},
    {547, [](Fx& f) { WindPicture(f, kGust); }},
    {553, [](Fx& f) { WhirlingBlades(f, kGust, 0); }},
    {555, [](Fx& f) { PlainWind(f, 1); }},
    {563, [](Fx& f) { if (f.frame < 100 && f.Every(5)) f.Shake(); }},
    {572, [](Fx& f) { PoppingSparks(f, 3); }},
    {610, [](Fx& f) { PictureOverlay(f, "effect\\success.bmp", 3); }},
    {611, [](Fx& f) { PictureOverlay(f, "effect\\failed.bmp", 3); }},
    {618, [](Fx& f) { ScatteredPetals(f); RaysFlyingApart(f, 2, kSlowYellowRays); }},
    {621, WindPulses},
    {624, [](Fx& f) { WindCircle(f, kGust); }},
    {627, [](Fx& f) { ItemsFlyingApart(f, kRedPictures, {"골드룩스", "더개리슨", "더블샷건", "더스크"}); }},
    {650, [](Fx& f) { MagicCircle(f, 30); PulsingGlow(f, "effect\\pikapika2.bmp", kWhiteGlow, 46, 25); FlatRingStack(f, kBlueRing); }},
    {651, [](Fx& f) { MagicCircle(f, 40); SparkleColumn(f, kWhiteCircling); }},
    {676, [](Fx& f) { PictureOverlay(f, "effect\\blast_mine##clock.bmp", 4); }},
    {681, [](Fx& f) { Overlays(f, {{"effect\\구체2.bmp", 12}, {"effect\\구체3.bmp", 13}, {"effect\\구체4.bmp", 11}, {"effect\\구체5.bmp", 10}}); }},
    {695, [](Fx& f) { GreenMagicCircle(f); SparkleColumn(f, kGreenCircling); }},
    {700, [](Fx& f) { Overlays(f, {{"effect\\구체12.bmp", 12}, {"effect\\구체3.bmp", 13}, {"effect\\구체14.bmp", 11}, {"effect\\구체15.bmp", 10}}); }},
    {703, [](Fx& f) { Spotlight(f); SpeckSwarm(f, {kFallingSwarm}); }},
    {710, [](Fx& f) { GlowInSwarm(f, "effect\\glow02.bmp", {kHoveringSwarm}); }},
    {711, [](Fx& f) { MagentaVeil(f); Times(2, SpeckSwarm, f, {kRainingSwarm}); }},
    {712, [](Fx& f) { GlowInSwarm(f, "effect\\glow03.bmp", {.style = kHoveringSwarm, .size = 0.8f, .bands = 2, .color = kPinkSpecks}); }},
    {718, [](Fx& f) { TurningRings(f, "effect\\ring_white.tga"); Times(3, RingScatter, f, "effect\\ring_white.tga", 11); }},
    {722, [](Fx& f) { RisingFlash(f, {.color = {250, 210, 140}}); f.Str(); }},
    {724, [](Fx& f) { RisingFlash(f, {.color = {140, 255, 140}}); }},
    {726, [](Fx& f) { FrozenDisc(f, "effect\\freeze_a.bmp"); GroundSnowFlakes(f, 1); }},
    {753, [](Fx& f) { GroundPuffs(f, kWhiteDot, 1); Whirlwind(f, kFaintStorm); }},
    {769, [](Fx& f) { WhirlingBlades(f, "유저인터페이스\\item\\마사무네.bmp", 2); }},
    {770, [](Fx& f) { ItemsFlyingApart(f, kRedPictures, {"루드라의활", "아트로스의흉기", "모닝스타", "바스타드소드", "글레이브", "블레이드휩", "드래곤슬레이어", "배틀액스"}); }},
    {771, {}}, {776, {}},  // only their sounds
    {781, [](Fx& f) { RaisedElectricBolts(f, 0, 0); RaisedElectricBolts(f, 0, 180); }},
    {794, [](Fx& f) { ElectricSparks(f, 0); ElectricSparks(f, 1); }},
    {796, [](Fx& f) { WhirlingColumn(f); WhiteFlash(f, "effect\\white01.bmp"); }},
    {800, [](Fx& f) { Times(3, RingScatter, f, kRedRing, 3); }},
    {803, [](Fx& f) { PicturesInTurn(f, 10, 0); }},
    {804, TetraVortex},
    {808, [](Fx& f) { PicturesInTurn(f, 5, 2); }},
    {813, SparklingAnimation}, {814, SparklingAnimation}, {815, SparklingAnimation},
    {816, SparklingAnimation}, {817, SparklingAnimation}, {818, SparklingAnimation},
    {820, [](Fx& f) { ItemsFlyingApart(f, kRedPicturesInFront, {"갈색반지", "금반지", "금방울", "꽃반지", "낡은펜던트", "눈구슬반지", "상자", "수제초콜렛"}); }},
    {822, [](Fx& f) { RipplingMark(f, "effect\\twirl.bmp", kBlueGlow); }},
    {825, [](Fx& f) { ShaftsFromSky(f, {0.5f, 30, kBlueColumnsStay}); RipplingMark(f, "effect\\구체15.bmp", kBlueGlow); }},
    {827, [](Fx& f) { TorchOrDustColumn(f, 0, 0); RippleRing(f, kYellowGlow); }},
    {828, [](Fx& f) { RipplingMark(f, "effect\\bbbb.bmp", kRedGlow); }},
    {829, [](Fx& f) { TorchOrDustColumn(f, 1, 0); TorchOrDustColumn(f, 1, 120); TorchOrDustColumn(f, 1, 240); RippleRing(f, kRedGlow); }},
    {846, [](Fx& f) { Times(40, FrostCluster, f); }},
    {854, [](Fx& f) { Song(f, 0); }},
    {858, [](Fx& f) { Song(f, 1); }},
    {869, [](Fx& f) { for (const char* note : {kNoteA, kNoteB, kNoteA, kNoteB}) PicturesFlyingApart(f, note, kRedPicturesInFront, 1, 6); }},
    {881, [](Fx& f) { PulsingGlow(f.Persist(), "effect\\emp shock.tga", {{105, 105, 255}}, 15, 200); PulsingGlow(f, "effect\\cir0002.bmp", {{35, 35, 255}}, 24, 200); }},
    {882, [](Fx& f) { Times(40, HaloSphere, f, kSoftCenter, 0); }},
    {883, [](Fx& f) { RisingTree(f, "effect\\ef_epitree.tga"); GuardedPortal(f, kLowPortal); }},
    {888, [](Fx& f) { EarlyElectricBolts(f, 0, 0); EarlyElectricBolts(f, 0, 180); }},
    {894, [](Fx& f) { FlashOnGround(f, kExplosion, {.paint = {{5, 5, 255}, kAdd, true}, .flags = kSquareFlaresUp}); }},
    {899, [](Fx& f) { Times(6, RingScatter, f, kBlueRing, 12); }},
    {905, [](Fx& f) { FlashOnGround(f, kExplosion, {.paint = {{155, 5, 5}, kAdd, true}}); }},
    {906, [](Fx& f) { PicturesAndExplosion(f, 0, {"effect\\shield.bmp"}); }},
    {908, [](Fx& f) { Times(40, HaloSphere, f, kSoftCenter, 1); }},
    {909, [](Fx& f) { Times(40, HaloSphere, f, kSoftCenter, 2); }},
    {910, [](Fx& f) { Times(40, HaloSphere, f, kSoftCenter, 3); }},
    {930, [](Fx& f) { PicturesAndExplosion(f, 4, {"유저인터페이스\\item\\스피어.bmp", "유저인터페이스\\item\\파이크.bmp", "유저인터페이스\\item\\궁그닐.bmp"}); }},
    {931, [](Fx& f) { LightBeam(f, kWhiteLight, 2); LightBeam(f, kWhiteLight, 1); }},
    {944, [](Fx& f) { FallingShards(f, "effect\\stone_part.bmp"); }},
    {969, [](Fx& f) { for (const char* note : {kNoteA, kNoteB, kNoteA, kNoteB}) NoteSwarm(f, note, 1); }},
    {970, TetraVortex}, {971, TetraVortex}, {972, TetraVortex}, {973, TetraVortex},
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
