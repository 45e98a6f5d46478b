// The quests that the player has taken.
#include <algorithm>

#include "data/client_context.h"
#include "data/context/tell_window.h"
#include "ui/messages.h"
#include "ui/window.h"
#include "ui/window_mgr.h"

namespace {

void RedrawTracker() {
  if (UIWindow* tracker = UIWindowMgr::GetInstance().GetWindow(kWndQuestDisplay)) tracker->Invalidate();
}

}  // namespace

bool CClientContext::SetQuestState(const PlayerQuest& quest) {
  const auto known = std::find_if(m_questList.begin(), m_questList.end(),
                                  [&](const PlayerQuest& other) { return other.id == quest.id; });
  if (known != m_questList.end()) {
    known->isActive = quest.isActive;
    return false;
  }
  m_questList.push_back(quest);
  RedrawTracker();
  return true;
}

void CClientContext::RefreshQuestWnds() {
  RefreshWindow(kWndQuest);
  RefreshWindow(kWndNewQuest);
  // Also a quest that is on hold may come or go.
  for (const int list : {0, 1}) UIWindowMgr::GetInstance().Tell(kWndNewQuest, UM_REBUILDLIST, list);
  RedrawTracker();
}

void CClientContext::RefreshQuestDetailWnd() { RefreshWindow(kWndQuestDetail); }
