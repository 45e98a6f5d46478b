#include "windows/options/windows.h"

void AddOptionWindows() {
  // A line a window, in the order of the alphabet.
  AddCommandListWnd();
  AddDetailLevelWnd();
  AddEmotionListWnd();
  AddEmotionWnd();
  AddHotKeyWnd();
  AddOptionWnd();
}
