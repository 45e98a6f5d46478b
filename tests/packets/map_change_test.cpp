#include <algorithm>

#include "actors/game_actor.h"
#include "actors/sprite_layer.h"
#include "app/messages.h"
#include "base/clock.h"
#include "effects/effect_id.h"
#include "game/chat/chat_line.h"
#include "game/game_run.h"
#include "game/notices.h"
#include "net/packed_pos.h"
#include "net/packet_builder.h"
#include "platform/socket.h"
#include "world/env_effect.h"
#include "world/view.h"
#include "world/world.h"

namespace {

class MapChange : public GameRun {
 protected:
  // Nobody has to wait any more once a box says that the game is over.
  void ExpectNoWaitUnderBoxes() {
    answerBox = [] {
      EXPECT_FALSE(Window(kWndWait).m_show);
      return kBtnOk;
    };
  }
  static ServerPacket MoveTo(std::string_view map) { return ServerPacket(0x0091).Text(2, map).U16(18, 60).U16(20, 70); }
  static ServerPacket HandOver(int port) {
    return ServerPacket(0x0092).Text(2, "meadow.gat").U16(18, 1).U16(20, 2).Span(22, Bytes{127, 0, 0, 1}).U16(26, port);
  }
  bool HasSent(int id) {
    return std::ranges::any_of(Sent(), [=](const Bytes& packet) { return Packet(packet).Id() == id; });
  }
  void ExpectEndAfterMessage(int message) {
    EXPECT_TRUE(StepUntil([] { return !GetGameMode(); }));
    EXPECT_EQ(boxes, std::vector<std::string>{GetMsgString(message)});
    EXPECT_FALSE(CQrvConnection::GetInstance().IsOpen());
  }
};

}  // namespace

TEST_F(MapChange, AnotherMapGetsANewModeAndThePacketsBehindTheMove) {
  Bytes burst = MoveTo("meadow.gat");
  const Bytes mapType = ServerPacket(0x0199).U16(2, 3);
  burst.insert(burst.end(), mapType.begin(), mapType.end());
  Receive(burst);
  EXPECT_TRUE(IsOpen(kWndWait));
  EXPECT_FALSE(Context().IsPvpMap());
  Step();
  EXPECT_EQ(Mode().GetLocationText(), "Location: meadow ( 60 , 70 )");
  EXPECT_TRUE(Context().IsPvpMap());
  EXPECT_FALSE(IsOpen(kWndWait) || IsOpen(kWndLoading));
  EXPECT_TRUE(HasSent(0x007D));
}

TEST_F(MapChange, WhoSeesBossesSeesThemOnTheNextMapToo) {
  constexpr int kSeesBoss = 253;
  Receive(ServerPacket(0x0196).U16(2, kSeesBoss).U32(4, kAccountId).U8(8, 1));
  Receive(MoveTo("meadow.gat"));
  Step();
  EXPECT_TRUE(Mode().m_bossMarkShown);
}

TEST_F(MapChange, WhoIsBlindPoisonedAndMutedStaysSo) {
  constexpr int kPoisonedAndBlind = 0x11, kManner = 4;
  Receive(ServerPacket(0x0229).U32(2, kAccountId).U16(8, kPoisonedAndBlind));
  Receive(ServerPacket(0x00B0).U16(2, kManner).U32(4, -5));
  for (const char* map : {"meadow.gat", "pondvillage.gat"}) {
    Receive(MoveTo(map));
    Step(3);
    const CGameActor& player = Mode().GetPlayer();
    EXPECT_TRUE(player.HasEffect(kEffectDeepDarkness) && player.HasEffect(kEffectPoisonVeil)) << map;
    EXPECT_TRUE(player.m_attached[CGameActor::kLastingEmotion]) << map;
  }
  Receive(ServerPacket(0x0229).U32(2, kAccountId));
  Receive(ServerPacket(0x00B0).U16(2, kManner));
  Step(2);
  const CGameActor& player = Mode().GetPlayer();
  EXPECT_FALSE(player.HasEffect(kEffectDeepDarkness) || player.HasEffect(kEffectPoisonVeil));
  EXPECT_FALSE(player.m_attached[CGameActor::kLastingEmotion]);
}

// A new map begins upright and in its own light. What a status changes of that it changes anew.
TEST_F(MapChange, NoStatusOfTheLastMapSpoilsTheView) {
  constexpr int kUpsideDown = 34, kDark = 160;
  for (const int status : {kUpsideDown, kDark}) {
    Receive(ServerPacket(0x0196).U16(2, status).U32(4, kAccountId).U8(8, 1));
  }
  EXPECT_TRUE(IsCountdownKind2Running() && CEnvEffectMgr::GetInstance().m_darkening);
  Context().m_statusIconList.clear();  // as for another character
  Receive(MoveTo("meadow.gat"));
  Step();
  EXPECT_EQ(IsCountdownKind2Running(), Mode().m_view->m_up.y < 0);
  EXPECT_FALSE(CEnvEffectMgr::GetInstance().m_darkening);
}

TEST_F(MapChange, ModelsWithoutLightMapsStayInTheGroundsLight) {
  SubmitChatLine("/lightmap");
  Receive(MoveTo("meadow.gat"));
  Step();
  EXPECT_TRUE(CEnvEffectMgr::GetInstance().m_useGroundLight);
  SubmitChatLine("/lightmap");
}

