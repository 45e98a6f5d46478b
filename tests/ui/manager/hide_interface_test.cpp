#include <gtest/gtest.h>

#include "ui/test_wnd.h"

// Shown windows after each press, by id.
TEST(HideInterface, HidesInStepsAndBringsBackWhatWasThere) {
  WindowMgrFixture fixture;
  UIWindowMgr& windows = fixture.windows;
  for (const WindowId id : {kWndBasicInfo, kWndShortCut, kWndItem, kWndOption}) {
    windows.AddWindowSpecs({{.id = id, .make = New<TestWnd>}});
  }
  const auto press = [&] {
    windows.ToggleInterface();
    windows.ProcessInput();
    std::string ids;
    for (const UIWindow* window : windows.m_windowList) {
      if (window->m_show) ids += std::to_string(window->m_id) + " ";
    }
    return ids;
  };
  fixture.Make(kWndBasicInfo);
  fixture.Make(kWndShortCut);
  EXPECT_EQ(press(), "0 36 ");
  fixture.Make(kWndItem);
  EXPECT_EQ(press(), "0 36 ") << "menus close first";
  EXPECT_EQ(press(), "");
  fixture.Make(kWndOption);
  EXPECT_EQ(press(), "") << "what was opened meanwhile closes";
  EXPECT_EQ(press(), "0 36 ");
}
