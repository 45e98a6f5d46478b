#include <gtest/gtest.h>

#include <lua.hpp>

#include "app/modes/mode.h"
#include "data/client_context.h"

namespace {

// Runs the test as a mode that notes the slots whose change it hears of.
std::vector<int> changedSlots;

class SlotMode : public CMode {
 public:
  explicit SlotMode(std::function<void()> test) : test_(std::move(test)) {}
  int OnRun() override {
    test_();
    CModeController::GetInstance().m_isRunning = 0;
    return 0;
  }
  MsgArg SendMsg(int message, MsgArg a, MsgArg, MsgArg, MsgArg) override {
    if (message == 253) changedSlots.push_back(static_cast<int>(a));
    return 0;
  }

 private:
  std::function<void()> test_;
};

void RunInMode(std::function<void()> test) {
  CModeController& controller = CModeController::GetInstance();
  controller.SetMaker(kGameMode, [&] { return std::make_unique<SlotMode>(test); });
  controller.Run(kGameMode, "");
}

std::vector<int> TakeChanges() { return std::exchange(changedSlots, {}); }

}  // namespace

TEST(Shortcuts, HoldAThingOncePerPageAndTellTheServer) {
  RunInMode([] {
    CClientContext context;
    const SHORTCUT_SLOT heal{1, 28, 10}, empty;
    context.SetShortcutSlot(1, 28, 10, 12);
    context.SetShortcutSlot(1, 28, 10, 2);
    EXPECT_EQ(TakeChanges(), (std::vector{12, 2}));
    context.SetShortcutSlot(1, 28, 10, 4);
    EXPECT_EQ(TakeChanges(), (std::vector{2, 4}));
    EXPECT_EQ(context.m_shortcutSlot[2], empty);
    EXPECT_EQ(context.m_shortcutSlot[4], heal);
    EXPECT_EQ(context.m_shortcutSlot[12], heal) << "on another page";
    context.SetShortcutSlot(1, 28, 9, 5);
    EXPECT_EQ(context.m_shortcutSlot[4], heal) << "another level is another thing";
    TakeChanges();
    context.SetShortcutSlot(1, 0, 5, 4);
    EXPECT_EQ(TakeChanges(), std::vector{4});
    EXPECT_EQ(context.m_shortcutSlot[4], empty);
    context.SetExtraShortcutSlot(1, 28, 10, 1);
    context.SetExtraShortcutSlot(1, 28, 10, 0);
    EXPECT_EQ(TakeChanges(), (std::vector{37, 37, 36}));
    context.SetShortcutSlot(1, 28, 10, 36);
    context.SetExtraShortcutSlot(1, 28, 10, 2);
    EXPECT_EQ(TakeChanges(), std::vector<int>());
  });
}

TEST(Shortcuts, KeepTheirNamesAndLevels) {
  CClientContext context;
  context.m_shortcutPage = 1;
  context.SetShortcutNameAndLevel("#28", 3, 10);
  context.SetShortcutNameAndLevel("#28", 4, 11);
  EXPECT_EQ(context.GetShortcutName(10), "#28");
  context.SetShortcutNameAndLevel("#28", 3, 12);
  EXPECT_EQ(context.GetShortcutName(10), "nothing");
  EXPECT_EQ(context.GetShortcutUseLevel(10), 0);
  context.SetShortcutName("#28", 0);
  EXPECT_EQ(context.GetShortcutName(11) + context.GetShortcutName(12), "nothingnothing");
  EXPECT_EQ(context.GetShortcutName(0), "#28");
  context.SetShortcutNameAndLevel("", 7, 0);
  EXPECT_EQ(context.GetShortcutName(0), "nothing");
  EXPECT_EQ(context.GetShortcutUseLevel(0), 0);
  EXPECT_EQ(context.GetShortcutName(36), "nothing");
}

TEST(HotKeys, SkipTheHiddenOnesOfTheSecondList) {
  CLuaHost host;
  host.Reset();
  ASSERT_EQ(luaL_dostring(host.GetState(),
                          "function GetOriginalHotKeyListSize(list) return 40 end "
                          "function GetHotKey(list, index) return list, index, 'F1', 'help' end"),
            0);
  CClientContext context;
  EXPECT_EQ(context.GetHotKeyCount(0), 0) << "before the scripts are there";
  context.m_luaHost = &host;
  EXPECT_EQ(context.GetHotKeyCount(0), 40);
  EXPECT_EQ(context.GetHotKeyCount(1), 37);
  EXPECT_EQ(context.GetHotKeyIndex(0, 36), 36);
  const int kIndexes[][2] = {{0, 0}, {29, 29}, {30, 31}, {34, 35}, {35, 38}, {36, 39}, {37, -1}};
  for (const auto& [position, index] : kIndexes) EXPECT_EQ(context.GetHotKeyIndex(1, position), index) << position;
  const HotKeyInfo info = context.GetHotKeyInfo(1, 5);
  EXPECT_EQ(info.first * 100 + info.second, 205);
  EXPECT_EQ(info.firstText + info.secondText, "F1help");
}

TEST(Quests, KnownOnesOnlyChangeTheirState) {
  CClientContext context;
  PlayerQuest quest;
  quest.id = 7;
  quest.isActive = 1;
  quest.huntCount = 2;
  EXPECT_TRUE(context.SetQuestState(quest));
  quest.isActive = quest.huntCount = 0;
  EXPECT_FALSE(context.SetQuestState(quest));
  ASSERT_EQ(context.m_questList.size(), 1u);
  EXPECT_EQ(context.m_questList.front().isActive, 0);
  EXPECT_EQ(context.m_questList.front().huntCount, 2);
}
