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

TEST_F(Newcomer, FleesToWhereTheServerSeesHim) {
  WalkTo({100, 82});
  zone::Zone& zone = *server->zone;
  zone::Actor& foe = zone.Add(zone::Actor::kMonster, cast::kMossback, std::string(places::kVillage), {100, 78});
  foe.info.speed = 0;
  places::Cell goal{104, 86}, next{97, 80};
  enum Trouble { kNone, kSecondBlow, kSlowFrame, kFirmStand };
  for (const int clickAfter : {30, 200, 350, 380, 400, 420, 500, 650, 900}) {
    for (const Trouble trouble : {kNone, kSecondBlow, kSlowFrame, kFirmStand}) {
      Me().info.hp = 30;
      if (trouble == kFirmStand) zone::StartStatus(Me(), zone::kFirm, 2000);
      zone::Strike(zone, foe, Me(), 5, 700);
      if (trouble == kSecondBlow) Wait(150), zone::Strike(zone, foe, Me(), 5, 700);
      for (int i = 0; trouble == kSlowFrame && i < 10; ++i) Skip(60), server->Step();
      Wait(clickAfter);
      Click(CellOnScreen(goal.x, goal.y));
      Wait(2500);
      EXPECT_EQ(Mode().GetPlayerCellPos(), (Point{Me().cell.x, Me().cell.y})) << clickAfter << " " << trouble;
      std::swap(goal, next);
    }
  }
}

TEST_F(Newcomer, StaysOrSitsAsTheServerSeesHim) {
  WalkTo({100, 82});
  Click(CellOnScreen(104, 86));
  Wait(400);
  Mode().SendMsg(MM_REQ_MOVE, Me().cell.x, Me().cell.y);  // he passes it when the server hears of it
  Wait(1500);
  EXPECT_EQ(Mode().GetPlayerCellPos(), (Point{Me().cell.x, Me().cell.y}));

  zone::Zone& zone = *server->zone;
  zone::Actor& foe = zone.Add(zone::Actor::kMonster, cast::kMossback, std::string(places::kVillage), {100, 81});
  Wait(100);
  for (int sitsAfter = 340; sitsAfter <= 400; sitsAfter += 6) {
    zone::Strike(zone, foe, Me(), 1, 700);
    Wait(sitsAfter);
    Mode().GetPlayer().SendMsg(nullptr, AM_TOGGLE_SIT);
    Wait(700);
    const bool isSeated = Mode().GetPlayer().m_stateId == kStateSit;
    EXPECT_EQ(Me().stance == zone::Actor::kSitting, isSeated) << sitsAfter;
    if (isSeated) Mode().GetPlayer().SendMsg(nullptr, AM_TOGGLE_SIT);
    Wait(200);
  }
}

TEST_F(Newcomer, SeesBlowsLandWhenTheyHarm) {
  zone::Zone& zone = *server->zone;
  const auto add = [&](zone::Actor::Kind kind, int job) -> zone::Actor& {
    zone::Actor& actor = zone.Add(kind, job, std::string(places::kVillage), {Me().cell.x + 2, Me().cell.y});
    actor.info.hp = actor.info.maxHp = 10000;
    actor.nextThought += 60000;
    EXPECT_TRUE(StepUntil([&] { return Mode().m_world->FindActorById(actor.id); }));
    return actor;
  };
  const auto compare = [&](const zone::Actor& victim, const CGameActor& shown, const std::string& what) {
    ASSERT_FALSE(victim.blows.empty()) << what;
    ASSERT_TRUE(StepUntil([&] { return !shown.m_delayedMsgs.empty(); }, 20)) << what;
    const auto late = static_cast<int>(shown.m_delayedMsgs.back().dueTime - victim.blows.back().landing);
    EXPECT_TRUE(late >= 0 && late <= 2 * kFrameMs) << what << " " << late;
    Wait(1500);
  };
  for (const int job : {cast::kMossback, cast::kThistlebee, cast::kSnapweed, cast::kHootling}) {
    zone::Strike(zone, add(zone::Actor::kMonster, job), Me(), 1, 700);
    compare(Me(), Mode().GetPlayer(), "monster " + std::to_string(job));
  }
  zone::Actor& prey = add(zone::Actor::kMonster, cast::kPuffcap);
  prey.isSnared = true;  // too far away to strike back
  const CGameActor& shownPrey = *Mode().m_world->FindActorById(prey.id);
  for (const auto& [kind, job] : {std::pair{zone::Actor::kHomunculus, 6001}, {zone::Actor::kMercenary, 6037}}) {
    zone::Strike(zone, add(kind, job), prey, 1, 600);
    compare(prey, shownPrey, "companion " + std::to_string(job));
  }
  for (const int weapon : {goods::kFruitKnife, goods::kHuntersBow}) {
    Give({weapon});
    Me().info.weapon = weapon;
    zone.SendAround(Me(), PacketBuilder(0x01D7).U32(Me().id).U8(2).U32(weapon));
    Wait(100);
    zone::Strike(zone, Me(), prey, 1, zone::GetPowers(Me()).motion);
    compare(prey, shownPrey, "weapon " + std::to_string(weapon));
    for (const int skill : {skills::kMightyBlow, skills::kTwinArrows, skills::kFlameArrow}) {
      Me().own.skills[skill] = 3;
      Me().info.sp = 40;
      zone::SendSkills(Me());
      Wait(100);
      Mode().SendMsg(MM_USE_ON_ACTOR, skill, prey.id, 3);
      EXPECT_TRUE(StepUntil([&] { return !prey.blows.empty(); })) << skill;
      compare(prey, shownPrey, "skill " + std::to_string(skill) + " with " + std::to_string(weapon));
    }
  }
}

