#pragma once

#include <cstdint>
#include <functional>
#include <string>

// The name of a character, empty until the server has told it. Start-up sets it to the game mode's.
inline std::function<std::string(std::uint32_t charId)> g_getCharName;
