#include "sample/paint/paint.h"

#include <algorithm>
#include <cmath>

namespace art {
namespace {

int Channel(Color color, int shift) { return static_cast<int>(color >> shift & 0xFF); }

Color MapChannels(Color a, Color b, float t, std::initializer_list<int> shifts, Color rest) {
  for (int shift : shifts) {
    const float from = static_cast<float>(Channel(a, shift)), to = static_cast<float>(Channel(b, shift));
    rest |= static_cast<Color>(std::lround(from + (to - from) * std::clamp(t, 0.0f, 1.0f))) << shift;
  }
  return rest;
}

// The same number from 0 to 1 for the same place, whatever was drawn before.
float Grain(int x, int y, int seed) {
  std::uint32_t h = static_cast<std::uint32_t>(x) * 374761393u + static_cast<std::uint32_t>(y) * 668265263u +
                    static_cast<std::uint32_t>(seed) * 2246822519u;
  h = (h ^ h >> 13) * 1274126177u;
  return static_cast<float>((h ^ h >> 16) & 0xFFFF) / 65535;
}

float SmoothGrain(float x, float y, int count, int seed) {
  const float fx = std::floor(x), fy = std::floor(y);
  const int x0 = static_cast<int>(fx), y0 = static_cast<int>(fy);
  auto ease = [](float t) { return t * t * (3 - 2 * t); };
  auto wrap = [count](int i) { return ((i % count) + count) % count; };
  auto at = [&](int dx, int dy) { return Grain(wrap(x0 + dx), wrap(y0 + dy), seed); };
  const float tx = ease(x - fx), ty = ease(y - fy);
  const float top = at(0, 0) + (at(1, 0) - at(0, 0)) * tx, bottom = at(0, 1) + (at(1, 1) - at(0, 1)) * tx;
  return top + (bottom - top) * ty;
}

}  // namespace

Color Mix(Color a, Color b, float t) { return MapChannels(a, b, t, {0, 8, 16, 24}, 0); }

Color Shade(Color color, float by) {
  return MapChannels(color, by < 0 ? kBlack : kWhite, std::abs(by), {0, 8, 16}, color & 0xFF000000);
}

Color Fade(Color color, float opacity) { return MapChannels(0, color, opacity, {24}, color & 0xFFFFFF); }

Paint Linear(Vec2 from, Color first, Vec2 to, Color last) {
  const float dx = to.x - from.x, dy = to.y - from.y, length = std::max(dx * dx + dy * dy, 1e-6f);
  return [=](float x, float y) { return Mix(first, last, ((x - from.x) * dx + (y - from.y) * dy) / length); };
}

Paint Radial(Vec2 center, float radius, Color inner, Color outer) {
  return [=](float x, float y) { return Mix(inner, outer, std::hypot(x - center.x, y - center.y) / radius); };
}

float Clouds(float x, float y, int size, int cell, int seed) {
  float sum = 0, weight = 0.5f;
  int count = std::max(size / cell, 1);
  for (int octave = 0; octave < 4 && count <= size; ++octave, count *= 2, weight /= 2) {
    const float scale = static_cast<float>(count) / static_cast<float>(size);
    sum += weight * SmoothGrain(x * scale, y * scale, count, seed + octave);
  }
  const float average = sum / (1 - 2 * weight);
  return std::clamp(0.5f + (average - 0.5f) * 1.5f, 0.0f, 1.0f);  // else all of it is nearly grey
}

Paint Mottled(Color a, Color b, int size, int cell, int seed) {
  return [=](float x, float y) { return Mix(a, b, Clouds(x, y, size, cell, seed)); };
}

}  // namespace art
