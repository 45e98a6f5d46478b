#include "actors/actor/actor_stage.h"
#include "data/jobs/job_rules.h"
#include "world/actor_pick.h"
#include "world/view.h"

namespace {

class ActorStates : public ActorStage {
 protected:
  static MoveInfo East(int cells, int startedAgo = 0) {
    return {Context().GetServerTime() - startedAgo, kCellX, kCellY, 8, 8, kCellX + cells, kCellY};
  }
};

}  // namespace

TEST_F(ActorStates, WalksOnTheServersClock) {
  BareActor& actor = Add(7);
  const Vec3 start = actor.m_pos, end = Mode().GetWorldPos(kCellX + 4, kCellY);
  Step();
  actor.Tell(AM_MOVE, East(4));
  ASSERT_EQ(actor.m_stateId, kStateWalk);
  EXPECT_EQ(actor.m_baseAction, 8);
  Step(19);
  EXPECT_NEAR(actor.m_pos.x, start.x + 5 * 304 / 150.f, 0.2f);
  EXPECT_EQ(actor.m_pos.z, start.z);
  EXPECT_NEAR(actor.m_roty, 90, 0.01f);
  EXPECT_EQ(actor.m_curMotion, 3) << "ten units of way";

  ActorMoveInfo nowhere;
  static_cast<MoveInfo&>(nowhere) = East(5000);
  nowhere.job = kMonsterJob, nowhere.speed = 150;
  actor.Tell(AM_MOVE_TO, nowhere);
  EXPECT_EQ(actor.m_stateId, kStateWalk) << "he keeps his old way";
  Skip(5000);
  Step();
  EXPECT_EQ(actor.m_pos, end);
  EXPECT_EQ(actor.m_stateId, kStateStand);

  actor.Tell(AM_MOVE, East(4, 10000));
  EXPECT_EQ(actor.m_path.GetDuration(), 4 * 115u) << "a walk that is over is caught up with";
  actor.Tell(AM_MOVE, East(5000));
  EXPECT_EQ(actor.m_stateId, kStateStand);
}

TEST_F(ActorStates, ComesIntoSightIsStoppedAndFades) {
  BareActor& actor = Add(7);
  ActorMoveInfo walker;
  static_cast<MoveInfo&>(walker) = East(4);
  walker.gid = 8, walker.job = 7, walker.effectState = 1 << 5, walker.speed = 150, walker.subX = 12;
  walker.head = 3, walker.headPalette = 7;
  actor.SendMsg(nullptr, AM_APPEAR_MOVING, ToMsgArg(&walker));
  EXPECT_EQ(walker.job, 13) << "the sender learns of the mount";
  EXPECT_EQ(World().FindActorById(8), &actor);
  EXPECT_EQ(actor.m_clevel, CGameActor::kPetLevel);
  EXPECT_EQ(actor.m_pos.x, Mode().GetWorldPos(kCellX, kCellY).x + 1.25f);

  actor.m_roty = 10;
  actor.SendMsg(nullptr, AM_STOP_AT, kCellX - 2, kCellY);
  Step(2);
  EXPECT_EQ(actor.m_pos, Mode().GetWorldPos(kCellX - 2, kCellY));
  EXPECT_EQ(actor.m_stateId, kStateStand);
  EXPECT_EQ(actor.m_roty, 10) << "he has slid";

  const ObjectRef<CGameActor> seen(&actor);
  actor.SendMsg(nullptr, AM_VANISH);
  EXPECT_EQ(World().FindActorById(8), nullptr);
  Step(20);
  EXPECT_EQ(actor.m_argb >> 24, (510u - 320) / 2);
  Step(12);
  EXPECT_FALSE(seen);
}

