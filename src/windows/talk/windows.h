#pragma once

// Hands the rows of this folder's windows to the window manager.
void AddTalkWindows();

// Each stands beside its window.
void AddAutoMessageWnd();
void AddChoiceListWnds();
void AddChooseSellBuyWnd();
void AddChooseWarpWnd();
void AddChooseWnd();
void AddGroundTextWnds();
void AddNpcEditDialogWnds();
void AddSayDialogWnd();
void AddSelectCartWnd();
void AddSkillNameChangeWnd();
