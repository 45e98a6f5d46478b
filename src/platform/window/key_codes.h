#pragma once

// Hot keys and data tables name keys by Windows virtual key codes and by the scan codes of a PC keyboard (set 1).
namespace platform {

struct KeyCode {
  int virtualKey = 0, scanCode = 0;
};

// `scancode` is SDL's place of the key, `symbol` what the player's layout has there.
KeyCode GetKeyCode(int scancode, int symbol, bool isNumLockOn);

}  // namespace platform
