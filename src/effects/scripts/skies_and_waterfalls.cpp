// What fills a scene: fog, clouds and stars around the player, fireworks, a wedding's shower and waterfalls.
#include <utility>

#include "effects/scripts/routines.h"
#include "effects/weather.h"

namespace fx {
namespace {

// The first ones come near, however far the map spreads those that follow.
Vec3 DrawFirstPlace(const WeatherTraits& weather, const Vec3& player) {
  const auto toEitherSide = [](float distance) { return Rand(2) == 1 ? distance : -distance; };
  Vec3 place;
  if (weather.kind != kFog) place.y = Rand(10) + weather.depth;
  if (weather.isAllOver || weather.kind == kStars) {
    PlaceInWeather(place, weather, player);
  } else {
    place.x = player.x + toEitherSide(Rand(200) + 25);
    place.z = player.z + toEitherSide(Rand(200) + 25);
  }
  return place;
}

void FireworksOverPlayer(Fx& f) {
  f.effect.m_pos = GetPlayerPos();
  if (!f.At(0)) return;
  CEffectPrim& p = f.Layered(kPrimFireworks, "effect\\pok1.tga");
  p.SetTextures({"effect\\pok1.tga", "effect\\pok3.tga", "effect\\pok2.tga"});
  f.effect.m_pos.x -= 15;
  FillBands(p, 4, [&](PrimBand& b, int) {
    b.m_frame = -300 - Rand(50);
    b.m_startAngle = Rand(360);
    b.m_point.fill(f.effect.m_pos);
    b.m_radius = 2;
    b.m_segDone[kShadeSlot] = Rand(5);
    b.m_segDone[kFlashDelaySlot] = Rand(4) * 20;
    b.m_ringRadius = Rand(100) * 0.004f + 0.4f;
    b.m_arc = Rand(360);
    b.m_tilt = Rand(360);
  });
}

void FireworkBangs(Fx& f) {
  if (f.At(300)) f.WaveAtPlayer("effect\\폭죽.wav");
  if (f.frame > 2300) f.effect.m_stateCnt = 299;
}

void Weather(Fx& f, WeatherKind kind) {
  constexpr const char* kFogs[] = {"effect\\fog1.tga", "effect\\fog2.tga", "effect\\fog3.tga"};
  constexpr const char* kClouds[] = {"effect\\cloud4.tga", "effect\\cloud1.tga", "effect\\cloud2.tga"};
  const Vec3 player = f.effect.m_pos = GetPlayerPos();
  if (!f.Persist().At(0)) return;
  const WeatherTraits& weather = GetWeatherTraits(kind);
  CEffectPrim& p = kind == kStars
                       ? f.Layered(kPrimMotes, "effect\\star01.bmp").SetTextureSeries("effect\\star%02d.bmp", 1, 6)
                       : f.Layered(kPrimMotes, (kind == kFog ? kFogs : kClouds)[Rand(3)]);
  FillBands(p, 4, [&](PrimBand& b, int) {
    b.m_segHeight[kWeatherSlot] = kind, b.m_arc = 45;
    b.m_frame = IsWeatherHidden(weather, player) ? kHiddenMoteAge : 0;
    b.m_startAngle = Rand(200) + 300;
    b.m_point[0] = DrawFirstPlace(weather, player);
    DrawAngles(b.Group(0));
    b.m_ringRadius = kind == kFog ? Rand(10) + 35 : Rand(20) + 30;
    b.m_segHeight[kThrobSlot] = Rand(360);
    b.m_segDone[kLookSlot] = weather.look;
  });
}

// Any of these, in the air round the player.
void FloatingItems(Fx& f, std::initializer_list<const char*> pictures) {
  const Vec3 player = f.effect.m_pos = GetPlayerPos();
  if (!f.At(0)) return;
  const char* picture =
      pictures.size() > 1 ? pictures.begin()[Rand(static_cast<int>(pictures.size()))] : *pictures.begin();
  FillBands(f.Layered(kPrimWanderingMote, picture), 4, [&](PrimBand& b, int) {
    b.m_arc = Rand(360), b.m_startAngle = static_cast<std::int16_t>(f.effect.m_duration - 50LL);
    const float x = player.x + (Rand(160) - 80);
    const float z = player.z + (Rand(160) - 80);
    b.m_point[0] = {x, GetGroundHeight(x, z) - 5 - Rand(66), z};
    DrawAngles(b.Group(0));
    b.m_ringRadius = Rand(11) * 0.1f + 3;
    b.m_segHeight[kThrobSlot] = Rand(360);
    b.m_segDone[kLookSlot] = kLookWhiteLight;
  });
}

void WeddingShower(Fx& f) {
  if (!f.Follow().At(0)) return;
  f.Wave("effect\\wedding.wav");
  FillBands(f.Layered(kPrimConfetti, "effect\\white02.bmp"), 4, [](PrimBand& b, int i) {
    b.m_radius = Rand(31) * 0.01f + 0.3f;
    b.m_startAngle = Rand(360);
    b.m_tilt = 45 * i;
    DrawAngles(b.Group(0).first(3));
    b.m_point[0] = {Rand(101) - 50.0f, -110.0f - Rand(50), Rand(101) - 50.0f};
    b.m_ringRadius = Rand(26) * 0.01f + 0.25f;
  });
}

enum WaterfallSide : int { kFallAlongX = 0, kFallAlongZ = 1 };
enum WaterfallWidth : int { kWideFall = 0, kNarrowFall = 1 };

// Four of them, one before the other. Without textures of falling water they are a veil of light.
CEffectPrim& WaterfallSheets(Fx& f, WaterfallSide side) {
  constexpr const char* kLight = "effect\\alpha_down.tga";
  CEffectPrim& p = f.Follow().Layered(kPrimWaterfall, kLight).SetTextures({kLight, kLight, kLight});
  FillBands(p, 4, [&](PrimBand& b, int i) {
    for (int k = 0; k < 20; ++k) b.m_segHeight[k] = 40 * k;
    b.m_segDone[kWaterfallIsTurnedSlot] = side, b.m_radius = 80 - 13 * i;
  });
  return p;
}

void SplashingDrops(Fx& f, WaterfallSide side, WaterfallWidth width) {
  if (!f.At(0)) return;
  const bool isLarge = Rand(10) < 1;
  CEffectPrim& p =
      f.Follow().Layered(kPrimMist, isLarge ? "effect\\waterp1.tga" : "effect\\freeze_a_small.bmp", kMurkyGreenGlow);
  FillBands(p, 4, [&](PrimBand& b, int) {
    b.m_radius = 0.05f, b.m_segDone[kMistIsTurnedSlot] = side, b.m_segDone[kMistIsNarrowSlot] = width,
    b.m_ringRadius = isLarge ? 7 : 4.5f;
    for (int drop = 0; drop < 4; ++drop) {
      Vec3& at = b.GroupPoint(drop);
      at.x = width == kNarrowFall ? Rand(23) - 11 : Rand(45) - 22;
      at.y = Rand(30);
      at.z = Rand(11) - 5;
      DrawAngles(b.Group(drop));
      if (side == kFallAlongZ) std::swap(at.x, at.z);
    }
    b.m_segDone[kStyleSlot] = kMistSwarm;
  });
}

// Of three textures from that number on.
void Waterfall(Fx& f, WaterfallSide side, WaterfallWidth width, int firstPicture) {
  if (f.At(0)) {
    CEffectPrim& p = WaterfallSheets(f, side).SetTextureSeries("effect\\waterfall%d.tga", firstPicture, 3);
    FillBands(p, 4, [&](PrimBand& b, int i) {
      b.m_alpha = 80, b.m_ringRadius = i + (width == kNarrowFall ? 18 : 36);
      b.m_segDone[kFlatnessSlot] = Whole(f.effect.m_makerParam[0]), b.m_point[0].z = i - 1;
    });
  }
  Times(width == kNarrowFall ? 20 : 40, SplashingDrops, f, side, width);
}

void SetTintedSheet(PrimBand& b, int index, int alpha, WaterColor color) {
  b.m_alpha = alpha, b.m_ringRadius = index + 36, b.m_segDone[kFlatnessSlot] = 10, b.m_point[0].z = 0.25f * index - 1,
  b.m_segDone[kSecondStyleSlot] = color;
}

enum WaterfallPace : int { kSlowFall, kFastFall };

void BlueWaterfall(Fx& f, WaterfallSide side, WaterfallPace pace) {
  if (!f.At(0)) return;
  CEffectPrim& p = WaterfallSheets(f, side).SetTextureSeries("effect\\waterfall%d.tga", 11, 3);
  FillBands(p, 4, [&](PrimBand& b, int i) {
    SetTintedSheet(b, i, 120, kBlueWater);
    if (pace == kFastFall) b.m_radius = 30 - 6 * i;
  });
}

// clang-format off
constexpr Script kSkyAndWaterfallScripts[] = {
    {kEffectSummitClouds, [](Fx& f) { Times(40, Weather, f, kSummitClouds); }},
    {kEffectCloudSea, [](Fx& f) { Times(60, Weather, f, kCloudSea); }},
    {kEffectLowClouds, [](Fx& f) { Times(40, Weather, f, kLowClouds); }},
    {kEffectRockets, FireworksOverPlayer},
    {kEffectFireworkBangs, FireworkBangs},
    {kEffectWeddingShower, [](Fx& f) { Times(50, WeddingShower, f); }},
    {349, [](Fx& f) { Waterfall(f, kFallAlongX, kWideFall, 11); }},
    {350, [](Fx& f) { Waterfall(f, kFallAlongZ, kWideFall, 11); }},
    {351, [](Fx& f) { Waterfall(f, kFallAlongX, kNarrowFall, 11); }},
    {352, [](Fx& f) { Waterfall(f, kFallAlongZ, kNarrowFall, 11); }},
    {353, [](Fx& f) { Waterfall(f, kFallAlongX, kWideFall, 31); }},
    {354, [](Fx& f) { Waterfall(f, kFallAlongZ, kWideFall, 31); }},
    {355, [](Fx& f) { Waterfall(f, kFallAlongX, kNarrowFall, 31); }},
    {356, [](Fx& f) { Waterfall(f, kFallAlongZ, kNarrowFall, 31); }},
    {kEffectFog, [](Fx& f) { Times(80, Weather, f, kFog); }},
    {kEffectDriftingCloudSea, [](Fx& f) { Times(80, Weather, f, kDriftingCloudSea); }},
    {557, [](Fx& f) { BlueWaterfall(f, kFallAlongX, kSlowFall); }},
    {558, [](Fx& f) { BlueWaterfall(f, kFallAlongZ, kSlowFall); }},
    {559, [](Fx& f) { BlueWaterfall(f, kFallAlongX, kFastFall); }},
    {560, [](Fx& f) { BlueWaterfall(f, kFallAlongZ, kFastFall); }},
    {573, [](Fx& f) { Times(80, FloatingItems, f, {"유저인터페이스\\item\\하얀허브.bmp"}); }},
    {574, [](Fx& f) { Times(80, FloatingItems, f, {"유저인터페이스\\item\\화이트슬림포션.bmp"}); }},
    {575, [](Fx& f) { Times(80, FloatingItems, f, {"유저인터페이스\\item\\화염병.bmp", "유저인터페이스\\item\\염산병.bmp", "유저인터페이스\\item\\알코올.bmp"}); }},
    {kEffectRedClouds, [](Fx& f) { Times(80, Weather, f, kRedClouds); }},
    {kEffectBlackClouds, [](Fx& f) { Times(80, Weather, f, kBlackClouds); }},
    {kEffectPinkClouds, [](Fx& f) { Times(80, Weather, f, kPinkClouds); }},
    {kEffectStars, [](Fx& f) { Times(65, Weather, f, kStars); }},
};
// clang-format on

}  // namespace

void MagentaVeil(Fx& f) {
  if (!f.At(0)) return;
  FillBands(WaterfallSheets(f, kFallAlongX), 4, [](PrimBand& b, int i) {
    SetTintedSheet(b, i, 70, kMagentaWater);
    b.m_radius = 0;
  });
}

Scripts GetSkyAndWaterfallScripts() { return kSkyAndWaterfallScripts; }

}  // namespace fx
