#include "sample/effects/motifs.h"

#include <algorithm>
#include <cmath>
#include <ranges>

#include "sample/ui/icons.h"

namespace art::motif {
namespace {

constexpr int kSide = 64;
constexpr float kMiddle = kSide / 2, kTurn = 6.2832f;

// A pixel at a moment; x and y run from -1 to 1.
struct Spot {
  float x, y, moment;

  float Radius() const { return std::sqrt(x * x + y * y); }
  float Angle() const { return std::atan2(y, x); }
  // Clouds that rise once through the picture in a loop.
  float Noise(int cell) const { return Clouds((x + 1) * kMiddle, (y + 1 + 2 * moment) * kMiddle, kSide, cell); }
  float Stripes(int cell) const { return Clouds((x + 1) * kMiddle, moment * kSide, kSide, cell); }
};

// 1 at no distance, and softly down to 0 at `reach`.
float Near(float distance, float reach) {
  const float t = std::max(0.0f, 1 - std::abs(distance) / reach);
  return t * t * (3 - 2 * t);
}

Motif Field(Color color, float whiteness, float (*strength)(const Spot&)) {
  return [=](float moment) {
    Canvas canvas(kSide, kSide);
    for (int y = 0; y < kSide; ++y) {
      for (int x = 0; x < kSide; ++x) {
        const float s = std::clamp(strength({(x + 0.5f) / kMiddle - 1, (y + 0.5f) / kMiddle - 1, moment}), 0.0f, 1.0f);
        canvas.Set(x, y, Fade(Shade(color, whiteness * s * s * s), s));
      }
    }
    return canvas;
  };
}

Motif Light(Color color, float (*strength)(const Spot&)) { return Field(color, color == kDark ? 0 : 0.75f, strength); }

Motif Drawn(std::function<void(Canvas&, float moment)> draw) {
  return [=](float moment) {
    Canvas canvas(kSide, kSide);
    draw(canvas, moment);
    return canvas;
  };
}

Canvas& Shine(Canvas& canvas, const Shape& shape, Color color) {
  return canvas.Fill(shape.Grown(1.5f), Fade(color, 0.7f), 4).Fill(shape, Shade(color, 0.6f));
}

}  // namespace

Motif Glow(Color color) {
  return Light(color,
               [](const Spot& s) { return Near(s.Radius(), 0.95f) * (1.1f + 0.1f * std::sin(s.moment * kTurn)); });
}

Motif Core(Color color) {
  return Light(color, [](const Spot& s) { return Near(s.x * s.x + s.y * s.y, 1); });
}

Motif Spark(Color color) {
  return Light(color, [](const Spot& s) {
    const float reach = 0.85f + 0.12f * std::cos(s.moment * kTurn);
    return Near(s.Radius(), 0.55f) + Near(s.x, 0.13f) * Near(s.y, reach) + Near(s.y, 0.13f) * Near(s.x, reach);
  });
}

Motif Burst(Color color) {
  return Light(color, [](const Spot& s) {
    const float angle = s.Angle(), turn = s.moment * kTurn;
    return 1.3f * Near(s.Radius(), 0.76f + 0.13f * std::sin(11 * angle + turn) + 0.09f * std::sin(7 * angle - turn));
  });
}

Motif Halo(Color color) {
  return Light(color, [](const Spot& s) {
    return Near(s.Radius() - 0.8f, s.Radius() < 0.8f ? 0.3f : 0.15f) *
           (0.9f + 0.1f * std::sin(3 * s.Angle() + s.moment * kTurn));
  });
}

Motif Swirl(Color color) {
  return Light(color, [](const Spot& s) {
    return Near(s.Radius() - 0.5f, 0.48f) *
           (0.55f + 0.5f * std::sin(3 * s.Angle() + 9 * s.Radius() + s.moment * kTurn));
  });
}

Motif Crescent(Color color) {
  return Light(color, [](const Spot& s) {
    const float along = Near(s.Angle() + kTurn / 4 + 0.4f * std::sin(s.moment * kTurn), 1.9f);
    return 1.2f * along * Near(s.Radius() - 0.72f, 0.04f + 0.22f * along);
  });
}

Motif Ray(Color color) {
  return Light(color, [](const Spot& s) { return 1.2f * Near(s.x, 0.95f) * Near(s.y * s.y, 1); });
}

Motif Dart(Color color) {
  return Light(color, [](const Spot& s) {
    const float body = Near(s.x - 0.55f, s.x > 0.55f ? 0.42f : 1.55f);
    return body * Near(s.y, 0.15f + 0.7f * body) * (1 + 0.7f * s.Noise(16));
  });
}

Motif Flame(Color color) {
  return Light(color, [](const Spot& s) {
    const float body = Near(s.y - 0.5f, s.y > 0.5f ? 0.48f : 1.5f), noise = s.Noise(16);
    return body * Near(s.x + (noise - 0.5f) * (1 - s.y) * 0.4f, 0.15f + 0.55f * body) * (0.8f + noise);
  });
}

Motif Lightning(Color color) {
  return Light(color, [](const Spot& s) {
    const float turn = s.moment * kTurn;
    const float away =
        s.x - 0.2f * std::asin(std::sin(s.y * 6 + turn)) - 0.1f * std::asin(std::sin(s.y * 17 - 2 * turn));
    return (Near(away, 0.14f) + 0.45f * Near(away, 0.5f)) * Near(std::pow(s.y, 8.0f), 1);
  });
}

Motif Plasma(Color color) {
  return Light(color, [](const Spot& s) {
    return Near(s.Radius(), 0.5f) + 1.6f * Near(s.Noise(16) - 0.5f, 0.07f) * Near(s.Radius(), 0.98f);
  });
}

Motif Wisp(Color color) {
  return Light(color, [](const Spot& s) {
    return Near(std::pow(s.x, 6.0f), 1) * Near(s.y, 1) * (0.3f + Near(s.Noise(16) - 0.5f, 0.12f));
  });
}

Motif Curtain(Color color) {
  return Field(color, color == kDark ? 0 : 0.45f, [](const Spot& s) {
    return Near(1 - s.y, 1.1f + 0.9f * s.Stripes(4)) * Near(std::max(s.y - 0.85f, 0.0f), 0.2f);
  });
}

Motif Veil(Color color, bool hangs) {
  if (hangs) return Field(color, 0, [](const Spot& s) { return (1 - s.y) / 2; });
  return Field(color, 0, [](const Spot& s) { return (1 + s.y) / 2; });
}

Motif Band(Color color) {
  return Light(color, [](const Spot& s) { return Near(s.y, 1); });
}

Motif Torrent(Color color) {
  return Light(color, [](const Spot& s) { return 0.1f + 0.7f * s.Stripes(4) + 0.4f * s.Noise(16); });
}

Motif Rock(Color color) {
  return [=](float) { return Canvas(kSide, kSide, Mottled(Shade(color, -0.35f), Shade(color, 0.45f), kSide, 16)); };
}

Motif Facet(Color color) {
  return [=](float moment) {
    return Rock(color)(moment).Fill(Linear({16, 0}, Fade(kWhite, 0.3f), {48, 0}, Fade(Shade(color, -0.8f), 0.6f)));
  };
}

Motif Embers(Color color) {
  return Light(color, [](const Spot& s) { return 0.1f + 1.2f * s.Noise(8); });
}

Motif Plain(Color color) {
  return [=](float) { return Canvas(8, 8, color); };
}

Motif Gloom(Color color) {
  return Field(color, 0,
               [](const Spot& s) { return 1 - Near(std::max(std::hypot(s.x + 1, s.y - 1) - 0.5f, 0.0f), 0.9f); });
}

// Of one colour: sprites have 16 shades of each, so a slight change would end in a hard edge.
Motif Smoke(Color color) {
  return Field(color, 0, [](const Spot& s) { return Near(s.Radius(), 0.98f) * (0.3f + 1.3f * s.Noise(16)); });
}

Motif Bubble(Color color) {
  return Light(color, [](const Spot& s) {
    const float wobble = 1 + 0.06f * std::sin(s.moment * kTurn), radius = std::hypot(s.x * wobble, s.y / wobble);
    const float skin = radius < 0.8f ? 0.2f + 0.65f * Near(radius - 0.8f, 0.3f) : 0.85f * Near(radius - 0.8f, 0.08f);
    return skin + Near(std::hypot(s.x + 0.3f, s.y + 0.35f), 0.25f);
  });
}

Motif Orb(Color color) {
  return Drawn([=](Canvas& canvas, float moment) {
    canvas.Fill(Circle(32, 32, 25 + std::sin(moment * kTurn)), Fade(color, 0.6f), 10)
        .Fill(Circle(32, 32, 20), Radial({26, 25}, 26, Shade(color, 0.85f), Shade(color, -0.25f)));
  });
}

Motif Shard(Color color) {
  return Drawn([=](Canvas& canvas, float) {
    canvas.Relief(Polygon({{30, 4}, {50, 22}, {46, 48}, {28, 60}, {13, 38}, {17, 17}}), color, 12);
  });
}

Motif Petal(Color color) {
  return Drawn([=](Canvas& canvas, float moment) {
    const Shape petal = (Circle(20, 32, 26) & Circle(44, 32, 26)).Turned(30 + moment * 180, {32, 32});
    canvas.Fill(petal, Linear({16, 12}, Shade(color, 0.5f), {48, 52}, color));
  });
}

Motif Seal(Color color, int tips) {
  return Drawn([=](Canvas& canvas, float moment) {
    const Shape star = Star(32, 32, 23, 12, tips).Turned(moment * 360 / tips, {32, 32});
    Shine(canvas, Circle(32, 32, 28).Outline(1.6f) + Circle(32, 32, 24).Outline(0.8f) + star.Outline(1.2f), color);
  });
}

Motif Frame(Color color) {
  return Drawn([=](Canvas& canvas, float) {
    const Shape square = Block(5, 5, 54, 54, 5);
    Shine(canvas.Fill(square, Fade(color, 0.3f)), square.Outline(2), color);
  });
}

Motif Web(Color color) {
  return Drawn([=](Canvas& canvas, float) {
    for (int i = 0; i < 4; ++i) {
      const float radius = 7.0f * (i + 1);
      canvas.Fill(Line({32, 2}, {32, 62}, 1.2f).Turned(45.0f * i, {32, 32}), color)
          .Stroke(Star(32, 32, radius, radius * 0.85f, 8), color);
    }
  });
}

Motif Tune(Color color) {
  return Drawn([=](Canvas& canvas, float moment) {
    const Shape note =
        Ellipse(24, 47, 10, 7) + Line({32, 46}, {32, 10}, 3) + Curve({{32, 10}, {44, 20}, {45, 32}}, 5, 2);
    Shine(canvas, note.Turned(12 * std::sin(moment * kTurn), {32, 32}), color);
  });
}

Motif Footprint(Color color, bool isLeft) {
  return Drawn([=](Canvas& canvas, float) {
    const Shape foot = Ellipse(34, 22, 10, 16) + Ellipse(31, 50, 7, 8);
    canvas.Fill(isLeft ? foot.Mirrored(32) : foot, color, 2);
  });
}

Motif Ghost(Color color) {
  return Drawn([=](Canvas& canvas, float moment) {
    const Shape tail = Curve({{32, 28}, {31, 44}, {32 + 12 * std::sin(moment * kTurn + 1), 58}}, 28, 3);
    canvas.Fill(Circle(32, 22, 16) + tail, Fade(color, 0.85f), 3)
        .Fill(Ellipse(26, 21, 2, 4) + Ellipse(38, 21, 2, 4), kDark);
  });
}

Motif Bat(Color color) {
  return Drawn([=](Canvas& canvas, float moment) {
    const float tip = 28 - 16 * std::cos(moment * kTurn);
    const Shape half = Polygon({{32, 26}, {28, 20}, {26, 28}, {14, tip - 4}, {2, tip + 4}, {14, tip + 8}, {32, 42}});
    canvas.Fill((half + half.Mirrored(32)).Grown(1), color);
  });
}

Motif Angel(Color robe) {
  return Drawn([=](Canvas& canvas, float) {
    const Shape arm = Line({28, 27}, {17, 35}, 5, 3);
    const Shape gown = Polygon({{28, 25}, {36, 25}, {43, 59}, {21, 59}}).Grown(1) + arm + arm.Mirrored(32);
    canvas.Fill(gown, Linear({32, 30}, robe, {32, 62}, Fade(robe, 0.2f)))
        .Fill(Circle(32, 16, 8), kGold)
        .Fill(Circle(32, 18.5f, 6), 0xFFFFDCC0)
        .Fill(Circle(29.5f, 18, 1) + Circle(34.5f, 18, 1), kDark)
        .Stroke(Ellipse(32, 4.5f, 8, 2.5f), kGold, 1.5f);
  });
}

Motif Wings(Color color) {
  return Drawn([=](Canvas& canvas, float moment) {
    for (int i = 0; i < 5; ++i) {
      const float length = 13 - 1.5f * i, degrees = 40 - 19.0f * i + 6 * std::sin(moment * kTurn);
      const Shape feather = Ellipse(27 - length, 32, length, 2.6f).Turned(degrees, {29, 32});
      canvas.Fill(feather + feather.Mirrored(32), Fade(color, 0.5f - 0.05f * i));
    }
  });
}

// They are shown on an upright oblong.
Motif Cards(std::vector<std::string_view> icons) {
  return [=](float moment) {
    return Canvas(48, 84)
        .Fill(Block(1, 1, 46, 82, 5), Linear({0, 0}, Shade(kViolet, -0.3f), {0, 84}, kDark))
        .Stroke(Block(4, 4, 40, 76, 3), kGold, 1.5f)
        .Fill(Star(24, 14, 5, 2, 4) + Star(24, 70, 5, 2, 4), kGold)
        .Draw(DrawIcon(*FindIcon(icons[std::lround(moment * icons.size())]), 36), 6, 24)
        .Resized(kSide, kSide);
  };
}

Motif Thing(std::string_view icon) {
  return [=](float moment) {
    return Canvas(kSide, kSide)
        .Draw(DrawIcon(*FindIcon(icon), kSide - 8), 4, 4 + std::lround(2 * std::sin(moment * kTurn)));
  };
}

Motif Word(std::string text, Color color) {
  return [=](float) {
    constexpr int kSize = 26;
    const int width = std::max(32, 20 * static_cast<int>(text.size()));
    Canvas line(width, 32);
    for (int i = 0; i < 9; ++i) line.TextCentered(i % 3 - 1, width + i % 3 - 1, 1 + i / 3, text, kDark, kSize, true);
    return line.TextCentered(0, width, 2, text, color, kSize, true).Resized(text.size() > 3 ? 2 * kSide : kSide, kSide);
  };
}

Motif Count(Color color, int last) {
  return [=](float moment) { return Word(std::to_string(std::lround(moment * last) + 1), color)(0).Mirrored(); };
}

// Strokes of a brush: a stem, and those of the others that the rune's bits choose.
Motif Rune(Color color) {
  return Drawn([=](Canvas& canvas, float moment) {
    const Shape strokes[] = {Line({18, 20}, {46, 18}, 4, 2),
                             Line({16, 33}, {48, 31}, 2, 4),
                             Curve({{31, 26}, {26, 40}, {16, 50}}, 4, 1),
                             Curve({{33, 28}, {39, 42}, {49, 49}}, 1, 5),
                             Curve({{20, 14}, {21, 26}, {32, 27}}, 4, 1),
                             Curve({{44, 22}, {45, 42}, {36, 46}}, 4, 1)};
    constexpr int kChoices[] = {0b001101, 0b110000, 0b000110, 0b101001, 0b011010, 0b100101};
    const int chosen = kChoices[std::lround(moment * 6) % 6];
    canvas.Fill(Line({32, 11}, {32, 53}, 5, 2), color);
    for (int i = 0; i < 6; ++i) {
      if (chosen >> i & 1) canvas.Fill(strokes[i], color);
    }
  });
}

Motif Vortex(Color color) {
  return Light(color, [](const Spot& s) {
    const float turn = s.moment * kTurn, across = (s.x - 0.1f * std::sin(4 * s.y + turn)) / (0.5f - 0.36f * s.y);
    const float coil = std::sin(17 * s.y - 3 * std::sqrt(std::max(0.0f, 1 - across * across)) + 2 * across + turn);
    return Near(across * across, 1) * Near(std::pow(s.y, 6.0f), 1) * (0.5f + 0.35f * coil);
  });
}

Motif Cascade(Color color) {
  return Light(color, [](const Spot& s) {
    const Spot falling{s.x, -s.y, s.moment};
    return Near(std::pow(s.x, 8.0f), 1) * (0.55f * Spot{s.x, 0, 0}.Stripes(4) + 0.7f * falling.Noise(8));
  });
}

Motif Icicle(Color color) {
  return Drawn([=](Canvas& canvas, float) {
    canvas.Relief(Polygon({{32, 2}, {39, 12}, {32, 62}, {25, 12}}), color, 6);
  });
}

Motif Snowflake(Color color) {
  return Light(color, [](const Spot& s) {
    const float radius = s.Radius(), aside = radius * std::abs(std::remainder(s.Angle(), kTurn / 6));
    const float barbs = Near(std::remainder(radius - aside, 0.22f), 0.04f) * Near(aside, 0.25f);
    return (Near(aside, 0.06f) + barbs + 0.15f) * Near(std::pow(radius, 4.0f), 0.85f);
  });
}

Motif Tree(Color color) {
  return Drawn([=](Canvas& canvas, float) {
    const Shape wood = Line({32, 61}, {32, 26}, 6, 3) + Line({32, 44}, {20, 30}, 3, 1) + Line({32, 40}, {44, 28}, 3, 1);
    const Shape crown = Circle(32, 15, 12) + Circle(18, 25, 10) + Circle(46, 24, 10) + Circle(32, 25, 9);
    canvas.Fill(wood, kEarth).Fill(crown, Mottled(Shade(color, -0.7f), Shade(color, 0.3f), kSide, 4), 2);
  });
}

Motif Bead(Color color) {
  return Drawn([=](Canvas& canvas, float) {
    canvas.Fill(Circle(32, 32, 12), Radial({32, 32}, 13, Shade(color, 0.6f), Shade(color, -0.45f)));
  });
}

Motif Turned(const Motif& motif, float degrees) {
  return Drawn([=](Canvas& canvas, float moment) { canvas.DrawTurned(motif(moment), {kMiddle, kMiddle}, degrees); });
}

Motif Shrunk(const Motif& motif, float scale) {
  return Drawn([=](Canvas& canvas, float moment) { canvas.DrawTurned(motif(moment), {kMiddle, kMiddle}, 0, scale); });
}

std::vector<std::string> SplitNames(std::string_view names) {
  std::vector<std::string> each;
  for (const auto name : std::views::split(names, '|')) each.emplace_back(name.begin(), name.end());
  return each;
}

}  // namespace art::motif
