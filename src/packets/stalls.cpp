// Players' stalls: those that sell and those that buy.
#include <algorithm>
#include <cstdint>
#include <initializer_list>
#include <string>
#include <vector>

#include "actors/game_actor.h"
#include "app/playback.h"
#include "data/client_context.h"
#include "packets/item_layouts.h"
#include "packets/item_steps.h"
#include "packets/result_lines.h"
#include "packets/routes.h"
#include "ui/control_id.h"
#include "ui/window.h"
#include "ui/window_mgr.h"
#include "windows/items/window_faces.h"
#include "world/world.h"

namespace {

constexpr std::uint32_t kSaleColor = kChatPaleCyan;

bool IsAnyWindowOpen(std::initializer_list<WindowId> ids) {
  return std::ranges::any_of(ids, [](int id) { return UIWindowMgr::GetInstance().GetWindow(id) != nullptr; });
}

void CloseStallWindows(std::initializer_list<WindowId> ids) {
  for (const WindowId id : ids) UIWindowMgr::GetInstance().DeleteWindow(id);
}

// A visit to a buying stall shares its lists with all other visits and set-ups, and the set-ups share theirs: one gives
// way to the next, and the server is told of the set-up's end.
void CancelStallSetup(WindowId id) { UIWindowMgr::GetInstance().Tell(id, UM_COMMAND, kBtnCancel); }

void LeaveBuyersStall(CGameMode& mode) {
  if (UIWindowMgr::GetInstance().GetWindow(kWndMerchantItemShopBuyingStore)) mode.SendMsg(MM_CLOSE_STORE_WINDOWS);
}

// For the packets that hide the sign, the title is empty.
template <int kActorMessage>
void OnStallSign(CGameMode& mode, Packet packet) {
  const std::string title = packet.Text(6, 80);
  CGameActor* owner = mode.m_world->FindActorById(packet.U32(2));
  if (owner) owner->SendMsg(nullptr, kActorMessage, ToMsgArg(title.c_str()));
}

// ---- Selling stalls ----

void OnMayOpenStall(CGameMode& mode, Packet packet) {
  CClientContext& context = CClientContext::GetInstance();
  context.m_vendingSlotCount = std::clamp<int>(packet.I16(2), 3, 13);
  CancelStallSetup(kWndMerchantShopMakeBuyingStore);
  context.ClearMerchantShopMakeList();
  if (IsAnyWindowOpen({kWndChatRoom, kWndChatRoomMake})) {
    NoticeBox(GetMsgString(kTextNoStallBesideChatRoom));
    mode.SendMsg(MM_CLOSE_OWN_STORE);
  } else {
    LeaveBuyersStall(mode);
    UIWindowMgr::GetInstance().MakeWindow(kWndMerchantShopMake);
  }
}

void OnOwnStallOpened(CGameMode& mode, Packet packet) {
  CClientContext& context = CClientContext::GetInstance();
  if (g_isReplayPlayback) mode.SendMsg(MM_REQ_OPENSTORE);
  UIWindowMgr::GetInstance().DismissWindow(kWndMerchantShopMake);
  context.ClearMerchantMyShopList();
  const std::vector<Packet> goods = packet.Records(8, item_layout::kForSale.size);
  if (goods.empty()) {
    mode.SendMsg(MM_CLOSE_NPC_WINDOWS);
    CloseStallWindows({kWndMerchantItemShop, kWndMerchantItemPurchase});
    return context.ClearMerchantLists();
  }
  for (const Packet record : goods) context.AddMerchantMyShopItem(item_layout::kForSale.Read(record));
  ShowItemWindow(kWndMerchantItemMyShop);
  UIWindowMgr::GetInstance().Tell(kWndMerchantItemMyShop, UM_SETMODE);
  mode.m_npcInteraction = 1;
}

void OnOwnStallSold(CGameMode&, Packet packet) {
  CClientContext& context = CClientContext::GetInstance();
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  ITEM_INFO sold;
  sold.m_itemIndex = packet.U16(2);
  sold.m_count = packet.I16(4);
  sold.m_isIdentified = 1;
  context.RemoveMerchantMyShopItem(sold);
  ChatRaised(FormatMsg(kTextStallItemSold, sold.GetDisplayName(), sold.m_count), kSaleColor);
  context.RefreshCartWnd();
  windows.Tell(kWndMerchantItemMyShop, UM_REFRESHITEM);
  if (context.GetMerchantMyShopItemCount() > 0) return;
  Chat(GetMsgString(kTextStallSoldOut), kChatGreen);
  windows.Tell(kWndMerchantItemMyShop, UM_COMMAND, kBtnClose);
}

void OnStallGoods(CGameMode& mode, Packet packet) {
  CClientContext& context = CClientContext::GetInstance();
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  LeaveBuyersStall(mode);
  context.ClearMerchantShopItemList();
  for (const Packet record : packet.Records(12, item_layout::kForSale.size)) {
    context.AddMerchantShopItem(item_layout::kForSale.Read(record));
  }
  ShowItemWindow(kWndMerchantItemShop);
  windows.Tell(kWndMerchantItemShop, UM_SETNAID, packet.U32(4));
  mode.m_stallOwnerId = packet.U32(4);
  ShowItemWindow(kWndMerchantItemPurchase);
  windows.Tell(kWndMerchantItemPurchase, UM_SETNAID, packet.U32(4), packet.U32(8));
  mode.m_npcInteraction = 1;
}

void OnStallPurchaseFailed(CGameMode&, Packet packet) {
  constexpr std::uint32_t kPink = 0x6464FF;
  constexpr ResultLine kOfStall[] = {{6, kTextCantBuyAtStallNow, kPink}, {7, kTextNothingForSale}};
  constexpr ResultLine kOfCount[] = {{4, kTextCantBuyThatMany, kPink}, {5, kTextFewerForSale, kPink}};
  constexpr ResultLine kAfterName[] = {
      {1, kTextCantPay, kPink}, {2, kTextTooMuchToCarry, kPink}, {8, kTextNotBought, kPink}};
  const ItemList& asked = CClientContext::GetInstance().m_merchantItemListCopy;
  const int index = packet.U16(2), result = packet.U8(6);
  UIWindowMgr::GetInstance().SendMsg(kShowChat);
  if (ShowResult(kOfStall, result) || !asked.HasIndex(index)) return;
  const std::string name = asked.ByIndex(index).GetDisplayName();
  ShowResult(kOfCount, result, name, packet.I16(4));
  for (const ResultLine& line : kAfterName) {
    if (line.code == result) Chat(name + GetMsgString(line.message), line.color);
  }
}

// ---- Buying stalls ----

// The entries have no index of their own.
void ReadWantedItems(Packet packet, std::size_t offset, ItemList& list) {
  list.Clear();
  for (const Packet record : packet.Records(offset, item_layout::kWanted.size)) {
    ITEM_INFO item = item_layout::kWanted.Read(record);
    item.m_itemIndex = list.Count() + 1;
    item.m_isIdentified = 1;
    list.Add(item);
  }
}

void EndBuyingStallSetup() {
  CClientContext::GetInstance().ClearMerchantShopMakeList();
  UIWindowMgr::GetInstance().DismissWindow(kWndMerchantShopMakeBuyingStore);  // the list beside it as well
}

void OnMayOpenBuyingStall(CGameMode& mode, Packet packet) {
  CClientContext& context = CClientContext::GetInstance();
  context.m_buyingStoreSlotCount = std::clamp<int>(packet.U8(2), 2, 5);
  if (IsAnyWindowOpen({kWndChatRoom, kWndChatRoomMake, kWndMerchantShopMake, kWndMerchantShopMakeBuyingStore})) {
    NoticeBox(GetMsgString(kTextNoStallBesideChatRoom));
    mode.SendMsg(MM_CLOSE_OWN_BUYING_STORE);
  } else {
    LeaveBuyersStall(mode);
    context.ClearMerchantShopMakeList();
    UIWindowMgr::GetInstance().MakeWindow(kWndMerchantShopMakeBuyingStore);
  }
}

void OnBuyingStallRefused(CGameMode&, Packet packet) {
  constexpr int kFailed = 1, kTooHeavy = 2;
  constexpr ResultLine kLines[] = {{kFailed, kTextBuyingShopNotOpened, kChatRed, ResultLine::kRaised},
                                   {8, kTextNothingForSale, kChatRed, ResultLine::kRaised}};
  const CClientContext& context = CClientContext::GetInstance();
  const int result = packet.I16(2);
  ShowResult(kLines, result);
  if (result == kFailed) EndBuyingStallSetup();
  if (result == kTooHeavy) {
    const std::int64_t load = std::int64_t{packet.U32(4)} / 10 + context.m_weight;
    NoticeBox(FormatMsg(kTextTooHeavyToBuyIn, (10 * load - std::int64_t{9} * context.m_maxWeight) / 10));
  }
}

void OnOwnBuyingStallOpened(CGameMode& mode, Packet packet) {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  ShopMakeFace* setup = windows.Get<ShopMakeFace>(kWndMerchantShopMakeBuyingStore);
  if (setup && !g_isReplayPlayback) setup->PrintBuyList();
  EndBuyingStallSetup();
  ReadWantedItems(packet, 12, CClientContext::GetInstance().m_merchantMyShopItemList);
  ShowItemWindow(kWndMerchantItemMyShopBuyingStore);
  windows.Tell(kWndMerchantItemMyShopBuyingStore, UM_SETMODE);
  windows.Tell(kWndMerchantItemMyShopBuyingStore, UM_SETMONEYLIMIT, packet.U32(8));
  mode.m_npcInteraction = 1;
}

void OnOwnBuyingStallBought(CGameMode&, Packet packet) {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  ITEM_INFO bought;
  bought.SetItemId(packet.U16(2));
  bought.m_count = packet.U16(4);
  CClientContext::GetInstance().RemoveMerchantMyShopItemById(bought);
  windows.Tell(kWndItem, UM_REFRESHITEM);
  windows.Tell(kWndMerchantItemMyShopBuyingStore, UM_SETMONEYLIMIT, packet.U32(6));
  windows.Tell(kWndMerchantItemMyShopBuyingStore, UM_REFRESHITEM);
}

void OnOwnBuyingStallEnded(CGameMode& mode, Packet packet) {
  constexpr ResultLine kLines[] = {{3, kTextBuyingMoneySpent, kChatRed, ResultLine::kRaised},
                                   {4, kTextBoughtEverything, kChatRed, ResultLine::kRaised}};
  ShowResult(kLines, packet.I16(2));
  mode.SendMsg(MM_CLOSE_NPC_WINDOWS);
  CloseStallWindows({kWndMerchantItemMyShopBuyingStore});
}

void OnBuyingStallWants(CGameMode& mode, Packet packet) {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  mode.SendMsg(MM_CLOSE_STORE_WINDOWS);
  for (const WindowId id : {kWndMerchantShopMake, kWndMerchantShopMakeBuyingStore}) CancelStallSetup(id);
  ReadWantedItems(packet, 16, CClientContext::GetInstance().m_merchantShopItemList);
  ShowItemWindow(kWndMerchantItemShopBuyingStore);
  windows.Tell(kWndMerchantItemShopBuyingStore, UM_SETNAID, packet.U32(4));
  windows.Tell(kWndMerchantItemShopBuyingStore, UM_SETMONEYLIMIT, packet.U32(12));
  ShowItemWindow(kWndMerchantItemPurchaseBuyingStore);
  windows.Tell(kWndMerchantItemPurchaseBuyingStore, UM_SETNAID, packet.U32(4), packet.U32(8));
  ShowItemWindow(kWndMerchantMirrorItemBuyingStoreSell);
  mode.m_npcInteraction = 1;
}

void OnSoldToBuyingStall(CGameMode&, Packet packet) {
  CClientContext& context = CClientContext::GetInstance();
  const int index = packet.U16(2), count = packet.I16(4);
  const std::int64_t sum = std::int64_t{packet.U32(6)} * count;
  ChatRaised(FormatMsg(kTextSoldToBuyer, context.GetItemByIndex(index).GetDisplayName(), count, sum), kSaleColor);
  context.DecreaseItemCount(index, count);
}

void OnSaleToBuyingStallFailed(CGameMode&, Packet packet) {
  constexpr ResultLine kLines[] = {{5, kTextDealFailed, kChatRed, ResultLine::kRaised},
                                   {6, kTextBuyerWantsFewer, kChatRed, ResultLine::kRaised},
                                   {7, kTextBuyerLacksMoney, kChatRed, ResultLine::kRaised}};
  const ITEM_INFO item = CClientContext::GetInstance().GetItemByIdText(std::to_string(packet.U16(4)), false);
  ShowResult(kLines, packet.I16(2), item.GetDisplayName());
  CloseStallWindows(
      {kWndMerchantItemShopBuyingStore, kWndMerchantItemPurchaseBuyingStore, kWndMerchantMirrorItemBuyingStoreSell});
}

constexpr Route kStallRoutes[] = {
    {0x012D, OnMayOpenStall},
    {0x0136, OnOwnStallOpened},
    {0x0137, OnOwnStallSold},
    {0x0131, OnStallSign<AM_SHOW_SHOP_TITLE>},
    {0x0132, OnStallSign<AM_HIDE_SHOP_TITLE>},
    {0x0133, OnStallGoods},
    {0x0800, OnStallGoods},
    {0x0135, OnStallPurchaseFailed},

    {0x0810, OnMayOpenBuyingStall},
    {0x0812, OnBuyingStallRefused},
    {0x0813, OnOwnBuyingStallOpened},
    {0x081B, OnOwnBuyingStallBought},
    {0x081A, OnOwnBuyingStallEnded},
    {0x0814, OnStallSign<AM_SHOW_BUYING_SHOP_TITLE>},
    {0x0816, OnStallSign<AM_HIDE_BUYING_SHOP_TITLE>},
    {0x0818, OnBuyingStallWants},
    {0x081C, OnSoldToBuyingStall},
    {0x0824, OnSaleToBuyingStallFailed},
};

}  // namespace

Routes GetStallRoutes() { return kStallRoutes; }
