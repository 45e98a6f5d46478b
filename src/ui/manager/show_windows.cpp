#include "app/playback.h"
#include "replay/replay_mgr.h"
#include "ui/window.h"
#include "ui/window_mgr.h"

namespace {

bool IsAllowed(int replayOption) { return !g_isReplayPlayback || CReplayMgr::GetInstance().m_options[replayOption]; }

}  // namespace

// Shows or hides windows that stay alive, unlike MakeWindow and DeleteWindow.
bool UIWindowMgr::ShowWindow(int kind, int value) {
  const auto show = [&](UIWindow* window) {
    if (!window) return;
    window->SetShow(value);
    if (value) BringToFront(window);
  };
  switch (kind) {
    case kWndNewChat:
      if (!IsAllowed(CReplayMgr::kChattingOption)) return false;
      m_chatWndShow = value;
      if (!GetWindow(kWndNewChat)) MakeWindow(kWndNewChat);
      if (UIWindow* chat = GetWindow(kWndNewChat)) {
        show(chat);
        if (!value) chat->StoreInfo();
      }
      return true;
    case kWndItemDropCnt:
      show(MakeWindow(kWndItemDropCnt));
      return false;
    case kWndShortCut:
      if (!IsAllowed(CReplayMgr::kShortcutOption)) return false;
      show(MakeWindow(kWndShortCut));
      show(MakeWindow(kWndQuikSlot));
      m_wndInfo[kShortcutInfo].show = value;  // last: a new bar may have reset its record
      return true;
    case kWndSkillDescribe: {
      m_skillDescShow = value;
      UIWindow* window = GetWindow(kWndSkillDescribe);
      if (!window && value) window = MakeWindow(kWndSkillDescribe);
      show(window);
      if (window && !value) window->StoreInfo();
      return true;
    }
    default:
      return false;
  }
}

// A replay starts: only what it shows again is open.
void UIWindowMgr::ResetShowFlags(int showChat, int showShortcuts) {
  for (const WndInfoId id : {kItemInfo, kQuestInfo, kStatusInfo, kEquipInfo, kOptionInfo, kShortenItemInfo,
                             kMessengerGroupInfo, kSkillListInfo}) {
    m_wndInfo[id].show = 0;
  }
  m_chatWndShow = showChat;
  m_wndInfo[kShortcutInfo].show = showShortcuts;
}
