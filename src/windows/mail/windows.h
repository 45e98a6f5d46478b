#pragma once

// Hands the rows of this folder's windows to the window manager.
void AddMailWindows();

// Each stands beside its window.
void AddAuctionWnd();
void AddImgMenuWnd();
void AddMailListWnd();
void AddMailViewWnd();
