#include "sample/scripts.h"

#include <gtest/gtest.h>

#include "app/messages.h"
#include "data/client_context.h"
#include "data/tables/entry_queue_info.h"
#include "platform/files.h"
#include "quest/quest_mgr.h"
#include "sample/texts/message_table.h"
#include "shown_boxes.h"
#include "temp_folder.h"

namespace {

// The sample world's scripts, run as start-up runs them.
struct SampleScripts : testing::Test {
  void SetUp() override {
    SampleFiles files;
    AddScripts(files);
    AddMessageTables(files);
    const auto write = [](const std::string& path, const Bytes& data) {
      platform::MakeFolder(path.substr(0, path.rfind('\\')));
      platform::WriteFile(path, data);
    };
    for (const auto& [path, data] : files.archived) write("data\\" + path, data);
    for (const auto& [path, data] : files.loose) write(path, data);
    LoadMsgStringTable();
    context.m_subChatWndOn.clear();
    context.LoadLuaDataFiles();
  }
  TempFolder folder;
  ShownBoxes boxes;
  CClientContext& context = CClientContext::GetInstance();
};

TEST_F(SampleScripts, RunWithoutAComplaint) {
  EXPECT_EQ(boxes.Texts(), "");
  EXPECT_EQ(context.m_subChatWndOn.size(), 2u);
  EXPECT_EQ(context.m_canDragChatWnd, 1);
}

// Each function that the client calls, with arguments and the kinds of its results: s text, d number, b boolean.
constexpr char kCalls[] = R"(
local calls = {
  {"ReqJobName", "s", 1002}, {"ReqAccName", "s", 1}, {"ReqWeaponName", "s", 2}, {"ReqWeaponHitWaveName", "s", 2},
  {"ReqshadowFactor", "d", 1002}, {"ReqRobSprName", "s", 1}, {"GetNpcLocationRadius", "d", 722},
  {"IsPetAccessory", "b", 10701}, {"GetPetAccActName", "s", 10701}, {"GetPetIllustName", "s", 1002},
  {"GetEFSTImgFileName", "s", 10, 0}, {"GetTimeLimitInfo", "dd", 10}, {"GetStateIconDescript", "sddd", 10, 2},
  {"GetStateIconDescript", "sddd", 10, 99}, {"GetStateIconDescript", "sddd", 999, 1},
  {"GetOriginalHotKeyListSize", "d", 1}, {"GetOriginalHotKeyListSize", "d", 9}, {"GetHotKey", "ddss", 2, 0},
  {"GetBehaviorOfHotKey", "d", 112, 0}, {"GetWindowInfo", "dddd", 157}, {"GetWindowInfo", "dddd", 158},
  {"GetBeHaviorOfWindow", "s", 8}, {"GetBeHaviorOfWindow", "s", 999},
  {"l_GetOptionValue", "d", "WIDTH"}, {"SetCmdOnOffList", ""}, {"SaveToFileCmdOnOffValueEx", "", 0},
  {"GetEmotionAction", "d", 5}, {"ReqEmotionByMsgStr", "d", "/none"}, {"GetTableSizeForC", "d", "HelpMsgStr"},
  {"getHelpMsg", "s", 1}, {"GetInheritJob", "d", 7}, {"InitSkillTreeView", "", 1, 0}, {"GetSkillIdName", "s", 5},
  {"GetSkillName", "s", 5}, {"IsLevelUseSkill", "b", 5}, {"GetLevelUseSpAmount", "d", 5, 11},
  {"GetSkillAttackRange", "dd", 14, 3, 5}, {"GetSkillAttackRange", "dd", 9999, 3, 5},
  {"GetSkillDescript", "s", 1, 5, 0}, {"GetSkillDescript", "s", 1, 9999, 0},
  {"HaveSkillEffectInfo", "b", 904}, {"GetBeginEffectID", "d", 904}, {"GetBeginMotionType", "d", 904},
  {"GetEffectWaveFileName", "s", 904}, {"GetEffectNum", "d", 904}, {"GetEffectID", "d", 904, 1},
  {"IsOnTarget", "b", 904}, {"GetTargetEffectWaveFileName", "s", 904}, {"GetTargetEffectNum", "d", 904},
  {"GetTargetEffectID", "d", 904, 1}, {"GetGroundEffectNum", "d", 904}, {"GetGroundEffectID", "d", 904, 1},
  {"DrawOnTop", "b", 1, 0, 0, 4, 0}, {"GetBodySprEditInfo", "dd", 0, 0, 0}, {"GetHeadSprEditInfo", "dd", 0, 0, 0},
  {"GetBodyOow", "d", 0, 0, 0}, {"GetHeadOow", "d", 0, 0, 0}, {"IsOpenedEmitterInfoFiles", "b", "_none_emitterInfo"},
  {"ReadEmitterInfoz", "", "_none_emitterInfo"}, {"ReadEntryQueueList", ""},
  {"queryNavi_MapInfo", "ssddd", 1}, {"queryNavi_MapInfo", "", 3}, {"queryNavi_NpcInfo", "sdddssdd", 1},
  {"queryNavi_MobInfo", "sdddssdd", 1}, {"queryNavi_LinkInfo", "sdddssddsdd", 1},
  {"queryNavi_Distance_Map", "sd", 1}, {"queryNavi_Distance_Map", "", 7}, {"queryNavi_Distance_Link", "d", 1, 2},
  {"queryNavi_Distance_Pass", "sdd", 1, 2, 1}, {"queryNavi_Distance_Pass", "sdd", 1, 2, 3},
  {"queryNavi_NpcDistance_Map", "sd", 1}, {"queryNavi_NpcDistance_Link", "d", 1, 3},
  {"queryNavi_NpcDistance_Pass", "sdd", 1, 3, 1}, {"queryNavi_NpcDistance_Pass", "sdd", 1, 3, 9},
  {"queryNavi_Scroll", "sddsdd", 1}, {"queryNavi_Scroll", "sddsdd", 2}, {"queryNavi_Scroll_Pass", "dd", 1, 1},
  {"queryNavi_Scroll_Pass", "dd", 1, 9},
}
local kinds = {s = "string", d = "number", b = "boolean"}
for _, call in ipairs(calls) do
  local results = {_G[call[1]](unpack(call, 3))}
  assert(#results == #call[2], call[1] .. " gives " .. #results)
  for n, result in ipairs(results) do
    assert(type(result) == kinds[call[2]:sub(n, n)], call[1] .. ": result " .. n .. " is " .. type(result))
  end
end
)";

TEST_F(SampleScripts, AnswerEveryQuestionOfTheClient) {
  platform::WriteFile("calls.lua", kCalls);
  EXPECT_TRUE(context.m_luaHost->LoadFile("calls", false, true)) << boxes.Texts();
}

TEST_F(SampleScripts, ListBattles) {
  EXPECT_TRUE(context.m_luaHost->CallFunc("ReadEntryQueueList", ""));
  const EntryQueueInfo& battle = GetEntryQueues().at(1);
  EXPECT_EQ(battle.m_levelRule, 3);
  EXPECT_EQ(battle.m_levelBound2, 50);
  EXPECT_EQ(battle.m_imageName, "pond_duel.bmp");
}

TEST_F(SampleScripts, DescribeHotKeysAndQuests) {
  EXPECT_EQ(context.GetHotKeyInfo(1, 39).firstText, "Ctrl + P");  // the replay's play button shows it
  CQuestMgr quests;
  EXPECT_TRUE(quests.setQuestLuaData());
  EXPECT_EQ(quests.CountEpisodes(2), 2);  // the first number without an episode
  EXPECT_EQ(quests.CountQuests(2, 1, 1), 3);
  EXPECT_EQ(boxes.Texts(), "");
}

TEST_F(SampleScripts, GrowTheSkillTreeJobByJob) {
  context.m_job = 8;  // grew out of 4
  context.InitSkillTree();
  const auto count = [&](int tab) { return context.m_skillTreeTabs[tab].size(); };
  EXPECT_EQ(count(0), 5u);
  EXPECT_EQ(count(1), 1u);
  EXPECT_EQ(FindSkillTreeEntry(29)->m_needSkills, (std::vector<std::pair<int, int>>{{28, 2}}));
  EXPECT_EQ(boxes.Texts(), "");
}

TEST_F(SampleScripts, KeepTheSettingsOfChatCommands) {
  platform::MakeFolder("SaveData");
  context.BuildSlashCommandTable();
  context.m_isFogOn = 0;
  EXPECT_TRUE(context.m_luaHost->CallFunc("SaveToFileCmdOnOffValueEx", "d", 0));
  context.m_isFogOn = 1;
  EXPECT_TRUE(context.m_luaHost->LoadFile("SaveData\\OptionInfo", false, true));
  EXPECT_TRUE(context.m_luaHost->CallFunc("SetCmdOnOffList", ""));
  EXPECT_EQ(context.m_isFogOn, 0);
  EXPECT_EQ(context.m_isAuraOn, 1);
  EXPECT_EQ(boxes.Texts(), "");
}

}  // namespace
