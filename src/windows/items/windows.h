#pragma once

// Hands the rows of this folder's windows to the window manager.
void AddItemWindows();

// Each stands beside its window.
void AddCartWnd();
void AddExchangeWnd();
void AddItemDropCntWnd();
void AddItemWnd();
void AddMakeTargetProcessWnd();
void AddMergeItemWnd();
void AddOwnStallWnds();
void AddShopWnds();
void AddStallSearchWnd();
void AddStallVisitWnds();
void AddStorageWnds();
void AddWorkListWnds();
