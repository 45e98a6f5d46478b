#include "bench/compare.h"

#include <algorithm>
#include <chrono>

double SecondsOf(const std::function<void()>& work) {
  const auto start = std::chrono::steady_clock::now();
  work();
  return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

double CompareTimes(const std::function<void()>& ours, const std::function<void()>& theirs) {
  constexpr int kLeastTurns = 5;
  constexpr double kLeastSeconds = 2;
  double bestOfOurs = 1e9, bestOfTheirs = 1e9, total = 0;
  for (int turn = 0; turn < kLeastTurns || total < kLeastSeconds; ++turn) {
    const double our = SecondsOf(ours), their = SecondsOf(theirs);
    bestOfOurs = std::min(bestOfOurs, our);
    bestOfTheirs = std::min(bestOfTheirs, their);
    total += our + their;
  }
  return bestOfOurs / bestOfTheirs;
}
