#include "windows/guild/guild_list_wnd.h"

#include <algorithm>

#include "app/messages.h"
#include "ui/make_controls.h"

void UIGuildListWnd::MakeRows(const Layout& layout, int selected) {
  m_layout = layout;
  m_selected = selected;
  m_scrollBar = MakeScrollBar(*this, m_w - 15, layout.barTop, layout.barLength);
  Reload();
}

int UIGuildListWnd::GetTopLine() const { return m_scrollBar->GetPos(); }

void UIGuildListWnd::Reload() {
  m_scrollBar->SetRows(CountEntries(), m_layout.visibleLines);
  OnScrolled();
}

void UIGuildListWnd::OnScrolled() {
  PlaceControls();
  Invalidate();
}

// ---- The mouse ----

int UIGuildListWnd::FindEntryAt(int x, int y) const {
  if (x < m_layout.left || x > m_layout.right || y < m_layout.top) return -1;
  const int row = (y - m_layout.top) / m_layout.pitch, index = GetTopLine() + row;
  return row < m_layout.visibleLines && index < CountEntries() ? index : -1;
}

void UIGuildListWnd::Select(int index) {
  if (index != m_selected) Invalidate();
  m_selected = index;
}

void UIGuildListWnd::OnLBtnDown(int x, int y) {
  Select(FindEntryAt(x, y));
  UIGuildWnd::OnLBtnDown(x, y);
}

void UIGuildListWnd::OnRBtnDown(int x, int y) { Select(FindEntryAt(x, y)); }
void UIGuildListWnd::OnRBtnUp(int /*x*/, int /*y*/) { SendMsg(this, UM_RIGHTCLICK); }

// ---- Drawing ----

void UIGuildListWnd::OnDraw() {
  UIGuildWnd::OnDraw();
  if (!m_layout.columns.empty()) DrawGrid();
  const int first = GetTopLine(), end = std::min(first + m_layout.visibleLines, CountEntries());
  for (int index = first; index < end; ++index) DrawEntry(index, m_layout.top + (index - first) * m_layout.pitch);
}

void UIGuildListWnd::DrawGrid() {
  DrawBox(4, 45, m_w - 22, m_layout.gridHeight, Chip(14, 6));
  int x = 5;
  for (const auto [width, title] : m_layout.columns) {
    for (int row = 0; row < m_layout.gridRows; ++row) {
      DrawBox(x, 46 + row * m_layout.pitch, width, m_layout.pitch - 1, Chip(2, 2));
    }
    DrawCutText(x + 3, 49, width - 1, GetMsgString(title));
    x += width + 1;
  }
}

void UIGuildListWnd::DrawRowBar(int y, ColorRef color) { DrawBox(5, y, m_w - 24, m_layout.pitch - 1, color); }

void UIGuildListWnd::DrawSelection(int index, int y) {
  if (index == m_selected) DrawRowBar(y, Chip(6, 2));
}
