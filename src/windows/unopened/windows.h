#pragma once

// Windows that the client can make by their ids but never opens itself.
void AddUnopenedWindows();

// Each stands beside its window.
void AddHelpWnds();
void AddJobListWnd();
void AddQuestWnd();
void AddResultWnds();
void AddSubChatMiniWnd();
