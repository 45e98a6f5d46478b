#include "sample/paint/tile.h"

#include <algorithm>

namespace art {
namespace {

float TileGrain(std::uint32_t x, std::uint32_t y, std::uint32_t seed) {
  std::uint32_t h = x * 374761393u + y * 668265263u + seed * 2246822519u;
  h = (h ^ h >> 13) * 1274126177u;
  return static_cast<float>((h ^ h >> 16) & 0xFFFF) / 65535;
}

}  // namespace

NoiseField::NoiseField(int size, int spot, int octaves, int seed, float roughness)
    : size_(size), values_(static_cast<std::size_t>(size) * size) {
  float weight = 1;
  for (int octave = 0; octave < octaves && spot > 0; ++octave, spot /= 2, weight *= roughness) {
    const int count = size / spot;
    std::vector<float> grains(count * count), ease(spot);
    for (int i = 0; i < count * count; ++i) grains[i] = TileGrain(i % count, i / count, seed + octave) - 0.5f;
    for (int i = 0; i < spot; ++i) {
      const float t = static_cast<float>(i) / static_cast<float>(spot);
      ease[i] = t * t * (3 - 2 * t);
    }
    for (int y = 0; y < size; ++y) {
      const float* top = &grains[y / spot * count];
      const float* bottom = &grains[(y / spot + 1) % count * count];
      const float down = ease[y % spot];
      float* row = &values_[static_cast<std::size_t>(y) * size];
      for (int cell = 0; cell < count; ++cell) {
        const int next = (cell + 1) % count;
        const float left = top[cell] + (bottom[cell] - top[cell]) * down;
        const float right = top[next] + (bottom[next] - top[next]) * down;
        for (int i = 0; i < spot; ++i) row[cell * spot + i] += (left + (right - left) * ease[i]) * weight;
      }
    }
  }
  const auto [low, high] = std::minmax_element(values_.begin(), values_.end());
  const float from = *low, scale = 1 / std::max(*high - *low, 1e-6f);
  for (float& value : values_) value = (value - from) * scale;
}

}  // namespace art
