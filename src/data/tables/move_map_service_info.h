#pragma once

#include <map>
#include <string>
#include <utility>
#include <vector>

// What the scripts tell the world map: where the moving service takes players from each map, and maps whose place on
// the small map differs from the rule.
struct CVuruvMoveMapServiceInfo {
  static CVuruvMoveMapServiceInfo& GetInstance() {
    static CVuruvMoveMapServiceInfo info;
    return info;
  }

  std::map<std::string, std::vector<std::string>, std::less<>> m_serviceMaps;
  std::map<std::string, std::pair<float, float>, std::less<>> m_miniMapPositions;
};
