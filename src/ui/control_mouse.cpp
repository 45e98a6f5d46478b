#include "ui/control_mouse.h"

#include "app/mode.h"

void SetHandCursor() {
  constexpr int kHand = 2;
  if (CMode* mode = CModeController::GetInstance().GetMode()) mode->SetCursor(kHand);
}
