#pragma once

#include <cstdint>

class CActRes;
struct CActMotion;

// What everybody shares who draws a player's sprite.

// A layer may have several frames to each of the one that leads it: the one that is due, null when the counts don't
// divide. `frame` is the leader's; `layerFrame` takes the number found.
const CActMotion* GetSyncedMotion(const CActRes& leader, const CActRes& layer, int action, int frame,
                                  std::uint32_t startTime, int& layerFrame);

// The weapon's type, of an item word too: the right hand's item in its low half, the left hand's in its high half.
int GetWeaponType(int job, int weapon);

float GetJobSpriteScale(int job);  // children are smaller
