#include "ui/buttons/text_button.h"

#include "ui/buttons/press_end.h"
#include "ui/controls/control_mouse.h"

void UITextButton::SetText(std::string_view text, ColorRef color, int fontKind, int fontSize, bool hasOutline,
                           bool isUnderlined) {
  UIButton::SetText(text);
  m_shownText = text;
  m_color = m_normalColor = m_hoverColor = color;
  m_fontKind = fontKind;
  m_fontSize = fontSize;
  m_outline = hasOutline;
  m_underline = isUnderlined;
  Create(static_cast<int>(text.size()) * fontSize / 2 + (hasOutline ? 16 : 12), fontSize + 2);
}

void UITextButton::FitToText() {
  if (m_text.empty()) return;
  m_shownText = m_text;
  Resize(GetTextWidth(m_text, 0, m_fontKind, m_fontSize) + 2, m_fontSize + 2);
}

void UITextButton::SetSizeEllipsis(int w, int h) {
  if (m_text.empty()) return;
  FitToText();
  if (w >= m_w) return;
  m_shownText = GetEllipsisText(m_text, w, m_fontKind, m_fontSize);
  Resize(w, h);
}

void UITextButton::OnDraw() {
  ClearDC(ToColorRef(kColorKey));
  if (m_outline) {
    TextOutWithOutline(1, 1, m_shownText, 0, m_color, m_outlineColor, m_fontKind, m_fontSize, true);
  } else {
    TextOut(1, 1, m_shownText, 0, m_fontKind, m_fontSize, m_color);
  }
  if (m_underline) DrawBox(0, m_h - 1, m_w, 1, m_color);
  if (m_parent) m_parent->Invalidate();
}

void UITextButton::OnMouseMove(int x, int y) {
  if (m_disabled) return;
  m_color = Rect{0, 0, m_w, m_h}.Contains(x, y) ? m_hoverColor : m_normalColor;
  UIButton::OnMouseMove(x, y);
}

void UITextButton::OnMouseHover(int x, int y) {
  if (m_disabled) return;
  PassToParent(*this, &UIWindow::OnMouseHover, x, y);
  UIButton::OnMouseHover(x, y);
}

void UITextButton::Click(int message) {
  if (m_parent) m_parent->SendMsg(this, message, m_id, m_clickValue);
}

void UITextButton::OnLBtnUp(int x, int y) {
  if (EndPress(*this, x, y)) Click(UM_BTNCLICK);
}

void UITextButton::OnRBtnDown(int /*x*/, int /*y*/) {
  if (m_disabled) return;
  Invalidate();
  Click(UM_BTNRCLICK);
}

void UITextButton::OnRBtnUp(int x, int y) {
  if (EndPress(*this, x, y)) Click(UM_BTNRCLICK);
}

void UITextButton::OnWheel(int delta) {
  if (m_parent) m_parent->OnWheel(delta);
}
