#include <gtest/gtest.h>

#include "app/mouse_device.h"
#include "ui/test_wnd.h"

namespace {

using Mouse = CMouseDevice;

// Windows 8 at (0, 0) and 13 at (100, 0), both 200 x 100; 13 lies above.
class MouseInput : public testing::Test, public WindowMgrFixture {
 protected:
  MouseInput() {
    windows.AddWindowSpecs({{.id = kWndItem, .make = New<TestWnd>, .size = {200, 100}},
                            {.id = kWndOption, .make = New<TestWnd>, .size = {200, 100}, .place = PlaceAt(100, 0)},
                            {.id = kWndComboBox, .make = New<TestWnd>, .size = {50, 50}, .place = PlaceAt(300, 300)}});
    item = Make(kWndItem);
    option = Make(kWndOption);
    Pass(600, 400);
    TestWnd::TakeLog();
  }
  ~MouseInput() override { Mouse::GetInstance() = Mouse(); }

  int Pass(int x, int y, int left = 0, int right = 0, int wheel = 0) {
    Mouse& mouse = Mouse::GetInstance();
    mouse.m_x = x, mouse.m_y = y, mouse.m_leftState = left, mouse.m_rightState = right, mouse.m_wheel = wheel;
    return windows.ProcessInput();
  }
  std::string Hear(int x, int y, int left = 0, int right = 0, int wheel = 0) {
    TestWnd::TakeLog();
    Pass(x, y, left, right, wheel);
    return TestWnd::TakeLog();
  }

  TestWnd *item, *option;
};

class LetsThrough : public TestWnd {
  bool IsPassThrough() const override { return true; }
};

}  // namespace

TEST_F(MouseInput, ReachesTheTopWindowUnderIt) {
  EXPECT_EQ(Hear(50, 40), "8 move 50,40|");
  EXPECT_EQ(Hear(50, 40), "8 hover 50,40|");
  EXPECT_EQ(Hear(150, 40), "13 move 50,40|8 move -1,-1|") << "the one it left may drop its look";
  EXPECT_EQ(Hear(150, 40, Mouse::kPressed), "13 down 50,40|13 hover 50,40|");
  EXPECT_EQ(Hear(150, 40, Mouse::kDoubleClick), "13 double 50,40|13 hover 50,40|");
  EXPECT_EQ(Hear(150, 40, Mouse::kReleased, Mouse::kPressed, 120),
            "13 right 50,40|13 hover 50,40|13 wheel 120,0|13 up 50,40|");
  EXPECT_EQ(Hear(400, 40), "13 move 300,40|") << "over the world";
  EXPECT_EQ(Hear(401, 40), "");
  EXPECT_EQ(Pass(400, 40), 0);
  EXPECT_EQ(Pass(150, 40), 1);

  Pass(50, 40, Mouse::kPressed);
  EXPECT_EQ(Hear(150, 40), "8 move 150,40|") << "a press brings a window to the front";
  option->SetShow(0);
  item->SetShow(0);
  EXPECT_EQ(Pass(150, 40), 0);
  windows.AddWindow(new LetsThrough);
  windows.m_windowList.back()->Create(640, 480);
  EXPECT_EQ(Pass(150, 40), 2);

  item->SetShow(1);
  windows.BringToFront(item);
  Pass(400, 40, Mouse::kPressed);
  EXPECT_EQ(windows.m_windowList.back(), item) << "a press that goes through to the world covers no window";
}

TEST_F(MouseInput, ACaptureTakesAll) {
  windows.SetCapture(item);
  EXPECT_EQ(Hear(500, 400, Mouse::kDoubleClick), "8 down 500,400|8 double 500,400|8 move 500,400|");
  EXPECT_EQ(Pass(500, 400, Mouse::kHeld), 1);
  windows.DeferDelete(item);
  EXPECT_EQ(Hear(500, 400, Mouse::kHeld), "");
  EXPECT_EQ(windows.GetCapture(), nullptr);
}

// Another window has taken the mouse: no button was let go for us.
TEST_F(MouseInput, ALostPressEndsBesideItsWindow) {
  windows.SetCapture(item);
  EXPECT_EQ(Hear(50, 40), "8 up -1,-1|8 move 50,40|");
  EXPECT_EQ(windows.GetCapture(), nullptr);
}

TEST_F(MouseInput, ButtonsMayBeSwapped) {
  Mouse::GetInstance().m_isSwapped = 1;
  EXPECT_EQ(Hear(50, 40, 0, Mouse::kPressed), "8 down 50,40|8 move 50,40|");
}

TEST_F(MouseInput, ACameraTurnThatEndsOverAWindowIsNoClick) {
  Pass(400, 400, 0, Mouse::kPressed);
  Pass(50, 40, 0, Mouse::kHeld);
  EXPECT_EQ(Hear(50, 40, 0, Mouse::kReleased), "8 hover 50,40|");
  Pass(50, 40, 0, Mouse::kPressed);
  EXPECT_EQ(Hear(50, 40, 0, Mouse::kReleased), "8 hover 50,40|8 right up 50,40|");

  windows.AddWindowSpecs({{.id = kWndNewChat, .make = New<LetsThrough>, .size = {50, 50}, .place = PlaceAt(400, 300)}});
  Make(kWndNewChat);
  Pass(410, 310, 0, Mouse::kPressed);
  Pass(50, 40, 0, Mouse::kHeld);
  EXPECT_EQ(Hear(50, 40, 0, Mouse::kReleased), "8 hover 50,40|") << "it began over the chat";
}

TEST_F(MouseInput, APressBesideAListClosesIt) {
  Make(kWndComboBox);
  Pass(310, 310, Mouse::kPressed);
  EXPECT_TRUE(windows.GetWindow(kWndComboBox));
  Pass(400, 310, Mouse::kPressed);
  EXPECT_FALSE(windows.GetWindow(kWndComboBox));
  item->m_answer = [this] { Make(kWndComboBox); };
  Pass(50, 40, Mouse::kPressed);
  EXPECT_TRUE(windows.GetWindow(kWndComboBox)) << "that press has opened it";
}

// A window that goes in the middle of a click hears no more of it.
TEST_F(MouseInput, AWindowMayGoInItsOwnAnswer) {
  item->m_answer = [this] { windows.RemoveAllWindows(); };
  EXPECT_EQ(Hear(50, 40, Mouse::kPressed, Mouse::kReleased, 120), "8 down 50,40|");
  EXPECT_EQ(windows.m_hoverWnd, nullptr);
}
