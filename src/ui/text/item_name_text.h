#pragma once

#include <vector>

#include "base/color.h"
#include "data/items/item_info.h"

class UIWindow;

// An item's name, ready for UIWindow::DrawColoredParts.
struct ItemNameText {
  std::vector<ItemNamePart> parts;
  ColorRef creatorColor;
};

// While the creator's name is unknown a word stands for it; the window is repainted when names arrive.
ItemNameText BuildItemNameParts(UIWindow& window, const ITEM_INFO& item, bool hasSlotCount);
