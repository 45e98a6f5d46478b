#pragma once

// Hands the rows of this folder's windows to the window manager.
void AddCompanionWindows();

// Each stands beside its window.
void AddHomunInfoWnd();
void AddMerInfoWnd();
void AddMonsterInfoWnd();
void AddPetInfoWnd();
void AddSlotMachineWnds();
