#include <algorithm>
#include <array>

#include "actors/crowd_run.h"
#include "app/client_info.h"
#include "app/messages.h"
#include "base/clock.h"
#include "effects/effect_id.h"
#include "ui/signs/actor_mark_wnd.h"

using MapKinds = CrowdRun;

TEST_F(MapKinds, SetTheWorldsFlags) {
  // Ranking, PvP, battlefield, the fourth, and small effects. The sample's table makes 6, 8 and 18 PvP maps.
  const struct {
    int id, type;
    std::string flags;
  } kCases[] = {{0x0199, 0, "00000"},  {0x0199, 1, "10000"},  {0x0199, 2, "00010"},  {0x0199, 3, "01001"},
                {0x0199, 5, "10000"},  {0x01D6, 6, "10000"},  {0x01D6, 8, "01001"},  {0x01D6, 30000, "00000"},
                {0x01D6, 11, "00000"}, {0x01D6, 18, "01001"}, {0x01D6, -1, "00000"}, {0x01D6, 19, "10100"}};
  for (const auto& [id, type, flags] : kCases) {
    std::ranges::fill(Mode().m_world->m_mapFlags, 0);
    Receive(ServerPacket(id).U16(2, type));
    std::string seen;
    for (const int flag : Mode().m_world->m_mapFlags) seen += std::to_string(flag);
    EXPECT_EQ(seen + std::to_string(Context().m_mapEffectFlag), flags) << std::hex << id << ' ' << type;
  }

  g_serviceType = kServiceAmerica;
  Receive(ServerPacket(0x0199).U16(2, 4));
  EXPECT_EQ(chat, (std::vector<ChatLine>{{GetMsgString(855), 0x9B9BFF}}));
  EXPECT_EQ(Context().m_mapProperty[19][19], 0);
}

TEST_F(MapKinds, ASiegeEndsWhileThePlayerStays) {
  Receive(ServerPacket(0x0199).U16(2, 3));
  EXPECT_TRUE(Context().IsPvpMap());
  Receive(ServerPacket(0x0199).U16(2, 0));
  EXPECT_FALSE(Context().IsPvpMap());
  Receive(ServerPacket(0x01D6).U16(2, 8));
  Receive(ServerPacket(0x0199).U16(2, 0));
  EXPECT_TRUE(Context().IsPvpMap()) << "players always fight here";
  Receive(ServerPacket(0x01D6).U16(2, 19));
  Receive(ServerPacket(0x0199).U16(2, 0));
  EXPECT_TRUE(Context().IsBattlefieldMap());
}

TEST_F(MapKinds, ASiegeLeavesTheMapItsOwnRules) {
  for (const int service : {kServiceKorea, kServiceAmerica}) {  // the second empties the table of rules
    g_serviceType = service;
    Receive(ServerPacket(0x02E7).U16(4, 11).Span(6, Bytes(18, 1)));  // a kind that is peaceful without such a row
    for (const int kind : {3, 0}) Receive(ServerPacket(0x0199).U16(2, kind));
    EXPECT_TRUE(Context().IsPvpMap() && Context().m_isPickingLimited && Context().GetMapPropertyWord7()) << service;
  }
}

TEST_F(MapKinds, WhoStandsThereFollowsASiege) {
  constexpr std::uint32_t kWren = 7, kGuard = 8;
  const auto tellParty = [&](const ServerPacket& packet) { Receive(ServerPacket(packet).U32(2, kWren)); };
  Receive(Standing(kWren, 0, 1).U32(41, 9).U16(45, 3));
  Receive(Standing(kGuard, 5, 1285).U16(31, 9));
  const CGameActor &wren = *Find(kWren), &guard = *Find(kGuard);
  for (const int kind : {3, 0}) {
    Receive(ServerPacket(0x0199).U16(2, kind));
    EXPECT_EQ(wren.m_emblemWnd != nullptr, kind == 3);
    EXPECT_EQ(guard.m_emblemWnd != nullptr, kind == 3);
  }

  const ServerPacket joins = ServerPacket(0x01E9).Text(15, "Herons").Text(39, "Wren"),
                     leaves = ServerPacket(0x0105).Text(6, "Wren");
  Receive(ServerPacket(0x0199).U16(2, 1));
  for (const std::uint32_t id : {kWren, kAccountId}) Receive(ServerPacket(0x019A).U32(2, id).U32(6, 3).U32(10, 40));
  for (const bool isMember : {true, false, true}) {
    tellParty(isMember ? joins : leaves);
    EXPECT_EQ(wren.HasEffect(kEffectPartyRing), isMember);
  }
  Receive(ServerPacket(0x00FB).Span(4, Bytes(24)));
  EXPECT_FALSE(wren.HasEffect(kEffectPartyRing)) << "the party has nobody left";
  tellParty(joins);
  EXPECT_TRUE(wren.HasEffect(kEffectRankMark) && Mode().GetPlayer().HasEffect(kEffectRankMark));
  Receive(ServerPacket(0x0199));
  EXPECT_FALSE(wren.HasEffect(kEffectRankMark) || Mode().GetPlayer().HasEffect(kEffectRankMark));
  EXPECT_FALSE(wren.HasEffect(kEffectPartyRing));
}

