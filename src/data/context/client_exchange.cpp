// What two players offer each other.
#include <algorithm>

#include "data/context/client_items.h"
#include "data/context/tell_window.h"
#include "ui/window_id.h"

namespace {

// A place is free while its count is 0.
bool PutIntoFreePlace(ClientItems::ItemArray& items, const ITEM_INFO& item) {
  const auto place = std::find_if(items.begin(), items.end(), [](const ITEM_INFO& slot) { return slot.m_count == 0; });
  if (place == items.end()) return false;
  *place = item;
  return true;
}

void ClearOffer(ClientItems::ItemArray& items, int& money) {
  money = 0;
  for (ITEM_INFO& item : items) item.m_count = 0;
}

ITEM_INFO GetOffer(const ClientItems::ItemArray& items, int position) {
  return position >= 0 && position < ClientItems::kEquipSlots ? items[position] : ITEM_INFO();
}

}  // namespace

ITEM_INFO ClientItems::GetExchangeItem(int position) const { return GetOffer(m_exchangeItems, position); }

ITEM_INFO ClientItems::GetPartnerExchangeItem(int position) const { return GetOffer(m_partnerExchangeItems, position); }

int ClientItems::GetExchangeItemCount() const {
  return static_cast<int>(std::count_if(m_exchangeItems.begin(), m_exchangeItems.end(),
                                        [](const ITEM_INFO& item) { return item.m_count != 0; }));
}

bool ClientItems::IsInExchange(int index) const {
  return std::any_of(m_exchangeItems.begin(), m_exchangeItems.end(),
                     [=](const ITEM_INFO& item) { return item.m_count != 0 && item.m_itemIndex == index; });
}

void ClientItems::AddExchangeItem(const ITEM_INFO& item) {
  const auto offered = std::find_if(m_exchangeItems.begin(), m_exchangeItems.end(), [&](const ITEM_INFO& slot) {
    return slot.m_count != 0 && slot.m_itemIndex == item.m_itemIndex;
  });
  if (offered != m_exchangeItems.end()) {
    offered->m_count = AddCounts(offered->m_count, item.m_count);
  } else {
    PutIntoFreePlace(m_exchangeItems, item);
  }
  RefreshWindow(kWndExchange);
}

bool ClientItems::MoveItemToExchange(const ITEM_INFO& item) {
  if (IsExchangeFull()) return false;
  DecreaseItemCount(item.m_itemIndex, item.m_count);
  AddExchangeItem(item);
  return true;
}

void ClientItems::AddPartnerExchangeItem(const ITEM_INFO& item) {
  PutIntoFreePlace(m_partnerExchangeItems, item);
  RefreshWindow(kWndExchange);
}

void ClientItems::SetExchangeMoney(int value) {
  m_exchangeMoney = value;
  RefreshWindow(kWndExchange);
}

void ClientItems::SetPartnerExchangeMoney(int value) {
  m_partnerExchangeMoney = value;
  RefreshWindow(kWndExchange);
}

void ClientItems::ResetExchangeOffer() { ClearOffer(m_exchangeItems, m_exchangeMoney); }

void ClientItems::ResetPartnerExchange() { ClearOffer(m_partnerExchangeItems, m_partnerExchangeMoney); }
