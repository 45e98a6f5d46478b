// Dropping, wearing, using, moving and making items.
#include <algorithm>
#include <array>
#include <cstdint>
#include <optional>
#include <span>

#include "actors/pc/player.h"
#include "app/messages.h"
#include "app/playback.h"
#include "base/clock.h"
#include "base/debug_trace.h"
#include "data/client_context.h"
#include "data/jobs/job_rules.h"
#include "game/game_mode.h"
#include "game/gone_items.h"
#include "game/hub/hub.h"
#include "game/notices.h"
#include "net/packet_builder.h"
#include "ui/window.h"
#include "ui/window_mgr.h"

namespace {

constexpr std::uint32_t kItemSpacing = 2000, kItemMovePatience = 1000;

bool HasWaited(std::optional<std::uint32_t>& start, std::uint32_t patience) {
  const bool isOver = start && ElapsedMs(*start) >= patience;
  if (isOver) start.reset();
  return isOver;
}

bool RefuseWhileTrading() {
  constexpr int kNotWhileTrading = 1699;
  if (!IsWindowOpen(kWndExchange)) return false;
  Refuse(kNotWhileTrading);
  return true;
}

bool IsItemAnswerAwaited(const CGameMode& mode) { return mode.m_itemUsePending || mode.m_dropPending; }

// ---- Drags ----

void EndDrag(CGameMode& mode) {
  if (g_isReplayPlayback && mode.m_dropAccepted) return;
  mode.m_dragInfo.kind = mode.m_dragInfo.id = mode.m_dragInfo.count = 0;
  if (UIWindow* counter = UIWindowMgr::GetInstance().GetWindow(kWndItemDropCnt)) counter->SetShow(0);
}

void DropItem(CGameMode& mode, int index, int count) {
  if (!IsSoonAfter(mode.m_itemActionTime, kItemSpacing) && !IsItemAnswerAwaited(mode) && index && !mode.m_playerDead) {
    mode.m_dropPending = 1;
    mode.m_itemAskTime = NowMs();
    PacketBuilder(PACKET_CZ_DROP_ITEM).U16(index).U16(count).Send();
  }
  EndDrag(mode);
}

// The pile may have gone while the player was asked how many.
void DropDraggedItem(CGameMode& mode, int count) {
  const DragInfo& drag = mode.m_dragInfo;
  if (drag.id != 0 && RefuseGoneItem(CClientContext::GetInstance().m_invenItemList, GetDraggedItem(drag, count))) {
    return EndDrag(mode);
  }
  DropItem(mode, drag.id, count);
}

// A skill leaves its bar that way; an item has to be dropped out of the inventory.
void DropShortcut(DragInfo& drag, int x, int y) {
  constexpr int kNotFromBar = 1696;
  if (drag.isSkill) {
    UIWindow* bar = UIWindowMgr::GetInstance().GetWindow(drag.kind == kDragShortcut ? kWndShortCut : kWndQuikSlot);
    if (!bar) return;
    drag.targetWnd = nullptr;
    bar->RecordUIItemAction(-1, -1, drag);  // outside the bar
    bar->DragAndDrop(x, y, &drag);
  } else if (CClientContext::GetInstance().HasItemIndex(drag.id)) {
    ChatRaised(GetMsgString(kNotFromBar), kChatRed);
  }
}

void DropOnWorld(CGameMode& mode, int x, int y) {
  constexpr int kOpenInventoryFirst = 690, kCloseEquipmentFirst = 189;
  DragInfo& drag = mode.m_dragInfo;
  const bool isCarried = drag.kind == kDragInventory;
  if (drag.kind == kDragShortcut || drag.kind == kDragQuickSlot) {
    DropShortcut(drag, x, y);
  } else if (isCarried && !IsWindowOpen(kWndItem)) {
    Refuse(kOpenInventoryFirst);
  } else if (isCarried && CClientContext::GetInstance().m_bLockItemDropFromItemWnd) {
    // The player has locked his bag.
  } else if (!mode.CanDropItemOnGround()) {
    if (IsWindowOpen(kWndEquip)) ChatRaised(GetMsgString(kCloseEquipmentFirst), kChatRed);
  } else if (isCarried && !mode.RefuseEquippedAmmo()) {
    if (drag.count == 1) return DropItem(mode, drag.id, 1);
    // The drag goes on until the window tells how many.
    if (UIWindow* counter = UIWindowMgr::GetInstance().MakeWindow(kWndItemDropCnt)) {
      counter->SetShow(1);
      counter->SendMsg(nullptr, UM_SETSTATE);
      return;
    }
  }
  EndDrag(mode);
}

void DropDragged(CGameMode& mode, int x, int y) {
  const CClientContext& context = CClientContext::GetInstance();
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  DragInfo& drag = mode.m_dragInfo;
  // This comes with every release of the button, and so with each click into the window that asks how many.
  const UIWindow* counter = windows.GetWindow(kWndItemDropCnt);
  if (!drag.kind || (counter && counter->IsShow())) return;
  const bool isVoid = drag.kind == kDragInventory ? RefuseGoneItem(context.m_invenItemList, GetDraggedItem(drag)) ||
                                                        IsSoonAfter(mode.m_itemActionTime, kItemSpacing)
                                                  : drag.kind == kDragWorn && !context.IsEquippedIndex(drag.id);
  if (isVoid) {
    drag.kind = 0;
  } else if (!windows.DropOnWindow(x, y, &drag)) {
    DropOnWorld(mode, x, y);
  }
}

void DragNamedItem(CGameMode& mode, std::string idText) {
  mode.ClearDragInfo();
  mode.m_dragInfo.kind = kDragNamedItem;
  mode.m_dragInfo.spriteName = CClientContext::GetItemSpriteName(idText, true);
  mode.m_dragInfo.nameText = std::move(idText);
}

// ---- Wearing and using ----

bool MayEquipNow(const CGameMode& mode) {
  return !IsSoonAfter(mode.m_itemActionTime, kItemSpacing) && !mode.m_playerDead;
}

void RequestWear(int index, int location) { PacketBuilder(PACKET_CZ_EQUIP_ITEM).U16(index).U16(location).Send(); }

void WearEquipment(CGameMode& mode, int index, int location) {
  constexpr int kWornOneIsDamaged = 699, kBindsWhenWorn = 1;
  const CClientContext& context = CClientContext::GetInstance();
  if (RefuseWhileTrading() || !MayEquipNow(mode)) return;
  std::array<int, 3> slots{};
  if (context.GetEquipSlotsFromLocation(location, slots) > 0 && context.GetEquipItem(slots[0]).m_isDamaged) {
    return Refuse(kWornOneIsDamaged);
  }
  mode.m_itemActionTime = NowMs();
  if (context.GetItemByIndex(index).m_wearMark != kBindsWhenWorn) return RequestWear(index, location);
  if (UIWindow* question = UIWindowMgr::GetInstance().MakeWindow(kWndYourItem)) {
    question->SendMsg(nullptr, UM_ASKCONSENT, index, location);
  }
}

void WearAmmunition(CGameMode& mode, int index, int location) {
  DebugTrace("MM_WEAR_EQUIP_ARROW1");
  if (!MayEquipNow(mode)) return;
  DebugTrace("MM_WEAR_EQUIP_ARROW2");
  mode.m_itemActionTime = NowMs();
  RequestWear(index, location);
}

void UseItem(CGameMode& mode, int index) {
  constexpr std::array kUsedStandingOnly = {601, 602, 605, 606, 611};
  constexpr int kNotWhileSeated = 663;
  const CClientContext& context = CClientContext::GetInstance();
  const CPlayer& player = mode.GetPlayer();
  if (RefuseWhileTrading() || IsItemAnswerAwaited(mode) || !index || mode.m_playerDead) return;
  if (IsBodyOptionBit1(player.m_effectState) || player.m_bodyState == kBodyStone || player.m_bodyState == kBodyAsleep)
    return;
  if (player.m_stateId == kStateSit &&
      std::ranges::count(kUsedStandingOnly, context.GetItemByIndex(index).GetItemId())) {
    return Refuse(kNotWhileSeated);
  }
  mode.m_itemUsePending = 1;
  mode.m_itemAskTime = NowMs();
  PacketBuilder(PACKET_CZ_USE_ITEM).U16(index).U32(context.m_accountId).Send();
}

// ---- Between inventory, storage and cart ----

constexpr struct ItemMove {
  ModeMessage message;
  std::uint16_t packetId;
  void (ClientItems::*markPending)(int index);
} kItemMoves[] = {
    {MM_INVEN_TO_STORE, PACKET_CZ_INVEN_TO_STORE, &ClientItems::MarkInvenMovePending},
    {MM_STORE_TO_INVEN, PACKET_CZ_STORE_TO_INVEN, &ClientItems::MarkStoreMovePending},
    {MM_INVEN_TO_CART, PACKET_CZ_INVEN_TO_CART, &ClientItems::MarkInvenMovePending},
    {MM_CART_TO_INVEN, PACKET_CZ_CART_TO_INVEN, &ClientItems::MarkCartMovePending},
    {MM_STORE_TO_CART, PACKET_CZ_STORE_TO_CART, &ClientItems::MarkStoreMovePending},
    {MM_CART_TO_STORE, PACKET_CZ_CART_TO_STORE, &ClientItems::MarkCartMovePending},
};

bool MoveItem(CGameMode& mode, const ModeCall& call) {
  const auto move = std::ranges::find(kItemMoves, call.message, &ItemMove::message);
  if (move == std::end(kItemMoves)) return false;
  (CClientContext::GetInstance().*move->markPending)(call.a);
  mode.m_itemMoveTime = NowMs();
  PacketBuilder(move->packetId).U16(call.a).U32(call.b).Send();
  return true;
}

// ---- Making and mending ----

void MakeItem(int itemId, const ITEM_INFO* materials) {
  PacketBuilder packet(PACKET_CZ_MAKE_ITEM);
  packet.U16(itemId);
  for (const ITEM_INFO& material : std::span(materials, 3)) packet.U16(material.GetItemId());
  packet.Send();
}

void RepairItem(MsgArg choice) {
  constexpr RepairEntry kNothingChosen{.words = {0xFFFF}};
  const RepairEntry& entry = choice == -1 ? kNothingChosen : *FromMsgArg<const RepairEntry>(choice);
  PacketBuilder(PACKET_CZ_REPAIR_ITEM)
      .U32(entry.words[0])
      .U32(entry.words[1])
      .U32(entry.words[2])
      .U8(entry.last)
      .Send();
}

}  // namespace

