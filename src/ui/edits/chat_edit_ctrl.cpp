#include "ui/edits/chat_edit_ctrl.h"

#include "ui/controls/control_mouse.h"

void UIChatEditCtrl::OnLBtnDown(int x, int y) {
  if (m_disabled) return;
  UIEditCtrl::OnLBtnDown(x, y);
  PassToParent(*this, &UIWindow::OnLBtnDown, x, y);
}

MsgArg UIChatEditCtrl::SendMsg(UIWindow* sender, int message, MsgArg val1, MsgArg val2, MsgArg val3, MsgArg val4) {
  if (message == UM_ARROWUP && m_historyPos == GetCount()) m_pendingLine = GetText();
  return UIHistoryEditCtrl::SendMsg(sender, message, val1, val2, val3, val4);
}

// A line that was brought back takes its old place, and the one after it is offered next.
void UIChatEditCtrl::StoreHistory() {
  const std::string text = GetText();
  if (text.empty()) return;
  if (m_historyPos < GetCount()) {
    m_history[m_historyPos++] = text;
  } else {
    Append(text);
    m_historyPos = GetCount();
  }
  SetText(m_historyPos < GetCount() ? m_history[m_historyPos] : "");
}
