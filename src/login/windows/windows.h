#pragma once

// Hands the rows of the login's windows to the window manager.
void AddLoginWindows();

// Each stands beside its window.
void AddChangeNameWnd();
void AddEmailAddressWnd();
