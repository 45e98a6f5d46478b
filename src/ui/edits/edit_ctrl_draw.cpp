#include <algorithm>
#include <utility>

#include "app/client_info.h"
#include "app/language/language.h"
#include "base/clock.h"
#include "base/code_page.h"
#include "platform/window/window.h"
#include "ui/edits/edit_ctrl.h"
#include "ui/edits/edit_ruler.h"
#include "ui/manager/skin_mgr.h"
#include "ui/window_mgr.h"

namespace {

constexpr int kFontSize = 12;

ColorRef ToColor(const int (&color)[3]) { return Rgb(color[0], color[1], color[2]); }

// Under the text, or above it where the screen ends.
void PlaceBeside(const Rect& text, UIWindow* window) {
  constexpr int kGap = 6;
  if (!window) return;
  const UIWindowMgr& windows = UIWindowMgr::GetInstance();
  const int x = std::min(text.left, windows.m_screenWidth - window->m_w), y = text.bottom + kGap;
  window->Move(x, y + window->m_h <= windows.m_screenHeight ? y : text.top - kGap - window->m_h);
}

}  // namespace

ColorRef UIEditCtrl::GetBackColor() const {
  constexpr int kDarker = 10;
  int color[3];
  std::ranges::transform(m_backColor, color, [this](int c) { return m_disabled && c > kDarker ? c - kDarker : c; });
  return ToColor(color) == Rgb(255, 0, 255) ? ToColorRef(kColorKey) : ToColor(color);  // magenta: no ground
}

void UIEditCtrl::OnDraw() {
  constexpr int kTop = 2;
  ClearDC(GetBackColor());
  DrawText(kTop);
  if (!m_noFrame) DrawBoxOutline(0, 0, m_w, m_h, ToColor(m_frameColor));
}

std::string UIEditCtrl::GetTag() const {
  const CLanguage* line = GetLine();
  return line && !m_maskChar ? line->GetCharsetTag(0) : "";
}

EditRuler UIEditCtrl::GetRuler(std::string_view shown) const { return EditRuler(GetTag(), shown); }

std::string UIEditCtrl::GetShownText() const {
  return m_maskChar ? std::string(m_text.size(), static_cast<char>(m_maskChar)) : m_text;
}

void UIEditCtrl::DrawPiece(int x, int y, std::string_view text) {
  TextOut(x, y, GetTag() + std::string(text), 0, 0, kFontSize, ToColor(m_textColor));
}

void UIEditCtrl::DrawBand(int x, int y, int width, int height) {
  const int left = std::max(x, kMargin), right = std::min(x + width, m_w);
  if (left < right) DrawBox(left, y, right - left, height, CSkinMgr::GetInstance().GetColorChip(6, 2));
}

bool UIEditCtrl::IsCaretLit() const {
  constexpr std::uint32_t kPhase = 500;
  return NowMs() / kPhase % 2 == 0;
}

// Not in the chat's line while that is put away.
bool UIEditCtrl::CanShowCaret() const {
  const UIWindowMgr& windows = UIWindowMgr::GetInstance();
  return windows.m_chatInputShown || !windows.IsChatInputFocused();
}

bool UIEditCtrl::TakeLineChange() {
  const CLanguage* line = GetLine();
  if (!line) return true;
  LineLook look{line->GetText(), line->m_compositionString, 0, 0, IsCaretLit(), CanShowCaret()};
  line->GetSelection(look.anchor, look.caret);
  // The input method's lists come and change their size by themselves, and are placed as the line is drawn.
  if (look == m_lineLook && look.composition.empty()) return false;
  m_lineLook = std::move(look);
  return true;
}

// Keeps the caret and as much of the text as possible in view.
void UIEditCtrl::ScrollToCaret() {
  if (m_noScroll) return;
  const std::string shown = GetShownText();
  const int size = static_cast<int>(shown.size());
  if (m_caret == 0 || std::abs(m_caret - m_anchor) >= size) {
    m_scrollOffset = 0;
    return;
  }
  const EditRuler ruler = GetRuler(shown);
  const int caretEnd = m_caret + static_cast<int>(GetLanguage()->m_compositionString.size());
  int hidden = m_scrollOffset > 0 ? ruler.GetDistance(m_scrollOffset) : 0;
  hidden = std::min({hidden, ruler.GetDistance(m_caret), ruler.GetWidth() - GetRoom()});
  hidden = std::max(hidden, ruler.GetDistance(caretEnd) - GetRoom());
  m_scrollOffset = hidden > 0 ? ruler.GetByteFrom(hidden) : 0;
}

int UIEditCtrl::GetRoom() const { return m_w - 12 - kMargin; }

// What begins at the right shows its beginning there as soon as it is longer than the control.
int UIEditCtrl::GetLeft(const EditRuler& ruler) const {
  if (m_noScroll) return kMargin;
  const int hidden = m_scrollOffset > 0 ? ruler.GetDistance(m_scrollOffset) : 0;
  return kMargin + (ruler.IsFromRight() ? std::min(GetRoom() - ruler.GetWidth() + hidden, 0) : -hidden);
}

int UIEditCtrl::GetByteAt(int x, int /*y*/) {
  const EditRuler ruler = GetRuler(GetShownText());
  const int byte = ruler.GetNearestByte(x - GetLeft(ruler));
  if (!m_maskChar) return byte;
  // Behind its asterisks a letter may have several bytes.
  int start = 0;
  while (start < byte) {
    const int end = start + LetterLength(std::string_view(m_text).substr(start), GetLanguage()->m_codePage);
    if (end > byte) break;
    start = end;
  }
  return start;
}

void UIEditCtrl::DrawText(int top) {
  SyncWithInputLine();
  const std::string shown = GetShownText();
  const EditRuler ruler = GetRuler(shown);
  const int left = GetLeft(ruler);
  const CLanguage* line = GetLine();
  const int composed = line ? static_cast<int>(line->m_compositionString.size()) : 0;
  const int from = std::min(m_anchor, m_caret), to = std::max(m_anchor, m_caret) + composed;
  const int start = left + ruler.GetPlace(from), end = left + ruler.GetPlace(to);
  const bool isSelected = m_anchor != m_caret;
  if (line) {
    PlaceInputWindows(std::min(start, end), std::max(start, end), 0, m_h);
    if (isSelected || IsCaretLit()) {
      for (const EditRuler::Band& band : ruler.GetBands(from, to)) {
        DrawSelection(left + band.left, std::max(band.right - band.left, 2));
      }
    }
  }
  DrawPiece(left, top, shown);
  if (line && !isSelected && composed == 0 && IsCaretLit() && CanShowCaret()) DrawPiece(start - 2, top, "|");
  if (m_noScroll && m_parent) m_parent->Invalidate();
}

void UIEditCtrl::PlaceInputWindows(int left, int right, int top, int height) const {
  int x = 0, y = top;
  GetGlobalPos(x, y);
  const Rect text{x + left, y, x + std::max(right, left + 1), y + height};
  static Rect last;
  if (text != last) platform::SetTextInputRect(last = text);
  if (GetLanguage()->m_compositionString.empty()) return;
  const UIWindowMgr& windows = UIWindowMgr::GetInstance();
  PlaceBeside(text, windows.GetWindow(kWndCandidate));
  PlaceBeside({text.right, text.top, text.right, text.bottom}, windows.GetWindow(kWndKeyStroke));
}
