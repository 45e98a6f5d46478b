#include "ui/wnd_info.h"

#include <gtest/gtest.h>

#include "data/client_context.h"
#include "platform/settings_store.h"
#include "temp_folder.h"
#include "ui/manager/player_settings.h"
#include "ui/window_mgr.h"

namespace {

class Layout : public testing::Test {
 protected:
  Layout() {
    platform::SettingsStore::GetInstance() = platform::SettingsStore();
    m_windows.SetScreenSize(800, 600);
    for (const WndInfo& info : WndInfoList()) m_windows.GetWndInfo(info.id) = info;
  }

  static std::vector<int> GetRect(const WndInfo& info) { return {info.x, info.y, info.w, info.h}; }

  UIWindowMgr& m_windows = UIWindowMgr::GetInstance();
};

}  // namespace

TEST_F(Layout, DefaultsFollowTheScreen) {
  const struct {
    int id;
    std::vector<int> rect;
  } kCases[] = {{kStatusInfo, {185, 300, 280, 120}},
                {kItemIdentifyInfo, {280, 250, 200, 200}},
                {kSubChatUpperInfo, {0, 481, 300, 95}},
                {kSubChatLowerInfo, {300, 481, 300, 95}},
                {kQuickSlotInfo, {576, 0, 77, 34}},
                {kItemStoreSubInfo + 6, {360, 360, 140, 145}},
                {kBuyingStoreItemShopInfo, {0, 120, 350, 312}}};
  for (const auto& test : kCases) {
    WndInfo& info = m_windows.GetWndInfo(static_cast<WndInfoId>(test.id));
    info.SetDefault();
    EXPECT_EQ(GetRect(info), test.rect) << test.id;
    EXPECT_TRUE(info.IsValid()) << test.id;
  }
  WndInfo& quests = m_windows.GetWndInfo(kQuestInfo);
  quests.questDisplay = 1;
  quests.SetDefault();
  EXPECT_EQ(quests.questDisplay, 1) << "the player's choice outlives the place";
}

TEST_F(Layout, TellsWhatFits) {
  const struct {
    WndInfo info;
    bool isValid;
  } kCases[] = {
      {{.id = kStatusInfo, .x = 520, .y = 583, .w = 280, .h = 17, .orgHeight = 120}, true},
      {{.id = kStatusInfo, .x = 521, .y = 583, .w = 280, .h = 17, .orgHeight = 120}, false},
      {{.id = kStatusInfo, .w = 280, .h = 17, .orgHeight = 17}, false},
      {{.id = kEquipInfo, .w = 280, .h = 187, .orgHeight = 167}, true},
      {{.id = kOptionInfo, .w = 250, .h = 60, .orgHeight = 60}, true},
      {{.id = kShortcutInfo, .w = 280, .h = 136}, true},
      {{.id = kShortcutInfo, .w = 280, .h = 137}, false},
      {{.id = kMerchantItemShopInfo, .w = 300, .h = 312}, true},
      {{.id = kBuyingStoreItemShopInfo, .w = 300, .h = 312}, false},
      {{.id = kMessengerGroupInfo, .w = 140, .h = 155, .radio = 2}, false},
      {{.id = kItemInfo, .curRadio = {3, 3, 4}}, true},
      {{.id = kItemInfo, .curRadio = {4, 3, 4}}, false},
      {{.id = kItemInfo}, true},
      {{.id = kQuestInfo, .x = -50, .curTab = 70}, true},
      {{.id = kEmotionInfo}, false},
  };
  for (const auto& test : kCases) EXPECT_EQ(test.info.IsValid(), test.isValid) << &test - kCases;
}

TEST_F(Layout, LastsFromRunToRun) {
  m_windows.LoadUIRectInfo();
  WndInfo& items = m_windows.GetWndInfo(kItemInfo);
  EXPECT_EQ(GetRect(items), std::vector({0, 120, 280, 120})) << "there are no settings yet";
  items = {.id = kItemInfo, .x = 5, .y = 6, .w = 300, .h = 200, .show = 1, .curRadio = {1, 2, 3}};
  const WndInfo stored = items;
  m_windows.GetWndInfo(kGuildInfo).x = 7;
  m_windows.m_chatStickOn = 0;
  m_windows.m_minimapZoom = 2.5f;
  m_windows.m_minimapArgb = 0x12345678;
  m_windows.m_isDragAll = 5;
  CClientContext::GetInstance().m_memorialDungeon.wndX = -1;
  m_windows.SaveUIRectInfo();

  items = {.id = kItemInfo};
  m_windows.ResetAllWndInfo();
  EXPECT_EQ(items.w, 0) << "only once a run";
  m_windows.GetWndInfo(kGuildInfo).x = 8;
  m_windows.m_chatStickOn = 1;
  m_windows.m_minimapZoom = 4;
  CClientContext::GetInstance().m_memorialDungeon.wndX = 3;
  m_windows.LoadUIRectInfo();
  EXPECT_EQ(GetRect(items), GetRect(stored));
  EXPECT_TRUE(std::ranges::equal(items.curRadio, stored.curRadio));
  EXPECT_EQ(items.show, 1);
  EXPECT_EQ(m_windows.GetWndInfo(kGuildInfo).x, 8) << "the guild window's place is for the run";
  EXPECT_EQ(m_windows.m_chatStickOn, 0);
  EXPECT_EQ(m_windows.m_minimapZoom, 2.5f);
  EXPECT_EQ(m_windows.m_minimapArgb, 0xAAFFFFFF) << "opaque white or this";
  EXPECT_EQ(m_windows.m_isDragAll, 1);
  EXPECT_EQ(CClientContext::GetInstance().m_memorialDungeon.wndX, -1);
}

