#include "ui/signs/balloon_text.h"

#include <algorithm>
#include <iterator>

#include "ui/text/text_markup.h"

namespace {

constexpr int kLeft = 6, kTop = 4, kGap = 4, kFontHeight = 12;

}  // namespace

int GetStyleFont(int fontStyle) {
  constexpr int kFonts[] = {0, 21, 20, 22, 23, 24, 25, 26, 27, 28};
  return fontStyle >= 0 && fontStyle < std::ssize(kFonts) ? kFonts[fontStyle] : 0;
}

void UIBalloonText::OnDraw() {
  ClearDC(ColorRef(0xFFFFFF));
  int y = kTop;
  for (const std::string& line : m_lines) {
    TextOut(kLeft, y, line, 0, 0, m_fontHeight, m_textColor);
    y += GetTextHeight(line, 0, 0, m_fontHeight) + kGap;
  }
}

// ---- Over a translucent box ----

void UITransBalloonText::OnCreate(int cx, int cy) { m_transBox = {m_x, m_y, cx, cy, Argb(0x66000000)}; }

void UITransBalloonText::Resize(int cx, int cy) {
  UIWindow::Resize(cx, cy);
  m_transBox.w = cx;
  m_transBox.h = cy;
}

void UITransBalloonText::Move(int x, int y) {
  UIWindow::Move(x, y);
  m_transBox.x = x;
  m_transBox.y = y;
}

bool UITransBalloonText::GetTransBox(TransBox& box) {
  box = m_transBox;
  return true;
}

void UITransBalloonText::SetText(std::string_view text, int maxBytes) {
  if (text.empty()) return;
  m_lines.clear();
  m_lineColors.clear();
  WrapText(text, m_lines, maxBytes);
  if (!m_lines.empty()) Layout();
}

void UITransBalloonText::AddLine(std::string_view text) {
  m_lines.emplace_back(text);
  Layout();
}

void UITransBalloonText::SetColorText(std::string_view text, ColorRef color) {
  m_lines.clear();
  m_lineColors.clear();
  AddColorText(text, color);
}

void UITransBalloonText::AddColorText(std::string_view text, ColorRef color) {
  m_lineColors.resize(m_lines.size());
  m_lineColors.push_back(color);
  AddLine(text);
}

void UITransBalloonText::ReplaceLine(std::string_view text, int index) {
  if (index == -1) index = static_cast<int>(std::ssize(m_lines)) - 1;
  if (index < 0 || index >= std::ssize(m_lines) || m_lines[index].empty()) return;
  m_lines[index] = text;
  Invalidate();
}

void UITransBalloonText::SetFontSize(int height) {
  m_fontHeight = height;
  Layout();
}

int UITransBalloonText::Measure(const std::string& line) const {
  return GetTextWidth(line, 0, GetStyleFont(m_fontStyle), m_fontHeight);
}

// Hover texts come here each frame: they keep their bitmap as long as their size stays the same.
void UITransBalloonText::Layout() {
  const int heightFont = m_fontStyle == 3 ? GetStyleFont(m_fontStyle) : 0;
  int width = 0, height = kTop;
  for (const std::string& line : m_lines) {
    width = std::max(width, Measure(line));
    height += GetTextHeight(line, 0, heightFont, m_fontHeight) + kGap;
  }
  width += 2 * kLeft;
  if (width != m_w || height != m_h) Resize(width, height);
  Invalidate();
}

void UITransBalloonText::OnDraw() {
  ClearDC(ToColorRef(kColorKey));
  DrawRoundBoxOutline(0, 0, m_w, m_h, m_frameColor);
  const int font = GetStyleFont(m_fontStyle), size = m_fontStyle != 0 ? kFontHeight : m_fontHeight;
  int y = kTop;
  for (std::size_t i = 0; i < m_lines.size(); ++i) {
    const bool hasColor = i < m_lineColors.size() && m_lineColors[i] != ColorRef();
    TextOutWithShadow(kLeft, y, m_lines[i], 0, hasColor ? m_lineColors[i] : m_textColor, m_shadowColor, font, size);
    y += GetTextHeight(m_lines[i], 0, 0, m_fontHeight) + kGap;
  }
}

int UIColorTransBalloonText::Measure(const std::string& line) const { return GetTextWidth(StripColorCodes(line)); }

void UIColorTransBalloonText::OnDraw() {
  ClearDC(ToColorRef(kColorKey));
  ColorRef color(0xFFFFFF);
  int y = kTop;
  for (const std::string& line : m_lines) {
    TextOutColorCoded(kLeft, y, line, 0, color, 0, kFontHeight);
    y += GetTextHeight(line, 0, 0, kFontHeight) + kGap;
  }
}
