#include "ui/text/chat_his_box2.h"

#include "ui/controls/control_mouse.h"
#include "ui/controls/scroll_bar.h"

void UIChatHisBox2::Create(int x, int y, int cx, int cy, bool /*isTransparent*/) {
  UIListBox::Create(x, y, cx, cy, false);
}

void UIChatHisBox2::OnCreate(int cx, int cy) { AddBars(new UIScrollBar, new UIScrollBar2, cx, cy); }

void UIChatHisBox2::OnRBtnUp(int x, int y) { PassToParent(*this, &UIWindow::OnRBtnUp, x, y); }

void UIChatHisBox2::DrawBack() {
  const ColorRef fill = Rgb(m_fillR, m_fillG, m_fillB);
  ClearDC(fill == Rgb(255, 0, 255) ? ToColorRef(kColorKey) : fill);
}

void UIChatHisBox2::DrawLine(int line, ColorRef& /*color*/) {
  TextOut(GetTextLeft(line), GetLineY(line) + 3, m_items[line], 0, 0, 12, m_lineColors[line]);
}
