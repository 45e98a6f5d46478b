#include "actors/crowd_run.h"
#include "actors/npc/npc.h"
#include "actors/objects/effect_launcher.h"
#include "base/clock.h"
#include "sample/figures/cast.h"
#include "ui/dialogs/esc_option_wnd.h"
#include "ui/signs/gage.h"

using Appearing = CrowdRun;

namespace {

// The fields follow each other; a generation adds to them or widens one.
struct AppearForm {
  int id;
  bool hasType, isMoving, hasStance;
  int generation;  // 1 to 3; 4: with length and robe; 5: with health
  int nameAt = 0;
};

constexpr AppearForm kAppearForms[] = {
    {0x0078, true, false, true, 1},      {0x0079, false, false, false, 1},    {0x007B, false, true, false, 1},
    {0x01D8, false, false, true, 2},     {0x01D9, false, false, false, 2},    {0x01DA, false, true, false, 2},
    {0x022A, false, false, true, 3},     {0x022B, false, false, false, 3},    {0x022C, true, true, false, 3},
    {0x02ED, false, false, false, 3},    {0x02EE, false, false, true, 3},     {0x07F7, true, true, false, 4, 71},
    {0x07F8, true, false, false, 4, 64}, {0x07F9, true, false, true, 4, 65},  {0x0856, true, true, false, 4, 71},
    {0x0857, true, false, true, 4, 65},  {0x0858, true, false, false, 4, 64}, {0x090F, true, false, false, 5, 73},
    {0x0914, true, true, false, 5, 80},  {0x0915, true, false, true, 5, 74},
};

ServerPacket WriteAppearance(const AppearForm& form, std::uint32_t id, int type, int job) {
  ByteWriter out;
  const auto word = [&](bool isWide, int value) {
    if (isWide) {
      out.U32(value);
    } else {
      out.U16(value);
    }
  };
  if (form.hasType) out.U8(type);
  out.U32(id), out.U16(170), out.U16(0), out.U16(0);
  word(form.generation >= 3, 0);
  out.U16(job), out.U16(2);
  word(form.generation >= 2, 0);
  out.U16(1);
  if (form.isMoving) out.U32(CClientContext::GetInstance().GetServerTime());
  if (form.generation == 1) out.U16(0);
  out.U16(2), out.U16(3), out.U16(4), out.U16(0), out.U16(0);
  if (form.generation >= 4) out.U16(0);
  out.U32(900), out.U16(7), out.U16(5);
  word(form.generation >= 3, 0x10);
  out.U8(0), out.U8(1);
  if (form.isMoving) {
    out.Span(EncodeMoveData({102, 92, 104, 92, 8, 8}));
  } else {
    out.Span(EncodeMovePos(102, 92, 2));
  }
  out.U8(6), out.U8(9);
  if (form.hasStance) out.U8(type == 0 ? 2 : 0);
  out.U16(99);
  ServerPacket packet = ServerPacket(form.id).Span(form.generation >= 4 ? 4 : 2, out.Data());
  return form.nameAt ? packet.Span(form.nameAt, Bytes{'W', 'r', 'e', 'n'}) : packet;
}

}  // namespace

