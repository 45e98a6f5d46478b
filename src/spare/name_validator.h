#pragma once

#include <cstddef>
#include <string_view>

// Tells in which alphabet a name is written; digits belong to both.
class NameValidator {
 public:
  enum Result : int { kLatin = 2, kCyrillic = 4, kEmpty = -2, kTooLong = -8, kBadCharacter = -32, kHasBlank = -64 };

  explicit NameValidator(std::size_t maxLength) : maxLength_(maxLength) {}  // names are shorter than that
  Result CheckName(std::string_view name) const;                            // in code page 1251

 private:
  std::size_t maxLength_;
};
