#include "app/modes/frame_timer.h"

#include "base/clock.h"

namespace {
std::uint32_t lastTick = 0, frameStart = 0, period = 16;
}

void ResetFrameTimer() { lastTick = NowMs(); }

void SetFrameRate(int framesPerSecond) {
  ResetFrameTimer();
  period = 1000 / framesPerSecond;
}

std::uint32_t GetFrameTicks() {
  const std::uint32_t ticks = ElapsedMs(lastTick) / period;
  lastTick += ticks * period;
  return g_isFixedStep ? ticks : 1;
}

void PaceFrame() {
  if (ElapsedMs(frameStart) < period) SleepUntil(frameStart + period);
  frameStart = NowMs();
}