// With what every newcomer has, and by her words alone.
TEST_F(Newcomer, BringsTheGardenerHerPineCones) {
  WalkTo({98, 98});
  TalkTo(cast::kGardener);
  Choose("I'll do it.");
  Look("advice");
  ReadOn();
  ReadOn();
  for (const places::Cell corner : {places::Cell{94, 90}, {100, 70}, {100, 40}}) WalkTo(corner);
  GoThrough(places::kSouthGate);

  for (int turn = 0; turn < 400 && Carried(goods::kPineCone) < 5; ++turn) {
    ASSERT_FALSE(Mode().m_playerDead) << turn;
    if (Context().m_hp < 45) Press(kKeyF1);
    const auto& items = Mode().m_world->m_items;
    const auto cone = std::ranges::find(items, int{goods::kPineCone}, &CItem::m_itemId);
    const CGameActor* prey = FindJob(cast::kAcornling);
    if (cone != items.end()) {
      if (GetDistance(GetCell(**cone)) > 4) {
        StepTowards(GetCell(**cone));
      } else {
        ClickOn(**cone, 2);
      }
    } else if (!prey) {
      StepTowards({60, 78});
    } else if (GetDistance(GetCell(*prey)) > 4) {
      StepTowards(GetCell(*prey));
    } else {
      platform::HoldKey(kKeyCtrl, true);
      ClickOn(*prey);
      platform::HoldKey(kKeyCtrl, false);
    }
    Pass(1100);
  }
  Look("hunted");
  EXPECT_GE(Carried(goods::kPineCone), 5);
  WalkTo({60, 95});
  GoThrough(places::kMeadowNorthGate);
  for (const places::Cell corner : {places::Cell{100, 40}, {100, 70}, {94, 90}, {98, 98}}) WalkTo(corner);
  TalkTo(cast::kGardener);
  ReadOn();
  EXPECT_EQ(Carried(goods::kBerryJuice), 3 + 3);
}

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
  for (int i = 0; i < 8; ++i) MoveMouse(At(Window(kWndItemShop), 100, 75)), Wheel(-1);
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
  if (!IsOpen(kWndItem)) PressWith(kKeyAlt, 'E');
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

  PressWith(kKeyAlt, 'S');
  const Point bandage = At(Window(kWndNewSkillList), 156, 46);
  Click(bandage);
  Push(kWndNewSkillList, kBtnFirstRaise);
  Push(kWndNewSkillList, UINewSkillListWnd::kBtnApply);
  EXPECT_EQ(Context().GetSkillBySkillId(skills::kBandage).m_level, 2);
  const int sp = Context().m_sp;
  DoubleClick(bandage);
  Await(
      "the bandage", [=] { return Context().m_sp < sp; }, 20);
  Look("bandaged");
  PressWith(kKeyAlt, 'S');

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
