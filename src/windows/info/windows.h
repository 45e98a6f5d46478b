#pragma once

// Hands the rows of this folder's windows to the window manager.
void AddInfoWindows();

// Each stands beside its window.
void AddMenuWnd();
void AddSayDialogWnd();
