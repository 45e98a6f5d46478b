#pragma once

// Hands the rows of this folder's windows to the window manager.
void AddHudWindows();

// Each stands beside its window.
