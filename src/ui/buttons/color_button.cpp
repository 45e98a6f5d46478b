#include "ui/buttons/button.h"
#include "ui/manager/skin_mgr.h"

UIColorButton::UIColorButton()
    : m_hotColor(CSkinMgr::GetInstance().GetColorChip(6, 2)),
      m_normalColor(CSkinMgr::GetInstance().GetColorChip(18, 2)) {}

void UIColorButton::OnDraw() {
  constexpr int kFontSize = 12, kPressed = 2;
  constexpr ColorRef kWhite(0xFFFFFF), kBlack(0);
  ClearDC(CSkinMgr::GetInstance().GetColorChip(22, 2));
  DrawBox(1, 1, m_w - 2, m_h - 2, m_state == 0 ? m_normalColor : m_hotColor);
  const int down = m_state == kPressed;
  const int x = (m_w - GetTextWidth(m_text)) / 2 + down, y = (m_h - kFontSize) / 2 + down;
  TextOut(x + 1, y + 1, m_text, 0, 0, kFontSize, kWhite);
  TextOut(x, y, m_text, 0, 0, kFontSize, kBlack);
}
