#include "ui/controls/control_mouse.h"

#include "app/modes/mode.h"

void SetHandCursor(bool isHand) {
  if (CMode* mode = CModeController::GetInstance().GetMode()) mode->SetCursor(isHand ? kCursorHand : kCursorNormal);
}

void SetHandCursorInside(const UIWindow& control, int x, int y) {
  SetHandCursor(Rect{0, 0, control.m_w, control.m_h + 1}.Contains(x, y));
}

void ShowHoverText(const UIWindow& control, std::string_view text, int dx, int dy) {
  constexpr Argb kWhite(0xFFFFFFFF);
  control.GetGlobalPos(dx, dy);
  if (CMode* mode = CModeController::GetInstance().GetMode()) mode->ShowBalloonText(text, dx, dy, kWhite);
}
