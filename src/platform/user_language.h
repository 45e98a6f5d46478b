#pragma once

#include <cstdint>

namespace platform {

// The language of the player's desktop as the game numbers it: the language in the low ten bits, its region above.
std::uint16_t GetUserLanguage();

}  // namespace platform
