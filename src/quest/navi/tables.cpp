// The route guide's tables, as the scripts tell them row by row.
#include <algorithm>
#include <utility>

#include "app/home_text.h"
#include "base/errors.h"
#include "base/text.h"
#include "data/client_context.h"
#include "data/scripts/lua_host.h"
#include "quest/navi_mgr.h"
#include "res/resource.h"

namespace {

class NaviLoader {
 public:
  NaviLoader(CNaviMgr& guide, CLuaHost& host) : guide_(guide), host_(host) {}

  void Load() {
    LoadTable(kMostMaps, 1, HomeText("Map 루아 읽기 실패 %d", "Can't read map %d"), &NaviLoader::ReadMap);
    LoadTable(kMostObjects, 1, HomeText("Npc 루아 읽기 실패 %d", "Can't read NPC %d"), &NaviLoader::ReadNpc);
    LoadTable(kMostObjects, 1, HomeText("몬스터 루아 읽기 실패 %d", "Can't read monster %d"), &NaviLoader::ReadMonster);
    LoadTable(kMostObjects, 1, HomeText("Link 루아 읽기 실패 %d", "Can't read link %d"), &NaviLoader::ReadLink);
    LoadTable(kLastDistances, 3, HomeText("워프 길 정보 읽기 실패 %d", "Can't read the ways between links %d"),
              &NaviLoader::ReadLinkDistances);
    // Before the ways to people, which may start from a scroll.
    LoadTable(kMostScrolls, 1, HomeText("Scroll 정보 읽기 실패 %d", "Can't read scroll %d"), &NaviLoader::ReadScroll);
    LoadTable(kLastDistances, 3, HomeText("Npc 워프 길 정보 읽기 실패 %d", "Can't read the ways to NPCs %d"),
              &NaviLoader::ReadNpcDistances);
  }

 private:
  enum Row { kRead, kEnd, kFailed };
  static constexpr int kMostMaps = 1999, kMostObjects = 19999, kMostScrolls = 199, kLastDistances = 199999;
  static constexpr int kMostQuestions = 1'000'000;  // a table that takes more has a list without an end

  void LoadTable(int last, int step, std::string_view failure, Row (NaviLoader::*read)(int)) {
    questions_ = 0;
    for (int i = 1; i <= last; i += step) {
      const Row row = (this->*read)(i);
      const bool isBroken = row == kFailed || questions_ > kMostQuestions;
      if (isBroken) ShowErrorMessage(FormatToString(failure, i));
      if (isBroken || row == kEnd) return;
    }
  }

  template <class... Args>
  bool Ask(std::string_view function, std::string_view signature, const Args&... args) {
    return ++questions_ <= kMostQuestions && host_.CallFunc(function, signature, args...);
  }

  static NaviDistance MakeDistance(CNavi_Link* link, int cells) {
    return {link, std::clamp(cells, 0, CNaviMgr::kNoCost)};
  }

  Row ReadMap(int i) {
    CNaviMap map;
    if (!Ask("queryNavi_MapInfo", "d>ssddd", i, &map.m_name, &map.m_displayName, &map.m_type, &map.m_width,
             &map.m_height)) {
      return kFailed;
    }
    if (map.m_name.empty()) return kEnd;
    guide_.AddMap(std::move(map));
    return kRead;
  }

  // People, monsters and links begin alike. The object has no map when the tables lack it.
  template <class... More>
  Row ReadObject(std::string_view function, std::string_view signature, int i, CNavi_Object& object, More... more) {
    std::string map, name, name2;
    int id = 0, kind = 0, value = 0;
    Point pos;
    if (!Ask(function, signature, i, &map, &id, &kind, &value, &name, &name2, &pos.x, &pos.y, more...)) return kFailed;
    object = {kind, value, name, name2, pos, guide_.FindMapByName(map)};
    object.SetId(id);
    return map.empty() ? kEnd : kRead;
  }

  Row ReadNpc(int i) {
    CNavi_Object npc;
    const Row row = ReadObject("queryNavi_NpcInfo", "d>sdddssdd", i, npc);
    if (CNaviMap* map = npc.GetMap()) map->AddNpc(std::make_unique<CNavi_Object>(npc));
    return row;
  }

  Row ReadMonster(int i) {
    CNavi_Object monster;
    const Row row = ReadObject("queryNavi_MobInfo", "d>sdddssdd", i, monster);
    if (CNaviMap* map = monster.GetMap()) map->AddMonster(std::make_unique<CNavi_Object>(monster));
    return row;
  }

  Row ReadLink(int i) {
    CNavi_Object entrance;
    std::string destName;
    Point arrival;
    const Row row = ReadObject("queryNavi_LinkInfo", "d>sdddssddsdd", i, entrance, &destName, &arrival.x, &arrival.y);
    CNaviMap *map = entrance.GetMap(), *dest = guide_.FindMapByName(destName);
    if (!map || !dest) return row;
    auto link = std::make_unique<CNavi_Link>(entrance, dest, arrival);
    link->SetKind(entrance.GetKind());  // what it doesn't know becomes a warp
    map->AddLink(std::move(link));
    return row;
  }

