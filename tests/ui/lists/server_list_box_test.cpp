#include "ui/lists/server_list_box.h"

#include <gtest/gtest.h>

#include "app/mouse_device.h"
#include "ui/signs/balloon_text.h"
#include "ui/window_mgr.h"

namespace {

const UIBalloonText* GetTip() {
  const UIWindowMgr& windows = UIWindowMgr::GetInstance();
  for (UIWindow* window : windows.m_windowList) {
    const bool isGoing = std::ranges::find(windows.m_deleteList, window) != windows.m_deleteList.end();
    if (auto* tip = dynamic_cast<UIBalloonText*>(window); tip && !isGoing) return tip;
  }
  return nullptr;
}

}  // namespace

TEST(UIServerListBox, ShowsTipsWhileTheMouseIsThere) {
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  auto* list = new UIServerListBox;
  list->Create(50, 50, 100, 100, false);
  windows.AddWindow(list);
  for (const char* server : {"one", "two", "three"}) list->AddItem(server);
  list->OnMouseHover(5, 5);
  EXPECT_EQ(GetTip(), nullptr);

  list->m_tips = {"first", "", "third"};
  CMouseDevice::GetInstance().m_y = 60;
  list->OnMouseHover(5, 5);
  ASSERT_NE(GetTip(), nullptr);
  EXPECT_EQ(GetTip()->m_lines[0], "first");
  EXPECT_EQ(GetTip()->m_x, 50 + 80);
  list->OnMouseHover(5, 20);
  EXPECT_EQ(GetTip(), nullptr);
  list->OnMouseHover(5, 40);
  ASSERT_NE(GetTip(), nullptr);
  EXPECT_EQ(GetTip()->m_lines[0], "third");
  windows.ProcessGlobalMouse(60, 90);
  EXPECT_NE(GetTip(), nullptr);
  windows.ProcessGlobalMouse(10, 10);
  EXPECT_EQ(GetTip(), nullptr) << "the mouse has left";

  list->OnMouseHover(5, 5);
  windows.BringToFront(list);  // now the tip is closed before it
  windows.RemoveAllWindows();
}
