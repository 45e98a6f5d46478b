#pragma once

#include "app/modes/mode.h"

// Windows ask the current mode for things. Nobody answers between two modes.
inline MsgArg AskMode(int message, MsgArg a = 0, MsgArg b = 0, MsgArg c = 0, MsgArg d = 0) {
  CMode* mode = CModeController::GetInstance().GetMode();
  return mode ? mode->SendMsg(message, a, b, c, d) : 0;
}
