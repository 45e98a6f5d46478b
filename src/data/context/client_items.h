#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "data/items/item_list.h"

// The items that the client knows of: the player's own, another player's equipment, exchanges, shops, storage, cart
// and stalls. Part of CClientContext. Look-ups give copies, and the empty record when nothing matches: "ByPos" counts
// from 0, "ByIndex" asks for the server's index. Changes tell the windows that show the list.
class ClientItems {
 public:
  // ---- Inventory and equipment ----
  static constexpr int kEquipSlots = 10, kAmmoSlot = 15;
  using ItemArray = std::array<ITEM_INFO, kEquipSlots>;

  int GetInvenItemCount() const { return m_invenItemList.Count(); }
  ITEM_INFO GetItemByPos(int position) const { return m_invenItemList.ByPos(position); }
  ITEM_INFO GetItemByIndex(int index) const { return m_invenItemList.ByIndex(index); }
  bool HasItemIndex(int index) const { return m_invenItemList.HasIndex(index); }
  ITEM_INFO GetItemByIdText(std::string_view idText, bool onlyIdentified) const;
  ITEM_INFO GetItemByDisplayName(std::string_view name) const;
  std::string GetItemIdTextByIndex(int index) const;

  void AddOrRemoveItem(const ITEM_INFO& item);  // takes its place; a count of 0 removes it
  bool AddItemCount(const ITEM_INFO& item);     // true when it is new
  void DecreaseItemCount(int index, int amount);
  void RemoveInvenPlainItems();
  void RemoveInvenEquipItems();
  void ClearInvenItemList();
  void ClearInvenAndEquip();
  // An entry is marked while the server is asked to move it.
  void MarkInvenMovePending(int index);
  void MarkStoreMovePending(int index);
  void MarkCartMovePending(int index);
  void ClearInvenMovePending();

  static bool IsCostumeLocation(int location);
  static int GetEquipSlotsFromLocation(int location, std::array<int, 3>& slots);  // how many; -1 for ammunition
  ITEM_INFO GetEquipItem(int slot) const;
  ITEM_INFO GetCostumeEquipItem(int slot) const;
  ITEM_INFO GetOtherEquipItem(int slot) const;  // "other": the player who is looked at
  ITEM_INFO GetOtherCostumeEquipItem(int slot) const;
  bool IsEquippedIndex(int index) const;
  void SetAmmoIndex(int index);
  bool EquipItem(const ITEM_INFO& item);
  void WearCostumeItem(const ITEM_INFO& item);
  bool WearInvenItem(ITEM_INFO item);  // out of the inventory, with a line in the chat
  void TakeOffEquip(int location);     // and back
  void TakeOffCostume(int location);
  void ClearEquipItems();
  void ClearCostumeEquipItems();
  void SetOtherEquipItem(const ITEM_INFO& item);
  void SetOtherCostumeItem(const ITEM_INFO& item);
  void ClearOtherEquipItems();
  void ClearOtherCostumeEquipItems();

  static std::string GetItemSpriteName(std::string_view idText, bool isIdentified);
  static std::string GetItemIconPath(std::string_view idText, bool isIdentified);
  static std::string GetItemBitmapPath(std::string_view name);
  static int GetItemViewId(int itemId);

  ItemList m_invenItemList;
  ItemArray m_equipItems, m_costumeEquipItems;
  ItemArray m_otherEquipItems, m_otherCostumeEquipItems;
  struct {
    std::string name;
    int job = 0, sex = 0, headStyle = 0, accessory1 = 0, accessory2 = 0, accessory3 = 0, bodyPalette = 0,
        headPalette = 0, robe = 0;
  } m_otherPlayer;
  int m_ammoIndex = 0;

  // ---- Exchange with another player ----
  ITEM_INFO GetExchangeItem(int position) const;
  ITEM_INFO GetPartnerExchangeItem(int position) const;
  int GetExchangeItemCount() const;
  bool IsExchangeFull() const { return GetExchangeItemCount() == kEquipSlots; }
  bool IsInExchange(int index) const;
  void AddExchangeItem(const ITEM_INFO& item);
  bool MoveItemToExchange(const ITEM_INFO& item);
  void AddPartnerExchangeItem(const ITEM_INFO& item);
  void SetExchangeMoney(int value);
  void SetPartnerExchangeMoney(int value);
  void ResetExchangeOffer();
  void ResetPartnerExchange();
  void ClearExchangeItems() { ResetExchangeOffer(); }
  void ClearExchangeItemsRedraw() { ResetExchangeOffer(); }

  ItemArray m_exchangeItems, m_partnerExchangeItems;
  int m_exchangeMoney = 0, m_partnerExchangeMoney = 0;

