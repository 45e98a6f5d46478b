#pragma once

#include <filesystem>
#include <string>
#include <string_view>

#include "base/code_page.h"

// A text of the service's code page as the streams write it, cut to 2047 characters.
inline std::u16string WidenText(std::string_view text) {
  constexpr std::size_t kMaxLength = 2047;
  const std::string utf8 = ToUtf8(text);
  // A path is the one converter between the two encodings that the standard library hasn't deprecated.
  return std::filesystem::path(std::u8string(utf8.begin(), utf8.end())).u16string().substr(0, kMaxLength);
}