TEST_F(Appearing, EveryGenerationBringsPlayersAndMonsters) {
  std::uint32_t id = 5000;
  for (const AppearForm& form : kAppearForms) {
    SCOPED_TRACE(testing::Message() << std::hex << form.id);
    for (int time = 0; time < 2; ++time) Receive(WriteAppearance(form, id, 0, 1));
    const auto* pc = dynamic_cast<CPc*>(Find(id));
    ASSERT_TRUE(pc);
    EXPECT_EQ((std::array{pc->m_job, pc->m_sex, pc->m_speed, pc->m_head, pc->m_accessory1, pc->m_accessory2,
                          pc->m_accessory3, pc->m_headPalette, pc->m_lookId1, pc->m_lookId2, pc->m_lookValue39}),
              (std::array{1, 1, 170, 2, 1, 2, 3, 4, 900, 7, 5}));
    EXPECT_EQ(CellOf(*pc), std::pair(102, 92));
    EXPECT_EQ(pc->m_stateId, form.isMoving ? kStateWalk : form.hasStance ? kStateSit : kStateStand);
    EXPECT_EQ(pc->m_moveDestX, form.isMoving ? 104 : 102);
    EXPECT_TRUE(pc->m_hasLevelAura);
    EXPECT_EQ(CountEffects(*pc, 254), 1);
    EXPECT_EQ(Mode().GetCachedName(id++), form.nameAt ? "Wren" : "");

    for (int time = 0; time < 2; ++time) Receive(WriteAppearance(form, id, kTypeMonster, cast::kMossback));
    const auto* monster = dynamic_cast<CNpc*>(Find(id++));
    ASSERT_TRUE(monster);
    EXPECT_EQ(monster->m_sex, 0);
    EXPECT_EQ(CellOf(*monster), std::pair(102, 92));
    EXPECT_NE(std::string(monster->GetActName()).find("mossback"), std::string::npos);
  }
  EXPECT_EQ(World().m_actors.size(), 2 * std::size(kAppearForms));
  Step(3);
  EXPECT_TRUE(boxes.empty());
}

TEST_F(Appearing, AGaugeIsNoWiderThanTheScreen) {
  std::uint32_t id = 5000;
  for (const auto& [packet, health] : {std::pair{0x090F, 64}, {0x0914, 71}, {0x0915, 65}}) {
    const auto form = std::ranges::find(kAppearForms, packet, &AppearForm::id);
    for (const auto& [size, width] : {std::pair{2, 140}, {255, 620}}) {
      Receive(WriteAppearance(*form, ++id, kTypeMonster, cast::kMossback)
                  .U32(health, 100)
                  .U32(health + 4, 50)
                  .U8(health + 8, size));
      ASSERT_TRUE(Find(id)->m_monsterGage) << std::hex << packet;
      EXPECT_EQ(Find(id)->m_monsterGage->m_w, width) << std::hex << packet;
    }
  }
}

TEST_F(Appearing, ACreatureSpawnsFaintAndAGuardTellsItsGuild) {
  Receive(ServerPacket(0x007C)
              .U8(2, kTypeMonster)
              .U32(3, 7)
              .U16(21, 1286)
              .U16(23, 4)
              .U16(25, 1)
              .U16(27, 0x8002)
              .Span(37, EncodeMovePos(99, 90, 0))
              .U16(42, 12));
  const CGameActor& guard = *Find(7);
  EXPECT_EQ(guard.m_argb, 0x44FFFFFFu);
  EXPECT_EQ(CellOf(guard), std::pair(99, 90));
  EXPECT_EQ((std::array<int, 3>{guard.m_lookId1, guard.m_lookId2, guard.m_level}), (std::array{0x18002, 4, 12}));
}

TEST_F(Appearing, AHeadMakesAPetOnlyInTheOldestForms) {
  constexpr int kPetHead = 100, kPet = cast::kMossback;
  const std::pair<ServerPacket, int> cases[] = {
      {ServerPacket(0x01D8).U32(2, 7).U16(14, kPet).U16(16, kPetHead).U16(22, 1).Span(46, EncodeMovePos(99, 90, 0)), 1},
      {ServerPacket(0x022A).U32(2, 7).U16(16, kPet).U16(18, kPetHead).U16(24, 2).Span(50, EncodeMovePos(99, 90, 0)), 1},
      {Standing(7, kTypePet, kPet).U16(27, 3), 3}};
  Context().m_petId = 7;
  for (const auto& [packet, accessory] : cases) {
    Receive(packet);
    EXPECT_EQ(Context().m_petAccessory, accessory);
  }
}

