#include "ui/lists/combo_box_ex.h"

#include "ui/controls/scroll_bar.h"
#include "ui/manager/skin_mgr.h"
#include "ui/menu_back.h"
#include "ui/text/text_rise.h"
#include "ui/window_mgr.h"

void UIComboBoxEx::OnMouseMove(int x, int y) {
  const int line = HitTestLine(x, y);
  if (line != m_curSel) Invalidate();
  m_curSel = line;
}

void UIComboBoxEx::OnLBtnUp(int x, int y) {
  m_curSel = HitTestLine(x, y);
  Choose();
}

// The owner may do anything when it is told, so the pop-up closes last and nothing here is touched any more.
void UIComboBoxEx::Choose() {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  UIWindow* owner = windows.GetWindow(m_ownerId);
  if (!owner) owner = m_parent;
  if (owner) owner->SendMsg(this, UM_COMBOBOX_SELECTED, m_curSel);
  windows.DeleteWindow(kWndComboBox);
}

MsgArg UIComboBoxEx::SendMsg(UIWindow* sender, int message, MsgArg val1, MsgArg val2, MsgArg val3, MsgArg val4) {
  switch (message) {
    case UM_ENTER:
      Choose();
      return 0;
    case UM_ARROWUP:
      Select(m_curSel - 1);
      return 0;
    case UM_ARROWDOWN:
      Select(m_curSel + 1);
      return 0;
    case UM_SETCURSEL:
      Select(val1);
      return 0;
    case UM_ADDITEM:
      AddItem(FromMsgArg<const char>(val1), ColorRef(static_cast<std::uint32_t>(val2)));
      Invalidate();
      return 0;
    case UM_SETOWNERID:
      m_ownerId = static_cast<int>(val1);
      return 0;
    default:
      return UIListBoxEx::SendMsg(sender, message, val1, val2, val3, val4);
  }
}

void UIComboBoxEx::Select(MsgArg line) {
  if (GetCount() == 0) return;
  m_curSel = static_cast<int>(std::clamp<MsgArg>(line, 0, GetCount() - 1));
  UpdateScrollBar();
  Invalidate();
}

void UIComboBoxEx::UpdateScrollBar() {
  UIListBoxEx::UpdateScrollBar();
  if (m_isVScroll) {
    const int lastTop = m_curSel, firstTop = m_curSel - GetVisibleCount() + 1;
    ScrollTo(std::clamp(m_topLine, std::min(firstTop, lastTop), lastTop));
  }
  GetRoot()->Invalidate();
}

// ---- Drawing, in the skin's colours ----

void UIComboBoxEx::OnDraw() {
  constexpr int kBarRoom = 16;
  UIListBoxEx::OnDraw();
  if (m_isVScroll) DrawBox(m_w - kBarRoom, 0, kBarRoom, m_h, CSkinMgr::GetInstance().GetColorChip(2, 2));
  if (m_parent) m_parent->Invalidate();
}

void UIComboBoxEx::DrawBack() { DrawMenuBack(*this); }

void UIComboBoxEx::DrawLine(int line, ColorRef& /*color*/) {
  const int y = GetLineY(line);
  if (line == m_curSel) {
    DrawBox(3, y + 1, m_w - 6, m_lineHeight - 2, CSkinMgr::GetInstance().GetColorChip(6, 2));
  }
  TextOut(3 - m_hOffset, y + 2 - GetTextRise(*this), m_items[line], 0, 0, 12, m_lineColors[line]);
}
