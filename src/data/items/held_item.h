#pragma once

class ItemList;
struct ITEM_INFO;

// An index is not an item: the server gives a free one to the next item at once. Whoever keeps an index beyond the
// frame keeps the item with it, and asks before a request goes whether the list still holds it there, and as much of
// it.
bool IsStillHeld(const ItemList& list, const ITEM_INFO& shown);

bool IsSameItem(const ITEM_INFO& a, const ITEM_INFO& b);  // by id, refinement and cards
