#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <cmath>

#include "actors/pc/player.h"
#include "effects/effect_id.h"
#include "effects/effect_prim.h"
#include "effects/qrv_effect.h"
#include "game/game_run.h"
#include "world/world.h"

namespace {

class ActorScripts : public GameRun {
 protected:
  static CPlayer& Robin() { return *Mode().m_world->m_player; }
};

TEST_F(ActorScripts, MakeTheirPrimitivesInTheirFrames) {
  constexpr struct {
    int id, frames, kind, count;
  } kCases[] = {
      {99, 2, 3, 20},   {180, 2, 6, 2},    {216, 2, 8, 3},    {163, 20, 40, 10}, {358, 12, 84, 10}, {330, 6, 70, 4},
      {429, 6, 100, 0}, {429, 12, 100, 4}, {520, 15, 116, 5}, {342, 2, 30, 2},   {757, 12, 132, 2}, {557, 2, 79, 1},
  };
  for (const auto& each : kCases) {
    CQrvEffect* effect = Robin().LaunchEffect(each.id);
    ASSERT_TRUE(effect) << each.id;
    ASSERT_TRUE(StepUntil([&] { return effect->m_stateCnt >= each.frames; }, 100)) << each.id;
    EXPECT_EQ(std::ranges::count(effect->m_primList, each.kind, &CEffectPrim::m_kind), each.count) << each.id;
  }
}

TEST_F(ActorScripts, ABoomerangThrownAtItsOwnSpotStaysFinite) {
  CQrvEffect* effect = Robin().LaunchEffect(249);
  effect->SetPoint(Robin().m_pos);
  Step(2);
  ASSERT_TRUE(effect->m_curPrim);
  EXPECT_TRUE(std::isfinite(effect->m_curPrim->m_band[0].m_segHeight[2]));
}

TEST_F(ActorScripts, EachOfTheStruckHasItsRings) {
  constexpr int kFalconStrike = 115, kRing = 13;
  std::array<CQrvEffect*, 2> strikes{};
  for (CQrvEffect*& strike : strikes) {
    strike = Robin().LaunchEffect(kFalconStrike);
    strike->SetValue(3);
    Step();
  }
  Step(43);
  for (const CQrvEffect* strike : strikes) {
    EXPECT_EQ(std::ranges::count(strike->m_primList, kRing, &CEffectPrim::m_kind), 3);
  }
}

TEST_F(ActorScripts, ASignGoesUphillWithItsOwner) {
  const CQrvEffect& effect = *Robin().LaunchEffect(kEffectSignOfPoison);
  Step(2);
  const auto getHeight = [&] { return effect.m_primList.at(0)->m_band[0].m_point[0].y - Robin().m_pos.y; };
  const float height = getHeight();
  Robin().m_pos.y -= 20;
  Step(2);
  EXPECT_FLOAT_EQ(getHeight(), height);
}

TEST_F(ActorScripts, ASongsMarksStartAtTheGroundOfAHill) {
  constexpr int kMarks = 283;
  Robin().m_pos.y = -60;
  const CQrvEffect& effect = *Robin().LaunchEffect(kMarks);
  Step(2);
  EXPECT_NEAR(effect.m_primList.at(0)->m_band[0].m_point[0].y, -60, 5);
}

TEST_F(ActorScripts, StatusIconsAreListedOnceAndLaidOutAnew) {
  CQrvEffect& icons = *Robin().m_selfEffect;
  for (const int id : {42, 12, 8}) Context().m_statusIconList.push_back({.id = id});
  icons.SetValue(1);
  Step(2);
  EXPECT_EQ(Context().m_shownStatusIcons, (std::vector{8, 12}));
  ASSERT_EQ(icons.m_primList.size(), 2u);
  EXPECT_EQ(icons.m_primList[1]->m_pos.x, 1024 - 32);
  EXPECT_EQ(icons.m_primList[1]->m_pos.y, 220);

  Context().m_statusIconList.clear();
  icons.SetValue(1);
  Step(2);
  EXPECT_TRUE(icons.m_primList.empty());
  EXPECT_TRUE(Context().m_shownStatusIcons.empty());
}

}  // namespace
