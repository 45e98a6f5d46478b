#include "app/mouse_device.h"

#include <gtest/gtest.h>

#include <ostream>
#include <string>
#include <vector>

#include "app/modes/frame_timer.h"
#include "app/options.h"
#include "base/clock.h"
#include "platform/window/window.h"
#include "render/d3d_device.h"

namespace {

struct Poll {
  std::uint32_t after;  // milliseconds since the poll before
  bool isDown;
  int dx;
  int state;
};

struct Press {
  const char* name;
  std::vector<Poll> polls;
};
void PrintTo(const Press& press, std::ostream* out) { *out << press.name; }

class MouseButtons : public testing::TestWithParam<Press> {};

TEST_P(MouseButtons, TellWhatHappenedSinceTheLastPoll) {
  std::uint32_t now = 5000;
  FreezeClock(now);
  CMouseDevice& mouse = CMouseDevice::GetInstance();
  mouse.Create();
  for (const Poll& poll : GetParam().polls) {
    FreezeClock(now += poll.after);
    platform::PushMouse({.dx = poll.dx, .isLeftDown = poll.isDown, .isRightDown = poll.isDown});
    mouse.Poll();
    EXPECT_EQ(mouse.m_leftState, poll.state) << now;
    EXPECT_EQ(mouse.m_rightState, poll.state) << now;
  }
}

using M = CMouseDevice;
const Press kPresses[] = {
    {"Held", {{0, 1, 0, M::kPressed}, {16, 1, 0, M::kHeld}, {16, 0, 0, M::kReleased}, {16, 0, 0, M::kUp}}},
    {"ThreeClicks",
     {{0, 1, 0, M::kPressed},
      {50, 0, 0, M::kReleased},
      {250, 1, 0, M::kDoubleClick},
      {50, 0, 0, M::kReleased},
      {250, 1, 0, M::kPressed}}},
    {"MovedBetweenClicks", {{0, 1, 0, M::kPressed}, {50, 0, 3, M::kReleased}, {250, 1, 0, M::kPressed}}},
    {"SlowClicks", {{0, 1, 0, M::kPressed}, {50, 0, 0, M::kReleased}, {450, 1, 0, M::kPressed}}},
};
INSTANTIATE_TEST_SUITE_P(, MouseButtons, testing::ValuesIn(kPresses),
                         [](const auto& press) { return std::string(press.param.name); });

TEST(MouseDevice, MovesItsOwnCursorInFullScreenOnly) {
  CMouseDevice& mouse = CMouseDevice::GetInstance();
  CD3DDevice::GetInstance().m_width = 640;
  CD3DDevice::GetInstance().m_height = 480;
  mouse.Create();
  platform::PushMouse({.dx = 50});
  mouse.Poll();
  EXPECT_EQ(mouse.m_x, 320);
  CD3DDevice::GetInstance().m_isFullscreen = true;
  const int places[][4] = {{50, 10, 370, 250}, {-9999, 0, 0, 250}, {9999, 9999, 639, 479}};
  for (const auto& [dx, dy, x, y] : places) {
    platform::PushMouse({.dx = dx, .dy = dy});
    mouse.Poll();
    EXPECT_EQ(mouse.m_x, x);
    EXPECT_EQ(mouse.m_y, y);
  }
}

TEST(FrameTimer, CountsWholeTicksAndKeepsTheRest) {
  FreezeClock(1000000);
  SetFrameRate(60);
  FreezeClock(1000050);
  EXPECT_EQ(GetFrameTicks(), 3u);  // 48 ms
  FreezeClock(1000063);
  EXPECT_EQ(GetFrameTicks(), 0u);
  FreezeClock(1000064);
  EXPECT_EQ(GetFrameTicks(), 1u);
  g_isFixedStep = 0;
  FreezeClock(1000130);
  EXPECT_EQ(GetFrameTicks(), 1u);
  g_isFixedStep = 1;
  FreezeClock(1000143);
  EXPECT_EQ(GetFrameTicks(), 0u) << "time goes on without fixed steps too";
}

}  // namespace
