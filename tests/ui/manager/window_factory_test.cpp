#include <gtest/gtest.h>

#include <lua.hpp>

#include "data/client_context.h"
#include "ui/manager/snap_mgr.h"
#include "ui/test_wnd.h"
#include "ui/window_ref.h"

namespace {

using Spec = WindowSpec;

class WindowFactory : public testing::Test, public WindowMgrFixture {
 protected:
  void Add(const WindowSpec& spec) {
    WindowSpec row = spec;
    if (!row.make) row.make = New<TestWnd>;
    windows.AddWindowSpecs({row});
  }
  std::vector<int> GetIds() const {
    std::vector<int> ids;
    windows.ListWindowIds(&ids);
    return ids;
  }
  void NextPass() { windows.ProcessInput(); }
};

}  // namespace

TEST_F(WindowFactory, MakesAWindowOnceAndShowsItAgain) {
  Add({.id = kWndItem, .place = PlaceAt(0, 120), .info = kItemInfo, .flags = Spec::kSnaps | Spec::kSetsShow});
  Add({.id = kWndOption, .size = {250, 60}});
  Add({.id = kWndIllust, .size = {4, 4}, .flags = Spec::kBottom});
  TestWnd* item = Make(kWndItem);
  Make(kWndOption);
  Make(kWndIllust);
  EXPECT_EQ((Rect{item->m_x, item->m_y, item->m_w, item->m_h}), (Rect{0, 120, 280, 120}));
  EXPECT_EQ(item->m_record, &windows.GetWndInfo(kItemInfo));
  EXPECT_EQ(item->m_record->show, 1);
  EXPECT_TRUE(CSnapMgr::GetInstance().IsRegistered(item));
  item->SetShow(0);
  EXPECT_EQ(Make(kWndItem), item);
  EXPECT_TRUE(item->m_show);
  EXPECT_EQ(GetIds(), (std::vector<int>{kWndIllust, kWndItem, kWndOption})) << "the order stays";

  EXPECT_TRUE(windows.DeleteWindow(kWndItem));
  EXPECT_FALSE(windows.DeleteWindow(kWndItem));
  EXPECT_EQ(windows.GetWindow(kWndItem), nullptr);
  EXPECT_EQ(windows.GetWndInfo(kItemInfo).show, 0);
  EXPECT_NE(Make(kWndItem), item) << "in the same frame already";
  NextPass();
  EXPECT_EQ(GetIds(), (std::vector<int>{kWndIllust, kWndOption, kWndItem}));
}

TEST_F(WindowFactory, FollowsTheFlagsOfARow) {
  bool mayOpen = false;
  int steps = 0;
  Add({.id = kWndWait, .flags = Spec::kAlwaysNew | Spec::kClosesItself});
  Add({.id = kWndStopWatch, .flags = Spec::kRefuseIfOpen});
  Add({.id = kWndSubChatMini, .flags = Spec::kHidden});
  Add({.id = kWndItemDropCnt, .flags = Spec::kKeepsShow});
  Add({.id = kWndPetInfo, .mayOpen = [&] { return mayOpen; }, .afterMake = [&](UIWindow*) { ++steps; }});
  Add({.id = kWndGuild, .makeOther = [this] { return windows.MakeWindow(kWndPetInfo); }});

  UIWindow* first = Make(kWndWait);
  EXPECT_NE(Make(kWndWait), first);
  EXPECT_FALSE(windows.DeleteWindow(kWndWait));
  EXPECT_NE(Make(kWndStopWatch), nullptr);
  EXPECT_EQ(Make(kWndStopWatch), nullptr);
  Make(kWndSubChatMini)->SetShow(1);
  EXPECT_FALSE(Make(kWndSubChatMini)->m_show);
  Make(kWndItemDropCnt)->SetShow(0);
  EXPECT_FALSE(Make(kWndItemDropCnt)->m_show);

  EXPECT_EQ(Make(kWndPetInfo), nullptr);
  mayOpen = true;
  UIWindow* pet = Make(kWndPetInfo);
  EXPECT_EQ(Make(kWndPetInfo), pet);
  EXPECT_EQ(steps, 2);
  EXPECT_EQ(Make(kWndGuild), pet);
  EXPECT_EQ(pet->m_id, kWndGuild);
  EXPECT_EQ(windows.GetWindow(kWndPetInfo), pet);
  EXPECT_EQ(Make(54), nullptr) << "no window has this id";
}

