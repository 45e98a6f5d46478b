#include <gtest/gtest.h>

#include "data/client_context.h"
#include "data/open_window.h"
#include "game/game_mode.h"

namespace {

class StatusMode : public CGameMode {
 public:
  explicit StatusMode(std::function<void()> test) : test_(std::move(test)) {}
  void OnInit(const std::string&) override {}
  void OnExit() override {}
  int OnRun() override {
    test_();
    CModeController::GetInstance().m_isRunning = 0;
    return 0;
  }

 private:
  std::function<void()> test_;
};

}  // namespace

TEST(Status, IsRedrawnWhenItsPairsAgree) {
  CModeController& controller = CModeController::GetInstance();
  controller.SetMaker(kGameMode, [&] {
    return std::make_unique<StatusMode>([] {
      CClientContext context;
      OpenWindow info(kWndBasicInfo);
      const auto isRedrawn = [&] { return std::exchange(info.m_isDirty, 0) == 1; };
      context.SetMaxHp(400);
      EXPECT_TRUE(isRedrawn());
      context.SetHp(500);
      EXPECT_EQ(context.m_hp, 500);
      EXPECT_FALSE(isRedrawn());
      context.SetMaxHp(499);
      EXPECT_FALSE(isRedrawn());
      context.SetMaxHp(600);
      EXPECT_TRUE(isRedrawn());
      context.SetHp(500);
      EXPECT_FALSE(isRedrawn()) << "nothing has changed";
    });
  });
  controller.Run(kGameMode, "");
}

TEST(Character, NameIsKeptWholeAndBounded) {
  CClientContext context;
  EXPECT_EQ(context.GetCharName(), "");
  context.SetCharName("용감한 기사");
  EXPECT_EQ(context.GetCharName(), "용감한 기사");
  context.SetCharName(std::string(100, 'x'));
  EXPECT_EQ(context.GetCharName(), std::string(63, 'x'));
}
