#include <climits>

#include "actors/objects/ground_scope.h"
#include "actors/objects/msg_effect.h"
#include "actors/objects/projectiles.h"
#include "actors/objects/sound_maker.h"
#include "actors/objects/unmade_objects.h"
#include "actors/pc/pc.h"
#include "actors/pc/player.h"
#include "actors/plain_sprite.h"
#include "app/modes/frame_timer.h"
#include "base/clock.h"
#include "data/client_context.h"
#include "effects/qrv_effect.h"
#include "game/game_mode.h"
#include "shown_boxes.h"
#include "world/test_map.h"

namespace {

// A flat map without sprite files, and somebody who stands in its middle.
class WorldObjects : public MapTest {
 protected:
  static constexpr int kOwnerId = 77;

  struct Owner : CGameActor {
    bool OnProcess() override { return true; }
    MsgArg SendMsg(CGameObject*, int message, MsgArg, MsgArg, MsgArg, MsgArg) override {
      heard.push_back(message);
      return 0;
    }
    std::vector<int> heard;
  };

  void SetUp() override {
    MapTest::SetUp();
    WriteMap();
    FreezeClock(m_now);
    g_worldTickCount = 1;
    mode = std::make_unique<CGameMode>();
    mode->m_world = std::make_unique<CWorld>();
    ASSERT_TRUE(mode->m_world->LoadWorld("test.rsw"));
    owner = Add<Owner>();
  }
  void TearDown() override {
    mode->m_world->Clear();
    mode.reset();
    ResumeClock();
    MapTest::TearDown();
  }

  template <class T>
  T* Add() {
    mode->AddWorldObject(std::make_unique<T>());
    return static_cast<T*>(mode->m_world->m_objects.back().get());
  }

  ObjectRef<CMsgEffect> Attach(CMsgEffect* sprite) {
    plain.Dress(*sprite);
    sprite->SendMsg(owner, AM_ATTACH);
    return sprite;
  }
  ObjectRef<CMsgEffect> Attach(int kind) { return Attach(mode->CreateAttachedSprite(kind, owner->m_pos, kOwnerId)); }
  ObjectRef<CMsgEffect> AttachDigit(MsgKind kind) {
    auto* digit = Add<CMsgEffect>();
    digit->SendMsg(nullptr, AM_SET_KIND, kOwnerId, kind);
    digit->SendMsg(nullptr, AM_PLACE, ToMsgArg(&owner->m_pos), 3, -8);
    return Attach(digit);
  }

  // Each takes one frame of 24 ms.
  void Step(int count = 1) {
    while (count-- > 0) {
      FreezeClock(m_now += 24);
      mode->m_world->Process();
    }
  }

  static constexpr int kForEver = 400;
  int GetLifetime(const ObjectRef<CRenderObject> object) {
    int steps = 0;
    for (; object && steps < kForEver; ++steps) Step();
    return steps;
  }

  ShownBoxes boxes;
  PlainSprite plain;
  std::unique_ptr<CGameMode> mode;
  Owner* owner = nullptr;

