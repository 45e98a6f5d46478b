#include "ui/controls/tab_control.h"

// Strips are drawn lying, with what they switch below; `depth` counts towards it.
void UITabControl::DrawAlong(int place, int depth, int length, int thickness, ColorRef color) {
  if (m_style == kRight || m_style == kBottom) depth = m_thickness + 1 - depth - thickness;
  if (IsHorizontal()) {
    DrawBox(place, depth, length, thickness, color);
  } else {
    DrawBox(depth, place, thickness, length, color);
  }
}

// Corners are cut by a pixel; the side towards the contents is open.
void UITabControl::DrawTabEdge(int place, int depth, int extent, ColorRef color) {
  const int side = m_thickness - depth;
  DrawAlong(place + 1, depth, extent - 2, 1, color);
  DrawAlong(place, depth + 1, 1, side, color);
  DrawAlong(place + extent - 1, depth + 1, 1, side, color);
}

void UITabControl::DrawTab(int index) {
  constexpr int kFontSize = 12;
  const bool isSelected = index == m_curTab;
  const int lower = !isSelected;
  const int place = GetTabOffset(index), extent = m_tabExtents[index];
  const std::string& name = m_tabNames[index];
  if (!m_noFill) {
    const ColorRef own = m_tabColors[index], fill = isSelected ? m_selFillColor : m_fillColor;
    DrawAlong(place + 1, lower + 1, extent - 2, m_thickness - lower, own == kNoColor ? fill : own);
  }
  DrawTabEdge(place, lower, extent, isSelected ? m_selBorderColor : m_borderColor);
  if (!isSelected) DrawAlong(place, m_thickness, extent, 1, m_selBorderColor);

  const int room = extent - (MeasureTab(name) - m_extraWidth);
  const int along = place + room / 2 + room % 2, across = (m_thickness + 1 - kFontSize) / 2 + lower;
  const ColorRef color = isSelected ? m_selTextColor : m_textColor;
  if (IsHorizontal()) {
    TextOut(along, across, name, 0, 0, kFontSize, color);
  } else {
    TextOutVertical(across, along, name, 0, 0, kFontSize, color);
  }
}

void UITabControl::OnDraw() {
  ClearDC(ToColorRef(kColorKey));
  if (m_parent) m_parent->SendMsg(this, UM_PAINTBACK);
  for (int i = 0; i < GetTabCount(); ++i) {
    if (i != m_curTab) DrawTab(i);
  }
  if (m_curTab >= 0 && m_curTab < GetTabCount()) DrawTab(m_curTab);
}
