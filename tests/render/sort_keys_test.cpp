#include "render/sort_keys.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "base/random.h"

TEST(SortKeys, AreStableForAnyNumberOfBytes) {
  std::vector<std::uint64_t> scratch;
  for (const std::uint64_t mask : {0x0ull, 0xFFull, 0xFF00ull, 0x3F0000ull, 0xFF00FF01ull, 0xFFFFFFFFull}) {
    std::vector<std::uint64_t> entries(1000);
    for (std::uint64_t& entry : entries) {
      const std::uint64_t key = static_cast<std::uint64_t>(GameRand()) << 17 ^ GameRand();
      entry = (key & mask) << 32 | static_cast<std::uint32_t>(GameRand());
    }
    auto expected = entries;
    std::ranges::stable_sort(expected, {}, [](std::uint64_t entry) { return entry >> 32; });
    SortByUpperHalf(entries, scratch);
    EXPECT_EQ(entries, expected) << std::hex << mask;
  }
}
