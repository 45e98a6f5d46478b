#pragma once

#include <string>

// Puts a downloaded launcher and downloaded companion scripts in their places. True when the new launcher was started:
// then this program has to end.
bool UpdateLauncher(const std::string& launcher, const std::string& newLauncher);
void SwapAIFolder();
