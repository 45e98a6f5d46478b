#pragma once

#include <algorithm>
#include <cstdint>
#include <string_view>
#include <vector>

#include "data/items/item_info.h"

// Counts come from the server: their sum never overflows, and never goes below 0.
int AddCounts(int count, std::int64_t more);

// The items of a bag, a shop or a cart, in the order in which they came. Look-ups give copies, and the empty record
// when nothing matches.
class ItemList {
 public:
  int Count() const { return static_cast<int>(m_items.size()); }
  ITEM_INFO ByPos(int position) const;                // from 0
  ITEM_INFO ByIndex(int index) const;                 // the server's index
  ITEM_INFO ByName(std::string_view itemName) const;  // the id as text
  int CountByIndex(int index) const { return ByIndex(index).m_count; }
  int CountByName(std::string_view itemName) const { return ByName(itemName).m_count; }
  bool HasIndex(int index) const;
  std::int64_t GetTotalPrice() const;  // by the second price, which is the one that is paid

  // Adds the item's count to the entry with its index (or id); true when there was none, so that it was appended.
  bool Merge(const ITEM_INFO& item);
  bool MergeByName(const ITEM_INFO& item);
  // Takes the count away; an entry without any left goes. False when there is no such entry.
  bool Subtract(int index, int count);
  bool SubtractByName(std::string_view itemName, int count);

  // To change an entry: null when there is none.
  ITEM_INFO* At(int position);
  ITEM_INFO* Find(int index);
  void Add(const ITEM_INFO& item) { m_items.push_back(item); }
  bool Remove(int index);
  template <class Test>
  void RemoveIf(Test test) {
    std::erase_if(m_items, test);
  }
  void Clear() { m_items.clear(); }

  bool IsEmpty() const { return m_items.empty(); }
  auto begin() { return m_items.begin(); }
  auto end() { return m_items.end(); }
  auto begin() const { return m_items.begin(); }
  auto end() const { return m_items.end(); }

 private:
  std::vector<ITEM_INFO> m_items;
};
