#pragma once

#include <cstdint>
#include <optional>

#include "base/keys.h"

// A letter key by its place on the keyboard, whatever the player's language: the rows are those of the shortcut bar.
struct LetterKey {
  int key = 0, column = 0, row = 0;
};
std::optional<LetterKey> FindLetterKey(std::uint32_t keyData);

// What hot keys do is numbered; these are for emotions.
inline constexpr int kFirstEmotionKey = 210, kEmotionKeys = 9;
