#pragma once

// Hands the rows of this folder's windows to the window manager.
void AddHudWindows();

// Each stands beside its window.
void AddBattleMsgOptionWnd();
void AddButtonsOfBasicWnd();
void AddMinimapZoomWnd();
void AddNewChatWnd();
void AddShortCutWnd();
void AddSubChatHisWnd();
