#pragma once

#include <array>
#include <cstdint>
#include <string>

#include "base/time_value.h"

// A quest that the player has taken, and how far the hunt for its monsters has come.
struct PlayerQuest {
  struct Hunt {
    std::uint32_t monsterId = 0;
    int count = 0, goal = 0;
    std::string monsterName;
  };

  std::uint32_t id = 0;
  int isActive = 0;  // 0: put aside
  DateRecord end;    // year 0: not told; hour and minute 0: without a limit
  int huntCount = 0;
  std::array<Hunt, 3> hunts;
};
