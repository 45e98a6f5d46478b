#include "ui/edits/edit_ctrl3.h"

#include <algorithm>
#include <cstdlib>

#include "app/language/language.h"
#include "platform/window/window.h"
#include "ui/controls/scroll_bar.h"
#include "ui/edits/edit_ruler.h"
#include "ui/text/text_markup.h"

namespace {

constexpr int kShift = 16, kBarWidth = 10;
constexpr std::string_view kBreak = "\r\n";

std::string_view WithoutBreak(std::string_view line) {
  return line.substr(0, line.ends_with(kBreak) ? line.size() - kBreak.size() : line.size());
}

}  // namespace

void UIEditCtrl3::OnCreate(int cx, int cy) {
  m_scrollBar = new UIScrollBar3;
  m_scrollBar->Create(cx - kBarWidth, 0, UIScrollBar::kVertical, cy);
  AddChild(m_scrollBar);
}

void UIEditCtrl3::Resize(int cx, int cy) {
  UIEditCtrl2::Resize(cx, cy);
  m_scrollBar->Move(m_w - kBarWidth, 0);
  m_scrollBar->Resize(m_scrollBar->m_w, m_h);
  UpdateScrollBar();
}

void UIEditCtrl3::SetText(std::string_view text) {
  m_firstLine = 0;
  UIEditCtrl2::SetText(text);
}

// With a long text selected, the next letter would wipe it out.
void UIEditCtrl3::OnLBtnDown(int x, int y) {
  UIEditCtrl2::OnLBtnDown(x, y);
  PutCaretAt(x, y);
}

// ---- Lines ----

void UIEditCtrl3::LayOut() {
  const int width = m_scrollBarShown ? m_w - m_scrollBar->m_w - kMargin : m_w - 2 * kMargin;
  const std::string tag = GetTag();
  std::vector<bool> isBroken;
  m_lines.clear();
  SplitTextByWidth(tag + m_text, m_lines, isBroken, width);
  if (!m_lines.empty()) m_lines[0].erase(0, tag.size());
  if (m_lines.empty() || isBroken.back()) m_lines.emplace_back();
  m_lineCount = static_cast<int>(m_lines.size()) + m_enterSends;
}

int UIEditCtrl3::GetLineStart(int line) const {
  std::size_t start = 0;
  for (int i = 0; i < line; ++i) start += m_lines[i].size();
  return static_cast<int>(start);
}

UIEditCtrl3::Place UIEditCtrl3::FindPlace(int byte) const {
  Place place{0, byte};
  for (; place.line + 1 < static_cast<int>(m_lines.size()); ++place.line) {
    const std::string& line = m_lines[place.line];
    const int length = static_cast<int>(line.size());
    if (place.column < length || (place.column == length && m_stickToEnd && !line.ends_with(kBreak))) break;
    place.column -= length;
  }
  return place;
}

int UIEditCtrl3::GetByteAt(int x, int y) {
  LayOut();
  const int line = std::clamp(m_firstLine + y / m_lineHeight, 0, static_cast<int>(m_lines.size()) - 1);
  return MoveToLine(line, x - kMargin);
}

// The place in the line that is nearest to x.
int UIEditCtrl3::MoveToLine(int line, int x) {
  const std::string_view text = WithoutBreak(m_lines[line]);
  const int column = GetRuler(text).GetNearestByte(x);
  m_stickToEnd = column > 0 && column == static_cast<int>(text.size());
  return GetLineStart(line) + column;
}

// ---- Scrolling ----

void UIEditCtrl3::UpdateScrollBar() {
  const int visible = GetVisibleCount(), hidden = m_lineCount - visible;
  m_scrollBarShown = hidden > 1 || (hidden == 1 && m_firstLine > 0);
  m_firstLine = m_scrollBarShown ? std::min(m_firstLine, hidden) : 0;
  m_scrollBar->SetRange(m_scrollBarShown ? hidden : 0, visible, m_lineCount);
  m_scrollBar->SetPos(m_firstLine);
}

int UIEditCtrl3::Scroll(int lines) {
  const int before = m_firstLine;
  m_userScrolled = true;
  m_firstLine = std::clamp(before + lines, 0, std::max(m_lineCount - GetVisibleCount(), 0));
  m_scrollBar->SetPos(m_firstLine);
  m_scrollBar->Invalidate();
  Invalidate();
  if (m_parent) m_parent->Invalidate();
  return m_firstLine - before;
}

void UIEditCtrl3::ShowLine(int line) {
  m_firstLine = std::max(std::min(m_firstLine, line), line - GetVisibleCount() + 1);
}

void UIEditCtrl3::OnWheel(int delta) {
  constexpr int kLines = 3;
  if (m_scrollBarShown && delta != 0) SendMsg(this, UM_VSCROLL, delta < 0 ? kLines : -kLines);
}

// ---- Keys ----

void UIEditCtrl3::MoveCaret(int byte) { GetLine()->SetSelection(platform::IsKeyDown(kShift) ? m_anchor : byte, byte); }

void UIEditCtrl3::OnArrow(int message) {
  SyncWithInputLine();
  LayOut();
  const int from = m_caret;
  int to = m_lastStep.from;
  if (m_lastStep.to != from || m_lastStep.message == message || m_lastStep.message == 0) {
    const Place place = FindPlace(from);
    const int line = place.line + (message == UM_ARROWUP ? -1 : 1);
    if (line < 0 || line >= static_cast<int>(m_lines.size())) return;
    to = MoveToLine(line, GetRuler(m_lines[place.line]).GetPlace(place.column));
  }
  MoveCaret(to);
  m_lastStep = {from, to, message};
  m_userScrolled = false;
}

