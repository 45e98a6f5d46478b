#pragma once

#include <algorithm>
#include <iterator>
#include <random>

// All that a storm leaves to chance.
class Dice {
 public:
  explicit Dice(unsigned seed) : random_(seed) {}

  int Below(std::ptrdiff_t count) { return count > 0 ? static_cast<int>(random_() % count) : 0; }
  bool OneIn(int count) { return Below(count) == 0; }
  int LowBelow(std::ptrdiff_t count) { return std::min(Below(count), Below(count)); }
  auto Pick(const auto& choices) { return *std::next(std::begin(choices), Below(std::ssize(choices))); }
  // Of rows that have a `weight`.
  const auto& PickWeighted(const auto& rows) {
    int sum = 0;
    for (const auto& row : rows) sum += row.weight;
    int left = Below(sum);
    return *std::ranges::find_if(rows, [&](const auto& row) { return (left -= row.weight) < 0; });
  }

 private:
  std::mt19937 random_;
};
