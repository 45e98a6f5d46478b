#include "ui/controls/control_mouse.h"

#include "app/modes/mode.h"

void SetHandCursor() {
  constexpr int kHand = 2;
  if (CMode* mode = CModeController::GetInstance().GetMode()) mode->SetCursor(kHand);
}
