#include <gtest/gtest.h>

#include <lua.hpp>

#include "data/client_context.h"
#include "platform/window/window.h"
#include "replay/replay_mgr.h"
#include "ui/chat_wnd.h"
#include "ui/edits/edit_ctrl.h"
#include "ui/input/keys.h"
#include "ui/run_in_mode.h"
#include "ui/test_wnd.h"

namespace {

class TestChat : public UIChatWnd {
 public:
  void OnCreate(int, int) override {
    m_panel = MakeChild<UIWindow>(0, 80, 600, 20);
    m_edit = m_panel->MakeChild<UIEditCtrl>(100, 2, 400, 16);
    m_names = m_panel->MakeChild<UIEditCtrl>(2, 2, 90, 16);
  }
  UIEditCtrl* GetInputEdit() const override { return m_edit; }
  UIEditCtrl* GetWhisperNameBox() const override { return m_names; }
  void ToggleInputLine() override {
    UIWindowMgr& windows = UIWindowMgr::GetInstance();
    windows.m_chatInputShown = !windows.m_chatInputShown;
    LayOutInputLine();
  }
  void LayOutInputLine() override {
    UIWindowMgr& windows = UIWindowMgr::GetInstance();
    windows.SetFocusEdit(windows.m_chatInputShown ? m_edit : nullptr);
  }
  void SaveChatLog() override {}

 private:
  UIWindow* m_panel = nullptr;
  UIEditCtrl *m_edit = nullptr, *m_names = nullptr;
};

// In the game, with the windows 0 and 13 open and keys bound by a script.
class KeyInput : public testing::Test, public WindowMgrFixture {
 protected:
  KeyInput() {
    windows.m_recentIds.clear();
    for (const WindowId id : {kWndBasicInfo, kWndItem, kWndOption, kWndEscOption, kWndEmotionList, kWndShortCut,
                              kWndNewSkillList, kWndSayDialog, kWndMinimapZoom}) {
      windows.AddWindowSpecs({{.id = id, .make = New<TestWnd>}});
    }
    windows.AddWindowSpecs({{.id = kWndNewChat, .make = New<TestChat>, .size = {600, 100}}});
    host.Reset();
    CClientContext::GetInstance().m_luaHost = &host;
    EXPECT_EQ(luaL_dostring(host.GetState(), R"(
      local keys = {["76 18"] = 111, ["76 17"] = 4, ["76 16"] = 12, ["112 0"] = 0, ["120 0"] = 113, ["13 0"] = 131}
      function GetBehaviorOfHotKey(key, modifier) return keys[key .. " " .. modifier] or -1 end
      function GetOriginalHotKeyListSize() return 0 end)"),
              0);
    Make(kWndBasicInfo);
    Make(kWndOption);
    Make(kWndShortCut);
  }
  ~KeyInput() override { CClientContext::GetInstance().m_luaHost = nullptr; }

  void InGame(const std::function<void()>& run) { RunInMode(kGameMode, run); }
  bool Press(int key, int modifier = 0, bool isFirst = true) {
    if (modifier) platform::HoldKey(modifier, true);
    const bool isUsed = windows.ProcessKeyDown(key, 0, isFirst);
    if (modifier) platform::HoldKey(modifier, false);
    return isUsed;
  }
  bool IsOpen(int id) const { return windows.GetWindow(id) != nullptr; }

  CLuaHost host;
};

}  // namespace

TEST_F(KeyInput, LettersAreHotKeysUnlessSomebodyTypes) {
  enum { kNothing, kChat, kWindow };
  const struct {
    int typesIn, key, modifier;
    bool isHotKey;
    int keyToText;
  } kCases[] = {
      {kNothing, 'L', kKeyAlt, true, 0}, {kNothing, 'L', 0, false, 0},        {kNothing, kKeyF1, 0, true, 0},
      {kChat, 'L', kKeyShift, false, 1}, {kChat, 'L', kKeyCtrl, true, 0},     {kChat, 'L', 0, false, 1},
      {kChat, kKeyF1, 0, true, 0},       {kWindow, 'L', kKeyCtrl, true, 0},   {kWindow, 'L', 0, false, 1},
      {kWindow, kKeyF1, 0, true, 0},     {kWindow, 'L', kKeyShift, false, 1},
  };
  InGame([&] {
    TestChat* chat = static_cast<TestChat*>(windows.MakeWindow(kWndNewChat));
    UIWindow* edit = windows.GetWindow(kWndOption)->MakeChild<UIEditCtrl>(5, 5, 50, 16);
    for (const auto& c : kCases) {
      windows.m_chatInputShown = c.typesIn == kChat;
      windows.SetFocusEdit(c.typesIn == kChat ? chat->GetInputEdit() : c.typesIn == kWindow ? edit : nullptr);
      EXPECT_EQ(Press(c.key, c.modifier), c.isHotKey) << c.typesIn << " " << c.key << " " << c.modifier;
      EXPECT_EQ(windows.m_keyToText, c.keyToText) << c.typesIn << " " << c.key << " " << c.modifier;
      EXPECT_FALSE(Press(c.key, c.modifier, false)) << "held keys run nothing again";
    }
  });
}