TEST_F(WindowFactory, ClosesWhatBelongsTogether) {
  Add({.id = kWndEquip, .closeAfter = {kWndStatus}});
  Add({.id = kWndStatus, .closeWhenMade = {kWndNotifyLevelUp}});
  Add({.id = kWndNotifyLevelUp});
  Add({.id = kWndNewSkillList, .closeFirst = {kWndSkillDescribe}});
  Add({.id = kWndSkillDescribe});
  const auto isOpen = [this](int id) { return windows.GetWindow(id) != nullptr; };
  Make(kWndNotifyLevelUp);
  Make(kWndStatus);
  EXPECT_FALSE(isOpen(kWndNotifyLevelUp));
  EXPECT_FALSE(windows.DeleteWindow(kWndEquip));
  EXPECT_TRUE(isOpen(kWndStatus)) << "the equipment wasn't open";
  Make(kWndEquip);
  EXPECT_TRUE(windows.DeleteWindow(kWndEquip));
  EXPECT_FALSE(isOpen(kWndStatus));
  Make(kWndSkillDescribe);
  EXPECT_FALSE(windows.DeleteWindow(kWndNewSkillList));
  EXPECT_FALSE(isOpen(kWndSkillDescribe));
}

TEST_F(WindowFactory, RemembersWhichWindowsEscCloses) {
  windows.m_recentIds.clear();
  for (const WindowId id : {kWndItem, kWndOption, kWndMenu}) Add({.id = id});
  for (const int id : {kWndItem, kWndOption, kWndMenu}) Make(id);
  EXPECT_EQ(windows.GetRecentWindowId(), kWndOption) << "menus don't count";
  Make(kWndItem);
  EXPECT_EQ(windows.GetRecentWindowId(), kWndItem);
  windows.DeferDelete(windows.GetWindow(kWndItem));
  EXPECT_EQ(windows.GetRecentWindowId(), kWndOption);
  windows.DeleteWindow(kWndOption);
  EXPECT_EQ(windows.GetRecentWindowId(), -1);
}

TEST_F(WindowFactory, NothingOpensWhereItCantBeReached) {
  Add({.id = kWndItem, .info = kItemInfo});
  WndInfo& record = windows.GetWndInfo(kItemInfo);
  const struct {
    Point stored, opened;
  } kCases[] = {
      {{1500, 900}, {360, 360}},  // from a larger screen
      {{-100, 300}, {-100, 300}}, {{600, 100}, {600, 100}}, {{620, 100}, {360, 100}},
      {{-270, 100}, {0, 100}},    {{50, -5}, {50, 0}},      {{50, 470}, {50, 360}},
  };
  for (const auto& c : kCases) {
    record.x = c.stored.x, record.y = c.stored.y, record.w = 280;
    const TestWnd* item = Make(kWndItem);
    EXPECT_EQ((Point{item->m_x, item->m_y}), c.opened) << c.stored.x << ", " << c.stored.y;
    windows.DeleteWindow(kWndItem);
  }
}