  // ---- A shopkeeper's goods; what the player buys and sells ----
  int GetShopItemCount() const { return m_shopItemList.Count(); }
  ITEM_INFO GetShopItemByPos(int position) const { return m_shopItemList.ByPos(position); }
  int GetShopCountByIndex(int index) const { return m_shopItemList.CountByIndex(index); }
  bool HasShopItemIndex(int index) const { return m_shopItemList.HasIndex(index); }
  void AddShopItem(const ShopItemEntry& entry, bool isSellSide);
  void AddShopItemCount(const ITEM_INFO& item) { m_shopItemList.Merge(item); }
  void RemoveShopItem(const ITEM_INFO& item) { m_shopItemList.Subtract(item.m_itemIndex, item.m_count); }

  int GetPurchaseItemCount() const { return m_purchaseItemList.Count(); }
  ITEM_INFO GetPurchaseItemByPos(int position) const { return m_purchaseItemList.ByPos(position); }
  ITEM_INFO GetPurchaseItemByName(std::string_view itemName) const { return m_purchaseItemList.ByName(itemName); }
  int GetPurchaseCountByName(std::string_view itemName) const { return m_purchaseItemList.CountByName(itemName); }
  std::int64_t GetPurchaseTotal() const { return m_purchaseItemList.GetTotalPrice(); }
  void AddPurchaseItem(const ITEM_INFO& item) { m_purchaseItemList.MergeByName(item); }
  void RemovePurchaseItem(const ITEM_INFO& item) { m_purchaseItemList.SubtractByName(item.m_itemName, item.m_count); }

  int GetSellItemCount() const { return m_sellItemList.Count(); }
  ITEM_INFO GetSellItemByPos(int position) const { return m_sellItemList.ByPos(position); }
  ITEM_INFO GetSellItemByIndex(int index) const { return m_sellItemList.ByIndex(index); }
  int GetSellCountByIndex(int index) const { return m_sellItemList.CountByIndex(index); }
  void AddSellItem(const ITEM_INFO& item);  // never more than the inventory holds
  void RemoveSellItem(const ITEM_INFO& item) { m_sellItemList.Subtract(item.m_itemIndex, item.m_count); }
  bool IsSellListValid() const;
  void ClearShopItemLists();

  ItemList m_shopItemList, m_purchaseItemList, m_sellItemList;

  // ---- Storage and cart ----
  int GetStoreItemCount() const { return m_storeItemList.Count(); }
  ITEM_INFO GetStoreItemByPos(int position) const { return m_storeItemList.ByPos(position); }
  ITEM_INFO GetStoreItemByIndex(int index) const { return m_storeItemList.ByIndex(index); }
  int GetStoreCountByIndex(int index) const { return m_storeItemList.CountByIndex(index); }
  bool AddStoreItem(const ITEM_INFO& item);  // true when it is new
  bool DecreaseStoreItemCount(const ITEM_INFO& item);
  void ClearStoreItemList() { m_storeItemList.Clear(); }
  void RefreshStoreWnd();

  int GetCartItemCount() const { return m_cartItemList.Count(); }
  ITEM_INFO GetCartItemByPos(int position) const { return m_cartItemList.ByPos(position); }
  ITEM_INFO GetCartItemByIndex(int index) const { return m_cartItemList.ByIndex(index); }
  int GetCartCountByIndex(int index) const { return m_cartItemList.CountByIndex(index); }
  bool AddCartItem(const ITEM_INFO& item);
  bool DecreaseCartItemCount(const ITEM_INFO& item);
  void ClearCartItemList() { m_cartItemList.Clear(); }
  void RefreshCartWnd();

  ItemList m_storeItemList, m_cartItemList;

  // ---- Stalls: another player's goods, and what the player takes of them ----
  int GetMerchantShopItemCount() const { return m_merchantShopItemList.Count(); }
  ITEM_INFO GetMerchantShopItemByPos(int position) const { return m_merchantShopItemList.ByPos(position); }
  int GetMerchantShopCountByIndex(int index) const { return m_merchantShopItemList.CountByIndex(index); }
  int GetMerchantShopPriceById(int itemId) const;  // -1 when it isn't there
  void AddMerchantShopItem(const ITEM_INFO& item) { m_merchantShopItemList.Merge(item); }
  void ClearMerchantShopItemList() { m_merchantShopItemList.Clear(); }

