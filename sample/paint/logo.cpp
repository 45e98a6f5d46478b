#include "sample/paint/logo.h"

#include <cmath>

namespace art {
namespace {

constexpr Color kInk = 0xFF2A2140;

// Strokes in a box one high; each is as wide as the letter says.
struct Letter {
  float width;
  std::vector<std::vector<Vec2>> strokes;
  bool isRound = false;  // starts with a ring
};

const std::vector<Letter>& GetLetters() {
  static const std::vector<Letter> letters = {
      {1.0f, {{{0.58f, 0.62f}, {0.80f, 0.92f}, {1.04f, 1.12f}}}, true},                 // Q
      {0.72f, {{{0.04f, 0}, {0.04f, 0.62f}, {0.36f, 1}, {0.68f, 0.62f}, {0.68f, 0}}}},  // u
      {1.0f, {}, true},                                                                 // o
      {0.70f,
       {{{0.06f, 0}, {0.06f, 1}},
        {{0.06f, 0.04f}, {0.56f, 0.1f}, {0.56f, 0.44f}, {0.1f, 0.54f}},  // r
        {{0.24f, 0.54f}, {0.70f, 1}}}},
      {0.78f, {{{0.02f, 0}, {0.39f, 1}}, {{0.76f, 0}, {0.39f, 1}}}},                                    // v
      {0.80f, {{{0.40f, 0}, {0.02f, 1}}, {{0.40f, 0}, {0.78f, 1}}, {{0.18f, 0.66f}, {0.62f, 0.66f}}}},  // a
      {0.76f, {{{0.05f, 1}, {0.05f, 0}}, {{0.05f, 0}, {0.71f, 1}}, {{0.71f, 1}, {0.71f, 0}}}},          // n
      {0.58f,
       {{{0.05f, 0}, {0.05f, 1}},
        {{0.05f, 0.02f}, {0.56f, 0.02f}},
        {{0.05f, 0.5f}, {0.44f, 0.5f}},  // e
        {{0.05f, 0.98f}, {0.58f, 0.98f}}}},
  };
  return letters;
}

Shape MakeShape(const Letter& letter, float x, float y, float height) {
  const float thick = height * 0.15f;
  std::vector<Shape> parts;
  if (letter.isRound) parts.push_back(Circle(x + height * 0.5f, y + height * 0.5f, height * 0.5f).Outline(thick));
  for (const std::vector<Vec2>& stroke : letter.strokes) {
    std::vector<Vec2> points;
    for (const Vec2& point : stroke) points.push_back({x + point.x * height, y + point.y * height});
    parts.push_back(points.size() > 2 ? Curve(points, thick, thick * 0.8f) : Line(points[0], points[1], thick));
  }
  Shape shape = parts[0];
  for (std::size_t i = 1; i < parts.size(); ++i) shape = shape + parts[i];
  return shape;
}

}  // namespace

Canvas DrawLogo(float letterHeight) {
  const float gap = letterHeight * 0.26f;
  const int margin = 2 + static_cast<int>(letterHeight * 0.14f);  // for the thickness of the strokes and their edge
  const float top = static_cast<float>(margin);
  float width = -gap;
  for (const Letter& letter : GetLetters()) width += letter.width * letterHeight + gap;
  Canvas canvas(static_cast<int>(width) + 2 * margin, static_cast<int>(letterHeight * 1.15f) + 2 * margin);
  const Paint gold = Linear({0, top}, 0xFFFFF6C8, {0, top + letterHeight}, 0xFFE39A2E);
  float x = top;
  for (const Letter& letter : GetLetters()) {
    const Shape shape = MakeShape(letter, x, top, letterHeight);
    canvas.Fill(shape.Grown(std::max(1.0f, letterHeight * 0.06f)), kInk).Fill(shape, gold);
    x += letter.width * letterHeight + gap;
  }
  return canvas;
}

}  // namespace art
