#pragma once

#include <string>

// What stands behind "#" in a speaker's name is not for the players: "Guard#3: halt". Any other "#" is, as in "the #1
// prize tonight: a horse", with blanks before and behind the number.
inline std::string DropSpeakerTag(const std::string& text) {
  const std::size_t tag = text.find('#'), words = text.find(':');
  if (tag == 0 || words == text.npos || tag > words) return text;
  const bool isDigit = text[tag + 1] >= '0' && text[tag + 1] <= '9';
  const bool isNumber = isDigit && text[tag - 1] == ' ' && text.find(' ', tag) < words;
  return isNumber ? text : text.substr(0, tag) + text.substr(words);
}
