#pragma once

#include <string_view>

class CLoginMode;

// The login's part in watching replays.

// What its states do when they begin; see login_states.cpp.
bool GreetReplayViewer(CLoginMode& mode);
bool ShowReplayList(CLoginMode& mode);
bool ReturnToReplayList(CLoginMode& mode);
bool ReopenReplay(CLoginMode& mode);
bool StartPlayback(CLoginMode& mode);

// What its windows ask.
void EnterReplayViewer(CLoginMode& mode);
void LeaveReplayViewer(CLoginMode& mode);
void OpenGivenReplay(CLoginMode& mode);  // the one of the command line

std::string_view GetDamagedReplayText();
