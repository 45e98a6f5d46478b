#include <numeric>

#include "actors/crowd_run.h"
#include "actors/objects/effect_launcher.h"
#include "actors/objects/graffiti.h"
#include "actors/objects/item.h"
#include "actors/pc/pc_copies.h"
#include "effects/effect_duration.h"
#include "world/actor_pick.h"
#include "world/model_instance.h"

class OnTheGround : public CrowdRun {
 protected:
  CSkill& Lay(std::uint32_t id, int kind, bool isVisible = true, std::uint32_t creator = 99, int range = 0) {
    Receive(ServerPacket(0x08C7)
                .U32(4, id)
                .U32(8, creator)
                .U16(12, 103)
                .U16(14, 90)
                .U8(16, kind)
                .U8(17, range)
                .U8(18, isVisible));
    return *World().FindSkillById(id);
  }
  static bool IsPicked(const CSkill& unit) {
    const Point at = ToScreen(unit.m_pos);
    const PickEntry* entry = g_actorPickRoot.FindAt(static_cast<float>(at.x), static_cast<float>(at.y));
    return entry && entry->kind == 2 && entry->id == static_cast<int>(unit.m_unitGid);
  }
};

TEST_F(OnTheGround, ItemsLieOrFall) {
  const ServerPacket packets[] = {
      ServerPacket(0x009E).U32(2, 7).U16(6, 501).U8(8, 1).U16(9, 102).U16(11, 91).U8(13, 6).U8(14, 6).U16(15, 37),
      ServerPacket(0x009D).U32(2, 7).U16(6, 501).U8(8, 1).U16(9, 102).U16(11, 91).U16(13, 37).U8(15, 6).U8(16, 6),
      ServerPacket(0x084B).U32(2, 7).U16(6, 501).U16(8, 3).U8(10, 1).U16(11, 102).U16(13, 91).U8(15, 6).U8(16, 6).U16(
          17, 37)};
  for (const ServerPacket& packet : packets) {
    Receive(packet);
    ASSERT_EQ(World().m_items.size(), 1u);
    const CItem& item = *World().FindItemById(7);
    EXPECT_EQ(CellOf(item), std::pair(102, 91));
    EXPECT_EQ(item.m_isFalling != 0, &packet != &packets[1]);
    EXPECT_NE(item.m_itemText.find("37"), std::string::npos);
  }
}

TEST_F(OnTheGround, AStrangersTrapIsHiddenUntilRevealedAndLeavesNoModelBehind) {
  CSkill& trap = Lay(7, 143, false);
  Wait(300);
  EXPECT_FALSE(trap.m_trapModel || IsPicked(trap));
  trap.SendMsg(nullptr, AM_SKILL_UNIT_119);
  Step(2);
  ASSERT_TRUE(trap.m_trapModel);
  EXPECT_TRUE(trap.m_trapModel->m_lastDrawnFrame != 0 && IsPicked(trap));
  trap.SendMsg(nullptr, AM_SKILL_UNIT_47, 140);
  EXPECT_TRUE(trap.HasEffect(106));
  EXPECT_NE(trap.m_trapModel->m_animType, 0) << "it snaps";
  World().RemoveSkill(7);
  Step(2);
  const CSkill& own = Lay(8, 143, false, kAccountId);
  ASSERT_TRUE(own.m_trapModel);
  EXPECT_EQ(own.m_trapModel->m_animType, 0) << "it lies still";
}

TEST_F(OnTheGround, UnitsKeepRenewAndRainTheirEffects) {
  const CSkill& song = Lay(7, 158);
  Lay(8, 219);
  const auto launches = [&] { return std::ranges::count(sounds, "effect\\rainstorm.wav", &Sound::name); };
  Step();
  const ObjectRef<CQrvEffect> kept = song.m_loopEffect;
  EXPECT_EQ(launches(), 1);
  Step(GetEffectDuration(857) - 9);
  EXPECT_EQ(launches(), 1);
  Step();
  EXPECT_EQ(launches(), 2);
  EXPECT_TRUE(kept && kept->m_duration > GetEffectDuration(278) + kept->m_stateCnt);

  Lay(9, 245, true, 99, 2);
  Step();
  EXPECT_EQ(ObjectsOf<CDummyEffectLauncher>().size(), 25u);
  Lay(10, 209, true, kAccountId);
  EXPECT_EQ(ObjectsOf<CHalluPC>().size(), 1u);
}

TEST_F(OnTheGround, AUnitsHitsAreQueuedOnItsTarget) {
  CSkill& wall = Lay(7, 127);
  for (const auto& [count, hits] : {std::pair{0, 1u}, {3, 3u}, {30000, 36u}}) {
    auto& queued = Mode().GetPlayer().m_delayedMsgs;
    queued.clear();
    const SkillHitInfo hit{.skillId = 18, .damage = 360, .targetGid = kAccountId, .count = count};
    wall.SendMsg(nullptr, AM_SKILL_HIT, ToMsgArg(&hit));
    ASSERT_EQ(queued.size(), hits);
    EXPECT_EQ(queued.back().total, 360);
    EXPECT_EQ(queued.back().dueTime - queued.front().dueTime, 200 * (hits - 1));
  }
}

TEST_F(OnTheGround, TheListOfUnitsFollowsWhatIsSeen) {
  for (const int kind : {44, 127}) Receive(ServerPacket(0x011F).U32(2, 7).U16(10, 103).U16(12, 90).U8(14, kind));
  EXPECT_EQ(World().m_skills.size(), 1u);
  EXPECT_TRUE(World().FindSkillById(7)->m_isVisibleBody);
  EXPECT_EQ(Mode().m_skillUnitIds, (std::vector{7u, 7u}));
  Lay(7, 127, false);
  EXPECT_EQ(Mode().m_skillUnitIds, std::vector{7u});
}

TEST_F(OnTheGround, GraffitiBreaksItsLinesAtBlanksAndIsPainted) {
  const ServerPacket empty = ServerPacket(0x08C7).U32(4, 7).U16(12, 100).U16(14, 90).U8(16, 176);
  Receive(empty);
  EXPECT_TRUE(World().m_skills.empty());
  Wait(500);
  const std::vector<std::uint32_t> before = DrawFrame();
  Receive(ServerPacket(empty).Text(19, "QUORVANE hello!"));
  const auto* graffiti = dynamic_cast<CGraffiSkill*>(World().FindSkillById(7));
  ASSERT_TRUE(graffiti);
  EXPECT_EQ(std::pair(graffiti->m_penX, graffiti->m_penY), std::pair(6 * 32 + 16, 6 * 36));
  const std::vector<std::uint32_t> after = DrawFrame();
  EXPECT_GT(std::transform_reduce(before.begin(), before.end(), after.begin(), 0, std::plus(), std::not_equal_to()),
            10000);
}
