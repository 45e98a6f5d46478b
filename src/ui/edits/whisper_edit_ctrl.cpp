#include "ui/edits/whisper_edit_ctrl.h"

#include <algorithm>

void UIWhisperEditCtrl::OnKillFocus() {
  AddHistory();
  UIEditCtrl::OnKillFocus();
}

void UIWhisperEditCtrl::SetText(std::string_view text) {
  UIEditCtrl::SetText(text);
  if (text.empty()) m_historyPos = GetCount();
}

void UIWhisperEditCtrl::AddHistory() {
  const std::string& text = GetText();
  if (text.empty()) {
    m_historyPos = GetCount();
  } else if (std::ranges::find(m_history, text) == m_history.end()) {
    Append(text);
    m_historyPos = GetCount() - 1;
  }
}
