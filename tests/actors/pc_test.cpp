#include "actors/pc/pc.h"

#include <algorithm>
#include <climits>

#include "actors/objects/msg_effect.h"
#include "actors/pc/pc_copies.h"
#include "app/client_info.h"
#include "game/game_run.h"
#include "game/server_packet.h"
#include "platform/files.h"
#include "sample/figures/cast.h"
#include "sample/texts/item_catalog.h"
#include "ui/signs/gage.h"
#include "world/view.h"
#include "world/world.h"

namespace {

// Tells what is drawn of him: a digit a layer, R for the robe.
struct WatchedPc : CPc {
  std::optional<SpriteLayer> ProjectLayer(const Standpoint& at, const CSprRes& sprite, const CActLayer& clip,
                                          const LayerPlacement& placement) const override {
    const auto found = std::ranges::find(m_layerSprRes, &sprite, &ResRef<CSprRes>::get) - m_layerSprRes.begin();
    drawn += found == kPcLayers ? 'R' : static_cast<char>('0' + found);
    placements.push_back(placement);
    return CPc::ProjectLayer(at, sprite, clip, placement);
  }
  std::string Draw() {
    drawn.clear(), placements.clear();
    Render(GameRun::Mode().m_view->m_viewMatrix);
    return drawn;
  }

  mutable std::string drawn;
  mutable std::vector<LayerPlacement> placements;
};

class Characters : public GameRun {
 protected:
  static constexpr int kSwordAndShield = goods::kPracticeSword | goods::kWoodenShield << 16;

