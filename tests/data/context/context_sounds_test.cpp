#include <gtest/gtest.h>

#include "data/client_context.h"

TEST(HitSounds, FollowClothesAndWeapons) {
  CClientContext& context = CClientContext::GetInstance();
  context.InitBodyHitWaves();
  context.InitWeaponHitWaves();
  const std::pair<int, const char*> bodies[] = {
      {7, "player_metal.wav"},    {26, "player_clothes.wav"},       {4046, "player_wooden_male.wav"},
      {4077, "player_metal.wav"}, {4212, "player_wooden_male.wav"}, {90000, "player_clothes.wav"},
  };
  for (const auto& [job, name] : bodies) EXPECT_EQ(context.GetBodyHitWaveName(job), name) << job;
  for (const int monster : {-1, 28, 1002, 4000})
    EXPECT_TRUE(context.GetBodyHitWaveName(monster).starts_with("_enemy_hit_normal")) << monster;

  context.m_job = 0;
  EXPECT_TRUE(context.GetWeaponHitWaveName(0).starts_with("_hit_fist"));
  context.m_job = 4046;
  for (const int weapon : {0, 30, 31, -2}) EXPECT_EQ(context.GetWeaponHitWaveName(weapon), "_hit_mace.wav") << weapon;
  EXPECT_TRUE(context.GetEnemyHitWaveName(3).starts_with("_enemy_hit_fire"));
  EXPECT_TRUE(context.GetEnemyHitWaveName(4).starts_with("_enemy_hit_wind"));
}
