#include "spare/name_validator.h"

#include <algorithm>

#include "base/text.h"

NameValidator::Result NameValidator::CheckName(std::string_view name) const {
  const auto holdsOnly = [name](auto isLetter) {
    return std::ranges::all_of(name, [&](char c) { return (c >= '0' && c <= '9') || isLetter(c); });
  };
  if (name.empty()) return kEmpty;
  if (name.size() >= maxLength_) return kTooLong;
  if (name.find(' ') != name.npos) return kHasBlank;
  if (holdsOnly([](char c) { return LowerAscii(c) >= 'a' && LowerAscii(c) <= 'z'; })) return kLatin;
  if (holdsOnly([](unsigned char c) { return c == 0xA8 || c == 0xB8 || c >= 0xC0; })) return kCyrillic;
  return kBadCharacter;
}
