#pragma once

#include <cstdint>
#include <optional>

// Virtual key codes, as key presses, scripts and records name keys. Letters and digits have their ASCII codes.
enum Key : int {
  kKeyTab = 9,
  kKeyEnter = 13,
  kKeyShift = 16,
  kKeyCtrl = 17,
  kKeyAlt = 18,
  kKeyCapsLock = 20,
  kKeyEsc = 27,
  kKeyPageUp = 33,
  kKeyPageDown = 34,
  kKeyLeft = 37,
  kKeyUp = 38,
  kKeyRight = 39,
  kKeyDown = 40,
  kKeyPrintScreen = 44,
  kKeyInsert = 45,
  kKeyF1 = 112,
  kKeyF12 = 123,
  kKeyScrollLock = 145,
  kKeyInputMethod = 229,  // holds the real one
};

// A letter key by its place on the keyboard, whatever the player's language: the rows are those of the shortcut bar.
struct LetterKey {
  int key = 0, column = 0, row = 0;
};
std::optional<LetterKey> FindLetterKey(std::uint32_t keyData);
