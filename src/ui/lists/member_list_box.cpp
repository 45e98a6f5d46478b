#include "ui/lists/member_list_box.h"

#include <string>

#include "ui/controls/control_mouse.h"

namespace {

int GetRoomForName(const UIListBox& list) {
  constexpr int kBarRoom = 15;
  return list.m_w - (list.m_isVScroll ? kBarRoom : 0);
}

}  // namespace

void UIMemberListBox::OnLBtnDown(int x, int y) {
  UIChatHisBox2::OnLBtnDown(x, y);
  Invalidate();
}

void UIMemberListBox::OnRBtnUp(int /*x*/, int /*y*/) {
  if (m_parent) m_parent->SendMsg(nullptr, UM_RIGHTCLICK);
}

void UIMemberListBox::OnMouseHover(int x, int y) {
  const int line = HitTestLine(x, y);
  if (line < 0 || line >= GetEndLine()) return;
  if (GetTextWidth(m_items[line]) > GetRoomForName(*this)) {
    ShowHoverText(*this, m_items[line], -4, GetLineY(line));
  }
}

void UIMemberListBox::DrawLine(int line, ColorRef& color) {
  constexpr ColorRef kSelected(0xC8C832);
  if (line == m_curSel) DrawBox(0, GetLineY(line) + 1, m_w, m_lineHeight, kSelected);
  const std::string name = GetEllipsisText(m_items[line], GetRoomForName(*this));
  if (name == m_items[line]) return UIChatHisBox2::DrawLine(line, color);
  TextOut(2, GetLineY(line) + 3, name, 0, 0, 12, m_lineColors[line]);
}
