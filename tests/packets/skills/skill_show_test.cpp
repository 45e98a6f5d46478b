#include "actors/objects/ground_scope.h"
#include "app/messages.h"
#include "base/xml.h"
#include "effects/effect_prim.h"
#include "packets/witness.h"
#include "particles/effect_mgr.h"
#include "ui/signs/gage.h"

namespace {

constexpr std::uint32_t kUser = 7, kAimedAt = 0x01000001;  // the second has no float of its own

class SkillShows : public WitnessStage {
 protected:
  void SetUp() override {
    WitnessStage::SetUp();
    source = &AddWitness(kUser), target = &AddWitness(kAimedAt, 1, 5);
    sounds.clear(), chat.clear();
  }

  static ServerPacket Use(int skill, int amount = 1, std::uint32_t from = kUser, std::uint32_t to = kAimedAt) {
    return ServerPacket(0x011A).U16(2, skill).U16(4, amount).U32(6, to).U32(10, from).U8(14, 1);
  }
  static ServerPacket Hit(int id, int skill, std::uint32_t from = kUser, std::uint32_t to = kAimedAt) {
    return ServerPacket(id).U16(2, skill).U32(4, from).U32(8, to).U32(12, 1).U32(16, 2).U32(20, 3);
  }
  static ServerPacket Cast(int skill, int time, std::uint32_t from = kUser, std::uint32_t to = kAimedAt) {
    return ServerPacket(0x07FB).U32(2, from).U32(6, to).U16(14, skill).U32(20, time);
  }

  // "effects on the source/on the target/sounds"
  std::string Show(const ServerPacket& packet) {
    Receive(packet);
    return TakeEffects(*source) + '/' + TakeEffects(*target) + '/' + TakeSounds();
  }

  // Makes the source a monster whose table gives its third action for the skill 5.
  void TeachMonster() {
    const auto scrambled = [](std::string text) { return ScrambleTableKey(text), text; };
    const auto element = [&](const std::string& name, const std::string& content) {
      return "<" + scrambled(name) + ">" + content + "</" + scrambled(name) + ">";
    };
    source->m_job = kMonsterJob;
    const std::string entry = element("_5", element("action", scrambled("3")) + element("loopType", scrambled("0")));
    Context().m_monsterSkillInfoTable = std::make_unique<CXmlDocument>();
    Context().m_monsterSkillInfoTable->Parse(
        element("Monster_Action_Table", element(LowerAscii(Context().GetJobName(kMonsterJob)), entry)));
  }

