#include "data/items/item_info.h"

#include <charconv>

void ITEM_INFO::Clear() {
  ITEM_INFO empty;
  empty.m_itemName.swap(m_itemName);
  empty.m_searchText.swap(m_searchText);
  *this = std::move(empty);
}

int ITEM_INFO::GetItemId() const {
  int id = 0;
  std::from_chars(m_itemName.data(), m_itemName.data() + m_itemName.size(), id);
  return id;
}

void ITEM_INFO::SetItemId(int id) { m_itemName = std::to_string(id); }

bool ITEM_INFO::SetSecondText(std::string_view text) {
  m_searchText = text;
  return !text.empty();
}

void ITEM_INFO::SetFromShopEntry(const ShopItemEntry& entry) {
  m_itemName = entry.itemName;
  m_price = entry.price;
  m_secondPrice = entry.secondPrice;
  m_itemIndex = entry.index;
  m_itemType = entry.type;
  m_isIdentified = entry.isIdentified;
}

void ITEM_INFO::SetFromShopRecord(const ShopItemRecord& record) {
  m_itemIndex = record.index;
  m_itemType = record.type;
  m_count = record.count;
  m_price = record.price;
  m_secondPrice = record.secondPrice;
  m_isIdentified = record.isIdentified;
  m_refine = record.refine;
  m_cards = record.cards;
  m_itemName = record.itemName;
}

bool ITEM_INFO::IsIdAbove500Below600() const {
  const int id = GetItemId();
  return id > 500 && id < 600;
}

bool ITEM_INFO::IsId994To997() const {
  const int id = GetItemId();
  return id >= 994 && id <= 997;
}

bool ITEM_INFO::IsId994To997Or1000() const { return GetItemId() == 1000 || IsId994To997(); }

bool ITEM_INFO::IsInPetIdRange() const {
  const int id = GetItemId();
  return id >= 9000 && id <= 10999;
}

bool ITEM_INFO::IsNamedOrForged() const { return m_cards[0] == 254 || m_cards[0] == 255; }

bool ITEM_INFO::IsEquipType() const {
  switch (m_itemType) {
    case 4:
    case 5:
    case 8:
    case 9:
    case 11:
    case 12:
    case 13:
    case 14:
    case 15:
    case 20:
      return true;
    default:
      return false;
  }
}
