#pragma once

// Hands the rows of this folder's windows to the window manager.
void AddOptionWindows();

// Each stands beside its window.
void AddCommandListWnd();
void AddDetailLevelWnd();
void AddEmotionListWnd();
void AddEmotionWnd();
void AddHotKeyWnd();
void AddOptionWnd();
