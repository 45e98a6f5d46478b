#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "base/text.h"

// The hash of a name in lower case; a name in two pieces is hashed one piece after the other.
constexpr std::uint32_t HashFileName(std::string_view name, std::uint32_t hash = 5381) {
  for (const char c : name) hash = hash * 33 + static_cast<std::uint32_t>(static_cast<signed char>(LowerAscii(c)));
  return hash;
}

// A lower-cased name and its hash: how archives and the resource cache know their files.
class CFileNameKey {
 public:
  CFileNameKey() { Clear(); }
  explicit CFileNameKey(std::string_view name) { SetName(name); }
  void SetName(std::string_view name) {
    name_ = LowerAscii(name);
    hash_ = HashFileName(name_);
  }
  void Clear() { SetName({}); }
  std::uint32_t GetHash() const { return hash_; }
  const std::string& GetName() const { return name_; }
  bool operator==(const CFileNameKey&) const = default;

 private:
  std::uint32_t hash_ = 0;
  std::string name_;
};
