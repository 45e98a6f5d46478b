// The newcomer's way through the village.
#include <string>
#include <vector>

#include "actors/objects/item.h"
#include "actors/pc/player.h"
#include "platform/window/window.h"
#include "sample/texts/skill_catalog.h"
#include "village/village_run.h"
#include "windows/hud/new_skill_list_wnd.h"

namespace {

class Newcomer : public VillageRun {
 protected:
  void PressWithAlt(int key) {
    platform::HoldKey(kKeyAlt, true);
    Press(key);
    platform::HoldKey(kKeyAlt, false);
    Step();
  }

  void FightUntil(int job, const std::function<bool()>& isEnough) {
    for (int clicks = 0; clicks < 150 && !isEnough(); ++clicks) {
      if (const CGameActor* prey = FindJob(job)) {
        if (GetDistance(GetCell(*prey)) > 4) {
          StepTowards(GetCell(*prey));
        } else {
          ClickOn(*prey);
        }
      }
      Pass(1100);
    }
    Await("the fight's end", isEnough, 1);
  }

  void GoThrough(const places::Portal& gate) {
    WalkTo(gate.at);
    Await(gate.toMap, [&] { return IsOn(gate.toMap) && !Mode().m_world->m_actors.empty(); });
    Pass(1000);
    EXPECT_EQ(GetDistance(gate.arrival), 0);
  }
};

TEST_F(Newcomer, ShopsStoresAndHasAWeaponMade) {
  constexpr int kBtnSell = 179, kBtnBuy = 180;
  const int money = Context().m_money;
  WalkTo({92, 106});
  TalkTo(cast::kShopkeeper);
  Push(kWndChooseSellBuy, kBtnBuy);
  DragItem(kWndItemShop, goods::kHoneyWater, kWndItemPurchase, "2");
  Look("shop");
  Push(kWndItemPurchase, kBtnOk);
  EXPECT_EQ(Carried(goods::kHoneyWater), 2);
  EXPECT_EQ(Context().m_money, money - 2 * goods::Find(goods::kHoneyWater)->price);
  TalkTo(cast::kShopkeeper);
  Push(kWndChooseSellBuy, kBtnSell);
  DragItem(kWndItemShop, goods::kApple, kWndItemSell, "4");
  Push(kWndItemSell, kBtnOk);
  EXPECT_EQ(Carried(goods::kApple), 6);

  WalkTo({100, 108});
  WalkTo({110, 106});
  TalkTo(cast::kSmith);
  Look("smith");
  Choose("Buy or sell");
  ReadOn();
  Push(kWndChooseSellBuy, kBtnBuy);
  for (int i = 0; i < 8; ++i) MoveMouse(At(kWndItemShop, 100, 75)), Wheel(-1);
  DragItem(kWndItemShop, goods::kIron, kWndItemPurchase, "4");
  Push(kWndItemPurchase, kBtnOk);
  TalkTo(cast::kSmith);
  Choose("Make something");
  ReadOn();
  DoubleClick(ItemAt(kWndMakeTargetList, goods::kHatchet));
  Look("making");
  Push(kWndMakeTargetProcess, kBtnOk);
  EXPECT_EQ(Carried(goods::kHatchet), 1);
  Look("made");

  WalkTo({107, 100});
  TalkTo(cast::kStorekeeper);
  Choose("Storage");
  ReadOn();
  AwaitWindow(kWndItemStore);
  if (!IsOpen(kWndItem)) PressWithAlt('E');
  ShowTab(0);
  DragItem(kWndItem, goods::kApple, kWndItemStore, "5");
  Look("storage");
  EXPECT_EQ(Carried(goods::kApple), 1);
  EXPECT_EQ(CountIn(Context().m_storeItemList, goods::kApple), 5);
  Push(kWndItemStore, kBtnClose);
  ShowTab(1);
  DoubleClick(ItemAt(kWndItem, goods::kHatchet));
  Settle();
  Look("armed");
  EXPECT_EQ(Me().info.weapon, goods::kHatchet);
  EXPECT_EQ(boxes, std::vector<std::string>());
}

TEST_F(Newcomer, HuntsGrowsFallsAndIsRewarded) {
  WalkTo({100, 112});
  TalkTo(cast::kInnkeeper);
  Choose("Do you need help?");
  Choose("I'll do it.");
  ReadOn();
  ASSERT_EQ(Context().m_questList.size(), 1u);
  Look("hunt taken");

  for (const places::Cell corner : {places::Cell{108, 108}, {113, 100}, {113, 90}, {101, 82}}) WalkTo(corner);
  FightUntil(cast::kMossback, [this] { return HasHeard("Mossback 3 / 3"); });
  Look("hunted");
  EXPECT_GT(Context().m_baseLevel, 1);

  ASSERT_FALSE(Mode().m_world->m_items.empty());
  const int loot = Mode().m_world->m_items.back()->m_itemId, carried = Carried(loot);
  WalkTo(GetCell(*Mode().m_world->m_items.back()), 3);
  Pass(1500);
  ClickOn(*Mode().m_world->m_items.back(), 2);
  Pass(2000);
  EXPECT_EQ(Carried(loot), carried + 1);

  PressWithAlt('S');
  const Point bandage = At(kWndNewSkillList, 156, 46);
  Click(bandage);
  Push(kWndNewSkillList, kBtnFirstRaise);
  Push(kWndNewSkillList, UINewSkillListWnd::kBtnApply);
  EXPECT_EQ(Context().GetSkillBySkillId(skills::kBandage).m_level, 2);
  const int sp = Context().m_sp;
  DoubleClick(bandage);
  Await(
      "the bandage", [=] { return Context().m_sp < sp; }, 20);
  Look("bandaged");
  PressWithAlt('S');

  WalkTo({110, 89});
  GoThrough(places::kEastGate);
  EXPECT_TRUE(Me().isOnSecondPort);
  WalkTo({56, 62}, 4);
  FightUntil(cast::kHootling, [] { return Mode().m_playerDead != 0; });
  AwaitWindow(kWndEscOption);
  Look("fallen");
  constexpr int kSavePoint = 328;
  answerBox = [] { return kBtnYes; };
  Push(kWndEscOption, kSavePoint);
  Await("the village", [] { return IsOn(places::kVillage) && FindJob(cast::kShowman); });
  Pass(1000);
  EXPECT_FALSE(Mode().m_playerDead);
  EXPECT_GT(Context().m_hp, 0);

  WalkTo({100, 112});
  TalkTo(cast::kInnkeeper);
  Choose("Do you need help?");
  Look("reward");
  ReadOn();
  EXPECT_EQ(Context().m_questList.size(), 0u);
  EXPECT_EQ(Carried(goods::kStrawHat), 2);
  EXPECT_EQ(boxes.size(), 1u) << "only the question after the fall";
}

}  // namespace
