#include "app/client_info.h"
#include "base/clock.h"
#include "game/mouse_play.h"
#include "render/renderer.h"
#include "ui/signs/actor_mark_wnd.h"
#include "ui/signs/gage.h"
#include "ui/signs/name_balloon_text.h"

namespace {

using BalloonPlay = MousePlay;
using BalloonLines = std::vector<std::string>;

TEST_F(BalloonPlay, ANameIsAskedForOnceAndShownWhileTheCursorRests) {
  CGameActor& monster = Spawn(11, kBeast, 4, 0);
  PointAt(On(monster));
  PointAt(On(monster));
  PointAt(On(monster));
  EXPECT_EQ(Sent(), std::vector<Bytes>{ServerPacket(0x094A).U32(2, 11)});
  TellName(11, {"Mossback#2", "", "", ""});
  Context().m_baseLevel = 20;
  for (const auto& [level, colour] : {std::pair(31, 0x0000FFu), {30, 0xC3C3FF}, {5, 0xC3C3FF}, {4, 0x9B9B9B}}) {
    monster.m_level = static_cast<std::int16_t>(level);
    Step();
    EXPECT_EQ(Mode().m_hoverBalloon->m_textColor.value, colour) << level;
  }
  EXPECT_EQ(Mode().m_hoverBalloon->m_lines, BalloonLines{"Mossback"});
  EXPECT_EQ(Mode().m_hoverBalloon->m_x, monster.m_screenX - Mode().m_hoverBalloon->m_w / 2);
  EXPECT_GT(Mode().m_hoverBalloon->m_y, monster.m_screenY);
  PointAt(Cell(0, -4));
  EXPECT_FALSE(Mode().m_hoverBalloon);

  const CGameActor& other = Spawn(13, kNovice, -4, 0);
  TellName(13, {"Wren", "Finches", "Hedge", "Scout"});
  Mode().m_markedIds = {13};
  Mode().m_nameBalloonPos = 2;
  PointAt(On(other));
  ASSERT_TRUE(dynamic_cast<UIVerticalNameBalloonText*>(Mode().m_hoverBalloon.Get()));
  EXPECT_EQ(Mode().m_hoverBalloon->m_lines, (BalloonLines{"Wren (Finches)", "Hedge [Scout]"}));
  EXPECT_EQ(Mode().m_hoverBalloon->m_textColor.value, 0x6A6DEEu);
  GetClientInfo().yellowAccounts = {13};
  Step();
  EXPECT_EQ(Mode().m_hoverBalloon->m_textColor.value, 0x00FFFFu);

  Sent();
  for (const int pause : {0, 2499, 1}) {
    Skip(pause);
    Mode().GetNameOrRequest(5);
  }
  EXPECT_EQ(SentHex(), "0886 05000000|0886 05000000|");
}

TEST_F(BalloonPlay, NamesStandByTheirRuleAndStayOnTheScreen) {
  UINameBalloonText balloon;
  balloon.Create(40, 100);
  CRenderObject actor;
  const struct {
    int rule, isVisible;
    Point anchor, expected;
  } cases[] = {{0, 1, {500, 400}, {480, 432}}, {1, 1, {500, 400}, {480, 240}}, {2, 1, {500, 400}, {432, 310}},
               {3, 1, {500, 400}, {528, 310}}, {3, 0, {500, 400}, {480, 432}}, {1, 1, {0, 0}, {-3, -3}},
               {0, 1, {1024, 768}, {987, 671}}};
  for (const auto& test : cases) {
    Mode().m_nameBalloonPos = test.rule;
    actor.m_isVisible = test.isVisible, actor.m_screenX = test.anchor.x, actor.m_screenY = test.anchor.y;
    Mode().PlaceNameBalloon(balloon, actor);
    EXPECT_EQ(Point(balloon.m_x, balloon.m_y), test.expected) << &test - cases;
  }

  CGameActor& other = Spawn(13, kNovice, -4, 0);
  other.m_effectState = 4;
  Mode().AttachEmblemWnd(other, 7, 1);
  EXPECT_FALSE(other.m_emblemWnd);
  other.m_effectState = 0;
  Mode().AttachEmblemWnd(other, 7, 1);
  ASSERT_TRUE(other.m_emblemWnd);
  EXPECT_EQ(other.m_emblemWnd->m_actorId, 13);
  Step();
  Sent();
  ClickAt({other.m_emblemWnd->m_x + 12, other.m_emblemWnd->m_y + 12});
  EXPECT_NE(SentHex(), "") << "he walks to what lies behind the emblem";
}

// From one straight to the next, whose name is still to come.
TEST_F(BalloonPlay, NobodyBearsAnothersName) {
  const CGameActor &known = Spawn(11, kBeast, 4, 0), &unknown = Spawn(12, kBeast, 3, 2);
  TellName(11, {"Mossback", "", "", ""});
  const HeldKey ctrl(kKeyCtrl);  // the order goes on when the cursor has left him
  ClickAt(On(known));
  EXPECT_EQ(Mode().m_hoverBalloon->m_lines, BalloonLines{"Mossback"});
  EXPECT_EQ(Mode().m_targetBalloon->m_lines, BalloonLines{"Mossback"});
  MoveMouse(On(unknown));
  EXPECT_EQ(Mode().m_hoverBalloon->m_lines, BalloonLines());
  Skip(1300);
  Click(On(unknown));
  EXPECT_EQ(Mode().m_actionTargetId, 12u);
  EXPECT_EQ(Mode().m_targetBalloon->m_lines, BalloonLines());
}

// Whatever came first. Only over a chat names stay readable: its ground is translucent.
TEST_F(BalloonPlay, WhatHangsOnFiguresLiesUnderTheWindows) {
  CGameActor& other = Spawn(13, kNovice, -4, 0);
  TellName(13, {"Wren", "", "", ""});
  Mode().SendMsg(MM_TOGGLE_PLAYER_GAUGE);
  UIWindow* window = Windows().MakeWindow(kWndOption);
  Mode().AttachEmblemWnd(other, 7, 1);
  Receive(ServerPacket(0x01B3).Text(2, "mossback").U8(66, 4));
  PointAt(On(other));
  const auto getPlace = [](const UIWindow* shown) {
    const auto& all = Windows().m_windowList;
    return std::distance(all.begin(), std::ranges::find(all, shown));
  };
  const UIWindow* picture = Windows().GetWindow(kWndIllust);
  EXPECT_LT(getPlace(picture), getPlace(window));
  EXPECT_LT(getPlace(Mode().m_playerGauge), getPlace(picture));
  EXPECT_LT(getPlace(other.m_emblemWnd), getPlace(picture));

  const UIWindow* name = Mode().m_hoverBalloon;
  EXPECT_GT(getPlace(name), getPlace(window));
  window->Move(name->m_x, name->m_y + name->m_h - 1);
  Step();
  EXPECT_LT(getPlace(name), getPlace(window));
  Windows().ShowWindow(kWndNewChat, 1);
  UIWindow* chat = Windows().GetWindow(kWndNewChat);
  Windows().BringToFront(window);
  chat->Move(name->m_x, name->m_y + name->m_h - 1);
  Step();
  EXPECT_GT(getPlace(name), getPlace(chat));
  EXPECT_LT(getPlace(name), getPlace(window));

  window->Move(0, 0);
  Mode().ShowBalloonText("Shield", name->m_x, name->m_y, Argb(0xFFFFFFFF));
  const UIWindow* tip = Windows().m_windowList.back();
  Step();
  EXPECT_GT(getPlace(name), getPlace(chat));
  EXPECT_LT(getPlace(name), getPlace(tip));

  Mode().m_targetMode = kAimOthers;
  Step();
  EXPECT_GT(getPlace(Mode().m_targetHintBalloon), getPlace(chat)) << "on a low screen they meet";
}

TEST_F(BalloonPlay, AimingAndHuntingAreTold) {
  Mode().m_targetMode = kAimOthers;
  for (const auto& [skill, text] : {std::pair(10000, "Capture Monster"), {20001, "Be my Baby"}, {291, "????"}}) {
    Mode().m_targetSkillId = skill;
    Step();
    EXPECT_EQ(Mode().m_targetNameBalloon->m_lines, BalloonLines{text});
  }
  EXPECT_TRUE(Mode().m_targetHintBalloon);
  ClickAt(Cell(3, 0), true);
  EXPECT_FALSE(Mode().m_targetNameBalloon || Mode().m_targetHintBalloon);

  PlayerQuest quest;
  quest.hunts = {{{1002, 3, 5, "Mossback"}, {1003, 5, 5, "Thistle"}}};
  Mode().ShowHuntCount(quest, 0);
  EXPECT_EQ(Mode().m_noticeBalloon->m_lines, BalloonLines{"Mossback [ 3 / 5 ]"});
  Mode().ShowHuntCount(quest, 1);
  Skip(4900);
  Step();
  EXPECT_EQ(Mode().m_noticeBalloon->m_lines, BalloonLines{"Thistle [ done ]"});
  Wait(120);
  EXPECT_FALSE(Mode().m_noticeBalloon);
}

// All come to the same place at the top of the screen.
TEST_F(BalloonPlay, NewsGainsAndAimsLieApart) {
  constexpr int kJuice = 598;
  Receive(ServerPacket(0x0285).U16(2, 2));  // in large letters
  Receive(ServerPacket(0x009A).Text(4, "ssssA merchant sells"));
  EXPECT_EQ(Mode().m_noticeBalloon->m_fontHeight, 12);
  Mode().m_targetMode = kAimOthers;
  Step();
  Receive(ServerPacket(0x00A0).U16(2, 2).U16(4, 1).U16(6, kJuice).U8(8, 1));
  Receive(ServerPacket(0x009A).Text(4, "The market opens"));
  Step();
  std::vector<const UIWindow*> shown{Mode().m_secondNoticeBalloon, Mode().m_noticeBalloon, Mode().m_targetNameBalloon,
                                     Windows().GetWindow(kWndNotifyItemObtain)};
  ASSERT_FALSE(std::ranges::count(shown, nullptr));
  std::ranges::sort(shown, {}, &UIWindow::m_y);
  for (std::size_t i = 1; i < shown.size(); ++i) EXPECT_GE(shown[i]->m_y, shown[i - 1]->m_y + shown[i - 1]->m_h) << i;
}

TEST_F(BalloonPlay, StatusIconsTellTheirTime) {
  constexpr int kBlessing = 10, kRiding = 27, kUndescribed = 9999;
  const auto tipAt = [&](int x, int y) {
    Context().m_shownStatusIcons = {kBlessing, kRiding, kUndescribed};
    MoveMouse({CRenderer::GetInstance()->m_width + x, y});
    return Mode().m_statusTip && Mode().m_statusTip->m_show ? Mode().m_statusTip->m_lines : BalloonLines();
  };
  Skip(1000 - NowMs() % 1000);
  Context().m_statusIconList = {{kBlessing, static_cast<int>(NowMs() + 3725500)}, {kRiding}, {kUndescribed}};
  EXPECT_EQ(tipAt(-18, 169), (BalloonLines{"Blessing", "The village wishes you well.", "1 h 2 min 5 s"}));
  EXPECT_EQ(Mode().m_statusTip->m_lineColors.at(0), Rgb(120, 200, 140));
  EXPECT_EQ(Point(Mode().m_statusTip->m_x + Mode().m_statusTip->m_w, Mode().m_statusTip->m_y), Point(976, 171));
  Skip(125000);
  EXPECT_EQ(tipAt(-48, 198).at(2), "1 h");
  Skip(4000000);
  EXPECT_EQ(tipAt(-30, 210).at(0), "Riding");
  EXPECT_EQ(tipAt(-30, 180).at(2), "");  // it is over, but the server hasn't said so yet
  for (const Point at : {Point(-49, 180), {-17, 180}, {-30, 200}, {-30, 245}, {-30, 246}, {-30, 280}}) {
    EXPECT_EQ(tipAt(at.x, at.y), BalloonLines()) << at.x << " " << at.y;
  }

  UIWindow* cover = Windows().MakeWindow(kWndOption);
  cover->Move(CRenderer::GetInstance()->m_width - cover->m_w, 200);
  EXPECT_EQ(tipAt(-30, 211), BalloonLines()) << "a window lies over the icon";
  cover->Move(cover->m_x - 60, 200);
  tipAt(-30, 210);
  EXPECT_EQ(Windows().m_windowList.back(), Mode().m_statusTip) << "one beside it doesn't hide the tip";

  int shown = 0;
  Context().m_statusIconList = {{42, static_cast<int>(NowMs() + 60000)}};
  EXPECT_EQ(Mode().GetStatusTimeText(12, shown), " 1 min");
  EXPECT_EQ(shown, 42);
  EXPECT_FALSE(Mode().IsStatusActive(42));
}

}  // namespace
