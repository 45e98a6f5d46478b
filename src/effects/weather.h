#pragma once

#include "base/math3d.h"
#include "effects/prim_settings.h"

// The clouds, fog and stars that hang in the air round the player.
namespace fx {

// In the order of the server's weather notice.
enum WeatherKind : int {
  kSummitClouds = 0,  // a little under a high place, and seen only from there
  kCloudSea = 1,
  kLowClouds = 2,
  kFog = 3,
  kDriftingCloudSea = 4,
  kRedClouds = 5,
  kBlackClouds = 7,
  kPinkClouds = 8,
  kStars = 9,
};

struct WeatherTraits {
  WeatherKind kind;
  float depth = 40;        // under the map's zero level; fog lies on the ground
  bool isAllOver = false;  // else it leaves the player a clearing
  int brightening = 3;     // a tick
  float drift = 0.05f;
  BillboardLook look = kLookPlain;
};
const WeatherTraits& GetWeatherTraits(float weather);

// Whoever stands lower than a summit doesn't see the clouds round it.
bool IsWeatherHidden(const WeatherTraits& traits, const Vec3& player);
// The m_frame of a hidden one: it soon looks whether it can be seen now.
inline constexpr int kHiddenMoteAge = 300;

// Where one of them comes anew; only fog gets another height.
void PlaceInWeather(Vec3& place, const WeatherTraits& traits, const Vec3& player);

}  // namespace fx
