#pragma once

#include <cstdint>

#include "base/clock.h"

// Quick double clicks answer a conversation once, whichever of its windows they hit. True notes the answer.
inline bool MayAnswerNow() {
  constexpr std::uint32_t kInterval = 300;
  static std::uint32_t lastTime = 0;
  if (ElapsedMs(lastTime) < kInterval) return false;
  lastTime = NowMs();
  return true;
}