TEST_F(MapChange, AMoveWithinTheMapStartsItAfreshInPlace) {
  const CWorld* world = Mode().m_world.get();
  const ObjectRef<CGameActor> playerBefore = Mode().FindActorOrPlayer(kAccountId);
  Mode().m_npcInteraction = Mode().m_playerDead = Mode().m_illustPos = 1;
  Mode().m_compassMarks[1] = {};
  g_isShiftTargeting = 1;
  Receive(MoveTo("pondvillage.gat"));
  Step();
  EXPECT_EQ(Mode().m_world.get(), world);
  EXPECT_FALSE(playerBefore);
  EXPECT_EQ(Mode().GetLocationText(), "Location: pondvillage ( 60 , 70 )");
  EXPECT_FALSE(Mode().m_npcInteraction || Mode().m_playerDead || !Mode().m_compassMarks.empty());
  EXPECT_EQ(Mode().m_illustPos, -1);
  EXPECT_FALSE(g_isShiftTargeting);
  EXPECT_EQ(Mode().m_actorNames[kAccountId], "Robin");
  EXPECT_TRUE(HasSent(0x007D));
}

TEST_F(MapChange, AQuestionThatAMoveInterruptsIsNotAgreedTo) {
  for (const char* map : {"pondvillage.gat", "meadow.gat"}) {
    answerBox = [&, isMoved = false]() mutable {
      if (!std::exchange(isMoved, true)) Receive(MoveTo(map));
      return 0;
    };
    EXPECT_EQ(NoticeBox("Really?", 2), kBtnCancel) << map;
  }
}

TEST_F(MapChange, TheNextZoneIsGreetedAfterASecondAndGetsNothingElseUntilItsWelcome) {
  Receive(HandOver(GetPort()));
  EXPECT_TRUE(IsOpen(kWndWait));
  EXPECT_TRUE(Mode().m_warpPending);
  PacketBuilder(0x00C1).Send();
  Wait(900);
  EXPECT_EQ(SentHex(), "");
  Wait(200);
  const std::vector<Bytes> sent = Sent();
  ASSERT_EQ(sent.size(), 1u);
  const Packet hello(sent[0]);
  EXPECT_EQ(std::tuple(hello.Id(), hello.U32(2), hello.U32(6), hello.U32(10), hello.U8(18)),
            std::tuple(0x0363, kAccountId, kCharId, kLoginId, 1));

  Receive(ServerPacket(0x02EB).U32(2, 5000).Span(6, EncodeMovePos(61, 71, 3)).U8(11, 4));
  EXPECT_EQ(NowMs() - Context().m_serverTimeOffset, 5000u);
  EXPECT_TRUE(HasSent(0x00C1));
  Step();
  Skip(20000);
  Step();
  EXPECT_EQ(Mode().GetLocationText(), "Location: meadow ( 61 , 71 )");
  EXPECT_EQ(Context().m_balloonStyle, 4);
  EXPECT_TRUE(boxes.empty());
}

// An answer would be about people and things of the old one.
TEST_F(MapChange, TheNextZoneHearsNothingOfOpenDialogs) {
  const Bytes menu = ServerPacket(0x00B7).U32(4, 7).Text(8, "A:B");
  for (const Bytes& question : {menu, Bytes(ServerPacket(0x012D).U16(2, 3))}) Receive(question);
  Windows().MakeWindow(kWndItem);
  Receive(HandOver(GetPort()));
  EXPECT_FALSE(IsOpen(kWndChoose) || IsOpen(kWndMerchantShopMake) || IsOpen(kWndItem));
  EXPECT_TRUE(IsOpen(kWndNewChat) && IsOpen(kWndWait));
  Wait(1100);
  EXPECT_EQ(Sent().size(), 1u);
}

TEST_F(MapChange, ANewMapShowsAHiddenInterface) {
  constexpr int kShown = 1, kHidden = 2;
  const auto hide = [] {
    for (int presses = 0; presses < 4 && Windows().m_hideState != kHidden; ++presses) Windows().ToggleInterface();
    return Windows().m_hideState;
  };
  for (const char* map : {"pondvillage.gat", "meadow.gat"}) {
    ASSERT_EQ(hide(), kHidden);
    Receive(MoveTo(map));
    Step(3);
    EXPECT_EQ(Windows().m_hideState, kShown) << map;
    EXPECT_TRUE(Window(kWndNewChat).m_show) << map;
  }
}

TEST_F(MapChange, AZoneThatNobodyServesIsGivenUp) {
  ExpectNoWaitUnderBoxes();
  const int closedPort = platform::TcpListener::Open("127.0.0.1", 0)->GetPort();
  Receive(HandOver(closedPort));
  Skip(14000);
  ExpectEndAfterMessage(1);
}

TEST_F(MapChange, ThePlayerMayGiveUpWaitingForAZone) {
  ExpectNoWaitUnderBoxes();
  Receive(HandOver(GetPort()));
  Windows().Tell(kWndWait, UM_COMMAND, kBtnCancel);
  EXPECT_FALSE(Mode().m_loopCond);
  ExpectEndAfterMessage(1);
}

TEST_F(MapChange, AZoneThatHangsUpEndsTheGame) {
  ExpectNoWaitUnderBoxes();
  Receive(HandOver(GetPort()));
  Wait(1100);
  Sent();
  HangUp();
  ExpectEndAfterMessage(2);
}
