#include "ui/lists/member_list_box.h"

#include "ui/controls/control_mouse.h"

void UIMemberListBox::OnLBtnDown(int x, int y) {
  UIChatHisBox2::OnLBtnDown(x, y);
  Invalidate();
}

void UIMemberListBox::OnRBtnUp(int /*x*/, int /*y*/) {
  if (m_parent) m_parent->SendMsg(nullptr, UM_RIGHTCLICK);
}

void UIMemberListBox::OnMouseHover(int x, int y) {
  constexpr int kBarRoom = 15;
  const int line = HitTestLine(x, y);
  if (line < 0 || line >= GetEndLine()) return;
  if (GetTextWidth(m_items[line]) > m_w - (m_isVScroll ? kBarRoom : 0)) {
    ShowHoverText(*this, m_items[line], -4, GetLineY(line));
  }
}

void UIMemberListBox::DrawLine(int line, ColorRef& color) {
  constexpr ColorRef kSelected(0xC8C832);
  if (line == m_curSel) DrawBox(0, GetLineY(line) + 1, m_w, m_lineHeight, kSelected);
  UIChatHisBox2::DrawLine(line, color);
}
