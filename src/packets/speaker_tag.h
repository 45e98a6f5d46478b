#pragma once

#include <string>

// What stands behind "#" in a speaker's name is not for the players: "Guard#3: halt". Any other "#" is.
inline std::string DropSpeakerTag(const std::string& text) {
  const std::size_t tag = text.find('#'), words = text.find(':');
  const bool isInName = tag != 0 && words != text.npos && tag < words;
  return isInName ? text.substr(0, tag) + text.substr(words) : text;
}
