#include <climits>
#include <random>

#include "actors/actor/actor_stage.h"
#include "actors/objects/corpse.h"
#include "actors/objects/effect_launcher.h"
#include "game/notices.h"

namespace {

class ActorFight : public ActorStage {
 protected:
  static constexpr int kBlow = 4 * 96;  // without a mark the last frame but one hits

  // "message damage/total@delay|" for each hit that waits.
  static std::string TakeQueue(CGameActor& actor) {
    std::string text;
    for (const DamageInfo& hit : std::exchange(actor.m_delayedMsgs, {})) {
      text += FormatToString("%d %d/%d@%d|", hit.msg, hit.damage, hit.total,
                             static_cast<int>(hit.dueTime - NowMs()) - kBlow);
    }
    return text;
  }

  template <class T>
  static std::vector<T*> FindAll() {
    std::vector<T*> found;
    for (const auto& object : World().m_objects) {
      if (auto* match = dynamic_cast<T*>(object.get())) found.push_back(match);
    }
    return found;
  }
};

}  // namespace

TEST_F(ActorFight, AnAttackLeavesItsHitsWithTheTarget) {
  struct Case {
    int job, action, count, damage2;
    std::string queue;
  };
  const Case cases[] = {
      {0, 0, 5, 0, "26 100/1@0|"},
      {0, 8, 40, 0, "26 100/1@0|"},
      {0, 8, 3, 0, "111 33/33@0|111 33/66@200|111 33/99@400|"},
      {0, 4, 1, 7, "39 100/1@0|39 7/1@350|"},
      {0, 9, 3, 7, "111 33/33@0|111 33/66@100|111 33/99@100|111 7/106@350|"},
      {1002, 10, 1, 7, "93 100/1@0|"},
      {1830, 11, 1, 0, "94 100/1@912|"},
      {0, 7, 1, 0, ""},
  };
  BareActor &attacker = Add(7), &target = Add(8, kMonsterJob, kCellX + 1, kCellY);
  for (const Case& each : cases) {
    attacker.SetJob(each.job);
    attacker.Tell(AM_ATTACK_ACTION, AttackInfo{100, each.damage2, each.action, 8, 0, each.count});
    EXPECT_EQ(TakeQueue(target), each.queue) << each.action;
  }
  EXPECT_NEAR(attacker.m_roty, 90, 0.01f);
  attacker.Tell(AM_ATTACK_ACTION, AttackInfo{.damage = 1, .targetGid = 8, .attackMotionTime = 216});
  EXPECT_EQ(TakeQueue(target), "26 1/1@-192|") << "twice as fast";
}

TEST_F(ActorFight, HitsAreShownWhenDueAndTheLastOneKills) {
  BareActor& monster = Add(8);
  monster.SetSpriteFiles(SpriteFiles::Load("shadow"));
  const ObjectRef<CGameActor> seen(&monster);
  Mode().m_actorNames[8] = "Slime";
  for (const int k : {1, 2}) {
    const DamageInfo hit{.targetGid = 8, .damage = 15, .dueTime = NowMs() + 160 * k, .attackerGid = kAccountId};
    monster.Tell(AM_QUEUE_DAMAGE, hit, 15 * k);
  }
  monster.SendMsg(nullptr, AM_DIE);
  EXPECT_EQ(World().FindActorById(8), nullptr) << "his id is free for another";
  chat.clear();
  Step(9);
  EXPECT_EQ(monster.m_stateId, kStateStand);
  Step();
  EXPECT_EQ(monster.m_stateId, kStatePushed);
  EXPECT_EQ(Digits(monster, kMsgTotalDigit), "15");
  EXPECT_EQ(chat, (std::vector<ChatLine>{{" You have hit [Slime] for 15.", 0x00FFFF, kChatBattle}}));
  Step(10);
  EXPECT_EQ(Digits(monster, kMsgHitDigit), "1515");
  EXPECT_EQ(Digits(monster, kMsgTotalDigit), "30");
  EXPECT_EQ(monster.m_stateId, kStateDead);
  EXPECT_TRUE(StepUntil([&] { return !seen; }));
  ASSERT_EQ(FindAll<CCorpse>().size(), 1u);
  EXPECT_EQ(FindAll<CCorpse>()[0]->GetSprRes(), SpriteFiles::Load("shadow").sprite.get());
}

