#include <algorithm>
#include <string>

#include "actors/pc/player.h"
#include "app/messages.h"
#include "base/keys.h"
#include "base/text.h"
#include "game/chat/chat_line.h"
#include "game/game_run.h"
#include "quest/navi_mgr.h"
#include "res/attr.h"
#include "sample/figures/cast.h"
#include "sample/server/server.h"
#include "sample/server/zone/rules.h"
#include "ui/edits/edit_ctrl.h"
#include "ui/lists/list_box_navi.h"
#include "ui/lists/new_combo_box_ctrl.h"
#include "ui/window.h"
#include "world/world.h"

namespace {

CNaviMgr& TheGuide() { return CNaviMgr::GetInstance(); }
std::string GuideSays(int message) { return FormatMsg(2315, GetMsgString(message)) + '|'; }

struct RouteGuide : GameRun {
  RouteGuide() { isEnglish = true; }

  std::string MoveTo(std::string_view map, Point cell) {
    Receive(ServerPacket(0x0091).Text(2, map).U16(18, cell.x).U16(20, cell.y));
    Step(3);
    return TakeChat();
  }
};

TEST_F(RouteGuide, AnswersCommands) {
  const std::string toWarp = GuideSays(2308) + GetMsgString(2320) + '|';
  const std::pair<const char*, std::string> kCases[] = {
      {"/navi meadow 501/100", GuideSays(2294)},      {"/navi meadow 5/6/7", GuideSays(2294)},
      {"/navi2 meadow 60/60 1/2/0", GuideSays(2294)}, {"/navi nowhere 5/6", ""},
      {"/navi pondvillage 101/93", GuideSays(2314)},  {"/navi meadow 400/400", GuideSays(2297)},
      {"/navi pondvillage 115/108", GuideSays(2313)}, {"/navi meadow 60/60", toWarp}};
  for (const auto& [line, answer] : kCases) {
    TakeChat();
    SubmitChatLine(line);
    EXPECT_EQ(TakeChat(), answer) << line;
  }
  EXPECT_FALSE(IsOpen(kWndNavigation));
  EXPECT_FALSE(TheGuide().NavigateTo({"meadow", 2, 5, 0, 1, 1}));
  EXPECT_TRUE(TheGuide().NavigateTo({"pondvillage", 3, 5, 0, 0, 0, cast::kMossback}));
  EXPECT_EQ(TakeChat(), GuideSays(2300) + GuideSays(2305));
  EXPECT_TRUE(IsOpen(kWndNavigation));
  EXPECT_TRUE(boxes.empty());
}

TEST_F(RouteGuide, LeadsToMapsAndByScrolls) {
  Receive(ServerPacket(0x08E2).U8(2, 1).U8(4, 1).Text(5, "meadow"));
  EXPECT_TRUE(MoveTo("meadow.gat", {60, 60}).ends_with(GuideSays(2309)));
  EXPECT_FALSE(TheGuide().m_showPath);

  SubmitChatLine("/navi2 pondvillage 115/108 1/0/0");
  EXPECT_EQ(TakeChat(), GuideSays(2307));
  EXPECT_TRUE(MoveTo("pondvillage.gat", {100, 92}).ends_with(GuideSays(2313)));
  EXPECT_TRUE(TheGuide().m_showPath);
  EXPECT_FALSE(IsOpen(kWndNavigation));
}

// The village's flag stands on a plinth of three by three cells.
TEST_F(RouteGuide, LeadsBesideWhoStandsWhereNobodyWalks) {
  constexpr Point kFlag{104, 104};
  const struct {
    Point from, end;
    int answer;
  } kCases[] = {{{100, 92}, {102, 102}, 2310}, {{104, 112}, {104, 106}, 2310}, {{104, 102}, {103, 102}, 2314}};
  for (const auto& [from, end, answer] : kCases) {
    MoveTo("pondvillage.gat", from);
    EXPECT_TRUE(TheGuide().NavigateTo({"pondvillage", NaviEntry::kNpc, 5, 0, kFlag.x, kFlag.y}));
    EXPECT_EQ(TakeChat(), GuideSays(answer));
    const PathCell& last = TheGuide().m_path.m_cells.back();
    EXPECT_EQ((Point{last.x, last.y}), end);
  }
  SubmitChatLine("/navi pondvillage 104/104");
  EXPECT_EQ(TakeChat(), GuideSays(2297)) << "nobody is asked for";
}

TEST_F(RouteGuide, LeadsToTheCounterButNotToTheWallOfTheNextRoom) {
  constexpr Point kShopkeeper{87, 111}, kNextRoom{92, 111};
  const auto wallIn = [](Point middle, int reach) {
    for (int x = -reach; x <= reach; ++x) {
      for (int y = -reach; y <= reach; ++y) {
        const bool isInside = std::abs(x) < reach && std::abs(y) < reach;
        if (!isInside) Mode().m_world->m_attr->SetCellType(kWallCell, middle.x + x, middle.y + y);
      }
    }
  };
  const auto ask = [&] {
    TheGuide().NavigateTo({"pondvillage", NaviEntry::kNpc, 5, 0, kShopkeeper.x, kShopkeeper.y});
    return TakeChat();
  };
  wallIn(kShopkeeper, 1);
  EXPECT_EQ(ask(), GuideSays(2310));
  const PathCell& last = TheGuide().m_path.m_cells.back();
  EXPECT_EQ((Point{last.x, last.y}), (Point{89, 109}));

  Mode().GetPlayer().StandOnCell(kNextRoom.x, kNextRoom.y, 0);
  wallIn(kNextRoom, 2);
  EXPECT_EQ(ask(), GuideSays(2296)) << "no way leads out of it";

  MoveTo("pondvillage.gat", {100, 92});
  for (int reach = 1; reach < 10; ++reach) wallIn(kShopkeeper, reach);
  EXPECT_EQ(ask(), GuideSays(2310)) << "not out of the village and back";
}

TEST_F(RouteGuide, TellsOfTheMonsterToWhoseMapItHasLed) {
  ASSERT_TRUE(TheGuide().NavigateTo({"meadow", NaviEntry::kMonster, 5, 0, 0, 0, cast::kMossback}));
  const NaviEntry monster = TheGuide().GetRouteTarget();
  EXPECT_TRUE(MoveTo("meadow.gat", {60, 60}).ends_with(GuideSays(2311)));
  EXPECT_TRUE(IsOpen(kWndNavigation));
  EXPECT_EQ(TheGuide().GetTarget(), monster);
  EXPECT_TRUE(TheGuide().m_previewSpr);
}

TEST_F(RouteGuide, KnowsThatAPortalEndsAtTheGoal) {
  const Point arrival = TheGuide().FindMapByName("pondvillage")->m_links[0]->GetArrival();
  SubmitChatLine(FormatToString("/navi meadow %d/%d", arrival.x, arrival.y));
  EXPECT_TRUE(MoveTo("meadow.gat", arrival).ends_with(GuideSays(2314)));
}

// Beside a portal there is no room for arrows.
TEST_F(RouteGuide, FollowsWhoStrollsAwayFromAPortal) {
  const Point portal = TheGuide().FindMapByName("pondvillage")->m_links[0]->GetPos();
  MoveTo("pondvillage.gat", {portal.x, portal.y + 1});
  SubmitChatLine("/navi meadow 60/60");
  ASSERT_EQ(TheGuide().m_path.m_cells.size(), 2u);
  Mode().GetPlayer().StandOnCell(portal.x, portal.y + 20, 0);
  DrawFrame();
  EXPECT_EQ(TheGuide().m_path.m_cells.size(), 21u);
}

TEST_F(RouteGuide, GoesOnWhenThePlayerMayNotReturnToTheCharacters) {
  ASSERT_TRUE(TheGuide().NavigateTo({"meadow", 0, 5, 1, 60, 60}));
  Receive(ServerPacket(0x00B3));
  EXPECT_EQ(TheGuide().m_displayMode, CNaviMgr::kGuiding);
}

TEST_F(RouteGuide, LeavesTheSearchAloneThatThePlayerIsTyping) {
  constexpr int kSearchButton = 1000;
  Windows().MakeWindow(kWndNavigation);
  auto& line = static_cast<UIEditCtrl&>(*Windows().GetFocusEdit());
  ASSERT_TRUE(TheGuide().NavigateTo({"pondvillage", 0, 0, 0, 115, 108}));
  EXPECT_EQ(line.GetText(), "pondvillage");
  Click(line);
  Type("Moss");
  TheGuide().OnPlayerCellChanged(114, 107);  // he is there
  EXPECT_EQ(TheGuide().m_displayMode, CNaviMgr::kShowing);
  Type("back");
  Push(kWndNavigation, kSearchButton);
  EXPECT_EQ(TheGuide().m_queryText, "Mossback");
  ASSERT_TRUE(TheGuide().NavigateTo({"pondvillage", 0, 0, 0, 115, 108}));
  EXPECT_EQ(line.GetText(), "pondvillage");
}

// Folded it would show nothing, and what is searched would be said to all.
TEST_F(RouteGuide, OpensUnfoldedForASearch) {
  Windows().MakeWindow(kWndNavigation);
  Push(kWndNavigation, kBtnMini);
  Window(kWndNavigation).Move(Windows().m_screenWidth - 150, 100);
  Step();
  Windows().Tell(kWndNavigation, UM_COMMAND, kBtnClose);
  Step();
  const UIWindow& window = Open(kWndNavigation);
  EXPECT_TRUE(Windows().GetFocusEdit()->IsAncestor(&window));
  EXPECT_EQ(window.m_x + window.m_w, Windows().m_screenWidth);
}

TEST_F(RouteGuide, FindsNames) {
  const struct {
    const char* text;
    int filter;
    std::size_t count;
  } kCases[] = {{"Mossback", 0, 10}, {"Mossback", 3, 8}, {"  Moss   pond", 0, 1}, {"$$allx", 1, 2}, {"$$lv4~6", 1, 3},
                {"$$lv7~", 0, 2},    {"$$lv12", 0, 1},   {"$$lv6~4", 0, 0},       {"$$lv", 0, 0},   {"the", 2, 3}};
  std::vector<NaviSearchResult> results;
  for (const auto& [text, filter, count] : kCases) {
    EXPECT_TRUE(TheGuide().SearchNames(text, filter, results));
    EXPECT_EQ(results.size(), count) << text;
  }
  EXPECT_FALSE(TheGuide().SearchNames("  ", 0, results));
}

TEST_F(RouteGuide, ComesBackFromItsSavedState) {
  CNaviMgr& guide = TheGuide();
  ASSERT_TRUE(guide.NavigateTo({"meadow", 2, 5, 0, 64, 97}));
  guide.m_queryText = "$$all";
  guide.RunSearch();
  Step();
  const Bytes state = guide.SaveState();
  guide.ClearRoute();
  ASSERT_NE(guide.SaveState(), state);
  EXPECT_EQ(guide.RestoreState(state), std::ssize(state));
  EXPECT_EQ(guide.SaveState(), state);
  EXPECT_TRUE(IsOpen(kWndNavigation));

  EXPECT_EQ(guide.RestoreState(ByteSpan(state).subspan(1)), -1);
  for (std::size_t at = 6; at < state.size(); at += 29) {  // a replay is outside input
    Bytes damaged = state;
    damaged[at] ^= 0x86;
    guide.RestoreState(damaged);
    Step();
  }
}

TEST_F(RouteGuide, KeepsAGoalOnAnotherMapInItsSavedState) {
  CNaviMgr& guide = TheGuide();
  ASSERT_TRUE(guide.NavigateTo({"meadow", 0, 5, 1, 60, 60}));
  guide.RestoreState(guide.SaveState());
  EXPECT_EQ(guide.GetGoalPos(), (Point{60, 60}));
}

struct ServedRouteGuide : ServedGameRun {
  ServedRouteGuide() { isEnglish = true; }

