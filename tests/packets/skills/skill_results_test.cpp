#include "app/messages.h"
#include "packets/witness.h"
#include "windows/hud/cooltimer_mgr.h"

namespace {

using SkillResults = WitnessStage;
using StatusChanges = WitnessStage;

std::string Told(int message) { return GetMsgString(message) + std::string("|"); }

std::string ListDelays() {
  std::string text;
  for (const SkillDelay& delay : CClientContext::GetInstance().m_skillDelayList) {
    text += FormatToString("%d %u %u|", delay.skillId, delay.endTime - NowMs(), delay.duration);
  }
  return text;
}

TEST_F(SkillResults, AreToldInTheChat) {
  const auto failure = [](int skill, int cause, int detail = 0) {
    return ServerPacket(0x0110).U16(2, skill).U32(4, detail).U8(9, cause);
  };
  const std::pair<ServerPacket, std::string> cases[] = {
      {failure(5, 1).U8(8, 1), ""},
      {failure(5, 1), Told(202)},
      {failure(5, 38), ""},
      {failure(1, 0, 7), Told(383) + Told(1304)},
      {failure(1, 0, 9), ""},
      {failure(50, 0), Told(205)},
      {failure(5, 0), Told(204)},
      {failure(5, 4), GetSkillName(5) + " is not ready yet.|"},
      {failure(5, 73), Told(1560)},
      {failure(5, 74, 3), "Gather power first: this skill uses 3 charges.|"},
      {failure(5, 78, 5), ""},
      {ServerPacket(0x07E6).U16(2, 5).U32(4, 202), "[" + GetSkillName(5) + "] " + Told(202)},
      {ServerPacket(0x0215).U32(2, 32), Told(898)},
      {ServerPacket(0x0215).U32(2, 26), ""},
      {ServerPacket(0x0216).U32(2, 2), Told(916)},
      {ServerPacket(0x011E), Told(217) + Told(217)},
      {ServerPacket(0x011E).U8(2, 3), ""},
      {ServerPacket(0x010B).U32(2, 50), "Experience for the boss: 50!|"},
  };
  chat.clear();
  for (int i = 0; const auto& [packet, told] : cases) {
    Receive(packet);
    EXPECT_EQ(TakeChat(), told) << "case " << i++;
  }
  Receive(failure(5, 71, 501 << 16 | 2));
  EXPECT_TRUE(TakeChat().ends_with(" (2).|"));
  Context().m_isSkillFailMsgOn = 0;
  for (const int cause : {0, 4, 10, 1}) Receive(failure(5, cause));
  EXPECT_EQ(chat, (std::vector<ChatLine>{{GetMsgString(202), 0x0000FF, 10}}));
}

TEST_F(SkillResults, AnUpdateKeepsWhatItDoesNotTell) {
  Context().AddOrUpdateHomunSkill(
      {.m_isValid = 1, .m_skillId = 8001, .m_targetType = 4, .m_idName = "MEND", .m_needSkills = {}}, false);
  Mode().m_skillUpSent = 1;
  Receive(ServerPacket(0x0239).U16(2, 8001).U16(4, 2).U16(6, 3).U16(8, 5).U8(10, 1));
  const SKILL_INFO skill = Context().GetHomunSkillById(8001);
  EXPECT_EQ(std::tie(skill.m_level, skill.m_spCost, skill.m_attackRange, skill.m_upgradable, skill.m_targetType,
                     skill.m_idName),
            std::tuple(2, 3, 5, 1, 4, "MEND"));
  EXPECT_FALSE(Mode().m_skillUpSent);
  Receive(ServerPacket(0x010E).U16(2, 5).U16(4, 2));
  EXPECT_EQ(Context().GetSkillBySkillId(5).m_level, 2);
}

TEST_F(SkillResults, DelaysAreListedWhileTheyLast) {
  Receive(ServerPacket(0x043D).U16(2, 5).U32(4, 100));
  Receive(ServerPacket(0x043E).U16(4, 6).U32(6, 200).U16(10, 7).U32(12, 300).Grow(20));
  EXPECT_EQ(ListDelays(), "5 100 100|6 200 0|7 300 0|");
  Skip(250);
  Receive(ServerPacket(0x0985).U16(4, 5).U32(6, 10000).U32(10, 4000));
  Receive(ServerPacket(0x0984).U32(2, kAccountId).U16(6, 46).U32(8, 900).U32(12, 800));
  EXPECT_EQ(ListDelays(), "7 50 0|5 4000 10000|577 800 900|");
  EXPECT_TRUE(Context().m_statusIconList.empty());
}

TEST_F(SkillResults, TheServerHearsWhenItsGaugeEnds) {
  Receive(ServerPacket(0x02F0).U32(6, 3));
  EXPECT_EQ(Mode().GetPlayer().m_castEndTick - NowMs(), 3000u);
  Sent();
  Receive(ServerPacket(0x02F2));
  EXPECT_EQ(SentHex(), "02F1|");
}

ServerPacket OldStatus(int status, int state, std::uint32_t id = GameRun::kAccountId) {
  return ServerPacket(0x0196).U16(2, status).U32(4, id).U8(8, state);
}

ServerPacket NewStatus(int status, int state, int remaining = 9999, int value = 0) {
  return ServerPacket(0x043F).U16(2, status).U32(4, GameRun::kAccountId).U8(8, state).U32(9, remaining).U32(13, value);
}

TEST_F(StatusChanges, ThePlayersAreListedAndTimed) {
  const auto list = [] {
    std::string text;
    for (const ActiveStatus& kept : Context().m_statusIconList) {
      const bool isTimed = kept.endTime != ActiveStatus::kForever;
      text += std::to_string(kept.id) + (isTimed ? FormatToString(" %u|", kept.endTime - NowMs()) : "|");
    }
    return text;
  };
  for (const int status : {2, 40, 2, 40, 46}) Receive(OldStatus(status, 1));
  EXPECT_EQ(list(), "40|2|40|");
  Receive(OldStatus(40, 0));
  Receive(ServerPacket(0x08FF).U32(2, kAccountId).U16(6, 12).U32(8, 60000));
  Receive(ServerPacket(0x0983).U16(2, 2).U32(4, kAccountId).U8(8, 1).U32(9, 5000).U32(13, 3000));
  EXPECT_EQ(list(), "12 60000|2 3000|");
  CCooltimerMgr& timers = *CCooltimerMgr::GetInstance();
  ASSERT_TRUE(timers.FindTimer(2) && timers.FindTimer(12));
  EXPECT_EQ(timers.FindTimer(2)->elapsed, 2000u);
  EXPECT_EQ(timers.FindTimer(12)->GetEnd(), NowMs() + 60000);
  Receive(ServerPacket(0x043F).U16(2, 12).U32(4, kAccountId).U8(8, 1).U32(9, 60000));
  EXPECT_EQ(timers.FindTimer(12)->GetPart(NowMs()), 0) << "its whole time is unknown: the icon stays clear";
  Receive(NewStatus(2, 1));
  Receive(NewStatus(12, 0));
  EXPECT_EQ(list(), "2|");
  EXPECT_FALSE(timers.FindTimer(2));
}

TEST_F(StatusChanges, ThePlayersAndThePartysAreTold) {
  Witness& friendActor = AddWitness(7);
  AddToParty(7, "Wren");
  AddToParty(8, "Away", false);
  chat.clear();
  for (const std::uint32_t id : {kAccountId, 7u, 8u, kAbsent}) Receive(OldStatus(2, id == kAccountId, id));
  EXPECT_EQ(chat, (std::vector<ChatLine>{{GetMsgString(463), 0xFFFF00, 7},
                                         {"Wren of your party: " + std::string(GetMsgString(464)), 0x0000FF, 9}}));
  EXPECT_EQ(friendActor.Take(), "110 2 0 0 0|");
  chat.clear();

  const std::pair<ServerPacket, std::string> cases[] = {
      {NewStatus(32, 0), ""},
      {NewStatus(2, 2), ""},
      {NewStatus(250, 1, 59999, 50), ""},
      {NewStatus(250, 1, 120000, 50), "For 2 minutes you gain 50% more experience.|"},
      {NewStatus(636, 1, 1000, 25).U32(17, 30), "For 30 minutes your rewards are multiplied by 1.25.|"},
      {OldStatus(636, 1), ""},
  };
  for (const auto& [packet, told] : cases) {
    Receive(packet);
    EXPECT_EQ(TakeChat(), told);
  }
}

TEST_F(StatusChanges, SomeDoMoreToThePlayer) {
  const CPlayer& player = Mode().GetPlayer();
  for (const int state : {1, 0}) {
    for (const int status : {29, 253, 260}) Receive(OldStatus(status, state));
    EXPECT_EQ(std::tuple(player.m_isMotionFreezed, Mode().m_bossMarkShown, g_isDisguiseOn),
              std::tuple(state, state == 1, state));
  }
  Receive(NewStatus(339, 1, 5000, 2));
  Receive(NewStatus(339, 1, 5000, 3));
  EXPECT_TRUE(player.HasEffect(760) && !player.HasEffect(759));
  Receive(NewStatus(339, 0));
  EXPECT_FALSE(player.HasEffect(760));
  Receive(NewStatus(673, 1, 9999, 2));
  EXPECT_EQ(std::pair(Context().m_cartState, player.m_cartType), std::pair(2, 2));
  Receive(OldStatus(673, 0));
  EXPECT_EQ(Context().m_cartState, 0);
}

TEST_F(StatusChanges, EndOnTheNextMapAndByTheOldestPacket) {
  constexpr int kPoisonousFumes = 266, kRiding = 613, kGuardian = 676, kVeil = 673, kGuardianEffect = 1019;
  for (const int status : {kPoisonousFumes, kRiding, kGuardian}) Receive(NewStatus(status, 1));
  Context().m_statusRestartCount = CClientContext::kStatusesKnown;
  Receive(ServerPacket(0x0091).Text(2, "meadow.gat").U16(18, 60).U16(20, 60));
  Step();
  EXPECT_TRUE(Mode().GetPlayer().HasEffect(kVeil) && Mode().GetPlayer().m_isRiding);
  Receive(NewStatus(kGuardian, 1));
  for (const int status : {kPoisonousFumes, kRiding, kGuardian}) Receive(OldStatus(status, 0));
  const CPlayer& player = Mode().GetPlayer();
  EXPECT_FALSE(player.HasEffect(kVeil) || player.m_isRiding || player.HasEffect(kGuardianEffect));
}

// Whatever the number, the row that it finds is played to its end, and frames can follow.
TEST_F(StatusChanges, EverySkillAndStatusCanMeetThePlayer) {
  Add(7);
  const auto dispatch = [](const Bytes& bytes) { Mode().DispatchPacket(Packet(bytes)); };
  for (int id = 0; id < 8300; id = id == 1100 ? 2000 : id == 2550 ? 8000 : id + 1) {
    dispatch(ServerPacket(0x011A).U16(2, id).U16(4, 3).U32(6, 7).U32(10, kAccountId).U8(14, 1));
    dispatch(ServerPacket(0x0117).U16(2, id).U32(4, kAccountId).U16(10, -1).U16(12, 30000));
    dispatch(ServerPacket(0x013E).U32(2, kAccountId).U32(6, id % 2 * 7).U16(14, id).U32(20, 40));
    if (id < 700) dispatch(NewStatus(id, 1, 100, id));
    if (id % 50 == 0) Step();
    if (id < 700) dispatch(NewStatus(id, 0));
  }
  EXPECT_TRUE(Context().m_statusIconList.empty());
  EXPECT_GT(sounds.size(), 150u);
}

}  // namespace
