#pragma once

#include <string_view>

#include "ui/controls/static_text.h"

// The words on the boards over actors.
UIStaticText* MakeTitleLabel(UIWindow& board);
void SetTitleText(UIStaticText& label, std::string_view text, int fontStyle);
