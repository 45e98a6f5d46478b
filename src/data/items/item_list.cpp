#include "data/items/item_list.h"

#include <limits>

namespace {

template <class Items>
auto FindIndex(Items& items, int index) {
  return std::find_if(items.begin(), items.end(), [=](const ITEM_INFO& item) { return item.m_itemIndex == index; });
}

template <class Items>
auto FindName(Items& items, std::string_view name) {
  return std::find_if(items.begin(), items.end(), [=](const ITEM_INFO& item) { return item.m_itemName == name; });
}

template <class Items, class Place>
bool MergeAt(Items& items, Place place, const ITEM_INFO& item) {
  if (place == items.end()) {
    items.push_back(item);
    return true;
  }
  place->m_count = AddCounts(place->m_count, item.m_count);
  return false;
}

template <class Items, class Place>
bool SubtractAt(Items& items, Place place, int count) {
  if (place == items.end()) return false;
  place->m_count = AddCounts(place->m_count, -std::int64_t{count});
  if (place->m_count == 0) items.erase(place);
  return true;
}

}  // namespace

int AddCounts(int count, std::int64_t more) {
  return static_cast<int>(std::clamp<std::int64_t>(count + more, 0, std::numeric_limits<int>::max()));
}

ITEM_INFO ItemList::ByPos(int position) const {
  return position >= 0 && position < Count() ? m_items[position] : ITEM_INFO();
}

ITEM_INFO ItemList::ByIndex(int index) const {
  const auto place = FindIndex(m_items, index);
  return place == m_items.end() ? ITEM_INFO() : *place;
}

ITEM_INFO ItemList::ByName(std::string_view itemName) const {
  const auto place = FindName(m_items, itemName);
  return place == m_items.end() ? ITEM_INFO() : *place;
}

bool ItemList::HasIndex(int index) const { return FindIndex(m_items, index) != m_items.end(); }

std::int64_t ItemList::GetTotalPrice() const {
  std::int64_t total = 0;
  for (const ITEM_INFO& item : m_items) total += std::int64_t{item.m_count} * item.m_secondPrice;
  return total;
}

bool ItemList::Merge(const ITEM_INFO& item) { return MergeAt(m_items, FindIndex(m_items, item.m_itemIndex), item); }

bool ItemList::MergeByName(const ITEM_INFO& item) { return MergeAt(m_items, FindName(m_items, item.m_itemName), item); }

bool ItemList::Subtract(int index, int count) { return SubtractAt(m_items, FindIndex(m_items, index), count); }

bool ItemList::SubtractByName(std::string_view itemName, int count) {
  return SubtractAt(m_items, FindName(m_items, itemName), count);
}

ITEM_INFO* ItemList::At(int position) { return position >= 0 && position < Count() ? &m_items[position] : nullptr; }

ITEM_INFO* ItemList::Find(int index) {
  const auto place = FindIndex(m_items, index);
  return place == m_items.end() ? nullptr : &*place;
}

bool ItemList::Remove(int index) {
  const auto place = FindIndex(m_items, index);
  if (place == m_items.end()) return false;
  m_items.erase(place);
  return true;
}