  int GetMerchantItemCount() const { return m_merchantItemList.Count(); }
  ITEM_INFO GetMerchantItemByPos(int position) const { return m_merchantItemList.ByPos(position); }
  ITEM_INFO GetMerchantItemByIndex(int index) const { return m_merchantItemList.ByIndex(index); }
  int GetMerchantCountByIndex(int index) const { return m_merchantItemList.CountByIndex(index); }
  ITEM_INFO GetMerchantItemByName(std::string_view itemName) const { return m_merchantItemList.ByName(itemName); }
  int GetMerchantCountByName(std::string_view itemName) const { return m_merchantItemList.CountByName(itemName); }
  std::int64_t GetMerchantTotal() const { return m_merchantItemList.GetTotalPrice(); }
  void AddMerchantItem(const ITEM_INFO& item) { m_merchantItemList.Merge(item); }
  void RemoveMerchantItem(const ITEM_INFO& item) { m_merchantItemList.Subtract(item.m_itemIndex, item.m_count); }
  void ClearMerchantItemList() { m_merchantItemList.Clear(); }
  void ClearMerchantLists();
  void CopyMerchantItemList() { m_merchantItemListCopy = m_merchantItemList; }  // when the purchase is asked for
  ITEM_INFO GetMerchantItemCopyByIndex(int index) const { return m_merchantItemListCopy.ByIndex(index); }

  // ---- Stalls: what the player could offer ("mirror"), lays out ("make") and has in the open shop ----
  // Kinds of mirror: 0 for a vending stall, 1 for a buying one, 2 to sell to another's buying stall.
  int GetMerchantMirrorItemCount() const { return m_merchantMirrorItemList.Count(); }
  ITEM_INFO GetMerchantMirrorItemByPos(int position) const { return m_merchantMirrorItemList.ByPos(position); }
  ITEM_INFO GetMerchantMirrorItemByIndex(int index) const { return m_merchantMirrorItemList.ByIndex(index); }
  int GetMerchantMirrorCountByIndex(int index) const { return m_merchantMirrorItemList.CountByIndex(index); }
  bool AddMerchantMirrorItem(const ITEM_INFO& item, int kind);
  bool RemoveMerchantMirrorItem(const ITEM_INFO& item, int kind);
  void RefreshMirrorWnd(int kind);
  void BuildMirrorFromCart() { m_merchantMirrorItemList = m_cartItemList; }
  void BuildMirrorFromInven();
  void BuildMirrorForBuyingStore();
  void ClearMerchantMirrorList() { m_merchantMirrorItemList.Clear(); }
  bool IsBuyingStoreItemId(int itemId) const;

  int GetMerchantShopMakeItemCount() const { return m_merchantShopMakeItemList.Count(); }
  ITEM_INFO GetMerchantShopMakeItemByPos(int position) const { return m_merchantShopMakeItemList.ByPos(position); }
  ITEM_INFO GetMerchantShopMakeItemByIndex(int index) const { return m_merchantShopMakeItemList.ByIndex(index); }
  int GetMerchantShopMakeCountByIndex(int index) const { return m_merchantShopMakeItemList.CountByIndex(index); }
  void SetMerchantShopMakePrice(int position, int price);
  void SetMerchantShopMakeCount(int position, int count);
  bool AddMerchantShopMakeItem(const ITEM_INFO& item, bool isSingle);  // single: for a buying stall
  bool RemoveMerchantShopMakeItem(const ITEM_INFO& item, bool isWhole);
  void ClearMerchantShopMakeList() { m_merchantShopMakeItemList.Clear(); }

  int GetMerchantMyShopItemCount() const { return m_merchantMyShopItemList.Count(); }
  ITEM_INFO GetMerchantMyShopItemByPos(int position) const { return m_merchantMyShopItemList.ByPos(position); }
  int GetMerchantMyShopCountByIndex(int index) const { return m_merchantMyShopItemList.CountByIndex(index); }
  bool HasMerchantMyShopItemIndex(int index) const { return m_merchantMyShopItemList.HasIndex(index); }
  void AddMerchantMyShopItem(const ITEM_INFO& item) { m_merchantMyShopItemList.Merge(item); }
  void RemoveMerchantMyShopItem(ITEM_INFO& sold);  // fills in what it was
  void RemoveMerchantMyShopItemById(const ITEM_INFO& bought);
  void ClearMerchantMyShopList() { m_merchantMyShopItemList.Clear(); }

  ITEM_INFO GetSpareItemByPos(int position) const { return m_spareItemList.ByPos(position); }

  ItemList m_merchantShopItemList, m_merchantItemList, m_merchantItemListCopy, m_merchantMirrorItemList,
      m_merchantShopMakeItemList, m_merchantMyShopItemList;
  ItemList m_spareItemList;               // kept for replays, which carry it
  std::vector<int> m_buyingStoreItemIds;  // what buying stalls may ask for
  std::string m_shopTitle;
  int m_vendingSlotCount = 13, m_buyingStoreSlotCount = 5;
};
