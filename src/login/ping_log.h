#pragma once

// While it is on, each entry into a zone adds a heading to "PingLog.txt". The client never switches it on.
inline bool g_isPingLogOn = false;

void LogZoneEntry();
