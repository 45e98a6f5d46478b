// Talking to people, their shops, trade with players, and stalls.
#include <initializer_list>
#include <string>

#include "actors/pc/player.h"
#include "app/client_info.h"
#include "app/messages.h"
#include "app/playback.h"
#include "base/clock.h"
#include "base/debug_trace.h"
#include "data/client_context.h"
#include "data/jobs/job_rules.h"
#include "game/game_mode.h"
#include "game/hub/hub.h"
#include "game/notices.h"
#include "net/packet_builder.h"
#include "replay/replay_mgr.h"
#include "ui/window_mgr.h"
#include "world/world.h"

namespace {

constexpr std::size_t kShopTitleField = 80;

void CloseWindows(std::initializer_list<WindowId> ids) {
  for (const WindowId id : ids) UIWindowMgr::GetInstance().DeleteWindow(id);
}

void CloseNpcWindows(CGameMode& mode) {
  mode.m_npcInteraction = 0;
  CloseWindows({kWndSayDialog, kWndChoose, kWndChooseSellBuy, kWndItemShop, kWndItemPurchase, kWndItemSell,
                kWndMerchantItemShop, kWndMerchantItemPurchase, kWndItemCollection, kWndItemParamChangeDisplay,
                kWndMerchantItemShopBuyingStore, kWndMerchantItemPurchaseBuyingStore,
                kWndMerchantMirrorItemBuyingStoreSell});
  mode.SendMsg(MM_ILLUSTRATION, ToMsgArg(""), -1);
}

void CloseStallWindows(CGameMode& mode) {
  mode.m_npcInteraction = 0;
  CloseWindows({kWndMerchantItemShop, kWndMerchantItemPurchase, kWndItemCollection, kWndMerchantItemShopBuyingStore,
                kWndMerchantItemPurchaseBuyingStore, kWndMerchantMirrorItemBuyingStoreSell});
}

// ---- People ----

void ContactNpc(CGameMode& mode, const NpcContact& npc) {
  DebugTrace("MM_CONTACTNPC");
  mode.GetPlayer().SendMsg(nullptr, AM_STAND);
  if (npc.job == kPortalJob) {
    if (mode.m_warpPending == 1) return;
    mode.m_warpPending = 1;
    mode.m_warpPendingTime = NowMs();
  }
  PacketBuilder(PACKET_CZ_CONTACT_NPC).U32(npc.id).U8(npc.kind).Send();
}

void EndDialog(CGameMode& mode, std::uint32_t npcId) {
  mode.m_npcInteraction = 0;
  for (const WindowId id : {kWndSayDialog, kWndChoose}) UIWindowMgr::GetInstance().DismissWindow(id);
  PacketBuilder(PACKET_CZ_NPC_END).U32(npcId).Send();
}

// Nobody goes on with a conversation whose other side has left.
bool HearsAnswer(CGameMode& mode, std::uint32_t npcId) {
  const bool isThere = mode.m_world->FindActorById(npcId);
  if (!isThere) CloseNpcWindows(mode);
  return isThere;
}

// ---- Their shops ----

PacketBuilder& PutPurchases(PacketBuilder& packet) {
  for (const ITEM_INFO& item : CClientContext::GetInstance().m_purchaseItemList) {
    packet.U16(item.m_count).U16(item.GetItemId());
  }
  return packet;
}

PacketBuilder& PutSales(PacketBuilder& packet) {
  for (const ITEM_INFO& item : CClientContext::GetInstance().m_sellItemList) {
    packet.U16(item.m_itemIndex).U16(item.m_count);
  }
  return packet;
}

void SendShopList(PacketBuilder& packet, bool isWanted) {
  if (!FitsListPacket(packet)) return;
  if (isWanted) packet.Send();
  CClientContext::GetInstance().ClearShopItemLists();
}

// No answer of the server ends the visit, and the player can't walk while it lasts.
void FinishShopping(CGameMode& mode, PacketBuilder& packet, const ItemList& list) {
  SendShopList(packet, !list.IsEmpty() && !mode.m_playerDead);
  CloseNpcWindows(mode);
}

// ---- Trade ----

void LeaveShops(CGameMode& mode) {
  CloseNpcWindows(mode);
  CloseWindows({kWndItemSell2});  // the barter has the same lists
  CClientContext::GetInstance().ClearShopItemLists();
}

// Who refuses goes on with what he was at.
void AnswerExchange(CGameMode& mode, int answer) {
  constexpr int kAccepted = 3;
  if (answer == kAccepted) LeaveShops(mode);
  PacketBuilder(PACKET_CZ_TRADE_ANSWER).U8(answer).Send();
}

void RequestExchange(CGameMode& mode, std::uint32_t actorId) {
  if (g_serviceType == kServiceIndonesia && IsWindowOpen(kWndExchangeAccept)) {
    return ChatRaised(GetMsgString(kTextEndOtherTradeFirst), kChatRed);
  }
  LeaveShops(mode);
  const std::string name = mode.GetCachedName(actorId);
  if (name.empty()) return;
  mode.m_tradePartnerName = name;
  PacketBuilder(PACKET_CZ_EXCHANGE_REQUEST).U32(actorId).Send();
}

// The server's answer doesn't repeat the amount, so a replay has to keep it.
void RecordOfferedAmount(int amount) {
  constexpr std::uint16_t kTradeAmountEvent = 903, kLength = 10;
  CReplayMgr& replay = CReplayMgr::GetInstance();
  if (replay.GetState() != CReplayMgr::kRecording) return;
  ByteWriter record;
  record.U16(CReplayMgr::kEventRecord).U16(kTradeAmountEvent).U16(kLength).I32(amount);
  replay.AppendReplayRecord(record.Data(), CReplayMgr::kStamped);
}

void OfferInExchange(CGameMode& mode, int index, int amount) {
  constexpr int kOfferedAlready = 51, kOfferIsFull = 297;
  const CClientContext& context = CClientContext::GetInstance();
  const bool isMoney = index == 0;
  if (!isMoney && context.IsInExchange(index)) return ChatRaised(GetMsgString(kOfferedAlready), kChatRed);
  if (!isMoney && context.IsExchangeFull()) return ChatRaised(GetMsgString(kOfferIsFull), kChatRed);
  if (mode.m_tradeItemPending) return;
  mode.m_tradeItemPending = 1;
  mode.m_tradeItemAmount = amount;
  PacketBuilder(PACKET_CZ_EXCHANGE_OFFER).U16(index).U32(amount).Send();
  RecordOfferedAmount(amount);
}

// ---- Stalls. A request that opens none tells the server that the player has thought better of it ----

std::string KeepStallTitle(std::string_view title) {
  std::string kept(title.substr(0, kShopTitleField - 1));
  if (!g_isReplayPlayback) CClientContext::GetInstance().m_shopTitle = kept;
  return kept;
}

void OpenVendingStall(std::string_view title, bool isOpened) {
  CClientContext& context = CClientContext::GetInstance();
  const ItemList& goods = context.m_merchantShopMakeItemList;
  PacketBuilder packet(PACKET_CZ_OPEN_VENDING_STALL);
  packet.Text(KeepStallTitle(isOpened ? title : ""), kShopTitleField).U8(isOpened && !goods.IsEmpty());
  for (const ITEM_INFO& item : goods) {
    DebugTrace("MM_REQ_OPENSTORE itemInfo.m_itemIndex == %d", item.m_itemIndex);
    packet.U16(item.m_itemIndex).U16(item.m_count).U32(item.m_secondPrice);
  }
  if (!FitsListPacket(packet)) return;
  packet.Send();
  context.ClearMerchantShopMakeList();
}

void OpenBuyingStall(std::string_view title, bool isOpened, std::uint32_t moneyLimit) {
  const ItemList& goods = CClientContext::GetInstance().m_merchantShopMakeItemList;
  PacketBuilder packet(PACKET_CZ_OPEN_BUYING_STALL);
  packet.U32(isOpened ? moneyLimit : 0).U8(isOpened && !goods.IsEmpty());
  packet.Text(KeepStallTitle(isOpened ? title : ""), kShopTitleField);
  for (const ITEM_INFO& item : goods) {
    DebugTrace("MM_REQ_OPENBUYINGSTORE itemInfo.m_itemName == %s", item.m_itemName);
    packet.U16(item.GetItemId()).U16(item.m_count).U32(item.m_secondPrice);
  }
  if (FitsListPacket(packet)) packet.Send();
}

void CloseOwnStall(CGameMode& mode, std::uint16_t packetId) {
  PacketBuilder(packetId).Send();
  CloseStallWindows(mode);
}

void RequestStallList(CGameMode& mode, std::uint32_t ownerId, WindowId window, std::uint16_t packetId) {
  constexpr std::uint32_t kSpacing = 1000;
  if (ownerId == CClientContext::GetInstance().m_accountId || IsWindowOpen(window)) return;
  if (IsSoonAfter(mode.m_shopListTime, kSpacing)) return;
  mode.m_shopListTime = NowMs();
  PacketBuilder(packetId).U32(ownerId).Send();
}

// The answers tell of the items by their indexes, when the windows may have emptied the list.
void SendStallChoice(PacketBuilder& packet) {
  CClientContext& context = CClientContext::GetInstance();
  context.CopyMerchantItemList();
  if (!context.m_merchantItemList.IsEmpty() && FitsListPacket(packet)) packet.Send();
}

void BuyFromStall(CGameMode& mode, std::uint32_t sellerId, std::uint32_t shopId) {
  PacketBuilder packet(PACKET_CZ_BUY_FROM_STALL);
  packet.U32(sellerId).U32(shopId);
  for (const ITEM_INFO& item : CClientContext::GetInstance().m_merchantItemList) {
    packet.U16(item.m_count).U16(item.m_itemIndex);
  }
  SendStallChoice(packet);
  CloseStallWindows(mode);
}

void SellToStall(std::uint32_t buyerId, std::uint32_t storeId) {
  PacketBuilder packet(PACKET_CZ_SELL_TO_STALL);
  packet.U32(buyerId).U32(storeId);
  for (const ITEM_INFO& item : CClientContext::GetInstance().m_merchantItemList) {
    packet.U16(item.m_itemIndex).U16(item.GetItemId()).U16(item.m_count);
  }
  SendStallChoice(packet);
}

}  // namespace

