#include "app/playback.h"
#include "ui/window_mgr.h"

namespace {

// What a replay does with a window. The deaf ones wait for a server that a replay doesn't have.
enum Mark : int { kIsDeaf = 1, kHasItems = 2, kHasEdits = 4, kHasState = 8 };
constexpr struct {
  int window, marks;
} kMarks[] = {
    {kWndNewChat, kHasEdits},
    {kWndMakeChar, kHasEdits},
    {kWndItem, kHasItems},
    {kWndItemDropCnt, kIsDeaf | kHasEdits},
    {kWndSayDialog, kIsDeaf | kHasState},
    {kWndChoose, kIsDeaf | kHasState},
    {kWndItemShop, kIsDeaf | kHasItems},
    {kWndItemPurchase, kIsDeaf | kHasItems | kHasState},
    {kWndItemSell, kIsDeaf | kHasItems | kHasState},
    {kWndChooseSellBuy, kIsDeaf | kHasState},
    {kWndChatRoomMake, kIsDeaf | kHasEdits},
    {kWndChatRoom, kIsDeaf | kHasEdits | kHasState},
    {kWndExchange, kIsDeaf | kHasItems | kHasEdits | kHasState},
    {kWndExchangeAccept, kIsDeaf | kHasState},
    {kWndItemStore, kHasItems | kHasState},
    {kWndJoinPartyAccept, kIsDeaf | kHasState},
    {kWndShortCut, kHasItems},
    {kWndChooseWarp, kIsDeaf | kHasState},
    {kWndMerchantItem, kHasItems},
    {kWndMerchantShopMake, kIsDeaf | kHasItems | kHasEdits | kHasState},
    {kWndMerchantMirrorItem, kHasItems},
    {kWndMerchantItemShop, kHasItems | kHasState},
    {kWndMerchantItemPurchase, kIsDeaf | kHasItems | kHasState},
    {kWndMerchantItemMyShop, kIsDeaf | kHasState},
    {kWndSkillNameChange, kHasEdits},
    {kWndNpcEditDialog, kIsDeaf | kHasEdits},
    {kWndJoinGuildAccept, kIsDeaf | kHasState},
    {kWndItemIdentify, kIsDeaf | kHasState},
    {kWndItemComposition, kIsDeaf | kHasState},
    {kWndMakeTargetList, kIsDeaf | kHasState},
    {kWndMakeTargetProcess, kIsDeaf | kHasState},
    {kWndTalkboxTrapInput, kHasEdits},
    {kWndPetInfo, kIsDeaf | kHasEdits},
    {kWndPetEggList, kIsDeaf},
    {kWndMakingArrowList, kIsDeaf | kHasState},
    {kWndSpellList, kIsDeaf},
    {kWndNpcTextEditDialog, kIsDeaf | kHasEdits},
    {kWndGraffiStrbox, kHasEdits},
    {kWndBabyAccept, kIsDeaf | kHasState},
    {kWndItemRepair, kIsDeaf | kHasState},
    {kWndJoinFriendAccept, kIsDeaf | kHasState},
    {kWndBabyAccept2, kIsDeaf | kHasState},
    {kWndWeaponRefine, kIsDeaf | kHasState},
    {kWndHomunInfo, kIsDeaf | kHasEdits},
    {kWndAutoMessage, kHasEdits},
    {kWndStarPlaceAccept, kIsDeaf | kHasState},
    {kWndAuction, kHasEdits},
    {kWndAuctionMsg, kHasEdits},
    {kWndMerInfo, kIsDeaf | kHasEdits},
    {kWndChangeName, kHasEdits},
    {kWndSubChatHisUpper, kHasEdits},
    {145, kHasEdits},
    {kWndEntryQueue, kIsDeaf | kHasState},
    {kWndQuikSlot, kHasItems},
    {kWndItemShop2, kHasItems},
    {kWndItemSell2, kHasItems | kHasState},
    {kWndSeekPartyMB, kHasEdits},
    {kWndSeekPartyList, kHasEdits},
    {kWndMerchantShopMakeBuyingStore, kIsDeaf | kHasItems | kHasEdits | kHasState},
    {kWndMerchantMirrorItemBuyingStore, kHasItems},
    {kWndMerchantItemMyShopBuyingStore, kIsDeaf | kHasState},
    {kWndMerchantItemShopBuyingStore, kIsDeaf | kHasState},
    {kWndMerchantItemPurchaseBuyingStore, kIsDeaf | kHasItems | kHasState},
    {kWndMerchantMirrorItemBuyingStoreSell, kIsDeaf | kHasState},
    {kWndSerachStoreInfo, kHasEdits},
    {191, kHasEdits},
    {kWndNavigation, kIsDeaf | kHasEdits | kHasState},
    {kWndEntryQueueStandBy, kIsDeaf | kHasState},
    {kWndEntryQueueRequest, kIsDeaf | kHasState},
};

}  // namespace

void UIWindowMgr::ResetReplayPolicy() {
  for (auto& flags : m_replayPolicy) {
    flags.fill(0);
    flags[kWorksInReplay] = 1;
  }
  for (const auto& [window, marks] : kMarks) {
    auto& flags = m_replayPolicy[window];
    flags[kWorksInReplay] = !(marks & kIsDeaf);
    flags[kRecordsItems] = (marks & kHasItems) != 0;
    flags[kRecordsEdits] = (marks & kHasEdits) != 0;
    flags[kRecordsState] = (marks & kHasState) != 0;
  }
}

int UIWindowMgr::GetReplayPolicy(int flag, int id) const {
  if (flag == kWorksInReplay && !g_isReplayPlayback) return 1;
  if (flag < 0 || flag >= kReplayPolicies || id < 0 || id >= kWindowIds) return 0;
  return m_replayPolicy[id][flag];
}
