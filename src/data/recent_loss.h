#pragma once

#include <cstdint>

#include "base/clock.h"

// Of the player's party or guild. He may have been put out in mid-sentence, and what was meant for a few isn't for all:
// its chat is there still, to keep that back.
struct RecentLoss {
  // Until he has been told, and could read it: one line often follows on another.
  bool IsUnseen() const {
    constexpr std::uint32_t kReading = 10000;  // he may be in the middle of the next one
    return isLost && (toldTime == 0 || ElapsedMs(toldTime) < kReading);
  }

  bool isLost = false;
  std::uint32_t toldTime = 0;
};
