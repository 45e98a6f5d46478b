#include "app/client_info.h"
#include "render/screen_draw.h"

bool IsCharsetTagDigit(char character) {
  return (character >= '0' && character <= '9') || (character >= 'A' && character <= 'F') ||
         (character >= 'a' && character <= 'f');
}

int FindCharsetTag(std::string_view text) {
  const int length = static_cast<int>(text.size());
  if (!g_charsetTagMode) return length;
  for (int i = 0; i + 2 < length; ++i) {
    if (text[i] == '|' && IsCharsetTagDigit(text[i + 1]) && IsCharsetTagDigit(text[i + 2])) return i;
  }
  return length;
}

// Tags are written in small letters; capital ones are known for digits but count nothing.
int ParseCharsetTag(std::string_view tag) {
  auto value = [&](std::size_t at) {
    const char digit = at < tag.size() ? tag[at] : '0';
    return digit >= 'a' ? digit - 'a' + 10 : digit <= '9' ? digit - '0' : 0;
  };
  return value(1) * 16 + value(2);
}