TEST_F(Appearing, FlagsSwitchAMonstersEffectsButOnlyAddToAPlayers) {
  const CGameActor &monster = Bring(7, kTypeMonster, cast::kMossback), &pc = Bring(8, 0, 1);
  Receive(Standing(7, kTypeMonster, cast::kMossback).U32(49, 0x2));
  Receive(Standing(8, 0, 1).U32(49, 0x1000));
  EXPECT_TRUE(monster.HasEffect(420) && pc.HasEffect(418) && pc.HasEffect(544));
  Receive(Standing(7, kTypeMonster, cast::kMossback));
  Receive(Standing(8, 0, 1));
  EXPECT_TRUE(!monster.HasEffect(420) && monster.HasEffect(540) && pc.HasEffect(418));
  Receive(Standing(8, 0, 1).U32(15, 0x2).U32(49, 0x1000));  // he hides
  EXPECT_FALSE(pc.HasEffect(418));
}

TEST_F(Appearing, OthersWalkAndLeaveForTheirReasons) {
  const ObjectRef walker(&Bring(7, kTypeMonster, cast::kMossback));
  Receive(ServerPacket(0x0086)
              .U32(2, 7)
              .Span(6, EncodeMoveData({102, 92, 104, 92, 8, 8}))
              .U32(12, Context().GetServerTime()));
  Wait(500);
  EXPECT_EQ(CellOf(*walker), std::pair(104, 92));
  Remove(7, 0);
  EXPECT_TRUE(walker && !Find(7)) << "he fades";
  Wait(600);
  EXPECT_FALSE(walker);

  for (const auto& [reason, launchers] : {std::pair{4, 0u}, {2, 1u}, {3, 2u}}) {
    const ObjectRef leaver(&Bring(8, 0, 1));
    Remove(8, reason);
    EXPECT_FALSE(leaver);
    EXPECT_EQ(ObjectsOf<CDummyEffectLauncher>().size(), launchers);
  }

  const CGameActor& victim = Bring(9, kTypeMonster, cast::kMossback);
  Mode().GetPlayer().m_proceedTargetGid = 9;
  Remove(9, 1);
  EXPECT_EQ(victim.m_stateId, kStateDead);
  EXPECT_EQ(Mode().GetPlayer().m_proceedTargetGid, 0u);
}

TEST_F(Appearing, ThePlayersDeathClosesHisTalksAndOpensTheMenuOfTheDead) {
  Windows().MakeWindow(kWndSayDialog);
  Windows().MakeWindow(kWndEscOption);
  Remove(kAccountId, 1);
  EXPECT_EQ(Mode().GetPlayer().m_stateId, kStateDead);
  EXPECT_TRUE(Mode().m_playerDead && !IsOpen(kWndSayDialog));
  const auto* menu = Windows().Get<UIEscOptionWnd>(kWndEscOption);
  ASSERT_TRUE(menu);
  EXPECT_EQ(menu->m_menuKind, UIEscOptionWnd::kDead);
}

TEST_F(Appearing, TheFirstTimeSetsTheClockAndThreeMakeTheAverage) {
  Mode().m_timeReplyCount = 0;
  for (const std::uint32_t delay : {10, 20, 30, 41}) {
    Mode().m_timeRequestTime = NowMs() - delay;
    Receive(ServerPacket(0x007F).U32(2, 70000));
    EXPECT_NEAR(Context().GetServerTime(), 70000, 200);
  }
  EXPECT_EQ(CGameMode::s_averageResponseTime, 30u);
}

TEST_F(Appearing, NamesAreKeptThoughNobodyAsked) {
  const std::string longest(24, 'N');
  Context().m_petId = 8;
  Receive(ServerPacket(0x0195).U32(2, 7).Text(6, longest).Text(30, "Party").Text(54, "Guild").Text(78, "Cook"));
  Receive(ServerPacket(0x0095).U32(2, 8).Text(6, "Pip"));
  Receive(ServerPacket(0x0194).U32(2, 9).Text(6, "Wren"));
  const NameRecord record = Mode().GetNameRecord(7);
  EXPECT_EQ(record.name + record.partyName + record.guildName + record.positionName, longest + "PartyGuildCook");
  EXPECT_EQ(Mode().GetCachedName(8) + Context().m_petName + Mode().GetNameOrRequest(9), "PipPipWren");
  Remove(7, 0);
  EXPECT_FALSE(Mode().m_nameRecords.contains(7));
}
