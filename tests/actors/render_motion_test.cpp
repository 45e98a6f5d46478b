#include <gtest/gtest.h>

#include "actors/plain_sprite.h"
#include "app/sound.h"
#include "base/clock.h"
#include "replay/replay_mgr.h"
#include "res/register_types.h"
#include "shown_boxes.h"

namespace {

struct RenderMotion : testing::Test {
  static constexpr std::uint32_t kStart = 0xFFFFFFC0;  // the clock wraps in every test

  RenderMotion() {
    FreezeClock(kStart);
    plain.Dress(object);
    object.m_stateStartTick = kStart;
  }
  ~RenderMotion() override { ResumeClock(); }

  int GetFrameAt(std::uint32_t milliseconds) {
    FreezeClock(kStart + milliseconds);
    object.ProcessMotion();
    return object.m_curMotion;
  }

  // "action:frame " for each step of two ticks.
  std::string Watch(int steps) {
    std::string seen;
    object.SetSeqStepTicks(2);
    for (int i = 0; i < steps; ++i) {
      object.ProcessMotion();
      seen += std::to_string(object.m_baseAction) + ':' + std::to_string(object.m_curMotion) + ' ';
      object.ProcessMotion();
    }
    return seen;
  }

  PlainSprite plain;
  CRenderObject object;
};

TEST_F(RenderMotion, AFrameLastsAtLeastOneUnitAndAFactorServesOneAction) {
  plain.actions.m_delays[8] = 0.5f;
  object.m_modifyFactorOfMotion = 2;
  object.SetAction(8, 0, 0);
  EXPECT_EQ(object.m_motionSpeed, 2);
  object.SetAction(8, 0, 0);
  EXPECT_EQ(object.m_motionSpeed, 1);

  g_isReplayPlayback = 1;
  CReplayMgr::GetInstance().m_speed = 0.5f;
  object.ScaleMotionSpeed(3);
  EXPECT_FLOAT_EQ(object.m_motionSpeed, 1.8f) << "a replay at half speed";
  g_isReplayPlayback = 0;
  CReplayMgr::GetInstance().m_speed = 1;
}

TEST_F(RenderMotion, ActionsLoopOrHoldTheirLastFrame) {
  object.SetAction(8, 0, 0);
  EXPECT_EQ(GetFrameAt(5 * 24), 1);
  object.SetAction(8, 0, 1);
  object.m_loopCountOfAction = 2;
  EXPECT_EQ(GetFrameAt(50), 2);
  EXPECT_EQ(GetFrameAt(191), 3);
  EXPECT_FALSE(object.m_isMotionFinished);
  EXPECT_EQ(GetFrameAt(192), 3);
  EXPECT_TRUE(object.m_isMotionFinished);
}

TEST_F(RenderMotion, SpecialMotionsStepByTicks) {
  object.SetMotionRange(16, 1, 3, 0, 0, true, 3000, true);
  EXPECT_EQ(Watch(7), "16:1 16:2 16:3 16:2 16:1 16:2 16:3 ");
  object.SetMotionRange(16, 1, 2, 8, 0, true, 3000, true);
  EXPECT_EQ(Watch(4), "16:1 16:2 16:1 16:2 ");
  object.SetMotionRange(16, 1, 2, 8, 3, true, 3000, false);
  EXPECT_EQ(Watch(4), "16:1 16:2 8:3 8:3 ");
  object.SetMotionRange(16, 1, 2, 8, 3, false, 0, false);
  EXPECT_EQ(Watch(2), "16:1 16:1 ") << "without a time it holds its pose";
  object.SetMotionList({{{8, 0}, {16, 1}, {8, 2}, {24, 3}}}, 32, 1, true, 3000, true);
  EXPECT_EQ(Watch(6), "8:0 16:1 8:2 24:3 32:1 8:0 ");

  GetFrameAt(2999);
  EXPECT_FALSE(object.m_isMotionFinished);
  GetFrameAt(3000);
  EXPECT_TRUE(object.m_isMotionFinished);
  EXPECT_FALSE(object.m_isSeqList);
}

TEST_F(RenderMotion, FramesThatWerePassedAreHeard) {
  RegisterResourceTypes();
  g_soundMode = 1;
  plain.actions.m_events = {"frame0.wav", "atk", "frame2.wav", "frame3.wav"};
  for (int i = 0; i < 4; ++i) plain.actions.m_actions[8][i].event = i;
  // Nobody has these sounds: each is missed aloud.
  const auto hear = [&](int frame) {
    ShownBoxes boxes;
    GetFrameAt(24 * frame);
    object.PlayMotionSounds();
    std::string heard;
    for (const std::string& event : plain.actions.m_events) {
      if (boxes.Texts().find(event) != std::string::npos) heard += event;
    }
    return heard;
  };
  object.SetAction(8, 0, 0);
  EXPECT_EQ(hear(0), "");
  EXPECT_EQ(hear(2), "frame2.wav");
  EXPECT_EQ(hear(5), "frame0.wavframe3.wav");
}

TEST_F(RenderMotion, ColoursAreKeptWithinTheirChannels) {
  object.AddArgb(300, -50, 0, -400);
  EXPECT_EQ(object.m_argb, 0xFFCDFF00);
  object.SetArgb(-1, 1, -1, 3);
  EXPECT_EQ(object.m_argb, 0xFF01FF03);
  object.SetAlpha(-1);
  object.m_isStatusTinted = 1;
  object.AddArgb(9, 9, 9, 9);
  EXPECT_EQ(object.m_argb, 0x0001FF03u);
}

}  // namespace
