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
  TellWindow(kWndNewQuest, UM_REBUILDLIST);
  RedrawTracker();
}

void CClientContext::RefreshQuestDetailWnd() { RefreshWindow(kWndQuestDetail); }
