#pragma once

#include <cstdint>

// The state of a linear congruential generator; it draws no numbers.
class CSequenceRandomGenerator {
 public:
  virtual ~CSequenceRandomGenerator() = default;

  void Reset() {
    m_state = m_increment = 0;
    m_multiplier = 1;
  }

  // The even nibbles of the seed make the state, the odd ones mask the increment.
  void Seed(std::uint32_t seed, std::uint32_t increment) {
    m_state = GatherNibbles(seed);
    m_multiplier = 214013;
    m_increment = increment ^ GatherNibbles(seed >> 4);
  }

  std::uint32_t m_state = 0, m_multiplier = 1, m_increment = 0, m_spare = 0;

 private:
  static std::uint32_t GatherNibbles(std::uint32_t value) {
    return (value & 0xF) | (value >> 4 & 0xF0) | (value >> 8 & 0xF00) | (value >> 12 & 0xF000);
  }
};
