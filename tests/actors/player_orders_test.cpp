#include "actors/objects/item.h"
#include "actors/objects/skill.h"
#include "actors/pc/player.h"
#include "effects/qrv_effect.h"
#include "game/game_run.h"
#include "sample/texts/item_catalog.h"
#include "world/world.h"

namespace {

class PlayerOrders : public GameRun {
 protected:
  static constexpr int kX = 100, kY = 92;
  static constexpr std::uint32_t kFoe = 0x70;

  void Prepare() override {
    Context().m_job = 1, Context().m_weapon = goods::kPracticeSword, Context().m_dir = 4;
    Context().m_statusIconList = {{86}};
    Context().m_statusRestartCount = 2;
  }
  static CPlayer& Me() { return Mode().GetPlayer(); }
  static void Tell(int message, MsgArg a = 0, MsgArg b = 0, MsgArg c = 0) { Me().SendMsg(nullptr, message, a, b, c); }
  static CGameActor& AddFoe(int x, int speed = 150) {
    ActorInfo info;
    info.gid = kFoe, info.x = x, info.y = kY, info.speed = speed;
    CGameActor& foe = *Mode().m_world->AddActor(std::make_unique<CPc>());
    foe.SendMsg(nullptr, AM_APPEAR, ToMsgArg(&info));
    return foe;
  }
  // The requests about walking, fighting and items, in short: "move 3 0|" is three cells east of his first place.
  std::string Asked() {
    std::string asked;
    for (const Bytes& bytes : Sent()) {
      const Packet packet(bytes);
      const auto tell = [&](const char* what, int a, int b) {
        asked += what + (" " + std::to_string(a)) + " " + std::to_string(b) + "|";
      };
      if (packet.Id() == 0x0953) {
        goal = {packet.U8(2) << 2 | packet.U8(3) >> 6, (packet.U8(3) & 63) << 4 | packet.U8(4) >> 4};
        tell("move", goal.x - kX, goal.y - kY);
      }
      if (packet.Id() == 0x085A) tell("act", packet.U8(6), packet.I32(2));
      if (packet.Id() == 0x0960) tell("turn", packet.U8(4), packet.U16(2));
      if (packet.Id() == 0x089F) tell("take", packet.I32(2), 0);
      if (packet.Id() == 0x0862) tell("skill", packet.U16(4), packet.I32(6));
      if (packet.Id() == 0x0863) tell("ground", packet.U16(4), packet.U16(6) - kX);
    }
    return asked;
  }
  void GrantMove() {
    const Point from = Mode().GetPlayerCellPos();
    const MoveInfo move{Context().GetServerTime(), from.x, from.y, 8, 8, goal.x, goal.y};
    Tell(AM_MOVE, ToMsgArg(&move));
  }

