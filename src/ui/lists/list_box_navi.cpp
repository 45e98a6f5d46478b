#include "ui/lists/list_box_navi.h"

#include "app/playback.h"

void UIListBoxNavi::AddItem(std::string_view text) {
  m_lineFlags.push_back(0);
  UIListBox::AddItem(text);
}

void UIListBoxNavi::ClearItems() {
  m_lineFlags.clear();
  m_flagBase = -1;
  UIListBox::ClearItems();
}

void UIListBoxNavi::OnLBtnDown(int x, int y) {
  if (g_isReplayPlayback) return;
  UIListBox::OnLBtnDown(x, y);
  if (m_curSel != -1 && m_parent) m_parent->SendMsg(this, UM_COMMAND, m_id, m_curSel);
}

void UIListBoxNavi::SetHighlightColor(ColorRef color) {
  m_highlightColor = color;
  Invalidate();
}

void UIListBoxNavi::SetLineFlag(int index, int flag) {
  const int line = index + m_flagBase;
  if (line < 0 || line >= GetCount()) return;
  m_lineFlags[line] = flag;
  Invalidate();
}

void UIListBoxNavi::ClearLineFlags() {
  std::ranges::fill(m_lineFlags, 0);
  Invalidate();
}

void UIListBoxNavi::DrawLine(int line, ColorRef& color) {
  const bool standsOut = m_lineFlags[line] == 1;
  if (standsOut) color = m_highlightColor;
  UIListBox::DrawLine(line, color);
  if (standsOut) color = {};
}
