#pragma once

// Hands the rows of this folder's windows to the window manager.
void AddInfoWindows();

// Each stands beside its window.
void AddBasicInfoWnd();
void AddBookWnd();
void AddCardItemIllustWnd();
void AddEquipWnds();
void AddItemCollectionWnds();
void AddItemParamChangeDisplayWnd();
void AddMenuWnd();
void AddMonsterDisplayWnd();
void AddNoticeButtonWnds();
void AddNotifyItemObtainWnd();
void AddQuestDetailWnd();
void AddSkillDescribeWnd();
void AddStatusWnd();
