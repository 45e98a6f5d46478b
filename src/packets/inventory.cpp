// The piles that the player carries, and whatever he gains, uses up and loses.
#include <algorithm>
#include <cstdint>
#include <string>

#include "actors/pc/player.h"
#include "data/client_context.h"
#include "data/items/item_table.h"
#include "packets/item_layouts.h"
#include "packets/item_steps.h"
#include "packets/result_lines.h"
#include "packets/routes.h"
#include "ui/window_mgr.h"
#include "world/world.h"

namespace {

template <const ItemLayout& kLayout>
void OnCarriedPiles(CGameMode&, Packet packet) {
  CClientContext& context = CClientContext::GetInstance();
  context.RemoveInvenPlainItems();
  for (const Packet record : packet.Records(4, kLayout.size)) context.AddOrRemoveItem(kLayout.Read(record));
}

// The notice draws the record, which therefore has to hold the gain and not the whole pile.
void AnnounceGain(ITEM_INFO item, int count) {
  item.m_count = count;
  Chat(FormatMsg(kTextItemObtained, item.GetDisplayName(), count), kChatCyan, kChatItems);
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  windows.MakeWindow(kWndNotifyItemObtain);
  windows.Tell(kWndNotifyItemObtain, UM_SETIDENTIFIED, item.m_isIdentified);
  windows.Tell(kWndNotifyItemObtain, UM_SETMODE, 0, count, ToMsgArg(item.m_itemName.c_str()));
  windows.Tell(kWndNotifyItemObtain, UM_SETINFO, ToMsgArg(&item));
}

void OnItemGained(CGameMode& mode, Packet packet) {
  constexpr int kAdded = 0, kReplaced = 3, kMarkingPacket = 0x02D4;
  constexpr ResultLine kRefusals[] = {{1, kTextCantPickUp, kChatRed, ResultLine::kRaised},
                                      {2, kTextTooHeavyToPickUp, kChatRed, ResultLine::kRaised},
                                      {4, kTextInventoryIsFull, kChatRed, ResultLine::kRaised},
                                      {5, 279, kChatRed, ResultLine::kRaised},
                                      {6, kTextCantPickUp, kChatRed, ResultLine::kRaised}};
  CClientContext& context = CClientContext::GetInstance();
  mode.m_pickupRequests.clear();
  ITEM_INFO item = item_layout::kGain.Read(packet);
  item.m_isNew = packet.Id() == kMarkingPacket;
  if (IsAmmoType(item.m_itemType)) item.m_wearState = kAmmoLocation;
  const int result = packet.U8(22);
  if (result == kAdded) {
    context.AddItemCount(item);
    AnnounceGain(item, item.m_count);
  } else if (result == kReplaced) {
    if (!CClientContext::IsItemTypeEquip(item.m_itemType)) item.m_location = 0;
    AnnounceGain(item, item.m_count - context.GetItemByIndex(item.m_itemIndex).m_count);
    FinishExchange(mode);
    context.AddOrRemoveItem(item);
  } else {
    ShowResult(kRefusals, result);
  }
}

void OnItemRemoved(CGameMode& mode, Packet packet) {
  CClientContext& context = CClientContext::GetInstance();
  const int index = packet.U16(2), count = packet.I16(4);
  FinishExchange(mode);
  if (context.HasItemIndex(index) && count > 0) {
    Chat(FormatMsg(kTextItemRemoved, context.GetItemByIndex(index).GetDisplayName(), count), kChatCyan, kChatItems);
  }
  context.DecreaseItemCount(index, count);
  mode.m_dropPending = 0;
}

void OnItemRemovedQuietly(CGameMode& mode, Packet packet) {
  FinishExchange(mode);
  CClientContext::GetInstance().DecreaseItemCount(packet.U16(4), packet.I16(6));
  mode.m_dropPending = 0;
  mode.m_itemMoveReady = true;
}

// Gives the pile as it was; the empty record when there is none.
ITEM_INFO LeaveOfPile(int index, int left) {
  CClientContext& context = CClientContext::GetInstance();
  ITEM_INFO item = context.GetItemByIndex(index);
  if (context.HasItemIndex(index)) context.DecreaseItemCount(index, item.m_count - std::max(left, 0));
  return item;
}

void OnOwnItemUsed(CGameMode& mode, Packet packet) {
  if (packet.U8(6) && LeaveOfPile(packet.U16(2), packet.I16(4)).IsIdAbove500Below600()) {
    mode.GetPlayer().SendMsg(nullptr, AM_ITEM_USE_EFFECT);
  }
  mode.m_itemUsePending = 0;
}

void OnItemUsed(CGameMode& mode, Packet packet) {
  constexpr int kSpecialItem = 607;
  const std::uint32_t actorId = packet.U32(6);
  const bool isOwn = actorId == CClientContext::GetInstance().m_accountId;
  if (isOwn) mode.m_itemUsePending = 0;
  if (!packet.U8(12)) return;
  if (isOwn && LeaveOfPile(packet.U16(2), packet.U16(10)).GetItemId() == kSpecialItem) mode.m_specialItem = 0;
  mode.ShowItemUseEffect(packet.U16(4), actorId);
}

void OnItemBound(CGameMode&, Packet packet) {
  const CClientContext& context = CClientContext::GetInstance();
  const int index = packet.U16(2);
  if (context.HasItemIndex(index))
    Chat(FormatMsg(kTextItemIsBound, context.GetItemByIndex(index).GetDisplayName()), kBoundItemColor);
}

void OnItemChangedTab(CGameMode&, Packet packet) {
  CClientContext& context = CClientContext::GetInstance();
  if (!context.HasItemIndex(packet.U16(2))) return;
  ITEM_INFO item = context.GetItemByIndex(packet.U16(2));
  item.m_isOnLastTab = packet.U8(4) == 0;
  context.AddOrRemoveItem(item);
}

void TellOfRental(const std::string& line) {
  ChatRaised(line, kChatYellow);
  ChatSecond(line, kChatYellow);
}

void OnRentalTimeLeft(CGameMode&, Packet packet) {
  const std::string& name = GetItemTableEntry(packet.U16(2)).m_identifiedName;
  const std::uint32_t seconds = packet.U32(4), minutes = seconds / 60;
  TellOfRental(minutes != 0 ? FormatMsg(kTextRentalMinutesLeft, name, minutes)
                            : FormatMsg(kTextRentalSecondsLeft, name, seconds));
  if (minutes == 1) TellOfRental(FormatMsg(kTextRentalEndsInMinute, name));
}

void OnRentalEnded(CGameMode&, Packet packet) {
  CClientContext::GetInstance().DecreaseItemCount(packet.U16(2), 1);
  TellOfRental(FormatMsg(kTextRentalHasEnded, GetItemTableEntry(packet.U16(4)).m_identifiedName));
}

void OnLyingItemGone(CGameMode& mode, Packet packet) {
  mode.m_world->RemoveItem(packet.U32(2));
  mode.RemovePickupRequest(packet.U32(2));
}

constexpr Route kInventoryRoutes[] = {
    {0x00A3, OnCarriedPiles<item_layout::kPile>},
    {0x01EE, OnCarriedPiles<item_layout::kPileWithCards>},
    {0x02E8, OnCarriedPiles<item_layout::kPileWithExpiry>},
    {0x0900, OnCarriedPiles<item_layout::kPileWithFlags>},
    {0x00A0, OnItemGained},
    {0x029A, OnItemGained},
    {0x02D4, OnItemGained},
    {0x00AF, OnItemRemoved},
    {0x07FA, OnItemRemovedQuietly},
    {0x00A8, OnOwnItemUsed},
    {0x01C8, OnItemUsed},
    {0x02D3, OnItemBound},
    {0x0908, OnItemChangedTab},
    {0x0298, OnRentalTimeLeft},
    {0x0299, OnRentalEnded},
    {0x00A1, OnLyingItemGone},
};

}  // namespace

Routes GetInventoryRoutes() { return kInventoryRoutes; }
