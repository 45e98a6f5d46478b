#include <algorithm>
#include <bit>
#include <optional>
#include <utility>

#include "data/client_context.h"
#include "ui/manager/player_settings.h"
#include "ui/window_mgr.h"
#include "windows/hud/chat_tabs.h"

namespace {

constexpr char kPlaces[] = "UIRectInfo", kScreenWidth[] = "M_SCREENWIDTH", kScreenHeight[] = "M_SCREENHEIGHT",
               kChatX[] = "M_CHATWNDX", kChatY[] = "M_CHATWNDY";

// Settings of the window manager itself: name, value, and what a missing one becomes.
template <class Do>
void ForEachSetting(UIWindowMgr& windows, Do what) {
  what("M_ISDRAGALL", windows.m_isDragAll, 1);
  what("M_ISDRAWCOMPASS", windows.m_isDrawCompass, 0);
  what("M_MINIMAPARGB", windows.m_minimapArgb, UIWindowMgr::kTranslucentMinimap);
  what("M_CHATWNDSTATUS", windows.m_chatWndStatus);
  what("M_CHATWNDHEIGHT", windows.m_chatWndHeight);
  what(kChatX, windows.m_chatWndX);
  what(kChatY, windows.m_chatWndY);
  what("M_CHATWNDSHOW", windows.m_chatWndShow);
  what("CHATWNDSTICKON", windows.m_chatStickOn);
  what("ONSTSUBCHAT", windows.m_onStickSubChat);
  what("ONBTSUBCHAT", windows.m_onBattleSubChat);
  what("M_INPUTLINETOGGLE", windows.m_inputLineToggle);
  CClientContext::MemorialDungeon& dungeon = CClientContext::GetInstance().m_memorialDungeon;
  what("MEMORIALDUNWND.X", dungeon.wndX);
  what("MEMORIALDUNWND.Y", dungeon.wndY);
}

constexpr int kBesideMinimap = 150, kAboveBottom = 40;

// Within reach of the right or lower edge a window keeps its distance to it. Elsewhere it stays where it is, as long as
// the screen has room: those that lie side by side still do.
int FollowEdge(int place, int length, int screenBefore, int screen, int reach) {
  const int before = screenBefore - length, now = screen - length;  // the furthest places
  reach = std::min(reach, std::max(std::min(before, now), 0) / 3);
  if (place > std::max(before - reach, 0)) return place + now - before;
  return std::min(place, std::max(now - reach, 0));
}

Point FollowEdges(Point place, Size window, Size before, Size screen) {
  return {FollowEdge(place.x, window.width, before.width, screen.width, kBesideMinimap),
          FollowEdge(place.y, window.height, before.height, screen.height, kAboveBottom)};
}

}  // namespace

void UIWindowMgr::LoadUIRectInfo() {
  const PlayerSettings settings(kPlaces);
  if (!settings.Exists()) {
    ResetAllWndInfo();
    return;
  }
  if (const auto zoom = settings.GetNumber("m_minimapZoomWnd")) m_minimapZoom = std::bit_cast<float>(*zoom);
  ForEachSetting(*this, [&](const char* name, auto& value, std::optional<std::uint32_t> missing = {}) {
    const std::optional<std::uint32_t> stored = settings.GetNumber(name);
    if (stored || missing) value = static_cast<std::remove_reference_t<decltype(value)>>(stored ? *stored : *missing);
  });
  m_isDragAll = m_isDragAll != 0;
  if (m_minimapArgb != kOpaqueMinimap) m_minimapArgb = kTranslucentMinimap;
  for (WndInfo& info : m_wndInfo) info.Load(settings);
  FollowScreen({settings.GetNumber(kScreenWidth).value_or(m_screenWidth),
                settings.GetNumber(kScreenHeight).value_or(m_screenHeight)});
}

void UIWindowMgr::FollowScreen(Size stored) {
  m_largestScreen = {std::max(stored.width, m_screenWidth), std::max(stored.height, m_screenHeight)};
  const auto grow = [&](int& x, int& y, Size window) {
    const Point place = FollowEdges({x, y}, window, stored, m_largestScreen);
    x = place.x;
    y = place.y;
  };
  const auto move = [&](int id, int& x, int& y, Size window) {
    grow(x, y, window);
    const Point shown = GetShownPlace({x, y}, window);
    m_followedPlaces[id] = {{x, y}, shown};
    x = shown.x;
    y = shown.y;
  };
  move(kWndInfos, m_chatWndX, m_chatWndY, {kChatWndWidth, m_chatWndHeight});
  for (WndInfo& info : m_wndInfo) move(info.id, info.x, info.y, {info.w, info.h});
  if (m_largestScreen == stored) return;
  auto& loneTabs = CClientContext::GetInstance().m_subChatWndOff;
  for (auto& [index, tab] : loneTabs) grow(tab.x, tab.y, {tab.width, tab.height});
  if (!loneTabs.empty()) SaveChatTabs();  // they have a file of their own, which has to tell of the same screen
  SaveUIRectInfo();
}

Point UIWindowMgr::GetShownPlace(Point stored, Size window) const {
  return FollowEdges(stored, window, m_largestScreen, {m_screenWidth, m_screenHeight});
}

Point UIWindowMgr::GetStoredPlace(Point shown, Size window) const {
  return FollowEdges(shown, window, {m_screenWidth, m_screenHeight}, m_largestScreen);
}

void UIWindowMgr::SaveUIRectInfo() {
  PlayerSettings settings(kPlaces);
  settings.SetNumber("m_minimapZoomWnd", std::bit_cast<int>(m_minimapZoom));
  settings.SetNumber(kScreenWidth, m_largestScreen.width);
  settings.SetNumber(kScreenHeight, m_largestScreen.height);
  ForEachSetting(*this, [&](const char* name, auto value, int /*missing*/ = 0) {
    settings.SetNumber(name, static_cast<int>(value));
  });
  const auto getStored = [this](int id, Point place, Size window) {
    const auto followed = m_followedPlaces.find(id);
    const bool isSame = followed != m_followedPlaces.end() && followed->second.shown == place;
    return isSame ? followed->second.stored : GetStoredPlace(place, window);
  };
  const Point chat = getStored(kWndInfos, {m_chatWndX, m_chatWndY}, {kChatWndWidth, m_chatWndHeight});
  settings.SetNumber(kChatX, chat.x);
  settings.SetNumber(kChatY, chat.y);
  for (WndInfo info : m_wndInfo) {
    const Point place = getStored(info.id, {info.x, info.y}, {info.w, info.h});
    info.x = place.x;
    info.y = place.y;
    info.Save(settings);
  }
  settings.Save();
}

WndInfo* UIWindowMgr::FindWndInfo(MsgArg value) {
  for (WndInfo& info : m_wndInfo) {
    if (ToMsgArg(&info) == value) return &info;
  }
  return nullptr;
}

// Only the first time. The quest tracker keeps its switch.
void UIWindowMgr::ResetAllWndInfo() {
  static bool isDone = false;
  if (std::exchange(isDone, true)) return;
  for (WndInfo& info : m_wndInfo) {
    if (info.id != kQuestDisplayInfo) info.SetDefault();
  }
}
