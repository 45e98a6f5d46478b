// How a guide starts and ends, and what the player is told of it.
#include <cstdlib>

#include "app/messages.h"
#include "base/code_page.h"
#include "game/notices.h"
#include "quest/navi_mgr.h"
#include "replay/replay_mgr.h"
#include "ui/text/tag_text.h"
#include "ui/window_mgr.h"
#include "windows/hud/navigation_wnd.h"

namespace {

// The texts stand in the order of the codes.
const char* GetResultText(int code) {
  constexpr int kUnclearGoalText = 2294, kArrivedText = 2303, kSameGoalText = 2312, kGoToCellText = 2313;
  if (code == CNaviMgr::kSameGoal) return GetMsgString(kSameGoalText);
  if (code == CNaviMgr::kGoToCell) return GetMsgString(kGoToCellText);
  if (code >= CNaviMgr::kArrived && code <= CNaviMgr::kGoalIsHere) return GetMsgString(kArrivedText + code);
  if (code < CNaviMgr::kUnclearGoal || code > CNaviMgr::kChooseGoal) return "NoMsg.";
  return GetMsgString(kUnclearGoalText + code - CNaviMgr::kUnclearGoal);
}

template <class... Args>
void SayAsGuide(int message, const Args&... args) {
  constexpr std::size_t kLongestLine = 249;
  Chat(CutText(FormatMsg(message, args...), kLongestLine), kChatAmber);
}

void SayHowToPass(const CNavi_Link& link) {
  constexpr int kUse = 2316, kGoToMap = 2317, kChooseMap = 2318, kTakeAirship = 2319, kTakeWarp = 2320;
  const int how = link.GetKind() == CNavi_Link::kCarrier   ? kGoToMap
                  : link.IsService()                       ? kChooseMap
                  : link.GetKind() == CNavi_Link::kAirship ? kTakeAirship
                                                           : kTakeWarp;
  if (how != kTakeWarp) SayAsGuide(kUse, link.GetName());
  SayAsGuide(how, link.GetDestMapName());
}

// Numbers from 0 to the greatest between slashes; none unless there are just so many.
std::vector<int> ParseSlashedNumbers(std::string_view text, std::size_t count, int greatest) {
  std::vector<int> numbers;
  for (std::size_t start = 0, end = 0; end != text.npos; start = end + 1) {
    end = text.find('/', start);
    const std::string_view part = text.substr(start, end - start);
    const int number = ParseNumber(part);
    if (part.empty() || number < 0 || number > greatest) return {};
    numbers.push_back(number);
  }
  return numbers.size() == count ? numbers : std::vector<int>();
}

}  // namespace

UINavigationWnd* CNaviMgr::GetWindow() { return UIWindowMgr::GetInstance().Get<UINavigationWnd>(kWndNavigation); }

void CNaviMgr::ShowWindow() {
  if (UINavigationWnd* window = GetWindow()) return window->SyncWithNaviMgr();
  UIWindowMgr::GetInstance().MakeWindow(kWndNavigation);
}

bool CNaviMgr::NavigateTo(const NaviRequest& request) {
  if (request.kind < NaviEntry::kCell || request.kind > NaviEntry::kMonster) return false;
  CNaviMap* map = FindMapByNameOrAlias(request.mapName);
  if (!map) return false;
  NaviEntry target(request.kind, map);
  if (request.kind == NaviEntry::kNpc) target = {request.kind, map->FindNpcAt(request.x, request.y)};
  if (request.kind == NaviEntry::kMonster) target = {request.kind, map->FindMonsterByValue(request.targetId)};
  if (!target) {
    ShowResultMessage(kNotInTables, kChatOnly);
    return false;
  }

  ClearRoute();
  m_target = m_shown = target;
  m_queryText = target.m_object ? map->m_name + ' ' + target.m_object->GetName() : map->m_name;
  m_noWindow = request.noWindow && !GetWindow();
  SetOptionBits(request.options);
  const int code = PlanRoute(request.x, request.y);
  ShowResultMessage(code, kChatOnly);
  if (code < 0) {
    if (GetWindow()) ShowWindow();  // what it has listed is gone
    return false;
  }
  m_guiding = 1;
  if (!m_noWindow) ShowWindow();
  RecordRequestForReplay(request);
  return true;
}

int CNaviMgr::PlanRoute(int x, int y) {
  if (IsAtTarget(x, y)) {
    SetGoalToTarget(x, y);  // the panel tells the goal's cell
    return kGoalIsHere;
  }
  const int code = PlanOnCurrentMap(x, y);
  if (code == kOnOtherMap) {
    if (!PrepareGoal(x, y)) return kNoGoal;
    if (!PrepareStart()) return kNoStart;
    m_routeCost = FindRoute(m_route, !m_target.HasCell(), m_optService, m_optScroll, m_optPlane, m_serviceMode);
    if (m_routeCost == 0) return kNoRoute;
  } else if (code != kGoToCell) {
    return code;
  }
  return UpdateGuide();
}

