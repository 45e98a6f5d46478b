#pragma once

#include <string_view>

// Unpacks a zip file into a new folder; entries that lead out of it are left out. The folder appears only when
// everything has been unpacked.
bool Unzip(std::string_view archive, std::string_view folder);
