#include "game/gone_items.h"

#include <algorithm>

#include "app/home_text.h"
#include "app/playback.h"
#include "base/text.h"
#include "data/items/held_item.h"
#include "data/items/item_list.h"
#include "game/notices.h"

bool RefuseGoneItem(const ItemList& list, const ITEM_INFO& shown) {
  if (IsStillHeld(list, shown)) return false;
  TellItemIsGone(shown);
  return true;
}

bool RefuseGoneItems(const ItemList& list, const ItemList& shown) {
  return std::ranges::any_of(shown, [&](const ITEM_INFO& item) { return RefuseGoneItem(list, item); });
}

// A replay may be played without its items.
void TellItemIsGone(const ITEM_INFO& shown) {
  if (g_isReplayPlayback) return;
  const std::string_view format =
      HomeText("%s: 없어졌거나 바뀌어서 취소했습니다.", "%s has gone or changed, so nothing was done.");
  ChatRaised(FormatToString(format, shown.GetDisplayName()), kChatRed);
}

ITEM_INFO GetDraggedItem(const DragInfo& drag, int count) {
  ITEM_INFO item;
  item.m_itemIndex = drag.id;
  item.m_count = count;
  item.m_itemName = drag.nameText;
  item.m_isIdentified = drag.identified;
  item.m_refine = drag.lastWord;
  item.m_cards = drag.cards;
  return item;
}
