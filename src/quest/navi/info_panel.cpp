// What the guide's window shows of a map, a person, a monster or a step: lines, a picture, a sprite.
#include <utility>

#include "app/messages.h"
#include "base/code_page.h"
#include "base/text.h"
#include "data/client_context.h"
#include "quest/navi_mgr.h"
#include "render/texture_mgr.h"

namespace {

constexpr int kPanelLeft = 10, kNameRow = 45, kHowRow = 123, kWhereRow = 141, kFootRow = 157;

// Null where there is none: many maps have no picture, and that is no fault.
CTexture* FindPanelPicture(std::string_view name) {
  const std::string path = FormatToString("유저인터페이스\\%s.bmp", name);
  if (!CResourceCache::GetInstance().IsExist(path)) return nullptr;
  CTexture* texture = CTextureMgr::GetInstance().GetTexture(path, false, true);
  return texture->m_imageWidth > 1 ? texture : nullptr;  // a damaged file leaves one clear texel
}

}  // namespace

void CNaviMgr::ClearPicture() {
  m_markX = m_markY = -1;
  m_pictureTex = nullptr;
  m_previewSpr = {};
  m_previewAct = {};
}

bool CNaviMgr::BuildTargetInfo() {
  if (!m_shown) return false;
  ClearPicture();
  BuildInfoLines(m_shown);
  const int kind = m_shown.m_kind;
  m_previewMode = kind == NaviEntry::kNpc || kind == NaviEntry::kMonster ? kSprite : kPicture;
  if (m_previewMode == kSprite) LoadPreview();

  const CNaviMap* map = m_shown.m_map;
  const bool isOutdoor = map && map->GetType() == CNaviMap::kOutdoor;
  m_pictureTex = FindPanelPicture(!map        ? "collection\\불의주문서"
                                  : isOutdoor ? "map\\" + map->m_name
                                              : "navigation_interface\\Interior");
  if (!m_pictureTex) {
    m_pictureTex = FindPanelPicture("navigation_interface\\NoImage");
  } else if (isOutdoor && kind != NaviEntry::kMap && kind != NaviEntry::kMonster) {
    const Point cell = m_shown.m_object ? m_shown.m_object->GetPos() : GetGoalPos();
    const Point mark = CellToMapPicture(m_shown.m_object ? map : m_goalMap, cell.x, cell.y, kPictureSize);
    m_markX = mark.x;
    m_markY = mark.y;
  }
  return true;
}

void CNaviMgr::LoadPreview() {
  const int job = m_shown.m_object->GetValue();
  if (job < 0) return;
  CResourceCache& cache = CResourceCache::GetInstance();
  const char* folders[] = {"npc\\", "몬스터\\"};
  if (m_shown.m_kind == NaviEntry::kMonster) std::swap(folders[0], folders[1]);
  for (const char* folder : folders) {
    const std::string stem = folder + CClientContext::GetInstance().GetJobName(job);
    if (!cache.IsExist(stem + ".spr") || !cache.IsExist(stem + ".act")) continue;
    m_previewSpr = ResRef(cache.Get<CSprRes>(stem + ".spr"));
    m_previewAct = ResRef(cache.Get<CActRes>(stem + ".act"));
    return;
  }
}

// ---- Lines ----

bool CNaviMgr::BuildInfoLines(const NaviEntry& entry) {
  constexpr int kGoalAt = 2292;
  if (!entry) return false;
  m_infoLines.clear();
  if (entry.m_kind == NaviEntry::kStep) {
    AddStepLines(static_cast<const CNavi_Link&>(*entry.m_object));
    return true;
  }
  if (const CNavi_Object* object = entry.m_object) {
    AddNameLines(kSprite, kPanelLeft, kNameRow, object->GetName());
    if (entry.m_kind == NaviEntry::kMonster) {
      AddMonsterLines(*object);
    } else {
      AddInfoLine(kSprite, 77, 99, FormatToString("( %d %d )", object->GetPos().x, object->GetPos().y));
    }
  }
  AddNameLines(kPicture, kPanelLeft, kNameRow, entry.m_map->GetDisplayName());
  if (entry.m_kind == NaviEntry::kCell)
    AddInfoLine(kPicture, kPanelLeft, kFootRow, FormatMsg(kGoalAt, m_goalX, m_goalY));
  return true;
}

