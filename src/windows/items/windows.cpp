#include "windows/items/windows.h"

void AddItemWindows() {
  // A line a window, in the order of the alphabet.
  AddItemDropCntWnd();
  AddItemWnd();
}
