#pragma once

#include <string>
#include <vector>

namespace platform {

// Blocks until the player has pressed a button; returns its index, the last one when there is no display.
// Works before any window exists. Texts are UTF-8.
int ShowMessageBox(const std::string& text, const std::string& caption, const std::vector<std::string>& buttons);

}  // namespace platform
