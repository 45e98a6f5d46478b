#include "data/jobs/player_sprite.h"

#include <gtest/gtest.h>

#include "base/clock.h"
#include "res/act_res.h"

namespace {

CActRes MakeActions(int frames, float delay) {
  CActRes actions;
  actions.m_actions = {CActAction(frames)};
  actions.m_delays = {delay};
  return actions;
}

}  // namespace

TEST(PlayerSprite, HeadgearKeepsStepWithTheHead) {
  constexpr std::uint32_t kStart = 0xFFFFFFF0;  // the clock wraps meanwhile
  const struct {
    int headFrames, frames, headFrame;
    float delay;
    std::uint32_t ms;
    int expected;  // -1: none of its own
  } kCases[] = {{8, 8, 3, 4, 0, -1},     {8, 20, 3, 4, 0, -1},    {8, 16, 3, 4, 0, 6},
                {8, 16, 3, 4, 95, 6},    {8, 16, 3, 4, 96, 7},    {8, 16, 3, 4, 192, 6},
                {1, 5, 0, 2.9f, 240, 0}, {1, 5, 0, 2.9f, 239, 4}, {1, 5, 0, 0.5f, 96, 1}};
  for (const auto& test : kCases) {
    FreezeClock(kStart + test.ms);
    const CActRes head = MakeActions(test.headFrames, 4), gear = MakeActions(test.frames, test.delay);
    int frame = -1;
    const CActMotion* motion = GetSyncedMotion(head, gear, 0, test.headFrame, kStart, frame);
    EXPECT_EQ(frame, test.expected) << &test - kCases;
    EXPECT_EQ(motion, test.expected < 0 ? nullptr : &gear.GetMotion(0, test.expected)) << &test - kCases;
  }
  ResumeClock();
}

TEST(PlayerSprite, ChildrenAreSmaller) {
  for (const auto& [job, scale] : {std::pair{4045, 0.75f}, {4030, 0.82f}, {4001, 1.0f}, {0, 1.0f}}) {
    EXPECT_FLOAT_EQ(GetJobSpriteScale(job), scale) << job;
  }
}
