#include "ui/text/tag_text.h"

#include <algorithm>
#include <charconv>

#include "ui/text/text_markup.h"

void TrimLeft(std::string_view& text, std::string_view characters) {
  text.remove_prefix(std::min(text.find_first_not_of(characters), text.size()));
}

void TrimRight(std::string_view& text, std::string_view characters) {
  text = text.substr(0, text.find_last_not_of(characters) + 1);
}

int ParseNumber(std::string_view digits, int base) {
  TrimLeft(digits);
  int number = 0;
  std::from_chars(digits.data(), digits.data() + digits.size(), number, base);
  return number;
}

void TakeLastColor(std::string_view text, ColorRef& color) {
  for (std::size_t at = FindColorCode(text); at < text.size(); at = FindColorCode(text, at + kColorCodeLength)) {
    std::string_view code = text.substr(at);
    color = ParseColorCode(code);
  }
}
