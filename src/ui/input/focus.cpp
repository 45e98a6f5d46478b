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

void UIWindowMgr::BindCaret(UIWindow* edit) {
  const WindowRef<> next(edit);
  NotifyKillFocus();
  m_focusEdit = next;
  if (next) next->OnSetFocus();
}

void UIWindowMgr::NotifyKillFocus() {
  if (m_focusEdit) m_focusEdit->OnKillFocus();
}

void UIWindowMgr::FocusFirstEdit() {
  for (const UIWindow* window : m_windowList) {
    if (EnterWindow(*window)) return;
  }
}

bool UIWindowMgr::EnterWindow(const UIWindow& window) {
  const auto edit = std::ranges::find_if(window.m_children, [this](UIWindow* child) { return CanTypeIn(child); });
  if (edit == window.m_children.end()) return false;
  SetFocusEdit(*edit);
  return true;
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

bool UIWindowMgr::IsWindowEditFocused() const { return m_focusEdit && !IsChatInputFocused(); }
