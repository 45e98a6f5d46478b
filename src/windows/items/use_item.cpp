#include "windows/items/use_item.h"

#include "app/modes/mode_messages.h"
#include "data/client_context.h"
#include "ui/ask_mode.h"

void UseInventoryItem(const ITEM_INFO& item) {
  constexpr int kPetGear = 8;  // a pet's has no place on the player
  const int type = static_cast<int>(item.m_itemType);
  if (item.m_itemIndex == 0) return;
  if (IsAmmoType(type)) {
    AskMode(MM_WEAR_EQUIP_ARROW, item.m_itemIndex, item.m_location);
  } else if (type == kCardType) {
    AskMode(MM_CARD_TARGETS_REQ, item.m_itemIndex);
  } else if (item.m_isIdentified && (item.m_location != 0 || type == kPetGear)) {
    AskMode(MM_WEAR_EQUIP, item.m_itemIndex, item.m_location);
  } else if (CClientContext::IsItemTypeUse(type)) {
    AskMode(MM_USE_ITEM, item.m_itemIndex);
  }
}
