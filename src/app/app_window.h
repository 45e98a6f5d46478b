#pragma once

#include <string>

// The main window: what the modes ask of it, and what it tells them.
inline int g_isQuitRequested = 0;
inline int g_isRedrawRequested = 0;  // the window was activated again
inline int g_windowWidth = 640, g_windowHeight = 480;
inline std::string g_programFolder;  // the working folder when the window was made

bool CreateMainWindow();
void DestroyMainWindow();
int ProcessMessages();  // handles everything that has happened since the last call
void ActivateApp(bool isActive);
bool IsAppActive();
void RequestQuit();

// What UM_IME_CANDIDATES carries beside the list of texts.
struct CandidatePage {
  int selection = 0;            // on this page
  int page = 0, pageCount = 0;  // from 1
  int length = 0;
};
