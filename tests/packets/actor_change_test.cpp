#include "packets/witness.h"
#include "ui/signs/actor_mark_wnd.h"

namespace {

using ActorChanges = WitnessStage;

ServerPacket Blow(int id, std::uint32_t source, std::uint32_t target) {
  return ServerPacket(id).U32(2, source).U32(6, target).U32(10, 5000);
}

TEST_F(ActorChanges, FourFormsOfABlowGiveOneRecord) {
  Witness& actor = AddWitness(7);
  const std::pair<ServerPacket, std::string> cases[] = {
      {Blow(0x008A, 7, 9).U16(22, 30).U16(24, 0xFFFF).U16(27, 4), "attack 9 5000 1440 0 30 -1 0 4 0 -1 -1|"},
      {Blow(0x008A, 7, 9).U8(26, 8), "attack 9 5000 1440 1440 0 0 8 0 0 -1 -1|"},
      {Blow(0x02E1, 7, 9).U32(14, 500).U32(18, 300).U32(22, 70000).U16(26, 2).U8(28, 9).U32(29, 80000),
       "attack 9 5000 500 300 70000 2 9 80000 0 -1 -1|"},
      {Blow(0x08C8, 7, 9).U32(22, 70000).U8(26, 5).U16(27, 2).U8(29, 4).U32(30, 6),
       "attack 9 5000 1440 0 70000 2 4 6 1 -1 -1|"},
      {Blow(0x008B, 7, 9).U16(14, 11).U16(16, 12).U16(18, 30).U16(20, 1).U8(22, 10),
       "attack 9 5000 432 288 30 1 10 0 0 11 12|"},
      {Blow(0x008A, 7, 9).U16(22, -30000), ""},
      {Blow(0x08C8, 7, 9).U32(22, -30000), ""},
      {Blow(0x008B, 7, 9).U16(18, -30000), ""},
      {Blow(0x008A, kAbsent, 7), ""},
  };
  for (const auto& [packet, told] : cases) {
    Receive(packet);
    EXPECT_EQ(actor.Take(), told);
  }
}

TEST_F(ActorChanges, MonsterTalksWhenItTurnsToSomebodyNew) {
  int job = 1001;
  while (job < 4000 && LowerAscii(Context().GetJobName(job)) != "mossback") ++job;
  Witness& monster = AddWitness(7, job);
  Mode().m_actorNames[7] = "Mossback";
  const auto talks = [&](std::uint32_t target, int action = 0) {
    Receive(Blow(0x008A, 7, target).U8(26, action));
    return monster.Take().starts_with("say|");
  };
  chat.clear();
  EXPECT_TRUE(talks(1));
  EXPECT_TRUE(TakeChat().starts_with("Mossback : "));
  EXPECT_FALSE(talks(1));
  EXPECT_FALSE(talks(2, 2));
  Context().m_isNoTalkMsg2On = 1;
  EXPECT_TRUE(talks(3));
  EXPECT_EQ(TakeChat(), "");
}

TEST_F(ActorChanges, SmallPacketsReachTheirActor) {
  Witness& actor = AddWitness(7);
  const auto about = [](int id) { return ServerPacket(id).U32(2, 7); };
  const std::pair<ServerPacket, std::string> cases[] = {
      {about(0x009C).U16(6, 1).U8(8, 2), "100 1 0 0 0|"},
      {about(0x0088).U16(6, 3).U16(8, 4), "19 3 4 0 0|"},
      {about(0x08CD).U16(6, 3).U16(8, 4), "19 3 4 0 1|"},
      {about(0x00C0).U8(6, 5), "21 5 0 0 0|"},
      {about(0x0119).U16(6, 1).U16(8, 2).U16(10, 3).U8(12, 4), "options 1 2 3 4|"},
      {about(0x0229).U16(6, 1).U16(8, 2).U32(10, 0x10000).U8(14, 4), "options 1 2 65536 4|"},
      {about(0x0148), "98 0 0 0 0|"},
      {about(0x02E0).U16(30, 10).U16(32, 20), "34 10 20 0 0|"},
      {about(0x01B0).U32(7, 1002), "look 1002|"},
      {about(0x01B4).U32(6, 8).U16(10, 3), "guild 8 3|"},
      {about(0x01AB).U16(6, 4).U32(8, -5), "manner -5|"},
      {about(0x01AB).U16(6, 3).U32(8, -5), ""},
      {about(0x00C3).U8(6, 1).U8(7, 9), "head 9|imf|"},
      {about(0x00C3).U8(6, 2).U8(7, 9), "weapon 9|"},
      {about(0x00C3).U8(6, 8).U8(7, 2), "shield 2|"},
      {about(0x00C3).U8(6, 9).U8(7, 2), ""},
      {about(0x01D7).U8(6, 8).U32(7, 2), ""},
      {about(0x01D7).U8(6, 2).U16(7, 13471).U16(9, 2171), "hands 13471 0|shield 2171|"},
      {about(0x01D7).U8(6, 2).U16(7, 13471), "hands 13471 0|shield 0|"},
      {about(0x01D7).U8(6, 11), "accessory2 0|robe 0|"},
      {about(0x01D7).U8(6, 0).U32(7, 12), "105 0 0 0 0|"},
      {about(0x01D7).U8(6, 2).U16(7, 13471).U16(9, 13071), "hands 13471 13071|"},
      {about(0x01FF).U16(6, 98).U16(8, 90), ""},
      {about(0x02EF).U16(6, 300), ""},
  };
  for (const auto& [packet, told] : cases) {
    Receive(packet);
    EXPECT_EQ(actor.Take(), told) << std::hex << Packet(static_cast<const Bytes&>(packet)).Id();
  }
  EXPECT_EQ(actor.m_roty, 270);
  EXPECT_EQ(actor.m_pos, Mode().GetWorldPos(98, 90));
  EXPECT_EQ(actor.m_actorValue, 300);

  Context().AddToIdList(7);
  Context().m_homunId = 7;
  Receive(about(0x00C0));
  Receive(about(0x02E0));
  EXPECT_EQ(actor.Take(), "");

  Receive(about(0x02DD).U8(30, 1));
  EXPECT_TRUE(actor.m_wordDisplayWnd);
  for (const int ownSide : {1, 2}) {  // told later than the other's
    Receive(ServerPacket(0x02DD).U32(2, kAccountId).U8(30, ownSide));
    EXPECT_EQ(actor.m_wordDisplayWnd != nullptr, ownSide == 2);
  }
  Receive(about(0x02DD).U8(30, 2));
  EXPECT_FALSE(actor.m_wordDisplayWnd);
  for (const ServerPacket& leaves : {about(0x02DD), ServerPacket(0x02DD).U32(2, kAccountId)}) Receive(leaves);
  EXPECT_FALSE(actor.m_wordDisplayWnd);

  for (const int isMarked : {1, 2}) Receive(about(0x0220).U32(6, isMarked));
  EXPECT_TRUE(Mode().IsMarkedId(7));
  Receive(about(0x0220));
  EXPECT_FALSE(Mode().IsMarkedId(7));

  Witness& unit = AddUnit(8, 140);
  Receive(ServerPacket(0x00C3).U32(2, 8).U8(7, 141));
  Receive(ServerPacket(0x01D7).U32(2, 8).U8(6, 1).U32(7, 141));
  Receive(ServerPacket(0x01AC).U32(2, 8));
  EXPECT_EQ(unit.Take(), "47 141 0 0 0|119 0 0 0 0|");
  Receive(ServerPacket(0x0120).U32(2, 8));
  EXPECT_FALSE(World().FindSkillById(8));
}

TEST_F(ActorChanges, ThePlayersAreKeptInTheContext) {
  const auto own = [](int id) { return ServerPacket(id).U32(2, kAccountId); };
  CClientContext& context = Context();
  Receive(own(0x01D7).U8(6, 2).U16(7, 13471).U16(9, 13071));
  EXPECT_EQ(std::pair(context.m_weapon, context.m_shield), std::pair(13071 << 16 | 13471, 0));
  Receive(own(0x01D7).U8(6, 2).U16(7, 13471).U16(9, 2171));
  EXPECT_EQ(context.m_shield, 2171);
  Receive(own(0x01D7).U32(7, 4005));
  EXPECT_EQ(std::pair(context.m_job, context.m_bodyPalette), std::pair(4005, 1));
  Receive(own(0x00C3).U8(7, 1));
  EXPECT_EQ(std::pair(context.m_job, context.m_bodyPalette), std::pair(1, 0));
  Receive(own(0x00C3).U8(6, 5).U8(7, 3));
  Receive(own(0x01D7).U8(6, 12).U32(7, 2));
  EXPECT_EQ(std::pair(context.m_accessory3, context.m_robe), std::pair(3, 2));
  Receive(own(0x01D7).U8(6, 11));
  EXPECT_EQ(std::pair(context.m_accessory3, context.m_robe), std::pair(0, 0));

  Receive(own(0x0229).U16(8, 2).U32(10, 4));
  EXPECT_EQ(std::pair(context.m_healthState, context.m_option), std::pair(2, 4u));
  EXPECT_EQ(Mode().GetPlayer().m_effectState, 4);
  Mode().m_playerDead = 1;
  Receive(own(0x0148));
  EXPECT_FALSE(Mode().m_playerDead);
}

}  // namespace
