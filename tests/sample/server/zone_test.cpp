#include "sample/server/zone/rules.h"
#include "sample/server/zone_visit.h"

namespace {

PacketBuilder WalkRequest(zone::Cell to) {
  return PacketBuilder(0x0953).U8(to.x >> 2).U8(to.x << 6 | to.y >> 4).U8(to.y << 4);
}

}  // namespace

TEST_F(ZoneVisit, PlayersSeeEachOtherWalkTalkAndLeave) {
  options.isPeopled = false;
  Guest& ara = Join("Ara");
  Guest& bom = Join("Bom");
  ByteReader standing = bom.Take(0x0857);
  standing.Seek(1);
  EXPECT_EQ(standing.U32(), ara.id);
  standing.Seek(55 - 4);
  EXPECT_EQ(standing.Text(3), "\x19\x05\xC4");  // 100, 92
  standing.Seek(65 - 4);
  EXPECT_EQ(zone::ReadRest(standing), "Ara");
  EXPECT_EQ(ara.Count(0x0858), 1);

  ara.Send(WalkRequest({100, 88}));
  EXPECT_EQ(ara.Take(0x0087).Rest().subspan(4)[4], 88);
  EXPECT_EQ(bom.Take(0x0086).U32(), ara.id);
  Wait(300);
  EXPECT_EQ(ara.Self().cell, (zone::Cell{100, 90}));

  ara.Send(PacketBuilder(0x00F3).Raw("Bom : I am not Bom").U8(0));
  ara.Send(PacketBuilder(0x00F3).Raw("Ara : Hello").U8(0));
  ByteReader line = bom.Take(0x008D);
  EXPECT_EQ(line.U32(), ara.id);
  EXPECT_EQ(line.ZeroText(), "Ara : Hello");

  ara.socket.reset();
  Pump();
  EXPECT_EQ(bom.Take(0x0080).U32(), ara.id);
}

TEST_F(ZoneVisit, SecondLoginTellsTheFirstWhyItEnds) {
  constexpr int kTakenOver = 2;
  Guest& first = Join("Ara");
  Join("Ara");
  EXPECT_EQ(first.Take(0x0081).U8(), kTakenOver);
}

TEST_F(ZoneVisit, TestsCanSendAndReadAnyPacket) {
  options.keepsRequests = true;
  Guest& ara = Join("Ara");
  EXPECT_EQ(server->zoneRequests.back(), (Bytes{0x7D, 0x00}));
  server->SendToZone(PacketBuilder(0x0285).U16(2).U16(0).Finish());
  Pump();
  EXPECT_EQ(ara.Take(0x0285).U16(), 2);
}

TEST_F(ZoneVisit, EachWhoAsksForFriendshipGetsTheAnswerThatIsForHim) {
  const auto ask = [](Guest& asker) { asker.Send(PacketBuilder(PACKET_CZ_REQ_FRIEND).Text("Bom", 24)); };
  Guest& ara = Join("Ara");
  Guest& bom = Join("Bom");
  Guest& cho = Join("Cho");
  ask(ara);
  ask(cho);
  EXPECT_EQ(bom.Count(0x0207), 1);
  bom.Send(PacketBuilder(PACKET_CZ_FRIEND_ANSWER).U32(ara.id).U32(ara.Self().info.charId).U32(1));
  EXPECT_EQ(ara.Count(0x0209), 1);
  EXPECT_EQ(cho.Count(0x0209), 0);
  ask(cho);
  EXPECT_EQ(bom.Count(0x0207), 2);
}

TEST_F(ZoneVisit, CharacterOutlastsTheServer) {
  options.file = "accounts.dat";
  Guest& ara = Join("Ara");
  ara.Send(PacketBuilder(0x00A9).U16(zone::FindIndex(ara.Self().own.items, goods::kStrawHat)).U16(goods::kHead));
  ara.Send(PacketBuilder(0x02BA).U16(3).U8(0).U32(goods::kApple).U16(0));
  ara.Send(WalkRequest({100, 88}));
  zone::GainExp(ara.Self(), 20, 0);
  Wait(1000);
  server.reset();

  Guest& again = Join("Ara");
  EXPECT_EQ(again.Self().cell, (zone::Cell{100, 88}));
  EXPECT_EQ(again.Self().info.level, 2);
  EXPECT_TRUE(zone::FindWorn(again.Self(), goods::kHead));
  EXPECT_EQ(again.CountItems(goods::kApple), 10);
  ByteReader shortcuts = again.Take(0x07D9);
  shortcuts.Seek(3 * 7 + 1);
  EXPECT_EQ(shortcuts.U32(), goods::kApple);
}

TEST_F(ZoneVisit, SkillsThatTheCatalogHasLostGiveTheirPointsBack) {
  constexpr int kLostSkill = 600;
  options.file = "accounts.dat";
  Guest& ara = Join("Ara");
  ara.Self().own.skills[kLostSkill] = 3;
  ara.Send(PacketBuilder(0x02BA).U16(3).U8(1).U32(kLostSkill).U16(3));
  ara.Send(PacketBuilder(0x02BA).U16(4).U8(0).U32(goods::kApple).U16(0));
  server.reset();

  Guest& again = Join("Ara");
  EXPECT_EQ(again.Self().info.skillPoint, 3);
  EXPECT_FALSE(again.Self().own.skills.contains(kLostSkill));
  ByteReader shortcuts = again.Take(0x07D9);
  shortcuts.Seek(3 * 7 + 1);
  EXPECT_EQ(shortcuts.U32(), 0);
  shortcuts.Seek(4 * 7 + 1);
  EXPECT_EQ(shortcuts.U32(), goods::kApple);
}
