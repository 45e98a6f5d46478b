#include "sample/village/village_light.h"

#include <algorithm>
#include <cmath>

#include "sample/paint/tile.h"

namespace {

constexpr float kDegree = 3.14159265f / 180;
constexpr float kShade = 0.6f;  // what the sky alone gives: one of the 16 steps of light

using village::Smooth;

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
  static const Vec3 dir = [] {
    Vec3 unit = GetSunStep();
    unit.Normalize();
    return unit;
  }();
  return std::sqrt(DistanceSqPointRay({from, dir}, point));
}

// How deep the ray to the sun runs through hills or the walls of the terrace; negative above them.
float GetDepthInHills(const village::Land& land, const Vec3& place) {
  const Vec3& step = GetSunStep();
  float depth = -40;
  for (float rise = 2.5f; rise < 40 && depth < 2; rise += 2.5f) {
    depth = std::max(depth, place.y - rise - land.GetHeight(place.x + step.x * rise, place.z + step.z * rise));
  }
  return depth;
}

// The distance from a house's outline as it is at a height above its floor: the roof grows narrow towards the ridge.
float DistanceToHouse(const village::House& house, float x, float z, float height) {
  const village::Place place = village::ToHouse(house, x, z);
  const float eaves = house.height * 0.55f;
  const float narrow = std::clamp((house.height - height) / (house.height - eaves), 0.0f, 1.0f);
  return std::max(std::fabs(place.x) - house.width / 2, std::fabs(place.z) - house.depth / 2 * narrow);
}

}  // namespace

VillageLight::VillageLight(const village::Land& land, float centerX, float centerZ) : land_(land) {
  constexpr float kHalfCell = 8;  // to its corners, with the texels beyond
  const Vec3 center{centerX, land_.GetHeight(centerX, centerZ), centerZ};
  const auto isNear = [&](village::Place at, float reach) {
    return std::hypot(at.x - centerX, at.z - centerZ) < reach + kHalfCell;
  };
  for (const auto& tree : land.trees) {
    if (!isNear(tree.at, 130)) continue;  // from the ridge shadows fall far
    if (isNear(tree.at, 8)) trunks_.push_back(tree.at);
    const float root = land_.GetHeight(tree.at.x, tree.at.z);
    const auto add = [&](float height, float radius) {
      const Vec3 middle{tree.at.x, root - tree.height * height, tree.at.z};
      if (DistanceToRay(center, middle) < radius * 1.1f + 14) crowns_.push_back({middle, radius});
    };
    if (tree.kind == 1) {
      add(0.35f, tree.crown);
      add(0.6f, tree.crown * 0.7f);
      add(0.85f, tree.crown * 0.4f);
    } else {
      add(0.66f, tree.crown);
    }
  }
  if (land.windmill && isNear(*land.windmill, village::kWindmillHeight + village::kWindmillRadius)) {
    const float floor = land_.GetHeight(land.windmill->x, land.windmill->z);
    for (float height = 4; height < village::kWindmillHeight; height += 6) {
      const float radius = village::kWindmillRadius - height * 0.12f;
      crowns_.push_back({{land.windmill->x, floor - height, land.windmill->z}, radius});
    }
  }
  for (const auto& rock : land.rocks) {
    if (!isNear(rock.at, rock.height + 2 * rock.radius)) continue;
    const float floor = land.GetHeight(rock.at.x, rock.at.z);
    for (float height = 1; height < rock.height; height += 3) {
      crowns_.push_back({{rock.at.x, floor - height, rock.at.z}, rock.radius * (1.2f - 0.5f * height / rock.height)});
    }
  }
  for (const auto& house : land.houses) {
    if (isNear(house.at, house.height + house.width / 2)) houses_.push_back(house);
  }
  for (const auto& lamp : land.lamps) {
    if (isNear(lamp.at, 45)) lamps_.push_back(lamp);
  }
  for (float x : {-kHalfCell, 0.0f, kHalfCell}) {
    for (float z : {-kHalfCell, 0.0f, kHalfCell}) {
      const Vec3 place{centerX + x, land_.GetHeight(centerX + x, centerZ + z), centerZ + z};
      hasHillShade_ |= GetDepthInHills(land_, place) > -3;
    }
  }
}

// 0 in full shade, 1 in the sun.
float VillageLight::GetSun(const Vec3& place) const {
  static const art::NoiseField leaves(256, 16, 3, 101, 0.6f);
  const Vec3& step = GetSunStep();
  float sun = 1;
  const float gap = leaves(static_cast<int>(place.x * 5), static_cast<int>(place.z * 5)) * 7 - 3.5f;
  for (const Crown& crown : crowns_) {
    const float away = DistanceToRay(place, crown.middle) + gap;
    sun = std::min(sun, Smooth(crown.radius * 0.5f, crown.radius * 1.1f, away));
  }
  for (const auto& house : houses_) {
    const float floor = land_.GetHeight(house.at.x, house.at.z);
    for (float height = 1; height < house.height; height += 4) {
      const float rise = place.y - floor + height;
      if (rise < 0) continue;
      const float away = DistanceToHouse(house, place.x + step.x * rise, place.z + step.z * rise, height);
      sun = std::min(sun, Smooth(-0.8f - rise * 0.05f, 1.2f + rise * 0.05f, away));
    }
  }
  if (land_.bridge && place.y - land_.bridge->deck > 1) {
    const village::Bridge& bridge = *land_.bridge;
    const float rise = place.y - bridge.deck;
    const float x = place.x + step.x * rise, z = place.z + step.z * rise;
    const float away = std::max({bridge.from.x - x, x - bridge.to.x, std::fabs(z - bridge.from.z) - bridge.width / 2});
    sun = std::min(sun, Smooth(-1.5f, 1, away));
  }
  if (hasHillShade_) sun = std::min(sun, Smooth(2, -0.5f, GetDepthInHills(land_, place)));
  return sun;
}

VillageLight::Light VillageLight::At(const Vec3& place) const {
  const float sun = GetSun(place);
  float contact = 1;  // less light of the sky reaches the foot of a wall or a trunk
  for (const auto& house : houses_) {
    contact = std::min(contact, 0.7f + 0.3f * Smooth(0, 9, DistanceToHouse(house, place.x, place.z, 0)));
  }
  for (const auto& trunk : trunks_) {
    const float away = std::hypot(place.x - trunk.x, place.z - trunk.z);
    contact = std::min(contact, 0.75f + 0.25f * Smooth(1, 8, away));
  }
  Light light{255 * (kShade + (1 - kShade) * sun) * contact, 0, 0, 0};
  AddLamps(place, light);
  return light;
}

// What turns away from the sun is dark already: no shadow falls on it.
VillageLight::Light VillageLight::AtWall(const Vec3& place, const Vec3& outward) const {
  const float sun = outward.Dot(GetSunStep()) > 0 ? GetSun(place + outward) : 1;
  Light light{255 * (kShade + (1 - kShade) * sun), 0, 0, 0};
  AddLamps(place, light);
  return light;
}

void VillageLight::AddLamps(const Vec3& place, Light& light) const {
  for (const auto& lamp : lamps_) {
    const float away = std::hypot(place.x - lamp.at.x, place.z - lamp.at.z);
    const float near = std::max(1 - away / 45, 0.0f), glow = near * near;
    light.red += glow * (lamp.isBlue ? 10 : 78);
    light.green += glow * (lamp.isBlue ? 36 : 52);
    light.blue += glow * (lamp.isBlue ? 88 : 14);
  }
}
