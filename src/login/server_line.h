#pragma once

#include <string>

struct ServerEntry;

// A character server's line in the list: its name, whether it is new, how many play there.
std::string GetServerLine(const ServerEntry& server);

// How full a place is, in words.
const char* GetUserCountText(int count);
