#include "res/act_res.h"

#include <gtest/gtest.h>

#include <climits>
#include <cmath>
#include <limits>

#include "base/clock.h"
#include "data/jobs/player_sprite.h"
#include "platform/files.h"
#include "res/spr_res.h"
#include "sample/formats/sprite_file.h"
#include "temp_folder.h"

namespace {

class Actions : public testing::Test {
 protected:
  Actions() {
    CResourceCache::GetInstance().UnloadAll();
    CResourceCache::GetInstance().RegisterType("spr", "sprite\\", std::make_unique<CSprRes>());
    platform::MakeFolder("data\\sprite");
    sprite.indexed = {{5, 4, Bytes(20, 1)}};
    platform::WriteFile("data\\sprite\\a.spr", WriteSprite(sprite));

    CActMotion motion;
    motion.event = 1;
    motion.attachPoints = {{3, -4, 5}};
    CActLayer plain, doubled, hidden;
    plain.x = 10, plain.y = -7;
    plain.isMirrored = 1;
    plain.angle = 45;
    doubled.x = 10, doubled.scaleX = 2, doubled.scaleY = 2;
    hidden.x = 10, hidden.image = -1;
    motion.layers = {plain, doubled, hidden};
    file.actions = {{motion, motion}, {}};
    file.events = {"atk", "hit.wav"};
    file.delays = {2.5f};
  }

  bool Load(const Bytes& bytes) {
    platform::WriteFile("data\\sprite\\a.act", bytes);
    return actions.Load("sprite\\a.act");
  }

  TempFolder folder;
  SpriteFile sprite;
  ActionFile file;
  CActRes actions;
};

}  // namespace

TEST_F(Actions, EachVersionBringsWhatItHas) {
  for (const int version : {0x100, 0x200, 0x201, 0x202, 0x203, 0x204, 0x205}) {
    SCOPED_TRACE(version);
    ASSERT_TRUE(Load(WriteActions(file, sprite, version)));
    ASSERT_EQ(actions.GetActionCount(), 2);
    EXPECT_EQ(actions.GetMotionCount(0), 2);
    const CActMotion& motion = actions.GetMotion(0, 1);
    ASSERT_EQ(motion.layers.size(), 3u);
    const CActLayer& layer = motion.GetLayer(0);
    EXPECT_EQ(layer.isMirrored, 1);
    // From the image's middle to its corner.
    EXPECT_EQ(layer.x, version >= 0x200 ? 7 : 10);
    EXPECT_EQ(layer.y, version >= 0x200 ? -9 : -7);
    EXPECT_EQ(motion.GetLayer(1).x, version >= 0x200 ? 2 : 10);
    EXPECT_EQ(motion.GetLayer(2).x, 10);
    EXPECT_EQ(layer.angle, version >= 0x200 ? 45 : 0);
    EXPECT_EQ(motion.event, version >= 0x201 ? 1 : -1);
    EXPECT_EQ(actions.GetEventName(1), version >= 0x201 ? "hit.wav" : "");
    EXPECT_EQ(actions.GetDelay(0), version >= 0x202 ? 2.5f : 4.0f);
    EXPECT_EQ(motion.attachPoints.size(), version >= 0x203 ? 1u : 0u);
    EXPECT_EQ(actions.m_maxLayerCount, 3u);
  }
  EXPECT_EQ(actions.GetMotion(0, 0).attachPoints[0].attribute, 5);
}

TEST_F(Actions, HalvedSpritesCountInFullSize) {
  g_sprHalfWidth = true;
  ASSERT_TRUE(Load(WriteActions(file, sprite, 0x204)));
  g_sprHalfWidth = false;
  EXPECT_EQ(actions.GetMotion(0, 0).GetLayer(0).x, 10 - 2) << "5 pixels became 2, which count as 4";
}

TEST_F(Actions, WhatIsNotThereIsStillAnswered) {
  ASSERT_TRUE(Load(WriteActions(file, sprite)));
  EXPECT_EQ(actions.GetMotionCount(1), 1);
  EXPECT_EQ(actions.GetMotionCount(-1), 1);
  EXPECT_TRUE(actions.GetAction(2).empty());
  EXPECT_EQ(actions.GetMotion(0, 2).event, 0);
  EXPECT_EQ(actions.GetDelay(2), 4);
  EXPECT_EQ(actions.GetEventName(-1), "");
  EXPECT_EQ(actions.GetMotion(0, 0).GetLayer(3).image, 0);
}

TEST_F(Actions, KeepsAThousandLayers) {
  file.actions[0][0].layers.assign(1200, CActLayer{.x = 100});
  ASSERT_TRUE(Load(WriteActions(file, sprite)));
  const CActMotion& motion = actions.GetMotion(0, 0);
  EXPECT_EQ(motion.layerCount, 1200);
  EXPECT_EQ(motion.GetLayer(999).x, 97);
  EXPECT_EQ(motion.GetLayer(1000).x, 0);
  EXPECT_EQ(actions.GetMotion(0, 1).layers.size(), 3u) << "what follows is read rightly";
}

TEST_F(Actions, CutFilesAreRefused) {
  const Bytes whole = WriteActions(file, sprite);
  for (std::size_t length = 4; length < whole.size(); length += 5) {
    EXPECT_FALSE(Load(Bytes(whole.begin(), whole.begin() + length))) << length;
  }
  Bytes greedy = whole;
  greedy[16 + 4 + 32 + 3] = 0x7F;  // the first motion's layer count
  EXPECT_FALSE(Load(greedy));
}

TEST_F(Actions, NumbersLeaveRoomForWhoeverDraws) {
  CActMotion& motion = file.actions[0][0];
  motion.layers[2].x = motion.attachPoints[0].x = INT_MAX;
  motion.layers[2].y = motion.layers[2].angle = INT_MIN;
  motion.layers[2].scaleX = 1e30f;
  ASSERT_TRUE(Load(WriteActions(file, sprite, 0x205)));
  const CActLayer& layer = actions.GetMotion(0, 0).layers[2];
  for (const double number : {1.0 * layer.x * layer.scaleX, 1.0 * layer.y, 1.0 * layer.angle,
                              1.0 * actions.GetMotion(0, 0).attachPoints[0].x}) {
    EXPECT_LT(std::abs(number), INT_MAX / 64);
  }
}

TEST_F(Actions, HeadgearKeepsTimeWhateverDelayTheFileClaims) {
  constexpr float kInfinity = std::numeric_limits<float>::infinity();
  file.actions = {CActAction(2)};
  for (const auto& [claimed, delay] : {std::pair{0x1p29f, 0x1p16f},  // times 24 ms, it wraps to 0
                                       {kInfinity, 0x1p16f},
                                       {-kInfinity, 0.0f},
                                       {std::numeric_limits<float>::quiet_NaN(), 4.0f},
                                       {2.5f, 2.5f}}) {
    file.delays = {claimed};
    ASSERT_TRUE(Load(WriteActions(file, sprite)));
    EXPECT_EQ(actions.GetDelay(0), delay) << claimed;
    CActRes head;
    head.m_actions = {CActAction(1)};
    int frame = -1;
    EXPECT_TRUE(GetSyncedMotion(head, actions, 0, 0, NowMs(), frame)) << claimed;
    EXPECT_EQ(frame, 0) << claimed;
  }
}
