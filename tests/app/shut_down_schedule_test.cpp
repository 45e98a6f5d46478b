#include "app/shut_down_schedule.h"

#include <gtest/gtest.h>

#include <functional>

#include "app/modes/mode.h"

namespace {

// Runs the function while a game mode exists.
void InGame(std::function<void()> action) {
  struct Mode : CMode {
    explicit Mode(std::function<void()> run) : run(std::move(run)) {}
    int OnRun() override {
      run();
      CModeController::GetInstance().Quit();
      return 0;
    }
    std::function<void()> run;
  };
  CModeController &controller = CModeController::GetInstance();
  controller.SetMaker(kGameMode, [&] { return std::make_unique<Mode>(action); });
  controller.Run(kGameMode, "");
}

}  // namespace

TEST(PartialShutDownSchedule, NoticesComeCloserToTheEnd) {
  struct Case {
    int secondsLeft;
    std::vector<int> notices;  // seconds before the end
  };
  const Case cases[] = {
      {1000, {900, 600, 300, 180, 60}},
      {5000, {3000, 900, 600, 300, 180, 60}},
      {10000, {6400, 2800, 900, 600, 300, 180, 60}},
      {-5, {-3605}},
  };
  InGame([&] {
    for (const Case &test : cases) {
      constexpr std::time_t kStart = 1000000;
      const std::time_t end = kStart + test.secondsLeft;
      CPartialShutDownSchedule task(kStart, 3600, CSchedule::kRegular);
      task.Init(CTimeValue(end), CTimeValue(kStart));
      std::vector<int> notices;
      for (std::time_t now = kStart; now < kStart + 20000 && task.m_active; ++now) {
        if (!task.IsDue(now)) continue;
        task.Run(now);
        if (task.m_active) notices.push_back(static_cast<int>(end - now));
      }
      ASSERT_EQ(notices.size(), test.notices.size()) << test.secondsLeft;
      for (std::size_t i = 0; i < notices.size(); ++i) EXPECT_NEAR(notices[i], test.notices[i], 7);
    }
  });
}
