#include <gtest/gtest.h>

#include "base/keys.h"
#include "game/chat/chat_line.h"
#include "game/game_run.h"
#include "render/dc/dc.h"
#include "replay/replay_mgr.h"
#include "ui/signs/balloon_text.h"
#include "ui/text/text_viewer.h"
#include "world/world.h"

namespace {

struct SmallWindows : GameRun {
  SmallWindows() { isEnglish = true; }
};

TEST_F(SmallWindows, TheStopwatchRunsOnOverAChangeOfMaps) {
  constexpr int kStart = 1000, kStop = 1001;
  SubmitChatLine("/stopwatch");
  Skip(9000);
  Push(kWndStopWatch, kStart);
  Skip(2000);
  ChangeMap();
  Push(kWndStopWatch, kStop);
  Skip(9000);
  Step();
  EXPECT_NEAR(Context().m_stopWatchTime, 2500, 500);
  Push(kWndStopWatch, kBtnClose);
  ChangeMap();
  EXPECT_FALSE(IsOpen(kWndStopWatch));
}

TEST_F(SmallWindows, ThePlayerOnlyHidesTheDungeon) {
  EXPECT_FALSE(Windows().MakeWindow(kWndMemorialDun));
  Context().m_memorialDungeon.name = "The Cellar";
  Open(kWndMemorialDun).Move(400, 300);
  Windows().SetFocusEdit(nullptr);
  Press(kKeyEsc);
  EXPECT_FALSE(Window(kWndMemorialDun).m_show);
  Press(kKeyEsc);
  EXPECT_TRUE(IsOpen(kWndEscOption));
  Windows().ToggleInterface();
  ChangeMap();
  EXPECT_EQ(Window(kWndMemorialDun).m_x, 400);
  for (int press = 0; press < 3; ++press) Windows().ToggleInterface();
  EXPECT_EQ(Context().m_memorialDungeon.name, "The Cellar");
  Windows().DeleteWindow(kWndMemorialDun);
  EXPECT_EQ(Context().m_memorialDungeon.name, "");
}

TEST_F(SmallWindows, EachDungeonShowsItsWindow) {
  constexpr int kTimeIsOver = 1;
  for (const char* name : {"The Cellar", "The Attic"}) {
    Receive(ServerPacket(0x02CD).Text(2, name).U32(63, 5));  // others have entered it
    EXPECT_TRUE(IsOpen(kWndMemorialDun)) << name;
    Receive(ServerPacket(0x02CE).U32(2, kTimeIsOver));
    EXPECT_FALSE(IsOpen(kWndMemorialDun));
  }
}

TEST_F(SmallWindows, AQuestsStoryIsToldWithoutTheKoreanTable) {
  Open(kWndQuestDetail).SendMsg(nullptr, UM_SHOWQUEST, 1001);
  const std::string story = Find<UITextViewer>(kWndQuestDetail).GetAllText();
  EXPECT_NE(story.find("pine cones"), story.npos) << story;
}

TEST_F(SmallWindows, TheRatesAreNotHiddenByTheBar) {
  Windows().ShowWindow(kWndShortCut, 1);
  UIWindow& bar = Window(kWndShortCut);
  bar.Move(220, 0);
  bar.Resize(bar.m_w, 3 * bar.m_h);
  Receive(ServerPacket(0x097B).U32(4, 100000).U8(16, 2).U32(25, 1500));
  EXPECT_EQ(Mode().m_noticeBalloon->m_y, bar.m_y + bar.m_h);
}

TEST_F(SmallWindows, TheMinimapComesBackOnlyOutdoors) {
  Windows().ToggleInterface();  // the first press only closes menus
  for (const bool isIndoors : {false, true}) {
    Context().m_indoorRswTable.assign(isIndoors, Mode().m_rswName);
    ChangeMap();
    EXPECT_EQ(IsOpen(kWndMinimapZoom), !isIndoors);
    for (int press = 0; press < 3 && Window(kWndBasicInfo).m_show; ++press) Windows().ToggleInterface();
    EXPECT_FALSE(IsOpen(kWndMinimapZoom));
    Windows().ToggleInterface();
    ASSERT_TRUE(Window(kWndBasicInfo).m_show);
    EXPECT_EQ(IsOpen(kWndMinimapZoom), !isIndoors);
  }
}

TEST_F(SmallWindows, EscEndsAConversationInAReplayToo) {
  Open(kWndItem);
  Windows().SetFocusEdit(nullptr);
  Mode().m_npcInteraction = 1;
  g_isReplayPlayback = true;
  Windows().PressEscape();
  g_isReplayPlayback = false;
  EXPECT_FALSE(IsOpen(kWndItem));
  EXPECT_EQ(Mode().m_npcInteraction, 0);
}

TEST_F(SmallWindows, TheWorldMapAsksForTheMapUnderADoubleClick) {
  PressWith(kKeyCtrl, 'W');
  const MapPosRect meadow = Context().m_mapPosGroups[0].at("meadow.rsw");
  Drag({10, 8}, {200, 200});
  DoubleClick({20, 700});
  EXPECT_EQ(SentHex(), "");
  DoubleClick({meadow.left + 5, meadow.top + 5});
  EXPECT_EQ(SentHex().substr(0, 27), "0140 6D6561646F772E67617400");  // "meadow.gat"
  Open(kWndItem);
  Open(kWndQvMap);
  EXPECT_EQ(Windows().m_windowList.back(), &Window(kWndQvMap)) << "asked for again, it rises";
}

TEST_F(SmallWindows, TheWorldMapMarksThePlayerWhereHeStands) {
  const UIWindow& map = Open(kWndQvMap);
  const MapPosRect here = Context().m_mapPosGroups[0].at(Mode().m_rswName);
  const int side = Mode().m_world->m_attr->m_width;
  for (const Point cell : {Point{side / 4, side / 2}, Point{side / 2, side / 4}}) {
    Receive(ServerPacket(0x01FF).U32(2, Context().m_accountId).U16(6, cell.x).U16(8, cell.y));
    Step(2);
    const int x = here.left + (here.right - here.left) * cell.x / side;
    const int y = here.bottom - (here.bottom - here.top) * cell.y / side;
    EXPECT_EQ(map.m_dc->GetBits()[y * map.m_w + x] & 0xFFFFFF, 0xE13C32u) << cell.x;
  }
}

}  // namespace
