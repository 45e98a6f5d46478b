#pragma once

// Hands the rows of the dialogs in this folder to the window manager.
void AddDialogs();