  void FollowArrows() {
    const auto& cells = TheGuide().m_path.m_cells;
    const Point at = Mode().GetPlayerCellPos();
    const auto nearest = std::ranges::min_element(
        cells, {}, [&](const PathCell& cell) { return std::abs(cell.x - at.x) + std::abs(cell.y - at.y); });
    const PathCell next = nearest[std::min<std::ptrdiff_t>(8, cells.end() - nearest - 1)];
    Mode().SendMsg(MM_REQ_MOVE, next.x, next.y);
    Wait(1000);
  }

  void ExpectTablesToKnowEverybody() {
    for (const auto& [id, actor] : server->zone->actors) {
      const CNaviMap* map = TheGuide().FindMapByName(actor.map);
      if (actor.info.job == cast::kPortal) {
        EXPECT_TRUE(FindNaviObject(map->m_links, &CNavi_Link::GetPos, Point{actor.cell.x, actor.cell.y}));
      } else if (actor.kind == zone::Actor::kMonster || actor.kind == zone::Actor::kPerson) {
        const CNavi_Object* known = actor.kind == zone::Actor::kMonster ? map->FindMonsterByValue(actor.info.job)
                                                                        : map->FindNpcAt(actor.cell.x, actor.cell.y);
        EXPECT_EQ(known ? known->GetName() : "", actor.name.english);
      }
    }
  }
};

TEST_F(ServedRouteGuide, LeadsThroughAPortalToAPerson) {
  constexpr int kGuideButton = 1001;
  Windows().MakeWindow(kWndNavigation);
  Type("Hunter");
  Press(kKeyEnter);
  const auto& list = Find<UIListBoxNavi>(kWndNavigation);
  ASSERT_EQ(list.GetAllText(), "Hunter (Mossback Meadow)");
  EXPECT_TRUE(TheGuide().GetTarget()) << "the first hit is chosen";
  auto& filter = Find<UINewComboBoxCtrl>(kWndNavigation);
  filter.SelectItem(NaviEntry::kMonster);
  EXPECT_EQ(list.GetCount(), 0);
  filter.SelectItem(NaviEntry::kNpc);
  Click(list, 20, 8);
  EXPECT_TRUE(TheGuide().m_previewSpr);
  Push(kWndNavigation, kGuideButton);
  EXPECT_EQ(list.GetAllText(), "1. South Gate > Mossback Meadow2. Hunter (Mossback Meadow)");

  answerBox = [] { return kBtnNo; };
  Windows().Tell(kWndNavigation, UM_COMMAND, kBtnClose);
  ASSERT_EQ(TheGuide().m_displayMode, CNaviMgr::kGuiding);
  answerBox = [] { return kBtnOk; };
  boxes.clear();
  TakeChat();
  for (int leg = 0; leg < 30 && TheGuide().m_showPath; ++leg) FollowArrows();
  EXPECT_EQ(Context().m_mapName, "meadow");
  EXPECT_NE(TakeChat().find(GuideSays(2310) + GuideSays(2303)), std::string::npos);
  EXPECT_EQ(boxes, std::vector<std::string>{GetMsgString(2303)});
  EXPECT_TRUE(IsOpen(kWndNavigation));
  ExpectTablesToKnowEverybody();
}

}  // namespace