TEST_F(MapKinds, EmblemsFollowGuildsDuringASiege) {
  constexpr std::uint32_t kWren = 7;
  const CGameActor& wren = Bring(kWren, 0, 1);
  Receive(ServerPacket(0x0199).U16(2, 3));
  for (const int guild : {9, 0, 9}) {
    for (const std::uint32_t id : {kWren, kAccountId})
      Receive(ServerPacket(0x01B4).U32(2, id).U32(6, guild).U16(10, 3));
    EXPECT_EQ(wren.m_emblemWnd != nullptr, guild != 0);
  }
  constexpr int kHiding = 2;
  for (const int option : {kHiding, 0}) Receive(ServerPacket(0x0229).U32(2, kAccountId).U32(10, option));
  EXPECT_FALSE(Mode().GetPlayer().m_emblemWnd) << "it would hang in the corner of the screen";
}

TEST_F(MapKinds, AMonsterThatHidIsNoFoeInABattle) {
  constexpr std::uint32_t kWren = 7, kMonster = 8;
  const CGameActor &wren = Bring(kWren, 0, 1), &monster = Bring(kMonster, 5, 1002);
  Receive(ServerPacket(0x01D6).U16(2, 19));
  for (const std::uint32_t id : {kWren, kAccountId})
    Receive(ServerPacket(0x02DD).U32(2, id).U8(30, id == kWren ? 2 : 1));
  constexpr int kHiding = 2;
  for (const int option : {kHiding, 0}) {
    for (const std::uint32_t id : {kWren, kMonster}) Receive(ServerPacket(0x0229).U32(2, id).U32(10, option));
    EXPECT_EQ(wren.m_wordDisplayWnd != nullptr, option == 0);
    EXPECT_FALSE(monster.m_wordDisplayWnd);
  }
}

TEST_F(MapKinds, ARowOfPropertiesSetsTheSwitchesAndIsAnswered) {
  Receive(ServerPacket(0x02E7).U16(4, 29).Span(6, Bytes(30, 0xFF)));
  const CClientContext& context = Context();
  EXPECT_TRUE(context.m_mapEffectFlag && context.m_isPickingLimited && context.m_isPvpRankOn &&
              context.m_isPartyForbidden && context.IsPvpMap() && context.IsBattlefieldMap());
  EXPECT_EQ(TakeChat(), GetMsgString(1772) + std::string("|"));
  Receive(ServerPacket(0x02E7).U16(4, 30).Span(6, Bytes(27, 1)));
  EXPECT_FALSE(context.m_mapEffectFlag || context.m_isPickingLimited || context.m_isPvpRankOn);
  EXPECT_EQ(SentHex(), "0447|0447|");
}

TEST_F(MapKinds, WhatOneMapForbidsTheNextAllows) {
  const CClientContext& context = Context();
  const auto getSwitches = [&] {
    return std::array{context.m_isPickingLimited, context.m_isPvpRankOn, context.m_isPartyForbidden};
  };
  Receive(ServerPacket(0x02E7).U16(4, 29).Span(6, Bytes(27, 1)));
  Receive(ServerPacket(0x01D6).U16(2, 0));
  EXPECT_EQ(getSwitches(), (std::array{0, 0, 0}));
  Receive(ServerPacket(0x01D6).U16(2, 29));
  EXPECT_EQ(getSwitches(), (std::array{1, 1, 1}));
  CModeController::GetInstance().ChangeMode(kGameMode, "meadow.rsw");
  Step(3);
  EXPECT_EQ(getSwitches(), (std::array{0, 0, 0})) << "the server says nothing of this one";
  EXPECT_EQ(context.GetMapPropertyFlag19(), 0);
}

TEST_F(MapKinds, TheOwnRankIsToldWhenItCrossesTheTopTen) {
  const auto rank = [&](int place) {
    Skip(100);
    sounds.clear();
    Receive(ServerPacket(0x019A).U32(2, kAccountId).U32(6, place).U32(10, 40));
    return TakeChat();
  };
  rank(11);
  EXPECT_EQ(Mode().GetPlayer().m_counter, 0) << "the map has no ranking";
  Receive(ServerPacket(0x0199).U16(2, 1));
  rank(12);
  EXPECT_EQ(rank(11), "");
  EXPECT_FALSE(Mode().GetPlayer().HasEffect(159));
  EXPECT_EQ(rank(10), FormatMsg(582, "Robin", 10) + "|");
  EXPECT_TRUE(Mode().GetPlayer().HasEffect(159));
  EXPECT_EQ(sounds.size(), 1u);
  rank(1);
  const std::uint32_t since = NowMs();
  rank(1);
  EXPECT_EQ(Context().m_firstPlaceTime, since);
  EXPECT_TRUE(sounds.empty());
  EXPECT_EQ(rank(11), FormatMsg(583, "Robin", 11) + "|");
  EXPECT_EQ(Context().m_firstPlaceTime, 0u);

  Receive(ServerPacket(0x0210).U32(10, 7).U32(14, 2).U32(18, 33));
  EXPECT_EQ(chat, (std::vector<ChatLine>{{FormatMsg(853, 7, 2, 33), 0xFFFF00}}));
}

TEST_F(MapKinds, TheRankOfAHiddenPlayerIsNotShown) {
  constexpr std::uint32_t kOther = 1000200;
  CGameActor& other = *Mode().m_world->AddActor(std::make_unique<CPc>());
  other.SetGid(kOther);
  Receive(ServerPacket(0x0199).U16(2, 1));
  for (const int option : {1 << 1, 1 << 2, 1 << 6, 0}) {
    other.m_effectState = option;
    Receive(ServerPacket(0x019A).U32(2, kOther).U32(6, 3).U32(10, 40));
    EXPECT_EQ(other.HasEffect(159), option == 0) << option;
  }
}
