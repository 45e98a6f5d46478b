#pragma once

#include "sample/village/land.h"

namespace village {

// A green with a well in its middle, roads from it to the south, the east and the pond, and in the west a terrace of
// two steps.
const Land& Village();

// Open grass between wooded hills, with a pool and a ring of standing stones.
const Land& Meadow();

// Where a player arrives: cells to walk on, as the server counts them.
inline constexpr int kStartCellX = places::kStart.x, kStartCellY = places::kStart.y;

}  // namespace village
