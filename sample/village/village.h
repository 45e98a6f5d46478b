#pragma once

#include <span>
#include <vector>

// The sample map "pondvillage": where everything lies and stands. The ground with its light, the models on it and
// the server's places all follow this plan. World units as on the map: x runs east, z north, and what lies higher has
// the smaller height.
namespace village {

inline constexpr int kCells = 100;  // ground cells along each side; the cells to walk on are half as wide
inline constexpr float kCellSize = 10;
inline constexpr float kWaterLevel = 4;

// The sun stands in the south-west, so that house fronts lie in the light. Degrees, as the world file has them.
inline constexpr int kLightLongitude = 40, kLightLatitude = 42;

struct Place {
  float x = 0, z = 0;
};

// A village green with a well in its middle, roads from it to the south, the east and the pond, and in the west a
// terrace of two steps.
inline constexpr Place kWell{0, 0}, kPond{230, 215}, kSouthGate{4, -410}, kEastGate{410, -50};
inline constexpr float kGreenRadius = 62, kPondRadius = 105;

// Where a player arrives: cells to walk on, as the server counts them.
inline constexpr int kStartCellX = 100, kStartCellY = 92;

inline constexpr Place kWindmill{352, -150};
inline constexpr float kWindmillRadius = 16, kWindmillHeight = 62;

// A footbridge over the pond. Its deck lies level between two ramps.
struct Bridge {
  Place from, to;
  float width, deck, ramp;
};
inline constexpr Bridge kBridge{{150, 147.5f}, {300, 147.5f}, 15, -3, 15};
float GetBridgeHeight(float x);  // of its floor

// `turn` is a model's rotation about y in degrees: at 0 the front looks south, at 90 west, at 180 north.
struct House {
  Place at;
  float turn;
  float width, depth, height;  // the walls, and up to the ridge
  bool isOnTerrace = false;
};
std::span<const House> Houses();
Place ToHouse(const House& house, float x, float z);  // as seen from its middle: x to its left, z behind it

struct Tree {
  Place at;
  float height, crown;  // the crown's radius
  int kind;             // 0 broad-leaved, 1 conifer
  float turn;
};
const std::vector<Tree>& Trees();

// Lamp posts, 16 units high. Their light is warm; the two at the shrine on the terrace shine blue.
struct Lamp {
  Place at;
  bool isBlue = false;
};
std::span<const Lamp> Lamps();

// A fence runs from post to post.
std::span<const std::vector<Place>> Fences();

// Height of the ground as it is drawn.
float GetHeight(float x, float z);
// Corners of a ground cell in the files' order: low x low z, high x low z, low x high z, high x high z.
const float* GetCellHeights(int col, int row);
bool IsStairs(int col, int row);
float GetWallTop(float height);  // of the terrace's wall that reaches up to at least this height

// How far a place lies from the middle of the nearest road, and from the edges of the pond, the green and the field:
// negative inside.
float DistanceToRoad(float x, float z);
float DistanceToPond(float x, float z);
float DistanceToGreen(float x, float z);
float DistanceToField(float x, float z);

}  // namespace village
