// The guide as a replay keeps it. What belongs to the tables is written by names and cells, and looked up again.
#include <algorithm>
#include <cstring>

#include "base/tagged_chunk.h"
#include "quest/navi_mgr.h"
#include "ui/window_mgr.h"

namespace {

enum NaviTag : std::uint16_t {
  kTagStart = 8000,
  kTagEnd,
  kTagService,
  kTagScroll,
  kTagPlane,
  kTagServiceMode,
  kTagResult,
  kTagShown,
  kTagTarget,
  kTagWndX,
  kTagWndY,
  kTagCompact,
  kTagDisplayMode,
  kTagGuiding,
  kTagSearchKind,
  kTagQuery,
  kTagPreviewMode,
  kTagShowPath,
  kTagRouteCost,
  kTagArriveWatch,
  kTagRouteStep,
  kTagPathEnds,
  kTagLink,
  kTagNoWindow,
};

void PutCountedText(ByteWriter& record, std::string_view text) {
  text = text.substr(0, UINT16_MAX);
  record.U16(static_cast<std::uint16_t>(text.size())).Raw(text);
}

std::string ReadCountedText(ByteReader& record) { return record.Text(record.U16()); }

// As much of the value as the chunk has.
void RestoreValue(int& value, ByteSpan data) {
  if (!data.empty()) std::memcpy(&value, data.data(), std::min(data.size(), sizeof value));
}

void RestoreValue(bool& value, ByteSpan data) {
  if (!data.empty()) value = data[0];
}

void RestoreChoice(int& value, ByteSpan data, int last) {
  RestoreValue(value, data);
  if (value < 0 || value > last) value = 0;
}

}  // namespace

Bytes CNaviMgr::SaveState() const {
  ChunkWriter state(kTagStart);
  state.U8(kTagService, m_optService).U8(kTagScroll, m_optScroll).U8(kTagPlane, m_optPlane);
  state.I32(kTagServiceMode, m_serviceMode);
  for (const CNavi_Link* link : m_route) state.Span(kTagLink, BuildLinkRecord(*link));
  state.I32(kTagWndX, m_wndX).I32(kTagWndY, m_wndY).U8(kTagCompact, m_wndCompact).I32(kTagGuiding, m_guiding);
  state.I32(kTagSearchKind, m_searchKind).I32(kTagPreviewMode, m_previewMode).U8(kTagShowPath, m_showPath);
  state.I32(kTagRouteCost, m_routeCost).U8(kTagArriveWatch, m_arriveWatch).I32(kTagRouteStep, m_routeStep);
  state.U8(kTagNoWindow, m_noWindow).I32(kTagDisplayMode, m_displayMode);
  if (!m_queryText.empty()) state.Text(kTagQuery, m_queryText);
  for (const NaviSearchResult& result : m_searchResults) state.Span(kTagResult, BuildPairRecord(result));
  if (m_shown) state.Span(kTagShown, BuildPairRecord(m_shown));
  if (m_target) state.Span(kTagTarget, BuildPairRecord(m_target));
  // The reader takes the last cell for the goal. On the way to a cell of another map, the path only ends at a link.
  const auto& cells = m_path.m_cells;
  const bool leadsToCell = m_target && m_target.m_kind == NaviEntry::kCell;
  if (cells.size() >= 2 || leadsToCell) {
    const Point first = cells.empty() ? GetGoalPos() : Point{cells.front().x, cells.front().y};
    const Point last = leadsToCell ? GetGoalPos() : Point{cells.back().x, cells.back().y};
    state.Span(kTagPathEnds, ByteWriter().I32(first.x).I32(first.y).I32(last.x).I32(last.y).Data());
  }
  return state.Take();
}

int CNaviMgr::RestoreState(ByteSpan state) {
  UIWindowMgr::GetInstance().DeleteWindow(kWndNavigation);
  ClearRoute();
  ByteReader reader(state);
  if (reader.U16() != kTagStart) return -1;
  reader.Skip(sizeof(std::uint32_t));
  m_goalMap = nullptr;
  bool isWhole = false;
  while (!isWhole && reader.Left() > 0) {
    const int tag = reader.U16();
    const ByteSpan data = reader.Span(reader.U32());
    if (!reader.Ok()) break;
    RestoreChunk(tag, data);
    isWhole = tag == kTagEnd;
  }
  if (!GetRouteLink(m_routeStep)) m_routeStep = -1;
  if (isWhole) ResumeGuide();
  return static_cast<int>(reader.Position());
}