  Witness* source = nullptr;
  Witness* target = nullptr;
};

TEST_F(SkillShows, EffectsAndSoundsFollowTheSkillAndWhoIsInSight) {
  const std::pair<ServerPacket, std::string> cases[] = {
      {Use(6), "/67/"},
      {Use(6).U8(14, 0), "//"},
      {Use(236), "/300/"},
      {Use(2020), "538 441/538 441/"},
      {Use(2020, 1, kUser, kAbsent), "//"},
      {Use(387), "391//effect\\EF_IncAgility.wav|"},
      {Use(387, 1, kAbsent), "//"},
      {Use(2240, 1, kAbsent, kAbsent), "//wolf_attack.wav|"},
      {Use(28, 4000), "/325/"},
      {Use(28, 3999), "/313/"},
      {Use(28, 200), "/312/"},
      {Use(28, 199), "/7/"},
      {Use(28, 40000), "/7/"},
      {Use(54), "/77 140/"},
      {Use(374), "384 385 407/385 407/"},
      {Use(425, 15), "461 476//effect\\T_바람방출.wav|"},
      {Use(425, -1), "461 467//effect\\T_바람방출.wav|"},
      {Use(487, 1, kAbsent), "//effect\\ac_concentration.wav|"},
      {Use(2287, 1, kUser, 0), "826//effect\\shadowform.wav|"},
      {Use(2220), "/972/"},
      {Use(9999), "//"},
      {Hit(0x01DE, 141).U16(28, -1), "/129/"},
      {Hit(0x01DE, 141).U16(28, 1), "//"},
      {Hit(0x0114, 2454), "//"},
      {Hit(0x01DE, 2454), "886/886 894 930/"},
      {Hit(0x01DE, 2254, kUser, kAbsent), "//effect\\ef_frostdiver.wav|"},
      {Hit(0x01DE, 2254, kAbsent), "//"},
      {Hit(0x01DE, 2238, kAbsent), "/146/effect\\hunter_shockwavetrap.wav|"},
      {ServerPacket(0x0117).U16(2, 2417).U32(4, kUser), "863//effect\\invisibility.wav|"},
      {ServerPacket(0x0117).U16(2, 2417).U32(4, kAbsent), "//"},
      {Cast(2464, 100), "216//_heal_effect.wav|"},
      {Cast(2464, 0), "//"},
  };
  for (int i = 0; const auto& [packet, shown] : cases) EXPECT_EQ(Show(packet), shown) << "case " << i++;

  Receive(Use(60));
  EXPECT_EQ(Show(Use(60)), "130//");
  Receive(Use(396));
  EXPECT_EQ(source->m_effectList.front()->m_linkTargetId, kAimedAt);
  target->Take();
  Receive(Use(9, 15));
  EXPECT_EQ(target->Take(), "88 15 4278190335 114 0|");
}

TEST_F(SkillShows, WhatFliesToAnActorKnowsWhichHeIs) {
  const auto expectAimed = [&](Witness& owner, int effectId) {
    SCOPED_TRACE(effectId);
    const auto effect = std::ranges::find(owner.m_effectList, effectId, &CQrvEffect::m_effectId);
    ASSERT_NE(effect, owner.m_effectList.end());
    (*effect)->OnProcess();
    ASSERT_FALSE((*effect)->m_primList.empty());
    EXPECT_EQ((*effect)->m_primList.front()->m_targetId, kAimedAt);
  };
  for (const int skill : {374, 396, 445, 2287, 2383, 2455}) Receive(Use(skill));
  for (const int skill : {469, 540, 2037}) Context().PlaySkillHitEffects(skill, 2, source, target);
  for (const int effectId : {384, 395, 819, 553, 621, 769}) expectAimed(*source, effectId);
  for (const int effectId : {503, 849, 931}) expectAimed(*target, effectId);
}

TEST_F(SkillShows, EachThrowAndEachPotionIsSeen) {
  const std::pair<ServerPacket, int> cases[] = {{Use(231), 299},
                                                {ServerPacket(0x01C8).U16(4, 501).U32(6, kUser).U8(12, 1), 204}};
  for (const auto& [packet, effect] : cases) {
    for (int time = 0; time < 2; ++time, Step(30)) {
      Receive(packet);
      EXPECT_EQ(CEffectMgr::GetInstance()->FindEffect(kUser, effect)->m_frame, 0) << effect;
    }
  }
}

TEST_F(SkillShows, TheUserShoutsTakesHisPoseAndTurns) {
  const auto heading = [&](const Vec3& to) { return GetRotationDeg(source->m_pos.x, source->m_pos.z, to.x, to.z); };
  Receive(Use(9999).U8(14, 0));
  EXPECT_EQ(source->Take(), "say|state 7|");
  EXPECT_NEAR(source->m_roty, heading(target->m_pos), 1);
  Receive(Use(12).U16(6, 80).U16(8, 101));
  EXPECT_NEAR(source->m_roty, heading(Mode().GetWorldPos(101, 80)), 1);
  source->Take();
  Receive(Use(263));
  EXPECT_EQ(source->Take(), "say|");

  Context().m_homunKnown = 1;
  Receive(Use(244));
  EXPECT_TRUE(Context().m_homunKnown);
  Receive(Use(244, 1, kAccountId));
  EXPECT_FALSE(Context().m_homunKnown);
}

TEST_F(SkillShows, HitsGoToWhoDealtThem) {
  Receive(Hit(0x0114, 5).U16(24, -4).U16(26, 5).U16(28, 6).U8(30, 7));
  EXPECT_EQ(source->Take(), "hit 5 16777217 1 2 3 -4 5 6 7 -1 -1|say|");
  Receive(Hit(0x0115, 5).U16(24, 8).U16(26, 9).U16(28, 4).U16(30, 5).U16(32, 6).U8(34, 7));
  EXPECT_EQ(source->Take(), "hit 5 16777217 1 2 3 4 5 6 7 8 9|say|");
  Witness& trap = AddUnit(9, 140);
  Receive(Hit(0x01DE, 5, 9).U32(24, 70000).U16(28, 5).U16(30, 6).U8(32, 7));
  EXPECT_EQ(trap.Take(), "hit 5 16777217 1 2 3 70000 5 6 7 -1 -1|");
  Receive(Hit(0x01DE, 2242, kUser, kAccountId));
  EXPECT_EQ(source->Take(), "");
}

TEST_F(SkillShows, MonstersActByTheirTable) {
  TeachMonster();
  Receive(Use(5));
  EXPECT_EQ(source->Take(), "action 16 1 1|");
  Receive(Use(9999));
  EXPECT_EQ(source->Take(), "state 7|");
  Receive(Hit(0x0114, 5));
  EXPECT_TRUE(source->Take().ends_with("|action 16 1 1|"));
  Receive(Hit(0x0115, 5));
  EXPECT_TRUE(source->Take().ends_with(" 0 0|"));
  CPlayer& player = Mode().GetPlayer();
  player.m_job = kMonsterJob;
  Receive(Hit(0x0114, 5, kAccountId));
  EXPECT_NE(player.m_baseAction, 16) << "he only looks like one";
  EXPECT_EQ(Show(ServerPacket(0x0117).U16(2, 2317).U32(4, kUser)), "//");
}

TEST_F(SkillShows, GroundSkillsLayTheirObjects) {
  const auto countNew = [&](int skill) {
    const std::size_t before = World().m_objects.size();
    Receive(ServerPacket(0x0117).U16(2, skill).U32(4, kUser).U16(8, 3).U16(10, 98).U16(12, 90).U32(14, 55));
    return World().m_objects.size() - before;
  };
  EXPECT_EQ(countNew(47), 9u);
  EXPECT_EQ(source->Take(), "ground 47 3 98 90 55|say|");
  EXPECT_EQ(countNew(2450), 1u + 36 * 2);  // each launcher has its effect
}

TEST_F(SkillShows, CastsAreShownAndTold) {
  Receive(Cast(9999, 1600));
  EXPECT_EQ(source->Take(), "state 8|85 16 100 0 0|82 1600 0 0 0|say|81 16777217 0 0 0|");
  EXPECT_EQ(target->Take(), "86 60 100 0 0|");
  EXPECT_EQ(TakeChat(), "");
  Receive(ServerPacket(0x01B9).U32(2, kUser));
  EXPECT_EQ(source->Take(), "84 0 0 0 0|87 0 0 0 0|83 0 0 0 0|");

  Receive(Cast(21, 500, kUser, 0).U16(10, -1).U16(12, 90));
  const auto* scope = dynamic_cast<const CGroundScope*>(World().m_objects.back().get());
  ASSERT_TRUE(scope);
  EXPECT_EQ(std::tuple(scope->m_casterGid, scope->m_cellX, scope->m_cellY, scope->m_size, scope->m_endTime),
            std::tuple(kUser, -1, 90, 7, NowMs() + 500));

  AddToParty(kUser, "Wren");
  Mode().m_actorNames[kUser] = "Wren";
  Receive(Cast(9999, 0));
  Receive(Cast(9999, 0).U8(24, 1));
  Receive(ServerPacket(0x013E).U32(2, kAccountId).U16(14, 9999));
  const std::string used = "[" + GetSkillName(9999) + "] is used.";
  EXPECT_EQ(chat, (std::vector<ChatLine>{{"[Wren]: On [Somebody]: " + used, 0xFFFF, 16}, {used, 0xFFFF, 15}}));

  Receive(Cast(62, 700, kAccountId));
  EXPECT_TRUE(Mode().GetPlayer().m_isMotionFreezed);
  EXPECT_FALSE(Mode().GetPlayer().m_castGage);
  Receive(ServerPacket(0x0110).U8(8, 1));
  EXPECT_FALSE(Mode().GetPlayer().m_isMotionFreezed);
}

TEST_F(SkillShows, EffectsThatTheServerNames) {
  const auto on = [](int id) { return ServerPacket(id).U32(2, kUser); };
  const std::pair<ServerPacket, std::string> cases[] = {
      {on(0x019B).U32(6, 9), "582//"},   {on(0x019B).U32(6, 4), "//"}, {on(0x019B).U32(6, -1), "//"},
      {on(0x01F3).U32(6, 11), "11//"},   {on(0x01EA), "347//"},        {on(0x0440).U16(6, 2), "228//"},
      {on(0x0284).U32(6, 331), "331//"},
  };
  for (int i = 0; const auto& [packet, shown] : cases) EXPECT_EQ(Show(packet), shown) << "case " << i++;

  Receive(on(0x01CF).U32(6, 1).U32(10, 2).U32(14, 3));
  Receive(on(0x01CF).U32(6, 5).U32(14, kAimedAt));
  EXPECT_EQ(source->m_effectList.back()->m_linkTargetId, kAimedAt);
  EXPECT_EQ(TakeEffects(*source), "232 232");

  source->m_job = 24;
  Receive(on(0x01D0).U16(6, 2));
  Receive(on(0x01D0).U16(6, 3));
  Receive(on(0x01E1).U16(6, 4));
  ASSERT_EQ(Effects(*source), std::vector{629});
  EXPECT_EQ(source->m_effectList.back()->m_launchArg.x, 3);
  source->m_effectState = 2;
  EXPECT_EQ(Show(on(0x01E1)), "//");

  Receive(on(0x01D1).U32(6, kAbsent).U32(10, 1));
  EXPECT_FALSE(source->m_isStatusTinted);
  Receive(on(0x01D1).U32(6, kAimedAt).U32(10, 1));
  EXPECT_EQ(std::tuple(source->m_argb, target->m_isMotionFreezed), std::tuple(0xFF404040, 1));
  Receive(on(0x01D1).U32(6, kAbsent));
  EXPECT_EQ(source->m_argb, 0xFFFFFFFF);

  Context().m_hp = Context().m_sp = 10;
  Receive(on(0x0284).U32(6, 331).U32(10, 100));
  Receive(ServerPacket(0x013D).U16(2, 5).U16(4, 3));
  Receive(ServerPacket(0x0284).U32(2, kAccountId).U32(6, 332).U32(10, 0x7FFFFFFF));
  EXPECT_EQ(std::pair(Context().m_hp, Context().m_sp), std::pair(13, 0x7FFFFFFF));
}

}  // namespace
