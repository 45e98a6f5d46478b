#include "actors/crowd_run.h"
#include "actors/objects/effect_maker.h"
#include "actors/objects/ground_scope.h"
#include "actors/objects/msg_effect.h"
#include "actors/objects/skill.h"
#include "app/site_config.h"
#include "effects/effect_id.h"
#include "res/world_res.h"
#include "ui/signs/gage.h"
#include "world/env_effect.h"
#include "world/path.h"

namespace {

enum Action { kBlow = 0, kSit = 2, kStand = 3, kSkillHit = 6 };
constexpr int kHiding = 1 << 1, kCloaked = 1 << 2, kFalcon = 1 << 4;

// What one message leaves behind for the next. The player stands at (100, 92), another one and a monster beside him.
class Aftermath : public CrowdRun {
 protected:
  static constexpr std::uint32_t kOther = 7, kFoe = 8;

  void SetUp() override {
    CrowdRun::SetUp();
    Bring(kOther, 0, 1, 102, 92);
    Bring(kFoe, 5, 1002, 101, 92);
  }

  static CPlayer& Me() { return Mode().GetPlayer(); }
  static CPc& Other() { return static_cast<CPc&>(*Find(kOther)); }
  static CGameActor& Foe() { return *Find(kFoe); }

  void Act(std::uint32_t source, std::uint32_t target, int action) {
    Receive(ServerPacket(0x08C8).U32(2, source).U32(6, target).U32(14, 400).U32(18, 288).U32(22, 10).U8(29, action));
  }
  void Use(std::uint32_t source, int skill, int level = 1) {
    Receive(ServerPacket(0x011A).U16(2, skill).U16(4, level).U32(6, source).U32(10, source).U8(14, 1));
  }
  void Cast(int skill, int time) {
    Receive(ServerPacket(0x013E).U32(2, kAccountId).U32(6, kAccountId).U16(14, skill).U32(20, time));
  }
  void SetCondition(std::uint32_t id, int body, int health, int option = 0) {
    Receive(ServerPacket(0x0229).U32(2, id).U16(6, body).U16(8, health).U32(10, option));
  }
  void SetStatus(std::uint32_t id, int status, bool isOn, int value = 0) {
    Receive(ServerPacket(0x0983).U16(2, status).U32(4, id).U8(8, isOn).U32(13, 9999).U32(17, value));
  }
  void JumpTo(int x, int y) { Receive(ServerPacket(0x08D2).U32(2, kAccountId).U16(6, x).U16(8, y)); }
  void Walk(int fromX, int toX) {
    Receive(ServerPacket(0x0087).U32(2, Context().GetServerTime()).Span(6, EncodeMoveData({fromX, 92, toX, 92, 8, 8})));
  }

  // The player is free to walk, and to fight.
  bool AsksForWalk() {
    Wait(1200);
    Sent();
    Me().SendMsg(nullptr, AM_MOVE_ORDER, 98, 92);
    return SentHex().starts_with("0953");
  }
  bool AsksForBlow() {
    Wait(1200);
    Sent();
    Me().SendMsg(nullptr, AM_ORDER_ATTACK, kFoe, CPlayer::kSingleAttack);
    Step(2);
    Me().SendMsg(nullptr, AM_ORDER_CANCEL);
    return SentHex().starts_with("085A");
  }
};

}  // namespace

TEST_F(Aftermath, WhoIsSetDownWhereNoWayLeadsStandsThere) {
  constexpr Point kBehind{99, 99};
  CPathInfo way;
  ASSERT_FALSE(CPathPlanner::GetInstance().FindPath(0, 100, 92, 8, 8, kBehind.x, kBehind.y, 150, way));
  for (const int packet : {0x08D2, 0x0088}) {
    JumpTo(100, 92);
    Wait(500);
    Receive(ServerPacket(packet).U32(2, kAccountId).U16(6, kBehind.x).U16(8, kBehind.y));
    Wait(500);
    EXPECT_EQ(CellOf(Me()), std::pair(99, 99));
    EXPECT_EQ(std::pair(Me().m_baseAction, +Me().m_isMotionFreezed), std::pair(0, 0));
  }
}