TEST_F(ActorStates, JobsFollowOptionsAndOverrides) {
  BareActor& actor = Add(7);
  const int cases[][3] = {{13, 1 << 5, 13},
                          {13, 0, 7},
                          {1002, 1 << 12, 22},
                          {1, 1 << 16, 26},
                          {1, 1 << 18, 27},
                          {1, 3 << 15, 1},
                          {4054, 1 << 19 | 1 << 23, 4080},
                          {4060, 1 << 26, 4095}};
  for (const auto [job, option, shown] : cases) {
    actor.m_effectState = option;
    actor.SetJob(job);
    EXPECT_EQ(actor.shownJob, shown) << job;
  }
  actor.m_effectState = 1 << 12;
  actor.SetJob(kMonsterJob);
  EXPECT_FALSE(CClientContext::IsMonsterActor(&actor));

  actor.SetJobOverride(1100, 2);
  actor.SetJobOverride(1200, 1);
  EXPECT_EQ(actor.GetJobOverride(), 1100);
  actor.SetJobOverride(-1, 2);
  EXPECT_EQ(actor.GetJobOverride(), 1200);
  actor.SetState(kStateAttack);
  EXPECT_EQ(actor.m_baseAction, 16);
  Mode().GetPlayer().SetJobOverride(1002, 0);
  EXPECT_EQ(Context().m_jobOverride[0], 1002) << "the player's last over the next map";
}

TEST_F(ActorStates, TurnAndArePickedByTheirKind) {
  struct Case {
    int job, baseAction, direction, priority, turnedPriority, kind = 0, level = 0;
  };
  const Case cases[] = {{0, 8, 1, 100, 400},       {0, 80, 0, 100, 400},     {100, 0, 1, 200, 100},
                        {100, 8, 0, 200, 100},     {1002, 0, 0, 400, 200},   {1002, 0, 0, 50, 50, 3, 100},
                        {6001, 0, 0, 200, 200, 4}, {6020, 8, 1, 200, 200, 4}};
  BareActor& actor = Add(7, 0, kCellX + 4, kCellY);
  for (const Case& each : cases) {
    actor.SetJob(each.job);
    actor.m_baseAction = each.baseAction, actor.m_clevel = each.level;
    EXPECT_EQ(actor.Get8Dir(-Mode().m_view->m_longitude - 40), each.direction) << each.job;
    for (const int isTurned : {0, 1}) {
      g_isPickShiftHeld = isTurned;
      g_actorPickRoot.Clear();
      actor.Render(Mode().m_view->m_viewMatrix);
      const PickEntry* entry = g_actorPickRoot.FindAt(actor.m_screenX + 20.f, actor.m_screenY - 5.f);
      ASSERT_TRUE(entry) << "wider than his picture";
      EXPECT_EQ(static_cast<int>(entry->z0), isTurned ? each.turnedPriority : each.priority) << each.job;
      EXPECT_EQ(entry->kind, each.kind) << each.job;
    }
  }
}

TEST_F(ActorStates, SomeEndByThemselvesAndSomeAreRefused) {
  BareActor& actor = Add(7, 0);
  const int cases[][3] = {{2, 80, 0},  {5, 24, 0},  {7, 0, 0}, {9, 88, 0},
                          {11, 32, 0}, {12, 40, 0}, {8, 0, 8}, {99, 0, 99}};
  for (const auto [state, action, after] : cases) {
    actor.SetState(kStateStand);
    actor.SetState(state);
    EXPECT_EQ(actor.m_baseAction, action) << state;
    Step(35);
    EXPECT_EQ(actor.m_stateId, state);
    Step(2);
    EXPECT_EQ(actor.m_stateId, after) << state;
  }

  actor.SetState(kStateSit);
  actor.SetState(kStateSkill);
  actor.SendMsg(nullptr, AM_SHOW_SLEEP);
  EXPECT_EQ(actor.m_stateId, kStateSleep);
  actor.SendMsg(nullptr, AM_HIDE_SLEEP);
  EXPECT_EQ(actor.m_stateId, kStateSit);
  Context().m_homunPendingCommand = 1;
  actor.SetState(-1);
  EXPECT_EQ(Context().m_homunPendingCommand, 0);

  actor.SendMsg(nullptr, AM_SHOW_CAST_GAUGE, 100);
  actor.SetState(kStateCast);
  Step(6);
  EXPECT_EQ(actor.m_stateId, kStateCast);
  EXPECT_EQ(actor.m_curMotion, 0);
  Step();
  EXPECT_EQ(actor.m_stateId, kStateStand);
  EXPECT_FALSE(actor.m_castGage);

  actor.SetState(kStateDead);
  Wait(2000);
  actor.SetState(kStateAttack);
  EXPECT_EQ(actor.m_stateId, kStateDead) << "a character stays lying";
  actor.SendMsg(nullptr, AM_RESURRECT);
  EXPECT_EQ(actor.m_stateId, kStateStand);
  EXPECT_FALSE(actor.m_isLieOnGround);
}

