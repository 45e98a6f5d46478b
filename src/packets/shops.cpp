// Shopkeepers: those who take money, those who take points, and those who take stones.
#include <string>

#include "app/home_text.h"
#include "data/client_context.h"
#include "packets/item_steps.h"
#include "packets/result_lines.h"
#include "packets/routes.h"
#include "ui/window.h"
#include "ui/window_mgr.h"

namespace {

constexpr int kShopSells = 0, kShopBuys = 1;
constexpr ResultLine kDealDone{0, kTextDealDone, kChatCyan, ResultLine::kRaised};

constexpr ResultLine DealRefused(int code, int message) { return {code, message, kChatRed, ResultLine::kRaised}; }

void OpenShopWindow(int id, int a, int b = 0) {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  windows.MakeWindow(id);
  windows.Tell(id, UM_SETMODE, a, b);
  windows.Tell(id, UM_REFRESHITEM);
}

// The barter uses the same lists. The server is told that it is over.
void BeginShopLists() {
  UIWindowMgr::GetInstance().DeleteWindow(kWndItemSell2);
  CClientContext::GetInstance().ClearShopItemLists();
}

void AddShopGoods(Packet packet, std::size_t offset) {
  for (const Packet record : packet.Records(offset, 11)) {
    const ShopItemEntry entry{-1, record.I32(0), record.I32(4), record.U8(8), 1, std::to_string(record.U16(9))};
    CClientContext::GetInstance().AddShopItem(entry, false);
  }
}

// An item that the player doesn't carry is left out.
void OfferToShop(int index, int price, int secondPrice) {
  CClientContext& context = CClientContext::GetInstance();
  const ITEM_INFO item = context.GetItemByIndex(index);
  const int type = static_cast<int>(item.m_itemType);
  context.AddShopItem({index, price, secondPrice, type, item.m_isIdentified, item.m_itemName}, true);
}

void OnBuyOrSell(CGameMode& mode, Packet packet) {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  BeginShopLists();
  mode.m_npcInteraction = 1;
  windows.MakeWindow(kWndChooseSellBuy);
  windows.Tell(kWndChooseSellBuy, UM_SETNAID, packet.U32(2));
  for (const WindowId id : {kWndItemShop, kWndItemPurchase, kWndItemSell}) windows.DismissWindow(id);
}

void OnShopGoods(CGameMode&, Packet packet) {
  BeginShopLists();
  AddShopGoods(packet, 4);
  OpenShopWindow(kWndItemShop, kShopSells);
  OpenShopWindow(kWndItemPurchase, false);
}

void OnShopPrices(CGameMode&, Packet packet) {
  BeginShopLists();
  for (const Packet record : packet.Records(4, 10)) OfferToShop(record.U16(0), record.I32(2), record.I32(6));
  OpenShopWindow(kWndItemShop, kShopBuys);
  ShowItemWindow(kWndItemSell);
}

void OnPurchaseResult(CGameMode&, Packet packet) {
  constexpr ResultLine kLines[] = {kDealDone, DealRefused(1, kTextCantPay), DealRefused(2, kTextTooMuchToCarry),
                                   DealRefused(3, kTextNoRoomForThatMany), DealRefused(9, kTextShopWontSell)};
  ShowResult(kLines, packet.U8(2));
  for (const WindowId id : {kWndItemShop, kWndItemPurchase}) UIWindowMgr::GetInstance().DeleteWindow(id);
}

void OnSaleResult(CGameMode&, Packet packet) {
  constexpr ResultLine kLines[] = {kDealDone, DealRefused(1, kTextDealFailed)};
  ShowResult(kLines, packet.U8(2));
  CClientContext::GetInstance().ClearShopItemLists();
  for (const WindowId id : {kWndItemShop, kWndItemSell}) UIWindowMgr::GetInstance().DeleteWindow(id);
}

void OnPointShopGoods(CGameMode& mode, Packet packet) {
  constexpr int kPartnerPortal = 1;
  constexpr bool kForPoints = true;
  CClientContext& context = CClientContext::GetInstance();
  BeginShopLists();
  if (context.m_channelCopId == kPartnerPortal) {
    return ChatRaised(HomeText("제휴 포털 회원은 이 상점을 이용할 수 없습니다.",
                               "This shop is closed to members of the partner portal."),
                      kChatRed);
  }
  AddShopGoods(packet, 12);
  context.m_cashPoints = packet.I32(4);
  context.m_freePoints = packet.I32(8);
  mode.m_npcInteraction = 1;
  OpenShopWindow(kWndItemShop, kShopSells, kForPoints);
  OpenShopWindow(kWndItemPurchase, kForPoints);
}

void OnPointPurchaseResult(CGameMode&, Packet packet) {
  constexpr int kPartlyDone = 8;
  constexpr ResultLine kLines[] = {kDealDone,
                                   DealRefused(1, kTextNoSuchMerchant),
                                   DealRefused(2, kTextPaymentNotWorking),
                                   DealRefused(3, kTextTooMuchToCarry),
                                   DealRefused(4, kTextCantBuyWhileTrading),
                                   DealRefused(5, kTextUnknownItem),
                                   DealRefused(6, kTextTooFewCashPoints),
                                   DealRefused(7, kTextTooManyKinds),
                                   DealRefused(kPartlyDone, kTextSomeNotBought),
                                   DealRefused(9, kTextMakeRoomInInventory)};
  const int result = packet.U16(10);
  if (result == kDealDone.code || result == kPartlyDone) {
    CClientContext::GetInstance().m_cashPoints = packet.I32(2);
    CClientContext::GetInstance().m_freePoints = packet.I32(6);
    if (UIWindow* shop = UIWindowMgr::GetInstance().GetWindow(kWndItemShop)) shop->Invalidate();
  }
  ShowResult(kLines, result);
}

void OnItemsToHandIn(CGameMode& mode, Packet packet) {
  constexpr int kStones = 1, kOres = 2;
  CClientContext& context = CClientContext::GetInstance();
  const int kind = packet.I32(2);
  if (UIWindowMgr::GetInstance().GetWindow(kWndItemShop)) mode.SendMsg(MM_CLOSE_NPC_WINDOWS);  // it has the same lists
  context.ClearShopItemLists();
  for (const ITEM_INFO& item : context.m_invenItemList) {
    const int id = item.GetItemId();
    const bool isTaken = kind == kStones ? item.IsId994To997() : kind != kOres || (id >= 990 && id <= 993);
    if (isTaken && item.m_itemIndex != context.m_ammoIndex) OfferToShop(item.m_itemIndex, 1, 2);
  }
  OpenShopWindow(kWndItemShop2, kShopBuys);
  UIWindowMgr::GetInstance().MakeWindow(kWndItemSell2);
  UIWindowMgr::GetInstance().Tell(kWndItemSell2, UM_REFRESHITEM, kind);
}

constexpr Route kShopRoutes[] = {
    {0x00C4, OnBuyOrSell},  {0x00C6, OnShopGoods},      {0x00C7, OnShopPrices},          {0x00CA, OnPurchaseResult},
    {0x00CB, OnSaleResult}, {0x0287, OnPointShopGoods}, {0x0289, OnPointPurchaseResult}, {0x07E3, OnItemsToHandIn},
};

}  // namespace

Routes GetShopRoutes() { return kShopRoutes; }