TEST_F(Aftermath, ABlowLandsHimWhereHeIsGoing) {
  Act(kFoe, kAccountId, kBlow);
  Wait(200);
  JumpTo(92, 88);
  ASSERT_TRUE(StepUntil([] { return Me().m_stateId == kStatePushed; }, 30)) << "in the middle of his leap";
  Wait(1500);
  EXPECT_EQ(CellOf(Me()), std::pair(92, 88));
  EXPECT_EQ(Me().m_stateId, kStateStand);

  const auto push = ServerPacket(0x0115).U16(2, 5).U32(4, kAccountId).U32(8, kFoe).U32(16, 400).U32(20, 288);
  Receive(ServerPacket(push).U16(24, 107).U16(26, 92).U16(28, 10).U16(30, 1).U16(32, 1).U8(34, kSkillHit));
  ASSERT_TRUE(StepUntil([] { return Foe().m_stateId == kStatePushed; }));
  Step(4);
  const DamageInfo second{.targetGid = kFoe, .damage = 10, .attackerGid = kOther};
  Foe().SendMsg(nullptr, AM_DAMAGE, ToMsgArg(&second));
  Wait(1500);
  EXPECT_EQ(CellOf(Foe()), std::pair(107, 92)) << "two blows at once";
}

TEST_F(Aftermath, APushMovesHimWhateverHeDoes) {
  const auto push = [&](int x, int message) {
    const DamageInfo hit{
        .targetGid = kAccountId, .msg = message, .damage = 10, .attackerGid = kFoe, .pushX = x, .pushY = 92};
    Me().SendMsg(nullptr, message, ToMsgArg(&hit));
    Wait(1500);
    return CellOf(Me()).first;
  };
  EXPECT_EQ(push(97, AM_DAMAGE_ENDURE), 97);
  Act(kAccountId, kFoe, kBlow);
  EXPECT_EQ(push(95, AM_DAMAGE), 95) << "he swings";
  Use(kAccountId, 269);
  ASSERT_TRUE(Me().m_isSeqRange);
  EXPECT_EQ(push(93, AM_DAMAGE), 93) << "he poses";
}

TEST_F(Aftermath, WhoWasMovedIsChasedWhereHeIs) {
  const auto getGoal = [&] {
    Wait(1200);
    Me().SendMsg(nullptr, AM_ORDER_ATTACK, kFoe, 1);
    Step(2);
    Me().SendMsg(nullptr, AM_ORDER_CANCEL);
    return std::pair(Me().m_reqMoveX, Me().m_reqMoveY);
  };
  Receive(ServerPacket(0x01FF).U32(2, kFoe).U16(6, 106).U16(8, 92));
  EXPECT_EQ(getGoal(), std::pair(105, 92));
  const DamageInfo push{.targetGid = kFoe, .damage = 10, .attackerGid = kOther, .pushX = 100, .pushY = 97};
  Foe().SendMsg(nullptr, AM_DAMAGE, ToMsgArg(&push));
  EXPECT_EQ(getGoal(), std::pair(100, 96));
}

TEST_F(Aftermath, WhoIsSetDownElsewhereGivesUpHisWalk) {
  Walk(100, 90);
  Wait(500);
  Receive(ServerPacket(0x01FF).U32(2, kAccountId).U16(6, 100).U16(8, 97));
  Wait(2000);
  EXPECT_EQ(CellOf(Me()), std::pair(100, 97));
}

