#pragma once

#include <array>

class PlayerSettings;

// Which window a layout record belongs to. Some windows have one for each of their forms.
enum WndInfoId : int {
  kBasicInfoInfo,
  kItemInfo,
  kQuestInfo,
  kQuestDisplayInfo,
  kStatusInfo,
  kEquipInfo,
  kOptionInfo,
  kShortenItemInfo,
  kShortcutInfo,
  kSayDialogInfo,
  kChooseInfo,
  kChatRoomInfo,
  kItemStoreInfo,
  kItemStoreSubInfo,  // seven of them
  kItemStoreFindInfo = kItemStoreSubInfo + 7,
  kBookingListInfo,
  kBookingMbInfo,
  kBookingInfo,
  kBookingMbCheckInfo,
  kItemShopInfo,
  kItemSellInfo,
  kItemPurchaseInfo,
  kMessengerGroupInfo,
  kExchangeAcceptInfo,
  kSkillListInfo,
  kHomunSkillListInfo,
  kMerSkillListInfo,
  kMerchantItemInfo,
  kMerchantMirrorItemInfo,
  kBuyingStoreMirrorItemInfo,
  kBuyingStoreMirrorSellListInfo,
  kMerchantShopMakeInfo,
  kBuyingStoreMakeInfo,
  kMerchantItemShopInfo,
  kBuyingStoreItemShopInfo,
  kMerchantItemMyShopInfo,
  kBuyingStoreItemMyShopInfo,
  kMerchantItemPurchaseInfo,
  kBuyingStoreItemSellInfo,
  kItemCollectionInfo,
  kCombinedCardItemCollectionInfo,
  kItemParamChangeDisplayInfo,
  kPartySettingInfo,
  kDetailLevelInfo,
  kGuildInfo,
  kWhisperInfo,
  kFriendOptionInfo,
  kItemCompositionInfo,
  kItemIdentifyInfo,
  kEmotionInfo,
  kEmotionListInfo,
  kPetInfoInfo,
  kHomunInfoInfo,
  kMerInfoInfo,
  kSubChatUpperInfo,
  kSubChatLowerInfo,
  kQuickSlotInfo,
  kEntryQueueInfo,
  kGuildHelperInfo,
  kWndInfos,
  kNoWndInfo = -1,
};

// Where a window stood and what was chosen in it. Windows get theirs by UM_SETINFO and write it back when they go.
struct WndInfo {
  WndInfoId id = kNoWndInfo;
  int x = 0, y = 0, w = 0, h = 0;
  int orgHeight = 0;  // unfolded
  int show = 0;       // open again next time
  int curTab = 0, curRadio[3] = {}, radio = 0, questDisplay = 0, subWnd = 0, findWnd = 0;

  void SetDefault();
  bool IsValid() const;  // it fits this screen, and the window can have that size
  void Load(const PlayerSettings& settings);
  void Save(PlayerSettings& settings) const;
};

struct WndInfoList : std::array<WndInfo, kWndInfos> {
  WndInfoList() {
    for (int id = 0; id < kWndInfos; ++id) (*this)[id].id = static_cast<WndInfoId>(id);
  }
};