TEST_F(ActorStates, WhoseCastIsBrokenOffStandsAtOnce) {
  BareActor& actor = Add(5);
  for (const int state : {kStateAim, kStateOnGuard, kStateCast, kFirstStatePose}) {
    actor.SetState(state);
    actor.SendMsg(nullptr, AM_SHOW_CAST_GAUGE, 2000);
    Wait(100);
    ASSERT_EQ(actor.m_stateId, state);
    Receive(ServerPacket(0x01B9).U32(2, 5));
    EXPECT_EQ(actor.m_stateId, kStateStand) << state;
    EXPECT_FALSE(actor.m_castGage || actor.m_isMotionFreezed);
  }
}

TEST_F(ActorStates, PosesShowTheirFrames) {
  struct Case {
    int state, job, stepTicks;
    std::string frames;
    std::vector<int> effects{};
  };
  const Case cases[] = {{16, 0, 10, "96:1 96:2 96:3 96:2 96:1 96:2 "},
                        {17, 0, 10, "96:1 96:2 96:3 96:1 96:2 96:3 "},
                        {19, 0, 10, "40:0 40:0 40:0 40:1 40:1 40:1 ", {445, 411}},
                        {20, 0, 10, "24:1 24:1 24:1 24:1 8:5 8:5 "},
                        {22, 0, 10, "96:2 96:2 96:2 96:2 96:2 96:2 ", {449}},
                        {26, 0, 4, "40:2 40:3 40:4 40:4 40:4 40:4 "},
                        {26, 4049, 4, "88:4 88:5 88:6 88:7 88:2 88:2 "},
                        {31, 0, 5, "80:3 80:5 80:7 80:8 80:2 80:2 "},
                        {36, 0, 6, "96:2 96:3 96:4 96:5 96:5 96:5 "}};
  for (const Case& each : cases) {
    BareActor& actor = Add(7, each.job);
    actor.SetState(each.state);
    EXPECT_EQ(Effects(actor), each.effects);
    std::string frames;
    for (int step = 0; step < 6; ++step) {
      for (int tick = 0; tick < each.stepTicks; ++tick) actor.OnProcess();
      frames += std::to_string(actor.m_baseAction) + ":" + std::to_string(actor.m_curMotion) + " ";
    }
    EXPECT_EQ(frames, each.frames) << each.state;
    actor.SetState(kStatePushed);
    EXPECT_EQ(actor.m_stateId, each.state) << "no blow breaks a pose";
    World().RemoveActor(7);
  }
}

TEST_F(ActorStates, EveryMercenaryIsMoreThanHisBody) {
  struct Mercenary : BareActor {
    void Render(const Matrix& view) override { RenderMercenary(view, m_job); }
  };
  CGameActor& actor = *World().AddActor(std::make_unique<Mercenary>());
  actor.StandOnCell(kCellX + 4, kCellY, 4);
  actor.SetSpriteFiles(SpriteFiles::Load("인간족\\몸통\\여\\활용병"));
  const auto getTop = [&](int job) {
    actor.m_job = job;
    g_actorPickRoot.Clear();
    actor.Render(Mode().m_view->m_viewMatrix);
    const PickEntry* entry = g_actorPickRoot.FindAt(static_cast<float>(actor.m_screenX), actor.m_screenY - 10.f);
    return entry ? entry->y0 : 1e6f;
  };
  Step();
  const float shoulders = getTop(6047);
  ASSERT_LT(shoulders, actor.m_screenY);
  for (int job = 6017; job <= 6046; ++job) EXPECT_LT(getTop(job), shoulders - 5) << job;
  EXPECT_EQ(boxes, std::vector<std::string>{}) << "the sample has all their parts";
}

TEST(RidingJobs, LeadBackToTheJobOnFoot) {
  int riders = 0;
  for (int job = 4114; job <= 4214; ++job) {
    if (GetJobOfRider(job) == job) continue;
    ++riders;
    EXPECT_EQ(CClientContext::GetRidingJob(GetJobOfRider(job)), job);
  }
  EXPECT_EQ(riders, 97);
  EXPECT_EQ(GetJobOfRider(4120), 4078);
  EXPECT_EQ(GetJobOfRider(4202), 4054);
}
