#include "windows/unopened/windows.h"

void AddUnopenedWindows() {
  AddHelpWnds();
  AddJobListWnd();
  AddQuestWnd();
  AddResultWnds();
  AddSubChatMiniWnd();
}
