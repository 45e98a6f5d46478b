#include "ui/controls/control_mouse.h"

#include "app/modes/mode.h"

void SetHandCursor() {
  if (CMode* mode = CModeController::GetInstance().GetMode()) mode->SetCursor(kCursorHand);
}

void SetHandCursorInside(UIWindow& control, int x, int y) {
  if (Rect{0, 0, control.m_w, control.m_h + 1}.Contains(x, y)) {
    SetHandCursor();
  } else {
    control.UIWindow::OnSetCursor(x, y);
  }
}

void ShowHoverText(const UIWindow& control, std::string_view text, int dx, int dy) {
  constexpr Argb kWhite(0xFFFFFFFF);
  control.GetGlobalPos(dx, dy);
  if (CMode* mode = CModeController::GetInstance().GetMode()) mode->ShowBalloonText(text, dx, dy, kWhite);
}
