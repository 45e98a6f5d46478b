// An evening in the sample world, with nothing but mouse and keys.

#include <algorithm>
#include <string>
#include <vector>

#include "actors/game_actor.h"
#include "actors/objects/item.h"
#include "base/keys.h"
#include "game/notices.h"
#include "sample/figures/cast.h"
#include "sample/server/server.h"
#include "sample/village/places.h"
#include "village/village_run.h"
#include "world/world.h"

namespace {

class PlayThrough : public VillageRun {
 protected:
  static int CountCarried() {
    int count = 0;
    for (const ITEM_INFO& item : Context().m_invenItemList) count += item.m_count;
    return count;
  }
  // What a character has and is, as a replay would keep it.
  static std::vector<Bytes> GetBelongings() {
    return {Context().WriteReplayItems(), Context().WriteReplayParty(), Context().WriteReplayQuests(),
            Context().WriteReplayShortcuts()};
  }

  void ReadTheSignpost() {
    ASSERT_TRUE(FindJob(cast::kSignpost));
    ClickOn(*FindJob(cast::kSignpost), 10);
    ASSERT_TRUE(StepUntil([] { return IsOpen(kWndSayDialog); }, 200));
    Wait(200);
    EXPECT_TRUE(Mode().m_npcInteraction);
    Push(kWndSayDialog, kBtnNext);
    ASSERT_FALSE(IsOpen(kWndSayDialog) || Mode().m_npcInteraction);
  }
  // Not each leaves something.
  void HuntUntilSomethingDrops() {
    for (int clicks = 0; clicks < 40 && Mode().m_world->m_items.empty(); ++clicks) {
      if (const CGameActor* prey = FindJob(cast::kMossback)) ClickOn(*prey, 8);
      StepUntil([] { return !Mode().m_world->m_items.empty(); }, 90);
    }
    ASSERT_FALSE(Mode().m_world->m_items.empty());
    Wait(1500);
    EXPECT_GT(Context().m_baseExp, 0);
  }
  void PickItUp() {
    const int before = CountCarried();
    ClickOn(*Mode().m_world->m_items.front(), 2);
    ASSERT_TRUE(StepUntil([=] { return CountCarried() > before; }, 300));
  }
  void FormAParty() {
    Say("/organize Walkers");
    ASSERT_TRUE(IsOpen(kWndPartySetting));
    Push(kWndPartySetting, kBtnOk);
    ASSERT_TRUE(StepUntil([] { return Context().GetPartyMemberCount() == 1; }, 200));
    Say("%anybody?");
    EXPECT_TRUE(StepUntil([&] { return HasHeard("Robin : anybody?"); }, 200));
    EXPECT_EQ(chat.back().category, kChatParty);
  }
  void ChangeToSecondCharacter() {
    constexpr int kOtherCharacter = 327;
    for (int i = 0; i < 5 && !IsOpen(kWndEscOption); ++i) Press(kKeyEsc);  // it closes other windows first
    Click(Control(kWndEscOption, kOtherCharacter));
    ASSERT_TRUE(StepUntil([] { return IsOpen(kWndSelectChar); }));
    Wait(500);
    Press(kKeyRight);
    Press(kKeyEnter);
    ASSERT_TRUE(StepUntil([] { return IsOpen(kWndMakeChar); }, 200));
    Say("Wren");
    ASSERT_TRUE(StepUntil([] { return IsOpen(kWndSelectChar) && !IsOpen(kWndMakeChar); }, 200));
    Wait(500);
    Press(kKeyEnter);
    ASSERT_TRUE(StepUntil([] { return IsOn(places::kVillage); }));
  }
};

TEST_F(PlayThrough, FromTheVillageToTheMeadowAndBackAsAnother) {
  Wait(1000);
  const std::vector<Bytes> ofNewcomer = GetBelongings();
  const int carriedAtFirst = CountCarried();
  ASSERT_GT(carriedAtFirst, 0);

  ASSERT_NO_FATAL_FAILURE(ReadTheSignpost());
  WalkTo({100, 78});
  ASSERT_LE(GetDistance({100, 78}), 1);
  ASSERT_NO_FATAL_FAILURE(HuntUntilSomethingDrops());
  ASSERT_NO_FATAL_FAILURE(PickItUp());
  Say("good evening");
  EXPECT_TRUE(StepUntil([&] { return HasHeard("Robin : good evening"); }, 200));
  ASSERT_NO_FATAL_FAILURE(FormAParty());

  const int carried = CountCarried();
  WalkTo(places::kSouthGate.at);
  ASSERT_TRUE(StepUntil([] { return IsOn(places::kMeadow) && FindJob(cast::kHunter); }, 200))
      << Mode().GetLocationText();
  EXPECT_EQ(GetDistance(places::kSouthGate.arrival), 0);
  EXPECT_EQ(CountCarried(), carried);
  EXPECT_EQ(Context().GetPartyMemberCount(), 1);

  ASSERT_NO_FATAL_FAILURE(ChangeToSecondCharacter());
  Wait(1000);
  Look("second character");
  EXPECT_EQ(Mode().GetCachedName(Context().m_accountId), "Wren");
  EXPECT_EQ(GetDistance(places::kStart), 0);
  EXPECT_EQ(CountCarried(), carriedAtFirst);
  EXPECT_EQ(Context().m_baseExp, 0);
  EXPECT_EQ(Context().GetPartyMemberCount(), 0);
  EXPECT_FALSE(Context().m_isPartyLeader);
  for (std::size_t i = 0; i < ofNewcomer.size(); ++i) EXPECT_EQ(GetBelongings()[i], ofNewcomer[i]) << i;
  EXPECT_EQ(boxes, std::vector<std::string>());
}

}  // namespace
