#pragma once

#include <algorithm>

// The whole part of any float. It stops so far short of the limits that two results can be added or subtracted; what
// is no number gives 0.
constexpr int TruncInt(float value) {
  constexpr float kLimit = 1e9f;
  return value == value ? static_cast<int>(std::clamp(value, -kLimit, kLimit)) : 0;
}
