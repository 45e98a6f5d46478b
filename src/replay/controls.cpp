#include "replay/controls.h"

#include "ui/buttons/press_end.h"
#include "ui/window_ref.h"

void UIReplayButton::OnLBtnUp(int x, int y) {
  if (!m_parent) return UIBitmapButton::OnLBtnUp(x, y);
  if (!EndPress(*this, x, y)) return;
  const WindowRef self(this);
  m_parent->SendMsg(this, UM_COMMAND, m_id, m_value);
  if (self) m_parent->SendMsg(this, UM_REPLAYREFRESH);
}

void UIReplayListBox::OnLBtnDown(int x, int y) {
  UIListBox::OnLBtnDown(x, y);
  if (m_parent) m_parent->SendMsg(this, UM_SELCHANGED);
}

UIStaticText* MakeReplayInfoLine(UIWindow& parent, int x, int y, int width, int height) {
  UIStaticText* line = MakeLabel(parent, "", x, y, width, height);
  line->SetTextColor(100, 100, 200);
  return line;
}
