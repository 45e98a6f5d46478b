#include "sample/village/land.h"

#include <algorithm>
#include <cmath>

#include "sample/paint/paint.h"

namespace village {

float Smooth(float from, float to, float value) {
  const float t = std::clamp((value - from) / (to - from), 0.0f, 1.0f);
  return t * t * (3 - 2 * t);
}

float Noise(float x, float z, int spot, int seed) { return art::Clouds(x + 500, z + 500, 1000, spot, seed); }

float Distance(Place a, Place b) { return std::hypot(a.x - b.x, a.z - b.z); }

float DistanceToLine(Place p, Place a, Place b) {
  const float dx = b.x - a.x, dz = b.z - a.z;
  const float t = std::clamp(((p.x - a.x) * dx + (p.z - a.z) * dz) / (dx * dx + dz * dz), 0.0f, 1.0f);
  return Distance(p, {a.x + t * dx, a.z + t * dz});
}

float DistanceToLines(Place p, std::span<const std::vector<Place>> lines) {
  float nearest = Land::Nowhere(p.x, p.z);
  for (const auto& line : lines) {
    for (std::size_t i = 1; i < line.size(); ++i) nearest = std::min(nearest, DistanceToLine(p, line[i - 1], line[i]));
  }
  return nearest;
}

float DistanceToGates(Place p, std::span<const Gate> gates) {
  float nearest = Land::Nowhere(p.x, p.z);
  for (const Gate& gate : gates) nearest = std::min(nearest, Distance(p, gate.at) - kGateRadius - 6);
  return nearest;
}

Place ToHouse(const House& house, float x, float z) {
  const float angle = house.turn * 3.14159265f / 180, s = std::sin(angle), c = std::cos(angle);
  const float dx = x - house.at.x, dz = z - house.at.z;
  return {dx * c - dz * s, dx * s + dz * c};
}

// On the two triangles that a cell is drawn with.
float Land::GetHeight(float x, float z) const {
  const float last = static_cast<float>(cells) - 0.001f;
  const float cellX = std::clamp((x + GetHalfSize()) / kCellSize, 0.0f, last);
  const float cellZ = std::clamp((z + GetHalfSize()) / kCellSize, 0.0f, last);
  const int col = static_cast<int>(cellX), row = static_cast<int>(cellZ);
  const float* h = GetCellHeights(col, row);
  const float u = cellX - static_cast<float>(col), v = cellZ - static_cast<float>(row);
  return u + v <= 1 ? h[0] + u * (h[1] - h[0]) + v * (h[2] - h[0])
                    : h[3] + (1 - u) * (h[2] - h[3]) + (1 - v) * (h[1] - h[3]);
}

float Land::GetBridgeHeight(float x) const {
  const auto& [from, to, width, deck, ramp] = *bridge;
  const float start = GetHeight(from.x, from.z), end = GetHeight(to.x, to.z);
  const float up = std::clamp((x - from.x) / ramp, 0.0f, 1.0f), down = std::clamp((to.x - x) / ramp, 0.0f, 1.0f);
  return x < (from.x + to.x) / 2 ? start + (deck - start) * up : end + (deck - end) * down;
}

void Land::Shape(float (*getHeight)(float x, float z)) {
  std::vector<float> corners;
  for (int i = 0; i < (cells + 1) * (cells + 1); ++i) {
    corners.push_back(
        getHeight(ToWorld(static_cast<float>(i % (cells + 1))), ToWorld(static_cast<float>(i / (cells + 1)))));
  }
  for (int i = 0; i < cells * cells; ++i) {
    const int low = i + i / cells, high = low + cells + 1;
    heights.push_back({corners[low], corners[low + 1], corners[high], corners[high + 1]});
  }
}

void Land::AddGate(const Gate& gate) {
  gates.push_back(gate);
  const float angle = gate.turn * 3.14159265f / 180;
  for (const float away : {-kGateRadius - 7, kGateRadius + 7}) {
    lamps.push_back({{gate.at.x + away * std::cos(angle), gate.at.z - away * std::sin(angle)}, true});
  }
}

void Land::PlantTrees(std::uint32_t seed, float (*getWood)(Place at)) {
  constexpr float kSpacing = 34;
  const auto chance = [&seed] {
    seed = seed * 1664525 + 1013904223;
    return static_cast<float>(seed >> 8) / 16777216;
  };
  const float end = GetHalfSize() - 10;
  for (float z = -end; z < end; z += kSpacing) {
    for (float x = -end; x < end; x += kSpacing) {
      const float dx = chance() * 24, dz = chance() * 24, dice = chance(), size = chance(), turn = chance() * 360;
      const Place at{x + dx, z + dz};
      const float wood = getWood(at);
      if (wood < 0 || dice > 0.04f + 0.8f * wood || std::max(at.x, at.z) > GetHalfSize()) continue;
      const bool isConifer = Noise(at.x, at.z, 166, 16) > 0.55f;
      const float height = (isConifer ? 44 : 36) + size * 18;
      trees.push_back({at, height, height * (isConifer ? 0.26f : 0.36f), isConifer, turn});
    }
  }
}

}  // namespace village
