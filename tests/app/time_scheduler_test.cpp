#include "app/time_scheduler.h"

#include <gtest/gtest.h>

TEST(TimeScheduler, RemovesWhatHasFinished) {
  ASSERT_TRUE(CTimeScheduler::CreateInstance());
  EXPECT_FALSE(CTimeScheduler::CreateInstance());
  CTimeScheduler& scheduler = *CTimeScheduler::GetInstance();
  struct Task : CSchedule {
    explicit Task(int& runs) : CSchedule(0, 10, kOnce), runs(runs) {}
    ~Task() override { runs += 100; }
    void Run(std::time_t now) override {
      CSchedule::Run(now);
      ++runs;
    }
    int& runs;
  };
  int runs = 0;
  EXPECT_EQ(scheduler.AddSchedule(nullptr), nullptr);
  CSchedule* task = scheduler.AddSchedule(std::make_unique<Task>(runs));
  scheduler.Process();
  EXPECT_EQ(runs, 0);
  task->m_lastRun -= 20;
  scheduler.Process();
  EXPECT_EQ(runs, 1);
  scheduler.Process();
  EXPECT_EQ(runs, 101);
  CTimeScheduler::DestroyInstance();
}
