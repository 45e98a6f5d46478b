#include "app/modes/mode.h"

#include <gtest/gtest.h>

#include <chrono>

#include "app/app_window.h"
#include "app/modes/mode_messages.h"
#include "base/clock.h"

namespace {

std::vector<std::string> steps;

// Does one thing in its loop and writes down what happens to it.
class TestMode : public CMode {
 public:
  explicit TestMode(std::function<void(CMode&)> run) : run_(std::move(run)) { steps.push_back("made"); }
  ~TestMode() override { steps.push_back("gone"); }
  void OnInit(const std::string& name) override { steps.push_back("init " + name); }
  void OnExit() override { steps.push_back("exit"); }
  int OnRun() override {
    run_(*this);
    return 1;
  }

 private:
  std::function<void(CMode&)> run_;
};

TEST(ModeController, GivesEveryMapAModeOfItsOwnUntilThePlayerQuits) {
  CModeController& controller = CModeController::GetInstance();
  int maps = 0;
  controller.SetMaker(kLoginMode, [&] {
    return std::make_unique<TestMode>([&](CMode& mode) {
      EXPECT_EQ(controller.GetMode(), &mode);
      EXPECT_EQ(controller.GetGameMode(), nullptr);
      controller.ChangeMode(kGameMode, "a.rsw");
      EXPECT_EQ(mode.m_loopCond, 0);
    });
  });
  controller.SetMaker(kGameMode, [&] {
    EXPECT_EQ(controller.GetGameMode(), nullptr) << "between two modes";
    return std::make_unique<TestMode>([&](CMode& mode) {
      if (++maps == 1)
        controller.ChangeMode(kGameMode, "b.rsw");
      else
        mode.SendMsg(MM_QUIT);
    });
  });
  controller.Run(kLoginMode, "login.rsw");
  EXPECT_EQ(steps, (std::vector<std::string>{"made", "init login.rsw", "exit", "gone", "made", "init a.rsw", "exit",
                                             "gone", "made", "init b.rsw", "exit", "gone"}));
}

TEST(ModeController, MakesNothingOnceTheWindowWasClosed) {
  steps.clear();
  CModeController& controller = CModeController::GetInstance();
  controller.m_isRunning = 1;
  controller.SetMaker(kLoginMode, [] { return std::make_unique<TestMode>([](CMode&) { g_isQuitRequested = 1; }); });
  controller.Run(kLoginMode, "login.rsw");
  controller.Run(kLoginMode, "login.rsw");
  EXPECT_EQ(steps, (std::vector<std::string>{"made", "init login.rsw", "exit", "gone"}));
}

TEST(Mode, AFrameLastsATickButNotUnderAStoppedClock) {
  struct Idler : CMode {
    std::chrono::milliseconds Idle(int frames) {
      const auto start = std::chrono::steady_clock::now();
      for (int i = 0; i < frames; ++i) EXPECT_TRUE(BeginFrame());
      return std::chrono::duration_cast<std::chrono::milliseconds>(std::chrono::steady_clock::now() - start);
    }
  } mode;
  g_isQuitRequested = 0;
  EXPECT_GE(mode.Idle(11).count(), 10 * 15);
  FreezeClock(NowMs());
  EXPECT_LT(mode.Idle(1000).count(), 1000 * 8);
  ResumeClock();
}

TEST(Mode, KeepsTheNameOfAScreenshotUntilAnotherOneComes) {
  CMode mode;
  mode.SendMsg(MM_SCREENSHOT, ToMsgArg("party"));
  mode.SendMsg(MM_SCREENSHOT);
  EXPECT_EQ(mode.m_screenShotReq, 1);
  EXPECT_EQ(mode.m_screenShotName, "party");
}

}  // namespace
