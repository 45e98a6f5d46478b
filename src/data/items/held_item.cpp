#include "data/items/held_item.h"

#include "data/items/item_list.h"

bool IsStillHeld(const ItemList& list, const ITEM_INFO& shown) {
  const ITEM_INFO held = list.ByIndex(shown.m_itemIndex);
  return held.m_itemIndex != 0 && IsSameItem(held, shown) && held.m_count >= shown.m_count;
}

bool IsSameItem(const ITEM_INFO& a, const ITEM_INFO& b) {
  return a.GetItemId() == b.GetItemId() && a.m_refine == b.m_refine && a.m_cards == b.m_cards;
}