TEST_F(Aftermath, WaitingForABlowEndsWithWhateverComes) {
  Use(kAccountId, 61, 5);
  Wait(100);
  ASSERT_EQ(Me().m_stateId, kStateCast);
  Use(kAccountId, 28);
  Wait(1500);
  EXPECT_EQ(Me().m_stateId, kStateStand);
  Use(kAccountId, 61, 5);
  Act(kFoe, kAccountId, kBlow);
  Wait(2500);
  EXPECT_EQ(Me().m_stateId, kStateStand);
}

TEST_F(Aftermath, WhoFellAsleepOverASkillWakesStanding) {
  Act(kAccountId, 0, kSit);
  Act(kAccountId, 0, kStand);
  Cast(28, 3000);
  ASSERT_EQ(Me().m_stateId, kStateAim);
  SetCondition(kAccountId, 4, 0);
  EXPECT_EQ(Me().m_stateId, kStateSleep);
  SetCondition(kAccountId, 0, 0);
  EXPECT_TRUE(AsksForWalk()) << "the seated only keep a click in mind";

  Act(kAccountId, 0, kSit);
  SetCondition(kAccountId, 4, 0);
  Act(kFoe, kAccountId, kBlow);
  Wait(1500);
  SetCondition(kAccountId, 0, 0);
  EXPECT_TRUE(AsksForWalk()) << "a blow has got him up";

  Act(kAccountId, 0, kSit);
  Act(kFoe, kAccountId, kBlow);
  ASSERT_TRUE(StepUntil([] { return Me().m_stateId == kStatePushed; }));
  SetCondition(kAccountId, 4, 0);
  SetCondition(kAccountId, 0, 0);
  EXPECT_TRUE(AsksForWalk()) << "the blow that got him up made him sleep";

  for (const std::uint32_t id : {kAccountId, kOther}) {
    CGameActor& actor = *Mode().FindActorOrPlayer(id);
    for (const bool endsWithStatus : {false, true}) {
      SetStatus(id, 435, true, 1);
      SetCondition(id, 4, 0);
      endsWithStatus ? SetCondition(id, 0, 0) : SetStatus(id, 435, false);
      EXPECT_EQ(actor.m_stateId, kStateSleep) << "he sleeps in two ways";
      endsWithStatus ? SetStatus(id, 435, false) : SetCondition(id, 0, 0);
      EXPECT_EQ(actor.m_stateId, kStateStand);
    }
  }

  SetStatus(kFoe, 435, true, 1);
  SetStatus(kFoe, 435, false);
  Act(kAccountId, kFoe, kBlow);
  Wait(2500);
  EXPECT_EQ(Foe().m_stateId, kStateStand);
}

TEST_F(Aftermath, AfterASkillThePlayerCanFight) {
  for (const int skill : {28, 61, 152, 397}) {
    Cast(skill, 9000);
    EXPECT_FALSE(AsksForBlow()) << skill;
    Receive(ServerPacket(0x01B9).U32(2, kAccountId));
    EXPECT_TRUE(AsksForBlow()) << skill << " was broken off";
  }
  for (const int skill : {2011, 416, 319}) {  // the last is sung without end
    Use(kAccountId, skill);
    Wait(2000);
    EXPECT_TRUE(AsksForBlow()) << skill;
  }
}

TEST_F(Aftermath, WhoKeepsASkillsPoseCanStillTalkAndSit) {
  constexpr std::uint32_t kVillager = 9;
  const Point talker = ToScreen(Bring(kVillager, kNpcType, 46, 97, 92).m_pos);
  for (const int skill : {416, 319}) {  // the second is sung without end
    Use(kAccountId, skill);
    Wait(4000);
    ASSERT_GE(Me().m_stateId, kFirstStatePose);
    Sent();
    Click({talker.x, talker.y - 10});
    EXPECT_NE(SentHex().find("0090 09000000"), std::string::npos) << skill;
    Me().SendMsg(nullptr, AM_TOGGLE_SIT);
    EXPECT_TRUE(SentHex().starts_with("085A")) << skill;
  }
  Use(kAccountId, 416);
  Receive(ServerPacket(0x01FF).U32(2, kFoe).U16(6, 108).U16(8, 92));
  for (const int order : {1, 2}) {
    Wait(3000);
    Sent();
    Me().SendMsg(nullptr, AM_ORDER_ATTACK, kFoe, 1);
    Step(2);
    EXPECT_NE(SentHex().find("0953"), std::string::npos) << order << ": nothing came of the first walk";
  }
}

