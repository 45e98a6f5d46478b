#pragma once

#include <string_view>
#include <vector>

#include "base/rect.h"
#include "sample/paint/paint.h"
#include "sample/paint/shape.h"

namespace art {

// A picture to draw on, see-through at first. Edges are smooth; what is drawn covers what lies there. Calls can be
// strung together:
//
//   Canvas button(42, 20);
//   button.Fill(Block(0, 0, 42, 20, 4), Linear({0, 0}, 0xFFF8FAFF, {0, 20}, 0xFFA9B9D8))
//         .Stroke(Block(0.5, 0.5, 41, 19, 4), 0xFF5A6B94)
//         .TextCentered(0, 42, 4, "OK", kBlack);
class Canvas {
 public:
  Canvas(int width, int height, const Paint& paint = kClear);

  Canvas& Fill(const Paint& paint);
  // A softness above 1 blurs the edge over that many pixels: glows and shadows.
  Canvas& Fill(const Shape& shape, const Paint& paint, float softness = 1);
  Canvas& Stroke(const Shape& shape, const Paint& paint, float width = 1) { return Fill(shape.Outline(width), paint); }
  // A body lit from the top left, as if its edge were rounded over `depth` pixels.
  Canvas& Relief(const Shape& shape, const Paint& paint, float depth, float contrast = 0.6f);

  // Letters as the game draws them, from the text's top left corner. Texts are in code page 949, as literals are.
  Canvas& Text(int x, int y, std::string_view text, Color color, int size = 12, bool isBold = false);
  // In the middle between two columns.
  Canvas& TextCentered(int left, int right, int y, std::string_view text, Color color, int size = 12,
                       bool isBold = false);

  Canvas& Draw(const Canvas& picture, int x, int y, float opacity = 1);
  // The picture's middle comes to the given place.
  Canvas& DrawTurned(const Canvas& picture, Vec2 center, float degrees, float scale = 1);
  Canvas& Blur(int radius);

  Canvas Part(const Rect& rect) const;
  Canvas Mirrored() const;
  Canvas Resized(int width, int height) const;
  Canvas Dithered() const;  // for textures, which keep five bits of a colour: without it a sky has stripes
  Canvas Keyed() const;     // as pictures without opacity need it: see-through becomes magenta, the rest solid

  int Width() const { return width_; }
  int Height() const { return height_; }
  Color Get(int x, int y) const;  // clear outside
  void Set(int x, int y, Color color);
  const std::vector<Color>& Pixels() const { return pixels_; }

 private:
  void Cover(int x, int y, Color color, float coverage);
  Color Sample(float x, float y) const;

  int width_, height_;
  std::vector<Color> pixels_;  // top row first
};

}  // namespace art
