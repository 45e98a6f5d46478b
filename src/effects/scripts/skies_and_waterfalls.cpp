// What fills a scene: fog, clouds and stars around the player, fireworks, a wedding's shower and waterfalls.
#include <utility>

#include "effects/scripts/routines.h"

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
    b.m_segDone[kStyleSlot] = Rand(5);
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

// Four sheets of falling water, in the pictures of set 0, 1 or 10.
CEffectPrim& WaterfallSheets(Fx& f, int isTurned, int set) {
  constexpr const char* kPlain = "effect\\alpha_down.tga";
  CEffectPrim& p = f.Follow().Layered(kPrimWaterfall, kPlain);
  if (set == 10) {
    p.SetTextures({kPlain, kPlain, kPlain});
  } else {
    p.SetTextureSeries("effect\\waterfall%d.tga", set == 0 ? 11 : 31, 3);
  }
  FillBands(p, 4, [&](PrimBand& b, int i) {
    for (int k = 0; k < 20; ++k) b.m_segHeight[k] = 40 * k;
    b.m_segDone[kWaterfallIsTurnedSlot] = isTurned, b.m_radius = 80 - 13 * i;
  });
  return p;
}

constexpr Script kSkyAndWaterfallScripts[] = {
    {297, FireworksOverPlayer},
    {301, FireworkBangs},
    {557, [](Fx& f) { TintedWaterfall(f, 0, 0, 0); }},
    {558, [](Fx& f) { TintedWaterfall(f, 1, 0, 0); }},
    {559, [](Fx& f) { TintedWaterfall(f, 0, 1, 0); }},
    {560, [](Fx& f) { TintedWaterfall(f, 1, 1, 0); }},
};

}  // namespace

void Weather(Fx& f, WeatherKind kind) {
  constexpr const char* kFogs[] = {"effect\\fog1.tga", "effect\\fog2.tga", "effect\\fog3.tga"};
  constexpr const char* kClouds[] = {"effect\\cloud4.tga", "effect\\cloud1.tga", "effect\\cloud2.tga"};
  constexpr float kSummitHeight = -152;
  const Vec3 player = f.effect.m_pos = GetPlayerPos();
  if (!f.Persist().At(0)) return;
  const WeatherTraits& weather = GetWeatherTraits(kind);
  CEffectPrim& p = kind == kStars
                       ? f.Layered(kPrimMotes, "effect\\star01.bmp").SetTextureSeries("effect\\star%02d.bmp", 1, 6)
                       : f.Layered(kPrimMotes, (kind == kFog ? kFogs : kClouds)[Rand(3)]);
  FillBands(p, 4, [&](PrimBand& b, int) {
    b.m_segHeight[kWeatherSlot] = kind, b.m_arc = 45;
    if (kind == kSummitClouds) {
      b.m_segHeight[kCloudHeightSlot] = kSummitHeight;
      b.m_frame = kSummitHeight < player.y ? 300 : 0;
    }
    b.m_startAngle = Rand(200) + 300;
    b.m_point[0] = DrawFirstPlace(weather, player);
    DrawAngles(b.Group(0));
    b.m_ringRadius = kind == kFog ? Rand(10) + 35 : Rand(20) + 30;
    b.m_segHeight[kThrobSlot] = Rand(360);
    b.m_segDone[kLookSlot] = weather.look;
  });
}

void ThrownItemPictures(Fx& f, int variant) {
  constexpr const char* kItems[] = {"유저인터페이스\\item\\하얀허브.bmp", "유저인터페이스\\item\\화이트슬림포션.bmp",
                                    "유저인터페이스\\item\\화염병.bmp", "유저인터페이스\\item\\염산병.bmp",
                                    "유저인터페이스\\item\\알코올.bmp"};
  const Vec3 player = f.effect.m_pos = GetPlayerPos();
  if (!f.At(0)) return;
  FillBands(f.Layered(kPrimWanderingMote, kItems[variant == 2 ? 2 + Rand(3) : variant]), 4, [&](PrimBand& b, int) {
    b.m_segHeight[kWeatherSlot] = 3, b.m_arc = Rand(360),
    b.m_startAngle = static_cast<std::int16_t>(f.effect.m_duration - 50LL);
    const float x = player.x + (Rand(160) - 80);
    const float z = player.z + (Rand(160) - 80);
    b.m_point[0] = {x, GetGroundHeight(x, z) - 5 - Rand(66), z};
    DrawAngles(b.Group(0));
    b.m_ringRadius = Rand(11) * 0.1f + 3;
    b.m_segHeight[kThrobSlot] = Rand(360);
    b.m_segDone[kLookSlot] = 7;
  });
}

void WeddingShower(Fx& f, const char* texture) {
  if (!f.Follow().At(0)) return;
  f.Wave("effect\\wedding.wav");
  FillBands(f.Layered(kPrimConfetti, texture), 4, [](PrimBand& b, int i) {
    b.m_radius = Rand(31) * 0.01f + 0.3f;
    b.m_startAngle = Rand(360);
    b.m_tilt = 45 * i;
    DrawAngles(b.Group(0).first(3));
    b.m_point[0] = {Rand(101) - 50.0f, -110.0f - Rand(50), Rand(101) - 50.0f};
    b.m_ringRadius = Rand(26) * 0.01f + 0.25f;
  });
}

void Waterfall(Fx& f, int isTurned, int isNarrow, int set) {
  if (!f.At(0)) return;
  FillBands(WaterfallSheets(f, isTurned, set), 4, [&](PrimBand& b, int i) {
    b.m_alpha = 80, b.m_ringRadius = i + (isNarrow ? 18 : 36);
    b.m_segDone[kFlatnessSlot] = Whole(f.effect.m_makerParam[0]), b.m_point[0].z = i - 1;
  });
}

void TintedWaterfall(Fx& f, int isTurned, int pace, int set) {
  if (!f.At(0)) return;
  FillBands(WaterfallSheets(f, isTurned, set), 4, [&](PrimBand& b, int i) {
    b.m_alpha = pace == 10 ? 70 : 120, b.m_ringRadius = i + 36, b.m_segDone[kFlatnessSlot] = 10,
    b.m_point[0].z = 0.25f * i - 1;
    if (pace != 0) b.m_radius = pace == 1 ? 30 - 6 * i : 0;
    b.m_segDone[kSecondStyleSlot] = pace == 10 ? kMagentaWater : kBlueWater;
  });
}

void SplashingDrops(Fx& f, int isTurned, int isNarrow) {
  if (!f.At(0)) return;
  const bool isLarge = Rand(10) < 1;
  CEffectPrim& p = f.Follow().Layered(kPrimMist, isLarge ? "effect\\waterp1.tga" : "effect\\freeze_a_small.bmp");
  FillBands(p, 4, [&](PrimBand& b, int) {
    b.m_radius = 0.05f, b.m_segDone[kMistIsTurnedSlot] = isTurned, b.m_segDone[kMistIsNarrowSlot] = isNarrow,
    b.m_ringRadius = isLarge ? 7 : 4.5f;
    for (int drop = 0; drop < 4; ++drop) {
      Vec3& at = b.GroupPoint(drop);
      at.x = isNarrow ? Rand(23) - 11 : Rand(45) - 22;
      at.y = Rand(30);
      at.z = Rand(11) - 5;
      DrawAngles(b.Group(drop));
      if (isTurned == 1) std::swap(at.x, at.z);
    }
    b.m_segDone[kStyleSlot] = kGreenMist;
  });
}

Scripts GetSkyAndWaterfallScripts() { return kSkyAndWaterfallScripts; }

}  // namespace fx
