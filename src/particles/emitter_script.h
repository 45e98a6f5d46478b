#pragma once

#include <string>
#include <string_view>

// A map's script sets up its emitters, by their numbers in the order in which the map lists them.
void AddEmitterFunctions();

// "0041@tower.rsw" gives "1@tower": copies of a map share its script. Empty for what is no plain name.
std::string GetMapBaseName(std::string_view fileName);
std::string MakeEmitterInfoName(std::string_view baseName);
