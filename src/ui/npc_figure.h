#pragma once

#include <string_view>

#include "base/rect.h"

class UIWindow;

// Paints the first picture of a person or monster in the middle of the stage, and cuts it at the stage's edges. False
// when there is nothing to show.
bool DrawNpcFigure(UIWindow& window, const Rect& stage, std::string_view spriteName);
