#pragma once

#include <concepts>
#include <cstdint>
#include <functional>
#include <utility>

#include "base/math3d.h"

namespace art {

using Color = std::uint32_t;  // 0xAARRGGBB

inline constexpr Color kClear = 0, kBlack = 0xFF000000, kWhite = 0xFFFFFFFF;

Color Mix(Color a, Color b, float t);
Color Shade(Color color, float by);      // -1 is black, 0 the colour itself, 1 white
Color Fade(Color color, float opacity);  // 0 to 1 of the opacity that it has

// What a shape is filled with: a colour, or any function of the place.
class Paint {
 public:
  Paint(Color color) : color_(color) {}
  template <std::invocable<float, float> Function>
  Paint(Function function) : function_(std::move(function)) {}
  Color operator()(float x, float y) const { return function_ ? function_(x, y) : color_; }

 private:
  Color color_ = 0;
  std::function<Color(float, float)> function_;
};

Paint Linear(Vec2 from, Color first, Vec2 to, Color last);
Paint Radial(Vec2 center, float radius, Color inner, Color outer);

// Clouds from 0 to 1 whose spots are about `cell` pixels wide. They repeat after `size` pixels, so that textures of
// that size join without a seam.
float Clouds(float x, float y, int size, int cell, int seed = 0);
Paint Mottled(Color a, Color b, int size, int cell, int seed = 0);

}  // namespace art
