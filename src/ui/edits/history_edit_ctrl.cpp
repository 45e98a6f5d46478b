#include "ui/edits/history_edit_ctrl.h"

MsgArg UIHistoryEditCtrl::SendMsg(UIWindow* sender, int message, MsgArg val1, MsgArg val2, MsgArg val3, MsgArg val4) {
  if (message != UM_ARROWUP && message != UM_ARROWDOWN) {
    return UIEditCtrl::SendMsg(sender, message, val1, val2, val3, val4);
  }
  if (message == UM_ARROWUP && !m_history.empty()) {
    if (m_historyPos > 0) --m_historyPos;
    SetText(m_history[m_historyPos]);
  }
  if (message == UM_ARROWDOWN && m_historyPos < GetCount()) {
    ++m_historyPos;
    SetText(m_historyPos < GetCount() ? m_history[m_historyPos] : m_pendingLine);
  }
  return 0;
}

void UIHistoryEditCtrl::Append(std::string_view text) {
  constexpr int kMost = 30;
  if (GetCount() >= kMost) m_history.erase(m_history.begin());
  m_history.emplace_back(text);
}
