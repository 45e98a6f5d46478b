#pragma once

#include <string_view>

// What the makers of the two maps and the server agree on. Cells are those to walk on: x runs east, y north. All that
// are named here are free, but for the flag's.
namespace places {

struct Cell {
  int x = 0, y = 0;
  bool operator==(const Cell&) const = default;
};

struct Area {
  Cell low, high;  // both included
  constexpr bool Has(Cell cell) const {
    return cell.x >= low.x && cell.x <= high.x && cell.y >= low.y && cell.y <= high.y;
  }
};

// Names of maps leave out the ending.
inline constexpr std::string_view kVillage = "pondvillage", kMeadow = "meadow";
inline constexpr int kVillageSize = 200, kMeadowSize = 120;  // cells along each side

// The cells around a portal's own are free too.
struct Portal {
  std::string_view map;
  Cell at;
  std::string_view toMap;
  Cell arrival;
};
inline constexpr Portal kSouthGate{kVillage, {100, 21}, kMeadow, {60, 98}};
inline constexpr Portal kEastGate{kVillage, {180, 89}, kMeadow, {21, 60}};
inline constexpr Portal kMeadowNorthGate{kMeadow, {60, 104}, kVillage, {98, 27}};
inline constexpr Portal kMeadowWestGate{kMeadow, {15, 60}, kVillage, {174, 89}};
inline constexpr Portal kPortals[] = {kSouthGate, kEastGate, kMeadowNorthGate, kMeadowWestGate};

// In the village.
inline constexpr Cell kStart{100, 92};  // of newcomers, and of those who return
inline constexpr Cell kGardener{96, 104}, kInnkeeper{101, 118}, kSmith{115, 108}, kShopkeeper{87, 111};
inline constexpr Cell kStorekeeper{109, 96}, kShowman{92, 96}, kSignpost{103, 97}, kGuildFlag{104, 104};
inline constexpr Cell kSpareCells[] = {{96, 88}, {104, 88}, {107, 102}, {92, 101}, {100, 108}};
inline constexpr Area kCrowd{{94, 66}, {107, 88}};  // south of the green

// In the meadow.
inline constexpr Cell kHunter{64, 97};
inline constexpr Area kMonsterField{{36, 38}, {80, 86}};
// Parts of it: for newcomers between the gates, and for those who know how to fight.
inline constexpr Area kTameField{{44, 68}, {76, 86}}, kWildField{{54, 38}, {80, 50}};

}  // namespace places
