#pragma once

#include <functional>
#include <string>
#include <vector>

namespace platform {

using BoxAnswer = std::function<bool(int button)>;  // true: the box stays open

// Blocks until the player has pressed a button; returns its index, the last one when there is no display or the program
// has to end. Works before any window exists. Texts are UTF-8.
int ShowMessageBox(const std::string& text, const std::string& caption, const std::vector<std::string>& buttons,
                   const BoxAnswer& staysOpen = {});

}  // namespace platform
