#include "windows/info/windows.h"

void AddInfoWindows() {
  // A line a window, in the order of the alphabet.
  AddMenuWnd();
  AddSayDialogWnd();
}
