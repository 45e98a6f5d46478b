#include "sample/figures/cursors.h"

#include <cmath>
#include <numbers>

#include "sample/formats/sprite_file.h"
#include "sample/paint/canvas.h"

namespace art {
namespace {

constexpr int kCursorSize = 36;
constexpr Color kCursorInk = 0xFF27304F, kIvory = 0xFFFFFBEF, kCream = 0xFFE3D9BE, kSteel = 0xFFC9D6E8,
                kCursorGold = 0xFFF2C14B, kCursorRed = 0xFFE0483E, kLeather = 0xFF8B5A34;

struct Cursor {
  std::vector<Canvas> frames;
  Vec2 hotSpot;  // the place in the picture that points
};

const Paint kPointerFill = Linear({6, 4}, kIvory, {24, 28}, kCream);

// With a dark edge and a soft shadow a shape is seen on any ground.
void Put(Canvas& canvas, const Shape& shape, const Paint& paint) {
  canvas.Fill(shape.Grown(1.2f), kCursorInk).Fill(shape, paint);
}

Canvas Shadowed(const Canvas& picture) {
  Canvas shadow(kCursorSize, kCursorSize);
  for (int y = 0; y < kCursorSize; ++y) {
    for (int x = 0; x < kCursorSize; ++x) shadow.Set(x, y, Fade(picture.Get(x - 1, y - 2) & 0xFF000000, 0.35f));
  }
  return shadow.Blur(1).Draw(picture, 0, 0);
}

template <class Draw>
Cursor MakeCursor(Vec2 hotSpot, int count, const Draw& draw) {
  Cursor cursor{{}, hotSpot};
  for (int i = 0; i < count; ++i) {
    Canvas canvas(kCursorSize, kCursorSize);
    draw(canvas, i);
    cursor.frames.push_back(Shadowed(canvas));
  }
  return cursor;
}

Cursor Arrow() {
  return MakeCursor({2, 2}, 1, [](Canvas& canvas, int) {
    Put(canvas, Polygon({{3, 3}, {3.5f, 22}, {8.2f, 18}, {11.6f, 25.6f}, {15, 24}, {11.7f, 16.6f}, {18, 16}}),
        kPointerFill);
  });
}

// A speech bubble into which three dots come.
Cursor Talk() {
  return MakeCursor({3, 3}, 4, [](Canvas& canvas, int frame) {
    const Shape bubble = Ellipse(19, 16, 13, 10) + Polygon({{3, 3}, {8, 15}, {15, 8}});
    Put(canvas, bubble, kPointerFill);
    for (int i = 0; i < frame; ++i) canvas.Fill(Circle(13 + 6.0f * static_cast<float>(i), 16, 1.9f), kCursorInk);
  });
}

Shape Finger(float x, float top, float bottom) { return Line({x, top}, {x, bottom}, 4.6f); }

// The finger goes down with the button.
Cursor Hand() {
  return MakeCursor({11, 3}, 3, [](Canvas& canvas, int frame) {
    const float down = static_cast<float>(frame) * 1.2f;
    const Shape fist = Block(8, 16, 16, 11, 4) + Line({5.5f, 16}, {10, 21}, 4.6f);
    Put(canvas, Finger(21.5f, 16, 20), kPointerFill);
    Put(canvas, Finger(16.8f, 14.5f, 20), kPointerFill);
    Put(canvas, fist, kPointerFill);
    Put(canvas, Finger(11.2f, 5 + down, 18), kPointerFill);
    canvas.Fill(fist, kPointerFill);
    Put(canvas, Block(9.5f, 27, 13, 3.5f, 1), Linear({9, 0}, 0xFF5F8FD8, {22, 0}, 0xFF38609F));
    if (frame == 2) {
      for (const Vec2 end : {Vec2{4, 3}, Vec2{11, -1}, Vec2{18, 3}}) {
        canvas.Fill(Line({11 + (end.x - 11) * 0.6f, 6 + (end.y - 6) * 0.6f}, end, 1.4f), kCursorGold);
      }
    }
  });
}

// Lies where the player walks to and under whom he fights, so it hides nothing; actors colour it, so it is white.
Cursor GroundMark() {
  return MakeCursor({18, 18}, 8, [](Canvas& canvas, int frame) {
    const float wave = std::sin(static_cast<float>(frame) / 8 * 2 * std::numbers::pi_v<float>);
    const Shape ring = Ellipse(18, 18, 14.5f + wave, 6.5f + wave / 2).Outline(1.8f) - Block(10, 0, 16, 18);
    canvas.Fill(ring.Grown(0.8f), Fade(kCursorInk, 0.5f)).Fill(ring, kWhite);
  });
}

Cursor Turn() {
  return MakeCursor({18, 18}, 8, [](Canvas& canvas, int frame) {
    const float turn = static_cast<float>(frame) * 22.5f;
    const Vec2 center{18, 18};
    Shape arrows = (Circle(18, 18, 10).Outline(3.6f) - Pie(18, 18, 20, -35, 10)) - Pie(18, 18, 20, 145, 190);
    const Shape head = Polygon({{22.5f, 18.5f}, {33.5f, 18.5f}, {28, 10.5f}});
    arrows = arrows + head + head.Turned(180, center);
    Put(canvas, arrows.Turned(turn, center), kPointerFill);
    Put(canvas, Circle(18, 18, 2), kCursorGold);
  });
}

// The blade's tip points; a glint runs over it.
Cursor Sword() {
  return MakeCursor({3, 3}, 2, [](Canvas& canvas, int frame) {
    const Paint steel = Linear({8, 12}, kWhite, {13, 7}, 0xFF8FA4C4);
    Put(canvas, Line({24, 24}, {30, 30}, 4), kLeather);
    Put(canvas, Circle(31.5f, 31.5f, 2.3f), kCursorGold);
    Put(canvas, Polygon({{3, 3}, {10, 5.5f}, {24, 19.5f}, {19.5f, 24}, {5.5f, 10}}), steel);
    Put(canvas, Line({16.5f, 27}, {27, 16.5f}, 3.6f), Linear({16, 27}, kCursorGold, {27, 16}, 0xFFB97F22));
    canvas.Fill(Line({7, 7}, {20, 20}, 1), Fade(0xFF5C7095, 0.7f));
    if (frame == 1) canvas.Fill(Star(14, 14, 11, 2, 4), kWhite);
  });
}

Cursor Forbidden() {
  return MakeCursor({18, 18}, 1, [](Canvas& canvas, int) {
    const Shape sign = Circle(18, 18, 11).Outline(4) + Line({10.5f, 10.5f}, {25.5f, 25.5f}, 4);
    Put(canvas, sign, Linear({8, 6}, 0xFFFF8174, {26, 30}, 0xFFB8261F));
  });
}

// An archway with a whirl of light in it.
Cursor Portal() {
  return MakeCursor({18, 18}, 4, [](Canvas& canvas, int frame) {
    const Shape gate = Block(8, 14, 20, 17, 1) + Circle(18, 14.5f, 10), inside = gate.Grown(-3.6f);
    Put(canvas, gate, Linear({8, 4}, 0xFFD9DEEA, {28, 30}, 0xFF8791A8));
    const float phase = static_cast<float>(frame) / 4;
    canvas.Fill(inside, [phase](float x, float y) {
      const float dx = x - 18, dy = y - 17.5f;
      const float angle = std::atan2(dy, dx) / (2 * std::numbers::pi_v<float>), reach = std::hypot(dx, dy) / 9;
      const float light = 0.5f + 0.5f * std::sin((angle * 2 + reach * 1.4f - phase) * 2 * std::numbers::pi_v<float>);
      return Mix(Mix(0xFF2A5BD0, 0xFF9DF0FF, light), kWhite, std::max(0.0f, 0.7f - reach));
    });
  });
}

Cursor Hourglass() {
  return MakeCursor({18, 18}, 6, [](Canvas& canvas, int frame) {
    const float passed = static_cast<float>(frame) / 5;
    const Shape top = Polygon({{10, 8}, {26, 8}, {18, 18.5f}}), bottom = Polygon({{18, 17.5f}, {26, 28}, {10, 28}});
    Put(canvas, top + bottom, 0xFFE9F3FF);
    canvas.Fill(top.Grown(-1) & Block(0, 9 + 7 * passed, kCursorSize, 12), kCursorGold);
    canvas.Fill(bottom.Grown(-1) & Block(0, 27 - 7 * passed, kCursorSize, 12), kCursorGold);
    if (frame < 5) canvas.Fill(Line({18, 17}, {18, 27}, 1), kCursorGold);
    for (const float y : {6.5f, 29.5f}) Put(canvas, Line({9.5f, y}, {26.5f, y}, 2.6f), kLeather);
  });
}

// An open hand that closes with the button.
Cursor PickUp() {
  return MakeCursor({17, 17}, 5, [](Canvas& canvas, int frame) {
    const float closed = static_cast<float>(frame) / 4;
    const float reach = 11 * (1 - closed) + 3.5f * closed;
    constexpr Vec2 kRoots[] = {{11.5f, 17}, {16, 15.5f}, {20.5f, 16}, {24.5f, 18}};
    for (int i = 0; i < 4; ++i) {
      const Vec2 root = kRoots[i];
      const float lean = (static_cast<float>(i) - 1.4f) * 0.16f * (1 - closed);
      Put(canvas, Line(root, {root.x + reach * lean, root.y - reach + std::abs(lean) * 8}, 4.4f), kPointerFill);
    }
    const Shape palm = Block(9.5f, 15, 17, 13, 5);
    Put(canvas, palm, kPointerFill);
    Put(canvas, Line({10.5f, 24}, {6 + 7 * closed, 17 + 3 * closed}, 4.6f), kPointerFill);
    canvas.Fill(palm.Grown(-0.6f) - Block(0, 0, 13, kCursorSize), kPointerFill);
  });
}

Cursor Aim(Color bright, Color dark) {
  return MakeCursor({18, 18}, 6, [=](Canvas& canvas, int frame) {
    const Vec2 center{18, 18};
    Shape ring = Circle(18, 18, 10).Outline(2.4f);
    for (int i = 0; i < 4; ++i) {
      ring = ring + Polygon({{15.8f, 3}, {20.2f, 3}, {18, 12}}).Turned(90.0f * static_cast<float>(i), center);
    }
    Put(canvas, ring.Turned(15.0f * static_cast<float>(frame), center), Linear({8, 4}, bright, {26, 32}, dark));
    Put(canvas, Circle(18, 18, 1.5f), bright);
  });
}

}  // namespace

void AddCursors(SampleFiles& files) {
  const Cursor cursors[] = {Arrow(),
                            Talk(),
                            Hand(),
                            GroundMark(),
                            Turn(),
                            Sword(),
                            Forbidden(),
                            Portal(),
                            Hourglass(),
                            PickUp(),
                            Aim(kSteel, 0xFF6F7F9B),
                            Aim(0xFFFFC46B, kCursorRed)};
  SpriteFile sprite;
  ActionFile file;
  for (const Cursor& cursor : cursors) {
    CActAction& action = file.actions.emplace_back();
    for (const Canvas& frame : cursor.frames) {
      CActLayer layer;
      layer.x = kCursorSize / 2 - static_cast<int>(cursor.hotSpot.x);
      layer.y = kCursorSize / 2 - static_cast<int>(cursor.hotSpot.y);
      layer.image = static_cast<int>(sprite.trueColor.size());
      layer.imageType = 1;
      sprite.trueColor.push_back(frame);
      CActMotion& motion = action.emplace_back();
      motion.layers.push_back(layer);
      motion.layerCount = 1;
      motion.event = -1;
    }
  }
  files.Add("sprite\\cursors.spr", WriteSprite(sprite));
  files.Add("sprite\\cursors.act", WriteActions(file, sprite));
}

}  // namespace art
