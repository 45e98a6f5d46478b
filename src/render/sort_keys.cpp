#include "render/sort_keys.h"

#include <algorithm>
#include <utility>

// Byte by byte, the lowest first. A byte that is the same everywhere needs no pass.
void SortByUpperHalf(std::vector<std::uint64_t>& entries, std::vector<std::uint64_t>& scratch) {
  constexpr int kBytes = 4;
  std::uint32_t counts[kBytes][256] = {};
  for (const std::uint64_t entry : entries) {
    for (int i = 0; i < kBytes; ++i) ++counts[i][entry >> (32 + 8 * i) & 0xFF];
  }
  scratch.resize(entries.size());
  for (int i = 0; i < kBytes; ++i) {
    std::uint32_t* places = counts[i];
    if (std::find(places, places + 256, entries.size()) != places + 256) continue;
    std::uint32_t next = 0;
    for (int digit = 0; digit < 256; ++digit) next += std::exchange(places[digit], next);
    for (const std::uint64_t entry : entries) scratch[places[entry >> (32 + 8 * i) & 0xFF]++] = entry;
    entries.swap(scratch);
  }
}
