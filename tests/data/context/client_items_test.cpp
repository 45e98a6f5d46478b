#include <gtest/gtest.h>

#include <limits>

#include "data/client_context.h"
#include "data/open_window.h"
#include "replay/replay_mgr.h"

namespace {

ITEM_INFO MakeItem(int index, int count, int id = 582) {
  ITEM_INFO item;
  item.m_itemIndex = index;
  item.m_count = count;
  item.SetItemId(id);
  return item;
}

// "index x count" of each entry.
std::string List(const ItemList& items) {
  std::string text;
  for (const ITEM_INFO& item : items)
    text += std::to_string(item.m_itemIndex) + "x" + std::to_string(item.m_count) + " ";
  return text;
}

constexpr int kRefresh = UM_REFRESHITEM;

}  // namespace

TEST(ItemList, MergesAndSubtractsByIndexOrName) {
  ItemList items;
  EXPECT_TRUE(items.Merge(MakeItem(1, 5)));
  EXPECT_FALSE(items.Merge(MakeItem(1, 2)));
  EXPECT_TRUE(items.Merge(MakeItem(2, 1)));
  EXPECT_FALSE(items.MergeByName(MakeItem(9, 3))) << "the same item, whatever its index";
  EXPECT_EQ(List(items), "1x10 2x1 ");
  EXPECT_TRUE(items.Subtract(1, 9));
  EXPECT_TRUE(items.Subtract(2, 1));
  EXPECT_FALSE(items.Subtract(2, 1));
  EXPECT_EQ(List(items), "1x1 ");
  EXPECT_TRUE(items.SubtractByName("582", 50));
  EXPECT_TRUE(items.IsEmpty());
  EXPECT_EQ(items.ByPos(0).m_itemIndex, 0);
  EXPECT_EQ(items.ByIndex(1).m_itemIndex, 0);
}

TEST(ItemList, SumsWhatDoesntFitIntoAnInteger) {
  constexpr int kMost = std::numeric_limits<int>::max();
  ItemList items;
  items.Merge(MakeItem(1, kMost));
  items.Merge(MakeItem(1, kMost));
  EXPECT_EQ(items.CountByIndex(1), kMost);
  items.Find(1)->m_secondPrice = 1000;
  EXPECT_EQ(items.GetTotalPrice(), std::int64_t{kMost} * 1000);
}

TEST(ClientItems, InventoryFollowsTheServer) {
  CClientContext context;
  OpenWindow window(kWndItem);
  context.AddOrRemoveItem(MakeItem(3, 0));
  EXPECT_EQ(List(context.m_invenItemList), "3x0 ") << "unknown items are taken as they come";
  context.AddOrRemoveItem(MakeItem(3, 8, 586));
  EXPECT_EQ(context.GetItemByIndex(3).GetItemId(), 586);
  ITEM_INFO more = MakeItem(3, 2, 598);
  more.m_isNew = 1;
  EXPECT_FALSE(context.AddItemCount(more));
  EXPECT_EQ(context.GetItemByIndex(3).GetItemId(), 586);
  EXPECT_EQ(context.GetItemByIndex(3).m_isNew, 1);
  context.MarkInvenMovePending(3);
  context.DecreaseItemCount(3, 9);
  EXPECT_EQ(List(context.m_invenItemList), "3x1 ");
  EXPECT_EQ(context.GetItemByIndex(3).m_isMovePending, 0);
  context.DecreaseItemCount(3, 1);
  EXPECT_EQ(context.GetInvenItemCount(), 0);
  EXPECT_EQ(window.Take(), std::vector(6, kRefresh));
}

TEST(ClientItems, ListsOfPlainItemsAndEquipmentReplaceTheirOwnKind) {
  CClientContext context;
  for (int type = 0; type <= 20; ++type) {
    ITEM_INFO item = MakeItem(type + 1, 1);
    item.m_itemType = type;
    context.m_invenItemList.Add(item);
  }
  const ItemList all = context.m_invenItemList;
  context.RemoveInvenPlainItems();
  EXPECT_EQ(List(context.m_invenItemList), "5x1 6x1 9x1 10x1 12x1 13x1 14x1 15x1 16x1 ");
  context.m_invenItemList = all;
  context.RemoveInvenEquipItems();
  EXPECT_EQ(context.GetInvenItemCount(), all.Count() - 9);
}

