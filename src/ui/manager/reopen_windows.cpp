#include "app/modes/mode.h"
#include "app/options.h"
#include "app/playback.h"
#include "data/client_context.h"
#include "game/game_mode.h"
#include "replay/replay_mgr.h"
#include "ui/window.h"
#include "ui/window_mgr.h"

bool UIWindowMgr::HasMinimap() const {
  const CGameMode* game = CModeController::GetInstance().GetGameMode();
  return game && game->m_isOutdoor;
}

// After the basic information window has opened on a new map: the others come back as the player had them.
void UIWindowMgr::ReopenWindows() {
  constexpr struct {
    WndInfoId info;
    WindowId id;
  } kReopened[] = {{kItemInfo, kWndItem},
                   {kEquipInfo, kWndEquip},
                   {kOptionInfo, kWndOption},
                   {kSkillListInfo, kWndNewSkillList},
                   {kQuestInfo, kWndNewQuest}};
  constexpr int kFinest = 2;
  if (g_isReplayPlayback) {
    const int isShown = CReplayMgr::GetInstance().m_options[CReplayMgr::kBasicInfoOption];
    for (const WindowId id : {kWndBasicInfo, kWndButtonsOfBasic}) {
      if (UIWindow* window = GetWindow(id)) window->SetShow(isShown);
    }
  }
  for (const auto& [info, id] : kReopened) {
    if (m_wndInfo[info].show) MakeWindow(id);
  }
  if (HasMinimap()) MakeWindow(kWndMinimapZoom);
  ShowWindow(kWndNewChat, m_chatWndShow);
  ShowWindow(kWndShortCut, m_wndInfo[kShortcutInfo].show);
  ShowWindow(kWndItemDropCnt, 0);
  if (m_wndInfo[kMessengerGroupInfo].show) MakeWindow(kWndMessenger);
  const CClientContext& context = CClientContext::GetInstance();
  const bool isFinest = g_options.spriteMode == kFinest && g_options.textureMode == kFinest;
  if (context.m_isLowMemory && context.m_bAutoOpenDetailWindowIfLowMemory && isFinest) MakeWindow(kWndDetailLevel);
}
