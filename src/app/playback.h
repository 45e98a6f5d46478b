#pragma once

// 1 while a replay is played back: what the player does then stays in the client, and time is the replay's.
inline int g_isReplayPlayback = 0;

// From the viewer's first screen on. What the client holds then is a stranger's: none of it is sent or stored.
inline bool g_isReplayViewer = false;
