#include "data/jobs/player_sprite.h"

#include "base/clock.h"
#include "data/client_context.h"
#include "data/jobs/job_rules.h"
#include "res/act_res.h"

const CActMotion* GetSyncedMotion(const CActRes& leader, const CActRes& layer, int action, int frame,
                                  std::uint32_t startTime, int& layerFrame) {
  const int leaderCount = leader.GetMotionCount(action), layerCount = layer.GetMotionCount(action);
  if (leaderCount <= 0 || layerCount <= leaderCount || layerCount % leaderCount != 0) return nullptr;
  constexpr int kTick = 24, kUsualDelay = 4;
  const int each = layerCount / leaderCount, delay = static_cast<int>(layer.GetDelay(action));
  const std::uint32_t frameTime = kTick * (delay > 0 ? delay : kUsualDelay);
  layerFrame = static_cast<int>(ElapsedMs(startTime) / frameTime % each) + each * frame;
  return &layer.GetMotion(action, layerFrame);
}

float GetJobSpriteScale(int job) {
  if (!CClientContext::IsBabyJob(job)) return 1;
  return IsSmallestJob(job) ? 0.75f : 0.82f;
}
