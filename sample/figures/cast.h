#pragma once

#include "data/jobs/job_rules.h"

// The job numbers of the sample world's people and creatures; "jobName.lua" gives their sprites.
namespace cast {

inline constexpr int kPortal = kPortalJob;  // an area that shines: the client gives it no sprite
inline constexpr int kGardener = 46, kInnkeeper = 47, kSmith = 48, kShopkeeper = 49, kStorekeeper = 50, kShowman = 51,
                     kHunter = 52, kSignpost = 53;
inline constexpr int kGuildFlag = 722;  // a 3D model

inline constexpr int kMossback = 1002, kAcornling = 1007, kPondhopper = 1013, kPuffcap = 1033;
inline constexpr int kThistlebee = 1016;  // shoots
inline constexpr int kSnapweed = 1020;    // is rooted, and strikes from below
inline constexpr int kHootling = 1286;    // a 3D model

}  // namespace cast
