#pragma once

#include <string_view>

class UIBitmapButton;
class UIStaticText;
class UIWindow;

// What drop-down controls have in common: a label with the chosen text, and at its right the button that opens the
// list.
UIBitmapButton* AddDropButton(UIWindow& control);
UIStaticText* AddDropLabel(UIWindow& control, const UIBitmapButton& button, std::string_view text);
