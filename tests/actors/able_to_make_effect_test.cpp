#include "actors/able_to_make_effect.h"

#include <gtest/gtest.h>

#include "actors/actor_messages.h"
#include "data/client_context.h"
#include "effects/qrv_effect.h"
#include "world/world.h"

namespace {

struct EffectOwner : testing::Test {
  CWorld world;
  CAbleToMakeEffect owner;
};

TEST_F(EffectOwner, RefusesSomeEffectsBeforeItMakesThem) {
  struct Case {
    int effect, isSwitchedOn, isPc;
    bool isMade;
  };
  for (const Case& test : {Case{60001, 1, 0, false},
                           {-1, 1, 0, false},
                           {34, 0, 0, false},
                           {35, 0, 0, true},
                           {166, 1, 0, false},
                           {166, 1, 1, true},
                           {60000, 1, 0, true}}) {
    CClientContext::GetInstance().m_isEffectOn = test.isSwitchedOn;
    owner.m_isPc = test.isPc;
    const std::size_t before = world.m_objects.size();
    EXPECT_EQ(owner.LaunchEffect(test.effect) != nullptr, test.isMade) << test.effect;
    EXPECT_EQ(world.m_objects.size() - before, test.isMade);
  }
  EXPECT_NEAR(owner.LaunchEffect(1, 10, 0, 0, 90)->m_launchArg.z, 10, 0.01f);
}

TEST_F(EffectOwner, StopsTheOldestOfAKind) {
  const ObjectRef first = owner.LaunchEffect(54), second = owner.LaunchEffect(54);
  const auto isThere = [&] {
    int asked = 54;
    owner.SendMsg(nullptr, AM_QUERY_EFFECT, ToMsgArg(&asked));
    return asked == -1;
  };
  owner.SendMsg(nullptr, AM_STOP_EFFECT, 54);
  world.Process();
  EXPECT_FALSE(first);
  EXPECT_TRUE(second && isThere());
  owner.SendMsg(nullptr, AM_STOP_EFFECT, 54);
  EXPECT_FALSE(isThere());
}

TEST_F(EffectOwner, ASlotIsFreeHoweverItsEffectEnds) {
  const std::function<void()> endings[] = {[&] { owner.SendMsg(nullptr, AM_END_SLOT_EFFECT_B); },
                                           [&] { owner.SendMsg(nullptr, AM_STOP_EFFECT, 54); },
                                           [&] { world.RemoveGameObject(owner.m_slotEffectB); }};
  for (const auto& end : endings) {
    owner.SendMsg(nullptr, AM_START_SLOT_EFFECT_B, 54, 700);
    ASSERT_TRUE(owner.m_slotEffectB);
    EXPECT_EQ(owner.m_slotEffectB->m_duration, 700);
    end();
    world.Process();
    EXPECT_FALSE(owner.m_slotEffectB);
    EXPECT_TRUE(world.m_objects.empty());
  }
  owner.SendMsg(nullptr, AM_START_SLOT_EFFECT_A, 54, 100);
  owner.SendMsg(nullptr, AM_START_SLOT_EFFECT_A, 54, 200);
  ASSERT_EQ(owner.m_effectList, std::list{owner.m_slotEffectA}) << "the other slot starts anew";
  EXPECT_EQ(owner.m_slotEffectA->m_duration, 200);
}

}  // namespace
