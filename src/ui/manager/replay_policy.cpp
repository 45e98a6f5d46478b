#include <algorithm>
#include <iterator>

#include "app/playback.h"
#include "ui/window_mgr.h"

namespace {

// These wait for a server that a replay doesn't have.
constexpr int kDeaf[] = {kWndItemDropCnt,
                         kWndSayDialog,
                         kWndChoose,
                         kWndItemShop,
                         kWndItemPurchase,
                         kWndItemSell,
                         kWndChooseSellBuy,
                         kWndChatRoomMake,
                         kWndChatRoom,
                         kWndExchange,
                         kWndExchangeAccept,
                         kWndJoinPartyAccept,
                         kWndChooseWarp,
                         kWndMerchantShopMake,
                         kWndMerchantItemPurchase,
                         kWndMerchantItemMyShop,
                         kWndNpcEditDialog,
                         kWndJoinGuildAccept,
                         kWndItemIdentify,
                         kWndItemComposition,
                         kWndMakeTargetList,
                         kWndMakeTargetProcess,
                         kWndPetInfo,
                         kWndPetEggList,
                         kWndMakingArrowList,
                         kWndSpellList,
                         kWndNpcTextEditDialog,
                         kWndBabyAccept,
                         kWndItemRepair,
                         kWndJoinFriendAccept,
                         kWndBabyAccept2,
                         kWndWeaponRefine,
                         kWndHomunInfo,
                         kWndStarPlaceAccept,
                         kWndMerInfo,
                         kWndEntryQueue,
                         kWndMerchantShopMakeBuyingStore,
                         kWndMerchantItemMyShopBuyingStore,
                         kWndMerchantItemShopBuyingStore,
                         kWndMerchantItemPurchaseBuyingStore,
                         kWndMerchantMirrorItemBuyingStoreSell,
                         kWndNavigation,
                         kWndEntryQueueStandBy,
                         kWndEntryQueueRequest};
constexpr int kWithItems[] = {kWndItem,
                              kWndItemShop,
                              kWndItemPurchase,
                              kWndItemSell,
                              kWndExchange,
                              kWndItemStore,
                              kWndShortCut,
                              kWndMerchantItem,
                              kWndMerchantShopMake,
                              kWndMerchantMirrorItem,
                              kWndMerchantItemShop,
                              kWndMerchantItemPurchase,
                              kWndQuikSlot,
                              kWndItemShop2,
                              kWndItemSell2,
                              kWndMerchantShopMakeBuyingStore,
                              kWndMerchantMirrorItemBuyingStore,
                              kWndMerchantItemPurchaseBuyingStore};
constexpr int kWithEdits[] = {kWndNewChat,
                              kWndMakeChar,
                              kWndItemDropCnt,
                              kWndChatRoomMake,
                              kWndChatRoom,
                              kWndExchange,
                              kWndMerchantShopMake,
                              kWndSkillNameChange,
                              kWndNpcEditDialog,
                              kWndTalkboxTrapInput,
                              kWndPetInfo,
                              kWndNpcTextEditDialog,
                              kWndGraffiStrbox,
                              kWndHomunInfo,
                              kWndAutoMessage,
                              kWndAuction,
                              kWndAuctionMsg,
                              kWndMerInfo,
                              kWndChangeName,
                              kWndSubChatHisUpper,
                              145,
                              kWndSeekPartyMB,
                              kWndSeekPartyList,
                              kWndMerchantShopMakeBuyingStore,
                              kWndSerachStoreInfo,
                              191,
                              kWndNavigation};
constexpr int kWithState[] = {kWndSayDialog,
                              kWndChoose,
                              kWndItemPurchase,
                              kWndItemSell,
                              kWndChooseSellBuy,
                              kWndChatRoom,
                              kWndExchange,
                              kWndExchangeAccept,
                              kWndItemStore,
                              kWndJoinPartyAccept,
                              kWndChooseWarp,
                              kWndMerchantShopMake,
                              kWndMerchantItemShop,
                              kWndMerchantItemPurchase,
                              kWndMerchantItemMyShop,
                              kWndJoinGuildAccept,
                              kWndItemIdentify,
                              kWndItemComposition,
                              kWndMakeTargetList,
                              kWndMakeTargetProcess,
                              kWndMakingArrowList,
                              kWndBabyAccept,
                              kWndItemRepair,
                              kWndJoinFriendAccept,
                              kWndBabyAccept2,
                              kWndWeaponRefine,
                              kWndStarPlaceAccept,
                              kWndEntryQueue,
                              kWndItemSell2,
                              kWndMerchantShopMakeBuyingStore,
                              kWndMerchantItemMyShopBuyingStore,
                              kWndMerchantItemShopBuyingStore,
                              kWndMerchantItemPurchaseBuyingStore,
                              kWndMerchantMirrorItemBuyingStoreSell,
                              kWndNavigation,
                              kWndEntryQueueStandBy,
                              kWndEntryQueueRequest};

}  // namespace

void UIWindowMgr::ResetReplayPolicy() {
  for (auto& flags : m_replayPolicy) {
    flags.fill(0);
    flags[kWorksInReplay] = 1;
  }
  for (const int id : kDeaf) m_replayPolicy[id][kWorksInReplay] = 0;
  for (const int id : kWithItems) m_replayPolicy[id][kRecordsItems] = 1;
  for (const int id : kWithEdits) m_replayPolicy[id][kRecordsEdits] = 1;
  for (const int id : kWithState) m_replayPolicy[id][kRecordsState] = 1;
}

int UIWindowMgr::GetReplayPolicy(int flag, int id) const {
  if (flag == kWorksInReplay && !g_isReplayPlayback) return 1;
  if (flag < 0 || flag >= kReplayPolicies || id < 0 || id >= kWindowIds) return 0;
  return m_replayPolicy[id][flag];
}
