// The timed poses of skills: states 16 to 44.
#include <algorithm>

#include "actors/actor/actor_scene.h"
#include "base/random.h"
#include "effects/effect_id.h"

namespace {

constexpr int kOwnAction = -1;  // the state's

struct PoseMotion {
  constexpr PoseMotion Of(int other) const {
    PoseMotion motion = *this;
    motion.action = motion.endAction = other;
    return motion;
  }
  constexpr PoseMotion EndingIn(int otherAction, int otherMotion) const {
    PoseMotion motion = *this;
    motion.endAction = otherAction;
    motion.endMotion = otherMotion;
    return motion;
  }

  bool isList = false;
  std::array<int, 4> frames{};  // of a range: its first and its last
  int endMotion = 0, duration = 0;
  int action = kOwnAction, endAction = kOwnAction;
};

constexpr int kEndless = 99999999;  // these repeat
constexpr PoseMotion PoseRange(int first, int last, int duration) { return {false, {first, last}, last, duration}; }
constexpr PoseMotion PoseList(std::array<int, 4> frames, int end, int duration) {
  return {true, frames, end, duration};
}

struct StatePose {
  int state, stepTicks;
  PoseMotion motion;
  int effect = 0;
  PoseMotion other{};  // shown every second time, by chance; in state 26 by job
};
constexpr StatePose kStatePoses[] = {
    {16, 10, PoseRange(1, 3, kEndless).EndingIn(0, 0)},
    {17, 10, PoseRange(1, 3, kEndless).EndingIn(kOwnAction, 1)},
    {18, 10, PoseRange(0, 0, 3000)},
    {19, 10, PoseList({0, 0, 0, 1}, 1, 3000), 411},
    {20, 10, PoseList({1, 1, 1, 1}, 5, 3000).EndingIn(8, 5)},
    {21, 10, PoseRange(0, 0, 2000), 449},
    {22, 10, PoseRange(2, 2, 2000), 449},
    {23, 10, PoseRange(3, 3, 2000), 449},
    {24, 10, PoseRange(4, 4, 2000), 449},
    {25, 10, PoseRange(1, 1, 2000), 449},
    {26, 4, PoseList({2, 3, 4, 4}, 4, 500), 0, PoseList({4, 5, 6, 7}, 2, 500)},
    {27, 10, PoseRange(5, 5, 3000)},
    {28, 10, PoseList({0, 1, 2, 3}, 4, 1000)},
    {30, 10, PoseRange(1, 1, 2000)},
    {31, 5, PoseList({3, 5, 7, 8}, 2, 500).Of(80)},
    {32, 5, PoseList({4, 5, 6, 7}, 2, 500)},
    {33, 10, PoseRange(2, 2, 1000)},
    {34, 10, PoseRange(3, 3, 1000)},
    {35, 6, PoseRange(0, 1, 500)},
    {36, 6, PoseRange(2, 5, 1000)},
    {37, 10, PoseRange(2, 2, 500), 0, PoseRange(3, 3, 500)},
    {38, 6, PoseRange(0, 3, 1000), 0, PoseList({3, 2, 1, 0}, 0, 1000)},
    {39, 6, PoseRange(4, 5, 500)},
    {40, 6, PoseRange(0, 2, 500)},
    {41, 10, PoseRange(1, 1, 500), 0, PoseRange(2, 2, 500)},
    {42, 10, PoseRange(0, 0, 500)},
    {43, 10, PoseRange(5, 5, 500)},
    {44, 10, PoseRange(4, 4, 500)},
};

void StartPoseMotion(CGameActor& actor, const PoseMotion& motion, int ownAction) {
  const int action = motion.action == kOwnAction ? ownAction : motion.action;
  const int endAction = motion.endAction == kOwnAction ? ownAction : motion.endAction;
  const auto [first, second, third, fourth] = motion.frames;
  const bool isRepeated = motion.duration == kEndless;
  if (motion.isList) {
    actor.SetMotionList({{{action, first}, {action, second}, {action, third}, {action, fourth}}}, endAction,
                        motion.endMotion, true, motion.duration, isRepeated);
  } else {
    actor.SetMotionRange(action, first, second, endAction, motion.endMotion, true, motion.duration, isRepeated);
  }
}

}  // namespace

void StartStatePose(CGameActor& actor, int state, int action) {
  const auto* pose = std::ranges::find(kStatePoses, state, &StatePose::state);
  if (pose == std::end(kStatePoses)) return;
  const bool hasOther = pose->other.duration != 0;
  const bool isOther = hasOther && (state == 26 ? actor.GetEffectiveJob() == 4049 : GameRand() % 2 == 1);
  actor.SetSeqStepTicks(pose->stepTicks);
  StartPoseMotion(actor, isOther ? pose->other : pose->motion, action);
  if (state == 19) {
    actor.RemoveEffect(kEffectSlidingInSpinning);
    actor.RemoveEffect(kEffectSlidingOut);
    actor.LaunchEffect(kEffectSlidingOut);
  }
  if (pose->effect) actor.LaunchEffect(pose->effect);
}
