#include "base/clock.h"

#include <atomic>
#include <chrono>

namespace {
constexpr std::uint32_t kStart = 0x01000000;
std::atomic<bool> isFrozen = false;
std::atomic<std::uint32_t> frozenNow = 0;
}  // namespace

std::uint32_t NowMs() {
  using namespace std::chrono;
  static const auto start = steady_clock::now();
  if (isFrozen) return frozenNow;
  return kStart + static_cast<std::uint32_t>(duration_cast<milliseconds>(steady_clock::now() - start).count());
}

void FreezeClock(std::uint32_t now) {
  frozenNow = now;
  isFrozen = true;
}

void ResumeClock() { isFrozen = false; }