TEST_F(Aftermath, ABrokenCastTakesItsMarksAlong) {
  constexpr int kTargetMark = 60;
  const auto cast = ServerPacket(0x013E).U32(2, kOther).U16(10, 104).U16(12, 92).U16(14, 89).U32(20, 9000);
  Receive(ServerPacket(cast).U32(6, kFoe));
  Receive(cast);
  ASSERT_EQ(std::pair(CountEffects(Foe(), kTargetMark), ObjectsOf<CGroundScope>().size()),
            std::pair(1, std::size_t{1}));
  Receive(ServerPacket(0x01B9).U32(2, kOther));
  Step(2);
  EXPECT_EQ(std::pair(CountEffects(Foe(), kTargetMark), ObjectsOf<CGroundScope>().size()),
            std::pair(0, std::size_t{0}));
}

TEST_F(Aftermath, AFightGivesUpTheWalkThatWasPutOff) {
  Act(kAccountId, kFoe, kBlow);
  ASSERT_EQ(Me().m_stateId, kStateAttack);
  Sent();
  Me().SendMsg(nullptr, AM_MOVE_ORDER, 95, 92);
  Me().SendMsg(nullptr, AM_ORDER_ATTACK, kFoe, CPlayer::kSingleAttack);
  Wait(1500);
  const std::string asked = SentHex();
  EXPECT_EQ(std::pair(asked.find("0953"), asked.find("085A") != asked.npos), std::pair(asked.npos, true)) << asked;
}

TEST_F(Aftermath, WhoPlaysDeadCanDie) {
  for (CGameActor* actor : std::initializer_list<CGameActor*>{&Other(), &Me()}) {
    const std::uint32_t id = actor->m_gid;
    SetStatus(id, 29, true);
    Remove(id, 1);
    SetStatus(id, 29, false);
    Step(2);
    EXPECT_EQ(actor->m_stateId, kStateDead);
    Receive(ServerPacket(0x0148).U32(2, id));
    EXPECT_EQ(actor->m_stateId, kStateStand);
  }
}

TEST_F(Aftermath, ThePoseOfASkillIsNotWalkedIn) {
  Receive(ServerPacket(0x01DE).U16(2, 271).U32(4, kAccountId).U32(8, kFoe).U32(24, 10).U16(30, 1).U8(32, kSkillHit));
  Wait(5000);
  Walk(100, 104);
  Wait(100);
  EXPECT_EQ(Me().m_baseAction, 8);
}

TEST_F(Aftermath, EachOrbGoesWithItsStatusAndComesAgain) {
  const auto getOrbs = [](const CGameActor& actor) {
    std::string orbs;
    for (const int orb : {735, 736, 737, 738}) orbs += std::to_string(CountEffects(actor, orb));
    return orbs;
  };
  for (const CGameActor* actor : std::initializer_list<CGameActor*>{&Other(), &Me()}) {
    const std::uint32_t id = actor->m_gid;
    SetStatus(id, 363, true, 1);
    SetStatus(id, 364, true, 2);
    SetStatus(id, 365, true, 2);
    EXPECT_EQ(getOrbs(*actor), "0120");
    SetStatus(id, 365, false);
    SetStatus(id, 363, false);
    EXPECT_EQ(getOrbs(*actor), "0010");
    SetStatus(id, 363, true, 1);
    EXPECT_EQ(getOrbs(*actor), "0110");
    Use(id, 2219);  // takes the second kind's
    SetStatus(id, 364, false);
    EXPECT_EQ(getOrbs(*actor), "0100");
  }
}

