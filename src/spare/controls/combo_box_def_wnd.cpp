#include "spare/controls/combo_box_def_wnd.h"

#include "ui/buttons/button.h"
#include "ui/controls/static_text.h"
#include "ui/lists/combo_box_ex.h"
#include "ui/lists/drop_down.h"
#include "ui/window_ref.h"

void UIComboBoxDefWnd::OnCreate(int /*cx*/, int /*cy*/) {
  m_dropButton = AddDropButton(*this);
  m_list = MakeChild<UIComboBoxEx>(0, m_dropButton->m_h, m_w, m_listHeight);
  m_list->SetShow(0);
  m_label = AddDropLabel(*this, *m_dropButton, "(NO SELECT)");
}

void UIComboBoxDefWnd::OnDraw() {
  const ColorRef back = Rgb(m_bgR, m_bgG, m_bgB);
  ClearDC(m_noBorder ? back : Rgb(m_borderR, m_borderG, m_borderB));
  if (!m_noBorder) ClearDCRect(back, {1, 1, m_w - 1, m_h - 1});
}

void UIComboBoxDefWnd::OnLBtnUp(int /*x*/, int /*y*/) { Toggle(); }

MsgArg UIComboBoxDefWnd::SendMsg(UIWindow* sender, int message, MsgArg val1, MsgArg val2, MsgArg val3, MsgArg val4) {
  const int index = static_cast<int>(val1);
  switch (message) {
    case UM_COMMAND:
      if (index == kDropButton) Toggle();
      return 0;
    case UM_COMBOBOX_SELECTED:
      if (index >= 0 && m_parent &&
          UIWindowMgr::GetInstance().GetReplayPolicy(UIWindowMgr::kWorksInReplay, m_parent->m_id)) {
        const WindowRef<> self(this);
        ShowLine(index);
        Toggle();
        if (self && m_parent) m_parent->SendMsg(this, UM_COMBOBOX_SELECTED, index);
      }
      return 0;
    case UM_MSGBOX_TEXT:
      if (index >= 0) ShowLine(index);
      return 0;
    default:
      return UIWindow::SendMsg(sender, message, val1, val2, val3, val4);
  }
}

void UIComboBoxDefWnd::Toggle() {
  m_isOpen = !m_isOpen;
  m_list->SetShow(m_isOpen);
  m_list->Invalidate();
  UIWindow::Resize(m_w, m_isOpen ? m_h + m_list->m_h : m_h - m_list->m_h);
  GetRoot()->Invalidate();
  if (!m_parent) return;
  m_parent->Invalidate();
  m_parent->SendMsg(nullptr, UM_REFRESHITEM);
}

void UIComboBoxDefWnd::ShowLine(int index) {
  m_label->SetText(m_list->GetLine(index).text);
  Invalidate();
}

void UIComboBoxDefWnd::AddItem(std::string_view text, ColorRef color) {
  m_list->AddItem(text, color);
  m_list->Invalidate();
}

void UIComboBoxDefWnd::ClearItems() { m_list->ClearItems(); }

void UIComboBoxDefWnd::SelectItem(int index) {
  m_list->SendMsg(nullptr, UM_SETCURSEL, index);
  ShowLine(index);
}

std::string UIComboBoxDefWnd::GetText() const { return m_label->GetText(); }
