#include <algorithm>

#include "ui/window.h"
#include "ui/window_mgr.h"
#include "ui/window_ref.h"

namespace {

bool CanFocus(const UIWindow* window) { return window->CanFocus(); }

UIWindow* FindFocusable(auto first, auto end) {
  const auto found = std::find_if(first, end, CanFocus);
  return found != end ? *found : nullptr;
}

}  // namespace

// The old edit is told also when it keeps the focus. A window that the server opens takes it from nobody who is
// typing.
void UIWindowMgr::SetFocusEdit(UIWindow* edit) {
  if (m_isServersTurn && edit && IsCaretHeld() && edit->GetRoot() != m_focusEdit->GetRoot()) return;
  const WindowRef<> next(edit);
  NotifyKillFocus();
  m_focusEdit = next;
  if (next) next->OnSetFocus();
}

void UIWindowMgr::NotifyKillFocus() {
  if (m_focusEdit) m_focusEdit->OnKillFocus();
}

// Controls that are parked at or beyond a window's edge are not meant for typing.
void UIWindowMgr::FocusFirstEdit() {
  for (const UIWindow* window : m_windowList) {
    if (!window->m_show || IsGoing(window)) continue;
    for (UIWindow* child : window->m_children) {
      if (child->CanFocus() && child->m_x > 0 && child->m_y > 0) return SetFocusEdit(child);
    }
  }
}

void UIWindowMgr::FocusNext() {
  if (m_focusEdit && m_focusEdit->m_parent) SetFocusEdit(m_focusEdit->m_parent->GetNextFocusable(m_focusEdit));
}

void UIWindowMgr::FocusPrev() {
  if (m_focusEdit && m_focusEdit->m_parent) SetFocusEdit(m_focusEdit->m_parent->GetPrevFocusable(m_focusEdit));
}

void UIWindowMgr::FocusFirstSibling() {
  if (!m_focusEdit || !m_focusEdit->m_parent) return;
  const auto& siblings = m_focusEdit->m_parent->m_children;
  SetFocusEdit(FindFocusable(siblings.begin(), siblings.end()));
}

void UIWindowMgr::FocusLastSibling() {
  if (!m_focusEdit || !m_focusEdit->m_parent) return;
  const auto& siblings = m_focusEdit->m_parent->m_children;
  SetFocusEdit(FindFocusable(siblings.rbegin(), siblings.rend()));
}

bool UIWindowMgr::IsFirstFocusable(UIWindow* control) const {
  return control && control->m_parent && !control->m_parent->GetPrevFocusable(control);
}

bool UIWindowMgr::IsLastFocusable(UIWindow* control) const {
  return control && control->m_parent && !control->m_parent->GetNextFocusable(control);
}

bool UIWindowMgr::IsWindowEditFocused() const {
  if (!m_focusEdit || !m_focusEdit->m_parent || !m_focusEdit->m_parent->m_show) return false;
  return m_focusEdit->GetRoot()->m_show && !IsChatInputFocused();
}