TEST_F(Aftermath, HeIsHiddenAsLongAsAnythingHidesHim) {
  const auto isSeen = [] { return Other().m_isVisible && Other().m_isVisibleBody; };
  const auto hasFalcon = [] { return Other().m_attached[CGameActor::kFalcon] != nullptr; };
  for (const int last : {kHiding, kCloaked}) {
    SetCondition(kOther, 0, 0, kHiding | kCloaked | kFalcon);
    SetCondition(kOther, 0, 0, last | kFalcon);
    EXPECT_FALSE(isSeen() || hasFalcon() || Other().m_hasShadow) << last;
    SetCondition(kOther, 0, 0, kFalcon);
    EXPECT_TRUE(isSeen() && hasFalcon() && Other().m_hasShadow);
  }
  Receive(Standing(9, 0, 1).U32(15, kHiding).U16(61, 99));
  EXPECT_FALSE(Find(9)->m_auraKind);
  SetCondition(9, 0, 0);
  EXPECT_TRUE(Find(9)->m_auraKind) << "his level's aura";
}

TEST_F(Aftermath, NothingBetraysWhoHides) {
  constexpr int kRanger = 4056, kInvisible = 1 << 6, kWarg = 1 << 20;
  const auto photograph = [this](int option) {
    SetCondition(9, 0, 0, option);
    Wait(3000);  // after the smoke
    const std::vector<std::uint32_t> frame = DrawFrame();
    std::vector<std::uint32_t> picture;
    for (int y = Find(9)->m_screenY - 110; y < Find(9)->m_screenY + 20; ++y) {
      const auto row = frame.begin() + 1024 * y + Find(9)->m_screenX - 60;
      picture.insert(picture.end(), row, row + 120);
    }
    return picture;
  };
  CPc& ranger = static_cast<CPc&>(Bring(9, 0, kRanger, 104, 95));
  const auto nobody = photograph(kHiding);
  SetCondition(9, 0, 0);
  const ServerPacket belongings[] = {
      ServerPacket(0x01D0).U32(2, 9).U16(6, 5),            // spheres
      ServerPacket(0x08CF).U32(2, 9).U16(6, 5).U16(8, 5),  // orbs
      ServerPacket(0x080E).U32(2, 9).U32(6, 70).U32(10, 100),
      ServerPacket(0x0229).U32(2, 9).U32(10, kWarg),
  };
  for (const ServerPacket& each : belongings) Receive(each);
  const auto seen = photograph(kWarg), hidden = photograph(kWarg | kHiding);
  const auto countTraces = [&](const auto& picture) {
    int traces = 0;
    for (std::size_t i = 0; i < nobody.size(); ++i) traces += picture[i] != nobody[i];
    return traces;
  };
  EXPECT_GT(countTraces(seen), 1000);
  EXPECT_LT(countTraces(hidden), 10);
  SetCondition(9, 0, 0, kWarg);
  Step(2);
  EXPECT_TRUE(ranger.m_attached[CGameActor::kCart]);
  ASSERT_TRUE(ranger.m_hpGauge);
  EXPECT_EQ(ranger.m_hpGauge->m_x, ranger.m_screenX - 30);

  SiteConfig& site = SiteConfig::GetInstance();
  const SiteConfig before = site;
  site.Parse("test_accounts_8 = " + std::to_string(kAccountId));  // these see the invisible
  SetCondition(9, 0, 0, kInvisible);
  site = before;
  Step(2);
  EXPECT_EQ(ranger.m_hpGauge->m_x, ranger.m_screenX - 30);
}

