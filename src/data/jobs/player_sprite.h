#pragma once

#include <cstdint>

class CActRes;
struct CActMotion;

// What everybody shares who draws a player's sprite.

// A layer may have several frames to each of the one that leads it: the one that is due, null when the counts don't
// divide. `frame` is the leader's; `layerFrame` takes the number found.
const CActMotion* GetSyncedMotion(const CActRes& leader, const CActRes& layer, int action, int frame,
                                  std::uint32_t startTime, int& layerFrame);

float GetJobSpriteScale(int job);  // children are smaller
