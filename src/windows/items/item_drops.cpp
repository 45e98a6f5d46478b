// What it means to drop an item of one window on another.
#include "windows/items/item_drops.h"

#include <algorithm>
#include <utility>

#include "app/playback.h"
#include "data/client_context.h"
#include "data/items/held_item.h"
#include "game/game_mode.h"
#include "game/gone_items.h"
#include "ui/ask_mode.h"
#include "ui/window_mgr.h"
#include "windows/items/item_drop_cnt_wnd.h"

namespace {

constexpr int kEndlessGoods = -1;
enum MirrorKind { kOfCart, kOfWanted, kOfSellable };

ClientItems& Items() { return CClientContext::GetInstance(); }

// ---- How many may go ----

int WholePile(const ITEM_INFO& item) { return item.m_count; }
int JustOne(const ITEM_INFO& /*item*/) { return 1; }

int RoomInPurchase(const ITEM_INFO& item) { return kMostInOrder - Items().GetPurchaseCountByName(item.m_itemName); }

int LeftInStall(const ITEM_INFO& item) { return item.m_count - Items().GetMerchantCountByIndex(item.m_itemIndex); }

int StillWanted(const ITEM_INFO& item) {
  int wanted = Items().m_merchantShopItemList.CountByName(item.m_itemName);
  for (const ITEM_INFO& chosen : Items().m_merchantItemList) {
    if (chosen.m_itemName == item.m_itemName) wanted = AddCounts(wanted, -std::int64_t{chosen.m_count});
  }
  return std::min(wanted, item.m_count);
}

int RoomInVendingStall(const ITEM_INFO& item) {
  const ItemList& goods = Items().m_merchantShopMakeItemList;
  return goods.HasIndex(item.m_itemIndex) || goods.Count() < Items().m_vendingSlotCount ? item.m_count : 0;
}

int RoomInBuyingStall(const ITEM_INFO& /*item*/) {
  return Items().GetMerchantShopMakeItemCount() < Items().m_buyingStoreSlotCount;
}

// ---- Their going ----

template <ModeMessage kMessage>
void RequestMove(const ITEM_INFO& item) {
  if (!g_isReplayPlayback && GetGameMode()->TakeItemMoveTurn()) AskMode(kMessage, item.m_itemIndex, item.m_count);
}

void ChoosePurchase(const ITEM_INFO& item) { Items().AddPurchaseItem(item); }
void TakeBackPurchase(const ITEM_INFO& item) { Items().RemovePurchaseItem(item); }

void ChooseSale(const ITEM_INFO& item) {
  if (RefuseGoneItem(Items().m_invenItemList, item)) return;
  const int before = Items().GetSellCountByIndex(item.m_itemIndex);
  Items().AddSellItem(item);
  if (Items().GetSellCountByIndex(item.m_itemIndex) != before) Items().RemoveShopItem(item);
}

void TakeBackSale(const ITEM_INFO& item) {
  Items().RemoveSellItem(item);
  Items().AddShopItemCount(item);
}

template <MirrorKind kKind>
void LayOut(const ITEM_INFO& item) {
  Items().AddMerchantShopMakeItem(item, kKind == kOfWanted);
  Items().RemoveMerchantMirrorItem(item, kKind);
}

void TakeBackOffer(const ITEM_INFO& item) {
  Items().RemoveMerchantShopMakeItem(item, false);
  Items().AddMerchantMirrorItem(item, kOfCart);
}

// The row has the count that was wanted, not the one that is owned.
void TakeBackWish(const ITEM_INFO& item) {
  Items().RemoveMerchantShopMakeItem(item, true);
  if (Items().HasItemIndex(item.m_itemIndex)) {
    Items().AddMerchantMirrorItem(Items().GetItemByIndex(item.m_itemIndex), kOfWanted);
  }
}

void ChooseAtStall(const ITEM_INFO& item) { Items().AddMerchantItem(item); }
void TakeBackAtStall(const ITEM_INFO& item) { Items().RemoveMerchantItem(item); }

void ChooseForBuyer(const ITEM_INFO& item) {
  Items().AddMerchantItem(item);
  Items().RemoveMerchantMirrorItem(item, kOfSellable);
}

void TakeBackFromBuyer(const ITEM_INFO& item) {
  Items().RemoveMerchantItem(item);
  Items().AddMerchantMirrorItem(item, kOfSellable);
}

struct ItemDrop {
  DragKind kind;
  ItemList ClientItems::*source;
  int target;
  int (*getGreatest)(const ITEM_INFO&);
  void (*move)(const ITEM_INFO&);
  int sourceWnd = -1;  // where the list goes with its window, or doesn't tell it of a change
};

// clang-format off
constexpr ItemDrop kItemDrops[] = {
    {kDragInventory, &ClientItems::m_invenItemList, kWndItemStore, WholePile, RequestMove<MM_INVEN_TO_STORE>},
    {kDragInventory, &ClientItems::m_invenItemList, kWndMerchantItem, WholePile, RequestMove<MM_INVEN_TO_CART>},
    {kDragInventory, &ClientItems::m_invenItemList, kWndExchange, WholePile, RequestMove<MM_EXCHANGE_OFFER>},
    {kDragStorage, &ClientItems::m_storeItemList, kWndItem, WholePile, RequestMove<MM_STORE_TO_INVEN>, kWndItemStore},
    {kDragStorage, &ClientItems::m_storeItemList, kWndMerchantItem, WholePile, RequestMove<MM_STORE_TO_CART>,
     kWndItemStore},
    {kDragCart, &ClientItems::m_cartItemList, kWndItem, WholePile, RequestMove<MM_CART_TO_INVEN>},
    {kDragCart, &ClientItems::m_cartItemList, kWndItemStore, WholePile, RequestMove<MM_CART_TO_STORE>},

    {kDragShopGoods, &ClientItems::m_shopItemList, kWndItemPurchase, RoomInPurchase, ChoosePurchase},
    {kDragShopGoods, &ClientItems::m_shopItemList, kWndItemSell, WholePile, ChooseSale, kWndItemShop},
    {kDragShopGoods, &ClientItems::m_shopItemList, kWndItemSell2, WholePile, ChooseSale, kWndItemShop2},
    {kDragPurchase, &ClientItems::m_purchaseItemList, kWndItemShop, WholePile, TakeBackPurchase, kWndItemPurchase},
    {kDragSale, &ClientItems::m_sellItemList, kWndItemShop, WholePile, TakeBackSale, kWndItemSell},
    {kDragSale, &ClientItems::m_sellItemList, kWndItemShop2, WholePile, TakeBackSale, kWndItemSell2},

    {kDragMirror, &ClientItems::m_merchantMirrorItemList, kWndMerchantShopMake, RoomInVendingStall, LayOut<kOfCart>},
    {kDragOwnStall, &ClientItems::m_merchantShopMakeItemList, kWndMerchantMirrorItem, WholePile, TakeBackOffer},
    {kDragMirror, &ClientItems::m_merchantMirrorItemList, kWndMerchantShopMakeBuyingStore, RoomInBuyingStall,
     LayOut<kOfWanted>},
    {kDragOwnBuyingStall, &ClientItems::m_merchantShopMakeItemList, kWndMerchantMirrorItemBuyingStore, JustOne,
     TakeBackWish},

    {kDragStallGoods, &ClientItems::m_merchantShopItemList, kWndMerchantItemPurchase, LeftInStall, ChooseAtStall},
    {kDragStallPurchase, &ClientItems::m_merchantItemList, kWndMerchantItemShop, WholePile, TakeBackAtStall,
     kWndMerchantItemPurchase},
    {kDragSellMirror, &ClientItems::m_merchantMirrorItemList, kWndMerchantItemPurchaseBuyingStore, StillWanted,
     ChooseForBuyer},
    {kDragStallPurchase, &ClientItems::m_merchantItemList, kWndMerchantMirrorItemBuyingStoreSell, WholePile,
     TakeBackFromBuyer, kWndMerchantItemPurchaseBuyingStore},
};
// clang-format on

// A shopkeeper's goods have no index of their own. The list may have changed since the drag began.
ITEM_INFO FindDraggedItem(const ItemList& list, const DragInfo& drag) {
  const ITEM_INFO item = drag.id == kEndlessGoods ? list.ByPos(drag.extra) : list.ByIndex(drag.id);
  return IsSameItem(item, GetDraggedItem(drag)) ? item : ITEM_INFO();
}

void CountOut(const ItemDrop& drop, const DragInfo& drag, const std::function<void(const ITEM_INFO&)>& move) {
  CGameMode* mode = GetGameMode();
  if (!mode || (drag.kind == kDragInventory && mode->RefuseEquippedAmmo())) return;
  const auto mayGo = [=] {
    const UIWindowMgr& windows = UIWindowMgr::GetInstance();
    return windows.GetWindow(drop.target) && (drop.sourceWnd < 0 || windows.GetWindow(drop.sourceWnd));
  };
  const auto getGreatest = [=] {
    const ITEM_INFO item = FindDraggedItem(Items().*drop.source, drag);
    return item.m_itemIndex != 0 && mayGo() ? drop.getGreatest(item) : 0;
  };
  const auto take = [=](int count) {
    ITEM_INFO item = FindDraggedItem(Items().*drop.source, drag);
    if (item.m_itemIndex == 0) return TellItemIsGone(GetDraggedItem(drag));
    item.m_count = std::min(count, getGreatest());
    if (item.m_count > 0) move(item);
  };
  const int greatest = getGreatest();
  const bool isSale = drop.move == ChooseSale || drop.move == TakeBackSale;
  if (greatest > 1 && !(isSale && UIWindowMgr::GetInstance().m_isDragAll)) {
    return UIItemDropCntWnd::Ask(greatest, take, drop.move == ChoosePurchase ? 1 : greatest, mayGo);
  }
  EndItemDrag();
  take(greatest);
}

}  // namespace

