#pragma once

// Hands the rows of this folder's windows to the window manager.
void AddHudWindows();

// Each stands beside its window.
void AddBattleMsgOptionWnd();
void AddButtonsOfBasicWnd();
void AddMemorialDunWnd();
void AddMinimapZoomWnd();
void AddNavigationWnd();
void AddNewChatWnd();
void AddNewSkillListWnd();
void AddQvMapWnd();
void AddSeekPartyListWnd();
void AddSeekPartyMBWnd();
void AddSeekPartyWnd();
void AddShortCutWnd();
void AddSkillListWnd();
void AddStopWatchWnd();
void AddSubChatHisWnd();
