#pragma once

#include <algorithm>

#include "ui/window.h"

// Bars and rows are laid out for letters 12 pixels high. A service's taller ones stand higher by this much, or their
// tails would be cut off.
inline int GetTextRise(const UIWindow& window) { return std::max(window.GetTextHeight("g") - 11, 0) / 2; }
