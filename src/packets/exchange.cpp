// Trading with another player. The older request and answer lack his id and level, which then read as 0.
#include <string>

#include "data/client_context.h"
#include "packets/item_layouts.h"
#include "packets/item_steps.h"
#include "packets/result_lines.h"
#include "packets/routes.h"
#include "ui/window_mgr.h"

namespace {

// He becomes the partner when the player agrees: until then that may be somebody whom he has asked himself.
void OnExchangeRequest(CGameMode& mode, Packet packet) {
  constexpr int kRefuse = 4;
  if (CClientContext::GetInstance().m_isNoTradeOn) {
    mode.SendMsg(MM_TRADE_ANSWER, kRefuse);
    return;
  }
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  windows.MakeWindow(kWndExchangeAccept);
  windows.Tell(kWndExchangeAccept, UM_SETPARTNER, ToMsgArg(packet.Text(2, 24).c_str()), packet.U32(26), packet.U16(30));
}

void OnOldExchangeAnswer(CGameMode& mode, Packet packet) {
  constexpr int kAccepted = 3;
  constexpr ResultLine kRefusals[] = {{0, kTextCantTradeFromHere, kChatRed, ResultLine::kRaised},
                                      {1, kTextPlayerNotFound, kChatRed, ResultLine::kRaised},
                                      {2, kTextEndOtherTradeFirst, kChatRed, ResultLine::kRaised},
                                      {4, kTextTradeDeclined, kChatRed, ResultLine::kRaised}};
  ShowResult(kRefusals, packet.U8(2));
  if (packet.U8(2) != kAccepted) return;
  mode.SendMsg(MM_CLOSE_NPC_WINDOWS);
  mode.m_exchangeOpen = 1;
  CClientContext::GetInstance().ResetExchangeOffer();
  CClientContext::GetInstance().ResetPartnerExchange();
  MakeWindowAnew(kWndExchange);
  UIWindowMgr::GetInstance().Tell(kWndExchange, UM_SETPARTNER, ToMsgArg(mode.m_tradePartnerName.c_str()), packet.U32(3),
                                  packet.U16(7));
}

void OnExchangeAnswer(CGameMode& mode, Packet packet) {
  constexpr int kBusy = 5;
  if (packet.U8(2) == kBusy) return ChatRaised(FormatMsg(kTextCantTradeNow, mode.m_tradePartnerName), kChatRed);
  OnOldExchangeAnswer(mode, packet);
}

void OnOfferAnswer(CGameMode& mode, Packet packet) {
  constexpr int kMoneyIndex = 0;
  constexpr ResultLine kRefusals[] = {{1, kTextCantOfferThat, kChatRed, ResultLine::kRaised},
                                      {3, kTextCantOfferMore, kChatRed, ResultLine::kRaised},
                                      {4, kTextCantOfferThatMany, kChatRed, ResultLine::kRaised}};
  CClientContext& context = CClientContext::GetInstance();
  const int index = packet.U16(2), result = packet.U8(4);
  mode.m_tradeItemPending = 0;
  mode.m_itemMoveReady = true;
  if (result != 0) {
    ShowResult(kRefusals, result);
  } else if (index == kMoneyIndex) {
    context.m_money = AddCounts(context.m_money, -std::int64_t{mode.m_tradeItemAmount});
    context.InvalidateAllWindows();
    context.SetExchangeMoney(AddCounts(context.m_exchangeMoney, mode.m_tradeItemAmount));
  } else {
    ITEM_INFO item = context.GetItemByIndex(index);
    item.m_count = mode.m_tradeItemAmount;
    if (context.HasItemIndex(index)) context.MoveItemToExchange(item);
  }
}

void OnPartnerOffer(CGameMode& mode, Packet packet) {
  constexpr int kMoneyId = 0;
  const ITEM_INFO item = item_layout::kOffered.Read(packet);
  if (packet.I32(5) < 0) mode.SendMsg(MM_EXCHANGE_CANCEL);
  if (packet.U16(2) == kMoneyId) {
    CClientContext::GetInstance().SetPartnerExchangeMoney(item.m_count);
  } else {
    CClientContext::GetInstance().AddPartnerExchangeItem(item);
  }
}

void OnOfferLocked(CGameMode&, Packet packet) {
  const int side = packet.U8(2);
  if (side <= 1) UIWindowMgr::GetInstance().Tell(kWndExchange, side == 0 ? UM_LOCKOWNSIDE : UM_LOCKPARTNERSIDE);
}

// The server sends the goods and the money back by themselves.
void CallExchangeOff(CGameMode& mode, int message) {
  mode.m_exchangeOpen = 0;
  CClientContext::GetInstance().ClearExchangeItemsRedraw();
  ChatRaised(GetMsgString(message), kChatRed);
}

void OnExchangeCancelled(CGameMode& mode, Packet) {
  mode.m_tradeItemPending = 0;
  mode.SendMsg(MM_END_ITEM_DRAG);
  for (const WindowId id : {kWndExchange, kWndExchangeAccept}) UIWindowMgr::GetInstance().DismissWindow(id);
  CallExchangeOff(mode, kTextTradeCancelled);
}

void OnExchangeResult(CGameMode& mode, Packet packet) {
  constexpr int kDone = 0, kFailed = 1;
  mode.SendMsg(MM_END_ITEM_DRAG);
  UIWindowMgr::GetInstance().DeleteWindow(kWndExchange);
  UIWindowMgr::GetInstance().SendMsg(kShowChat);
  if (packet.U8(2) == kDone) Chat(GetMsgString(kTextTradeDone), kChatCyan);
  if (packet.U8(2) == kFailed) CallExchangeOff(mode, kTextTradeFailed);
}

void OnExchangeOver(CGameMode& mode, Packet) {
  mode.m_exchangeOpen = 0;
  CClientContext::GetInstance().ClearExchangeItems();
}

constexpr Route kExchangeRoutes[] = {
    {0x00E5, OnExchangeRequest}, {0x01F4, OnExchangeRequest}, {0x00E7, OnOldExchangeAnswer}, {0x01F5, OnExchangeAnswer},
    {0x00EA, OnOfferAnswer},     {0x00EC, OnOfferLocked},     {0x00EE, OnExchangeCancelled}, {0x00F0, OnExchangeResult},
    {0x00F1, OnExchangeOver},    {0x080F, OnPartnerOffer},
};

}  // namespace

Routes GetExchangeRoutes() { return kExchangeRoutes; }
