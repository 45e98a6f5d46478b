#include "app/modes/mode.h"
#include "ui/controls/control_mouse.h"

void ShowHoverText(const UIWindow& control, std::string_view text, int dx, int dy) {
  constexpr Argb kWhite(0xFFFFFFFF);
  control.GetGlobalPos(dx, dy);
  if (CMode* mode = CModeController::GetInstance().GetMode()) mode->ShowBalloonText(text, dx, dy, kWhite);
}
