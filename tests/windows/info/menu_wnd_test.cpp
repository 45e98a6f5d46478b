#include "windows/info/menu_wnd.h"

#include <gtest/gtest.h>

#include "ui/test_wnd.h"
#include "windows/info/windows.h"

namespace {

struct MenuWnd : testing::Test, WindowMgrFixture {
  MenuWnd() {
    AddMenuWnd();
    windows.AddWindowSpecs({{.id = kWndOption, .make = New<TestWnd>, .size = {100, 50}}});
    Make(kWndOption);
    menu = dynamic_cast<UIMenuWnd*>(windows.MakeWindow(kWndMenu));
    for (const char* text : {"A", "B", "-", "C"}) {
      if (*text == '-') {
        menu->SendMsg(nullptr, UM_ADDSEPARATOR);
      } else {
        menu->SendMsg(nullptr, UM_ADDITEM, ToMsgArg(text));
      }
    }
    menu->SendMsg(nullptr, UM_SETOWNERID, kWndOption);
    menu->SendMsg(nullptr, UM_FITMENU);
    TestWnd::TakeLog();
  }
  UIMenuWnd* menu;
};

TEST_F(MenuWnd, TellsItsOwnerTheNumberOfTheItem) {
  EXPECT_EQ(menu->m_h, 49);
  menu->OnLBtnUp(5, 30);  // the line between
  EXPECT_EQ(TestWnd::TakeLog(), "");
  EXPECT_EQ(windows.GetWindow(kWndMenu), menu);
  menu->OnLBtnUp(5, 36);
  EXPECT_EQ(TestWnd::TakeLog(), "13 message 48 2,0|");
  EXPECT_EQ(windows.GetWindow(kWndMenu), nullptr);
}

TEST_F(MenuWnd, GoesWithTheWindowThatHasOpenedIt) {
  windows.ProcessWindows();
  EXPECT_EQ(windows.GetWindow(kWndMenu), menu);
  windows.DeleteWindow(kWndOption);
  windows.ProcessWindows();
  EXPECT_EQ(windows.GetWindow(kWndMenu), nullptr);
}

TEST_F(MenuWnd, OpensOnTheMousesOtherSideNearAnEdge) {
  menu->Move(630, 100);
  EXPECT_EQ((Point{menu->m_x, menu->m_y}), (Point{630 - menu->m_w - 2, 100}));
  menu->Move(100, 470);
  EXPECT_EQ((Point{menu->m_x, menu->m_y}), (Point{100, 470 - 49 - 2}));
}

}  // namespace
