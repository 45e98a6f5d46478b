#pragma once

#include <cmath>
#include <vector>

#include "base/byte_reader.h"
#include "sample/paint.h"

namespace art {

// A square picture that repeats: what leaves it on one side comes in on the other. The size is a power of two.
class Tile {
 public:
  explicit Tile(int size, Color color = kBlack) : size_(size), pixels_(static_cast<std::size_t>(size) * size, color) {}

  int Size() const { return size_; }
  Color& At(int x, int y) { return pixels_[(y & (size_ - 1)) * size_ + (x & (size_ - 1))]; }
  Color operator()(int x, int y) const { return pixels_[(y & (size_ - 1)) * size_ + (x & (size_ - 1))]; }
  void Blend(int x, int y, Color color, float opacity) {
    Color& pixel = At(x, y);
    pixel = Mix(pixel, color, opacity);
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
