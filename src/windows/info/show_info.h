#pragma once

#include <string>
#include <string_view>

struct ITEM_INFO;

// Ways into this folder's windows that several callers take.

// Asked for the same item again, the description closes. A compared item also goes to the shop's comparison.
void ShowItemInfo(const ITEM_INFO& item, bool isCompared = false);

// What sleeps in an egg; it stands above the item's description.
struct PetEggInfo {
  std::string name;
  int level = 0, hunger = 0, intimacy = 0;
  bool hasAccessory = false, isRenamed = false;
};
void ShowPetEggInfo(const PetEggInfo& egg);

// The mode is kBtnRead or kBtnAutoRead, page 0 the bookmark. A missing book is told in the chat.
void OpenBook(std::string_view itemId, int mode, int page = 0);

void ToggleCartWnd();
