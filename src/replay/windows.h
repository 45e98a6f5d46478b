#pragma once

// The rows of this room's windows.
void AddReplayControlWnd();
void AddReplayRECControlWnd();
void AddSelectReplayDataWnd();

inline void AddReplayWindows() {
  AddReplayControlWnd();
  AddReplayRECControlWnd();
  AddSelectReplayDataWnd();
}
