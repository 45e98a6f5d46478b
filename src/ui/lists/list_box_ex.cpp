#include "ui/lists/list_box_ex.h"

void UIListBoxEx::Resize(int cx, int cy) {
  const int line = m_topLine;
  UIListBox::Resize(cx, cy);
  ScrollTo(line);
}

void UIListBoxEx::AddItem(std::string_view text, ColorRef color) {
  m_lineColors.push_back(color);
  UIListBox::AddItem(text);
}

void UIListBoxEx::ClearItems() {
  m_lineColors.clear();
  UIListBox::ClearItems();
}

UIListBoxEx::Line UIListBoxEx::GetLine(int index) const {
  if (index < 0 || index >= GetCount()) return {};
  return {m_items[index], m_lineColors[index]};
}

void UIListBoxEx::DrawLine(int line, ColorRef& /*color*/) {
  ColorRef own = m_lineColors[line];
  UIListBox::DrawLine(line, own);
}

void UIListBoxEx::InvalidateScrolled(UIScrollBar& bar) {
  UIListBox::InvalidateScrolled(bar);
  GetRoot()->Invalidate();
}
