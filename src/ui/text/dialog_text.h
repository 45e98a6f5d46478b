#pragma once

#include <string_view>

#include "ui/text/text_viewer.h"

// The text of a dialog, on the colour of the dialog itself.
inline constexpr int kDialogLineLength = 38;
UITextViewer* MakeDialogText(UIWindow& dialog, int x, int y, int cx, int cy);
void SetDialogText(UITextViewer& viewer, std::string_view text);
