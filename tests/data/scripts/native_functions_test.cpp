#include "app/modes/mode.h"
#include "app/modes/mode_messages.h"
#include "data/client_context.h"
#include "data/script_run.h"

namespace {

struct NativeFunctions : ScriptRun {
  CClientContext& context = CClientContext::GetInstance();
};

TEST_F(NativeFunctions, ChatTabsShareTheirRoom) {
  EXPECT_TRUE(Run(R"(
    for i = 1, 6 do assert(SetSubChatWndList("On", "open", i, 2, 3, 4) == i - 1) end
    for i = 1, 4 do assert(SetSubChatWndList("Off", "closed", 1, 2, 3, 4) == i - 1) end
    assert(SetSubChatWndList("Off", "closed", 1, 2, 3, 4) == nil)
    SetSubChatWndOption("On", 5, 1, 7)
    SetSubChatWndOption("On", 5, 20, 1)
    SetSubChatWndOption("On", 5, 21, 1)
    SetSubChatWndOption("On", 5, 0, 1)
    SetSubChatWndOption("On", 6, 1, 1))"))
      << boxes.Texts();
  ASSERT_EQ(context.m_subChatWndOn.size(), 6u);
  EXPECT_EQ(context.m_subChatWndOff.size(), 4u);
  EXPECT_EQ(context.m_subChatWndOn[5].x, 6);
  std::array<std::uint8_t, 20> options{1};
  options.back() = 1;
  EXPECT_EQ(context.m_subChatWndOn[5].options, options);
}

TEST_F(NativeFunctions, SkillTreeEntriesGoToTheirTab) {
  EXPECT_TRUE(Run(R"(
    c_AddSkillList(0, 5, "CUT", 2, 10, 3)
    c_AddSkillList(0, 2010, "GALE", 1, 5, 0)
    c_AddSkillList(0, 6, "CALL", -1, 10, 0)
    c_AddSkillList(0, 7, "", 1, 10, 0)
    c_AddSkillList(3, 8, "BEAR", 1, 10, 0)
    c_AddNeedSkillList(2010, 5, 10)
    c_AddNeedSkillList(2010, 5, -1)
    c_AddNeedSkillList(6, 5, 10))"))
      << boxes.Texts();
  ASSERT_EQ(context.m_skillTreeTabs[0].size(), 1u);
  ASSERT_EQ(context.m_skillTreeTabs[2].size(), 1u);
  const SKILL_INFO &cut = context.m_skillTreeTabs[0].front(), &gale = context.m_skillTreeTabs[2].front();
  EXPECT_EQ(cut.m_idName, "CUT");
  EXPECT_EQ(cut.m_treeValue, 3);
  EXPECT_EQ(gale.m_needSkills, (std::vector<std::pair<int, int>>{{5, 10}}));
}

TEST_F(NativeFunctions, AWrongArgumentEndsTheScriptWithItsPlace) {
  EXPECT_FALSE(Run("RGB(1, {}, 3)"));
  EXPECT_EQ(boxes.Texts(), "[string \"buf\"]:1: bad argument #2 to 'RGB' (number expected, got table)\n|");
}

TEST_F(NativeFunctions, ColoursKeepTheirLowBytes) {
  EXPECT_TRUE(Run("assert(RGB(255, 0, 0) == 255 and RGB(0, 0, 255) == 16711680 and RGB(256, 1, 0) == 256)"));
}

TEST_F(NativeFunctions, FilesMoveOnceAndOnlyInsideTheGamesFolder) {
  platform::WriteFile("Chat.txt", "old");
  platform::WriteFile("Keys.txt", "old");
  platform::MakeFolder("SaveData");
  platform::WriteFile("SaveData\\Keys.txt", "new");
  EXPECT_TRUE(Run(R"(
    c_ChangeDirectoryOfDatas("Chat.txt", ".", "SaveData\\Logs")
    c_ChangeDirectoryOfDatas("Keys.txt", ".", "SaveData")
    c_ChangeDirectoryOfDatas("Keys.txt", ".", "..\\..\\stolen"))"))
      << boxes.Texts();
  EXPECT_TRUE(platform::FileExists("SaveData\\Logs\\Chat.txt"));
  EXPECT_EQ(platform::ReadFile("SaveData\\Keys.txt")->front(), 'n');
  EXPECT_TRUE(platform::FileExists("Keys.txt"));
}

// A mode that runs a script and notes the emotions it is asked for.
struct EmotionMode : CMode {
  EmotionMode(std::function<void()> work, std::vector<MsgArg>& emotions)
      : m_work(std::move(work)), m_emotions(emotions) {}
  int OnRun() override {
    m_work();
    CModeController::GetInstance().m_isRunning = 0;
    return 0;
  }
  MsgArg SendMsg(int message, MsgArg a, MsgArg, MsgArg, MsgArg) override {
    if (message == MM_EMOTION) m_emotions.push_back(a);
    return 0;
  }
  std::function<void()> m_work;
  std::vector<MsgArg>& m_emotions;
};

TEST_F(NativeFunctions, DiceFallAtRandom) {
  std::vector<MsgArg> emotions;
  const auto work = [&] {
    EXPECT_TRUE(Run(R"(
      assert(c_ReqEmotion(-1) == -1 and c_ReqEmotion(5) == 5)
      for i = 1, 200 do last = c_ReqEmotion(58) end)"))
        << boxes.Texts();
  };
  CModeController& modes = CModeController::GetInstance();
  modes.SetMaker(kLoginMode, [&] { return std::make_unique<EmotionMode>(work, emotions); });
  modes.Run(kLoginMode, "");
  ASSERT_EQ(emotions.size(), 201u);
  EXPECT_EQ(emotions.front(), 5);
  EXPECT_EQ(std::set<MsgArg>(emotions.begin() + 1, emotions.end()), (std::set<MsgArg>{58, 59, 60, 61, 62, 63}));
  EXPECT_EQ(host.GetGlobalInt("last"), emotions.back());
}

}  // namespace
