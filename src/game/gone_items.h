#pragma once

#include "data/drag_info.h"
#include "data/items/item_info.h"

class ItemList;

// Tells the player, and is true, when the list no longer holds what he was shown (see IsStillHeld). His answer then
// counts as a refusal.
bool RefuseGoneItem(const ItemList& list, const ITEM_INFO& shown);
bool RefuseGoneItems(const ItemList& list, const ItemList& shown);  // tells of the first
void TellItemIsGone(const ITEM_INFO& shown);

// So many of the dragged item, as it was when the drag began.
ITEM_INFO GetDraggedItem(const DragInfo& drag, int count = 1);
