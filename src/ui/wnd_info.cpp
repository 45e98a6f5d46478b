#include "ui/wnd_info.h"

#include <algorithm>
#include <climits>
#include <iterator>
#include <string>
#include <string_view>

#include "ui/manager/player_settings.h"
#include "ui/window_mgr.h"

namespace {

constexpr int kAny = INT_MAX, kKept = INT_MIN;

// What a record holds besides its rectangle.
struct Word {
  std::string_view name{};
  int preset = 0;       // kKept: the default leaves it alone
  int highest = kAny;   // 0 to this are valid
  int missing = kKept;  // what it becomes when the player's settings lack it
};

struct Kind {
  WndInfoId id;
  std::string_view key;  // of its settings; none: the record lasts for this run
  struct {
    int x, y, w, h;  // a negative place counts from the right or lower edge
  } preset;
  bool (*isRight)(const WndInfo& info, const Kind& kind);  // place and size
  std::array<Word, 6> words{};
};

// ---- Which places and sizes are right ----

bool Anywhere(const WndInfo& /*info*/, const Kind& /*kind*/) { return true; }

bool Inside(const WndInfo& info, const Kind& /*kind*/) {
  const UIWindowMgr& screen = UIWindowMgr::GetInstance();
  return info.x >= 0 && info.x <= screen.m_screenWidth - info.w && info.y >= 0 &&
         info.y <= screen.m_screenHeight - info.h;
}

template <int kWidth, int kHeight>
bool AtLeast(const WndInfo& info, const Kind& kind) {
  return info.w >= kWidth && info.h >= kHeight && Inside(info, kind);
}

bool OwnSize(const WndInfo& info, const Kind& kind) {
  return info.w == kind.preset.w && info.h == kind.preset.h && Inside(info, kind);
}

template <int... kHeights>
bool OneOf(const WndInfo& info, const Kind& kind) {
  return info.w == kind.preset.w && ((info.h == kHeights) || ...) && Inside(info, kind);
}

// Down to the title bar and back to its height.
template <int... kHeights>
bool Folding(const WndInfo& info, const Kind& kind) {
  return OneOf<17, kHeights...>(info, kind) && ((info.orgHeight == kHeights) || ...);
}

template <int kHeight>
bool UpTo(const WndInfo& info, const Kind& kind) {
  return info.w == kind.preset.w && info.h <= kHeight && Inside(info, kind);
}

// ---- The kinds ----

constexpr Word kShow{"SHOW"}, kKeptShow{"SHOW", kKept};

constexpr Kind kKinds[] = {
    {kBasicInfoInfo, "BASICINFOWNDINFO", {0, 0, 220, 134}, OneOf<55, 134>},
    {kItemInfo,
     "ITEMWNDINFO",
     {0, 120, 280, 120},
     Inside,
     {{{"ORGHEIGHT", 120}, {"CURTAB", 0, 3}, {"CURRADIO1", 3, 3}, {"CURRADIO2", 3, 3}, {"CURRADIO3", 4, 4}, kShow}}},
    {kQuestInfo,
     "QUESTWNDINFO",
     {0, 120, 280, 200},
     Anywhere,
     {{{"ORGHEIGHT", 200}, {"CURTAB"}, kShow, {"QUESTDISPLAY", kKept}}}},
    {kQuestDisplayInfo, "QUESTDISPWNDINFO", {}, Anywhere, {{{"QUESTDISPLAY", 1}}}},
    {kStatusInfo, "STATUSWNDINFO", {185, 300, 280, 120}, Folding<120>, {{{"ORGHEIGHT", 120}, kShow}}},
    {kEquipInfo, "EQUIPWNDINFO", {185, 300, 280, 167}, Folding<167, 187>, {{{"ORGHEIGHT", 167}, kShow}}},
    {kOptionInfo, "OPTIONWNDINFO", {185, 300, 250, 60}, Folding<60>, {{{"ORGHEIGHT", 60}, kShow}}},
    {kShortenItemInfo, "SHORTENITEMWNDINFO", {185, 300, 140, 30}, OwnSize, {{kShow}}},
    {kShortcutInfo, "SHORTCUTWNDINFO", {185, 300, 280, 34}, UpTo<136>, {{kShow}}},
    {kSayDialogInfo, "SAYDIALOGWNDINFO", {200, 100, 280, 180}, OwnSize},
    {kChooseInfo, "CHOOSEWNDINFO", {200, 300, 280, 120}, OwnSize},
    {kChatRoomInfo, "CHATROOMWNDINFO", {500, 180, 280, 120}, AtLeast<280, 120>},
    {kItemStoreInfo, "ITEMSTOREWNDINFO", {360, 200, 280, 330}, AtLeast<280, 120>, {{{"subWnd"}, {"findWnd", kKept}}}},
    {WndInfoId(kItemStoreSubInfo + 0), "ITEMSTOREWNDINFO_0", {210, 50, 140, 145}, AtLeast<140, 145>},
    {WndInfoId(kItemStoreSubInfo + 1), "ITEMSTOREWNDINFO_1", {60, 50, 140, 145}, AtLeast<140, 145>},
    {WndInfoId(kItemStoreSubInfo + 2), "ITEMSTOREWNDINFO_2", {210, 205, 140, 145}, AtLeast<140, 145>},
    {WndInfoId(kItemStoreSubInfo + 3), "ITEMSTOREWNDINFO_3", {60, 205, 140, 145}, AtLeast<140, 145>},
    {WndInfoId(kItemStoreSubInfo + 4), "ITEMSTOREWNDINFO_4", {210, 360, 140, 145}, AtLeast<140, 145>},
    {WndInfoId(kItemStoreSubInfo + 5), "ITEMSTOREWNDINFO_5", {60, 360, 140, 145}, AtLeast<140, 145>},
    {WndInfoId(kItemStoreSubInfo + 6), "ITEMSTOREWNDINFO_6", {360, 360, 140, 145}, AtLeast<140, 145>},
    {kItemStoreFindInfo, "ITEMSTOREFINDWNDINFO", {510, 360, 280, 312}, AtLeast<140, 145>},
    {kBookingListInfo, "BOOKINGLISTWNDINFO", {510, 360, 550, 350}, AtLeast<550, 350>},
    {kBookingMbInfo, "BOOKINGMBWNDINFO", {510, 360, 360, 350}, AtLeast<360, 350>},
    {kBookingInfo, "BOOKINGWNDINFO", {510, 360, 152, 199}, AtLeast<152, 199>},
    {kBookingMbCheckInfo, "BOOKINGMBCHECKWNDINFO", {510, 360, 152, 199}, AtLeast<152, 199>},
    {kItemShopInfo, "ITEMSHOPWNDINFO", {0, 120, 280, 312}, AtLeast<280, 120>},
    {kItemSellInfo, "ITEMSELLWNDINFO", {280, 280, 280, 152}, AtLeast<280, 120>},
    {kItemPurchaseInfo, "ITEMPURCHASEWNDINFO", {280, 280, 280, 152}, AtLeast<280, 120>},
    {kMessengerGroupInfo,
     "MESSENGERGROUPWNDINFO",
     {300, 200, 140, 155},
     AtLeast<140, 155>,
     {{kShow, {"RADIO", 1, 1, 1}}}},
    {kExchangeAcceptInfo, "EXCHANGEACCEPTWNDINFO", {200, 200, 280, 120}, OwnSize},
    {kSkillListInfo, "SKILLLISTWNDINFO", {50, 50, 560, 400}, AtLeast<280, 120>, {{kKeptShow}}},
    {kHomunSkillListInfo, "", {360, 200, 280, 240}, AtLeast<280, 120>},
    {kMerSkillListInfo, "", {360, 200, 280, 240}, AtLeast<280, 120>},
    {kMerchantItemInfo, "MERCHANTITEMWNDINFO", {200, 120, 280, 120}, AtLeast<280, 120>, {{kKeptShow}}},
    {kMerchantMirrorItemInfo, "MERCHANTMIRRORITEMWNDINFO", {0, 120, 280, 120}, AtLeast<280, 120>},
    {kBuyingStoreMirrorItemInfo, "BUYINGSTOREMIRRORITEMWNDINFO", {0, 120, 280, 120}, AtLeast<280, 120>},
    {kBuyingStoreMirrorSellListInfo, "BUYINGSTOREMIRRORSELLLISTWNDINFO", {0, 120, 280, 120}, AtLeast<280, 120>},
    {kMerchantShopMakeInfo, "MERCHANTSHOPMAKEWNDINFO", {0, 240, 280, 220}, OwnSize},
    {kBuyingStoreMakeInfo, "BUYINGSTOREMAKEWNDINFO", {0, 240, 330, 249}, OwnSize},
    {kMerchantItemShopInfo, "MERCHANTITEMSHOPWNDINFO", {0, 120, 280, 312}, AtLeast<280, 120>},
    {kBuyingStoreItemShopInfo, "BUYINGSTOREITEMSHOPWNDINFO", {0, 120, 350, 312}, AtLeast<350, 120>},
    {kMerchantItemMyShopInfo, "MERCHANTITEMMYSHOPWNDINFO", {200, 120, 280, 120}, AtLeast<280, 120>},
    {kBuyingStoreItemMyShopInfo, "BUYINGSTOREITEMMYSHOPWNDINFO", {200, 120, 280, 120}, AtLeast<280, 120>},
    {kMerchantItemPurchaseInfo, "MERCHANTITEMPURCHASEWNDINFO", {280, 280, 280, 152}, AtLeast<280, 120>},
    {kBuyingStoreItemSellInfo, "BUYINGSTOREITEMSELLWNDINFO", {280, 280, 280, 152}, AtLeast<280, 120>},
    {kItemCollectionInfo, "ITEMCOLLECTIONWNDINFO", {280, 126, 280, 120}, OwnSize},
    {kCombinedCardItemCollectionInfo, "COMBINEDCARDITEMCOLLECTIONWNDINFO", {280, 278, 280, 120}, OwnSize},
    {kItemParamChangeDisplayInfo, "ITEMPARAMCHANGEDISPLAYWNDINFO", {280, 246, 280, 34}, OwnSize},
    {kPartySettingInfo, "PARTYSETTINGWNDINFO", {280, 246, 280, 180}, OwnSize},
    {kDetailLevelInfo, "DETAILLEVELWNDINFO", {200, 200, 260, 175}, OwnSize},
    {kGuildInfo, "", {0, 34, 400, 317}, OwnSize, {{{"CURTAB", 0, 6}}}},
    {kWhisperInfo, "WHISPERWNDINFO", {0, 347, 280, 120}, AtLeast<280, 120>},
    {kFriendOptionInfo, "FRIENDOPTIONWNDINFO", {200, 120, 280, 120}, OwnSize},
    {kItemCompositionInfo, "ITEMCOMPOSITIONWNDINFO", {200, 200, 200, 200}, OwnSize},
    {kItemIdentifyInfo, "ITEMIDENTIFYWNDINFO", {200, 200, 200, 200}, OwnSize},
    {kEmotionInfo, "", {200, 150, 375, 280}, AtLeast<1, 1>},
    {kEmotionListInfo, "", {200, 200, 246, 330}, AtLeast<1, 1>},
    {kPetInfoInfo, "", {150, 100, 280, 200}, AtLeast<1, 1>},
    {kHomunInfoInfo, "", {150, 100, 280, 180}, AtLeast<1, 1>},
    {kMerInfoInfo, "", {150, 100, 280, 180}, AtLeast<1, 1>},
    {kSubChatUpperInfo, "SUBCHATWNDST", {0, -119, 300, 95}, AtLeast<1, 1>},
    {kSubChatLowerInfo, "SUBCHATWNDBT", {300, -119, 300, 95}, AtLeast<1, 1>},
    {kQuickSlotInfo, "QUICKSLOTWNDINFO", {-224, 0, 77, 34}, AtLeast<1, 1>},  // beside the minimap
    {kEntryQueueInfo, "BATTLEFIELDWNDINFO", {350, 150, 280, 360}, AtLeast<1, 1>},
    {kGuildHelperInfo, "GUILDHELPERWNDINFO", {230, 0, 200, 150}, AtLeast<1, 1>},
};

constexpr bool IsInOrder() {
  for (int i = 0; i < kWndInfos; ++i) {
    if (kKinds[i].id != i) return false;
  }
  return std::size(kKinds) == kWndInfos;
}
static_assert(IsInOrder());

template <class Info>
auto& GetWord(Info& info, std::string_view name) {
  struct Place {
    std::string_view name;
    int WndInfo::*word;
  };
  constexpr Place kPlaces[] = {{"X", &WndInfo::x},
                               {"Y", &WndInfo::y},
                               {"W", &WndInfo::w},
                               {"H", &WndInfo::h},
                               {"ORGHEIGHT", &WndInfo::orgHeight},
                               {"SHOW", &WndInfo::show},
                               {"CURTAB", &WndInfo::curTab},
                               {"RADIO", &WndInfo::radio},
                               {"QUESTDISPLAY", &WndInfo::questDisplay},
                               {"subWnd", &WndInfo::subWnd},
                               {"findWnd", &WndInfo::findWnd}};
  for (const Place& place : kPlaces) {
    if (place.name == name) return info.*place.word;
  }
  return info.curRadio[name.back() - '1'];
}

template <class Do>
void ForEachWord(const Kind& kind, Do what) {
  constexpr Word kRectangle[] = {{"X"}, {"Y"}, {"W"}, {"H"}};
  if (kind.preset.w != 0) {
    for (const Word& word : kRectangle) what(word);
  }
  for (const Word& word : kind.words) {
    if (!word.name.empty()) what(word);
  }
}

std::string GetSettingName(const Kind& kind, const Word& word) {
  return std::string(kind.key) + '.' + std::string(word.name);
}

}  // namespace

