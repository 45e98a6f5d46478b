#include <gtest/gtest.h>

#include "ui/test_wnd.h"

TEST(ReopenWindows, OpensWhatWasOpenOnTheLastMap) {
  WindowMgrFixture fixture;
  UIWindowMgr& windows = fixture.windows;
  for (const WindowId id : {kWndBasicInfo, kWndItem, kWndOption, kWndNewChat, kWndShortCut, kWndItemDropCnt}) {
    windows.AddWindowSpecs({{.id = id, .make = New<TestWnd>, .afterMake = [&windows, id](UIWindow*) {
                               if (id == kWndBasicInfo) windows.ReopenWindows();
                             }}});
  }
  windows.GetWndInfo(kItemInfo).show = 1;
  windows.m_chatWndShow = 0;
  windows.GetWndInfo(kShortcutInfo).show = 1;
  fixture.Make(kWndBasicInfo);
  std::vector<int> ids;
  windows.ListWindowIds(&ids);
  EXPECT_EQ(ids, (std::vector<int>{kWndBasicInfo, kWndItem, kWndNewChat, kWndShortCut, kWndItemDropCnt}));
  EXPECT_FALSE(windows.GetWindow(kWndNewChat)->m_show);
  EXPECT_TRUE(windows.GetWindow(kWndShortCut)->m_show);
  EXPECT_FALSE(windows.GetWindow(kWndItemDropCnt)->m_show);
}
