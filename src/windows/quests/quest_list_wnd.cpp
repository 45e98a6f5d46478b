#include "windows/quests/quest_list_wnd.h"

#include <algorithm>

#include "data/client_context.h"
#include "quest/player_quests.h"
#include "quest/quest_mgr.h"
#include "ui/make_controls.h"
#include "windows/quests/new_quest_wnd.h"
#include "windows/quests/quest_rows.h"

void UIQuestListWnd::Init(int width, int height, int listNo) {
  Create(width, height);
  m_listNo = listNo;
  m_scrollBar = MakeScrollBar(*this, width - 12, 0, height);
}

// ---- Rows ----

void UIQuestListWnd::BuildList() {
  for (UIWindow* child : std::list(m_children)) {
    if (child != m_scrollBar) RemoveChild(child);
  }
  m_rows.clear();
  m_entries.clear();
  if (m_listNo < CQuestMgr::kFirstList) {
    for (const PlayerQuest& quest : CClientContext::GetInstance().m_questList) {
      if (quest.isActive != (m_listNo == kActiveList)) continue;
      const int id = static_cast<int>(quest.id);
      if (const std::string title = FindQuestTitle(id); !title.empty()) AddQuestLine(title, id);
    }
  }
  for (int episode = 0; episode < CQuestMgr::GetInstance()->GetEpisodeCount(m_listNo); ++episode) {
    UIQuestFild* row = m_rows.emplace_back(new UIQuestFild);
    AddChild(row);
    row->Init(180, kRowHeight, m_listNo, episode);
  }
  // The bar goes on top: chapters reach under it.
  m_children.remove(m_scrollBar);
  m_children.push_back(m_scrollBar);
  RebuildRows();
}

void UIQuestListWnd::AddQuestLine(std::string_view title, int questId) {
  auto* line = new UIQuestLine(title, questId);
  AddChild(line);
  m_entries.push_back({line, kQuest});
}

void UIQuestListWnd::RebuildRows() {
  for (const Entry& entry : m_entries) entry.window->SetShow(0);
  if (m_listNo >= CQuestMgr::kFirstList) m_entries.clear();
  for (UIQuestFild* episode : m_rows) {
    m_entries.push_back({episode, kEpisode});
    if (!episode->m_expanded) continue;
    for (UIQuestItem* chapter : episode->m_chapters) {
      m_entries.push_back({chapter, kChapter});
      if (!chapter->m_expanded) continue;
      for (UIQuestLine* line : chapter->m_lines) m_entries.push_back({line, kQuest});
    }
  }
  UpdateScrollBar();
  Scroll(0);
}

// ---- Scrolling ----

void UIQuestListWnd::UpdateScrollBar() { m_scrollBar->SetRows(static_cast<int>(m_entries.size()), CountVisibleRows()); }

int UIQuestListWnd::Scroll(int rows) {
  const int moved = std::clamp(rows, -m_firstVisible, m_scrollBar->m_range - m_firstVisible);
  m_firstVisible += moved;
  for (int row = -m_firstVisible; const auto& [window, level] : m_entries) {
    window->Move(level * 10, row * kRowHeight);
    window->SetShow(row >= 0 && window->m_y < m_h);
    ++row;
  }
  m_scrollBar->SetPos(m_firstVisible);
  m_scrollBar->Invalidate();
  Invalidate();
  return moved;
}

void UIQuestListWnd::OnWheel(int delta) { Scroll(delta < 0 ? 3 : -3); }

MsgArg UIQuestListWnd::SendMsg(UIWindow* sender, int message, MsgArg val1, MsgArg val2, MsgArg val3, MsgArg val4) {
  const int value = static_cast<int>(val1), page = CountVisibleRows() - 1;
  switch (message) {
    case UM_VSCROLL:
      return Scroll(value);
    case UM_PAGEUP:
      return Scroll(-page);
    case UM_PAGEDOWN:
      return Scroll(page);
    case UM_ARROWUP:
      return Scroll(-1);
    case UM_ARROWDOWN:
      return Scroll(1);
    case UM_BTNCLICK:
      if (val2 == UIQuestLine::kOpens) static_cast<UINewQuestWnd*>(m_parent)->ShowQuestInfo(value);
      return 0;
    case UM_BTNRCLICK:
      RequestQuestToggle(value);
      return 0;
    default:
      return UIWindow::SendMsg(sender, message, val1, val2, val3, val4);
  }
}
