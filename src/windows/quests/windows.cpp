#include "windows/quests/windows.h"

void AddQuestWindows() {
  AddEntryQueueHelpWnd();
  AddEntryQueueRequestWnd();
  AddEntryQueueStandByWnd();
  AddEntryQueueWnd();
  AddNewQuestWnd();
  AddQuestDisplay();
}
