#include "effects/weather.h"

#include <algorithm>
#include <iterator>

#include "effects/words.h"
#include "game/game_mode.h"

namespace fx {
namespace {

constexpr WeatherTraits kWeathers[] = {
    {kCloudSea, 40, false, 3, 0.05f, 0},         {kSummitClouds, -125, true, 2, 0.05f, 0},
    {kLowClouds, 0, true, 2, 0.05f, 0},          {kFog, 0, true, 1, 0.015f, 12},
    {kDriftingCloudSea, 40, false, 3, 0.05f, 0}, {kRedClouds, 20, true, 2, 0.035f, 14},
    {kBlackClouds, 40, false, 3, 0.05f, 16},     {kPinkClouds, 40, false, 3, 0.05f, 17},
    {kStars, 80, false, 3, 0.05f, 23},
};

}  // namespace

const WeatherTraits& GetWeatherTraits(float weather) {
  const WeatherTraits* found = std::ranges::find(kWeathers, weather, &WeatherTraits::kind);
  return found != std::end(kWeathers) ? *found : kWeathers[0];
}

void PlaceInWeather(Vec3& place, const WeatherTraits& traits, const Vec3& player) {
  if (traits.isAllOver) {
    place.x = Rand(300) - 150;
    place.z = Rand(300) - 150;
  } else {
    const int spread = GetGameMode()->m_rswName == "hol_fild01.rsw" ? 400 : 200;
    place.x = Rand(spread) + 25;
    place.z = Rand(spread) + 25;
    if (Rand(2) != 1) place.x = -place.x;
    if (Rand(2) != 1) place.z = -place.z;
  }
  place.x += player.x;
  place.z += player.z;
  if (traits.kind == kFog) place.y = GetGroundHeight(place.x, place.z) - 20 - Rand(5);
}

}  // namespace fx
