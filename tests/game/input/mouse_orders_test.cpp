#include "actors/npc/mercenary_ai.h"
#include "actors/objects/item.h"
#include "data/guild_info.h"
#include "game/input/controls.h"
#include "game/input/targets.h"
#include "game/mouse_play.h"
#include "platform/files.h"
#include "ui/signs/name_balloon_text.h"
#include "world/actor_pick.h"
#include "world/view.h"

namespace {

// The player notes his orders and carries none out. Cells count from his own.
class MouseOrders : public MousePlay {
 public:
  static constexpr int kBolt = 19, kHeal = 28;

  std::string Orders() { return std::exchange(orders, {}); }
  static void Aim(AimMode mode, int skillId) {
    Mode().m_targetMode = mode, Mode().m_targetSkillId = skillId, Mode().m_targetSkillLevel = 3;
  }

  std::string orders;

 protected:
  void SetUp() override {
    MousePlay::SetUp();
    CWorld& world = *Mode().m_world;
    world.RemoveGameObject(world.m_player);
    world.AddObject(std::make_unique<Listener>(orders));
    Step(2);
    Sent();
  }

 private:
  struct Listener : CPlayer {
    explicit Listener(std::string& into) : orders(into) {}
    MsgArg SendMsg(CGameObject* sender, int message, MsgArg a, MsgArg b, MsgArg c, MsgArg d) override {
      const auto note = [&](const char* what, MsgArg first, MsgArg second) {
        orders += what + (" " + std::to_string(first)) + " " + std::to_string(second) + "|";
        return 0;
      };
      if (message == AM_MOVE_ORDER) return note("walk", a - kX, b - kY);
      if (message == AM_TURN_TO_CELL) return note("turn", a - kX, b - kY);
      if (message == AM_ORDER_ATTACK) return note("attack", a, b);
      if (message == AM_ORDER_SKILL) return note("skill", a, b);
      if (message == AM_ORDER_GROUND_SKILL) return note("ground", b - kX, c - kY);
      if (message == AM_ORDER_PICKUP) return note("take", a, 0);
      if (message == AM_ORDER_ITEM_SKILL) return note("unit", a, FromMsgArg<SKILL_INFO>(b)->m_skillId);
      if (message == AM_SET_SKILL_LEVEL) return note("level", a, 0);
      return CPlayer::SendMsg(sender, message, a, b, c, d);
    }
    std::string& orders;
  };
};

TEST_F(MouseOrders, ClicksOnTheGroundWalkAtTheirPace) {
  ClickAt(Cell(3, 0));
  Wait(130);
  Click(Cell(4, 0));
  EXPECT_EQ(Orders(), "walk 3 0|");
  Wait(260);
  Click(Cell(-3, -1));
  EXPECT_EQ(Orders(), "walk -3 -1|");
  EXPECT_EQ(Point(g_cellMarks.cursorX, g_cellMarks.cursorY), Point(kX - 3, kY - 1));
  EXPECT_FALSE(g_cellMarks.isCursorHidden);

  PointAt(Cell(2, -2));
  HoldButtons(true);
  Wait(1300);
  EXPECT_EQ(Orders(), "walk 2 -2|walk 2 -2|walk 2 -2|");
  Mode().GetPlayer().m_proceedType = 7;  // busy with something
  Wait(1300);
  HoldButtons(false);
  EXPECT_EQ(Orders(), "");

  for (const auto& [key, expected] : {std::pair(kKeyShift, "turn 3 0|"), std::pair(kKeyCtrl, "")}) {
    const HeldKey held(key);
    ClickAt(Cell(3, 0));
    EXPECT_EQ(Orders(), expected);
  }
  for (int* obstacle : {&Mode().m_npcInteraction, &Mode().m_playerDead}) {
    *obstacle = 1;
    ClickAt(Cell(3, 0));
    *obstacle = 0;
    EXPECT_EQ(Orders(), "");
  }
  PointAt(Cell(3, 0));
  Mode().BeginSkillDrag(kDragSkillList, kHeal, "", 1, 0);
  HoldButtons(true);
  HoldButtons(false);
  EXPECT_EQ(Orders(), "");
  PointAt(Cell(3, 0));
  HoldButtons(false, true);
  HoldButtons(true, true);
  HoldButtons(false);
  EXPECT_EQ(Orders(), "");

  Aim(kAimCell, kBolt);
  PointAt(Cell(3, 0));
  EXPECT_EQ(Mode().m_cursorAction, kCursorAimAtNothing);
  Click(Cell(3, 0));
  EXPECT_EQ(Orders(), "ground 3 0|level 3 0|");
  EXPECT_EQ(Mode().m_targetMode, 0);
}

TEST_F(MouseOrders, AClickIntoAWallGoesAsNearAsItCan) {
  const auto build = [](int fromX, int toX) {
    for (int x = fromX; x <= toX; ++x) {
      for (int y = -1; y <= 1; ++y) Mode().m_world->SetCellType(1, kX + x, kY + y);
    }
  };
  build(3, 6);
  ClickAt(Cell(5, 0));
  EXPECT_EQ(Orders(), "walk 2 0|");
  EXPECT_TRUE(g_cellMarks.isCursorHidden);
  Mode().m_actorMarks[9] = {kX + 2, kY};
  ClickAt(Cell(5, 0));
  EXPECT_EQ(Orders(), "walk 2 1|");
  build(0, 2);
  ClickAt(Cell(5, 0));
  EXPECT_EQ(Orders(), "");

  // Beyond the map's edge.
  Mode().GetPlayer().m_pos = Mode().m_view->m_at = Mode().GetWorldPos(kX, 0);
  Wait(2000);
  ClickAt({500, 760});
  EXPECT_EQ(Orders(), "");
}

TEST_F(MouseOrders, CursorAndClickAgreeOnWhoIsAttacked) {
  enum Who : std::uint32_t { kSelf = kAccountId, kMonster = 11, kGuardian, kStranger, kFellow, kPartner };
  const CGameActor* actors[] = {&Mode().GetPlayer(),
                                &Spawn(kMonster, kBeast, 4, 0),
                                &Spawn(kGuardian, kBeast, 4, -3, 7),
                                &Spawn(kStranger, kNovice, -4, 0),
                                &Spawn(kFellow, kNovice, -4, -4, 7),
                                &Spawn(kPartner, kNovice, -7, 0)};
  CGuildInfo::GetInstance().m_guildId = 7;
  FriendInfo partner;
  partner.m_accountId = kPartner;
  Context().m_partyList.push_back(partner);
  int nothing = 0, *flags = Mode().m_world->m_mapFlags;
  int *none = &nothing, *guildWar = &flags[CWorld::kPvpMap], *arena = &flags[CWorld::kRankingMap];
  const struct {
    Who who;
    int *setting, key;
    AimMode aim;
    int skill, cursor;
    const char* orders;
  } cases[] = {
      {kMonster, none, 0, kAimNothing, 0, kCursorAttack, "attack 11 1|"},
      {kMonster, none, kKeyCtrl, kAimNothing, 0, kCursorAttack, "attack 11 0|"},
      {kMonster, &Context().m_isNoCtrl, 0, kAimNothing, 0, kCursorAttack, "attack 11 0|"},
      {kMonster, guildWar, kKeyCtrl, kAimNothing, 0, kCursorAttack, "attack 11 1|"},
      {kMonster, none, kKeyShift, kAimNothing, 0, kCursorAttack, ""},
      {kMonster, none, kKeyAlt, kAimNothing, 0, kCursorAttack, ""},
      {kMonster, none, 0, kAimOthers, kBolt, kCursorAimAtTarget, "skill 11 19|level 3 0|"},
      {kMonster, none, 0, kAimAnybody, kHeal, kCursorAimAtTarget, ""},
      {kMonster, none, kKeyShift, kAimAnybody, kHeal, kCursorAimAtTarget, "skill 11 28|level 3 0|"},
      {kGuardian, none, 0, kAimNothing, 0, kCursorAttack, "attack 12 1|"},
      {kGuardian, guildWar, 0, kAimNothing, 0, kCursorNormal, ""},
      {kStranger, none, kKeyCtrl, kAimNothing, 0, kCursorNormal, ""},
      {kStranger, none, kKeyShift, kAimNothing, 0, kCursorAttack, "attack 13 1|"},
      {kStranger, &Context().m_isNoShift, 0, kAimNothing, 0, kCursorAttack, "attack 13 1|"},
      {kStranger, none, 0, kAimOthers, kBolt, kCursorAimAtNothing, ""},
      {kStranger, none, 0, kAimAnybody, kHeal, kCursorAimAtTarget, "skill 13 28|level 3 0|"},
      {kStranger, guildWar, 0, kAimNothing, 0, kCursorAttack, "attack 13 1|"},
      {kFellow, guildWar, kKeyCtrl, kAimNothing, 0, kCursorNormal, ""},
      {kFellow, arena, 0, kAimNothing, 0, kCursorAttack, "attack 14 1|"},
      {kPartner, arena, kKeyCtrl, kAimNothing, 0, kCursorNormal, ""},
      {kSelf, none, 0, kAimAnybody, kHeal, kCursorAimAtNothing, "skill 1000101 28|level 3 0|"},
      {kSelf, none, 0, kAimOthers, kHeal, kCursorAimAtNothing, ""},
  };
  for (const auto& test : cases) {
    SCOPED_TRACE(&test - cases);
    const Point at = On(**std::ranges::find(actors, test.who, &CGameActor::m_gid));
    const HeldKey held(test.key);
    *test.setting = 1;
    Aim(test.aim, test.skill);
    PointAt(at);
    EXPECT_EQ(Mode().m_cursorAction, test.cursor);
    Click(at);
    EXPECT_EQ(Orders(), test.orders);
    *test.setting = 0;
    Mode().SendMsg(MM_SET_ACTION_MODE, 0);
    Mode().m_continuousAttack = 0;
  }

  Context().m_maxWeight = 1000;
  for (const auto& [weight, aim, skill, expected] :
       {std::tuple(899, kAimNothing, 0, "attack 11 1|"), std::tuple(900, kAimNothing, 0, ""),
        std::tuple(900, kAimOthers, 10000, "skill 11 10000|level 3 0|")}) {
    Context().m_weight = weight;
    TakeChat();
    Aim(aim, skill);
    ClickAt(On(*actors[1]));
    EXPECT_EQ(Orders(), expected);
    EXPECT_EQ(TakeChat().empty(), *expected != 0);
  }
}

TEST_F(MouseOrders, AnAttackThatGoesOnEndsWithTheNextPress) {
  const CGameActor& monster = Spawn(11, kBeast, 4, 0);
  TellName(11, {"Mossback", "", "", ""});
  {
    const HeldKey ctrl(kKeyCtrl);
    ClickAt(On(monster));
  }
  PointAt(Cell(-3, 0));
  ASSERT_TRUE(Mode().m_targetBalloon);
  EXPECT_EQ(Mode().m_targetBalloon->m_lines.at(0), "Mossback");
  EXPECT_FALSE(Mode().m_hoverBalloon);
  Click(Cell(-3, 0));
  Step();
  EXPECT_EQ(Orders(), "attack 11 0|walk -3 0|");
  EXPECT_EQ(Mode().m_actionMode + Mode().m_continuousAttack, 0);
  EXPECT_FALSE(Mode().m_targetBalloon);
}

TEST_F(MouseOrders, PeopleTalkPortalsAreWalkedIntoItemsAreTakenTrapsAreHit) {
  const CGameActor& villager = Spawn(21, kVillager, 3, 0);
  ClickAt(On(villager));
  EXPECT_EQ(Mode().m_cursorAction, kCursorTalk);
  EXPECT_EQ(Orders(), "turn 3 0|");
  EXPECT_EQ(SentHex(), "0090 1500000001|");
  PointAt(On(villager));
  Mode().GetPlayer().m_stateId = kStateAttack;
  HoldButtons(true);
  HoldButtons(false);
  EXPECT_EQ(SentHex(), "");
  Mode().GetPlayer().m_stateId = kStateStand;

  struct Thing : CGameObject {
    void Render(const Matrix&) override { g_actorPickRoot.Insert(entry); }
    PickEntry entry;
  };
  auto owned = std::make_unique<Thing>();
  PickEntry& entry = owned->entry;
  Mode().m_world->AddObject(std::move(owned));
  const Point at = Cell(-4, 0);
  const auto x = static_cast<float>(at.x), y = static_cast<float>(at.y);
  const struct {
    PickKind kind;
    int code;
    AimMode aim;
    int skill, cursor;
    const char* orders;
  } cases[] = {{kPickActor, kPortal, kAimNothing, 0, kCursorPortal, "walk -4 0|"},
               {kPickItem, CItem::kPickCode, kAimNothing, 0, kCursorPickUp, "take 31 0|"},
               {kPickItem, CItem::kPickCode, kAimOthers, kBolt, kCursorPickUp, ""},
               {kPickSkillUnit, 141, kAimNothing, 0, kCursorAttack, "unit 31 0|"},
               {kPickSkillUnit, 141, kAimOthers, 215, kCursorAttack, ""},
               {kPickSkillUnit, 219, kAimNothing, 0, kCursorNormal, ""},
               {kPickSkillUnit, 219, kAimTrap, 124, kCursorAimAtNothing, "unit 31 124|"},
               {kPickPet, kBeast, kAimNothing, 0, kCursorNormal, "walk -4 0|"},
               {kPickCompanion, 6001, kAimNothing, 0, kCursorNormal, "walk -4 0|"},
               {kPickCompanion, 6001, kAimAnybody, 231, kCursorNormal, "skill 31 231|level 3 0|"}};
  for (const auto& test : cases) {
    SCOPED_TRACE(&test - cases);
    entry = {x - 20, y - 20, 1, x + 20, y + 20, 1, 31, test.code, test.kind};
    Aim(test.aim, test.skill);
    PointAt(at);
    EXPECT_EQ(Mode().m_cursorAction, test.cursor);
    Click(at);
    EXPECT_EQ(Orders(), test.orders);
  }
  Mode().m_world->m_mapFlags[CWorld::kRankingMap] = 1;
  ClickAt(at);
  EXPECT_EQ(Orders(), "attack 31 1|");  // and no walk, which would end it
}

TEST_F(MouseOrders, ThePlayerFollowsUntilHeClicksOrLosesSight) {
  const CGameActor& leader = Spawn(13, kNovice, -4, 0);
  const auto follow = [&] {
    const HeldKey shift(kKeyShift);
    ClickAt(On(leader), true);
  };
  follow();
  Wait(1100);
  EXPECT_EQ(Orders(), "walk -3 0|walk -3 0|");
  ClickAt(Cell(3, 0));
  Orders();
  Wait(1100);
  EXPECT_EQ(Orders(), "");

  follow();
  Mode().m_world->RemoveActor(13);
  Step();
  Skip(9900);
  Step();
  EXPECT_EQ(g_following.targetId, 13u);
  Wait(100);
  EXPECT_EQ(g_following.targetId, 0u);
}

TEST_F(MouseOrders, WhoDiesFollowsNobodyAnyMore) {
  constexpr int kDied = 1;
  const CGameActor& leader = Spawn(13, kNovice, -4, 0);
  {
    const HeldKey shift(kKeyShift);
    ClickAt(On(leader), true);
  }
  Receive(ServerPacket(0x0080).U32(2, kAccountId).U8(6, kDied));
  Receive(ServerPacket(0x0148).U32(2, kAccountId));
  Orders();
  Wait(1100);
  EXPECT_EQ(Orders(), "");
}

TEST_F(MouseOrders, AltLeadsEachCompanionWithItsButton) {
  const Point enemy = On(Spawn(11, kBeast, 4, 0));
  CGameActor& companion = Spawn(41, kNovice, -6, 0);  // as a player's figure he leaves his commands lying
  ASSERT_TRUE(platform::WriteFile("idle.lua", "function AI() end"));
  for (const int kind : {0, 1}) {
    SCOPED_TRACE(kind);
    const bool isRight = kind == 0;
    Context().m_homunKnown = kind == 0, Context().m_merKnown = kind == 1;
    Context().m_homunId = Context().m_merId = 41;
    auto& script = kind == 0 ? companion.m_homunAI : companion.m_mercAI;
    script = std::make_shared<CMercenaryAI>(kind);
    ASSERT_EQ(script->LoadScript("idle.lua"), CMercenaryAI::kLoaded);
    const CompanionCommand &current = companion.m_intArrays[kind], &next = companion.m_intArrays2[kind];
    {
      const HeldKey alt(kKeyAlt);
      ClickAt(enemy, isRight);
      EXPECT_EQ(current, CompanionCommand());
      ClickAt(enemy, isRight);
      EXPECT_EQ(current, (CompanionCommand{3, 0, 0, 0, 0, 11}));
      ClickAt(Cell(-2, -2), isRight);
      EXPECT_EQ(current, (CompanionCommand{1, kX - 2, kY - 2}));
      EXPECT_GT(
          std::ranges::count_if(DrawFrame(), [](std::uint32_t pixel) { return pixel > 0xE00000 && !(pixel & 0xE0E0); }),
          20)
          << "the cell is marked in red";
      const HeldKey shift(kKeyShift);
      ClickAt(enemy, isRight);
      EXPECT_EQ(next, (CompanionCommand{3, 0, 0, 0, 0, 11}));
      EXPECT_EQ(current[0], 1);
    }
    const int skill = kind == 0 ? 8001 : 8201;
    Aim(kAimOthers, skill);
    ClickAt(enemy);
    EXPECT_EQ(current, (CompanionCommand{7, 0, 0, 3, skill, 11}));
    EXPECT_EQ(Orders(), "");
  }
  Aim(kAimCell, 8208);
  ClickAt(Cell(2, -2));
  EXPECT_EQ(companion.m_intArrays[1], (CompanionCommand{8, kX + 2, kY - 2, 3, 8208, 0}));
  EXPECT_EQ(Orders(), "");
}

TEST_F(MouseOrders, WindowsKeepClicksAndTheWheelFromTheWorld) {
  CView& view = *Mode().m_view;
  PointAt(Cell(3, 0));
  view.m_destDistance = 300, view.m_destLatitude = -55;
  Wheel(1);
  EXPECT_FLOAT_EQ(view.m_destDistance, 324.3f);
  for (const auto& [notch, limit] : {std::pair(1, 400.f), std::pair(-1, 230.f)}) {
    for (int i = 0; i < 9; ++i) Wheel(notch);
    EXPECT_EQ(view.m_destDistance, limit);
  }
  Wait(2000);

  // The window opens under a cursor that has found a monster.
  const Point at = On(Spawn(11, kBeast, 4, 0));
  PointAt(at);
  Windows().MakeWindow(kWndSayDialog)->Move(at.x - 40, at.y - 40);
  Click(at);
  EXPECT_EQ(Orders(), "");
  Wheel(1);
  EXPECT_EQ(view.m_destDistance, 230);
  {
    const HeldKey shift(kKeyShift);
    Wheel(-1);
    EXPECT_EQ(view.m_destLatitude, -60);
  }
  const HeldKey ctrl(kKeyCtrl);
  Wheel(1);
  EXPECT_FLOAT_EQ(view.m_destDistance, 254.3f);
}

TEST_F(MousePlay, ClicksBecomeRequests) {
  const CGameActor& monster = Spawn(11, kBeast, 1, 0);
  ClickAt(On(monster));
  Wait(100);
  EXPECT_NE(SentHex().find(" 0B00000007|"), std::string::npos);
  ClickAt(Cell(-3, 0));
  EXPECT_NE(SentHex().find("0953 1845C0|"), std::string::npos);
}

TEST(ShiftTargetSkills, AreAllThere) {
  int count = 0;
  for (int id = 0; id < 9000; ++id) count += IsShiftTargetSkill(id);
  EXPECT_EQ(count, 115);
}

}  // namespace
