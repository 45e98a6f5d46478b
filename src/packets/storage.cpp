// The storage and the cart. Piles and equipment come in lists of their own, so no list empties what is there.
#include "data/client_context.h"
#include "packets/item_layouts.h"
#include "packets/result_lines.h"
#include "packets/routes.h"
#include "ui/window_mgr.h"

namespace {

// The packet doesn't say where the item is worn, by which the storage tells weapons from armour. Where it came from
// knows.
ITEM_INFO ReadMovedItem(const ItemLayout& layout, Packet packet) {
  const CClientContext& context = CClientContext::GetInstance();
  ITEM_INFO item = layout.Read(packet);
  for (const ItemList* source : {&context.m_invenItemList, &context.m_cartItemList, &context.m_storeItemList}) {
    if (item.IsEquipType()) item.m_location |= source->ByName(item.m_itemName).m_location;
  }
  return item;
}

template <const ItemLayout& kLayout>
void OnStorageList(CGameMode&, Packet packet) {
  CClientContext& context = CClientContext::GetInstance();
  UIWindowMgr::GetInstance().MakeWindow(kWndItemStore);
  for (const Packet record : packet.Records(4, kLayout.size)) context.AddStoreItem(kLayout.Read(record));
  context.RefreshStoreWnd();
}

void OnStorageCount(CGameMode&, Packet packet) {
  UIWindowMgr::GetInstance().MakeWindow(kWndItemStore);
  UIWindowMgr::GetInstance().Tell(kWndItemStore, UM_SETCOUNT, packet.I16(2), packet.I16(4));
}

void OnPutIntoStorage(CGameMode&, Packet packet) {
  CClientContext::GetInstance().AddStoreItem(ReadMovedItem(item_layout::kPutAway, packet));
}

void OnTakenFromStorage(CGameMode& mode, Packet packet) {
  CClientContext::GetInstance().DecreaseStoreItemCount(item_layout::kTakenOut.Read(packet));
  mode.m_itemMoveReady = true;
}

void OnStorageClosed(CGameMode&, Packet) {
  UIWindowMgr::GetInstance().DeleteWindow(kWndItemStore);
  CClientContext::GetInstance().ClearStoreItemList();
}

template <const ItemLayout& kLayout>
void OnCartList(CGameMode&, Packet packet) {
  CClientContext& context = CClientContext::GetInstance();
  for (const Packet record : packet.Records(4, kLayout.size)) context.AddCartItem(kLayout.Read(record));
  context.RefreshCartWnd();
}

void OnCartCount(CGameMode&, Packet packet) {
  CClientContext& context = CClientContext::GetInstance();
  context.m_cartCount = packet.I16(2);
  context.m_cartMaxCount = packet.I16(4);
  context.m_cartWeight = packet.I32(6) / 10;
  context.m_cartMaxWeight = packet.I32(10) / 10;
  UIWindowMgr::GetInstance().Tell(kWndMerchantItem, UM_SETCOUNT);
}

template <const ItemLayout& kLayout>
void OnPutIntoCart(CGameMode&, Packet packet) {
  CClientContext::GetInstance().AddCartItem(ReadMovedItem(kLayout, packet));
}

void OnTakenFromCart(CGameMode& mode, Packet packet) {
  CClientContext::GetInstance().DecreaseCartItemCount(item_layout::kTakenOut.Read(packet));
  mode.m_itemMoveReady = true;
}

void OnCartRefusal(CGameMode&, Packet packet) {
  constexpr ResultLine kLines[] = {{0, kTextTooMuchToCarry, kChatRed, ResultLine::kRaised},
                                   {1, kTextNoRoomForThatMany, kChatRed, ResultLine::kRaised}};
  ShowResult(kLines, packet.U8(2));
}

void OnCartGone(CGameMode&, Packet) {
  CClientContext::GetInstance().ClearCartItemList();
  UIWindowMgr::GetInstance().DeleteWindow(kWndMerchantItem);
}

constexpr Route kStorageRoutes[] = {
    {0x00A5, OnStorageList<item_layout::kPile>},
    {0x01F0, OnStorageList<item_layout::kPileWithCards>},
    {0x02EA, OnStorageList<item_layout::kPileWithExpiry>},
    {0x0904, OnStorageList<item_layout::kPileWithFlags>},
    {0x00A6, OnStorageList<item_layout::kGear>},
    {0x0296, OnStorageList<item_layout::kGearWithExpiry>},
    {0x02D1, OnStorageList<item_layout::kGearWithLook>},
    {0x0905, OnStorageList<item_layout::kGearWithFlags>},
    {0x00F2, OnStorageCount},
    {0x01C4, OnPutIntoStorage},
    {0x00F6, OnTakenFromStorage},
    {0x00F8, OnStorageClosed},

    {0x0123, OnCartList<item_layout::kPile>},
    {0x01EF, OnCartList<item_layout::kPileWithCards>},
    {0x02E9, OnCartList<item_layout::kPileWithExpiry>},
    {0x0902, OnCartList<item_layout::kPileWithFlags>},
    {0x0122, OnCartList<item_layout::kGear>},
    {0x0297, OnCartList<item_layout::kGearWithExpiry>},
    {0x02D2, OnCartList<item_layout::kGearWithLook>},
    {0x0903, OnCartList<item_layout::kGearWithFlags>},
    {0x0121, OnCartCount},
    {0x0124, OnPutIntoCart<item_layout::kPutAwayUntyped>},
    {0x01C5, OnPutIntoCart<item_layout::kPutAway>},
    {0x0125, OnTakenFromCart},
    {0x012C, OnCartRefusal},
    {0x012B, OnCartGone},
};

}  // namespace

Routes GetStorageRoutes() { return kStorageRoutes; }
