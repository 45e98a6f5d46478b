#include "ui/dialogs/dialogs.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "app/modes/mode.h"
#include "app/modes/mode_messages.h"
#include "app/setup_settings.h"
#include "data/tables/tip_table.h"
#include "game/game_mode.h"
#include "login/login_messages.h"
#include "platform/files.h"
#include "temp_folder.h"
#include "ui/buttons/button.h"
#include "ui/control_id.h"
#include "ui/dialogs/choice_wnd.h"
#include "ui/dialogs/esc_option_wnd.h"
#include "ui/dialogs/tip_of_the_day_wnd.h"
#include "ui/manager/player_settings.h"

namespace {

// The buttons of the menus that leave the game, by their ids.
constexpr int kFirstChoice = 176, kLeave = 207, kRise = 309, kDetailLevel = 324, kOptions = 325, kHotKeys = 326,
              kOtherCharacter = 327, kSavePoint = 328;

using Asked = std::vector<std::pair<int, int>>;

// Runs a piece of a test as the game mode, and notes what it's asked for.
class AskedMode : public CGameMode {
 public:
  using Body = std::function<void(Asked& asked)>;
  static void Run(Body body) {
    CModeController& modes = CModeController::GetInstance();
    modes.m_isRunning = 1;
    modes.SetMaker(kGameMode, [&] { return std::make_unique<AskedMode>(std::move(body)); });
    modes.Run(kGameMode, "village.rsw");
    UIWindowMgr::GetInstance().RemoveAllWindows();
  }

  explicit AskedMode(Body body) : m_body(std::move(body)) {}
  void OnInit(const std::string&) override {}
  void OnExit() override {}
  void OnUpdate() override {}
  int OnRun() override {
    m_body(m_asked);
    CModeController::GetInstance().m_isRunning = 0;
    return 0;
  }
  MsgArg SendMsg(int message, MsgArg a, MsgArg /*b*/, MsgArg /*c*/, MsgArg /*d*/) override {
    m_asked.emplace_back(message, static_cast<int>(a));
    return 0;
  }

 private:
  Body m_body;
  Asked m_asked;
};

UIWindowMgr& Windows() { return UIWindowMgr::GetInstance(); }

}  // namespace

TEST(Dialogs, AskTheModeAndClose) {
  AddDialogs();
  const struct {
    int window, message, value;
    Asked asked;
    bool isOpen = false;
  } kCases[] = {{kWndQuit, UM_COMMAND, kFirstChoice, {{MM_RESTART, kWithOtherCharacter}}},
                {kWndQuit, UM_ENTER, 0, {{MM_LEAVE_GAME, 0}}},
                {kWndQuit, UM_COMMAND, kBtnCancel, {}},
                {kWndQuit, UM_COMMAND, 5, {}, true},
                {kWndRestart, UM_COMMAND, kFirstChoice, {{MM_RESTART, kAtSavePoint}}},
                {kWndRestart, UM_ENTER, 0, {{MM_RESTART, kWithOtherCharacter}}},
                {kWndRebirth, UM_COMMAND, kRise, {{MM_REVIVE_WITH_ITEM, 0}}},
                {kWndEscOption, UM_COMMAND, kOtherCharacter, {{MM_RESTART, kWithOtherCharacter}}},
                {kWndEscOption, UM_COMMAND, kLeave, {{MM_LEAVE_GAME, 0}}},
                {kWndEscOption, UM_ENTER, 0, {}, true},
                {kWndNoticeConfirm, UM_ENTER, 0, {{LM_RETURN_TO_LOGIN, 0}}, true},
                {kWndNoticeConfirm, UM_COMMAND, kBtnCancel, {{MM_QUIT, 0}}, true},
                {kWndWait, UM_COMMAND, kBtnCancel, {{LM_CANCEL_WAIT, 0}}, true}};
  AskedMode::Run([&](Asked& asked) {
    for (const auto& test : kCases) {
      UIWindow* window = Windows().MakeWindow(test.window);
      ASSERT_TRUE(window);
      window->SendMsg(nullptr, test.message, test.value);
      EXPECT_EQ(std::exchange(asked, {}), test.asked) << &test - kCases;
      EXPECT_EQ(Windows().GetWindow(test.window) != nullptr, test.isOpen) << &test - kCases;
    }
  });
}

TEST(Dialogs, MenuDependsOnWhetherThePlayerLives) {
  const struct {
    UIEscOptionWnd::MenuKind kind;
    std::vector<int> buttons;
    int height;
  } kCases[] = {{UIEscOptionWnd::kAlive, {kOtherCharacter, kDetailLevel, kOptions, kHotKeys, kLeave, kBtnCancel}, 162},
                {UIEscOptionWnd::kDead, {kSavePoint, kBtnCancel}, 70},
                {UIEscOptionWnd::kCanRise, {kRise, kSavePoint, kBtnCancel}, 93}};
  for (const auto& test : kCases) {
    UIEscOptionWnd menu;
    menu.m_menuKind = test.kind;
    menu.Create(280, 120);
    EXPECT_EQ(menu.m_h, test.height);
    std::vector<int> buttons;
    int y = 22;
    for (const int id : test.buttons) {
      const auto button = std::ranges::find(menu.m_buttons, id, &UIWindow::m_id);
      EXPECT_EQ(Point((*button)->m_x, (*button)->m_y), Point(29, y)) << id;
      y += 23;
    }
    EXPECT_EQ(std::ranges::count(menu.m_buttons, -100, &UIWindow::m_x), 8 - std::ssize(test.buttons));
  }
}

TEST(Dialogs, TipsFollowEachOtherRoundAndRound) {
  const TempFolder folder;
  platform::WriteFile("tipOfTheDay.txt", "one\r\n#\r\ntwo\r\n#\r\nthree\r\n#\r\n");
  ASSERT_EQ(CTipTable::GetTipsOfTheDay().GetCount(), 3);
  UITipOfTheDayWnd tips;
  tips.Create(280, 120);
  const int first = tips.m_tipIndex;
  for (const int next : {1, 2, 0}) {
    tips.SendMsg(nullptr, UM_COMMAND, kBtnNext);
    EXPECT_EQ(tips.m_tipIndex, (first + next) % 3);
  }
  for (const int back : {2, 1, 0}) {
    tips.SendMsg(nullptr, UM_ENTER);
    EXPECT_EQ(tips.m_tipIndex, (first + back) % 3);
  }
  const char* kSetting = "SHOWTIPSATSTARTUP";
  EXPECT_FALSE(PlayerSettings().GetNumber(kSetting));
  tips.SendMsg(nullptr, UM_COMMAND, kCheckBox, 0);
  EXPECT_EQ(PlayerSettings().GetNumber(kSetting), 0);
  EXPECT_EQ(g_showTipsAtStartup, 0);
}