bool CGameMode::TakeItemMoveTurn() {
  if (!m_itemMoveReady) return false;
  m_itemMoveReady = false;
  m_itemMoveTime = NowMs();
  return true;
}

// The server need not answer what it refuses.
void CGameMode::ExpireItemRequests() {
  if (HasWaited(m_itemAskTime, kItemSpacing)) m_itemUsePending = m_dropPending = 0;
  if (HasWaited(m_pickupTime, kItemSpacing)) m_pickupRequests.clear();
  if (!HasWaited(m_itemMoveTime, kItemMovePatience)) return;
  m_itemMoveReady = true;
  CClientContext& context = CClientContext::GetInstance();
  for (ItemList* list : {&context.m_invenItemList, &context.m_storeItemList, &context.m_cartItemList}) {
    for (ITEM_INFO& item : *list) item.m_isMovePending = 0;
  }
}

bool TakeOffEquipment(CGameMode& mode, int slot, bool isCostume) {
  const CClientContext& context = CClientContext::GetInstance();
  if (RefuseWhileTrading() || IsSoonAfter(mode.m_unequipTime, kItemSpacing) || mode.m_playerDead) return false;
  const ITEM_INFO item = isCostume ? context.GetCostumeEquipItem(slot) : context.GetEquipItem(slot);
  if (!item.m_itemIndex || item.m_count <= 0) return false;
  mode.m_unequipTime = NowMs();
  PacketBuilder(PACKET_CZ_TAKEOFF_EQUIP).U16(item.m_itemIndex).Send();
  return true;
}