TEST_F(ActorFight, EachKindOfHitHasItsNumber) {
  struct Case {
    int job, message, damage, kind;
    std::string digits;
    std::uint32_t argb;
    int state;
  };
  const Case cases[] = {
      {1002, AM_DAMAGE, 1234567, kMsgDamageDigit, "999999", 0xFFFFFFFF, kStatePushed},
      {0, AM_DAMAGE, 12, kMsgDamageDigit, "12", 0xFFFF0000, kStatePushed},
      {0, AM_DAMAGE_ENDURE, 12, kMsgDamageDigit, "12", 0xFFFF0000, kStateStand},
      {1002, AM_DAMAGE_CRITICAL, 70, kMsgCloseDigit, "70", 0xFFFFFF00, kStatePushed},
      {1002, AM_DAMAGE_TOTAL3, 5, kMsgTotalDigit, "40", 0xFFFFFFFF, kStatePushed},
      {0, AM_DAMAGE, -50, kMsgRisingDigit, "50", 0xFF00FF00, kStateStand},
      {0, AM_DAMAGE, DamageInfo::kHidden, kMsgDamageDigit, "", 0, kStatePushed},
      {0, AM_DAMAGE_LUCKY, 9, kMsgDamageDigit, "", 0xFFFFFFFF, kStateStand},
      {0, AM_DAMAGE, 0, kMsgDamageDigit, "", 0, kStateStand},
  };
  BareActor& attacker = Add(7);
  for (const Case& each : cases) {
    BareActor& target = Add(8, each.job);
    target.Tell(each.message, DamageInfo{.damage = each.damage, .attackerGid = 7, .total = 40});
    EXPECT_EQ(Digits(target, each.kind), each.digits) << each.message;
    EXPECT_EQ(target.m_attachedObjects.empty() ? 0 : target.m_attachedObjects.front()->m_argb, each.argb);
    EXPECT_EQ(target.m_stateId, each.state) << each.message;
    World().RemoveActor(8);
  }
  EXPECT_EQ(attacker.m_missMarkCount, 1);

  World().m_mapFlags[CWorld::kPvpMap] = 1;
  attacker.Tell(AM_DAMAGE, DamageInfo{.damage = 5});
  EXPECT_EQ(Digits(attacker, kMsgDamageDigit), "");
}

TEST_F(ActorFight, APushEndsOnItsCellWithoutPassingIt) {
  BareActor& target = Add(8);
  const Vec3 start = target.m_pos, end = Mode().GetWorldPos(kCellX + 3, kCellY);
  target.Tell(AM_DAMAGE, DamageInfo{.damage = 5, .pushX = kCellX + 3, .pushY = kCellY});
  Step(5);
  EXPECT_NEAR(target.m_pos.x, (start.x + end.x) / 2, 2);
  for (int frame = 0; frame < 40; ++frame) {
    Step();
    ASSERT_LE(target.m_pos.x, end.x);
  }
  EXPECT_EQ(target.m_pos, end);
  EXPECT_EQ(target.m_stateId, kStateStand);
}

TEST_F(ActorFight, SkillsQueueTheirHitsEachInItsWay) {
  struct Case {
    int skill, action, count;
    std::string queue;
    int hitEffect = 0;
    std::size_t poses = 0;
  };
  const Case cases[] = {
      {1, 8, 3, "111 33/33@0|111 33/66@200|111 33/99@400|"},
      {1, 6, 1, "97 100/4@0|"},
      {1, 4, 40, "39 100/4@0|"},
      {1, 5, 1, "96 100/4@0|", -1},
      {1, 7, 1, ""},
      {56, 8, 2, "111 50/50@0|111 50/100@280|", -1},
      {77, 6, 1, "97 100/4@500|"},
      {170, 6, 1, "93 100/4@0|"},
      {54, 6, 1, "97 100/4@0|", 152},
      {467, 6, 1, "97 100/4@0|", 549},
      {415, 8, 2, "129 50/50@300|132 50/100@500|", -1},
      {2220, 6, 1, "111 100/100@1000|", -1},
      {136, 8, 2, "111 50/50@0|111 50/100@200|", 0, 1},
  };
  BareActor &caster = Add(7, 0), &target = Add(8, kMonsterJob, kCellX + 1, kCellY);
  caster.SetState(kStateAttack);
  caster.m_isStateLocked = 1;  // whatever state a skill has, the blow comes at the same time
  for (const Case& each : cases) {
    caster.Tell(AM_SKILL_HIT, SkillHitInfo{each.skill, 100, each.action, 8, 0, 4, each.count, -1, -1, 432, 288});
    if (!target.m_delayedMsgs.empty()) {
      EXPECT_EQ(target.m_delayedMsgs[0].hitEffect, each.hitEffect) << each.skill;
    }
    EXPECT_EQ(TakeQueue(target), each.queue) << each.skill;
    EXPECT_EQ(std::exchange(caster.m_delayedMsgs, {}).size(), each.poses);
  }

  for (int targets = 0; targets < 2; ++targets) caster.Tell(AM_SKILL_HIT, SkillHitInfo{2328, 100, 6, 8});
  EXPECT_EQ(std::ranges::count(Effects(caster), 888), 1);
  EXPECT_TRUE(HasSounded("effect\\SR_EARTHSHAKER.wav"));
  EXPECT_EQ(caster.m_seqAct, 96);
  caster.Tell(AM_SKILL_HIT, SkillHitInfo{372, 100, 6, 8});
  EXPECT_EQ(caster.m_effectList.back()->m_effectId, 512);
  EXPECT_EQ(caster.m_effectList.back()->m_launchArg, target.m_pos);
}

