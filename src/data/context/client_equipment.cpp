// What characters wear, by slots: the player, and another player who is looked at.
#include <algorithm>

#include "app/messages.h"
#include "base/chat_colors.h"
#include "data/context/client_items.h"
#include "data/context/tell_window.h"
#include "game/notices.h"
#include "ui/window_mgr.h"

namespace {

struct CostumeLocation {
  int location, slots;
};
constexpr CostumeLocation kCostumeLocations[] = {{1024, 256}, {2048, 512}, {3072, 768}, {4096, 1}, {5120, 257},
                                                 {6144, 513}, {7168, 769}, {8192, 16},  {16384, 2}};

const CostumeLocation* FindCostumeLocation(int location) {
  const auto place = std::find_if(std::begin(kCostumeLocations), std::end(kCostumeLocations),
                                  [=](const CostumeLocation& row) { return row.location == location; });
  return place == std::end(kCostumeLocations) ? nullptr : place;
}

ITEM_INFO GetSlot(const ClientItems::ItemArray& items, int slot) {
  return slot >= 0 && slot < ClientItems::kEquipSlots ? items[slot] : ITEM_INFO();
}

// Calls back for each place of the array that the location means.
template <class Visit>
void ForEachSlot(ClientItems::ItemArray& items, int location, Visit visit) {
  std::array<int, 3> slots;
  const int count = ClientItems::GetEquipSlotsFromLocation(location, slots);
  for (int i = 0; i < count; ++i) visit(items[slots[i]]);
}

void Wear(ClientItems::ItemArray& items, const ITEM_INFO& item) {
  ForEachSlot(items, item.m_wearState, [&](ITEM_INFO& slot) {
    slot = item;
    slot.m_count = 1;
  });
}

void Announce(const ITEM_INFO& item, int message, std::uint32_t color) {
  const std::string line = item.GetDisplayName() + GetMsgString(message);
  UIWindowMgr::GetInstance().SendMsg(kChatLine, ToMsgArg(line.c_str()), color, kChatEquipment);
}

// The item goes back into the inventory.
void TakeOff(ClientItems& all, ClientItems::ItemArray& worn, int location) {
  std::array<int, 3> slots;
  if (ClientItems::GetEquipSlotsFromLocation(location, slots) <= 0) return;
  ITEM_INFO item = worn[slots[0]];
  if (item.m_count > 0) {
    Announce(item, kTextIsUnequipped, kChatRed);
    item.m_wearState = 0;
    all.AddItemCount(item);
  }
  ForEachSlot(worn, location, [](ITEM_INFO& slot) { slot = {}; });
  UIWindowMgr::GetInstance().RefreshAutoWindows();
  TellWindow(kWndItemParamChangeDisplay, UM_REFRESH);
}

}  // namespace

bool ClientItems::IsCostumeLocation(int location) { return FindCostumeLocation(location); }

int ClientItems::GetEquipSlotsFromLocation(int location, std::array<int, 3>& slots) {
  slots.fill(-1);
  if (location == kAmmoLocation) {
    slots[0] = kAmmoSlot;
    return -1;
  }
  if (const CostumeLocation* costume = FindCostumeLocation(location)) location = costume->slots;
  int count = 0;
  for (int slot = 0; slot < kEquipSlots && count < 3; ++slot)
    if (location >> slot & 1) slots[count++] = slot;
  return count;
}

ITEM_INFO ClientItems::GetEquipItem(int slot) const {
  return slot == kAmmoSlot ? GetItemByIndex(m_ammoIndex) : GetSlot(m_equipItems, slot);
}

ITEM_INFO ClientItems::GetCostumeEquipItem(int slot) const { return GetSlot(m_costumeEquipItems, slot); }

ITEM_INFO ClientItems::GetOtherEquipItem(int slot) const { return GetSlot(m_otherEquipItems, slot); }

ITEM_INFO ClientItems::GetOtherCostumeEquipItem(int slot) const { return GetSlot(m_otherCostumeEquipItems, slot); }

bool ClientItems::IsEquippedIndex(int index) const {
  if (index == 0) return false;
  return index == m_ammoIndex || std::any_of(m_equipItems.begin(), m_equipItems.end(), [=](const ITEM_INFO& item) {
           return item.m_itemIndex == index && item.m_count == 1;
         });
}

void ClientItems::SetAmmoIndex(int index) {
  m_ammoIndex = index;
  UIWindowMgr::GetInstance().RefreshAutoWindows();
}

bool ClientItems::EquipItem(const ITEM_INFO& item) {
  Wear(m_equipItems, item);
  UIWindowMgr::GetInstance().RefreshAutoWindows();
  return true;
}

void ClientItems::WearCostumeItem(const ITEM_INFO& item) {
  Wear(m_costumeEquipItems, item);
  UIWindowMgr::GetInstance().RefreshAutoWindows();
}

bool ClientItems::WearInvenItem(ITEM_INFO item) {
  Announce(item, kTextIsEquipped, kEquippedColor);
  if (item.m_wearMark == 1) item.m_wearMark = 2;  // bound from now on
  if (IsCostumeLocation(item.m_wearState)) {
    WearCostumeItem(item);
  } else {
    EquipItem(item);
  }
  DecreaseItemCount(item.m_itemIndex, 1);
  TellWindow(kWndItemParamChangeDisplay, UM_REFRESH);
  return true;
}

void ClientItems::TakeOffEquip(int location) {
  if (location == kAmmoLocation) {
    SetAmmoIndex(0);
  } else {
    TakeOff(*this, m_equipItems, location);
  }
}

void ClientItems::TakeOffCostume(int location) { TakeOff(*this, m_costumeEquipItems, location); }

void ClientItems::ClearEquipItems() {
  m_equipItems.fill({});
  UIWindowMgr::GetInstance().RefreshAutoWindows();
}

void ClientItems::ClearCostumeEquipItems() { m_costumeEquipItems.fill({}); }

void ClientItems::SetOtherEquipItem(const ITEM_INFO& item) { Wear(m_otherEquipItems, item); }

void ClientItems::SetOtherCostumeItem(const ITEM_INFO& item) { Wear(m_otherCostumeEquipItems, item); }

void ClientItems::ClearOtherEquipItems() { m_otherEquipItems.fill({}); }

void ClientItems::ClearOtherCostumeEquipItems() { m_otherCostumeEquipItems.fill({}); }