TEST_F(WindowFactory, ScriptsPlaceWindowsUntilThePlayerMovesThem) {
  CLuaHost host;
  host.Reset();
  CClientContext& context = CClientContext::GetInstance();
  context.m_luaHost = &host;
  Add({.id = kWndHotKey, .flags = Spec::kScripted});
  EXPECT_EQ(Make(kWndHotKey), nullptr) << "no script tells its place";
  ASSERT_EQ(luaL_dostring(host.GetState(), "function GetWindowInfo(id) return 200, 100, 512, 384 end"), 0);
  TestWnd* window = Make(kWndHotKey);
  EXPECT_EQ((Rect{window->m_x, window->m_y, window->m_w, window->m_h}), (Rect{320, 240, 200, 100}));
  window->UIWindow::Move(30, 40);
  windows.DeleteWindow(kWndHotKey);
  window = Make(kWndHotKey);
  EXPECT_EQ((Point{window->m_x, window->m_y}), (Point{30, 40}));
  window->UIWindow::Move(600, 40);
  windows.DeleteWindow(kWndHotKey);
  EXPECT_EQ(Make(kWndHotKey)->m_x, 320);
  windows.DeleteWindow(kWndHotKey);

  const struct {
    WindowId id;
    const char* place;
    Rect rect;
  } kWrongPlaces[] = {{kWndItem, "1e6, 1e6, 0, 0", {0, 0, 640, 480}},
                      {kWndOption, "-5, 0, 512, 384", {320, 240, 0, 0}},
                      {kWndEquip, "200, 100, 2147483647, -2147483648", {440, 0, 200, 100}}};
  for (const auto& [id, place, rect] : kWrongPlaces) {
    const std::string script = std::string("function GetWindowInfo(id) return ") + place + " end";
    ASSERT_EQ(luaL_dostring(host.GetState(), script.c_str()), 0);
    Add({.id = id, .flags = Spec::kScripted});
    window = Make(id);
    EXPECT_EQ((Rect{window->m_x, window->m_y, window->m_w, window->m_h}), rect) << place;
    windows.DeleteWindow(id);
  }
  context.m_luaHost = nullptr;
}

TEST_F(WindowFactory, TheChatStaysWhenTheMapChanges) {
  for (const WindowId id : {kWndNewChat, kWndSubChatHisUpper, kWndItem}) Add({.id = id});
  windows.m_makeSubChatWnd = [](int) { return New<TestWnd>(); };
  UIWindow* chat = Make(kWndNewChat);
  UIWindow* upper = Make(kWndSubChatHisUpper);
  UIWindow* tab = windows.MakeSubChatHisWnd(2, -1, -1, 0, 0);
  EXPECT_EQ((Rect{tab->m_x, tab->m_y, tab->m_w, tab->m_h}), (Rect{120, 140, 300, 95}));
  UIWindow* wrong = windows.MakeSubChatHisWnd(3, 0, 0, -5, -5);
  EXPECT_EQ((Rect{wrong->m_x, wrong->m_y, wrong->m_w, wrong->m_h}), (Rect{0, 0, 300, 95}));
  windows.DeleteNamedWindow(3);
  const WindowRef<> item(Make(kWndItem));
  windows.SetFocusEdit(item);
  windows.RemoveAllWindowsExceptChat();
  EXPECT_FALSE(item);
  EXPECT_EQ(windows.GetFocusEdit(), nullptr);
  EXPECT_EQ(windows.m_windowList, (std::list<UIWindow*>{chat, upper, tab}));
  EXPECT_EQ(windows.GetWindow(kWndNewChat), chat);
  EXPECT_EQ(windows.MakeSubChatHisWnd(2, 0, 0, 0, 0), tab);
  windows.DeferDelete(chat);
  windows.RemoveAllWindowsExceptChat();
  EXPECT_TRUE(windows.m_windowList.empty());
}

TEST_F(WindowFactory, TheKeypadIsNeverLeftOrAbove) {
  const Size keypad{540, 365};
  for (int i = 0; i < 100; ++i) {
    const Point at = PlaceKeypad({800, 600}, keypad);
    EXPECT_TRUE(at.x > 130 && at.x < 260 && at.y > 117 && at.y < 235) << at.x << ", " << at.y;
  }
  EXPECT_EQ(PlaceKeypad(keypad, keypad), (Point{0, 0}));
}

// What walks the windows doesn't stumble over those that go meanwhile.
TEST_F(WindowFactory, WindowsMayGoWhileAllAreTold) {
  for (const WindowId id : {kWndItem, kWndOption, kWndEquip, kWndStatus}) Add({.id = id});
  TestWnd* item = Make(kWndItem);
  UIWindow* option = Make(kWndOption);
  Make(kWndEquip);
  item->m_answer = [&] {
    windows.DeleteWindowNow(option);
    Make(kWndStatus);
  };
  TestWnd::TakeLog();
  windows.BroadcastMsg(UM_REFRESH);
  EXPECT_EQ(TestWnd::TakeLog(), "8 message 60 0,0|10 message 60 0,0|");
}
