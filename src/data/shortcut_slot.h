#pragma once

#include <cstdint>
#include <string>

// A place of the shortcut bar, as the server keeps it.
struct SHORTCUT_SLOT {
  std::uint8_t kind = 0;
  std::uint32_t id = 0;  // 0: empty
  std::uint16_t count = 0;
  bool operator==(const SHORTCUT_SLOT&) const = default;
};

struct HotKeyInfo {
  int first = 0, second = 0;
  std::string firstText, secondText;
};
