#include <gtest/gtest.h>

#include "data/client_context.h"
#include "login/login_run.h"
#include "login/windows/select_char_wnd.h"
#include "render/renderer.h"
#include "sample/ui/makers.h"
#include "ui/edits/edit_ctrl.h"
#include "ui/window_finder.h"

namespace {

// Everything by clicks and keys, in the client's own windows.
class CharacterLife : public LoginRun {
 protected:
  void AddPictures(SampleFiles& files) override {
    art::AddButtons(files);
    art::AddCharacterWindows(files);
    art::AddLoginWindows(files);
    art::AddScrollBars(files);
    art::AddKeypad(files);
  }
  Script::Condition UntilOpen(int window) {
    return [=] { return UIWindowMgr::GetInstance().GetWindow(window) != nullptr; };
  }
  // What the list says once the server has answered.
  Script::Condition UntilNamed(const std::string& name) {
    return [this, name] {
      const bool isReady = GetState() == kStateSelectChar && Login().m_nextState == -1 && GetBoxText().empty();
      return isReady && (Login().m_charList.empty() ? name.empty() : Login().m_charList[0].name == name);
    };
  }
};

TEST_F(CharacterLife, GoesFromItsMakingOverANewNameToItsEnd) {
  options.deletionDelay = -2;  // the time of waiting is over at once
  const auto play = [this]() -> Script {
    co_await UntilState(kStateServerList);
    co_await Push(kWndSelectServer, kBtnOk);
    co_await UntilOpen(kWndSelectChar);

    co_await Push(kWndSelectChar, UISelectCharWnd::kMake);
    co_await Type("Ro");
    co_await Push(kWndMakeChar, kBtnOk);
    co_await AnswerBox();  // too short: the next one takes its place
    co_await Type("Robin");
    co_await Push(kWndMakeChar, kBtnOk);
    co_await UntilNamed("Robin");

    co_await Click(140, 155, true);  // the first place
    const UIWindow* menu = UIWindowMgr::GetInstance().GetWindow(kWndMenu);
    EXPECT_TRUE(menu) << "to move and to rename";
    if (!menu) co_return;
    co_await Click(menu->m_x + 8, menu->m_y + 20);
    co_await UntilOpen(kWndChangeName);
    co_await Click(WindowFinder::Find<UIEditCtrl>(kWndChangeName));  // selects the old name
    co_await Type("Sparrow");
    co_await Press(kEnter);
    co_await AnswerBox();
    co_await AnswerBox();
    co_await UntilNamed("Sparrow");

    co_await Push(kWndSelectChar, UISelectCharWnd::kReserveDeletion);
    co_await [this] { return Login().m_charList[0].deletionTime != 0 && Login().m_nextState == -1; };
    co_await Push(kWndSelectChar, UISelectCharWnd::kDelete);
    co_await AnswerBox();
    co_await [] { return UIWindowMgr::GetInstance().m_modalWnd != nullptr; };
    co_await Type("901231");
    co_await Press(kEnter);
    co_await UntilNamed("");

    co_await Press(kEnter);
    co_await Type("Wren");
    co_await Press(kEnter);
    co_await UntilNamed("Wren");
    Press(kEnter);
  };
  Run(play());
  EXPECT_EQ(said, (std::vector<std::string>{"21", "1213", "1214", "19"}));
  EXPECT_EQ(enteredMap, "pondvillage.rsw");
}

TEST_F(CharacterLife, NothingOfTheLastCharacterIsLeft) {
  CClientContext& context = CClientContext::GetInstance();
  context.m_jobOverride.fill(1002);
  context.m_autoReply = context.m_equipOpen = context.m_battleSide = 1;
  context.m_shopTitle = "Apples";
  context.m_mailList.resize(1);
  g_screenWaveCount = 10000;
  const auto play = [this]() -> Script {
    co_await UntilState(kStateServerList);
    co_await Press(kEnter);
    co_await UntilOpen(kWndSelectChar);
    CModeController::GetInstance().Quit();
  };
  Run(play());
  EXPECT_EQ(context.m_jobOverride, (std::array{-1, -1, -1}));
  EXPECT_EQ(context.m_autoReply + context.m_battleSide + context.m_equipOpen + g_screenWaveCount, 0);
  EXPECT_TRUE(context.m_shopTitle.empty() && context.m_mailList.empty());
}

TEST_F(CharacterLife, TheQuestionForANewNameGoesWhenAnotherIsChosen) {
  const auto play = [this]() -> Script {
    co_await UntilState(kStateServerList);
    AddChar("Robin", 0);
    AddChar("Wren", 1);
    co_await Press(kEnter);
    co_await UntilOpen(kWndSelectChar);
    UIWindowMgr::GetInstance().Tell(kWndSelectChar, UM_COMMAND, UISelectCharWnd::kRename);
    co_await UntilOpen(kWndChangeName);
    const UIWindow* question = UIWindowMgr::GetInstance().GetWindow(kWndChangeName);
    const Point middle{question->m_x + question->m_w / 2, question->m_y + 30};
    const UIWindow* select = UIWindowMgr::GetInstance().GetWindow(kWndSelectChar);
    co_await Click(select->m_x + 500, select->m_y + 30);  // beside all
    EXPECT_EQ(UIWindowMgr::GetInstance().HitTest(middle.x, middle.y), question);
    co_await Click(select->m_x + 240, select->m_y + 60);  // the second place
    EXPECT_EQ(g_selectedSlot, 1);
    Press(kEnter);
  };
  Run(play());
  EXPECT_EQ(said, std::vector<std::string>());
  EXPECT_EQ(enteredMap, "pondvillage.rsw");
}

// The keys change their places after each press; the client tells the server places, not digits.
TEST_F(CharacterLife, IsGuardedByASecondPassword) {
  options.needsCode = true;
  constexpr int kDigits = 249, kNext = 174;
  const auto make = [&]() -> Script {
    co_await UntilState(kStateServerList);
    co_await Press(kEnter);
    co_await UntilOpen(kWndSecondPasswordEdit);
    for (const int last : {kNext, int{kBtnOk}}) {
      for (const int key : {1, 9, 0, 4}) co_await Push(kWndSecondPasswordEdit, kDigits + key);
      co_await Push(kWndSecondPasswordEdit, last);
    }
    co_await AnswerBox();
    co_await Frames(5);
    EXPECT_FALSE(UIWindowMgr::GetInstance().GetWindow(kWndSecondPasswordEdit));
    CModeController::GetInstance().Quit();
  };
  Run(make());
  EXPECT_TRUE(server->accounts.Get("Narae").IsCode("1904"));
  EXPECT_NE(server->accounts.Get("Narae").codeHash, "1904");

  CClientContext::GetInstance().m_ticket.isGiven = true;
  const auto enterCode = [&]() -> Script {
    co_await UntilState(kStateServerList);
    co_await Press(kEnter);
    for (const int wrong : {1, 0}) {
      co_await UntilOpen(kWndSecondPasswordInput);
      for (const int key : {1, 9, 0, 4 + wrong}) co_await Push(kWndSecondPasswordInput, kDigits + key);
      co_await Push(kWndSecondPasswordInput, kBtnOk);
      if (wrong) co_await AnswerBox();
      co_await Frames(5);
    }
    EXPECT_FALSE(UIWindowMgr::GetInstance().GetWindow(kWndSecondPasswordInput));
    CModeController::GetInstance().Quit();
  };
  Run(enterCode());
  EXPECT_EQ(said, (std::vector<std::string>{"1889", "1892"}));
}

}  // namespace
