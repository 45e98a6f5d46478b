#include "windows/hud/windows.h"

void AddHudWindows() {
  // A line a window, in the order of the alphabet.
}
