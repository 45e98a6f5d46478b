#include "spare/controls/tree_buttons.h"

#include <utility>

#include "ui/buttons/press_end.h"

void UITVTextButton::Tell(int message, int x, int y) {
  if (m_parent) m_parent->SendMsg(this, message, ToMsgArg(m_item), x, y);
}

// ---- The text ----

// Buttons keep their picture as long as nothing changes: the tree lays them out at each drawing.
void UITVTextButton::SetSize(int w, int h) {
  if (w != m_w || h != m_h) Resize(w, h);
}

void UITVTextButton::SetText(std::string_view text) {
  m_fullText = text;
  FitText();
  Invalidate();
}

void UITVTextButton::FitText() {
  if (m_fullText.empty()) return;
  m_text = m_fullText;
  const int margin = m_hasBorder ? 4 : 2;
  SetSize(GetTextWidth(m_fullText, 0, m_fontKind, m_fontSize) + margin, m_fontSize + margin);
}

void UITVTextButton::FitWidth(int w, int h) {
  if (w == m_w || m_fullText.empty()) return;
  const int margin = m_hasBorder ? 4 : 2, width = GetTextWidth(m_fullText, 0, m_fontKind, m_fontSize) + margin;
  m_text = w < width ? GetEllipsisText(m_fullText, w - 2, m_fontKind, m_fontSize) : m_fullText;
  SetSize(w < width ? w + margin - 2 : width, h);
}

void UITVTextButton::Mark(bool isSelected, bool isHighlighted, ColorRef highlight) {
  if (isSelected == m_selected && isHighlighted == m_highlighted && highlight == m_highlightTextColor) return;
  m_selected = isSelected;
  m_highlighted = isHighlighted;
  m_highlightTextColor = highlight;
  Invalidate();
}

void UITVTextButton::OnDraw() {
  ClearDC(ToColorRef(kColorKey));
  if (m_parent) m_parent->Invalidate();
  if (m_selected && m_hasFill) DrawBox(1, 1, m_w - 2, m_h - 2, m_fillColor);
  if (m_selected && m_hasBorder) DrawRoundBoxOutline(0, 0, m_w, m_h, m_borderColor);
  const int x = m_hasBorder ? 2 : 1;
  const ColorRef color = m_highlighted ? m_highlightTextColor : m_textColor;
  if (m_outlined) {
    TextOutWithOutline(x, 2, m_text, 0, color, m_outlineColor, m_fontKind, m_fontSize);
  } else {
    TextOut(x, 2, m_text, 0, m_fontKind, m_fontSize, color);
  }
}

// ---- The mouse ----

void UITVTextButton::OnLBtnDown(int /*x*/, int /*y*/) {
  m_pressing = true;
  SetState(2);
  Tell(UM_TV_BEGINDRAG);
}

void UITVTextButton::OnLBtnUp(int x, int y) {
  const bool isClick = std::exchange(m_pressing, false);
  SetState(1);
  if (isClick) {
    Tell(UM_BTNCLICK, x, y);
  } else {
    Tell(UM_TV_DROP);
  }
}

void UITVTextButton::OnLBtnDblClk(int x, int y) { Tell(UM_TV_DBLCLK, x, y); }
void UITVTextButton::OnRBtnDown(int x, int y) { Tell(UM_BTNRCLICK, x, y); }
void UITVTextButton::OnRBtnUp(int x, int y) { Tell(UM_BTNRCLICK, x, y); }

void UITVTextButton::OnMouseMove(int x, int y) {
  const bool isEntered = m_state == 0 && !m_pressing;
  UIButton::OnMouseMove(x, y);
  if (isEntered && m_state != 0) Tell(UM_TV_DRAGOVER);
}

// ---- Markers ----

void UITVBitmapButton::OnLBtnUp(int x, int y) {
  if (EndPress(*this, x, y) && m_parent) m_parent->SendMsg(this, UM_BMPBTNCLICK, ToMsgArg(m_item));
}

void UITVBitmapButton::OnRBtnDown(int /*x*/, int /*y*/) {
  if (m_parent) m_parent->SendMsg(this, UM_BMPBTNRCLICK, ToMsgArg(m_item));
}

void UITVBitmapButton::OnRBtnUp(int x, int y) {
  if (EndPress(*this, x, y) && m_parent) m_parent->SendMsg(this, UM_BMPBTNRCLICK, ToMsgArg(m_item));
}