TEST_F(Aftermath, WhoFreezesWithARaisedWeaponStaysStill) {
  constexpr int kFrozen = 2, kRaisesWeapon = 57;
  for (const bool isStatus : {false, true}) {
    Receive(ServerPacket(0x013E).U32(2, kOther).U32(6, kFoe).U16(14, kRaisesWeapon).U32(20, 500));
    isStatus ? SetStatus(kOther, 416, true) : SetCondition(kOther, kFrozen, 0);
    Wait(1000);
    EXPECT_TRUE(Other().m_isMotionFreezed);
    SetCondition(kOther, 0, 0);
  }
}

TEST_F(Aftermath, AnEffectLeavesTheColourOfAnAilment) {
  constexpr int kPoisoned = 1;
  constexpr std::uint32_t kPink = 0xFFFF80FF;
  Receive(ServerPacket(0x0858).U8(4, 5).U32(5, 9).U16(13, kPoisoned).U16(19, 1002).Span(55, EncodeMovePos(104, 92, 0)));
  SetCondition(kAccountId, 0, kPoisoned);
  JumpTo(98, 92);
  Wait(4000);
  EXPECT_EQ(Find(9)->m_argb, kPink) << "he has faded in";
  EXPECT_EQ(Me().m_argb, kPink);
  for (const int cloak : {360, 394}) {
    SetStatus(kAccountId, cloak, true);
    Wait(500);
    EXPECT_EQ(Me().m_argb >> 24, 50u);
    SetStatus(kAccountId, cloak, false);
    Wait(2000);
    EXPECT_EQ(Me().m_argb, kPink) << cloak;
  }
}

TEST_F(Aftermath, OneAilmentLeavesTheOtherItsColour) {
  constexpr int kFrozen = 2, kPoisoned = 1;
  constexpr std::uint32_t kWhite = 0xFFFFFFFF, kBlue = 0xFF0080FF, kGrey = 0xFF404040;
  SetCondition(kOther, kFrozen, kPoisoned);
  SetCondition(kOther, kFrozen, 0);
  EXPECT_EQ(Other().m_argb, kBlue);
  SetCondition(kOther, 0, 0);
  EXPECT_EQ(Other().m_argb, kWhite);

  const auto hold = [&](bool isOn) { Receive(ServerPacket(0x01D1).U32(2, kFoe).U32(6, kOther).U32(10, isOn)); };
  hold(true);
  SetStatus(kOther, 416, true);
  SetCondition(kOther, 0, kPoisoned);
  SetCondition(kOther, 0, 0);
  hold(false);
  EXPECT_EQ(Other().m_argb, kGrey);
  EXPECT_TRUE(Other().m_isMotionFreezed);
  SetStatus(kOther, 416, false);
  EXPECT_EQ(Other().m_argb, kWhite);
  EXPECT_FALSE(Other().m_isMotionFreezed);

  CGameActor& catcher = Bring(9, 0, 15);
  for (const std::uint32_t id : {kOther, catcher.m_gid}) {
    for (const int flags : {0x20, 0}) Receive(ServerPacket(0x028A).U32(2, id).U32(14, flags));
  }
  Step(2);
  EXPECT_EQ(Other().m_argb, kWhite) << "the grip is over in either way";
  EXPECT_FALSE(catcher.m_isSeqRange);
}

TEST_F(Aftermath, AStatusKeepsTheEffectThatAnotherHadToo) {
  for (const int status : {2, 86}) {
    SetStatus(kOther, status, true);
    SetStatus(kOther, 25, true);
    SetStatus(kOther, 25, false);
    EXPECT_EQ(CountEffects(Other(), kEffectAfterImages), 1) << status;
    SetStatus(kOther, status, false);
    EXPECT_EQ(CountEffects(Other(), kEffectAfterImages), 0) << status;
  }

  const std::uint8_t& isDark = CEnvEffectMgr::GetInstance().m_darkening;
  for (const int status : {149, 160}) SetStatus(kAccountId, status, true);
  SetStatus(kAccountId, 149, false);
  EXPECT_TRUE(isDark);
  Context().m_statusIconList.clear();  // another character
  CModeController::GetInstance().ChangeMode(kGameMode, Context().m_mapName + ".rsw");
  Step(2);
  EXPECT_FALSE(isDark);
}

