#pragma once

#include <cstdint>

// Bits of an actor's option word.
constexpr bool HasOptionBit(std::uint32_t option, int bit) { return option >> bit & 1; }

#define BODY_OPTION_BIT(n) \
  constexpr bool IsBodyOptionBit##n(std::uint32_t option) { return HasOptionBit(option, n); }
#define BODY_OPTION_CHANGE(n)                                                           \
  constexpr bool IsBodyOptionBitChanged##n(std::uint32_t before, std::uint32_t after) { \
    return HasOptionBit(before ^ after, n);                                             \
  }
#define BODY_OPTION_BOTH(n) BODY_OPTION_BIT(n) BODY_OPTION_CHANGE(n)
BODY_OPTION_BOTH(0)
BODY_OPTION_BOTH(1)
BODY_OPTION_BOTH(2)
BODY_OPTION_BOTH(4)
BODY_OPTION_BOTH(5)
BODY_OPTION_BOTH(6)
BODY_OPTION_BIT(11)
BODY_OPTION_BIT(12)
BODY_OPTION_BOTH(13)
BODY_OPTION_BIT(14)
BODY_OPTION_BOTH(15)
BODY_OPTION_BIT(16)
BODY_OPTION_BIT(18)
BODY_OPTION_BOTH(19)
BODY_OPTION_BOTH(20)
BODY_OPTION_BOTH(21)
BODY_OPTION_BOTH(22)
BODY_OPTION_BOTH(23)
BODY_OPTION_BOTH(24)
BODY_OPTION_BOTH(25)
BODY_OPTION_BOTH(26)
#undef BODY_OPTION_BOTH
#undef BODY_OPTION_CHANGE
#undef BODY_OPTION_BIT

inline void SetBodyOptionBit6(std::uint32_t& option) { option |= 0x40; }
inline void ClearBodyOptionBit6(std::uint32_t& option) { option &= ~0x40u; }

bool IsSuperNoviceJobEx(int job);
constexpr bool IsMonsterJob(int job) { return job >= 1001 && job <= 3999; }

// Some jobs have a mount that an option bit calls, and become another job with it. Other jobs stay as they are.
int GetMountedJob(int job, std::uint32_t option);
int GetUnmountedJob(int job);
// The way back from CClientContext::GetRidingJob, whose animals every job can ride.
int GetJobOfRider(int ridingJob);
