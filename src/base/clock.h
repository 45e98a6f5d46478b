#pragma once

#include <cstdint>

// Milliseconds of a monotonic clock that starts far above 0, so that "15 seconds ago" is always a valid time.
// It wraps: compare by unsigned difference.
std::uint32_t NowMs();

inline std::uint32_t ElapsedMs(std::uint32_t since) { return NowMs() - since; }

// True from the moment `end` on, also when the clock has wrapped in between.
inline bool HasPassed(std::uint32_t end) { return static_cast<std::int32_t>(NowMs() - end) >= 0; }

// Returns at that time, or at once when it has passed or the clock is stopped.
void SleepUntil(std::uint32_t end);

// Tests stop the clock at a time of their own; one that skips sleep jumps to the end of each.
// ResumeClock lets it run again.
void FreezeClock(std::uint32_t now, bool skipsSleep = false);
void ResumeClock();
