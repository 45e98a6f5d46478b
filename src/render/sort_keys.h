#pragma once

#include <cstdint>
#include <vector>

// Sorts by the upper halves; equal ones keep their order. Several times as fast as comparing, which matters with the
// tens of thousands of primitives in a frame. `scratch` only saves allocating it each time.
void SortByUpperHalf(std::vector<std::uint64_t>& entries, std::vector<std::uint64_t>& scratch);