 private:
  std::uint32_t m_now = 50000000;
};

TEST_F(WorldObjects, MarksHangOverTheirOwnerForTheirTime) {
  struct Case {
    int kind;
    float height;  // after the first step
    int lifetime;
  };
  const Case cases[] = {{kAttachMvp, 20, 16},
                        {kAttachFreeze, 0, kForEver},
                        {kAttachSmoke, 0, 4},
                        {kAttachCurse, 15, kForEver},
                        {kAttachSleep, 20, kForEver},
                        {kAttachGuard, 2, 11},
                        {kAttachBlueMsg, 27.1f, 121},
                        {kAttachShield, 25, kForEver},
                        {kAttachCostume, 17, kForEver},
                        {kAttachCriticalIcon, 5.97f, 71},
                        {15, 20, 16},
                        {-1, 20, 16},
                        {53, 20, 16}};
  owner->m_nameHeight = 7;
  for (const Case& test : cases) {
    const auto mark = Attach(test.kind);
    Step();
    EXPECT_NEAR(-mark->m_pos.y, test.height, 0.01f) << test.kind;
    EXPECT_EQ(std::min(1 + GetLifetime(mark.Get()), kForEver), test.lifetime) << test.kind;
  }
  EXPECT_EQ(std::ranges::count(owner->heard, AM_ATTACHMENT_GONE), 8);
}

TEST_F(WorldObjects, DigitsBounceAwayBehindTheirOwner) {
  owner->m_roty = 100;
  const auto digit = AttachDigit(kMsgDamageDigit);
  g_worldTickCount = 0;
  Step(29);
  EXPECT_EQ(digit->m_zoom, 5) << "frames without a tick";
  g_worldTickCount = 1;
  Step(41);
  EXPECT_EQ(digit->m_curMotion, 3);
  EXPECT_NEAR(digit->m_pos.x, -0.8f * (70.f / 3 + 3), 0.01f);
  EXPECT_EQ(digit->m_pos.z, digit->m_pos.x);
  EXPECT_EQ(digit->m_zoom, 1.2f);
  EXPECT_NEAR(digit->m_argb >> 24, 12, 1);
  EXPECT_EQ(GetLifetime(digit.Get()), 1);
}

TEST_F(WorldObjects, OnlyWhatFloatsOutlivesItsOwner) {
  const auto cart = Attach(kAttachCart), falcon = Attach(kAttachFalcon), total = AttachDigit(kMsgTotalDigit);
  const auto miss = Attach(mode->CreateMsgBubble(owner->m_pos, 0xFF00FF00, kOwnerId));
  const Vec3 prey{50, 0, 0};
  falcon->SendMsg(owner, AM_REQUEST_ATTACK, ToMsgArg(&prey));
  mode->m_world->RemoveGameObject(owner);
  Step(80);
  EXPECT_FALSE(cart || falcon);
  ASSERT_TRUE(miss && total);
  EXPECT_EQ(miss->m_argb, 0x0A00FF00u);
  EXPECT_EQ(GetLifetime(total.Get()), 41);
}

TEST_F(WorldObjects, CartsAndAnimalsKeepTheirDistance) {
  const auto cart = Attach(kAttachCart), falcon = Attach(kAttachFalcon), warg = Attach(kAttachWarg);
  falcon->m_motionSpeed = 0.5f;  // as in a fast replay
  owner->m_pos.z = 0.1f;
  Step();
  EXPECT_EQ(cart->m_pos.z, 5) << "the shaft is slack";
  owner->m_pos.z = -60;
  Step();
  EXPECT_NEAR(cart->m_pos.z, -55, 0.01f);
  EXPECT_EQ(warg->m_curAction, 8);
  Step(200);
  EXPECT_NEAR(falcon->m_pos.z, -57, 0.2f);
  EXPECT_EQ(falcon->m_pos.y, -25);
  EXPECT_NEAR(warg->m_pos.z, -45.1f, 0.01f);
  EXPECT_EQ(warg->m_curAction, 0);
  owner->m_stateId = kStateDead;
  Step();
  EXPECT_EQ(warg->m_curAction, 32);
}

TEST_F(WorldObjects, AnimalsAttackAndComeBack) {
  const auto falcon = Attach(kAttachFalcon), warg = Attach(kAttachWarg);
  Step();
  const Vec3 prey{30, 0, 0};
  for (CMsgEffect* animal : {falcon.Get(), warg.Get()}) animal->SendMsg(owner, AM_REQUEST_ATTACK, ToMsgArg(&prey));
  Step(10);
  EXPECT_LT((falcon->m_pos - prey).Length(), 0.01f);
  EXPECT_NEAR(warg->m_pos.x, 24, 0.01f);
  for (int i = 0; i < 200; ++i) {
    Step();
    ASSERT_TRUE(falcon->m_pos.y < 3 && falcon->m_pos.y > -60) << "it neither digs nor leaves the sky";
  }
  EXPECT_LT(falcon->GetDistanceTo(0, 0), 3.1f);
  EXPECT_LT(warg->GetDistanceTo(0, 0), 15);
}

TEST_F(WorldObjects, ArrowsFlyEightFramesOrLess) {
  for (const auto& [distance, lifetime] : {std::pair{80.f, 12 + 9}, {20.f, 12 + 5}, {0.f, 12}}) {
    CRenderObject* arrow = mode->CreateArrowEffect({}, {distance, 10, 0}, 12);
    Step(11);
    EXPECT_FALSE(arrow->m_isVisible);
    EXPECT_EQ(11 + GetLifetime(arrow), lifetime) << distance;
  }
}

TEST_F(WorldObjects, MonstersAimAtWhereTheirTargetStands) {
  CPlayer& player = *mode->m_world->m_player;
  CClientContext::GetInstance().m_accountId = 1000001;
  const std::size_t before = mode->m_world->m_objects.size();
  mode->ShootArrowEffect({}, 0, 0, 1410);
  ASSERT_EQ(mode->m_world->m_objects.size(), before);

  mode->ShootArrowEffect({}, 1000001, 1, 1550);
  const auto& bullet = dynamic_cast<CArrowEffect&>(*mode->m_world->m_objects.back());
  EXPECT_NE(boxes.Texts().find("peach_tree_bullet.spr"), std::string::npos);
  player.m_pos = {0, 0, 80};
  Step(9);
  EXPECT_EQ(bullet.m_pos, (Vec3{0, -10, 80}));

  CRenderObject* attack = mode->CreateMandraAttack(1000001, 1068, 5);
  plain.Dress(*attack);
  EXPECT_EQ(attack->m_pos, player.m_pos);
  EXPECT_EQ(GetLifetime(attack), 5 + 4 * 2);
}

TEST_F(WorldObjects, CorpsesLaunchersAndScopesEndInTime) {
  CRenderObject* corpse = mode->CreateCorpse({}, "body.spr", "body.act", 32, 0, 0);
  plain.Dress(*corpse);
  Step(100);
  EXPECT_EQ(corpse->m_curMotion, 3);
  EXPECT_EQ(corpse->m_argb >> 24, 155u);
  EXPECT_EQ(GetLifetime(corpse), 155);

  EXPECT_EQ(GetLifetime(mode->SpawnDummyEffectLauncher({}, 35, 0)), 301);
  EXPECT_EQ(mode->SpawnDummyEffectLauncher({}, 326, 333, 135)->m_effectList.front()->m_launchArg.x, 135);
  EXPECT_EQ(GetLifetime(mode->SpawnDummyEffectLauncher({}, -1, 333, 135)), 334) << "a refused effect";

  auto* scope = Add<CGroundScope>();
  scope->SendMsg(nullptr, AM_SET_END_TIME, NowMs() + 240);
  scope->SendMsg(nullptr, AM_SET_CONTENT, 2213);
  EXPECT_EQ(scope->m_size, 20);
  EXPECT_EQ(GetLifetime(scope), 11);
}

TEST_F(WorldObjects, ASoundIsHeardNearItsRectangleWhateverItsSize) {
  struct Case {
    int width, height;
    float distance, aside;
    bool isHeard;
  };
  for (const Case& test : {Case{10, 10, 100, 0, true},
                           {10, 10, 131, 0, false},
                           {10, 10, 0, 0, true},
                           {0, 10, 100, 0, true},
                           {0, 10, 20, 0.1f, true},
                           {0, 10, 0, 131, false},
                           {10, 5, 20, 0.1f, true},
                           {-1, INT_MIN, 100, 0, true}}) {
    RswSound record;
    record.waveFile = "brook.wav";
    record.width = test.width, record.height = test.height;
    record.range = 50, record.cycle = 4;
    record.position = mode->m_world->m_player->m_pos + Vec3{test.distance, 0, test.aside};
    auto* sound = Add<CSoundMaker>();
    sound->SendMsg(nullptr, AM_INIT, ToMsgArg(&record));
    Step();
    EXPECT_EQ(sound->m_lastPlayTick == NowMs(), test.isHeard) << test.width << ' ' << test.distance;
  }
}

TEST_F(WorldObjects, SpareDigitsStandSideBySide) {
  mode->CreateNumEffect({}, 407, 0xFFFFFFFF);
  std::vector<std::pair<int, int>> digits;
  for (const auto& object : mode->m_world->m_objects) {
    if (auto* digit = dynamic_cast<CNumEffect*>(object.get()))
      digits.emplace_back(digit->m_curMotion, digit->m_sprShift);
  }
  EXPECT_EQ(digits, (std::vector<std::pair<int, int>>{{7, 8}, {0, 0}, {4, -8}}));
}

TEST_F(WorldObjects, TheSpareMakerTellsActorsByTheirJobs) {
  std::string kinds;
  for (const int job : {-1, 0, 27, 28, 44, 45, 999, 1000, 1001, 4001, 6001}) {
    const auto actor = NewSpriteActor(job);
    kinds += !actor ? '-' : dynamic_cast<CPc*>(actor.get()) ? 'p' : 'n';
  }
  EXPECT_EQ(kinds, "-pp--nn-npn");
}

}  // namespace
