#pragma once

#include <algorithm>
#include <cstddef>
#include <span>
#include <string_view>

// Puts a text and its closing zero behind the first four bytes of a record. Returns the place after the zero, or 0 when
// it doesn't fit.
inline std::size_t WriteRecordText(std::span<char> record, std::string_view text) {
  constexpr std::size_t kHead = 4;
  const std::size_t end = kHead + text.size() + 1;
  if (end > record.size()) return 0;
  *std::ranges::copy(text, record.begin() + kHead).out = '\0';
  return end;
}