void WndInfo::SetDefault() {
  const Kind& kind = kKinds[id];
  const Size screen{UIWindowMgr::GetInstance().m_screenWidth, UIWindowMgr::GetInstance().m_screenHeight};
  Point at{kind.preset.x, kind.preset.y};
  if (id == kItemCompositionInfo || id == kItemIdentifyInfo) at = PlaceLowDialog(screen, {});
  x = at.x < 0 ? screen.width + at.x : at.x;
  y = at.y < 0 ? screen.height + at.y : at.y;
  w = kind.preset.w;
  h = kind.preset.h;
  for (const Word& word : kind.words) {
    if (!word.name.empty() && word.preset != kKept) GetWord(*this, word.name) = word.preset;
  }
}

bool WndInfo::IsValid() const {
  const Kind& kind = kKinds[id];
  if (!kind.isRight(*this, kind)) return false;
  return std::ranges::all_of(kind.words, [&](const Word& word) {
    if (word.name.empty() || word.highest == kAny) return true;
    const int value = GetWord(*this, word.name);
    return value >= 0 && value <= word.highest;
  });
}

void WndInfo::Load(const PlayerSettings& settings) {
  const Kind& kind = kKinds[id];
  if (kind.key.empty()) return;
  ForEachWord(kind, [&](const Word& word) {
    int& value = GetWord(*this, word.name);
    value = settings.GetNumber(GetSettingName(kind, word)).value_or(word.missing != kKept ? word.missing : value);
  });
}

void WndInfo::Save(PlayerSettings& settings) const {
  const Kind& kind = kKinds[id];
  if (kind.key.empty()) return;
  ForEachWord(kind,
              [&](const Word& word) { settings.SetNumber(GetSettingName(kind, word), GetWord(*this, word.name)); });
}
