#pragma once

#include <algorithm>
#include <array>
#include <cstdint>
#include <numeric>
#include <vector>

#include "app/site_config.h"

// Orders the keys of the second password's keypads. The servers know its two numbers too: they are told places on the
// keypad, not digits.
class CSecondPwdRandom {
 public:
  explicit CSecondPwdRandom(std::uint32_t state) : m_state(state) {
    std::vector<std::uint32_t> numbers = SiteConfig::GetInstance().GetNumbers("keypad_numbers");
    numbers.resize(2);
    m_multiplier = numbers[0];
    m_increment = numbers[1];
  }

  std::uint32_t Next() { return m_state = m_multiplier * m_state + m_increment; }

  std::array<int, 10> Shuffle() {
    std::array<int, 10> order;
    std::iota(order.begin(), order.end(), 0);
    for (std::uint32_t i = 1; i < order.size(); ++i) std::swap(order[i], order[Next() % (i + 1)]);
    return order;
  }

 private:
  std::uint32_t m_state, m_multiplier, m_increment;
};
