#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "base/single.h"

struct TOWN_INFO {
  std::string m_name;
  int m_x = -1, m_y = -1;  // -1 in an empty record
  std::string m_picturePath;
};

// Shops, smithies, inns and other places that the small map marks.
class CTownInfoMgr : public Single<CTownInfoMgr> {
 public:
  bool Load();
  void AddTownInfo(std::string_view mapName, std::string_view name, int x, int y, int kind);
  // The map's name may have its ending. An empty record when there is no such place.
  TOWN_INFO GetTownInfo(std::string_view mapName, int index) const;

 private:
  std::map<std::string, std::vector<TOWN_INFO>, std::less<>> m_townInfo;
};