  // A map, the ids of some things on it, and for each of them a list of ways.
  template <class ReadWays>
  Row ReadDistances(std::string_view mapFunction, std::string_view idFunction, int i, ReadWays readWays) {
    std::string name;
    int count = 0;
    if (!Ask(mapFunction, "d>sd", i, &name, &count)) return kFailed;
    if (name.empty()) return kEnd;
    const CNaviMap* map = guide_.FindMapByName(name);
    for (int j = 1, id = 0; map && j <= count && Ask(idFunction, "dd>d", i, j, &id); ++j) readWays(*map, j, id);
    return kRead;
  }

  Row ReadLinkDistances(int i) {
    return ReadDistances(
        "queryNavi_Distance_Map", "queryNavi_Distance_Link", i, [&](const CNaviMap& map, int j, int id) {
          CNavi_Link* link = map.FindLink(id, true);
          for (int k = 1; link; ++k) {
            std::string type = "NULL";
            int targetId = 0, cells = 0;
            if (!Ask("queryNavi_Distance_Pass", "ddd>sdd", i, j, k, &type, &targetId, &cells) || type == "NULL") return;
            if (CNavi_Link* beside = type == "P" ? map.FindLink(targetId, true) : nullptr) {
              link->AddDistance(MakeDistance(beside, cells));
            } else if (CNavi_Link* behind = type == "E" ? link->GetDestMap()->FindLink(targetId, true) : nullptr) {
              link->AddArrivalDistance(MakeDistance(behind, cells));
            }
          }
        });
  }

  Row ReadNpcDistances(int i) {
    return ReadDistances(
        "queryNavi_NpcDistance_Map", "queryNavi_NpcDistance_Link", i, [&](const CNaviMap& map, int j, int id) {
          CNavi_Object* npc = map.FindNpc(id, true);
          for (int k = 1; npc; ++k) {
            std::string fromName;
            int linkId = 0, cells = 0;
            if (!Ask("queryNavi_NpcDistance_Pass", "ddd>sdd", i, j, k, &fromName, &linkId, &cells)) return;
            if (linkId == 0 && cells == 0) return;
            const CNaviMap* from = guide_.FindMapByName(fromName);
            if (CNavi_Link* link = from ? from->FindLink(linkId, true) : guide_.FindScrollLink(linkId, true)) {
              npc->AddDistance(MakeDistance(link, cells));
            }
          }
        });
  }

  Row ReadScroll(int i) {
    std::string name = "NULL", destName = "NULL";
    int id = 0, value = 0;
    Point arrival;
    if (!Ask("queryNavi_Scroll", "d>sddsdd", i, &name, &id, &value, &destName, &arrival.x, &arrival.y)) return kFailed;
    if (name == "NULL" && destName == "NULL") return kEnd;
    CNaviMap* dest = guide_.FindMapByName(destName);
    if (!dest) return kRead;
    CNavi_Link& scroll = *guide_.m_scrollLinks.emplace_back(
        std::make_unique<CNavi_Link>(CNavi_Object(CNavi_Link::kScroll, value, name, "", {}, nullptr), dest, arrival));
    scroll.SetId(id);
    for (int j = 1, linkId = 0, cells = 0; Ask("queryNavi_Scroll_Pass", "dd>dd", i, j, &linkId, &cells); ++j) {
      if (linkId == 0 && cells == 0) break;
      if (CNavi_Link* link = dest->FindLink(linkId, true)) scroll.AddArrivalDistance(MakeDistance(link, cells));
    }
    return kRead;
  }

  CNaviMgr& guide_;
  CLuaHost& host_;
  int questions_ = 0;  // about the table at hand
};

}  // namespace

CNaviMgr& CNaviMgr::GetInstance() {
  static CNaviMgr instance;
  return instance;
}

bool CNaviMgr::LoadTables(CLuaHost& host) {
  ClearTables();
  NaviLoader(*this, host).Load();
  return true;
}

void CNaviMgr::ClearTables() {
  ClearRoute();  // it points into them
  m_goalMap = nullptr;
  m_goalX = m_goalY = 0;
  m_startLinks.clear();
  m_goalLinks.clear();
  m_scrollLinks.clear();
  m_mapsByName.clear();
  m_maps.clear();
}

CNaviMap& CNaviMgr::AddMap(CNaviMap map) {
  map.m_index = GetMapCount();
  CNaviMap& added = *m_maps.emplace_back(std::make_unique<CNaviMap>(std::move(map)));
  m_mapsByName.emplace(added.m_name, &added);
  return added;
}

CNaviMap* CNaviMgr::FindMapByName(std::string_view name) const {
  const auto found = m_mapsByName.find(name);
  return found != m_mapsByName.end() ? found->second : nullptr;
}

CNaviMap* CNaviMgr::FindMapByNameOrAlias(std::string_view name) const {
  CNaviMap* map = FindMapByName(name);
  return map ? map : FindMapByName(CResourceCache::GetInstance().TranslateMapName(name));
}

CNaviMap* CNaviMgr::FindCurrentMap() const { return FindMapByNameOrAlias(CClientContext::GetInstance().m_mapName); }
