#include "ui/controls/static_text.h"

#include "base/code_page.h"
#include "ui/controls/control_mouse.h"

void UIStaticText::OnDraw() {
  constexpr ColorRef kShadow(0xFFFFFF), kOutline(0x969696);
  ClearDC(m_useBackColor ? Rgb(m_backColor[0], m_backColor[1], m_backColor[2]) : ToColorRef(kColorKey));
  const auto draw = [this](int x, int y, ColorRef color) { TextOut(x, y, m_text, 0, m_fontType, m_fontHeight, color); };
  if (m_shadow) draw(1, 1, kShadow);
  if (m_outline) {
    draw(-1, 0, kOutline);
    draw(1, 0, kOutline);
    draw(0, 1, kOutline);
  }
  draw(0, 0, Rgb(m_textColor[0], m_textColor[1], m_textColor[2]));
}

void UIStaticText::SetText(std::string_view text, int outline) {
  m_text = m_fullText = text;
  m_outline = outline;
  m_isCut = 0;
  Invalidate();
}

void UIStaticText::SetTextNumber(int number) { SetText(std::to_string(number), m_outline); }

void UIStaticText::SetTextAndFit(std::string_view text) {
  SetText(text, m_outline);
  if (!m_useBackColor && m_parent) m_parent->Invalidate();  // it shows through
  Resize(GetTextWidth(m_text, 0, m_fontType, m_fontHeight) + 2, m_h);
}

void UIStaticText::SetTextWithEllipsis(std::string_view text) {
  SetText(text, m_outline);
  if (!m_dc || GetTextWidth(text, 0, m_fontType, m_fontHeight) <= m_w) return;
  m_isCut = 1;
  m_text = GetEllipsisText(text, m_w, m_fontType, m_fontHeight);
  if (m_text == m_fullText) m_text = std::string(CutText(text, 1)) + "...";  // not even a letter fits
}

void UIStaticText::SetTextFitted(std::string_view text, int outline) {
  SetText(text, outline);
  const int width = GetTextWidth(text);
  if (width > m_w) {
    SetTextWithEllipsis(text);
  } else {
    Resize(width, m_h);
  }
}

void UIStaticText::SetTextColor(int r, int g, int b) {
  m_textColor[0] = r;
  m_textColor[1] = g;
  m_textColor[2] = b;
  Invalidate();
}

void UIStaticText::OnLBtnDown(int x, int y) { PassToParent(*this, &UIWindow::OnLBtnDown, x, y); }
void UIStaticText::OnLBtnDblClk(int x, int y) { PassToParent(*this, &UIWindow::OnLBtnDblClk, x, y); }
void UIStaticText::OnLBtnUp(int x, int y) { PassToParent(*this, &UIWindow::OnLBtnUp, x, y); }
void UIStaticText::OnRBtnDown(int x, int y) { PassToParent(*this, &UIWindow::OnRBtnDown, x, y); }
void UIStaticText::OnRBtnUp(int x, int y) { PassToParent(*this, &UIWindow::OnRBtnUp, x, y); }
void UIStaticText::OnSetCursor(int x, int y) { PassToParent(*this, &UIWindow::OnSetCursor, x, y); }

void UIStaticText::OnMouseMove(int x, int y) {
  OnMouseHover(x, y);
  PassToParent(*this, &UIWindow::OnMouseMove, x, y);
}

void UIStaticText::OnMouseHover(int /*x*/, int /*y*/) {
  if (m_isCut) ShowHoverText(*this, m_fullText, -6, -4);
}

void UIStaticText::OnWheel(int delta) {
  if (m_parent) m_parent->OnWheel(delta);
}
