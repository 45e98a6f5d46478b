#include "windows/items/windows.h"

void AddItemWindows() {
  // A line a window, in the order of the alphabet.
  AddCartWnd();
  AddExchangeWnd();
  AddItemDropCntWnd();
  AddItemWnd();
  AddMakeTargetProcessWnd();
  AddMergeItemWnd();
  AddOwnStallWnds();
  AddShopWnds();
  AddStallSearchWnd();
  AddStallVisitWnds();
  AddStorageWnds();
  AddWorkListWnds();
}
