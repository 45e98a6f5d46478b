#include "base/clock.h"

#include <atomic>
#include <chrono>
#include <thread>

namespace {
constexpr std::uint32_t kStart = 0x01000000;
std::atomic<bool> isFrozen = false, isSleepSkipped = false;
std::atomic<std::uint32_t> frozenNow = 0;
}  // namespace

std::uint32_t NowMs() {
  using namespace std::chrono;
  static const auto start = steady_clock::now();
  if (isFrozen) return frozenNow;
  return kStart + static_cast<std::uint32_t>(duration_cast<milliseconds>(steady_clock::now() - start).count());
}

void SleepUntil(std::uint32_t end) {
  const auto left = static_cast<std::int32_t>(end - NowMs());
  if (left <= 0) return;
  if (!isFrozen) {
    std::this_thread::sleep_for(std::chrono::milliseconds(left));
  } else if (isSleepSkipped) {
    frozenNow = end;
  }
}

void FreezeClock(std::uint32_t now, bool skipsSleep) {
  isSleepSkipped = skipsSleep;
  frozenNow = now;
  isFrozen = true;
}

void ResumeClock() { isFrozen = false; }