  static ActorInfo MakeSwordsman() {
    ActorInfo info;
    info.gid = 1000500, info.job = 1, info.sex = 1, info.head = 2, info.speed = 150;
    info.weapon = kSwordAndShield, info.accessory2 = 1;
    info.x = 102, info.y = 92;
    return info;
  }
  static WatchedPc& Add(ActorInfo info) {
    auto owned = std::make_unique<WatchedPc>();
    WatchedPc& pc = *owned;
    Mode().m_world->AddActor(std::move(owned));
    pc.SendMsg(nullptr, AM_APPEAR2, ToMsgArg(&info));
    return pc;
  }
  static std::string GetFile(const CPc& pc, int layer) {
    const std::string name = pc.GetLayerSprName(layer);
    const std::size_t start = name.rfind('\\') + 1;
    return name.substr(start, name.rfind('.') - start);
  }
  static void RunScript(const std::string& source) {
    ASSERT_TRUE(platform::WriteFile("figures.lua", source));
    ASSERT_TRUE(Context().m_luaHost->LoadFile("figures", false, true));
  }
};

TEST_F(Characters, HoldWhatTheirItemsAndJobsAllow) {
  const struct {
    int job, weapon;
    const char *held, *light, *shield;
  } cases[] = {
      {1, kSwordAndShield, "검사_남_긴칼", "검사_남_긴칼_검광", "검사_남_가드"},
      {1, 0, "", "", ""},
      {1, goods::kMallet, "검사_남_떡메", "", ""},
      {4002, goods::kFruitKnife, "검사_남_주머니칼", "검사_남_주머니칼_검광", ""},
      {2, goods::kElmStaff, "마법사_남_지팡이", "", ""},
      {6, goods::kHatchet, "도둑_남_긴칼", "도둑_남_긴칼_검광", ""},  // a thief has no picture with an axe
      {1, goods::kPracticeSword | goods::kHatchet << 16, "검사_남_긴칼", "검사_남_긴칼_검광", ""},
      {1, 65535, "", "", ""},
  };
  for (const auto& row : cases) {
    ActorInfo info = MakeSwordsman();
    info.job = row.job, info.weapon = row.weapon;
    const CPc& pc = Add(info);
    EXPECT_EQ(GetFile(pc, kLayerWeapon), row.held) << row.job << " " << row.weapon;
    EXPECT_EQ(GetFile(pc, kLayerWeaponLight), row.light) << row.job << " " << row.weapon;
    EXPECT_EQ(GetFile(pc, kLayerShield), row.shield) << row.job << " " << row.weapon;
    EXPECT_EQ(pc.m_isPalette, row.job == 4002);
  }
  EXPECT_TRUE(boxes.empty());
}

TEST_F(Characters, KeepTheirArmsThroughAChangeOfJobAndHoldTheirFiles) {
  CPc& pc = Add(MakeSwordsman());
  CSprRes* sword = pc.GetLayerSprRes(kLayerWeapon);
  EXPECT_EQ(sword->GetLockCount(), 1);
  pc.SetJob(5);
  pc.SendMsg(nullptr, AM_CHANGE_JOB);
  EXPECT_EQ(GetFile(pc, kLayerBody), "상인_남");
  EXPECT_EQ(GetFile(pc, kLayerWeapon), "상인_남_긴칼");
  EXPECT_EQ(GetFile(pc, kLayerShield), "상인_남_가드");
  EXPECT_EQ(sword->GetLockCount(), 0);
  pc.SetJob(20);
  EXPECT_EQ(pc.m_sex, 0) << "a job of women";
}

TEST_F(Characters, OperatorsWearTheirCostume) {
  const ActorInfo info = MakeSwordsman();
  GetClientInfo().yellowAccounts = {info.gid};
  const CPc& pc = Add(info);
  CResourceCache& cache = CResourceCache::GetInstance();
  ASSERT_TRUE(pc.GetLayerSprRes(kLayerBody));
  EXPECT_EQ(pc.GetLayerSprRes(kLayerBody), cache.GetRes("인간족\\몸통\\남\\운영자_남.Spr"));
  EXPECT_EQ(pc.GetLayerActRes(kLayerWeapon), cache.GetRes("인간족\\운영자\\운영자_남_검.Act"));
  EXPECT_FALSE(pc.GetLayerSprRes(kLayerWeaponLight));
}

TEST_F(Characters, LayersLieInTheOrderOfTheirDirection) {
  Step(2);
  ActorInfo info = MakeSwordsman();
  info.accessory1 = 2, info.accessory3 = 2, info.robe = 1;
  WatchedPc& pc = Add(info);
  pc.SetAccessory1(3);
  const auto draw = [&](int base, int direction) {
    pc.m_baseAction = base, pc.m_curAction = base + direction, pc.m_curMotion = 0;
    return pc.Draw();
  };
  EXPECT_EQ(draw(0, 0), "0R1432") << "no arms while he stands";
  EXPECT_EQ(draw(32, 1), "0R143257");
  EXPECT_EQ(draw(32, 4), "70R14325") << "the shield is behind him";
  EXPECT_TRUE(std::ranges::is_sorted(pc.placements, std::less_equal(), &LayerPlacement::order)) << "later is nearer";
  EXPECT_EQ(draw(64, 0), "01432") << "no robe on the dead";

  RunScript("calls = 0 function DrawOnTop() calls = calls + 1 return false end");
  EXPECT_EQ(draw(8, 0), "R01432");
  EXPECT_EQ(draw(8, 0), "R01432");
  EXPECT_EQ(Context().m_luaHost->GetGlobalInt("calls"), 1);
}

TEST_F(Characters, RidersSitWhereTheScriptsSayAndTheirHatsFollow) {
  Step(2);
  ActorInfo info = MakeSwordsman();
  info.sex = 0;
  WatchedPc& pc = Add(info);
  ASSERT_EQ(pc.Draw(), "013");
  const std::vector<LayerPlacement> afoot = pc.placements;
  RunScript("function GetBodySprEditInfo() return 3, -20 end function GetHeadSprEditInfo() return 1, 0 end");
  pc.m_isRiding = 1;
  ASSERT_EQ(pc.Draw(), "013");
  for (int i = 0; i < 3; ++i)
    EXPECT_EQ(pc.placements[i].offset, (Point{afoot[i].offset.x + (i == 0 ? 3 : 4), afoot[i].offset.y - 20})) << i;
}

TEST_F(Characters, TheHiddenShowOnlyToThoseWhoSeeThem) {
  Step(2);
  WatchedPc& pc = Add(MakeSwordsman());
  pc.m_isVisibleBody = 0;
  EXPECT_EQ(pc.Draw(), "");
  Context().m_statusIconList.push_back({184});
  EXPECT_EQ(pc.Draw(), "013");
  EXPECT_EQ(pc.m_argb, 0xFF000000);
}

TEST_F(Characters, ComeSeatedWalkAndStandReadyAfterABlow) {
  ActorInfo info = MakeSwordsman();
  info.deadSit = 2, info.headDir = 2;
  CPc& pc = Add(info);
  Wait(3000);
  EXPECT_EQ(pc.m_baseAction, 16);
  EXPECT_EQ(pc.m_curMotion, 2);
  pc.SetState(kStateSkill);
  EXPECT_EQ(pc.m_stateId, kStateSit);

  ActorMoveInfo move{info, {Context().GetServerTime(), info.x, info.y, 8, 8, info.x - 3, info.y}};
  const float startX = pc.m_pos.x;
  pc.SendMsg(nullptr, AM_MOVE_TO2, ToMsgArg(&move));
  Step(2);
  EXPECT_NEAR(pc.m_pos.x, startX - 1, 0.6f) << "no leap after the long rest";
  Wait(500);
  EXPECT_EQ(pc.m_pos.x, startX - 15);
  EXPECT_EQ(pc.m_baseAction, 0);
  EXPECT_EQ(pc.m_curMotion, 0);

  for (const auto& [weapon, action] : {std::pair<int, int>{goods::kPracticeSword, 80}, {goods::kFishingSpear, 88}}) {
    pc.SetWeaponItems(weapon);
    pc.SetState(kStateAttack);
    EXPECT_EQ(pc.m_baseAction, action);
    EXPECT_EQ(pc.m_stateId, kStateAttack);
    ASSERT_TRUE(StepUntil([&] { return pc.m_stateId == kStateStand; }));
    EXPECT_EQ(pc.m_baseAction, 32);
  }
}

TEST_F(Characters, StandWhereTheyArePutAlsoWhileTheyArePushed) {
  ActorInfo info = MakeSwordsman();
  CPc& pc = Add(info);
  const auto push = [&] {
    const DamageInfo blow{.damage = 5, .pushX = info.x + 3, .pushY = info.y};
    pc.SendMsg(nullptr, AM_DAMAGE, ToMsgArg(&blow));
    ASSERT_EQ(pc.m_stateId, kStatePushed);
  };
  push();
  info.x = 98;
  pc.SendMsg(nullptr, AM_STAND_AT2, ToMsgArg(&info));
  EXPECT_EQ(pc.m_pos, Mode().GetWorldPos(98, info.y));
  push();
  pc.SendMsg(nullptr, AM_SET_CELL, 97, info.y);
  Wait(1000);
  EXPECT_EQ(pc.m_pos, Mode().GetWorldPos(97, info.y));
  push();
  Receive(ServerPacket(0x01FF).U32(2, info.gid).U16(6, 96).U16(8, info.y));
  Wait(1000);
  EXPECT_EQ(pc.m_pos, Mode().GetWorldPos(96, info.y));
}

TEST_F(Characters, ABowShootsOnceABlowAndIsNotHurried) {
  ActorInfo info = MakeSwordsman();
  info.job = 3, info.weapon = goods::kHuntersBow;
  CPc& pc = Add(info);
  pc.m_targetGid = kAccountId;
  pc.SetMotionSpeed(864);
  EXPECT_EQ(pc.m_modifyFactorOfMotion, 2);
  const std::size_t objects = Mode().m_world->m_objects.size();
  pc.SetState(kStateAttack);
  EXPECT_EQ(Mode().m_world->m_objects.size(), objects + 1);
  EXPECT_FLOAT_EQ(pc.m_attackMotion, 6 + 8 / pc.m_motionSpeed);
}

TEST_F(Characters, GaugeAndCostumeComeAndGoWithThem) {
  CPc& pc = Add(MakeSwordsman());
  pc.SendMsg(nullptr, AM_SHOW_HP_GAUGE, 30, 100);
  pc.SetJobOverrideTop(cast::kMossback);
  Step(3);
  const WindowRef gauge = pc.m_hpGauge;
  const ObjectRef costume = pc.m_costumeSprite;
  ASSERT_TRUE(gauge && costume);
  EXPECT_EQ(gauge->m_x, pc.m_screenX - 30);
  pc.SetJobOverrideTop(-1);
  Step(3);
  EXPECT_FALSE(costume);
  Mode().m_world->RemoveGameObject(&pc);
  Step(2);
  EXPECT_FALSE(gauge);
}

TEST_F(Characters, AnyLookFromTheServerIsDrawnWithoutABoxInEachFrame) {
  Step(2);
  for (const int number : {-1, 31, 44, 2001, 4048, 4215, 32767, INT_MAX, INT_MIN}) {
    ActorInfo info = MakeSwordsman();
    info.job = static_cast<std::int16_t>(number), info.dir = number & 15;
    info.sex = info.head = info.weapon = info.accessory1 = info.robe = number;
    info.headDir = info.headPalette = info.bodyPalette = number;
    Add(info).m_renderFlags = 0xFFFFFFFF;
    Add(MakeSwordsman()).SetLook(info);
    Step(2);
  }
  boxes.clear();
  Step(5);
  EXPECT_TRUE(boxes.empty());
}

TEST_F(Characters, CopiesLookLikeTheirSourceAndFade) {
  const CPc& pc = Add(MakeSwordsman());
  const auto countSteps = [](CPcCopy& copy) {
    int steps = 1;
    while (copy.OnProcess()) ++steps;
    return steps;
  };
  CBlurPC blur(pc);
  EXPECT_EQ(blur.GetSprNames(), pc.GetSprNames());
  EXPECT_EQ(blur.GetActNames(), pc.GetActNames());
  EXPECT_EQ(blur.GetLayerAtSlot(6), pc.GetLayerAtSlot(6));
  blur.SendMsg(nullptr, CPcCopy::AM_BLUR_SET_COLOR, 1, 2, 3);
  EXPECT_EQ(blur.m_argb, 0xB4010203);
  EXPECT_EQ(countSteps(blur), 23);

  CHalluPC2 red(pc);
  red.SendMsg(nullptr, CPcCopy::AM_BLUR_SET_COLOR, 1, 2, 3);
  EXPECT_EQ(red.m_argb, 0xB4FF3737);

  CHalluPC ghost(pc);
  EXPECT_EQ(countSteps(ghost), 108 + 14 * 4 + 1);
  EXPECT_TRUE(ghost.HasEffect(793));
}

}  // namespace
