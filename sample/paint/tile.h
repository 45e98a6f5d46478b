#pragma once

#include <algorithm>
#include <vector>

#include "sample/paint/paint.h"

namespace art {

// Mixes two solid colours, quickly: pictures of the ground have millions of pixels.
inline Color Over(Color under, Color color, float opacity) {
  const auto part = static_cast<std::uint32_t>(std::clamp(opacity, 0.0f, 1.0f) * 256);
  const std::uint32_t redBlue = (under & 0xFF00FF) * (256 - part) + (color & 0xFF00FF) * part;
  const std::uint32_t green = (under & 0x00FF00) * (256 - part) + (color & 0x00FF00) * part;
  return 0xFF000000 | (redBlue >> 8 & 0xFF00FF) | (green >> 8 & 0x00FF00);
}

// A square picture that repeats: what leaves it on one side comes in on the other. The size is a power of two.
class Tile {
 public:
  explicit Tile(int size, Color color = kBlack) : size_(size), pixels_(static_cast<std::size_t>(size) * size, color) {}

  int Size() const { return size_; }
  Color& At(int x, int y) { return pixels_[(y & (size_ - 1)) * size_ + (x & (size_ - 1))]; }
  Color operator()(int x, int y) const { return pixels_[(y & (size_ - 1)) * size_ + (x & (size_ - 1))]; }
  void Blend(int x, int y, Color color, float opacity) {
    Color& pixel = At(x, y);
    pixel = Over(pixel, color, opacity);
  }
  const std::vector<Color>& Pixels() const { return pixels_; }

 private:
  int size_;
  std::vector<Color> pixels_;
};

// Clouds from 0 to 1 for every pixel of a tile, made in one go. Spots are `spot` pixels wide; each octave has half the
// weight of the one before, or more for a rougher field.
class NoiseField {
 public:
  NoiseField(int size, int spot, int octaves, int seed, float roughness = 0.5f);
  float operator()(int x, int y) const { return values_[(y & (size_ - 1)) * size_ + (x & (size_ - 1))]; }

 private:
  int size_;
  std::vector<float> values_;
};

}  // namespace art
