#include "ui/control_mouse.h"

#include "app/mode.h"

void ShowHoverText(const UIWindow& control, std::string_view text, int dx, int dy) {
  constexpr Argb kWhite(0xFFFFFFFF);
  control.GetGlobalPos(dx, dy);
  if (CMode* mode = CModeController::GetInstance().GetMode()) mode->ShowBalloonText(text, dx, dy, kWhite);
}

void SetHandCursor() {
  constexpr int kHand = 2;
  if (CMode* mode = CModeController::GetInstance().GetMode()) mode->SetCursor(kHand);
}
