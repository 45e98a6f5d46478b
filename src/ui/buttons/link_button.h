#pragma once

#include <string_view>

#include "ui/text/link_tags.h"

class UITextButton;

// Links in texts are buttons that lie on their words.
UITextButton* MakeLinkButton(const TextLink& link, std::string_view words);
void OpenLink(const UITextButton& button);  // the web page, or the way on the map
