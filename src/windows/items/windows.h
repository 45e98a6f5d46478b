#pragma once

// Hands the rows of this folder's windows to the window manager.
void AddItemWindows();

// Each stands beside its window.
void AddItemDropCntWnd();
void AddItemWnd();
