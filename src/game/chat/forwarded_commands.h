#pragma once

#include "game/game_mode.h"

// Commands that are only another name for a mode message, an emotion or a row of other commands. False: it is none.
bool ForwardChatCommand(CGameMode& mode, int command, const ChatArgs& args);
