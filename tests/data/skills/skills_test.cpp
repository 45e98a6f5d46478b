#include <gtest/gtest.h>

#include "data/client_context.h"
#include "platform/files.h"
#include "shown_boxes.h"
#include "temp_folder.h"

namespace {

SKILL_INFO MakeSkill(int id, int level) {
  SKILL_INFO skill;
  skill.m_isValid = 1;
  skill.m_skillId = id;
  skill.m_level = level;
  return skill;
}

struct Skills : testing::Test {
  Skills() {
    context.m_skillUseLevels.resize(3036);
    context.m_guildSkillUseLevels.resize(16);
    context.m_homunSkillUseLevels.resize(45);
    context.m_merSkillUseLevels.resize(243);
    platform::WriteFile("skills.lua", "function IsLevelUseSkill() return true end");
    host.Reset();
    host.LoadFile("skills", false, true);
    context.m_luaHost = &host;
    for (auto& tab : context.m_skillTreeTabs) tab.clear();
    context.m_skillTreeEntries.clear();
  }
  ~Skills() override { context.m_luaHost = nullptr; }
  TempFolder folder;
  ShownBoxes boxes;
  CLuaHost host;
  CClientContext& context = CClientContext::GetInstance();
};

TEST_F(Skills, LieInTheListOfTheirOwner) {
  for (const int id : {8001, 8300}) context.AddOrUpdateSkill(MakeSkill(id, 1), false);
  context.AddOrUpdateHomunSkill(MakeSkill(8001, 7), false);
  EXPECT_EQ(context.GetSkillById(8001).m_level, 7);
  EXPECT_EQ(context.GetSkillById(8300).m_level, 1);  // no mercenary has it
  EXPECT_EQ(context.GetSkillById(8002).m_isValid, 0u);
  EXPECT_EQ(context.GetSkillByIndex(2).m_isValid, 0u);
}

TEST_F(Skills, UseLevelsHaveTheirRanges) {
  struct Case {
    int id, expected, expectedOfAny;
  };
  const Case cases[] = {{0, 0, 0},     {1, 4, 4},     {3035, 4, 4},  {3036, 0, 0},  {8000, 0, 0},
                        {10000, 0, 0}, {10001, 4, 4}, {10015, 4, 4}, {10016, 0, 0}, {-5, 0, 0}};
  for (const Case& test : cases) {
    context.SetSkillUseLevel(test.id, 4);
    EXPECT_EQ(context.GetSkillUseLevel(test.id), test.expected) << test.id;
    EXPECT_EQ(context.GetAnySkillUseLevel(test.id), test.expectedOfAny) << test.id;
  }
  context.SetMerSkillUseLevel(8442, 6);
  context.SetMerSkillUseLevel(8443, 6);
  context.SetHomunSkillUseLevel(8044, 5);
  EXPECT_EQ(context.GetSkillUseLevel(8442), 0);
  EXPECT_EQ(context.GetAnySkillUseLevel(8442), 6);
  EXPECT_EQ(context.GetMerSkillUseLevel(8443), 0);
  EXPECT_EQ(context.GetSkillUseLevel(8044), 5);
}

TEST_F(Skills, AChosenLevelNeverPassesTheSkillsOwn) {
  context.m_skillTreeTabs[1].push_back(MakeSkill(28, 0));
  for (const auto& [chosen, after] : {std::pair{5, 3}, {0, 3}, {2, 2}}) {
    context.SetSkillUseLevel(28, chosen);
    context.AddOrUpdateSkill(MakeSkill(28, 3), false);
    EXPECT_EQ(context.GetSkillUseLevel(28), after);
  }
  EXPECT_EQ(context.m_skillTreeTabs[1].front().m_level, 3);
  EXPECT_TRUE(context.m_skillTreeEntries.empty());
}

TEST_F(Skills, OutsideTheTreeStandOnItsLastTab) {
  context.AddOrUpdateExtraTreeSkill(SKILL_INFO());
  EXPECT_TRUE(context.m_skillTreeEntries.empty());
  context.AddOrUpdateSkill(MakeSkill(300, 1), false);
  context.AddOrUpdateSkill(MakeSkill(300, 2), false);
  ASSERT_EQ(context.m_skillTreeEntries.size(), 1u);
  EXPECT_EQ(context.m_skillTreeEntries.front().m_level, 2);
  EXPECT_EQ(context.m_skillTreeEntries.front().m_treePos, -1);
  context.RemoveExtraTreeSkill(300);
  EXPECT_TRUE(context.m_skillTreeEntries.empty());
}

TEST_F(Skills, ShowThePlannedLevelUntilItIsGranted) {
  struct Case {
    int granted, shown;
    bool isOver;
    int fromLevel;
  };
  const Case cases[] = {{3, 5, false, 3}, {5, 5, false, 2}, {2, 2, true, 0}, {6, 6, true, 0}};
  for (const Case& test : cases) {
    context.m_skillTreeTabs[0] = {MakeSkill(5, 2)};
    context.BeginSkillLevelTransition(MakeSkill(5, 5));
    SKILL_INFO skill = MakeSkill(5, test.granted);
    context.OnSkillRecordChanged(skill);
    EXPECT_EQ(skill.m_level, test.shown) << test.granted;
    int level = 0;
    context.GetSkillTransitionLevel(level, 5, 5);
    context.GetSkillTransitionLevel(level, 5, 5);
    EXPECT_EQ(level, test.fromLevel) << test.granted;
    EXPECT_EQ(context.m_skillLevelTransitions.empty(), test.isOver) << test.granted;
  }
}

}  // namespace
