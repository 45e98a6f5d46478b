#pragma once

#include <string_view>

#include "base/color.h"

// Words for those who read texts with tags in them.

inline constexpr std::string_view kBlanks = " \t";

// Take the given characters off an end of the text.
void TrimLeft(std::string_view& text, std::string_view characters = kBlanks);
void TrimRight(std::string_view& text, std::string_view characters = kBlanks);

int ParseNumber(std::string_view digits, int base = 10);  // 0 when there are none

void TakeLastColor(std::string_view text, ColorRef& color);  // unchanged when the text sets none
