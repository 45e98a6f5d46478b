#include "actors/npc/npc.h"

#include <algorithm>
#include <cmath>

#include "actors/crowd_run.h"
#include "actors/npc/granny_actor.h"
#include "actors/objects/corpse.h"
#include "actors/objects/msg_effect.h"
#include "render/renderer.h"
#include "sample/figures/cast.h"
#include "ui/signs/gage.h"
#include "world/actor_pick.h"

class Creatures : public CrowdRun {
 protected:
  static int PickAbove(const CGameActor& actor) {
    const PickEntry* entry =
        g_actorPickRoot.FindAt(static_cast<float>(actor.m_screenX), static_cast<float>(actor.m_screenY - 5));
    return entry ? entry->id : 0;
  }
};

TEST_F(Creatures, EachKindHasItsOwnActions) {
  struct Case {
    int type, job, state, action;
  };
  constexpr Case kCases[] = {{kNpcType, cast::kSmith, kStateAttack, 0},
                             {kNpcType, 565, kStateAttack, 16},
                             {kTypeMonster, cast::kMossback, kStateWalk, 8},
                             {kTypeMonster, cast::kMossback, kStatePushed, 24},
                             {kTypeMonster, cast::kMossback, kStateDead, 32},
                             {kTypeHomun, 6052, kStateAttack, 16},
                             {kTypeHomun, 6001, kStateSkill, 40},
                             {kTypeMercenary, 6017, kStateAttack, 80},
                             {kTypeMercenary, 6046, kStatePushed, 48},
                             {kTypeMercenary, 6017, kStateSkill, 96},
                             {kTypeMercenary, 6017, kStateDead, 64}};
  std::uint32_t id = 7;
  for (const Case& c : kCases) {
    CGameActor& actor = Bring(id++, c.type, c.job);
    actor.SetState(c.state);
    EXPECT_EQ(std::pair(actor.m_stateId, actor.m_baseAction), std::pair(c.state, c.action)) << c.job;
  }
}

TEST_F(Creatures, ADeadMonsterStaysDeadAndLeavesItsCorpse) {
  const ObjectRef monster(&Bring(7, kTypeMonster, cast::kMossback));
  Remove(7, 1);
  monster->SetState(kStateAttack);
  EXPECT_TRUE(StepUntil([&] { return !monster; }, 300));
  EXPECT_EQ(ObjectsOf<CCorpse>().size(), 1u);
}

TEST_F(Creatures, WhoKeepsHisIdInDeathIsRaisedWhenHeIsPlacedAgain) {
  CGameActor& monster = Bring(7, kTypeMonster, cast::kMossback);
  monster.SendMsg(nullptr, AM_SET_DEAD);
  ASSERT_EQ(monster.m_stateId, kStateDead);
  Receive(Standing(7, kTypeMonster, cast::kMossback));
  EXPECT_EQ(monster.m_stateId, kStateStand);
}

TEST_F(Creatures, AreasHaveNoSpriteButAreFoundByTheMouse) {
  Receive(Standing(7, kNpcType, 45, 105, 92).U8(58, 4).U8(59, 30));
  Receive(Standing(8, kNpcType, 111, 95, 92).U8(58, 20).U8(59, 20));
  Receive(Standing(9, kNpcType, 104).U16(9, 321).U8(58, 1).U8(59, 2));
  for (CGameActor* area : World().m_actors) area->SetState(kStateStand);
  Wait(1100);
  EXPECT_EQ((std::array{Find(7)->m_xSize, Find(7)->m_ySize, Find(8)->m_xSize}), (std::array{10, 30, 40}));
  EXPECT_EQ(CountEffects(*Find(7), 321), 1);
  EXPECT_EQ(std::pair(PickAbove(*Find(7)), PickAbove(*Find(8))), std::pair(7, 8));
  const float scale = Find(7)->m_lastPixelRatio;
  g_screenHeightFactor *= 2;
  Step(2);
  g_screenHeightFactor /= 2;
  EXPECT_EQ(Find(7)->m_lastPixelRatio, scale) << "the screen's own factor has no part in it";
  EXPECT_FLOAT_EQ(Find(9)->m_pos.y, Mode().GetWorldPos(102, 92).y - 10);
  EXPECT_EQ(CountEffects(*Find(9), 321), 1);
}

TEST_F(Creatures, AQuestMarkGivesWayToTheNext) {
  Bring(7, kNpcType, cast::kSmith);
  for (const auto& [kind, marks] : {std::pair{0, 1u}, {1, 1u}, {9999, 0u}, {-3, 0u}}) {
    Mode().m_questMarks[7].kind = kind;
    Step(3);
    EXPECT_EQ(ObjectsOf<CMsgEffect>().size(), marks) << kind;
  }
}

TEST_F(Creatures, GaugesFollowTheirOwnersAndGoWithThem) {
  Context().m_petId = 7;
  auto &pet = static_cast<CNpc&>(Bring(7, kTypePet, cast::kMossback)),
       &other = static_cast<CNpc&>(Bring(8, kTypeMonster, cast::kMossback));
  other.SendMsg(nullptr, AM_SHOW_HP_GAUGE, 3, 9);
  Step(3);
  const WindowRef<UIPlayerGage> hunger = pet.m_companionGage;
  ASSERT_TRUE(hunger && other.m_pcGage);
  EXPECT_EQ(hunger->m_pCur3, &Context().m_petHunger);
  EXPECT_NEAR(other.m_pcGage->m_x, other.m_screenX - 30, 2);
  Remove(7, 4);
  Step(2);
  EXPECT_FALSE(hunger);
}

TEST_F(Creatures, AModelTurnsAttacksAndLeavesAFadingCorpse) {
  auto* owl = dynamic_cast<C3dGrannyGameActor*>(&Bring(7, kTypeMonster, cast::kHootling, 104, 92));
  ASSERT_TRUE(owl && owl->m_model.GetRes());
  Wait(400);
  EXPECT_EQ(PickAbove(*owl), 7);
  const float yaw = owl->m_modelYaw;
  owl->m_roty -= 10;
  Step(3);
  EXPECT_EQ(owl->m_modelYaw, yaw);
  owl->m_roty -= 80;
  Step(3);
  EXPECT_EQ(owl->m_modelYaw, yaw + 18);

  owl->SetState(kStateAttack);
  Step(5);
  EXPECT_EQ(owl->m_animIndex, PosedModel::kAttack);
  EXPECT_TRUE(StepUntil([&] { return owl->m_animIndex == PosedModel::kStand; }, 100));

  Remove(7, 1);
  Step(2);
  ASSERT_EQ(ObjectsOf<CGrannyCorpse3d>().size(), 1u);
  const ObjectRef corpse(ObjectsOf<CGrannyCorpse3d>()[0]);
  corpse->m_frameCount = 356;
  Step();
  EXPECT_EQ(corpse->m_alpha, 244);
  corpse->m_frameCount = 601;
  Step();
  EXPECT_FALSE(corpse || Find(7));
  EXPECT_TRUE(boxes.empty());
}

using ServedCreatures = ServedGameRun;

TEST_F(ServedCreatures, TheVillageIsPeopled) {
  EXPECT_TRUE(StepUntil([] { return Mode().m_world->m_actors.size() >= 3; }));
  Wait(1000);
  EXPECT_EQ(boxes, std::vector<std::string>());
}
