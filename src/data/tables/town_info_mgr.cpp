#include "data/tables/town_info_mgr.h"

#include "data/scripts/info_script.h"

namespace {

constexpr const char* kPictures[] = {
    "유저인터페이스\\Information\\Store.bmp",      "유저인터페이스\\Information\\Weaponshop.bmp",
    "유저인터페이스\\Information\\ArmorShops.bmp", "유저인터페이스\\Information\\Smithy.bmp",
    "유저인터페이스\\Information\\Guide.bmp",      "유저인터페이스\\Information\\Inn.bmp",
    "유저인터페이스\\Information\\vuruv.bmp",
};

void AddTown(std::string_view mapName, std::string_view name, int x, int y, int kind) {
  CTownInfoMgr::GetInstance()->AddTownInfo(mapName, name, x, y, kind);
}

constexpr NativeFunction kFunctions[] = {{"AddTownInfo", CallInfoFunction<AddTown>}};

}  // namespace

bool CTownInfoMgr::Load() { return RunInfoScript("System/Towninfo.lub", "CTownInfoMgr", kFunctions); }

void CTownInfoMgr::AddTownInfo(std::string_view mapName, std::string_view name, int x, int y, int kind) {
  const bool isKnown = kind >= 0 && kind < static_cast<int>(std::size(kPictures));
  m_townInfo[std::string(mapName)].push_back({std::string(name), x, y, isKnown ? kPictures[kind] : ""});
}

TOWN_INFO CTownInfoMgr::GetTownInfo(std::string_view mapName, int index) const {
  const auto town = m_townInfo.find(mapName.substr(0, mapName.find('.')));
  if (town == m_townInfo.end() || index < 0 || index >= static_cast<int>(town->second.size())) return {};
  return town->second[index];
}
