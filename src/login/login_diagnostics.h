#pragma once

#include <string>

// One digit less than that, different from call to call: those of the clock, backwards.
std::string MakeClockHexText(int length = 4);
