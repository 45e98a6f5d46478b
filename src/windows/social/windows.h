#pragma once

// Hands the rows of this folder's windows to the window manager.
void AddSocialWindows();

// Each stands beside its window.
void AddAcceptWnds();