TEST(ClientItems, LocationsNameUpToThreeSlots) {
  const struct {
    int location, result;
    std::array<int, 3> slots;
    bool isCostume;
  } kCases[] = {{0, 0, {-1, -1, -1}, false},       {0x8000, -1, {15, -1, -1}, false}, {0x300, 2, {8, 9, -1}, false},
                {0x3FF, 3, {0, 1, 2}, false},      {1024, 1, {8, -1, -1}, true},      {1025, 1, {0, -1, -1}, false},
                {5120, 2, {0, 8, -1}, true},       {7168, 3, {0, 8, 9}, true},        {16384, 1, {1, -1, -1}, true},
                {0x400000, 0, {-1, -1, -1}, false}};
  for (const auto& row : kCases) {
    std::array<int, 3> slots;
    EXPECT_EQ(ClientItems::GetEquipSlotsFromLocation(row.location, slots), row.result) << row.location;
    EXPECT_EQ(slots, row.slots) << row.location;
    EXPECT_EQ(ClientItems::IsCostumeLocation(row.location), row.isCostume) << row.location;
  }
}

TEST(ClientItems, PutsEquipmentOnAndOff) {
  CClientContext context;
  OpenWindow stats(kWndItemParamChangeDisplay);
  ITEM_INFO spear = MakeItem(4, 1, 22001);
  spear.m_itemType = 4;
  spear.m_wearMark = 1;
  context.AddItemCount(spear);
  spear.m_wearState = 0x22;  // both hands
  context.WearInvenItem(spear);
  EXPECT_EQ(context.GetInvenItemCount(), 0);
  EXPECT_EQ(context.GetEquipItem(1).m_itemIndex, 4);
  EXPECT_EQ(context.GetEquipItem(5).m_wearMark, 2);
  EXPECT_TRUE(context.IsEquippedIndex(4));
  EXPECT_FALSE(context.IsEquippedIndex(0));
  EXPECT_EQ(context.GetItemIdTextByIndex(4), "22001");

  context.TakeOffEquip(0x22);
  EXPECT_EQ(context.GetItemByIndex(4).m_wearState, 0u);
  EXPECT_EQ(context.GetEquipItem(1).m_itemIndex + context.GetEquipItem(5).m_itemIndex, 0);
  context.TakeOffEquip(0x22);
  EXPECT_EQ(List(context.m_invenItemList), "4x1 ") << "nothing comes off twice";

  spear.m_wearState = 4096;
  context.WearInvenItem(spear);
  EXPECT_EQ(context.GetCostumeEquipItem(0).m_itemIndex, 4);
  EXPECT_EQ(context.GetEquipItem(0).m_itemIndex, 0);
  EXPECT_EQ(stats.Take(), std::vector(4, static_cast<int>(UM_REFRESH)));
}

TEST(ClientItems, AmmunitionStaysInTheInventory) {
  CClientContext context;
  context.AddItemCount(MakeItem(6, 200, 22006));
  context.SetAmmoIndex(6);
  EXPECT_EQ(context.GetEquipItem(ClientItems::kAmmoSlot).m_count, 200);
  EXPECT_TRUE(context.IsEquippedIndex(6));
  context.TakeOffEquip(0x8000);
  EXPECT_EQ(context.GetEquipItem(ClientItems::kAmmoSlot).m_itemIndex, 0);
  EXPECT_EQ(List(context.m_invenItemList), "6x200 ");
}

TEST(ClientItems, AnExchangeHoldsTenDifferentItems) {
  CClientContext context;
  for (int index = 1; index <= 11; ++index) context.AddItemCount(MakeItem(index, 5));
  for (int index = 1; index <= 10; ++index) EXPECT_TRUE(context.MoveItemToExchange(MakeItem(index, 2)));
  EXPECT_FALSE(context.MoveItemToExchange(MakeItem(11, 2)));
  EXPECT_EQ(context.GetItemByIndex(11).m_count, 5);
  EXPECT_EQ(context.GetItemByIndex(10).m_count, 3);
  EXPECT_TRUE(context.IsInExchange(10));
  context.AddExchangeItem(MakeItem(10, 1));
  EXPECT_EQ(context.GetExchangeItem(9).m_count, 3);
  context.ClearExchangeItems();
  EXPECT_FALSE(context.IsInExchange(10));
}

TEST(ClientItems, SellsNoMoreThanThereIs) {
  CClientContext context;
  context.AddItemCount(MakeItem(1, 10));
  context.AddSellItem(MakeItem(2, 1));
  context.AddSellItem(MakeItem(1, 11));
  EXPECT_EQ(context.GetSellItemCount(), 0);
  context.AddSellItem(MakeItem(1, 6));
  context.AddSellItem(MakeItem(1, 5));
  EXPECT_EQ(context.GetSellCountByIndex(1), 6);
  context.AddSellItem(MakeItem(1, 4));
  EXPECT_EQ(context.GetSellCountByIndex(1), 10);
  EXPECT_TRUE(context.IsSellListValid());
  context.DecreaseItemCount(1, 1);
  EXPECT_FALSE(context.IsSellListValid());
}

