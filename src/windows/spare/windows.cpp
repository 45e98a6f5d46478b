#include "windows/spare/windows.h"

void AddSpareWindows() {
  AddHelpWnds();
  AddJobListWnd();
  AddQuestWnd();
  AddResultWnds();
  AddSubChatMiniWnd();
}