void CNaviMgr::AddMonsterLines(const CNavi_Object& monster) {
  constexpr int kBossLevel = 2261, kLevel = 2262, kFirstElement = 2263, kFirstSize = 2273, kFirstRace = 2276;
  // Texts for 1 to the count, and one after them for all else.
  const auto choose = [](int first, int value, int count) {
    return first + (value >= 1 && value <= count ? value - 1 : count);
  };
  const auto [level, traits] = monster.GetPos();
  const int element = traits >> 16 & 0xFF, size = traits >> 8 & 0xFF, race = traits & 0xFF;
  AddInfoLine(kSprite, kPanelLeft, kFootRow,
              FormatMsg(monster.GetKind() == CNavi_Object::kBoss ? kBossLevel : kLevel, level));
  AddInfoLine(kSprite, 93, 59, FormatMsg(choose(kFirstElement, element % 10, 9), element / 20));
  AddInfoLine(kSprite, 112, 87, GetMsgString(choose(kFirstSize, size, 2)));
  AddInfoLine(kSprite, 100, 73, GetMsgString(choose(kFirstRace, race, 9)));
}

void CNaviMgr::AddStepLines(const CNavi_Link& link) {
  constexpr int kClickScroll = 2286, kUseService = 2287, kClickNpc = 2288, kGoTo = 2289, kByAirship = 2290,
                kByWarp = 2291;
  const auto add = [this](int row, std::string_view text) { AddInfoLine(kPicture, kPanelLeft, row, text); };
  const std::string& destination = link.GetDestMap()->GetDisplayName();
  if (link.IsScroll()) {
    add(kNameRow, FormatMsg(kClickScroll, destination));
    add(kFootRow, destination);
  } else {
    AddNameLines(kPicture, kPanelLeft, kNameRow, link.GetMap()->GetDisplayName());
    add(kFootRow, FormatToString("%s (%d %d)", link.GetMap()->m_name, link.GetPos().x, link.GetPos().y));
  }
  if (link.IsScroll() || link.GetKind() == CNavi_Link::kCarrier) {
    add(kHowRow, GetMsgString(kUseService));
    add(kWhereRow, GetMsgString(kClickNpc));
  } else if (link.IsService()) {
    add(kHowRow, GetMsgString(kUseService));
    add(kWhereRow, FormatMsg(kGoTo, link.GetDestMapName()));
  } else if (link.GetKind() == CNavi_Link::kAirship) {
    add(kHowRow, GetMsgString(kByAirship));
    add(kWhereRow, FormatMsg(kGoTo, destination));
  } else {
    add(kHowRow, GetMsgString(kByWarp));
  }
}

void CNaviMgr::AddInfoLine(int style, int x, int y, std::string_view text) {
  constexpr std::size_t kLongestLine = 49;
  m_infoLines.push_back({style, x, y, std::string(CutText(text, kLongestLine))});
}

int CNaviMgr::AddNameLines(int style, int x, int y, std::string_view text) {
  constexpr int kMostLetters = 100, kLettersInLine = 11, kLineStep = 14;
  m_infoLines.push_back({style, x, y, "["});
  int lines = 1;
  for (int letter = 1; letter < kMostLetters && !text.empty(); ++letter) {
    if (letter % kLettersInLine == 0) m_infoLines.push_back({style, x, y + kLineStep * lines++, ""});
    const int length = CharLength(text);
    m_infoLines.back().m_text += text.substr(0, length);
    text.remove_prefix(length);
  }
  m_infoLines.back().m_text += ']';
  return lines;
}

// ---- The route and its target ----

CNavi_Link* CNaviMgr::GetRouteLink(int index) const {
  return index >= 0 && index < GetRouteLength() ? m_route[index] : nullptr;
}

NaviEntry CNaviMgr::GetRouteStepEntry(int index) const {
  CNavi_Link* link = GetRouteLink(index);
  return link ? NaviEntry(NaviEntry::kStep, link) : m_target;
}

bool CNaviMgr::SelectRouteStep(int index) {
  m_shown = GetRouteStepEntry(index);
  return BuildTargetInfo();
}

bool CNaviMgr::FormatTargetText(std::string& text, std::size_t size) const {
  constexpr std::string_view kMore = "...";
  if (!m_target || size <= kMore.size()) return false;
  const Point cell = GetTargetCell(m_goalX, m_goalY);
  text = m_target.m_map->m_name;
  if (m_target.HasCell()) text += FormatToString(" %d %d", cell.x, cell.y);
  if (text.size() >= size) text = std::string(CutText(text, size - 1 - kMore.size())).append(kMore);
  return true;
}

bool CNaviMgr::IsTargetOnMap(std::string_view mapName) const {
  const CNaviMap* map = m_shown.m_map;
  return map && (map->m_name == mapName || map->m_name == CResourceCache::GetInstance().TranslateMapName(mapName));
}

Point CNaviMgr::CellToMapPictureByName(std::string_view mapName, int x, int y, int size) const {
  return CellToMapPicture(FindMapByNameOrAlias(mapName), x, y, size);
}