  Point goal;
};

TEST_F(PlayerOrders, HeEntersAsTheContextKnowsHim) {
  EXPECT_EQ(Me().m_gid, kAccountId);
  EXPECT_EQ(Mode().GetPlayerCellPos(), (Point{kX, kY}));
  EXPECT_TRUE(Me().GetLayerSprRes(kLayerHead) && Me().GetLayerSprRes(kLayerWeapon));
  EXPECT_EQ(std::ranges::count(Me().m_effectList, 203, &CQrvEffect::m_effectId), 1) << "of his status";
  EXPECT_EQ(std::ranges::count(sentOnEntering, Bytes{0x1D, 0x02, 0, 0, 0, 0}), 1);
  ASSERT_TRUE(Me().m_selfEffect);
  for (int press = 0; press < 9 && Me().HasEffect(164); ++press) Windows().ToggleInterface();
  Step(2);
  EXPECT_FALSE(Me().m_selfEffect);
  Windows().ToggleInterface();
  EXPECT_TRUE(Me().m_selfEffect);
}

TEST_F(PlayerOrders, AsksForOneWalkASecondUntilTheServerAnswers) {
  Tell(AM_MOVE_ORDER, kX + 1, kY);
  Skip(1000);
  Tell(AM_MOVE_ORDER, kX + 2, kY);
  Skip(1);
  Tell(AM_MOVE_ORDER, kX + 3, kY);
  EXPECT_EQ(Asked(), "move 1 0|move 3 0|");
  EXPECT_EQ(Me().m_stateId, kStateStand);
  GrantMove();
  Tell(AM_MOVE_ORDER, kX + 4, kY);
  EXPECT_EQ(Asked(), "move 4 0|");

  const MoveInfo lost{Context().GetServerTime(), 900, 900, 8, 8, kX - 2, kY};
  Tell(AM_MOVE, ToMsgArg(&lost));
  Wait(500);
  EXPECT_EQ(Mode().GetPlayerCellPos(), (Point{kX - 2, kY})) << "from where he stands";
}

TEST_F(PlayerOrders, AClickWhileHeSitsWaitsUntilHeRises) {
  AddFoe(kX + 1);
  Tell(AM_TOGGLE_SIT);
  Me().SetState(kStateSit);
  Tell(AM_MOVE_ORDER, kX + 2, kY);
  Tell(AM_ORDER_ATTACK, kFoe, 1);
  Step(2);
  Tell(AM_TOGGLE_SIT);
  EXPECT_EQ(Asked(), "act 2 0|act 3 0|");
  Tell(AM_STAND);
  EXPECT_EQ(Asked(), "move 2 0|");
}

TEST_F(PlayerOrders, TheHeadTurnsBeforeTheBody) {
  const struct {
    int dx, dy;
    const char* asked;
  } turns[] = {{0, -3, "turn 4 0|"}, {3, -3, "turn 4 2|"}, {3, -3, "turn 5 0|"},
               {0, -3, "turn 5 1|"}, {-3, 0, "turn 3 1|"}, {3, 3, "turn 7 0|"}};
  for (const auto& turn : turns) {
    Tell(AM_TURN_TO_CELL, kX + turn.dx, kY + turn.dy);
    EXPECT_EQ(Asked(), turn.asked);
    Step();
    EXPECT_EQ(Me().m_curMotion, Me().m_headDir);
  }
}

TEST_F(PlayerOrders, ChasesHisTargetAndAsksForTheAttackOnce) {
  CGameActor& foe = AddFoe(kX + 5, 201);
  Tell(AM_ORDER_ATTACK, kFoe, 1);
  EXPECT_EQ(Me().m_proceedType, kProceedAttackSlow);
  foe.m_speed = 200;
  Tell(AM_ORDER_ATTACK, kFoe, 1);
  EXPECT_EQ(Me().m_proceedType, kProceedAttack);
  Step(3);
  EXPECT_EQ(Asked(), "move 4 0|");
  GrantMove();
  Wait(3000);
  EXPECT_EQ(Asked(), "act 7 112|");

  Tell(AM_ORDER_ATTACK, kFoe, CPlayer::kSingleAttack);
  Step();
  EXPECT_EQ(Asked(), "act 0 112|");
  EXPECT_EQ(Me().m_proceedType, kProceedNone);

  Tell(AM_ORDER_ATTACK, kFoe, 1);
  Mode().m_world->RemoveActor(kFoe);
  Step();
  EXPECT_EQ(Me().m_proceedType, kProceedNone);
}

TEST_F(PlayerOrders, LeavesASongOnlyForANewOrder) {
  constexpr int kSinging = 16;
  AddFoe(kX + 5);
  Tell(AM_ORDER_ATTACK, kFoe, 0);
  Mode().m_actionMode = Mode().m_continuousAttack = 1;  // with Ctrl
  Me().SetState(kSinging);
  Wait(1000);
  EXPECT_EQ(Asked(), "");
  EXPECT_EQ(Mode().m_actionMode, 0) << "nothing marks the foe any more";
  Tell(AM_ORDER_ATTACK, kFoe, 1);
  Step();
  EXPECT_EQ(Asked(), "move 4 0|");
}

TEST_F(PlayerOrders, WalksToAnItemAndAsksForItOnce) {
  auto item = std::make_unique<CItem>();
  item->m_objectId = 9, item->m_pos = Mode().GetWorldPos(kX + 4, kY);
  Mode().m_world->AddItem(std::move(item));
  Tell(AM_ORDER_PICKUP, 9);
  Step(2);
  EXPECT_EQ(Asked(), "move 3 0|");
  GrantMove();
  Wait(1000);
  EXPECT_EQ(Asked(), "turn 6 0|take 9 0|");
  Tell(AM_ORDER_PICKUP, 9);
  Step(2);
  EXPECT_EQ(Asked(), "turn 6 0|");
}

TEST_F(PlayerOrders, ANewOrderAsksAgainForAWalkThatWasNeverGranted) {
  AddFoe(kX + 5);
  auto item = std::make_unique<CItem>();
  item->m_objectId = 9, item->m_pos = Mode().GetWorldPos(kX - 4, kY);
  Mode().m_world->AddItem(std::move(item));
  const std::pair<std::function<void()>, const char*> orders[] = {
      {[] { Tell(AM_ORDER_PICKUP, 9); }, "move -3 0|"}, {[] { Tell(AM_ORDER_ATTACK, kFoe, 1); }, "move 4 0|"}};
  for (const auto& [order, asked] : orders) {
    for (int click = 0; click < 2; ++click) {
      Skip(1100);
      order();
      Step(3);
      EXPECT_EQ(Asked(), asked);
    }
  }
}

TEST_F(PlayerOrders, UsesASkillWhenItsTargetIsInRange) {
  constexpr int kSkill = 5;
  SKILL_INFO skill;
  skill.m_isValid = 1, skill.m_skillId = kSkill, skill.m_level = 1, skill.m_attackRange = 2;
  Context().AddOrUpdateSkill(skill, false);
  AddFoe(kX + 6);
  Tell(AM_SET_SKILL_LEVEL, 1);
  Tell(AM_ORDER_SKILL, kFoe, kSkill);
  Step(2);
  EXPECT_TRUE(Asked().starts_with("move"));
  GrantMove();
  Wait(1500);
  EXPECT_EQ(Asked(), "skill 5 112|");

  Tell(AM_ORDER_GROUND_SKILL, kSkill, kX - 3, kY);
  Step(2);
  EXPECT_TRUE(Asked().starts_with("move"));
  GrantMove();
  Wait(1500);
  EXPECT_EQ(Asked(), "ground 5 -3|");

  Me().m_effectState = 2;
  Tell(AM_ORDER_SKILL, kAccountId, kSkill);
  EXPECT_EQ(Me().m_proceedType, kProceedNone) << "not from his hiding";
}

TEST_F(PlayerOrders, KeepsAskingToBreakAUnitButNotInEveryTick) {
  CSkill& wall = *Mode().m_world->AddSkill(std::make_unique<CSkill>(8));
  wall.m_job = 141, wall.m_pos = Mode().GetWorldPos(kX + 3, kY);
  const SKILL_INFO none;
  Tell(AM_ORDER_ITEM_SKILL, 8, ToMsgArg(&none));
  Wait(300);
  EXPECT_EQ(Asked(), "act 0 8|act 0 8|");
  AddFoe(kX + 1);
  Tell(AM_ORDER_ATTACK, kFoe, CPlayer::kSingleAttack);
  Step();
  EXPECT_EQ(Asked(), "act 0 112|") << "a click on somebody else counts at once";
  Tell(AM_ORDER_ITEM_SKILL, 8, ToMsgArg(&none));
  Mode().m_world->RemoveSkill(8);
  Step();
  EXPECT_EQ(Me().m_proceedType, kProceedNone);
}

}  // namespace
