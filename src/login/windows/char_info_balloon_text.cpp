#include "login/windows/char_info_balloon_text.h"

void UICharInfoBalloonText::OnDraw() {
  constexpr int kLabelX = 6, kValueX = 50, kTop = 4, kGap = 4;
  ClearDC(ToColorRef(kColorKey));
  int y = kTop;
  for (std::size_t i = 0; i < m_lines.size(); ++i) {
    const bool isValue = i % 2 == 1;
    TextOutWithShadow(isValue ? kValueX : kLabelX, y, m_lines[i], 0, m_textColor, m_shadowColor, 0, m_fontHeight);
    if (isValue) y += m_fontHeight + kGap;  // twelve rows must fit, whatever room a face leaves around its letters
  }
}