TEST_F(ActorFight, GroundSkillsLaunchOnTheirCell) {
  BareActor& caster = Add(7, 0);
  const std::tuple<int, int, std::vector<int>> cases[] = {
      {21, 1, {30}}, {478, 6, {498}}, {478, 10, {499}}, {2321, 1, {885, 377, 377}}, {484, 1, {}}, {-5, 1, {}}};
  for (const auto& [skill, level, launched] : cases) {
    caster.Tell(AM_GROUND_SKILL, GroundSkillInfo{skill, 0, kCellX + 2, kCellY, level});
    std::vector<int> found;
    for (CDummyEffectLauncher* launcher : FindAll<CDummyEffectLauncher>()) {
      EXPECT_EQ(launcher->m_pos, Mode().GetWorldPos(kCellX + 2, kCellY));
      found.push_back(launcher->m_effectList.front()->m_effectId);
      World().RemoveGameObject(launcher);
    }
    EXPECT_EQ(found, launched) << skill;
  }
  EXPECT_NEAR(caster.m_roty, 90, 0.01f);
  caster.Tell(AM_GROUND_SKILL, GroundSkillInfo{83, 0, kCellX - 2, kCellY});
  EXPECT_NEAR(caster.m_roty, 90, 0.01f);
  EXPECT_EQ(caster.m_curMotion, 5);
}

// The sanitizers do most of the checking.
TEST_F(ActorFight, ActorsComeFightAndGoAtRandom) {
  std::mt19937 random(7);
  const auto below = [&](int limit) { return static_cast<int>(random() % limit); };
  const auto wild = [&](int usual) {
    return below(8) ? below(usual) : std::array{INT_MIN, INT_MAX, -1, 70000}[below(4)];
  };
  constexpr int kBareMessages[] = {
      AM_DIE,           AM_VANISH,      AM_RESURRECT,       AM_ATTACK_POSE,       AM_ATTACH_CART,
      AM_ATTACH_FALCON, AM_DETACH_CART, AM_SHOW_SLEEP,      AM_REMOVE_EMOTION34,  AM_EMOTION,
      AM_SHOW_NUMBER,   AM_SET_TINT,    AM_SHOW_CAST_GAUGE, AM_SHOW_MONSTER_GAUGE};
  for (int turn = 0; turn < 4000; ++turn) {
    const std::uint32_t id = 1 + below(6), other = below(8) ? 1 + below(6) : kAccountId;
    const int x = below(9) ? kCellX + below(5) : below(0x10000) - 0x8000, y = kCellY + below(3);
    auto* actor = static_cast<BareActor*>(World().FindActorById(id));
    if (!actor) actor = &Add(id, std::array{0, 11, 4056, 1002, 1285, 6020, wild(7000)}[below(7)], x, y);
    switch (below(12)) {
      case 0:
        actor->Tell(AM_MOVE, MoveInfo{Context().GetServerTime(), kCellX, kCellY, below(16), below(16), x, y});
        break;
      case 1:
        actor->SendMsg(nullptr, below(2) ? AM_STOP_AT : AM_JUMP_TO, x, y);
        break;
      case 2:
      case 3:
        actor->Tell(AM_ATTACK_ACTION,
                    AttackInfo{wild(99), wild(2), wild(12), other, 0, wild(4), x, y, wild(500), wild(500)});
        break;
      case 4:
        actor->Tell(AM_SKILL_HIT,
                    SkillHitInfo{wild(480), wild(99), 4 + below(6), other, 0, wild(9), wild(4), x, y, 400, 300});
        break;
      case 5:
        actor->Tell(AM_GROUND_SKILL, GroundSkillInfo{wild(140), 0, x, y, wild(11)});
        break;
      case 6:
        actor->Tell(AM_SET_OPTION, ActorOptions{wild(8), static_cast<int>(random() & random() & random()), wild(256)});
        break;
      case 7:
        actor->SendMsg(nullptr, AM_SET_STATUS, wild(680), wild(2), wild(12));
        break;
      case 8:
      case 9:
        actor->SendMsg(nullptr, kBareMessages[below(std::ssize(kBareMessages))], below(2) ? 34 : wild(99), wild(99),
                       22);
        break;
      case 10:
        if (below(2)) {
          actor->SendMsg(nullptr, AM_SAY, ToMsgArg("Ow"));
        } else {
          World().RemoveActor(other);
        }
        break;
      default:
        Step();
    }
    if (turn == 2000) Windows().RemoveAllWindows();
  }
  while (!World().m_actors.empty()) World().RemoveGameObject(World().m_actors.front());
  Skip(60000);
  Step(2);
  EXPECT_TRUE(std::ranges::none_of(FindAll<CMsgEffect>(), [](CMsgEffect* left) { return !left->m_owner; }));
}
