#include "ui/lists/new_combo_box_ctrl.h"

#include "ui/buttons/button.h"
#include "ui/controls/static_text.h"
#include "ui/lists/combo_box_wnd.h"
#include "ui/lists/drop_down.h"
#include "ui/window_mgr.h"

void UINewComboBoxCtrl::OnCreate(int /*cx*/, int /*cy*/) {
  m_dropButton = AddDropButton(*this);
  m_label = AddDropLabel(*this, *m_dropButton, "(No Select)");
}

void UINewComboBoxCtrl::OnDraw() {
  ClearDC(Rgb(m_bgR, m_bgG, m_bgB));
  if (!m_noOutline) DrawBoxOutline(0, 0, m_w, m_h, Rgb(m_outlineR, m_outlineG, m_outlineB));
}

void UINewComboBoxCtrl::OnLBtnDblClk(int /*x*/, int /*y*/) {
  if (m_parent) m_parent->SendMsg(this, UM_ITEMDBLCLK, m_curSel);
}

MsgArg UINewComboBoxCtrl::SendMsg(UIWindow* sender, int message, MsgArg val1, MsgArg val2, MsgArg val3, MsgArg val4) {
  if (message == UM_COMMAND && val1 == kDropButton) {
    Toggle();
  } else if (message == UM_COMBOBOX_SELECTED) {
    SelectItem(static_cast<int>(val1));
  } else {
    return UIWindow::SendMsg(sender, message, val1, val2, val3, val4);
  }
  return 0;
}

void UINewComboBoxCtrl::Toggle() {
  constexpr int kLineHeight = 16;
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  auto* popUp = windows.Get<UIComboBoxWnd>(kWndComboBox);
  const bool isOpen = popUp && popUp->m_owner == this;
  windows.DeleteWindow(kWndComboBox);
  if (isOpen) return;
  popUp = dynamic_cast<UIComboBoxWnd*>(windows.MakeWindow(kWndComboBox));
  if (!popUp) return;
  for (const std::string& item : m_items) popUp->SendMsg(nullptr, UM_ADDITEM, ToMsgArg(item.c_str()));
  popUp->SendMsg(nullptr, UM_SETCURSEL, m_curSel);
  popUp->Resize(m_w, static_cast<int>(m_items.size()) * kLineHeight);
  popUp->SetOwner(this);
  Point corner{0, m_h};
  GetGlobalPos(corner.x, corner.y);
  popUp->Move(corner.x, corner.y);
}

void UINewComboBoxCtrl::ClearItems() {
  m_items.clear();
  m_curSel = 0;
}

void UINewComboBoxCtrl::SelectItem(int index) {
  if (index < 0) return;
  if (index < static_cast<int>(m_items.size())) m_label->SetText(m_items[index]);
  m_curSel = index;
  Redraw();
  if (m_parent) m_parent->SendMsg(this, UM_COMBOBOX_SELECTED, index);
}

void UINewComboBoxCtrl::SetItemText(int index, std::string_view text) {
  if (index < 0 || index >= static_cast<int>(m_items.size())) return;
  m_items[index] = text;
  m_label->SetText(text);
  Redraw();
}

void UINewComboBoxCtrl::Redraw() {
  Invalidate();
  if (m_parent) m_parent->Invalidate();
  GetRoot()->Invalidate();
}
