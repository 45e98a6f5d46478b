#include <gtest/gtest.h>

#include "base/clock.h"
#include "data/client_context.h"

TEST(ServerClock, IsTheLocalOneLessItsOffsetAndAPacketsWay) {
  CClientContext context;
  FreezeClock(5000);
  context.SetServerTime(1000);
  FreezeClock(5100);
  EXPECT_EQ(context.GetServerTime(), 1028u);
}

TEST(ServerClock, GoesOnWhenTheServersTickWraps) {
  CClientContext context;
  FreezeClock(6000);
  context.SetServerTime(0xFFFFFFF0);
  FreezeClock(6100);
  context.AdjustServerTime(100);  // 16 ahead
  EXPECT_EQ(context.m_serverTimeOffset, 6000u);
  context.SetServerTime(10);
  context.AdjustServerTime(0xFFFFFFF0);  // near enough
  EXPECT_EQ(context.m_serverTimeOffset, 6090u);
}

// The second one's tick is about to wrap, and so only just behind the replay's.
TEST(ServerClock, IsSetByTheFirstWordOfAReplayAndByNoStaleOne) {
  CClientContext context;
  FreezeClock(6000);
  for (const std::uint32_t first : {0xA0000000, 0xFFFFF000}) {
    context.ResetForPlayback();
    context.AdjustServerTime(first);
    EXPECT_EQ(context.m_serverTimeOffset, 6000 - first);
  }
  context.SetServerTime(20'000'000);
  context.AdjustServerTime(0);
  EXPECT_EQ(context.m_serverTimeOffset, 6000 - 20'000'000u) << "everybody who walks would stand still";
}

TEST(ServerClock, JumpsAheadAtOnceAndGoesBackInSmallSteps) {
  CClientContext context;
  FreezeClock(6000);
  context.SetServerTime(2000);
  const struct {
    std::uint32_t sample, offset;
    int strikes;
  } kSteps[] = {{1800, 4000, 1}, {1800, 4000, 2}, {1800, 4000, 3}, {1900, 4000, 0},  // near enough
                {1800, 4000, 1}, {1856, 4000, 0}, {1855, 4000, 1}, {1800, 4000, 2},  // 144 ahead is near enough
                {1800, 4000, 3}, {1800, 4144, 0}, {2500, 3500, 0}};
  for (const auto& [sample, offset, strikes] : kSteps) {
    context.AdjustServerTime(sample);
    EXPECT_EQ(context.m_serverTimeOffset, offset) << sample;
    EXPECT_EQ(context.m_serverTimeStrikes, strikes) << sample;
  }
}
