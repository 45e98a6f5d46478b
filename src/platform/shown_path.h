#pragma once

#include <string>
#include <string_view>

namespace platform {

// Where the player finds a file of the game: from the root, written as this machine does, in the names' code page.
std::string ShownPath(std::string_view path);

}  // namespace platform
