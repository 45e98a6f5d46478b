#include "actors/pc/player.h"
#include "effects/effect_id.h"
#include "game/game_mode.h"
#include "ui/control_id.h"
#include "ui/signs/balloon_text.h"
#include "ui/window_mgr.h"
#include "ui/window_ref.h"
#include "world/world.h"

namespace {

enum State { kNeverUsed, kShown, kHidden };

CPlayer* GetPlayer() {
  const CWorld* world = CWorld::GetInstance();
  return world ? world->m_player : nullptr;
}

// These come and go by themselves.
bool IsNoticeBalloon(const UIWindow* window) {
  const CWorld* world = CWorld::GetInstance();
  const CGameMode* game = world ? world->m_mode : nullptr;
  return game && (window == game->m_noticeBalloon || window == game->m_secondNoticeBalloon);
}

}  // namespace

// Each press does one thing: it closes the menus, hides the rest, or brings that back. What the mouse carries goes back
// first: hidden, the question how many forgets what it was about.
void UIWindowMgr::ToggleInterface() {
  Tell(kWndItemDropCnt, UM_COMMAND, kBtnCancel);
  if (m_hideState == kHidden) return ShowInterface();
  if (m_hideState == kShown) return HideInterface();
  Tell(kWndBasicInfo, UM_COMMAND, kBtnCloseAll);
  ForEachWindow([this](UIWindow* window) {
    if (window->m_show) m_keepShown.insert(window->m_id);
  });
  m_keepShown.insert(kWndMemorialDun);  // closing it would forget the dungeon
  m_hideState = kShown;
}

void UIWindowMgr::HideInterface() {
  bool isAnyClosed = false;
  ForEachWindow([&](UIWindow* window) {
    const int id = window->m_id;
    if (!window->m_show) return;
    if (IsUntrackedWindowId(id)) m_keepShown.insert(id);
    if (!m_keepShown.contains(id) && DeleteWindow(id)) isAnyClosed = true;
  });
  if (isAnyClosed) {
    Tell(kWndBasicInfo, UM_COMMAND, kBtnCloseAll);
    return;
  }
  ForEachWindow([this](UIWindow* window) { HideWindow(window); });
  DeleteWindow(kWndMinimapZoom);
  if (CPlayer* player = GetPlayer()) player->SendMsg(player, AM_STOP_EFFECT, kEffectStatusIcons);
  m_hideState = kHidden;
}

void UIWindowMgr::HideWindow(UIWindow* window) {
  if (!window->m_show || IsNoticeBalloon(window)) return;
  window->SetShow(0);
  m_hiddenWnds.push_back(GetPlaceOf(window));
}

// A new map does this too, but for the windows that have gone with the old one.
void UIWindowMgr::ShowHiddenWindows() {
  if (m_hideState != kHidden) return;
  for (const auto& place : std::exchange(m_hiddenWnds, {})) {
    if (UIWindow* window = *place) window->SetShow(1);
  }
  m_hideState = kShown;
}

// What was opened meanwhile goes first. Dialogs wait for their answer with the rest.
void UIWindowMgr::ShowInterface() {
  bool isAnyOpen = false;
  ForEachWindow([&](UIWindow* window) {
    const int id = window->m_id;
    if (!window->m_show || GetWindow(id) != window) return;
    isAnyOpen = true;
    if (IsUntrackedWindowId(id)) m_keepShown.insert(id);
    if (m_keepShown.contains(id) || !DeleteWindow(id)) HideWindow(window);
  });
  if (isAnyOpen) {
    Tell(kWndBasicInfo, UM_COMMAND, kBtnCloseAll);
    return;
  }
  ShowHiddenWindows();
  if (HasMinimap()) MakeWindow(kWndMinimapZoom);
  if (CPlayer* player = GetPlayer()) player->LaunchHideModeEffect();
}
