#include "ui/text/chat_his_box.h"

#include "app/client_info.h"
#include "base/text.h"
#include "ui/controls/scroll_bar.h"

namespace {

template <class T>
void DropOlderHalf(std::vector<T>& lines) {
  lines.erase(lines.begin(), lines.begin() + lines.size() / 2);
}

}  // namespace

void UIChatHisBox::Create(int x, int y, int cx, int cy, bool /*isTransparent*/) {
  UIListBox::Create(x, y, cx, cy, true);
}

void UIChatHisBox::OnCreate(int cx, int cy) { AddBars(new UIScrollBar2, new UIScrollBar2, cx, cy); }

void UIChatHisBox::SetShow(int show) {
  m_show = show;
  if (show) Invalidate();
}

void UIChatHisBox::Resize(int cx, int cy) {
  UIListBox::Resize(cx, cy);
  ShowNewest();
}

void UIChatHisBox::ShowNewest() { ScrollTo(GetCount()); }

// ---- What is shown ----

void UIChatHisBox::AddText(std::string_view text, ColorRef color, std::string_view extra) {
  constexpr int kBarRoom = 16;
  std::vector<std::string> lines;
  SplitColorText(text, lines, m_w - kBarRoom);
  for (const std::string& line : lines) AddDisplayLine(line, color, extra);
}

void UIChatHisBox::AddDisplayLine(std::string_view text, ColorRef color, std::string_view extra) {
  AppendLine(text, color, extra, true);
}

void UIChatHisBox::AppendLine(std::string_view text, ColorRef color, std::string_view extra, bool isFollowed) {
  const bool isAtNewest = !m_isVScroll || m_topLine == GetCount() - GetVisibleCount();
  if (GetCount() >= m_maxLines) DropOldDisplayLines();
  m_lineColors.push_back(color);
  m_lineExtras.emplace_back(extra);
  UIListBox::AddItem(text);
  if (isAtNewest && isFollowed) ShowNewest();
  Invalidate();
}

// Who has scrolled back goes on seeing the same lines.
void UIChatHisBox::DropOldDisplayLines() {
  const int dropped = GetCount() / 2;
  DropOlderHalf(m_items);
  DropOlderHalf(m_lineColors);
  DropOlderHalf(m_lineExtras);
  m_curSel = std::max(m_curSel - dropped, -1);
  UpdateScrollBar();
  ScrollTo(m_topLine - dropped);
}

void UIChatHisBox::ClearItems() {
  m_lineColors.clear();
  m_lineExtras.clear();
  UIListBox::ClearItems();
}

std::string UIChatHisBox::GetLineExtra(int index) const {
  return index >= 0 && index < GetCount() ? m_lineExtras[index] : std::string();
}

// ---- What has come ----

void UIChatHisBox::AddLine(std::string_view text, ColorRef color, std::string_view extra) {
  if (static_cast<int>(m_srcLines.size()) >= m_maxLines) DropOlderHalf(m_srcLines);
  m_srcLines.push_back({std::string(text), color, std::string(extra)});
}

std::vector<std::string> UIChatHisBox::GetSavedLines() const {
  std::vector<std::string> lines;
  for (const SrcLine& line : m_srcLines) lines.push_back(BlankControlBytes(line.text));
  return lines;
}

void UIChatHisBox::Rewrap() {
  ClearItems();
  for (const SrcLine& line : m_srcLines) AddText(line.text, line.color, line.extra);
}

void UIChatHisBox::ResizeAndRewrap(int cx, int cy, bool isRewrapped) {
  const int before = m_w;
  Resize(cx, cy);
  if (cx != before && isRewrapped) Rewrap();
}

void UIChatHisBox::CopyLinesFrom(const UIChatHisBox& other) {
  m_srcLines = other.m_srcLines;
  Rewrap();
}

// ---- The mouse ----

void UIChatHisBox::OnLBtnDblClk(int /*x*/, int /*y*/) {
  constexpr int kLineChosen = 303;
  const std::string extra = GetLineExtra(m_curSel);
  if (!extra.empty() && m_parent) m_parent->SendMsg(this, UM_COMMAND, kLineChosen, ToMsgArg(extra.c_str()));
}

// ---- Drawing ----

void UIChatHisBox::DrawBack() {
  ClearDC(ToColorRef(kColorKey));
  if (m_parent && m_x >= 0 && m_y >= 0) m_parent->SendMsg(this, UM_PAINTBACK);
}

int UIChatHisBox::GetTextLeft(int line) const {
  constexpr int kBarRoom = 19;
  const bool isRightToLeft = g_serviceType == kServiceUae && g_isRightToLeft;
  return isRightToLeft ? m_w - GetTextWidth(m_items[line]) - kBarRoom : 2;
}

void UIChatHisBox::DrawLine(int line, ColorRef& /*color*/) {
  constexpr ColorRef kBlack(0);
  TextOutWithShadow(GetTextLeft(line), GetLineY(line) + 3, m_items[line], 0, m_lineColors[line], kBlack, 0, 12);
}
