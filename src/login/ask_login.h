#pragma once

#include "app/modes/mode.h"
#include "login/login_messages.h"

struct CHARACTER_INFO;

// How windows speak to the login mode.
inline MsgArg AskLogin(int message, MsgArg value = 0) {
  CMode* mode = CModeController::GetInstance().GetMode();
  return mode ? mode->SendMsg(message, value) : 0;
}

inline CHARACTER_INFO* GetCharInfo(int slot) { return FromMsgArg<CHARACTER_INFO>(AskLogin(LM_GET_CHARINFO, slot)); }
