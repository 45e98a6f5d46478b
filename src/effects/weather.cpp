#include "effects/weather.h"

#include <algorithm>
#include <iterator>

#include "effects/words.h"
#include "game/game_mode.h"

namespace fx {
namespace {

constexpr WeatherTraits kWeathers[] = {
    {.kind = kCloudSea},
    {.kind = kSummitClouds, .depth = -125, .isAllOver = true, .brightening = 2},
    {.kind = kLowClouds, .depth = 0, .isAllOver = true, .brightening = 2},
    {.kind = kFog, .isAllOver = true, .brightening = 1, .drift = 0.015f, .look = kLookSalmon},
    {.kind = kDriftingCloudSea},
    {.kind = kRedClouds, .depth = 20, .isAllOver = true, .brightening = 2, .drift = 0.035f, .look = kLookDarkRed},
    {.kind = kBlackClouds, .look = kLookBlack},
    {.kind = kPinkClouds, .look = kLookRose},
    {.kind = kStars, .depth = 80, .look = kLookWhiteLight},
};

}  // namespace

const WeatherTraits& GetWeatherTraits(float weather) {
  const WeatherTraits* found = std::ranges::find(kWeathers, weather, &WeatherTraits::kind);
  return found != std::end(kWeathers) ? *found : kWeathers[0];
}

bool IsWeatherHidden(const WeatherTraits& traits, const Vec3& player) {
  constexpr float kSummit = -152;
  return traits.kind == kSummitClouds && player.y >= kSummit;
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
