#pragma once

// Word to a window of the game, if it is open: what it shows has changed.
void RefreshWindow(int windowId);  // UM_REFRESHITEM
void RedrawWindow(int windowId);
void TellWindow(int windowId, int message);
