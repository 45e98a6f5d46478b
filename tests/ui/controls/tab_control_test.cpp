#include "ui/controls/tab_control.h"

#include <gtest/gtest.h>

#include "app/app_window.h"
#include "app/client_info.h"
#include "ui/edits/edit_ctrl2.h"
#include "ui/listener.h"
#include "ui/window_mgr.h"

namespace {

using Heard = std::vector<Listener::Heard>;

UITabControl& AddTabs(UIWindow& parent, bool equalWidth, std::initializer_list<const char*> names) {
  auto* tabs = new UITabControl;
  tabs->Create(UITabControl::kTop, 18, 10, equalWidth, false, true);
  parent.AddChild(tabs);
  for (const char* name : names) tabs->AddTab(name);
  return *tabs;
}

}  // namespace

TEST(TabControl, NeighboursShareAColumn) {
  Listener parent;
  UITabControl& tabs = AddTabs(parent, false, {"a", "b", "c"});
  tabs.m_tabExtents = {40, 50, 60};
  tabs.UpdateSize();
  EXPECT_EQ(tabs.GetTabOffset(1), 39);
  EXPECT_EQ(tabs.GetTabOffset(2), 88);
  EXPECT_EQ(tabs.m_w, 148);
  EXPECT_EQ(tabs.m_h, 19);
  EXPECT_EQ(tabs.HitTestTab(39, 5), 0);
  EXPECT_EQ(tabs.HitTestTab(40, 5), 1);
  EXPECT_EQ(tabs.HitTestTab(150, 5), -1);
  tabs.OnLBtnDown(45, 5);
  tabs.OnMouseMove(46, 5);
  tabs.OnMouseMove(42, 5);
  tabs.OnMouseMove(40, 5);
  tabs.OnLBtnUp(40, 5);
  tabs.OnMouseMove(0, 5);
  EXPECT_EQ(parent.Take(), (Heard{{UM_TABCHANGED, 1}, {UM_TABDRAG, 1}, {UM_TABDRAG, 1}}));
  tabs.RemoveTab(3);
  tabs.RemoveTab(1);
  EXPECT_EQ(tabs.m_tabNames, (std::vector<std::string>{"a", "c"}));
  EXPECT_EQ(tabs.m_curTab, 0);

  UITabControl& equal = AddTabs(parent, true, {"a", "a long name"});
  EXPECT_EQ(equal.m_tabExtents[0], equal.m_tabExtents[1]);
}

TEST(TabControl, RenamesWhatItHasRoomFor) {
  g_serviceType = kServiceKorea;
  SetupLanguage();
  Listener parent;  // 200 wide
  UITabControl& tabs = AddTabs(parent, false, {"one", "two"});
  tabs.SelectTab(1);
  parent.Take();
  const auto rename = [&](const char* name, MsgArg how) {
    tabs.OnLBtnDblClk(0, 0);
    EXPECT_EQ(UIWindowMgr::GetInstance().GetFocusEdit(), tabs.m_renameEdit);
    tabs.m_renameEdit->SetText(name);
    tabs.SendMsg(tabs.m_renameEdit, UM_ENTER, how);
    return tabs.m_tabNames[1];
  };
  EXPECT_EQ(rename("2", 1), "two") << "given up";
  EXPECT_EQ(rename("", 0), "two");
  EXPECT_NE(tabs.m_renameEdit->m_x, -100) << "still waiting for a name";
  const int before = tabs.m_w;
  EXPECT_EQ(rename("2", 0), "2");
  EXPECT_EQ(tabs.m_renameEdit->m_x, -100);
  const Heard heard = parent.Take();
  ASSERT_EQ(heard.size(), 1u);
  EXPECT_EQ(heard[0].message, UM_PAINTBACK);
  EXPECT_EQ(heard[0].val2, 1);
  EXPECT_LT(tabs.m_w, before);

  g_isQuitRequested = 1;  // answers the box
  EXPECT_EQ(rename("a name that leaves no room", 0), "2");
  g_isQuitRequested = 0;

  tabs.OnLBtnDblClk(0, 0);
  tabs.ClearTabs();
  UIWindowMgr::GetInstance().ProcessInput();
  EXPECT_EQ(UIWindowMgr::GetInstance().GetFocusEdit(), nullptr) << "the tab is gone";
}
