#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

using Records = std::vector<std::pair<std::string, std::vector<std::string>>>;

// A name and so many values, each with a "#" behind it, make a record, on however many lines.
Records ReadRecords(std::string_view text, std::size_t valueCount);