void CNaviMgr::RestoreChunk(int tag, ByteSpan data) {
  switch (tag) {
      // clang-format off
    case kTagService:     return RestoreValue(m_optService, data);
    case kTagScroll:      return RestoreValue(m_optScroll, data);
    case kTagPlane:       return RestoreValue(m_optPlane, data);
    case kTagServiceMode: return RestoreValue(m_serviceMode, data);
    case kTagWndX:        return RestoreValue(m_wndX, data);
    case kTagWndY:        return RestoreValue(m_wndY, data);
    case kTagCompact:     return RestoreValue(m_wndCompact, data);
    case kTagGuiding:     return RestoreValue(m_guiding, data);
    case kTagShowPath:    return RestoreValue(m_showPath, data);
    case kTagRouteCost:   return RestoreValue(m_routeCost, data);
    case kTagArriveWatch: return RestoreValue(m_arriveWatch, data);
    case kTagRouteStep:   return RestoreValue(m_routeStep, data);
    case kTagNoWindow:    return RestoreValue(m_noWindow, data);
    case kTagDisplayMode: return RestoreChoice(m_displayMode, data, kGuiding);
    case kTagSearchKind:  return RestoreChoice(m_searchKind, data, NaviEntry::kMonster);
    case kTagPreviewMode: return RestoreChoice(m_previewMode, data, kSprite);
      // clang-format on
    case kTagQuery:
      m_queryText = ByteReader(data).Text(data.size());
      break;
    case kTagResult:
      if (const NaviEntry result = ReadPairRecord(data)) m_searchResults.push_back(result);
      break;
    case kTagShown:
      m_shown = ReadPairRecord(data);
      break;
    case kTagTarget:
      m_target = ReadPairRecord(data);
      if (m_target.m_kind != NaviEntry::kCell) RestoreGoal(-1, -1);  // there may be no path to tell it
      break;
    case kTagLink:
      if (CNavi_Link* link = FindLinkByRecord(data)) m_route.push_back(link);
      break;
    case kTagPathEnds: {
      ByteReader ends(data);
      ends.Skip(2 * sizeof(std::int32_t));
      const Point last{ends.I32(), ends.I32()};
      RestoreGoal(std::clamp(last.x, -1, INT16_MAX), std::clamp(last.y, -1, INT16_MAX));
      AttachCurrentMapGrid();
      break;
    }
    default:
      break;
  }
}

bool CNaviMgr::RestoreGoal(int x, int y) { return SetGoalToTarget(x, y); }

// ---- Records ----

Bytes CNaviMgr::BuildObjectRecord(const CNavi_Object& object) {
  ByteWriter record;
  record.I32(object.GetKind()).I32(object.GetValue()).I32(object.GetPos().x).I32(object.GetPos().y);
  PutCountedText(record, object.GetName());
  PutCountedText(record, object.GetName2());
  PutCountedText(record, GetNaviMapName(object.GetMap()));
  return record.Take();
}

Bytes CNaviMgr::BuildLinkRecord(const CNavi_Link& link) {
  ByteWriter record;
  record.Span(BuildObjectRecord(link)).I32(link.GetArrival().x).I32(link.GetArrival().y);
  PutCountedText(record, link.GetDestMapName());
  return record.Take();
}

Bytes CNaviMgr::BuildPairRecord(const NaviEntry& entry) {
  if (!entry) return {};
  ByteWriter record;
  record.I32(entry.m_kind);
  if (!entry.m_object) {
    record.Raw(entry.m_map->m_name);
  } else if (entry.m_kind != NaviEntry::kStep) {
    record.Span(BuildObjectRecord(*entry.m_object));
  }
  return record.Take();
}

NaviEntry CNaviMgr::ReadPairRecord(ByteSpan record) const {
  ByteReader reader(record);
  const int kind = reader.I32();
  if (kind == NaviEntry::kNpc || kind == NaviEntry::kMonster) return {kind, FindObjectByRecord(reader.Rest())};
  if (kind != NaviEntry::kCell && kind != NaviEntry::kMap) return NaviEntry(kind);
  CNaviMap* map = FindMapByName(reader.Text(reader.Left()));
  return map ? NaviEntry(kind, map) : NaviEntry();
}

// One that is cut short has no map.
CNavi_Object CNaviMgr::ReadObjectRecord(ByteReader& record) const {
  const int kind = record.I32(), value = record.I32();
  const Point pos{record.I32(), record.I32()};
  const std::string name = ReadCountedText(record), name2 = ReadCountedText(record), map = ReadCountedText(record);
  return {kind, value, name, name2, pos, record.Ok() ? FindMapByName(map) : nullptr};
}

// Between the two lie the links.
constexpr int kLastPersonKind = 198, kFirstMonsterKind = 300, kLastMonsterKind = 398;

CNavi_Object* CNaviMgr::FindObjectByRecord(ByteSpan record) const {
  ByteReader reader(record);
  const CNavi_Object saved = ReadObjectRecord(reader);
  const CNaviMap* map = saved.GetMap();
  const int kind = saved.GetKind();
  const bool isPerson = kind >= CNavi_Object::kFirstNpc && kind <= kLastPersonKind;
  const bool isMonster = kind >= kFirstMonsterKind && kind <= kLastMonsterKind;
  if (!map || !(isPerson || isMonster)) return nullptr;
  if (kind > CNavi_Object::kLastNpc) return map->FindMonsterByName(saved.GetName());
  CNavi_Object* npc = map->FindNpcAt(saved.GetPos().x, saved.GetPos().y);
  return npc && npc->GetName() == saved.GetName() ? npc : nullptr;
}

CNavi_Link* CNaviMgr::FindLinkByRecord(ByteSpan record) const {
  ByteReader reader(record);
  const CNavi_Object entrance = ReadObjectRecord(reader);
  const Point arrival{reader.I32(), reader.I32()};
  const CNavi_Link saved(entrance, FindMapByName(ReadCountedText(reader)), arrival);
  if (saved.GetKind() <= kLastPersonKind || saved.GetKind() >= kFirstMonsterKind || !saved.GetMap() ||
      !saved.GetDestMap())
    return nullptr;
  for (const auto& link : saved.GetMap()->m_links) {
    if (*link == saved) return link.get();
  }
  return nullptr;
}
