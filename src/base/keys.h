#pragma once

// Virtual key codes, as key presses, scripts and records name keys. Letters and digits have their ASCII codes.
enum VirtualKey : int {
  kKeyBackspace = 8,
  kKeyTab = 9,
  kKeyEnter = 13,
  kKeyShift = 16,
  kKeyCtrl = 17,
  kKeyAlt = 18,
  kKeyCapsLock = 20,
  kKeyEsc = 27,
  kKeyPageUp = 33,
  kKeyPageDown = 34,
  kKeyEnd = 35,
  kKeyHome = 36,
  kKeyLeft = 37,
  kKeyUp = 38,
  kKeyRight = 39,
  kKeyDown = 40,
  kKeyPrintScreen = 44,
  kKeyInsert = 45,
  kKeyDelete = 46,
  kKeyF1 = 112,
  kKeyF12 = 123,
  kKeyScrollLock = 145,
  kKeyInputMethod = 229,  // holds the real one
};
