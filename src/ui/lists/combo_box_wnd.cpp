#include "ui/lists/combo_box_wnd.h"

#include <algorithm>

#include "ui/lists/combo_box.h"

WindowSpec UIComboBoxWnd::GetSpec() { return {.id = kWndComboBox, .make = New<UIComboBoxWnd>}; }

void UIComboBoxWnd::OnCreate(int cx, int cy) {
  m_list = new UIComboBox;
  m_list->Create(0, 0, cx, cy, true);
  AddChild(m_list);
}

void UIComboBoxWnd::Resize(int cx, int cy) {
  UIWindow::Resize(cx, cy);
  m_list->Resize(cx, cy);
}

// Else it opens above it: on it, a second click would choose something. So it doesn't snap to what is near either. What
// has room nowhere is scrolled.
void UIComboBoxWnd::Move(int x, int y) {
  constexpr int kControlHeight = 20, kLineHeight = 16;
  const UIWindowMgr& windows = UIWindowMgr::GetInstance();
  const int below = windows.m_screenHeight - y, above = y - kControlHeight;
  const bool opensUp = m_h > below && above > below;
  const int lines = std::max((opensUp ? above : below) / kLineHeight, 1);
  if (m_h > lines * kLineHeight) Resize(m_w, lines * kLineHeight);
  UIWindow::Move(std::clamp(x, 0, std::max(windows.m_screenWidth - m_w, 0)), opensUp ? above - m_h : y);
}

void UIComboBoxWnd::OnDraw() { ClearDC(ToColorRef(kColorKey)); }

// It goes with whoever has opened it.
void UIComboBoxWnd::OnProcess() {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  UIWindow* owner = m_owner ? m_owner.Get() : windows.GetWindow(m_list->m_ownerId);
  if (!owner || !owner->GetRoot()->m_show) windows.DeleteWindow(kWndComboBox);
}

void UIComboBoxWnd::SetOwner(UIWindow* window) {
  if (window) m_owner = window;
}

MsgArg UIComboBoxWnd::SendMsg(UIWindow* sender, int message, MsgArg val1, MsgArg val2, MsgArg val3, MsgArg val4) {
  if (message == UM_COMBOBOX_SELECTED && m_owner) return m_owner->SendMsg(this, message, val1, val2, val3, val4);
  if (message == UM_ESCAPE) return UIWindowMgr::GetInstance().DeleteWindow(kWndComboBox);
  return m_list->SendMsg(sender, message, val1, val2, val3, val4);
}
