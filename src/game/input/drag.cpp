// What the mouse carries from window to window.
#include <algorithm>
#include <initializer_list>

#include "app/messages.h"
#include "app/playback.h"
#include "data/client_context.h"
#include "game/game_mode.h"
#include "game/notices.h"
#include "ui/window_mgr.h"

void CGameMode::ClearDragInfo() { m_dragInfo = {}; }

void CGameMode::BeginItemDrag(int kind, const ITEM_INFO& item, int count, int extra) {
  UIWindowMgr::GetInstance().ShowWindow(kWndItemDropCnt, 0);
  ClearDragInfo();
  if (item.m_itemIndex == 0) return;
  DragInfo& drag = m_dragInfo;
  drag.kind = kind;
  drag.id = item.m_itemIndex;
  drag.count = count;
  drag.extra = extra;
  drag.spriteName = CClientContext::GetItemSpriteName(item.m_itemName, item.m_isIdentified);
  drag.nameText = item.m_itemName;
  drag.priceWord1 = item.m_price;
  drag.priceWord2 = item.m_secondPrice;
  drag.itemType = static_cast<int>(item.m_itemType);
  drag.identified = item.m_isIdentified;
  drag.lastWord = item.m_refine;
  drag.cards = item.m_cards;
}

void CGameMode::BeginSkillDrag(int kind, int skillId, std::string_view skillName, int level, int extra) {
  UIWindowMgr::GetInstance().ShowWindow(kWndItemDropCnt, 0);
  ClearDragInfo();
  DragInfo& drag = m_dragInfo;
  drag.isSkill = 1;
  drag.kind = kind;
  drag.id = skillId;
  drag.level = level;
  drag.extra = extra;
  drag.spriteName = CClientContext::GetItemSpritePath(skillName);
  drag.nameText = drag.skillName = skillName;
}

std::optional<std::string> CGameMode::GetDragItemIdText() const {
  if (m_dragInfo.kind == kDragWorn || m_dragInfo.kind == kDragCostume) {
    const ITEM_INFO worn = CClientContext::GetInstance().GetEquipItem(m_dragInfo.extra);
    return worn.m_itemIndex != 0 ? std::optional(worn.m_itemName) : std::nullopt;
  }
  return m_dragInfo.nameText.empty() ? std::nullopt : std::optional(m_dragInfo.nameText);
}

bool CGameMode::RefuseEquippedAmmo() {
  constexpr int kTakeItOffFirst = 657;
  const CClientContext& context = CClientContext::GetInstance();
  if (m_dragInfo.id != context.m_ammoIndex || !context.HasItemIndex(m_dragInfo.id)) return false;
  if (g_isReplayPlayback) m_dropAccepted = false;
  SendMsg(MM_END_ITEM_DRAG);
  NoticeBox(GetMsgString(kTakeItOffFirst));
  return true;
}

bool CGameMode::IsDropAccepted(int windowId, int dragKind) {
  const auto isFrom = [=](std::initializer_list<int> kinds) { return std::ranges::count(kinds, dragKind) != 0; };
  const bool mayShop = !CClientContext::GetInstance().m_isExchanging;
  switch (windowId) {
    case kWndItemShop:
      return mayShop && isFrom({kDragPurchase, kDragSale});
    case kWndItemShop2:
      return isFrom({kDragPurchase, kDragSale});
    case kWndItemPurchase:
    case kWndItemSell:
      return mayShop && isFrom({kDragShopGoods});
    case kWndItemSell2:
      return isFrom({kDragShopGoods});
    case kWndItemStore:
      return isFrom({kDragCart, kDragInventory});
    case kWndMerchantItem:
      return isFrom({kDragInventory, kDragStorage});
    case kWndMerchantShopMake:
      return isFrom({kDragMirror});
    case kWndMerchantMirrorItem:
      return isFrom({kDragOwnStall});
    case kWndMerchantItemShop:
      return isFrom({kDragStallPurchase});
    case kWndMerchantItemPurchase:
    case kWndMerchantItemPurchaseBuyingStore:
      return isFrom({kDragStallGoods, kDragSellMirror});
    case kWndMerchantMirrorItemBuyingStore:
      return isFrom({kDragOwnBuyingStall});
    case 184:  // only recordings know this window
      return isFrom({kDragStorage, kDragPurchase});
    case kWndItem:
      return isFrom({kDragStorage, kDragCart});
    case kWndExchange:
      return isFrom({kDragInventory});
    default:
      return false;
  }
}