TEST_F(Layout, FollowsTheEdgesOfAnotherScreen) {
  const TempFolder folder;
  auto& loneTabs = CClientContext::GetInstance().m_subChatWndOff;
  loneTabs[0] = {"Battle", {}, 450, 481, 300, 95};
  m_windows.GetWndInfo(kQuickSlotInfo) = {.id = kQuickSlotInfo, .x = 576, .w = 77, .h = 34};
  m_windows.GetWndInfo(kStatusInfo) = {.id = kStatusInfo, .x = 222, .y = 240, .w = 280, .h = 120};
  m_windows.SaveUIRectInfo();

  const struct {
    Size screen;
    int quickSlotX, chatY;
    Point tab;
  } kStarts[] = {{{1024, 768}, 800, 670, {674, 649}},
                 {{1024, 768}, 800, 670, {674, 649}},
                 {{640, 480}, 416, 382, {290, 361}},
                 {{800, 600}, 576, 502, {450, 481}}};
  for (const auto& start : kStarts) {
    m_windows.SetScreenSize(start.screen.width, start.screen.height);
    m_windows.LoadUIRectInfo();
    EXPECT_EQ(m_windows.GetWndInfo(kQuickSlotInfo).x, start.quickSlotX);
    EXPECT_EQ(m_windows.m_chatWndY, start.chatY);
    EXPECT_EQ(m_windows.GetShownPlace({loneTabs[0].x, loneTabs[0].y}, {300, 95}), start.tab);
    EXPECT_EQ(GetRect(m_windows.GetWndInfo(kStatusInfo)), std::vector({222, 240, 280, 120}))
        << "it has room everywhere";
  }
  loneTabs.clear();
}

// The skills lie below the equipment, which a small screen has no room for.
TEST_F(Layout, ComesBackAfterASmallerScreen) {
  WndInfo &skills = m_windows.GetWndInfo(kSkillListInfo), &items = m_windows.GetWndInfo(kItemInfo);
  m_windows.SetScreenSize(1024, 768);
  skills = {.id = kSkillListInfo, .x = 464, .y = 441, .w = 560, .h = 228};
  items = {.id = kItemInfo, .x = 0, .y = 170, .w = 280, .h = 120};
  m_windows.m_chatWndY = 400;
  m_windows.SaveUIRectInfo();

  const struct {
    Size screen;
    Point skills, items;
    int chatY;
    Point moveItemsTo;
  } kStarts[] = {
      {{800, 600}, {240, 332}, {0, 170}, 400, {0, 170}},     {{1280, 960}, {720, 441}, {0, 170}, 400, {0, 170}},
      {{800, 600}, {240, 332}, {0, 170}, 400, {510, 60}},    {{800, 600}, {240, 332}, {510, 60}, 400, {510, 60}},
      {{1024, 768}, {464, 441}, {734, 60}, 400, {200, 600}}, {{640, 480}, {80, 212}, {200, 320}, 342, {200, 320}},
      {{1024, 768}, {464, 441}, {200, 600}, 400, {200, 600}}};
  for (const auto& start : kStarts) {
    m_windows.SetScreenSize(start.screen.width, start.screen.height);
    m_windows.LoadUIRectInfo();
    const auto where = testing::Message() << &start - kStarts;
    EXPECT_EQ((Point{skills.x, skills.y}), start.skills) << where;
    EXPECT_EQ((Point{items.x, items.y}), start.items) << where;
    EXPECT_EQ(m_windows.m_chatWndY, start.chatY) << where;
    items.x = start.moveItemsTo.x;
    items.y = start.moveItemsTo.y;
    m_windows.SaveUIRectInfo();
  }
}

TEST_F(Layout, MissingSettingsHaveTheirOwnRules) {
  PlayerSettings("UIRectInfo").SetNumber("ITEMWNDINFO.X", 40);
  m_windows.m_chatWndHeight = 77;
  m_windows.LoadUIRectInfo();
  EXPECT_EQ(m_windows.GetWndInfo(kItemInfo).x, 40);
  EXPECT_EQ(m_windows.GetWndInfo(kItemInfo).w, 0);
  EXPECT_EQ(m_windows.GetWndInfo(kMessengerGroupInfo).radio, 1);
  EXPECT_EQ(m_windows.m_isDragAll, 1);
  EXPECT_EQ(m_windows.m_isDrawCompass, 0);
  EXPECT_EQ(m_windows.m_chatWndHeight, 77);
}
