#pragma once

#include <string_view>

// A developer's trace: it discards its text. What a player's report should show goes to LogLine.
template <class... Args>
void DebugTrace(std::string_view /*format*/, const Args&...) {}
