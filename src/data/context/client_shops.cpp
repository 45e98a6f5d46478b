// Shopkeepers, storage, cart and stalls.
#include <algorithm>

#include "app/playback.h"
#include "data/context/client_items.h"
#include "data/context/tell_window.h"
#include "data/items/held_item.h"
#include "replay/replay_mgr.h"
#include "ui/window_id.h"

namespace {

enum MirrorKind { kVending, kBuying, kSellToBuyer };

// A replay may be played without its items.
bool IsStorageHidden() { return g_isReplayPlayback && !CReplayMgr::GetInstance().m_options[CReplayMgr::kItemOption]; }

bool DecreaseCount(ItemList& list, const ITEM_INFO& item) {
  const bool isThere = list.Subtract(item.m_itemIndex, item.m_count);
  if (ITEM_INFO* left = list.Find(item.m_itemIndex)) left->m_isMovePending = 0;
  return isThere;
}

}  // namespace

void ClientItems::AddShopItem(const ShopItemEntry& entry, bool isSellSide) {
  if (isSellSide && !HasItemIndex(entry.index)) return;
  ITEM_INFO item = isSellSide ? GetItemByIndex(entry.index) : ITEM_INFO();
  item.SetFromShopEntry(entry);
  item.SetItemId(item.GetItemId());  // "0501" and "501" are the same item
  m_shopItemList.Add(item);
}

void ClientItems::AddSellItem(const ITEM_INFO& item) {
  ITEM_INFO chosen = item;
  chosen.m_count = AddCounts(item.m_count, GetSellCountByIndex(item.m_itemIndex));
  if (IsStillHeld(m_invenItemList, chosen)) m_sellItemList.Merge(item);
}

bool ClientItems::IsSellListValid() const {
  return std::ranges::all_of(m_sellItemList,
                             [this](const ITEM_INFO& item) { return IsStillHeld(m_invenItemList, item); });
}

void ClientItems::ClearShopItemLists() {
  m_purchaseItemList.Clear();
  m_sellItemList.Clear();
  m_shopItemList.Clear();
}

bool ClientItems::AddStoreItem(const ITEM_INFO& item) {
  if (IsStorageHidden()) return true;
  const bool isNew = m_storeItemList.Merge(item);
  RefreshStoreWnd();
  return isNew;
}

bool ClientItems::DecreaseStoreItemCount(const ITEM_INFO& item) {
  const bool isThere = DecreaseCount(m_storeItemList, item);
  RefreshStoreWnd();
  return isThere;
}

void ClientItems::RefreshStoreWnd() { RefreshWindow(kWndItemStore); }

bool ClientItems::AddCartItem(const ITEM_INFO& item) {
  const bool isNew = m_cartItemList.Merge(item);
  RefreshCartWnd();
  return isNew;
}

bool ClientItems::DecreaseCartItemCount(const ITEM_INFO& item) {
  const bool isThere = DecreaseCount(m_cartItemList, item);
  RefreshCartWnd();
  return isThere;
}

void ClientItems::RefreshCartWnd() { RefreshWindow(kWndMerchantItem); }

int ClientItems::GetMerchantShopPriceById(int itemId) const {
  for (const ITEM_INFO& item : m_merchantShopItemList)
    if (item.GetItemId() == itemId) return item.m_price;
  return -1;
}

void ClientItems::ClearMerchantLists() {
  m_merchantItemList.Clear();
  m_merchantShopItemList.Clear();
}

void ClientItems::RefreshMirrorWnd(int kind) {
  RefreshWindow(kind == kBuying        ? kWndMerchantMirrorItemBuyingStore
                : kind == kSellToBuyer ? kWndMerchantMirrorItemBuyingStoreSell
                                       : kWndMerchantMirrorItem);
}

bool ClientItems::AddMerchantMirrorItem(const ITEM_INFO& item, int kind) {
  if (kind == kBuying && m_merchantMirrorItemList.HasIndex(item.m_itemIndex)) return false;
  const bool isNew = m_merchantMirrorItemList.Merge(item);
  RefreshMirrorWnd(kind);
  return isNew;
}

bool ClientItems::RemoveMerchantMirrorItem(const ITEM_INFO& item, int kind) {
  const bool isThere = kind == kBuying ? m_merchantMirrorItemList.Remove(item.m_itemIndex)
                                       : m_merchantMirrorItemList.Subtract(item.m_itemIndex, item.m_count);
  RefreshMirrorWnd(kind);
  return isThere;
}

void ClientItems::BuildMirrorFromInven() {
  m_merchantMirrorItemList = m_invenItemList;
  m_merchantMirrorItemList.RemoveIf([this](const ITEM_INFO& item) { return !IsBuyingStoreItemId(item.GetItemId()); });
}

void ClientItems::BuildMirrorForBuyingStore() {
  BuildMirrorFromInven();
  for (ITEM_INFO& item : m_merchantMirrorItemList)
    item.m_price = item.m_secondPrice = GetMerchantShopPriceById(item.GetItemId());
  m_merchantMirrorItemList.RemoveIf([](const ITEM_INFO& item) { return item.m_price == -1; });
}

bool ClientItems::IsBuyingStoreItemId(int itemId) const {
  return std::find(m_buyingStoreItemIds.begin(), m_buyingStoreItemIds.end(), itemId) != m_buyingStoreItemIds.end();
}

void ClientItems::SetMerchantShopMakePrice(int position, int price) {
  if (ITEM_INFO* item = m_merchantShopMakeItemList.At(position)) item->m_price = item->m_secondPrice = price;
}

void ClientItems::SetMerchantShopMakeCount(int position, int count) {
  if (ITEM_INFO* item = m_merchantShopMakeItemList.At(position)) item->m_count = count;
}

bool ClientItems::AddMerchantShopMakeItem(const ITEM_INFO& item, bool isSingle) {
  if (isSingle && m_merchantShopMakeItemList.HasIndex(item.m_itemIndex)) return false;
  const bool isNew = m_merchantShopMakeItemList.Merge(item);
  RefreshWindow(isSingle ? kWndMerchantShopMakeBuyingStore : kWndMerchantShopMake);
  return isNew;
}

bool ClientItems::RemoveMerchantShopMakeItem(const ITEM_INFO& item, bool isWhole) {
  const bool isThere = isWhole ? m_merchantShopMakeItemList.Remove(item.m_itemIndex)
                               : m_merchantShopMakeItemList.Subtract(item.m_itemIndex, item.m_count);
  RefreshWindow(isWhole ? kWndMerchantShopMakeBuyingStore : kWndMerchantShopMake);
  return isThere;
}

void ClientItems::RemoveMerchantMyShopItem(ITEM_INFO& sold) {
  if (!HasMerchantMyShopItemIndex(sold.m_itemIndex)) return;
  sold.m_itemName = m_merchantMyShopItemList.ByIndex(sold.m_itemIndex).m_itemName;
  m_merchantMyShopItemList.Subtract(sold.m_itemIndex, sold.m_count);
}

void ClientItems::RemoveMerchantMyShopItemById(const ITEM_INFO& bought) {
  m_merchantMyShopItemList.SubtractByName(bought.m_itemName, bought.m_count);
}
