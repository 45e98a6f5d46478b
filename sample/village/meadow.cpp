#include <algorithm>
#include <cmath>

#include "sample/village/village.h"

namespace village {
namespace {

constexpr Place kPool{165, -150}, kStoneRing{160, 115};
constexpr float kPoolRadius = 50, kRingRadius = 30;
constexpr Gate kMeadowGates[] = {{ToPlace(places::kMeadowNorthGate.at, places::kMeadowSize), 0},
                                 {ToPlace(places::kMeadowWestGate.at, places::kMeadowSize), 90}};

const std::vector<Place> kTracks[] = {
    {{4, 300}, {2, 190}, {-22, 140}, {-90, 104}, {-140, 40}, {-186, 4}, {-300, 0}},
    {{-8, 166}, {60, 150}, {132, 124}},
    {{-22, 140}, {-4, 84}, {-26, 20}, {8, -36}, {66, -70}, {104, -112}},
};

constexpr Rock kBoulders[] = {{{-150, -70}, 11, 12},  {{-138, -84}, 6, 6}, {{-60, -150}, 9, 9}, {{40, -135}, 6, 7},
                              {{128, -20}, 10, 13},   {{140, -32}, 5, 5},  {{-90, 168}, 8, 8},  {{205, -108}, 7, 9},
                              {{-176, -160}, 12, 15}, {{112, -186}, 6, 6}};

constexpr Ambience kMeadowSounds[] = {{"pond", kPool, 70, 60, 2.8f},
                                      {"crickets", {-40, -20}, 120, 120, 5},
                                      {"crickets", kStoneRing, 60, 90, 6},
                                      {"birds", {-150, 170}, 80, 120, 8}};

float DistanceToTrack(float x, float z) { return DistanceToLines({x, z}, kTracks) + 2; }

float DistanceToPool(float x, float z) {
  return Distance({x, z}, kPool) - kPoolRadius * (0.75f + 0.5f * Noise(x, z, 50, 24));
}

float DistanceToPaved(float x, float z) {
  return std::min(DistanceToGates({x, z}, kMeadowGates), Distance({x, z}, kStoneRing) - 14);
}

// Soft waves, a knoll under the stones, and hills all around that only the tracks cut through.
float GetMeadowHeight(float x, float z) {
  const float roll = Noise(x, z, 125, 21) * 20 + Noise(x, z, 50, 22) * 4;
  const float knoll = 12 * Smooth(95, 30, Distance({x, z}, kStoneRing));
  const float edge = std::max(std::fabs(x), std::fabs(z)) + Noise(x, z, 100, 23) * 30;
  const float hills = Smooth(240, 330, edge) * 50 * Smooth(18, 70, DistanceToTrack(x, z));
  const float pool = DistanceToPool(x, z);
  const float level = Smooth(0, 70, DistanceToPaved(x, z)) * Smooth(14, 100, pool);
  return -roll * level - knoll - hills + 13 * Smooth(18, -34, pool);
}

float GetMeadowWood(Place at) {
  const Place low = ToPlace(places::kMonsterField.low, places::kMeadowSize);
  const Place high = ToPlace(places::kMonsterField.high, places::kMeadowSize);
  const float toField = std::max({low.x - at.x, at.x - high.x, low.z - at.z, at.z - high.z});
  const float toOpen = std::min(
      {toField, DistanceToTrack(at.x, at.z) - 14, DistanceToPaved(at.x, at.z) - 24, DistanceToPool(at.x, at.z)});
  if (toOpen < 10) return -1;
  return 0.08f + Smooth(180, 250, std::max(std::fabs(at.x), std::fabs(at.z)));
}

// In drifts, with short grass between them.
void SowTufts(Land& land) {
  constexpr int kSeeds = 1500;
  for (int i = 0; i < kSeeds; ++i) {
    const float angle = static_cast<float>(i) * 2.3999632f, reach = 250 * std::sqrt(static_cast<float>(i) / kSeeds);
    const float x = std::cos(angle) * reach + 5 * std::sin(angle * 7), z = std::sin(angle) * reach;
    const float toBare = std::min({DistanceToTrack(x, z) - 12, DistanceToPaved(x, z), DistanceToPool(x, z) - 8});
    if (toBare > 4 && Noise(x, z, 25, 25) > 0.58f) land.tufts.push_back({x, z});
  }
}

Land PlanMeadow() {
  Land land;
  land.name = places::kMeadow;
  land.cells = places::kMeadowSize / 2;
  land.border = 60;
  land.flowers = 4;
  land.toRoad = DistanceToTrack;
  land.toPond = DistanceToPool;
  land.toPavement = DistanceToPaved;
  land.Shape(GetMeadowHeight);
  for (const Gate& gate : kMeadowGates) land.AddGate(gate);
  land.rocks.assign(std::begin(kBoulders), std::end(kBoulders));
  for (int i = 0; i < 7; ++i) {
    const float angle = static_cast<float>(i) * 0.8976f + 0.1f;
    land.rocks.push_back({{kStoneRing.x + std::cos(angle) * kRingRadius, kStoneRing.z + std::sin(angle) * kRingRadius},
                          4.5f,
                          static_cast<float>(19 + i * 5 % 7)});
  }
  SowTufts(land);
  land.ambience = kMeadowSounds;
  land.PlantTrees(20240917, GetMeadowWood);
  return land;
}

}  // namespace

const Land& Meadow() {
  static const Land land = PlanMeadow();
  return land;
}

}  // namespace village
