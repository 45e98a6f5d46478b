#include "ui/lists/list_box.h"

#include <numeric>

#include "ui/controls/scroll_bar.h"

void UIListBox::Create(int x, int y, int cx, int cy, bool isTransparent) {
  m_isTransparent = isTransparent;
  Move(x, y);
  UIWindow::Create(cx, cy);
}

void UIListBox::OnCreate(int cx, int cy) { AddBars(new UIScrollBar, new UIScrollBar, cx, cy); }

void UIListBox::AddBars(UIScrollBar* vertical, UIScrollBar* horizontal, int cx, int cy) {
  m_vScrollBar = vertical;
  m_hScrollBar = horizontal;
  vertical->Create(cx - m_barPlace, 0, UIScrollBar::kVertical, cy);
  horizontal->Create(0, cy - m_barPlace, UIScrollBar::kHorizontal, cx - m_barPlace);
  AddChild(vertical);
  AddChild(horizontal);
}

void UIListBox::Resize(int cx, int cy) {
  UIWindow::Resize(cx, cy);
  m_topLine = 0;
  if (!m_vScrollBar) return;
  m_vScrollBar->SetPos(0);
  m_vScrollBar->Resize(m_vScrollBar->m_w, cy);
  m_vScrollBar->Move(cx - m_barPlace, 0);
  m_hScrollBar->Resize(cx - m_barPlace, m_hScrollBar->m_h);
  m_hScrollBar->Move(0, cy - m_barPlace);
  UpdateScrollBar();
}

// ---- Lines ----

void UIListBox::AddItem(std::string_view text) {
  m_items.emplace_back(text);
  UpdateScrollBar();
}

void UIListBox::ClearItems() {
  m_items.clear();
  m_curSel = -1;
  m_topLine = m_hOffset = 0;
  UpdateScrollBar();
}

void UIListBox::UpdateScrollBar() {
  const int count = GetCount(), visible = GetVisibleCount();
  m_isVScroll = count > visible;
  if (m_vScrollBar) m_vScrollBar->SetRange(m_isVScroll ? count - visible : 0, visible, count);
}

int UIListBox::GetTextLength() const {
  return std::accumulate(m_items.begin(), m_items.end(), 0,
                         [](int length, const std::string& line) { return length + static_cast<int>(line.size()); });
}

std::string UIListBox::GetAllText() const { return std::accumulate(m_items.begin(), m_items.end(), std::string()); }

// ---- The mouse ----

int UIListBox::HitTestLine(int x, int y) const {
  if (!Rect{0, 0, m_w, m_h}.Contains(x, y)) return -1;
  const int line = y / m_lineHeight + m_topLine;
  return line < GetCount() ? line : -1;
}

void UIListBox::OnLBtnDown(int x, int y) {
  m_curSel = HitTestLine(x, y);
  Invalidate();
}

void UIListBox::OnLBtnDblClk(int /*x*/, int /*y*/) {
  if (m_curSel != -1 && m_parent) m_parent->SendMsg(this, UM_COMMAND, m_id, m_curSel);
}

void UIListBox::OnWheel(int delta) {
  constexpr int kLines = 3;
  if (m_isVScroll) SendMsg(m_vScrollBar, UM_VSCROLL, delta < 0 ? kLines : -kLines);
}

// ---- Messages ----

MsgArg UIListBox::SendMsg(UIWindow* sender, int message, MsgArg val1, MsgArg val2, MsgArg val3, MsgArg val4) {
  constexpr int kColumnPage = 15;
  const int linePage = GetVisibleCount() - 1;
  switch (message) {
    case UM_VSCROLL:
      return ScrollTo(m_topLine + val1);
    case UM_PAGEUP:
      return ScrollTo(m_topLine - linePage);
    case UM_PAGEDOWN:
      return ScrollTo(m_topLine + linePage);
    case UM_HSCROLL:
      return ScrollTextTo(m_hOffset + val1);
    case UM_PAGELEFT:
      return ScrollTextTo(m_hOffset - kColumnPage);
    case UM_PAGERIGHT:
      return ScrollTextTo(m_hOffset + kColumnPage);
    case UM_ARROWUP:
      SelectLine(m_curSel - 1, message);
      return 0;
    case UM_ARROWDOWN:
      SelectLine(m_curSel + 1, message);
      return 0;
    case UM_SETCURSEL:
      SelectLine(val1, message);
      return 0;
    default:
      return UIWindow::SendMsg(sender, message, val1, val2, val3, val4);
  }
}

int UIListBox::ScrollTo(MsgArg line) {
  const int before = m_topLine;
  m_topLine = static_cast<int>(std::clamp<MsgArg>(line, 0, std::max(GetCount() - GetVisibleCount(), 0)));
  m_vScrollBar->SetPos(m_topLine);
  InvalidateScrolled(*m_vScrollBar);
  return m_topLine - before;
}

// Asked only by who scrolls sideways: to lay out thousands of lines takes long.
int UIListBox::GetMaxTextWidth() const {
  int width = 0;
  for (const std::string& line : m_items) width = std::max(width, GetTextWidth(line));
  return width;
}

int UIListBox::ScrollTextTo(MsgArg offset) {
  constexpr int kBarRoom = 16;
  const int before = m_hOffset, width = GetMaxTextWidth() + (m_isVScroll ? kBarRoom : 0);
  m_hOffset = static_cast<int>(std::clamp<MsgArg>(offset, 0, std::max(width - m_w, 0)));
  m_hScrollBar->SetPos(m_hOffset);
  InvalidateScrolled(*m_hScrollBar);
  return m_hOffset - before;
}

void UIListBox::InvalidateScrolled(UIScrollBar& bar) {
  bar.Invalidate();
  Invalidate();
  if (m_isTransparent && m_parent) m_parent->Invalidate();
}

// The view follows by one line, also when the selection is further away.
void UIListBox::SelectLine(MsgArg line, int message) {
  if (GetCount() == 0) return;
  m_curSel = static_cast<int>(std::clamp<MsgArg>(line, 0, GetCount() - 1));
  if (message != UM_ARROWDOWN && m_curSel < m_topLine) SendMsg(nullptr, UM_VSCROLL, -1);
  if (message != UM_ARROWUP && m_curSel > m_topLine + GetVisibleCount() - 1) SendMsg(nullptr, UM_VSCROLL, 1);
  UpdateScrollBar();
  Invalidate();
}

// ---- Drawing ----

void UIListBox::OnDraw() {
  DrawBack();
  DrawLines({});
}

void UIListBox::DrawBack() {
  ClearDC(m_isTransparent ? ToColorRef(kColorKey) : Rgb(m_bgR, m_bgG, m_bgB));
  if (m_isTransparent && m_parent) m_parent->Invalidate();
}

void UIListBox::DrawLines(ColorRef color) {
  for (int line = m_topLine; line < GetEndLine(); ++line) DrawLine(line, color);
}

void UIListBox::DrawLine(int line, ColorRef& color) {
  const int y = GetLineY(line);
  if (line == m_curSel) DrawBox(0, y, m_w, m_lineHeight - 1, m_selColor);
  TextOutColorCoded(3 - m_hOffset, y, m_items[line], 0, color, 0, 12);
}
