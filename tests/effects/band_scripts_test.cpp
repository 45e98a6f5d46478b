#include <gtest/gtest.h>

#include <algorithm>
#include <vector>

#include "actors/pc/player.h"
#include "effects/effect_prim.h"
#include "effects/prim_kind_id.h"
#include "effects/prim_settings.h"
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
  } kCases[] = {
      {312, 55, kPrimBlinkingSparks, 8},   {320, 32, kPrimBlinkingSparks, 4}, {325, 50, kPrimBlinkingSparks, 14},
      {339, 60, kPrimFlashingRing, 10},    {546, 45, kPrimBlinkingSparks, 2}, {317, 4, kPrimLiftedArc, 1},
      {321, 22, kPrimOrbitingParticle, 3}, {329, 4, kPrimLances, 2},          {522, 2, kPrimBurstingPyramid, 4}};
  for (const auto& each : kCases) {
    CQrvEffect& effect = Started(each.id, {});
    effect.m_duration = 1000;
    ASSERT_TRUE(StepUntil([&] { return effect.m_stateCnt >= each.frames; }, 100)) << each.id;
    EXPECT_EQ(std::ranges::count(effect.m_primList, each.kind, &CEffectPrim::m_kind), each.count) << each.id;
  }
}

TEST_F(BandScripts, SpheresBeyondFiveChangeTheLookOfTheFirst) {
  constexpr int kBlue = fx::kBlueOrb, kBright = fx::kBrightOrb, kDazzling = fx::kDazzlingOrb;
  const struct {
    float count;
    std::vector<int> looks;
  } kCases[] = {{-3, {}},
                {3, {kBlue, kBlue, kBlue}},
                {8, {kBright, kBright, kBright, kBlue, kBlue}},
                {12, {kDazzling, kDazzling, kBright, kBright, kBright}}};
  for (const auto& [count, expected] : kCases) {
    std::vector<int> looks;
    for (const CEffectPrim* p : Started(228, {count, 0, 0}).m_primList)
      looks.push_back(p->m_band[0].m_segDone[fx::kStyleSlot]);
    EXPECT_EQ(looks, expected) << count;
  }
}

TEST_F(BandScripts, AThrowKnowsItsFramesAlsoWithoutDistance) {
  EXPECT_EQ(Started(308, Owner().m_pos + Vec3{51, 0, 0}).m_primList.at(0)->m_band[0].m_segDone[fx::kFlightTimeSlot],
            26);
  EXPECT_EQ(Started(308, Owner().m_pos + Vec3{0, 9, 0}).m_primList.at(0)->m_band[0].m_segHeight[fx::kRiseSlot], 0);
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
