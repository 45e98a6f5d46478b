#include "sample/village/village.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "sample/paint/paint.h"

namespace village {
namespace {

constexpr float kHalfMap = kCells * kCellSize / 2;

float Smooth(float from, float to, float value) {
  const float t = std::clamp((value - from) / (to - from), 0.0f, 1.0f);
  return t * t * (3 - 2 * t);
}

float Noise(float x, float z, int spot, int seed) { return art::Clouds(x + kHalfMap, z + kHalfMap, 1000, spot, seed); }

float Distance(Place a, Place b) { return std::hypot(a.x - b.x, a.z - b.z); }

float DistanceToLine(Place p, Place a, Place b) {
  const float dx = b.x - a.x, dz = b.z - a.z;
  const float t = std::clamp(((p.x - a.x) * dx + (p.z - a.z) * dz) / (dx * dx + dz * dz), 0.0f, 1.0f);
  return Distance(p, {a.x + t * dx, a.z + t * dz});
}

const std::vector<Place> kRoads[] = {
    {{0, -500}, {6, -420}, {-14, -330}, {10, -230}, {4, -130}, {0, -50}},
    {{50, -10}, {130, -34}, {230, -20}, {330, -52}, {420, -50}, {500, -62}},
    {{34, 42}, {70, 96}, {112, 132}, {150, 147.5f}},
    {{300, 147.5f}, {326, 104}, {316, 20}, {330, -52}},
    {{330, -52}, {344, -90}, {348, -126}},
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

constexpr Lamp kLamps[] = {{{-34, -48}}, {{38, -46}}, {{52, 36}},   {{-52, 36}},        {{-112, 44}},
                           {{14, -190}}, {{176, -8}}, {{150, 128}}, {{-292, 36}, true}, {{-252, 36}, true}};

const std::vector<Place> kFences[] = {
    {{120, -70}, {120, -190}, {300, -190}, {300, -70}, {232, -70}},
    {{208, -70}, {120, -70}},
};

constexpr Place kFieldLow{128, -182}, kFieldHigh{292, -78};

float DistanceToBuilt(Place p) {
  float nearest = DistanceToGreen(p.x, p.z);
  for (const House& house : kHouses) nearest = std::min(nearest, Distance(p, house.at) - 36);
  nearest = std::min(nearest, DistanceToField(p.x, p.z));
  nearest = std::min(nearest, Distance(p, kWindmill) - 31);
  nearest = std::min(nearest, DistanceToLine(p, kBridge.from, kBridge.to) - kBridge.width / 2);
  return std::min(nearest, DistanceToRoad(p.x, p.z) - 10);
}

// Meadows that roll higher away from the village, a ridge around the map, and the hollow of the pond.
float GetMeadowHeight(float x, float z) {
  const float open = Smooth(10, 150, DistanceToBuilt({x, z}));
  const float roll = Noise(x, z, 250, 11) * 34 + Noise(x, z, 83, 12) * 8;
  const float edge = std::max(std::fabs(x), std::fabs(z)) + Noise(x, z, 125, 13) * 40;
  const float ridge = Smooth(420, 530, edge) * 55 * Smooth(14, 60, DistanceToRoad(x, z));
  const float pond = DistanceToPond(x, z);
  const float dry = -open * roll * Smooth(20, 110, pond) - ridge;
  return dry + 15 * Smooth(24, -60, pond);
}

std::array<float, 4> ShapeCell(int col, int row) {
  std::array<float, 4> heights;
  for (int corner = 0; corner < 4; ++corner) {
    heights[corner] = GetMeadowHeight(static_cast<float>(col + corner % 2) * kCellSize - kHalfMap,
                                      static_cast<float>(row + corner / 2) * kCellSize - kHalfMap);
  }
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
  return heights;
}

}  // namespace

std::span<const House> Houses() { return kHouses; }

Place ToHouse(const House& house, float x, float z) {
  const float angle = house.turn * 3.14159265f / 180, s = std::sin(angle), c = std::cos(angle);
  const float dx = x - house.at.x, dz = z - house.at.z;
  return {dx * c - dz * s, dx * s + dz * c};
}

std::span<const Lamp> Lamps() { return kLamps; }
std::span<const std::vector<Place>> Fences() { return kFences; }

float DistanceToRoad(float x, float z) {
  float nearest = kHalfMap;
  for (const auto& road : kRoads) {
    for (std::size_t i = 1; i < road.size(); ++i) {
      nearest = std::min(nearest, DistanceToLine({x, z}, road[i - 1], road[i]));
    }
  }
  return nearest;
}

float DistanceToPond(float x, float z) {
  return Distance({x, z}, kPond) - kPondRadius * (0.75f + 0.5f * Noise(x, z, 125, 14));
}

float DistanceToGreen(float x, float z) { return Distance({x, z}, kWell) - kGreenRadius; }

float DistanceToField(float x, float z) {
  return std::max({kFieldLow.x - x, x - kFieldHigh.x, kFieldLow.z - z, z - kFieldHigh.z});
}

const float* GetCellHeights(int col, int row) {
  static const std::vector<std::array<float, 4>> cells = [] {
    std::vector<std::array<float, 4>> made;
    for (int i = 0; i < kCells * kCells; ++i) made.push_back(ShapeCell(i % kCells, i / kCells));
    return made;
  }();
  return cells[col + row * kCells].data();
}

bool IsStairs(int col, int row) {
  return std::any_of(std::begin(kRamps), std::end(kRamps), [&](const Ramp& ramp) { return ramp.cells.Has(col, row); });
}

float GetWallTop(float height) {
  for (const Step& step : kSteps) {
    if (height >= step.height) return step.height;
  }
  return height;
}

float GetBridgeHeight(float x) {
  const auto& [from, to, width, deck, ramp] = kBridge;
  const float start = GetHeight(from.x, from.z), end = GetHeight(to.x, to.z);
  const float up = std::clamp((x - from.x) / ramp, 0.0f, 1.0f), down = std::clamp((to.x - x) / ramp, 0.0f, 1.0f);
  return x < (from.x + to.x) / 2 ? start + (deck - start) * up : end + (deck - end) * down;
}

// On the two triangles that a cell is drawn with.
float GetHeight(float x, float z) {
  const float cellX = std::clamp((x + kHalfMap) / kCellSize, 0.0f, kCells - 0.001f);
  const float cellZ = std::clamp((z + kHalfMap) / kCellSize, 0.0f, kCells - 0.001f);
  const int col = static_cast<int>(cellX), row = static_cast<int>(cellZ);
  const float* h = GetCellHeights(col, row);
  const float u = cellX - static_cast<float>(col), v = cellZ - static_cast<float>(row);
  return u + v <= 1 ? h[0] + u * (h[1] - h[0]) + v * (h[2] - h[0])
                    : h[3] + (1 - u) * (h[2] - h[3]) + (1 - v) * (h[1] - h[3]);
}

// A wood on the ridge, groves on the meadows, single trees between the houses.
const std::vector<Tree>& Trees() {
  static const std::vector<Tree> trees = [] {
    constexpr float kSpacing = 34;
    std::vector<Tree> found;
    std::uint32_t state = 20240601;
    const auto chance = [&state] {
      state = state * 1664525 + 1013904223;
      return static_cast<float>(state >> 8) / 16777216;
    };
    for (float z = -490; z < 490; z += kSpacing) {
      for (float x = -490; x < 490; x += kSpacing) {
        const float dx = chance() * 24, dz = chance() * 24, dice = chance(), size = chance(), turn = chance() * 360;
        const Place at{x + dx, z + dz};
        const float edge = std::max(std::fabs(at.x), std::fabs(at.z));
        const float wood = std::max(Smooth(330, 430, edge), Smooth(0.6f, 0.75f, Noise(at.x, at.z, 125, 15)) * 0.7f);
        const int col = static_cast<int>((at.x + kHalfMap) / kCellSize);
        const int row = static_cast<int>((at.z + kHalfMap) / kCellSize);
        const bool isOnTerrace = std::any_of(std::begin(kSteps), std::end(kSteps),
                                             [&](const Step& step) { return step.cells.Has(col, row); });
        const bool isFree = DistanceToBuilt(at) > 14 && DistanceToPond(at.x, at.z) > 12 && !isOnTerrace;
        if (!isFree || dice > 0.04f + 0.8f * wood) continue;
        const bool isConifer = Noise(at.x, at.z, 166, 16) > 0.55f;
        const float height = (isConifer ? 44 : 36) + size * 18;
        found.push_back({at, height, height * (isConifer ? 0.26f : 0.36f), isConifer, turn});
      }
    }
    // Old trees that somebody planted.
    for (const Place& at : {Place{-42, 52}, Place{44, 68}, Place{-230, -30}, Place{-300, -40}, Place{-190, 100}}) {
      found.push_back({at, 52, 19, 0, at.x});
    }
    return found;
  }();
  return trees;
}

}  // namespace village
