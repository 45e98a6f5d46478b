#include "sample/village_light.h"

#include <algorithm>
#include <cmath>

#include "sample/tile.h"

namespace {

constexpr float kDegree = 3.14159265f / 180;

float Smooth(float from, float to, float value) {
  const float t = std::clamp((value - from) / (to - from), 0.0f, 1.0f);
  return t * t * (3 - 2 * t);
}

// From the ground up to the sun, for each unit that it rises.
const Vec3& GetSunStep() {
  static const Vec3 step = [] {
    const float flat = std::tan(village::kLightLatitude * kDegree);
    return Vec3{-flat * std::sin(village::kLightLongitude * kDegree), -1,
                -flat * std::cos(village::kLightLongitude * kDegree)};
  }();
  return step;
}

// How far a crown's middle lies from the ray to the sun.
float DistanceToRay(const Vec3& from, const Vec3& point) {
  Vec3 dir = GetSunStep();
  dir.Normalize();
  return std::sqrt(DistanceSqPointRay({from, dir}, point));
}

// The distance from a house's outline as it is at a height above its floor: the roof grows narrow towards the ridge.
float DistanceToHouse(const village::House& house, float x, float z, float height) {
  const village::Place place = village::ToHouse(house, x, z);
  const float eaves = house.height * 0.55f;
  const float narrow = std::clamp((house.height - height) / (house.height - eaves), 0.0f, 1.0f);
  return std::max(std::fabs(place.x) - house.width / 2, std::fabs(place.z) - house.depth / 2 * narrow);
}

}  // namespace

VillageLight::VillageLight(float centerX, float centerZ) {
  const auto isNear = [&](village::Place at, float reach) {
    return std::hypot(at.x - centerX, at.z - centerZ) < reach;
  };
  for (const auto& tree : village::Trees()) {
    if (isNear(tree.at, tree.height * 1.2f + tree.crown + 8)) trees_.push_back(tree);
  }
  for (const auto& house : village::Houses()) {
    if (isNear(house.at, house.height + house.width / 2 + 20)) houses_.push_back(house);
  }
  for (const auto& lamp : village::Lamps()) {
    if (isNear(lamp.at, 60)) lamps_.push_back(lamp);
  }
}

// 0 in full shade, 1 in the sun.
float VillageLight::GetSun(const Vec3& place) const {
  static const art::NoiseField leaves(256, 16, 3, 101, 0.6f);
  const Vec3& step = GetSunStep();
  float sun = 1;
  for (const auto& tree : trees_) {
    const Vec3 root{tree.at.x, village::GetHeight(tree.at.x, tree.at.z), tree.at.z};
    const float gap = leaves(static_cast<int>(place.x * 5), static_cast<int>(place.z * 5)) - 0.5f;
    const auto cover = [&](float height, float radius) {
      const float away = DistanceToRay(place, {root.x, root.y - tree.height * height, root.z}) + gap * 7;
      sun = std::min(sun, 0.1f + 0.9f * Smooth(radius * 0.55f, radius * 1.1f, away));
    };
    if (tree.kind == 1) {
      cover(0.35f, tree.crown);
      cover(0.6f, tree.crown * 0.7f);
      cover(0.85f, tree.crown * 0.4f);
    } else {
      cover(0.66f, tree.crown);
    }
  }
  for (const auto& house : houses_) {
    const float floor = village::GetHeight(house.at.x, house.at.z);
    for (float height = 1; height < house.height; height += 4) {
      const float rise = place.y - floor + height;
      if (rise < 0) continue;
      const float away = DistanceToHouse(house, place.x + step.x * rise, place.z + step.z * rise, height);
      sun = std::min(sun, Smooth(-0.8f - rise * 0.05f, 1.2f + rise * 0.05f, away));
    }
  }
  // Walls of the terrace, and hills.
  for (float rise = 2.5f; rise < 40 && sun > 0; rise += 2.5f) {
    const float x = place.x + step.x * rise, z = place.z + step.z * rise;
    sun = std::min(sun, Smooth(2, -0.5f, place.y - rise - village::GetHeight(x, z)));
  }
  return sun;
}

VillageLight::Light VillageLight::At(const Vec3& place) const {
  const float sun = GetSun(place);
  float contact = 1;  // less light of the sky reaches the foot of a wall or a trunk
  for (const auto& house : houses_) {
    contact = std::min(contact, 0.7f + 0.3f * Smooth(0, 9, DistanceToHouse(house, place.x, place.z, 0)));
  }
  for (const auto& tree : trees_) {
    const float away = std::hypot(place.x - tree.at.x, place.z - tree.at.z);
    contact = std::min(contact, 0.75f + 0.25f * Smooth(1, 8, away));
  }
  Light light{255 * (0.5f + 0.5f * sun) * contact, 0, 5 * (1 - sun), 18 * (1 - sun)};
  for (const auto& lamp : lamps_) {
    const float away = std::hypot(place.x - lamp.at.x, place.z - lamp.at.z);
    const float near = std::max(1 - away / 42, 0.0f), glow = near * near;
    light.red += glow * (lamp.isBlue ? 16 : 84);
    light.green += glow * (lamp.isBlue ? 44 : 54);
    light.blue += glow * (lamp.isBlue ? 96 : 16);
  }
  return light;
}
