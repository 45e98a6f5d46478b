#pragma once

#include "base/math3d.h"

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
  float depth;      // under the map's zero level; fog lies on the ground
  bool isAllOver;   // else it leaves the player a clearing
  int brightening;  // a tick
  float drift;
  int look;  // of DrawBillboards
};
const WeatherTraits& GetWeatherTraits(float weather);

// Where one of them comes anew; only fog gets another height.
void PlaceInWeather(Vec3& place, const WeatherTraits& traits, const Vec3& player);

}  // namespace fx
