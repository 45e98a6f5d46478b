#include <gtest/gtest.h>

#include "app/client_info.h"
#include "app/mouse_device.h"
#include "ui/window_mgr.h"

namespace {

class LoginBackground : public testing::Test {
 protected:
  LoginBackground() { m_windows.SetScreenSize(800, 600); }

  // Presses at a place and moves by (5, -7).
  void Drag(int x, int y) {
    CMouseDevice& mouse = CMouseDevice::GetInstance();
    mouse.m_x = x, mouse.m_y = y, mouse.m_dx = 5, mouse.m_dy = -7;
    for (const int state : {CMouseDevice::kPressed, CMouseDevice::kHeld, CMouseDevice::kReleased}) {
      mouse.m_leftState = state;
      m_windows.DrawLoginBackground();
    }
  }

  UIWindowMgr m_windows;
};

}  // namespace

TEST_F(LoginBackground, PartsFollowTheMouse) {
  g_serviceType = kServiceAmerica;
  g_backgroundVariant = 0;
  Drag(100, 100);
  EXPECT_EQ(Point(m_windows.m_loginPanelX, m_windows.m_loginPanelY), Point(5, -7));
  Drag(700, 500);
  EXPECT_EQ(Point(m_windows.m_loginBadgeX, m_windows.m_loginBadgeY), Point(5, -7));
  Drag(600, 100);
  EXPECT_EQ(Point(m_windows.m_gradeMarkX, m_windows.m_gradeMarkY), Point(800 - 203 - 10 + 5, 10 - 7));
  Drag(600, 541);
  EXPECT_EQ(m_windows.m_loginTapeY, 0) << "not above its place";
  Drag(400, 300);
  EXPECT_EQ(m_windows.m_loginDragPart, 0);

  g_backgroundVariant = 1;
  Drag(600, 100);
  EXPECT_EQ(m_windows.m_loginSpareX, 5) << "it lies over the grade mark";
  EXPECT_EQ(m_windows.m_gradeMarkX, 592);
}

TEST_F(LoginBackground, GradeMarkAtTheEdgeGoesBack) {
  m_windows.m_gradeMarkX = -5, m_windows.m_gradeMarkY = 7;
  Drag(10, 30);
  EXPECT_EQ(Point(m_windows.m_gradeMarkX, m_windows.m_gradeMarkY), Point(587, 10));
}