TEST_F(Aftermath, WhoChangesDressesAnew) {
  const auto changeLook = [&](int part, int value) {
    Receive(ServerPacket(0x01D7).U32(2, kOther).U8(6, part).U32(7, value));
  };
  const auto getWeapon = [] { return Other().GetLayerSprName(kLayerWeapon); };
  constexpr int kJob = 0, kWeapon = 2, kSword = 13471, kRides = 613;
  changeLook(kWeapon, kSword);
  const std::string swordsmans = getWeapon();
  ASSERT_FALSE(swordsmans.empty());
  SetStatus(kOther, kRides, true);
  changeLook(kWeapon, 0);
  SetStatus(kOther, kRides, false);
  EXPECT_EQ(getWeapon(), "") << "he laid it down on his mount";

  changeLook(kWeapon, kSword);
  changeLook(kJob, 4001);
  EXPECT_NE(getWeapon(), swordsmans);
  EXPECT_TRUE(Other().GetPalRes());
  changeLook(kJob, 1);
  EXPECT_EQ(getWeapon(), swordsmans);
  EXPECT_FALSE(Other().GetPalRes());
}

TEST_F(Aftermath, APortalShinesWhenEffectsAreSwitchedOnAgain) {
  constexpr int kPortal = 45, kPortalLight = 321;
  Context().m_isEffectOn = 0;
  const CGameActor& portal = Bring(9, kNpcType, kPortal, 104, 90);
  Step(2);
  ASSERT_FALSE(portal.HasEffect(kPortalLight));
  Context().m_isEffectOn = 1;
  Step(2);
  EXPECT_EQ(CountEffects(portal, kPortalLight), 1);
}

TEST_F(Aftermath, SoDoesWhatWasLaidOnTheGround) {
  constexpr int kSafeCell = 126, kShockTrap = 148;
  Context().m_isEffectOn = 0;
  for (const int kind : {kSafeCell, kShockTrap}) {
    Receive(ServerPacket(0x08C7).U32(4, kind).U32(8, 99).U16(12, 103).U16(14, 90).U8(16, kind).U8(18, 1));
  }
  Step(2);
  Context().m_isEffectOn = 1;
  Step(2);
  for (const int kind : {kSafeCell, kShockTrap})
    EXPECT_EQ(World().FindSkillById(kind)->m_effectList.size(), 1u) << kind;
}

TEST_F(Aftermath, TorchesAreLitWhenEffectsAreSwitchedOnAgain) {
  constexpr int kTorch = 690;  // burns as long as the map lasts
  auto made = std::make_unique<CEffectMaker>();
  const RswEffect record{"torch", Me().m_pos, kTorch, 99999, {}};
  made->SendMsg(nullptr, AM_INIT, ToMsgArg(&record));
  const CEffectMaker& torch = *made;
  World().AddObject(std::move(made));
  for (const int isOn : {0, 1}) {
    Context().m_isEffectOn = isOn;
    Step(30);
    EXPECT_EQ(CountEffects(torch, kTorch), isOn);
  }
}

TEST_F(Aftermath, ATrapThatIsHiddenAgainLeavesNothing) {
  const auto lay = [&](bool isVisible) {
    Receive(ServerPacket(0x08C7).U32(4, 77).U32(8, 99).U16(12, 103).U16(14, 90).U8(16, 148).U8(18, isVisible));
  };
  lay(true);
  const CSkill& trap = *World().FindSkillById(77);
  ASSERT_TRUE(trap.m_trapModel && trap.HasEffect(145));
  lay(false);
  EXPECT_FALSE(trap.m_trapModel || trap.HasEffect(145));
}
