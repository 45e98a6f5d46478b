#pragma once

#include <string>
#include <string_view>

namespace platform {

// What a file is really called that the game writes in some letter case; empty when the folder has none such. Folders
// are read once and again when they change: the game asks for many files that only its archives have.
std::string FindName(const std::string& nativeFolder, std::string_view name);

}  // namespace platform
