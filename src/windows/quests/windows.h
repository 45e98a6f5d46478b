#pragma once

// The windows of quests and of the battle queue.
void AddQuestWindows();

void AddEntryQueueHelpWnd();
void AddEntryQueueRequestWnd();
void AddEntryQueueStandByWnd();
void AddEntryQueueWnd();
void AddNewQuestWnd();
void AddQuestDisplay();
