#pragma once

#include <string>
#include <string_view>

#include "base/color.h"

// A map file's name without its last four characters.
std::string CutEnding(std::string_view fileName);

// What is seen where the map has no ground.
Argb GetBackgroundColor(std::string_view rswName);
