#include "sample/village/village.h"

#include <algorithm>
#include <cmath>

namespace village {
namespace {

constexpr Place kWell{0, 0}, kPond{230, 215}, kWindmill{352, -150};
constexpr float kGreenRadius = 62, kPondRadius = 105;
constexpr Bridge kBridge{{150, 147.5f}, {300, 147.5f}, 15, -3, 15};
constexpr Gate kVillageGates[] = {{ToPlace(places::kSouthGate.at, places::kVillageSize), 0},
                                  {ToPlace(places::kEastGate.at, places::kVillageSize), 90}};

const std::vector<Place> kRoads[] = {
    {{0, -500}, {6, -420}, {-14, -330}, {10, -230}, {4, -130}, {0, -50}},
    {{50, -10}, {130, -34}, {230, -20}, {330, -52}, {420, -50}, {500, -62}},
    {{34, 42}, {70, 96}, {112, 132}, {150, 147.5f}},
    {{300, 147.5f}, {326, 104}, {316, 20}, {330, -52}},
    {{330, -52}, {334, -96}, {322, -124}, {321, -152}, {330, -172}, {343, -172}},
    {{-50, 10}, {-90, 24}, {-130, 25}},
    {{-165, 25}, {-190, 32}, {-205, 45}},
    {{-235, 45}, {-272, 38}},
};

// Ground cells, both ends included.
struct CellBlock {
  int x0, z0, x1, z1;
  bool Has(int col, int row) const { return col >= x0 && col <= x1 && row >= z0 && row <= z1; }
};

struct Step {
  CellBlock cells;
  float height;
};
constexpr Step kSteps[] = {{{17, 43, 32, 62}, -22}, {{19, 50, 26, 59}, -34}};

// A way up, rising towards the west.
struct Ramp {
  CellBlock cells;
  float low, high;
};
constexpr Ramp kRamps[] = {{{33, 51, 37, 53}, 0, -22}, {{27, 53, 28, 55}, -22, -34}};

constexpr House kHouses[] = {
    {{-78, 92}, 16, 46, 36, 40},       {{0, 122}, 0, 56, 40, 48},    {{104, 44}, 90, 44, 34, 40},
    {{-98, -52}, 250, 44, 34, 38},     {{72, -84}, 140, 40, 34, 38}, {{-66, -118}, 200, 42, 34, 40},
    {{-272, 62}, 0, 40, 34, 52, true},
};

// The two at the shrine on the terrace shine blue.
constexpr Lamp kLamps[] = {{{-34, -48}}, {{38, -46}}, {{52, 36}},   {{-52, 36}},        {{-112, 44}},
                           {{14, -190}}, {{176, -8}}, {{150, 128}}, {{-292, 36}, true}, {{-252, 36}, true}};

const std::vector<Place> kFences[] = {
    {{120, -70}, {120, -190}, {300, -190}, {300, -70}, {232, -70}},
    {{208, -70}, {120, -70}},
};

// Under the two lamps south of the green, at both ends of the footbridge, and at the shrine.
constexpr Place kFireflies[] = {{-34, -48}, {38, -46}, {160, 160}, {290, 160}, {-272, 30}};

constexpr Place kFieldLow{128, -182}, kFieldHigh{292, -78};

constexpr Ambience kVillageSounds[] = {{"pond", kPond, 150, 60, 2.8f},
                                       {"mill", kWindmill, 20, 90, 2},
                                       {"birds", {-60, 180}, 60, 120, 7},
                                       {"birds", {-240, -150}, 80, 120, 9}};

float DistanceToRoad(float x, float z) { return DistanceToLines({x, z}, kRoads); }

float DistanceToPond(float x, float z) {
  return Distance({x, z}, kPond) - kPondRadius * (0.75f + 0.5f * Noise(x, z, 125, 14));
}

float DistanceToPavement(float x, float z) {
  return std::min(Distance({x, z}, kWell) - kGreenRadius, DistanceToGates({x, z}, kVillageGates));
}

float DistanceToField(float x, float z) {
  return std::max({kFieldLow.x - x, x - kFieldHigh.x, kFieldLow.z - z, z - kFieldHigh.z});
}

float DistanceToBuilt(Place p) {
  float nearest = DistanceToPavement(p.x, p.z);
  for (const House& house : kHouses) nearest = std::min(nearest, Distance(p, house.at) - 36);
  nearest = std::min(nearest, DistanceToField(p.x, p.z));
  nearest = std::min(nearest, Distance(p, kWindmill) - 31);
  nearest = std::min(nearest, DistanceToLine(p, kBridge.from, kBridge.to) - kBridge.width / 2);
  return std::min(nearest, DistanceToRoad(p.x, p.z) - 10);
}

// Meadows that roll higher away from the village, a ridge around the map, and the hollow of the pond.
float GetVillageHeight(float x, float z) {
  const float open = Smooth(10, 150, DistanceToBuilt({x, z}));
  const float roll = Noise(x, z, 250, 11) * 34 + Noise(x, z, 83, 12) * 8;
  const float edge = std::max(std::fabs(x), std::fabs(z)) + Noise(x, z, 125, 13) * 40;
  const float ridge = Smooth(420, 530, edge) * 55 * Smooth(14, 60, DistanceToRoad(x, z));
  const float pond = DistanceToPond(x, z);
  const float dry = -open * roll * Smooth(20, 110, pond) - ridge;
  return dry + 15 * Smooth(24, -60, pond);
}

void BuildTerrace(int col, int row, std::array<float, 4>& heights) {
  for (const Step& step : kSteps) {
    if (step.cells.Has(col, row)) heights.fill(step.height);
  }
  for (const Ramp& ramp : kRamps) {
    if (!ramp.cells.Has(col, row)) continue;
    const float length = static_cast<float>(ramp.cells.x1 - ramp.cells.x0 + 1);
    for (int corner = 0; corner < 4; ++corner) {
      const float way = static_cast<float>(ramp.cells.x1 + 1 - (col + corner % 2)) / length;
      heights[corner] = ramp.low + (ramp.high - ramp.low) * way;
    }
  }
}

bool IsStairs(int col, int row) {
  return std::ranges::any_of(kRamps, [&](const Ramp& ramp) { return ramp.cells.Has(col, row); });
}

float GetWallTop(float height) {
  for (const Step& step : kSteps) {
    if (height >= step.height) return step.height;
  }
  return height;
}

// A wood on the ridge, groves on the meadows, single trees between the houses; none where a crowd may gather.
float GetVillageWood(Place at) {
  const auto toCell = [](float value) { return static_cast<int>(value * 2 / kCellSize + places::kVillageSize / 2); };
  const places::Cell cell{toCell(at.x), toCell(at.z)};
  const bool isOnTerrace =
      std::ranges::any_of(kSteps, [&](const Step& step) { return step.cells.Has(cell.x / 2, cell.y / 2); });
  if (DistanceToBuilt(at) <= 14 || DistanceToPond(at.x, at.z) <= 12 || isOnTerrace || places::kCrowd.Has(cell))
    return -1;
  const float edge = std::max(std::fabs(at.x), std::fabs(at.z));
  return std::max(Smooth(330, 430, edge), Smooth(0.6f, 0.75f, Noise(at.x, at.z, 125, 15)) * 0.7f);
}

Land PlanVillage() {
  Land land;
  land.name = places::kVillage;
  land.cells = places::kVillageSize / 2;
  land.border = 80;
  land.flowers = 2;
  land.toRoad = DistanceToRoad;
  land.toPond = DistanceToPond;
  land.toPavement = DistanceToPavement;
  land.toField = DistanceToField;
  land.Shape(GetVillageHeight);
  for (int i = 0; i < land.cells * land.cells; ++i) BuildTerrace(i % land.cells, i / land.cells, land.heights[i]);
  land.isStairs = IsStairs;
  land.getWallTop = GetWallTop;
  land.houses = kHouses;
  land.lamps.assign(std::begin(kLamps), std::end(kLamps));
  for (const Gate& gate : kVillageGates) land.AddGate(gate);
  land.fences = kFences;
  land.fireflies = kFireflies;
  land.well = kWell;
  land.windmill = kWindmill;
  land.flag = ToPlace(places::kGuildFlag, places::kVillageSize);
  land.bridge = kBridge;
  land.ambience = kVillageSounds;
  land.PlantTrees(20240601, GetVillageWood);
  // Old trees that somebody planted.
  for (const Place& at : {Place{-42, 52}, Place{44, 68}, Place{-230, -30}, Place{-300, -40}, Place{-190, 100}}) {
    land.trees.push_back({at, 52, 19, 0, at.x});
  }
  return land;
}

}  // namespace

const Land& Village() {
  static const Land land = PlanVillage();
  return land;
}

}  // namespace village
