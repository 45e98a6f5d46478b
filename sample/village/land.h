#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "sample/village/places.h"

// The plan of a sample map: where everything lies and stands. The ground with its light, the models on it and its
// small picture all follow it. World units as on the map: x runs east, z north, and what lies higher has the smaller
// height.
namespace village {

inline constexpr float kCellSize = 10;  // of the ground; the cells to walk on are half as wide
inline constexpr float kWaterLevel = 4;

// The sun stands in the south-west, so that house fronts lie in the light. Degrees, as the world file has them.
inline constexpr int kLightLongitude = 40, kLightLatitude = 42;

struct Place {
  float x = 0, z = 0;
};

// A footbridge. Its deck lies level between two ramps.
struct Bridge {
  Place from, to;
  float width, deck, ramp;
};

// `turn` is a model's rotation about y in degrees: at 0 the front looks south, at 90 west, at 180 north.
struct House {
  Place at;
  float turn;
  float width, depth, height;  // the walls, and up to the ridge
  bool isOnTerrace = false;
};
Place ToHouse(const House& house, float x, float z);  // as seen from its middle: x to its left, z behind it

struct Tree {
  Place at;
  float height, crown;  // the crown's radius
  int kind;             // 0 broad-leaved, 1 conifer
  float turn;
};

// Lamp posts, 16 units high.
struct Lamp {
  Place at;
  bool isBlue = false;
};

struct Rock {
  Place at;
  float radius, height;
};

// An arch over a paved round, on which a portal shines.
struct Gate {
  Place at;
  float turn;
};
inline constexpr float kGateRadius = 15;

struct Ambience {
  const char* sound;
  Place at;
  int size;
  float range, cycle;
};

inline constexpr float kWindmillRadius = 16, kWindmillHeight = 62;
inline constexpr float kPlinthRadius = 7.4f;  // under the flag: closer to the cloth, a head would come through

struct Land {
  std::string name;
  int cells = 0;     // of the ground, along each side
  float border = 0;  // where nobody walks
  int flowers = 0;   // sixths of the grass

  // How far a place lies from the middle of the nearest road, and from the edges of the pond, the pavement and the
  // field: negative inside.
  using Distance = float (*)(float x, float z);
  static float Nowhere(float, float) { return 1e6f; }
  Distance toRoad = Nowhere, toPond = Nowhere, toPavement = Nowhere, toField = Nowhere;

  // Corners of each ground cell in the files' order: low x low z, high x low z, low x high z, high x high z.
  std::vector<std::array<float, 4>> heights;
  bool (*isStairs)(int col, int row) = [](int, int) { return false; };
  float (*getWallTop)(float height) = [](float height) { return height; };  // of the wall that is at least so high

  std::span<const House> houses;
  std::vector<Tree> trees;
  std::vector<Lamp> lamps;
  std::vector<Rock> rocks;
  std::vector<Place> tufts;  // of flowers, which stand in nobody's way
  std::vector<Gate> gates;
  std::span<const std::vector<Place>> fences;  // from post to post
  std::optional<Place> well, windmill, flag;
  std::optional<Bridge> bridge;
  std::span<const Ambience> ambience;
  std::span<const Place> fireflies;  // emitters, in the order of the map's script

  float GetHalfSize() const { return static_cast<float>(cells) * kCellSize / 2; }
  float ToWorld(float cell) const { return cell * kCellSize - GetHalfSize(); }
  const float* GetCellHeights(int col, int row) const { return heights[col + row * cells].data(); }
  float GetHeight(float x, float z) const;  // of the ground as it is drawn
  float GetBridgeHeight(float x) const;     // of its floor

  void Shape(float (*getHeight)(float x, float z));
  void AddGate(const Gate& gate);  // with its lamps
  // `getWood` tells how dense the trees stand at a place, from 0 to 1; below 0 none may.
  void PlantTrees(std::uint32_t seed, float (*getWood)(Place at));
};

// What plans are drawn with.
float Smooth(float from, float to, float value);
float Noise(float x, float z, int spot, int seed);
float Distance(Place a, Place b);
float DistanceToLine(Place p, Place a, Place b);
float DistanceToLines(Place p, std::span<const std::vector<Place>> lines);
float DistanceToGates(Place p, std::span<const Gate> gates);  // to the edge of the nearest round

// The middle of a cell to walk on, on a map with so many of them along each side.
constexpr Place ToPlace(places::Cell cell, int size) {
  const auto convert = [size](int at) { return static_cast<float>(2 * at + 1 - size) * kCellSize / 4; };
  return {convert(cell.x), convert(cell.y)};
}

}  // namespace village
