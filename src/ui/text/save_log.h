#pragma once

#include <string_view>

class UIListBox;

// Writes the lines of a history to folder\name.txt, or to the first free one of name001.txt and so on, and says so in
// the chat.
void SaveLog(const UIListBox& history, std::string_view folder, std::string_view name, bool hasDigest = false);