void DropItemOn(int windowId, const DragInfo& drag) {
  if (windowId >= kWndItemStoreSub && windowId <= kWndItemStoreFind) windowId = kWndItemStore;
  const bool isShop = windowId == kWndItemShop || windowId == kWndItemPurchase || windowId == kWndItemSell;
  const auto drop = std::ranges::find_if(
      kItemDrops, [&](const ItemDrop& row) { return row.kind == drag.kind && row.target == windowId; });
  if (drop == std::end(kItemDrops) || drag.isSkill || (isShop && CClientContext::GetInstance().m_isExchanging)) {
    return EndItemDrag();
  }
  CountOut(*drop, drag, [drop](const ITEM_INFO& item) {
    drop->move(item);
    for (const int id : {drop->sourceWnd, drop->target}) UIWindowMgr::GetInstance().Tell(id, UM_REFRESHITEM);
  });
}

void TakeFromInventory(int windowId, const DragInfo& drag, const std::function<void(const ITEM_INFO&)>& take) {
  if (drag.kind != kDragInventory || drag.isSkill) return EndItemDrag();
  CountOut({kDragInventory, &ClientItems::m_invenItemList, windowId, WholePile, nullptr}, drag, take);
}

void TakeOneFromInventory(int windowId, const DragInfo& drag, const std::function<void(const ITEM_INFO&)>& take) {
  if (drag.kind != kDragInventory || drag.isSkill) return EndItemDrag();
  CountOut({kDragInventory, &ClientItems::m_invenItemList, windowId, JustOne, nullptr}, drag, take);
}

void EndItemDrag() {
  if (CGameMode* mode = GetGameMode()) mode->m_dropAccepted = false;
  AskMode(MM_END_ITEM_DRAG);
}

void AskServer(int message, MsgArg a, MsgArg b, MsgArg c) {
  if (!g_isReplayPlayback) AskMode(message, a, b, c);
}