// Line breaks are two characters to the edit line and one to the player.
void UIEditCtrl3::OnKeyDown(int key) {
  enum Key { kBackspace = 8, kEnd = 35, kHome = 36, kLeft = 37, kRight = 39, kInsert = 45, kDelete = 46 };
  m_lastStep = {};
  m_userScrolled = false;
  SyncWithInputLine();
  LayOut();
  CLanguage& line = *GetLine();
  const std::string_view text = line.GetText();
  const int start = GetLineStart(FindPlace(m_caret).line);
  const bool isSelected = m_anchor != m_caret;
  const bool isBehindBreak = text.substr(0, m_caret).ends_with(kBreak);
  const bool isBeforeBreak = text.substr(m_caret).starts_with(kBreak);
  switch (key) {
    case kBackspace:  // its character follows and takes the other half
      if (isBehindBreak && !isSelected) line.OnChar(kBackspace);
      break;
    case kEnd:
      MoveCaret(start + static_cast<int>(WithoutBreak(m_lines[FindPlace(m_caret).line]).size()));
      m_stickToEnd = 1;
      break;
    case kHome:
      MoveCaret(start);
      m_stickToEnd = 0;
      break;
    case kLeft:
      if (isBehindBreak) line.OnKeyDown(key);
      line.OnKeyDown(key);
      m_stickToEnd = 0;
      break;
    case kRight:
      if (isBeforeBreak) line.OnKeyDown(key);
      line.OnKeyDown(key);
      m_stickToEnd = 0;
      break;
    case kDelete:
      if (isBeforeBreak && !isSelected) line.OnKeyDown(key);
      line.OnKeyDown(key);
      break;
    case kInsert:
    case 'C':
    case 'V':
    case 'X':
      line.OnKeyDown(key);
      break;
  }
}

MsgArg UIEditCtrl3::SendMsg(UIWindow* sender, int message, MsgArg val1, MsgArg val2, MsgArg val3, MsgArg val4) {
  constexpr MsgArg kKeyUsed = 3;
  const int page = GetVisibleCount() - 1;
  CLanguage* line = GetLine();
  switch (message) {
    case UM_ENTER:
      if (m_enterSends && !platform::IsKeyDown(kShift)) return UIWindow::SendMsg(sender, message);
      SyncWithInputLine();
      if (line && GetTextSize() - std::abs(m_caret - m_anchor) + std::ssize(kBreak) <= m_maxLength)
        line->InsertText(kBreak);
      return 0;
    case UM_VSCROLL:
      return Scroll(static_cast<int>(val1));
    case UM_PAGEUP:
      return Scroll(-page);
    case UM_PAGEDOWN:
      return Scroll(page);
    case UM_ARROWUP:
    case UM_ARROWDOWN:
      if (line) OnArrow(message);
      return 0;
    case UM_KEYDOWN:
      if (!line) return 0;
      OnKeyDown(static_cast<int>(val1));
      return kKeyUsed;
    default:
      return UIEditCtrl::SendMsg(sender, message, val1, val2, val3, val4);
  }
}

// ---- Drawing ----

void UIEditCtrl3::OnDraw() {
  ClearDC(GetBackColor());
  DrawText(0);
  if (m_parent) m_parent->Invalidate();
}

void UIEditCtrl3::DrawText(int top) {
  SyncWithInputLine();
  const CLanguage* line = GetLine();
  const int composed = line ? static_cast<int>(line->m_compositionString.size()) : 0;
  const int caret = m_caret + composed;
  const bool isCaretFollowed = line && (caret != m_seenCaret || !m_userScrolled);
  m_seenCaret = caret;
  // With a scroll bar there is less room for the lines.
  for (int wasShown = -1, pass = 0; wasShown != m_scrollBarShown && pass < 2; ++pass) {
    wasShown = m_scrollBarShown;
    LayOut();
    if (isCaretFollowed) ShowLine(FindPlace(caret).line);
    UpdateScrollBar();
  }

  const int selectionStart = std::min(m_anchor, m_caret), selectionEnd = std::max(m_anchor, m_caret);
  const int end = std::min(m_firstLine + GetVisibleCount(), static_cast<int>(m_lines.size()));
  for (int i = m_firstLine; i < end; ++i) {
    const std::string_view text = WithoutBreak(m_lines[i]);
    const int y = top + (i - m_firstLine) * m_lineHeight, start = GetLineStart(i);
    if (line && selectionStart < selectionEnd) {
      for (const auto& [left, right] : GetRuler(text).GetBands(selectionStart - start, selectionEnd - start)) {
        DrawLineSelection(kMargin + left, y, right - left);
      }
    }
    DrawPiece(kMargin, y, text);
  }
  if (!line) return;

  const Place place = FindPlace(caret);
  const EditRuler ruler = GetRuler(m_lines[place.line]);
  const int x = kMargin + ruler.GetPlace(place.column), y = top + (place.line - m_firstLine) * m_lineHeight;
  const int start = kMargin + ruler.GetPlace(std::max(place.column - composed, 0));
  PlaceInputWindows(std::min(start, x), std::max(start, x), y, m_lineHeight);
  if (IsCaretLit() && CanShowCaret()) DrawPiece(x - 2, y, "|");
}