TEST(ClientItems, ShopEntriesForSaleComeFromTheInventory) {
  CClientContext context;
  ITEM_INFO sword = MakeItem(5, 1, 13471);
  sword.m_refine = 7;
  context.AddItemCount(sword);
  ShopItemEntry entry{.index = 5, .price = 50, .secondPrice = 62, .type = 4, .isIdentified = 1, .itemName = "013471"};
  context.AddShopItem(entry, true);
  EXPECT_EQ(context.GetShopItemByPos(0).m_refine, 7);
  EXPECT_EQ(context.GetShopItemByPos(0).m_secondPrice, 62);
  EXPECT_EQ(context.GetShopItemByPos(0).m_itemName, "13471");
  entry.index = 6;
  context.AddShopItem(entry, true);
  EXPECT_EQ(context.GetShopItemCount(), 1) << "nothing that the player doesn't have";
  entry.index = -1;
  context.AddShopItem(entry, false);
  EXPECT_EQ(context.GetShopItemByPos(1).m_refine, 0);
}

TEST(ClientItems, StorageStaysHiddenInReplaysWithoutItems) {
  CClientContext context;
  OpenWindow storage(kWndItemStore);
  g_isReplayPlayback = 1;
  CReplayMgr::GetInstance().m_options.fill(0);
  EXPECT_TRUE(context.AddStoreItem(MakeItem(1, 3)));
  EXPECT_EQ(context.GetStoreItemCount(), 0);
  EXPECT_EQ(storage.Take().size(), 0u);
  g_isReplayPlayback = 0;
  EXPECT_TRUE(context.AddStoreItem(MakeItem(1, 3)));
  EXPECT_FALSE(context.AddStoreItem(MakeItem(1, 3)));
  context.MarkStoreMovePending(1);
  EXPECT_TRUE(context.DecreaseStoreItemCount(MakeItem(1, 2)));
  EXPECT_EQ(context.GetStoreItemByIndex(1).m_isMovePending, 0);
  EXPECT_FALSE(context.DecreaseStoreItemCount(MakeItem(2, 2)));
  EXPECT_EQ(storage.Take(), std::vector(4, kRefresh)) << "also when there was nothing to take";
}

TEST(ClientItems, OffersToABuyingStallWhatItAsksFor) {
  CClientContext context;
  context.m_buyingStoreItemIds = {582, 586};
  context.AddItemCount(MakeItem(1, 9, 582));
  context.AddItemCount(MakeItem(2, 9, 586));
  context.AddItemCount(MakeItem(3, 9, 598));
  ITEM_INFO wanted = MakeItem(1, 100, 586);
  wanted.m_price = 77;
  context.AddMerchantShopItem(wanted);
  context.BuildMirrorForBuyingStore();
  EXPECT_EQ(List(context.m_merchantMirrorItemList), "2x9 ");
  EXPECT_EQ(context.GetMerchantMirrorItemByIndex(2).m_secondPrice, 77);
}

TEST(ClientItems, EachKindOfStallRefreshesItsOwnWindow) {
  CClientContext context;
  OpenWindow mirrors[] = {OpenWindow(kWndMerchantMirrorItem), OpenWindow(kWndMerchantMirrorItemBuyingStore),
                          OpenWindow(kWndMerchantMirrorItemBuyingStoreSell)};
  for (int kind = 0; kind < 3; ++kind) {
    context.ClearMerchantMirrorList();
    EXPECT_TRUE(context.AddMerchantMirrorItem(MakeItem(1, 2), kind));
    EXPECT_FALSE(context.AddMerchantMirrorItem(MakeItem(1, 2), kind));
    const bool isSingle = kind == 1;  // a buying stall lists a thing once
    EXPECT_EQ(context.GetMerchantMirrorCountByIndex(1), isSingle ? 2 : 4);
    EXPECT_TRUE(context.RemoveMerchantMirrorItem(MakeItem(1, 1), kind));
    EXPECT_EQ(context.GetMerchantMirrorCountByIndex(1), isSingle ? 0 : 3);
    for (int other = 0; other < 3; ++other)
      EXPECT_EQ(mirrors[other].Take().size(), other != kind ? 0u : isSingle ? 2u : 3u) << kind;
  }
}

TEST(ClientItems, ASoldItemTellsWhatItWas) {
  CClientContext context;
  context.AddMerchantMyShopItem(MakeItem(3, 2, 21001));
  ITEM_INFO sold = MakeItem(3, 2, 0);
  context.RemoveMerchantMyShopItem(sold);
  EXPECT_EQ(sold.GetItemId(), 21001);
  EXPECT_EQ(context.GetMerchantMyShopItemCount(), 0);
}
