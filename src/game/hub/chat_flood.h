#pragma once

#include <string>

class CGameMode;

// Remembers a line that is about to be said on the map. Whoever floods the map asks for his own ban here, and a
// super novice's prayer is heard. The line is said all the same.
void WatchMapChat(CGameMode& mode, const std::string& line);