bool OnItemMessage(CGameMode& mode, const ModeCall& call) {
  const auto [message, a, b, c, d] = call;
  switch (message) {
    case MM_DROP_ITEM:
      DropItem(mode, a, b);
      break;
    case MM_DROP_DRAGGED:
      DropDragged(mode, a, b);
      break;
    case MM_DROP_DRAGGED_COUNT:
      DropDraggedItem(mode, a);
      break;
    case MM_END_ITEM_DRAG:
      EndDrag(mode);
      break;
    case MM_DRAG_NAMED_ITEM:
      DragNamedItem(mode, std::string(TextFromMsgArg(a)));
      break;
    case MM_WEAR_EQUIP:
      WearEquipment(mode, a, b);
      break;
    case MM_WEAR_EQUIP_ARROW:
      WearAmmunition(mode, a, b);
      break;
    case MM_USE_ITEM:
      UseItem(mode, a);
      break;
    case MM_CARD_TARGETS_REQ:
      mode.m_cardTargetIndex = a;
      PacketBuilder(PACKET_CZ_CARD_TARGETS_REQ).U16(a).Send();
      break;
    case MM_MAKE_ITEM:
      MakeItem(a, FromMsgArg<const ITEM_INFO>(b));
      break;
    case MM_REPAIR_ITEM:
      RepairItem(a);
      break;
    default:
      return MoveItem(mode, call);
  }
  return true;
}
