#include <algorithm>
#include <bit>
#include <optional>
#include <utility>

#include "data/client_context.h"
#include "ui/manager/player_settings.h"
#include "ui/window_mgr.h"
#include "windows/hud/chat_tabs.h"

namespace {

constexpr char kPlaces[] = "UIRectInfo", kScreenWidth[] = "M_SCREENWIDTH", kScreenHeight[] = "M_SCREENHEIGHT";

// Settings of the window manager itself: name, value, and what a missing one becomes.
template <class Do>
void ForEachSetting(UIWindowMgr& windows, Do what) {
  what("M_ISDRAGALL", windows.m_isDragAll, 1);
  what("M_ISDRAWCOMPASS", windows.m_isDrawCompass, 0);
  what("M_MINIMAPARGB", windows.m_minimapArgb, UIWindowMgr::kTranslucentMinimap);
  what("M_CHATWNDSTATUS", windows.m_chatWndStatus);
  what("M_CHATWNDHEIGHT", windows.m_chatWndHeight);
  what("M_CHATWNDX", windows.m_chatWndX);
  what("M_CHATWNDY", windows.m_chatWndY);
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
  const Size before{settings.GetNumber(kScreenWidth).value_or(m_screenWidth),
                    settings.GetNumber(kScreenHeight).value_or(m_screenHeight)};
  if (before != Size{m_screenWidth, m_screenHeight}) FollowScreen(before);
}

void UIWindowMgr::FollowScreen(Size before) {
  const auto move = [&](int& x, int& y, int width, int height) {
    x = FollowEdge(x, width, before.width, m_screenWidth, kBesideMinimap);
    y = FollowEdge(y, height, before.height, m_screenHeight, kAboveBottom);
  };
  move(m_chatWndX, m_chatWndY, kChatWndWidth, m_chatWndHeight);
  for (WndInfo& info : m_wndInfo) move(info.x, info.y, info.w, info.h);
  auto& loneTabs = CClientContext::GetInstance().m_subChatWndOff;
  for (auto& [index, tab] : loneTabs) move(tab.x, tab.y, tab.width, tab.height);
  if (!loneTabs.empty()) SaveChatTabs();  // they have a file of their own, which has to tell of the same screen
  SaveUIRectInfo();
}

void UIWindowMgr::SaveUIRectInfo() {
  PlayerSettings settings(kPlaces);
  settings.SetNumber("m_minimapZoomWnd", std::bit_cast<int>(m_minimapZoom));
  settings.SetNumber(kScreenWidth, m_screenWidth);
  settings.SetNumber(kScreenHeight, m_screenHeight);
  ForEachSetting(*this, [&](const char* name, auto value, int /*missing*/ = 0) {
    settings.SetNumber(name, static_cast<int>(value));
  });
  for (const WndInfo& info : m_wndInfo) info.Save(settings);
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
