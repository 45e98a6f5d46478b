#include "data/skills/skill_effects.h"

#include <gtest/gtest.h>

#include "actors/game_actor.h"
#include "app/sound.h"
#include "data/client_context.h"
#include "effects/qrv_effect.h"
#include "platform/files.h"
#include "res/register_types.h"
#include "shown_boxes.h"
#include "temp_folder.h"
#include "world/world.h"

namespace {

struct SkillEffects : testing::Test {
  SkillEffects() {
    platform::WriteFile("effects.lua", R"(
function HaveSkillEffectInfo(skill) return skill == 9 end
function GetBeginEffectID() return 100 end
function GetBeginMotionType() return -1 end
function GetEffectWaveFileName() return "" end
function GetEffectNum() return 2 end
function GetEffectID(skill, n) return n == 1 and -1 or 33 end
function IsOnTarget() return true end
function GetTargetEffectWaveFileName() return "" end
function GetTargetEffectNum() return 1 end
function GetTargetEffectID() return 44 end)");
    host.Reset();
    host.LoadFile("effects", false, true);
    context.m_luaHost = &host;
    context.InitSkillEffectTables();
    RegisterResourceTypes();
    g_soundMode = 1;
  }
  ~SkillEffects() override { context.m_luaHost = nullptr; }

  // The effects on both actors, and the sounds, which nobody has: "source 1 2|target 3|a.wav ".
  std::string Play(int skillId, int hits) {
    ShownBoxes boxes;
    CGameActor source, target;
    context.PlaySkillHitEffects(skillId, hits, &source, &target);
    std::string text = "source";
    for (const CQrvEffect* effect : source.m_effectList) text += ' ' + std::to_string(effect->m_effectId);
    text += "|target";
    for (const CQrvEffect* effect : target.m_effectList) text += ' ' + std::to_string(effect->m_effectId);
    const std::string& shown = boxes.Texts();
    const std::size_t ending = shown.rfind(".wav");
    if (ending == shown.npos) return text;
    const std::size_t name = shown.rfind('\\', ending) + 1;
    return text + '|' + shown.substr(name, ending - name) + ".wav|";
  }

  TempFolder folder;
  CLuaHost host;
  CWorld world;
  CClientContext& context = CClientContext::GetInstance();
};

TEST_F(SkillEffects, BeginAndCast) {
  struct Case {
    int skill, element, job;
    std::pair<int, int> begin, cast;
  };
  const Case cases[] = {
      {9, 3, 0, {100, 7}, {100, 8}},     {10, 3, 0, {12, 7}, {55, 8}},      {10, 0, 0, {12, 7}, {12, 8}},
      {10, 7, 0, {12, 7}, {12, 8}},      {7, 0, 0, {16, 2}, {16, 2}},       {347, 0, 0, {454, 7}, {-1, 8}},
      {271, 0, 4015, {-1, 7}, {328, 8}}, {271, 0, 4016, {-1, 7}, {510, 8}}, {9999, 0, 0, {16, 7}, {16, 8}}};
  for (const Case& test : cases) {
    int effect = 0, motion = 0;
    context.GetSkillBeginEffect(test.skill, effect, motion);
    EXPECT_EQ(std::pair(effect, motion), test.begin) << test.skill;
    context.GetSkillCastEffect(test.skill, effect, motion, test.element, test.job);
    EXPECT_EQ(std::pair(effect, motion), test.cast) << test.skill;
  }
  EXPECT_FALSE(IsBeginEffectSkill(21));
  EXPECT_TRUE(IsBeginEffectSkill(22));
}

TEST_F(SkillEffects, HaveTheirTables) {
  EXPECT_EQ(context.GetSkillHitEffect(0), 0);
  EXPECT_EQ(context.GetSkillHitEffect(171), 186);
  EXPECT_EQ(context.GetSkillActEffect(53), 16);
  EXPECT_EQ(context.GetSkillActEffect(54), -1);
  for (const int unknown : {-1, 3036}) {
    EXPECT_EQ(context.GetSkillHitEffect(unknown), -1);
    EXPECT_EQ(context.GetSkillActEffect(unknown), -1);
  }
  context.SetActorDelay(7, 300);
  context.SetActorDelay(7, 500);
  EXPECT_EQ(context.GetActorDelay(7), 500);
  EXPECT_EQ(context.GetActorDelay(8), -1);
}

TEST_F(SkillEffects, HitTheActors) {
  EXPECT_EQ(Play(9, 1), "source 33|target 44");  // the scripts know it
  EXPECT_EQ(Play(2012, 1), "source|target 589|_enemy_hit_wind2.wav|");
  EXPECT_EQ(Play(2022, 1), "source 768 834 836 121 143|target");
  EXPECT_EQ(Play(469, 1), "source 553|target 425 431 554");
  EXPECT_EQ(Play(8009, 1), "source|target 565");
  EXPECT_EQ(Play(8009, 0), "source|target 567");
  EXPECT_EQ(Play(2320, 1), "source 886 890 58 885|target|lg_moonslasher.wav|");
  EXPECT_EQ(Play(9999, 1), "source|target");
}

TEST_F(SkillEffects, AreToldTheirPlaceAndLevel) {
  const Vec3 here{1, 2, 3}, there{4, 5, 6};
  for (const auto& [skill, place] : {std::pair{56, here}, {267, there}, {540, Vec3()}}) {
    CGameActor source, target;
    source.m_pos = here, target.m_pos = there;
    target.m_gid = 77;
    context.PlaySkillHitEffects(skill, 3, &source, &target);
    ASSERT_EQ(source.m_effectList.size(), 1u) << skill;
    EXPECT_EQ(source.m_effectList.front()->m_launchArg, place) << skill;
    EXPECT_EQ(source.m_effectList.front()->m_linkTargetId, skill == 540 ? 77u : 0u) << skill;
    EXPECT_EQ(source.m_effectList.front()->m_repeatCount, 3) << skill;
  }
}

TEST_F(SkillEffects, WhatGoesWithAnEffectGoesWithoutIt) {
  context.m_isEffectOn = 0;
  EXPECT_EQ(Play(2413, 1), "source|target");
  EXPECT_EQ(Play(2307, 1), "source|target|lg_cannonspear.wav|");
  context.m_isEffectOn = 1;
}

}  // namespace
