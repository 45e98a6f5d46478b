#include <algorithm>
#include <utility>
#include <vector>

#include "data/party_booking_list.h"
#include "game/game_run.h"
#include "sample/texts/item_catalog.h"
#include "ui/buttons/button.h"
#include "ui/buttons/check_box.h"
#include "ui/controls/static_text.h"
#include "ui/controls/tab_control.h"
#include "ui/text/text_viewer.h"
#include "windows/window_desk.h"

namespace {

struct UnopenedWindows : WindowDesk {
  void TakeQuest(int id, int isActive, const char* monster) {
    PlayerQuest quest;
    quest.id = id, quest.isActive = isActive, quest.huntCount = 1;
    quest.hunts[0].monsterName = monster;
    context.SetQuestState(quest);
    context.RefreshQuestWnds();
  }
};

using AllWindows = GameRun;

TEST_F(AllWindows, EveryIdWithAClassMakesAWindow) {
  constexpr std::pair<int, int> kWithoutClass[] = {
      {54, 54},   {67, 67},   {71, 71},   {83, 83},   {89, 89},   {92, 92},   {96, 98},   {102, 102}, {108, 108},
      {115, 115}, {123, 124}, {136, 136}, {141, 142}, {144, 145}, {154, 154}, {158, 158}, {162, 162}, {165, 167},
      {171, 172}, {180, 180}, {183, 185}, {188, 195}, {197, 197}, {207, 211}, {221, 231}, {233, 233}};
  std::vector<int> refused;
  for (int id = 0; id <= kWndMerchantItemPurchaseMSG; ++id) {
    const bool hasClass =
        std::ranges::none_of(kWithoutClass, [=](const auto& range) { return id >= range.first && id <= range.second; });
    const bool wasOpen = IsOpen(id), isMade = wasOpen || Windows().MakeWindow(id);
    if (isMade != hasClass) refused.push_back(id);
    if (!wasOpen) Windows().DeleteWindow(id);
  }
  // The first stands for another window; the others need a companion, a notice or a reserved dungeon.
  EXPECT_EQ(refused,
            (std::vector<int>{kWndMessenger, kWndPetInfo, kWndNotice, kWndHomunInfo, kWndMerInfo, kWndMemorialDun}));
}

TEST_F(UnopenedWindows, EachDoesItsJobAndCloses) {
  Open(kWndNotifyQuest);
  Open(kWndQuest);
  EXPECT_FALSE(IsOpen(kWndNotifyQuest));
  Click(Find<UIBitmapButton>(kWndQuest, 1));
  EXPECT_FALSE(IsOpen(kWndQuestDetail));
  TakeQuest(1001, 1, "Owlet");
  TakeQuest(1002, 0, "Mossback");
  EXPECT_EQ(Find<UIListBox>(kWndQuest).GetCount(), 1);
  Look("older_quests");
  const UITabControl& tabs = Find<UITabControl>(kWndQuest);
  Click(tabs, tabs.m_w - 10, 8);
  Push(kWndQuest, kBtnClose);
  windows.RemoveAllWindows();  // it stores its tab as it goes
  Open(kWndQuest);
  DoubleClick(Find<UIListBox>(kWndQuest), 20, 8);
  EXPECT_EQ(Find<UIStaticText>(kWndQuestDetail).GetText(), "Mossback");
  windows.DeleteWindow(kWndQuestDetail);
  Push(kWndQuest, kBtnClose);
  EXPECT_EQ(windows.GetWndInfo(kQuestInfo).show, 0);

  Open(kWndJobList);
  for (int job = 0; job < 7; ++job) Click(Find<UICheckBox>(kWndJobList, job), 4, 6);
  EXPECT_TRUE(Find<UICheckBox>(kWndJobList, 5).m_state);
  EXPECT_FALSE(Find<UICheckBox>(kWndJobList, 6).m_state);
  Open(kWndPartyBookingHelp).Move(10, 10);
  Open(kWndNavigationHelp).Move(325, 10);
  for (const int id : {kWndJobList, kWndPartyBookingHelp, kWndNavigationHelp}) EXPECT_FALSE(windows.MakeWindow(id));
  Open(kWndMakeTargetResult).Move(10, 220);
  windows.Tell(kWndMakeTargetResult, UM_SETRESULT, 0, goods::kPracticeSword);
  Open(kWndAuctionMsg).Move(10, 350);
  windows.Tell(kWndAuctionMsg, UM_ADDTEXT, ToMsgArg("Somebody has bid more."));
  EXPECT_EQ(Find<UITextViewer>(kWndAuctionMsg).GetCount(), 1);
  Open(kWndSubChatMini);
  Look("unopened");

  Push(kWndJobList, kBtnOk);
  EXPECT_EQ(CPartyBookingList::GetInstance().m_hasResult, 0);
  for (const int id : {kWndPartyBookingHelp, kWndNavigationHelp, kWndMakeTargetResult, kWndAuctionMsg}) {
    Push(id, kBtnClose);
    EXPECT_FALSE(IsOpen(id)) << id;
  }
  DoubleClick(Window(kWndSubChatMini), 2, 2);
  EXPECT_FALSE(IsOpen(kWndSubChatMini));
  EXPECT_TRUE(IsOpen(kWndSubChatHisLower) && Window(kWndSubChatHisLower).IsShow());
}

}  // namespace