bool CNaviMgr::IsAtTarget(int x, int y) const {
  Point player;
  if (!m_target || !m_target.HasCell() || m_target.m_map != FindCurrentMap()) return false;
  const Point cell = GetTargetCell(x, y);
  return QueryPlayerCellPos(player.x, player.y) && cell.x >= player.x - 1 && cell.x <= player.x + 1 &&
         cell.y >= player.y - 1 && cell.y <= player.y + 1;
}

int CNaviMgr::PlanOnCurrentMap(int x, int y) {
  m_routeStep = -1;
  const CNaviMap* map = FindCurrentMap();
  if (!map) return kUnknownMap;
  if (m_target.m_kind == NaviEntry::kCell && (x < 0 || y < 0)) return kNoGoal;
  if (m_target.m_map != map) return kOnOtherMap;
  if (m_target.m_kind == NaviEntry::kMap) return kMapIsHere;
  if (m_target.m_kind == NaviEntry::kMonster) return kMonsterIsHere;

  Point player;
  if (!QueryPlayerCellPos(player.x, player.y)) return kNoPlayer;
  AttachCurrentMapGrid();
  const Point cell = GetTargetCell(x, y);
  if (!PlanWalkToTarget(player, cell, false)) return kOnOtherMap;  // perhaps by way of one
  SetGoalToTarget(x, y);
  if (m_path.m_cells.size() < 3) return kGoalIsHere;  // he stands at the pedestal's foot
  m_showPath = m_arriveWatch = true;
  SetDisplayMode(kGuiding);
  return kGoToCell;
}

void CNaviMgr::ShowResultMessage(int code, int outputKind) {
  constexpr int kGuideSays = 2315;
  const char* text = GetResultText(code);
  if (outputKind == kChatAndBox || outputKind == kChatOnly) {
    SayAsGuide(kGuideSays, text);
    if (const CNavi_Link* link = GetRouteLink(m_routeStep); link && code == kGoToLink) SayHowToPass(*link);
  }
  if (outputKind == kChatAndBox || outputKind == kBoxOnly) NoticeBox(text);
}

void CNaviMgr::ForgetWay() {
  m_route.clear();
  m_routeCost = 0;
  m_routeStep = -1;
  m_path = {};
  m_pathPoints.clear();
  m_showPath = m_arriveWatch = false;
  m_markerTex = {};
  m_guiding = 0;
}

void CNaviMgr::ClearRoute() {
  ForgetWay();
  m_ground = nullptr;
  m_target = m_shown = {};
  m_displayMode = kIdle;
  m_searchResults.clear();
  m_searchKind = CNaviMap::kEverything;
  m_queryText.clear();
  SetOptionBits(0);
  m_serviceMode = 0;
  m_previewMode = kNoPreview;
  m_infoLines.clear();
  ClearPicture();
}

// The window goes on to tell of whom it has led to. A cell says nothing, and can't be chosen there.
void CNaviMgr::EndGuide() {
  const NaviEntry target = m_target;
  ClearRoute();
  if (m_noWindow) return;
  if (target.m_kind != NaviEntry::kCell) m_shown = target;
  m_displayMode = kShowing;
  if (UINavigationWnd* window = GetWindow()) window->SyncWithNaviMgr();
}

void CNaviMgr::SetOptionBits(int options) {
  m_optService = options & 1;
  m_optScroll = options & 2;
  m_optPlane = options & 4;
}

int CNaviMgr::CommitSelection() {
  if (m_shown.m_kind == NaviEntry::kStep) return kChooseGoal;
  if (!m_shown || m_shown.m_kind == NaviEntry::kCell) return kNoGoal;
  m_target = m_shown;
  ForgetWay();  // it led to the last target
  m_displayMode = kShowing;
  return 0;
}

bool CNaviMgr::SetDisplayMode(int mode) {
  if (mode < kIdle || mode > kGuiding) return false;
  m_displayMode = mode;
  if (UINavigationWnd* window = GetWindow()) window->UpdateStatusText(mode);
  return true;
}

Point CNaviMgr::ParseCellPair(std::string_view text) {
  const std::vector<int> numbers = ParseSlashedNumbers(text, 2, 500);
  return numbers.empty() ? Point{-1, -1} : Point{numbers[0], numbers[1]};
}

bool CNaviMgr::ParseOptionFlags(std::string_view text, bool& first, bool& second, bool& third) {
  const std::vector<int> flags = ParseSlashedNumbers(text, 3, 1);
  if (flags.empty()) return false;
  first = flags[0];
  second = flags[1];
  third = flags[2];
  return true;
}

void CNaviMgr::RecordRequestForReplay(const NaviRequest& request) {
  constexpr int kNavigateEvent = 910, kLength = 54, kNameField = 30;
  CReplayMgr& replay = CReplayMgr::GetInstance();
  if (replay.GetState() != CReplayMgr::kRecording) return;
  ByteWriter event;
  event.U16(CReplayMgr::kEventRecord).U16(kNavigateEvent).U16(kLength).Text(request.mapName, kNameField);
  event.I32(request.kind).U8(request.options).U8(request.noWindow).I32(request.x).I32(request.y).I32(request.targetId);
  replay.AppendReplayRecord(event.Data(), CReplayMgr::kUnstamped);
}