bool OnShopMessage(CGameMode& mode, const ModeCall& call) {
  const CClientContext& context = CClientContext::GetInstance();
  const ItemList &purchases = context.m_purchaseItemList, &sales = context.m_sellItemList;
  const auto [message, a, b, c, d] = call;
  switch (message) {
    case MM_CONTACTNPC:
      ContactNpc(mode, *FromMsgArg<const NpcContact>(a));
      break;
    case MM_NPC_END:
      EndDialog(mode, a);
      break;
    case MM_NPC_NUMBER_ANSWER:
      if (!HearsAnswer(mode, a)) break;
      PacketBuilder(PACKET_CZ_NPC_NUMBER_ANSWER).U32(a).U32(b).Send();
      break;
    case MM_NPC_TEXT_ANSWER:
      if (a && !HearsAnswer(mode, a)) break;
      PacketBuilder(PACKET_CZ_NPC_TEXT_ANSWER).U32(a).ZeroText(TextFromMsgArg(b)).Send();
      break;
    case MM_CLOSE_NPC_WINDOWS:
      CloseNpcWindows(mode);
      break;
    case MM_CHOOSE_SELL:
    case MM_CHOOSE_BUY:
      if (!mode.m_playerDead) PacketBuilder(PACKET_CZ_NPC_BUYSELL_CHOICE).U32(a).U8(message == MM_CHOOSE_SELL).Send();
      break;
    case MM_BUY_ITEMS: {
      PacketBuilder packet(PACKET_CZ_BUY_ITEMS);
      FinishShopping(mode, PutPurchases(packet), purchases);
      break;
    }
    case MM_SELL_ITEMS: {
      PacketBuilder packet(PACKET_CZ_SELL_ITEMS);
      FinishShopping(mode, PutSales(packet), sales);
      break;
    }
    case MM_BUY_WITH_POINTS:
      FinishShopping(mode, PutPurchases(PacketBuilder(PACKET_CZ_BUY_WITH_POINTS).U32(a).U16(purchases.Count())),
                     purchases);
      break;
    case MM_MIX_ACCEPT:
      SendShopList(PutSales(PacketBuilder(PACKET_CZ_MIX_REQUEST).U32(a).U32(1)), !sales.IsEmpty());
      break;
    case MM_REQ_EXCHANGE:
      RequestExchange(mode, a);
      break;
    case MM_TRADE_ANSWER:
      AnswerExchange(mode, a);
      break;
    case MM_EXCHANGE_OFFER:
      OfferInExchange(mode, a, b);
      break;
    case MM_REQ_OPENSTORE:
      OpenVendingStall(TextFromMsgArg(a), b == 1);
      break;
    case MM_REQ_OPENBUYINGSTORE:
      OpenBuyingStall(TextFromMsgArg(a), b == 1, c);
      break;
    case MM_CLOSE_OWN_STORE:
      CloseOwnStall(mode, PACKET_CZ_CLOSE_VENDING_STALL);
      break;
    case MM_CLOSE_OWN_BUYING_STORE:
      CloseOwnStall(mode, PACKET_CZ_CLOSE_BUYING_STALL);
      break;
    case MM_REQ_STORE_LIST:
      RequestStallList(mode, a, kWndMerchantItemShop, PACKET_CZ_VENDING_STALL_REQ);
      break;
    case MM_REQ_BUYING_STORE_LIST:
      RequestStallList(mode, a, kWndMerchantItemShopBuyingStore, PACKET_CZ_BUYING_STALL_REQ);
      break;
    case MM_BUY_FROM_STORE:
      BuyFromStall(mode, a, b);
      break;
    case MM_SELL_TO_BUYING_STORE:
      SellToStall(a, b);
      break;
    case MM_CLOSE_STORE_WINDOWS:
      CloseStallWindows(mode);
      break;
    default:
      return false;
  }
  return true;
}
