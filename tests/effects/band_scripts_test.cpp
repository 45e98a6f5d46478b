#include <gtest/gtest.h>

#include <algorithm>
#include <vector>

#include "actors/pc/player.h"
#include "effects/effect_prim.h"
#include "effects/qrv_effect.h"
#include "game/game_run.h"
#include "world/world.h"

namespace {

class BandScripts : public GameRun {
 protected:
  static CPlayer& Owner() { return *Mode().m_world->m_player; }

  CQrvEffect& Started(int id, const Vec3& point) {
    CQrvEffect& effect = *Owner().LaunchEffect(id);
    effect.SetPoint(point);
    StepUntil([&] { return effect.m_stateCnt > 0; }, 10);
    return effect;
  }
};

TEST_F(BandScripts, MakeTheirPrimitivesInTheirFrames) {
  constexpr struct {
    int id, frames, kind, count;
  } kCases[] = {{312, 55, 59, 8}, {320, 32, 59, 4}, {325, 50, 59, 14}, {339, 60, 73, 10}, {546, 45, 59, 2},
                {317, 4, 62, 1},  {321, 22, 7, 3},  {329, 4, 69, 2},   {522, 2, 117, 4}};
  for (const auto& each : kCases) {
    CQrvEffect& effect = Started(each.id, {});
    effect.m_duration = 1000;
    ASSERT_TRUE(StepUntil([&] { return effect.m_stateCnt >= each.frames; }, 100)) << each.id;
    EXPECT_EQ(std::ranges::count(effect.m_primList, each.kind, &CEffectPrim::m_kind), each.count) << each.id;
  }
}

TEST_F(BandScripts, SpheresBeyondFiveChangeTheLookOfTheFirst) {
  const struct {
    float count;
    std::vector<int> looks;
  } kCases[] = {{-3, {}}, {3, {0, 0, 0}}, {8, {20, 20, 20, 0, 0}}, {12, {21, 21, 20, 20, 20}}};
  for (const auto& [count, expected] : kCases) {
    std::vector<int> looks;
    for (const CEffectPrim* p : Started(228, {count, 0, 0}).m_primList) looks.push_back(p->m_band[0].m_segDone[0]);
    EXPECT_EQ(looks, expected) << count;
  }
}

TEST_F(BandScripts, AThrowKnowsItsFramesAlsoWithoutDistance) {
  EXPECT_EQ(Started(308, Owner().m_pos + Vec3{51, 0, 0}).m_primList.at(0)->m_band[0].m_segDone[1], 26);
  EXPECT_EQ(Started(308, Owner().m_pos + Vec3{0, 9, 0}).m_primList.at(0)->m_band[0].m_segHeight[2], 0);
}

TEST_F(BandScripts, ABeamShowsOnlyWithItsTarget) {
  for (const bool hasTarget : {true, false}) {
    CQrvEffect& effect = *Owner().LaunchEffect(232);
    effect.SetLink(kAccountId, hasTarget ? kAccountId : kAccountId + 1);
    Step(3);
    EXPECT_EQ(effect.m_primList.at(0)->m_band[0].m_state, hasTarget);
  }
}

}  // namespace