TEST_F(KeyInput, HotKeysDoWhatTheyAreBoundTo) {
  InGame([&] {
    Press('L', kKeyAlt);
    EXPECT_TRUE(IsOpen(kWndEmotionList));
    Press('L', kKeyAlt);
    EXPECT_FALSE(IsOpen(kWndEmotionList));
    TestWnd::TakeLog();
    Press('L', kKeyShift);
    EXPECT_EQ(TestWnd::TakeLog(), "36 message 41 3,1|") << "place 12: the fourth of the second row";

    windows.m_minimapArgb = 0xAAFFFFFF;
    const std::pair<bool, std::uint32_t> kSteps[] = {
        {true, 0xFFFFFFFF}, {true, 0xAAFFFFFF}, {false, 0xAAFFFFFF}, {true, 0xFFFFFFFF}};
    for (const auto& [isOpen, color] : kSteps) {
      Press(kKeyF1 + 8);
      EXPECT_EQ(IsOpen(kWndMinimapZoom), isOpen);
      EXPECT_EQ(windows.m_minimapArgb, color);
    }

    g_isReplayPlayback = 1;
    Press('L', kKeyAlt);
    EXPECT_FALSE(IsOpen(kWndEmotionList)) << "not in a replay";
    g_isReplayPlayback = 0;
  });
}

TEST_F(KeyInput, EscClosesOneThingAtATime) {
  InGame([&] {
    auto* chat = static_cast<TestChat*>(windows.MakeWindow(kWndNewChat));
    windows.m_inputLineToggle = 1;
    chat->ToggleInputLine();
    Make(kWndItem);
    windows.MakeWindow(kWndPetInfo);  // refused: nothing to close
    Press(kKeyEsc);
    EXPECT_FALSE(windows.m_chatInputShown);
    EXPECT_TRUE(IsOpen(kWndItem));
    g_toldMode.clear();
    Press(kKeyEsc, 0, false);
    EXPECT_TRUE(IsOpen(kWndItem)) << "held";
    Press(kKeyEsc);
    EXPECT_FALSE(IsOpen(kWndItem));
    EXPECT_EQ(g_toldMode, "40 0|");
    Press(kKeyEsc);
    EXPECT_FALSE(IsOpen(kWndOption));
    for (const bool isOpen : {true, false, true}) {
      Press(kKeyEsc);
      EXPECT_EQ(IsOpen(kWndEscOption), isOpen);
    }
    windows.m_inputLineToggle = 0;
  });
}

TEST_F(KeyInput, EnterReachesWhoeverWaitsForIt) {
  InGame([&] {
    TestWnd::TakeLog();
    Press(kKeyEnter);
    EXPECT_EQ(TestWnd::TakeLog(), "0 message 0 0,0|13 message 0 0,0|36 message 0 0,0|") << "every frame, once";
    Make(kWndSayDialog);
    TestWnd::TakeLog();
    EXPECT_TRUE(Press(kKeyEnter));
    EXPECT_EQ(TestWnd::TakeLog(), "16 message 0 0,0|");
    EXPECT_FALSE(Press(kKeyDown));
    EXPECT_EQ(TestWnd::TakeLog(), "16 message 19 0,0|");
  });
}

TEST_F(KeyInput, TabGoesRoundTheEdits) {
  UIWindow* option = windows.GetWindow(kWndOption);
  UIWindow* edits[3];
  for (int i = 0; i < 3; ++i) edits[i] = option->MakeChild<UIEditCtrl>(5, 5 + 20 * i, 50, 16);
  for (const int next : {0, 1, 2, 0}) {
    Press(kKeyTab);
    EXPECT_EQ(windows.GetFocusEdit(), edits[next]);
  }
  Press(kKeyTab, kKeyShift);
  EXPECT_EQ(windows.GetFocusEdit(), edits[2]);
  Press(kKeyTab, kKeyCtrl);
  EXPECT_EQ(windows.GetFocusEdit(), edits[2]);
}

TEST_F(KeyInput, EscAtTheLoginAsksWhetherToLeave) {
  windows.RemoveAllWindows();
  g_toldMode.clear();
  bool isYes = false;
  const auto answer = [&] { Press(isYes ? kKeyEnter : kKeyEsc); };
  RunInMode(
      kLoginMode, [&] { Press(kKeyEsc); }, answer);
  EXPECT_EQ(g_toldMode, "");
  isYes = true;
  RunInMode(
      kLoginMode, [&] { Press(kKeyEsc); }, answer);
  EXPECT_EQ(g_toldMode, "2 0|");
}

TEST_F(KeyInput, MacrosAreSaidToWhomTheChatIsSet) {
  CClientContext& context = CClientContext::GetInstance();
  context.m_chatMacros = {"안녕", "/sit"};
  std::string command;
  windows.m_runChatCommand = [&](std::string_view line) { command = line; };
  g_toldMode.clear();
  InGame([&] {
    windows.RunChatMacro(0);
    EXPECT_EQ(windows.GetChatText(), "안녕");
    context.m_chatMode = 1;
    windows.RunChatMacro(0);
    context.m_partyList.emplace_back();
    windows.RunChatMacro(0);
    windows.RunChatMacro(1);
    windows.RunChatMacro(2);
    windows.UseEmotionHotKey(211);
  });
  EXPECT_EQ(command, "/sit");
  EXPECT_EQ(g_toldMode, "6 0|6 0|66 0|31 35|");
  context.m_partyList.clear();
  context.m_chatMode = 0;
}

TEST(LetterKeys, StandForPlacesOfTheShortcutBar) {
  EXPECT_FALSE(FindLetterKey(0x0F0001));
  EXPECT_FALSE(FindLetterKey(0x100002)) << "held";
  const LetterKey o = *FindLetterKey(0x180001), dot = *FindLetterKey(0x340001);
  EXPECT_EQ((std::array{o.key, o.column, o.row}), (std::array<int, 3>{'O', 8, 1}));
  EXPECT_EQ((std::array{dot.key, dot.column, dot.row}), (std::array{190, 8, 0}));
}
