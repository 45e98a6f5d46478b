// The inventory.
#include "data/client_context.h"
#include "data/items/item_table.h"
#include "ui/window_mgr.h"

namespace {

// The server lists equipment and plain items apart.
bool IsInEquipList(const ITEM_INFO& item) { return CClientContext::IsItemTypeEquip(item.m_itemType); }

void RefreshItems() { UIWindowMgr::GetInstance().RefreshItemWindows(); }

void MarkMovePending(ItemList& list, int index) {
  if (ITEM_INFO* item = list.Find(index)) {
    item->m_isMovePending = 1;
    RefreshItems();
  }
}

std::string GetResName(std::string_view idText, bool isIdentified) {
  ITEM_INFO item;
  item.m_itemName = idText;
  item.m_isIdentified = isIdentified;
  return item.GetResourceName();
}

}  // namespace

ITEM_INFO ClientItems::GetItemByIdText(std::string_view idText, bool onlyIdentified) const {
  for (const ITEM_INFO& item : m_invenItemList)
    if (item.m_itemName == idText && (item.m_isIdentified || !onlyIdentified)) return item;
  return {};
}

ITEM_INFO ClientItems::GetItemByDisplayName(std::string_view name) const {
  for (const ITEM_INFO& item : m_invenItemList)
    if (item.GetDisplayName() == name) return item;
  return {};
}

std::string ClientItems::GetItemIdTextByIndex(int index) const {
  if (HasItemIndex(index)) return GetItemByIndex(index).m_itemName;
  for (const ITEM_INFO& item : m_equipItems)
    if (item.m_itemIndex == index && item.m_count == 1) return item.m_itemName;
  return "검은물약";
}

void ClientItems::AddOrRemoveItem(const ITEM_INFO& item) {
  ITEM_INFO* stored = m_invenItemList.Find(item.m_itemIndex);
  if (!stored) {
    m_invenItemList.Add(item);
  } else if (item.m_count != 0) {
    *stored = item;
  } else {
    m_invenItemList.Remove(item.m_itemIndex);
  }
  RefreshItems();
}

bool ClientItems::AddItemCount(const ITEM_INFO& item) {
  const bool isNew = m_invenItemList.Merge(item);
  m_invenItemList.Find(item.m_itemIndex)->m_isNew = item.m_isNew;
  RefreshItems();
  return isNew;
}

void ClientItems::DecreaseItemCount(int index, int amount) {
  m_invenItemList.Subtract(index, amount);
  if (ITEM_INFO* item = m_invenItemList.Find(index)) item->m_isMovePending = 0;
  if (index == m_ammoIndex && !HasItemIndex(index)) SetAmmoIndex(0);  // the next item gets the index
  RefreshItems();
}

void ClientItems::RemoveInvenPlainItems() {
  m_invenItemList.RemoveIf([](const ITEM_INFO& item) { return !IsInEquipList(item); });
  RefreshItems();
}

void ClientItems::RemoveInvenEquipItems() {
  m_invenItemList.RemoveIf(IsInEquipList);
  RefreshItems();
}

void ClientItems::ClearInvenItemList() {
  m_invenItemList.Clear();
  RefreshItems();
}

void ClientItems::ClearInvenAndEquip() {
  m_invenItemList.Clear();
  m_equipItems.fill({});
}

void ClientItems::MarkInvenMovePending(int index) { MarkMovePending(m_invenItemList, index); }

void ClientItems::MarkStoreMovePending(int index) { MarkMovePending(m_storeItemList, index); }

void ClientItems::MarkCartMovePending(int index) { MarkMovePending(m_cartItemList, index); }

void ClientItems::ClearInvenMovePending() {
  for (ITEM_INFO& item : m_invenItemList) item.m_isMovePending = 0;
}

std::string ClientItems::GetItemSpriteName(std::string_view idText, bool isIdentified) {
  return "아이템\\" + GetResName(idText, isIdentified);
}

std::string ClientItems::GetItemIconPath(std::string_view idText, bool isIdentified) {
  return GetItemBitmapPath(GetResName(idText, isIdentified));
}

std::string ClientItems::GetItemBitmapPath(std::string_view name) {
  return "유저인터페이스\\item\\" + std::string(name) + ".bmp";
}

int ClientItems::GetItemViewId(int itemId) {
  const bool isShield = itemId >= kFirstShieldId && itemId <= kLastShieldId;
  return isShield ? -1 : GetItemTableEntry(itemId).m_viewId;
}
