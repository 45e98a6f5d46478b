#include "sample/ui/icons.h"

#include <algorithm>
#include <map>

namespace art {
namespace {

constexpr Color kInk = 0xFF3B2A22, kWood = 0xFFB0763F, kSteel = 0xFFD3DCE8, kGold = 0xFFF3BE45, kLeather = 0xFF9A6236,
                kCream = 0xFFFFF6DE, kGreen = 0xFF6FB04E;

// With a dark edge things are seen on any ground.
Canvas& Put(Canvas& canvas, const Shape& shape, const Paint& paint, float depth = 10) {
  return canvas.Fill(shape.Grown(3.2f), kInk).Relief(shape, paint, depth);
}

// ---- Things to drink and eat ----

template <Color kContent>
void Bottle(Canvas& canvas) {
  const Shape body = Melt(Circle(48, 60, 25), Block(40, 22, 16, 30, 4), 8);
  Put(canvas, body, 0xFFE9F3F8);
  canvas.Fill(Circle(48, 60, 21) & Block(20, 50, 60, 40), Linear({0, 48}, Shade(kContent, 0.25f), {0, 82}, kContent));
  Put(canvas, Block(38, 12, 20, 13, 4), kWood, 5);
  canvas.Fill(Ellipse(39, 56, 4, 9).Turned(20, {39, 56}), 0xB0FFFFFF);
}

void HoneyPot(Canvas& canvas) {
  Put(canvas, Melt(Ellipse(48, 58, 30, 27), Block(24, 26, 48, 14, 6), 6), 0xFFD98B45);
  canvas.Fill(Blob({{24, 30}, {72, 30}, {70, 46}, {62, 44}, {58, 60}, {52, 46}, {40, 46}, {34, 52}, {28, 44}}), kGold);
  Put(canvas, Block(20, 20, 56, 11, 5), 0xFFF0C98A, 5);
}

void Apple(Canvas& canvas) {
  Put(canvas, Melt(Circle(37, 56, 24), Circle(59, 56, 24), 10), 0xFFE2483A);
  canvas.Fill(Ellipse(32, 46, 6, 9).Turned(30, {32, 46}), 0x90FFFFFF)
      .Fill(Curve({{48, 36}, {50, 26}, {56, 16}}, 6), kInk);
  Put(canvas, Blob({{55, 28}, {66, 14}, {82, 16}, {72, 30}}), kGreen, 6);
}

void Herb(Canvas& canvas) {
  canvas.Fill(Curve({{48, 88}, {50, 60}, {46, 30}}, 8), kInk).Fill(Curve({{48, 86}, {50, 60}, {46, 32}}, 4), kGreen);
  for (float side : {-1.0f, 1.0f}) {
    for (float y : {30.0f, 54.0f}) {
      Put(canvas, Blob({{48, y + 18}, {48 + side * 14, y - 4}, {48 + side * 34, y - 8}, {48 + side * 24, y + 14}}),
          kGreen, 8);
    }
  }
  Put(canvas, Blob({{47, 36}, {36, 20}, {46, 6}, {58, 20}}), 0xFF8CCB62, 8);
}

void Bread(Canvas& canvas) {
  Put(canvas, Blob({{10, 62}, {22, 34}, {56, 24}, {84, 38}, {84, 64}, {46, 74}}), 0xFFD09A52, 14);
  for (float x : {30.0f, 47.0f, 64.0f}) canvas.Fill(Curve({{x - 4, 38}, {x + 2, 45}, {x + 4, 55}}, 5), kCream);
}

void Cake(Canvas& canvas) {
  Put(canvas, Ellipse(48, 70, 40, 13), kCream, 5);
  Put(canvas, Ellipse(48, 56, 29, 26) & Block(0, 0, 96, 72), kGreen, 14);
  Put(canvas, Circle(48, 29, 7), 0xFFD8584A, 5);
}

// ---- Finds ----

void AcornCap(Canvas& canvas) {
  Put(canvas, Curve({{48, 36}, {50, 24}, {58, 16}}, 7), kLeather, 4);
  const Shape cap = (Ellipse(48, 66, 36, 34) & Block(0, 0, 96, 70)).Grown(2);
  Put(canvas, cap, kWood, 12);
  for (float x = 4; x < 96; x += 15) {
    canvas.Fill((Line({x - 14, 30}, {x + 14, 74}, 2.4f) + Line({x + 14, 30}, {x - 14, 74}, 2.4f)) & cap, 0xFF6E4424);
  }
}

void Blossom(Canvas& canvas) {
  Put(canvas, Ellipse(48, 72, 40, 13), kGreen, 6);
  for (float turn : {-68.0f, 68.0f, -34.0f, 34.0f, 0.0f}) {
    Put(canvas, Blob({{48, 70}, {37, 44}, {48, 20}, {59, 44}}).Turned(turn, {48, 66}), 0xFFF2A8C8, 8);
  }
}

void Egg(Canvas& canvas) {
  const Shape egg = Blob({{48, 10}, {72, 40}, {74, 68}, {48, 86}, {22, 68}, {24, 40}});
  Put(canvas, egg, kCream, 16);
  canvas.Fill((Circle(38, 38, 8) + Circle(62, 56, 10) + Circle(36, 70, 6)) & egg, kGreen);
}

void Mallet(Canvas& canvas) {
  Put(canvas, Line({18, 82}, {62, 34}, 9), kLeather, 5);
  Put(canvas, Block(36, 20, 50, 28, 7).Turned(43, {61, 34}), kWood);
}

void Wreath(Canvas& canvas) {
  Put(canvas, Circle(48, 48, 29).Outline(11), kGreen, 6);
  for (int i = 0; i < 6; ++i) {
    const float turn = 60 * static_cast<float>(i);
    Put(canvas, Circle(48, 19, 8).Turned(turn, {48, 48}), i % 2 ? kCream : 0xFFF08AA8, 5);
    canvas.Fill(Circle(48, 19, 3).Turned(turn, {48, 48}), kGold);
  }
}

void Feather(Canvas& canvas) {
  Put(canvas, Blob({{24, 74}, {28, 44}, {52, 16}, {80, 10}, {76, 38}, {54, 64}}),
      Linear({24, 74}, 0xFF5FA7E0, {80, 10}, 0xFFE6F5FF));
  canvas.Fill(Curve({{14, 86}, {40, 56}, {74, 16}}, 4), kCream);
  for (float t : {0.0f, 14.0f, 28.0f}) canvas.Fill(Line({42 + t, 64 - t}, {50 + t, 62 - t}, 2.5f), 0x80406080);
}

void PineCone(Canvas& canvas) {
  const Shape cone = Blob({{48, 10}, {72, 34}, {74, 62}, {48, 88}, {22, 62}, {24, 34}});
  Put(canvas, cone, 0xFF9A6A3C);
  for (int row = 0; row < 5; ++row) {
    for (int i = 0; i < 4; ++i) {
      const float x = 21 + 18 * static_cast<float>(i) + (row % 2 ? 9.0f : 0.0f), y = 24 + 13 * static_cast<float>(row);
      canvas.Fill(Circle(x, y, 9).Outline(3) & Block(0, y, 96, 12) & cone, 0xFF5E3B1E);
    }
  }
}

void Ingot(Canvas& canvas) {
  Put(canvas, Polygon({{12, 70}, {24, 40}, {72, 40}, {84, 70}}), 0xFF9FB0C4);
  Put(canvas, Polygon({{24, 40}, {32, 28}, {64, 28}, {72, 40}}), kSteel, 4);
}

void Stone(Canvas& canvas) {
  Put(canvas, Blob({{16, 62}, {28, 32}, {58, 24}, {82, 48}, {74, 76}, {36, 80}}), 0xFFA9A59C, 16);
}

void Box(Canvas& canvas) {
  Put(canvas, Block(16, 40, 64, 42, 5), kWood);
  Put(canvas, Block(12, 24, 72, 20, 6), 0xFFC98F50, 6);
  Put(canvas, Block(41, 36, 14, 18, 4), kGold, 4);
}

void Coin(Canvas& canvas) {
  Put(canvas, Circle(48, 48, 33), kGold, 12);
  canvas.Fill(Circle(48, 48, 24).Outline(4), 0xFFB97A1C).Fill(Star(48, 48, 16, 7, 5), 0xFFFFF0B0);
}

void Card(Canvas& canvas) {
  Put(canvas, Block(22, 10, 52, 76, 6).Turned(8, {48, 48}), kCream, 3);
  canvas.Fill(Block(28, 18, 40, 44, 3).Turned(8, {48, 48}), Linear({0, 20}, 0xFF7DB7E8, {0, 64}, 0xFFCDE8B2));
  canvas.Fill(Circle(49, 42, 12), 0xFFB98A5C).Fill(Circle(44, 40, 4), kWhite).Fill(Circle(55, 41, 4), kWhite);
  canvas.Fill(Circle(45, 40, 2), kInk)
      .Fill(Circle(54, 41, 2), kInk)
      .Fill(Block(30, 70, 30, 4).Turned(8, {48, 48}), 0xFFB08C5C);
}

void Book(Canvas& canvas) {
  Put(canvas, Block(18, 14, 60, 70, 6), 0xFF9A3E3A, 5);
  canvas.Fill(Block(24, 74, 52, 7, 2), kCream).Fill(Block(26, 14, 5, 60), 0xFF74292A);
  canvas.Fill(Block(38, 26, 32, 20, 3), kGold)
      .Fill(Block(42, 31, 24, 3), 0xFF9A3E3A)
      .Fill(Block(42, 38, 24, 3), 0xFF9A3E3A);
}

void Scroll(Canvas& canvas) {
  Put(canvas, Block(22, 20, 52, 58, 3), kCream, 4);
  for (float y : {14.0f, 72.0f}) Put(canvas, Block(14, y, 68, 12, 6), 0xFFE8C88C, 5);
  for (float y : {36.0f, 47.0f, 58.0f}) canvas.Fill(Block(31, y, y > 50 ? 22.0f : 34.0f, 4, 2), 0xFFB08C5C);
}

// ---- To wear and to wield ----

template <Color kBlade>
void Sword(Canvas& canvas) {
  Put(canvas, Polygon({{84, 10}, {80, 28}, {40, 68}, {28, 56}, {68, 14}}), kBlade, 8);
  canvas.Fill(Line({36, 60}, {76, 20}, 3), 0x80FFFFFF);
  Put(canvas, Line({22, 50}, {46, 74}, 9), kGold, 5);
  Put(canvas, Line({28, 68}, {16, 80}, 9), kLeather, 5);
}

void Knife(Canvas& canvas) {
  Put(canvas, Blob({{44, 58}, {38, 50}, {62, 22}, {80, 14}, {74, 36}}), kSteel, 7);
  Put(canvas, Line({40, 56}, {20, 76}, 12), 0xFFC4513C, 6);
}

void Staff(Canvas& canvas) {
  Put(canvas, Curve({{18, 84}, {44, 54}, {64, 32}}, 9), kWood, 5);
  Put(canvas, Circle(70, 26, 15).Outline(8), kWood, 4);
  Put(canvas, Circle(70, 26, 8), 0xFF62C6D8, 5);
}

void Bow(Canvas& canvas) {
  canvas.Fill(Line({22, 16}, {80, 74}, 3), kCream);
  Put(canvas, Curve({{20, 14}, {58, 18}, {78, 38}, {82, 76}}, 8), kWood, 5);
  Put(canvas, Line({62, 22}, {74, 34}, 11), kLeather, 4);
}

void Arrow(Canvas& canvas) {
  canvas.Fill(Line({18, 78}, {72, 24}, 9), kInk).Fill(Line({18, 78}, {72, 24}, 5), 0xFFD9A868);
  Put(canvas, Polygon({{86, 10}, {78, 38}, {58, 18}}), kSteel, 5);
  Put(canvas, Polygon({{26, 70}, {30, 84}, {16, 92}, {12, 80}, {4, 66}, {14, 60}}), 0xFFE0705E, 4);
}

void Spear(Canvas& canvas) {
  Put(canvas, Line({12, 84}, {66, 30}, 6), kWood, 4);
  Put(canvas, Polygon({{88, 8}, {78, 36}, {66, 40}, {56, 30}, {60, 18}}), kSteel, 6);
}

void Axe(Canvas& canvas) {
  Put(canvas, Line({18, 86}, {70, 14}, 8), kWood, 5);
  Put(canvas, Blob({{54, 20}, {66, 30}, {88, 26}, {86, 50}, {68, 68}, {56, 48}, {44, 36}}), kSteel, 8);
}

void Shield(Canvas& canvas) {
  const Shape body = Blob({{48, 8}, {80, 18}, {78, 56}, {48, 90}, {18, 56}, {16, 18}});
  Put(canvas, body, kWood);
  canvas.Fill(body.Outline(8) & body, kSteel).Fill(Block(44, 10, 8, 78) & body, 0xFF8A5A2C);
  Put(canvas, Circle(48, 44, 10), kGold, 5);
}

void Hat(Canvas& canvas) {
  Put(canvas, Ellipse(48, 62, 42, 16), 0xFFEBC873);
  Put(canvas, Blob({{26, 58}, {30, 28}, {48, 20}, {66, 28}, {70, 58}, {48, 66}}), 0xFFF5DA8E);
  canvas.Fill(Blob({{26, 56}, {27, 46}, {48, 53}, {69, 46}, {70, 56}, {48, 64}}), 0xFFC4513C);
}

void Coat(Canvas& canvas) {
  for (float side : {-1.0f, 1.0f}) {
    Put(canvas, Polygon({{48 + side * 16, 18}, {48 + side * 38, 40}, {48 + side * 30, 60}, {48 + side * 14, 44}}),
        0xFF4E7FA8);
  }
  Put(canvas, Polygon({{30, 16}, {66, 16}, {72, 84}, {24, 84}}), 0xFF5E95C2);
  canvas.Fill(Polygon({{38, 16}, {58, 16}, {48, 32}}), kCream).Fill(Block(46, 32, 4, 52), 0xFF35597A);
  canvas.Fill(Block(26, 54, 44, 7), kLeather).Fill(Block(43, 52, 10, 11, 2), kGold);
}

void Cape(Canvas& canvas) {
  Put(canvas, Blob({{34, 16}, {62, 16}, {80, 78}, {62, 86}, {48, 80}, {34, 86}, {16, 78}}), 0xFFB5483F);
  Put(canvas, Block(32, 12, 32, 10, 5), kGold, 4);
}

void Boots(Canvas& canvas) {
  for (float x : {-18.0f, 14.0f}) {
    Put(canvas, Polygon({{38 + x, 22}, {58 + x, 22}, {58 + x, 62}, {76 + x, 68}, {76 + x, 80}, {38 + x, 80}}).Grown(2),
        kLeather);
    canvas.Fill(Block(36 + x, 24, 24, 8, 3), 0xFFD9A868);
  }
}

void Ring(Canvas& canvas) {
  Put(canvas, Circle(48, 58, 24).Outline(9), kGold, 4);
  Put(canvas, Polygon({{34, 22}, {40, 10}, {56, 10}, {62, 22}, {48, 38}}), 0xFF62C6D8, 7);
}

void Glasses(Canvas& canvas) {
  canvas.Fill(Line({10, 40}, {86, 40}, 7), kInk);
  for (float x : {28.0f, 68.0f}) Put(canvas, Circle(x, 50, 17), 0xFFBFE3F5, 5);
}

void Scarf(Canvas& canvas) {
  Put(canvas, Polygon({{56, 44}, {74, 44}, {80, 88}, {60, 86}}), 0xFFC4513C);
  Put(canvas, Ellipse(48, 38, 36, 17), 0xFFE0705E);
  canvas.Fill(Ellipse(48, 33, 22, 7), 0xFF8E342A);
}

void Cart(Canvas& canvas) {
  Put(canvas, Polygon({{10, 28}, {76, 28}, {68, 60}, {18, 60}}), kWood);
  canvas.Fill(Line({76, 30}, {92, 18}, 7), kInk);
  Put(canvas, Circle(42, 70, 15), 0xFF8A5A2C, 5).Fill(Circle(42, 70, 5), kGold);
}

void Reins(Canvas& canvas) {
  Put(canvas, Blob({{24, 86}, {30, 46}, {44, 16}, {60, 14}, {84, 46}, {76, 58}, {56, 50}, {60, 86}}), 0xFFC08A55);
  canvas.Fill(Circle(58, 34, 4), kInk)
      .Fill(Line({48, 24}, {66, 52}, 4), kGold)
      .Fill(Line({60, 44}, {34, 66}, 4), kGold);
}

// ---- Signs ----

void BigStar(Canvas& canvas) {
  Put(canvas, Star(48, 50, 42, 19, 5), Linear({0, 10}, 0xFFFFE98A, {0, 88}, 0xFFF3A52E), 12);
}

void Call(Canvas& canvas) {
  Put(canvas, Blob({{38, 10}, {58, 10}, {54, 56}, {42, 56}}), 0xFFE0503E, 8);
  Put(canvas, Circle(48, 76, 9), 0xFFE0503E, 6);
}

void Heart(Canvas& canvas) {
  Put(canvas, Melt(Circle(32, 38, 20), Circle(64, 38, 20), 4) + Polygon({{14, 46}, {82, 46}, {48, 86}}), 0xFFE8505E,
      14);
  canvas.Fill(Ellipse(28, 32, 6, 8).Turned(30, {28, 32}), 0x90FFFFFF);
}

void Flame(Canvas& canvas) {
  Put(canvas, Blob({{50, 6}, {74, 42}, {72, 74}, {48, 90}, {24, 74}, {22, 50}, {36, 40}}), 0xFFF0622E, 12);
  canvas.Fill(Blob({{50, 38}, {62, 62}, {58, 80}, {40, 80}, {34, 64}}), 0xFFFFD45A);
}

void Snow(Canvas& canvas) {
  for (float angle : {0.0f, 60.0f, 120.0f}) {
    const Shape branch = Line({48, 8}, {48, 88}, 7) + Line({48, 24}, {36, 14}, 6) + Line({48, 24}, {60, 14}, 6) +
                         Line({48, 72}, {36, 82}, 6) + Line({48, 72}, {60, 82}, 6);
    canvas.Fill(branch.Turned(angle, {48, 48}).Grown(3), 0xFF2D5E96);
  }
  for (float angle : {0.0f, 60.0f, 120.0f}) {
    const Shape branch = Line({48, 8}, {48, 88}, 7) + Line({48, 24}, {36, 14}, 6) + Line({48, 24}, {60, 14}, 6) +
                         Line({48, 72}, {36, 82}, 6) + Line({48, 72}, {60, 82}, 6);
    canvas.Fill(branch.Turned(angle, {48, 48}), 0xFFE2F6FF);
  }
}

void Spark(Canvas& canvas) {
  Put(canvas, Polygon({{56, 4}, {20, 54}, {44, 54}, {36, 92}, {78, 38}, {52, 38}, {66, 4}}), 0xFFFFDB4A, 8);
}

void Cross(Canvas& canvas) { Put(canvas, Block(36, 12, 24, 72, 5) + Block(12, 36, 72, 24, 5), kWhite, 8); }

void Eye(Canvas& canvas) {
  Put(canvas, Blob({{6, 50}, {28, 26}, {68, 26}, {90, 50}, {68, 72}, {28, 72}}), kWhite, 8);
  canvas.Fill(Circle(48, 49, 18), 0xFF3F9A6A).Fill(Circle(48, 49, 9), kInk).Fill(Circle(54, 43, 4), kWhite);
}

void Hand(Canvas& canvas) {
  Shape hand = Melt(Ellipse(46, 62, 23, 22), Line({66, 60}, {82, 42}, 11), 5);
  for (int i = 0; i < 4; ++i) {
    const float x = 30 + 11 * static_cast<float>(i);
    hand = hand + Line({x, 50}, {x - 5 + 3 * static_cast<float>(i), i == 0 || i == 3 ? 22.0f : 14.0f}, 10);
  }
  Put(canvas, hand, 0xFFF6CFA4, 8);
}

void Wing(Canvas& canvas) {
  Put(canvas, Blob({{10, 66}, {24, 30}, {58, 12}, {90, 10}, {78, 32}, {70, 50}, {54, 64}, {34, 76}}), kWhite, 12);
  canvas.Fill(Curve({{30, 60}, {52, 46}, {76, 34}}, 3), 0xFF9DB6CC)
      .Fill(Curve({{34, 48}, {52, 34}, {80, 20}}, 3), 0xFF9DB6CC);
}

void Sleep(Canvas& canvas) {
  const auto letter = [&](float x, float y, float size) {
    const Shape z = Line({x, y}, {x + size, y}, size / 4) + Line({x + size, y}, {x, y + size}, size / 4) +
                    Line({x, y + size}, {x + size, y + size}, size / 4);
    canvas.Fill(z.Grown(3), kInk).Fill(z, 0xFFDDEBFF);
  };
  letter(16, 48, 34);
  letter(52, 24, 22);
  letter(74, 10, 12);
}

void House(Canvas& canvas) {
  Put(canvas, Block(22, 44, 52, 40, 3), kCream, 6);
  Put(canvas, Polygon({{48, 10}, {90, 50}, {6, 50}}), 0xFFC2583C, 10);
  Put(canvas, Block(40, 60, 16, 24, 4), kWood, 4);
}

void Lock(Canvas& canvas) {
  Put(canvas, Circle(48, 38, 18).Outline(8), kSteel, 4);
  Put(canvas, Block(22, 42, 52, 42, 7), kGold, 7).Fill(Circle(48, 60, 6), kInk).Fill(Block(45, 60, 6, 14), kInk);
}

void Speech(Canvas& canvas) {
  Put(canvas, Ellipse(48, 42, 40, 30) + Polygon({{24, 58}, {22, 88}, {48, 66}}), kWhite, 6);
  for (float x : {30.0f, 48.0f, 66.0f}) canvas.Fill(Circle(x, 42, 5), 0xFF5585BE);
}

void Weight(Canvas& canvas) {
  Put(canvas, Circle(48, 26, 12).Outline(7), 0xFF8A94A0, 4);
  Put(canvas, Polygon({{30, 36}, {66, 36}, {82, 84}, {14, 84}}), 0xFF8A94A0);
}

void Unknown(Canvas& canvas) {
  Put(canvas, Block(18, 18, 60, 62, 12), 0xFFC9B48C, 10);
  canvas.Fill((Circle(48, 40, 12).Outline(7) - Block(24, 42, 23, 20)) + Line({48, 52}, {48, 58}, 7), kInk)
      .Fill(Circle(48, 69, 4.5f), kInk);
}

constexpr Icon kIcons[] = {
    {"red bottle", Bottle<0xFFD8383F>},
    {"yellow bottle", Bottle<0xFFF0B429>},
    {"white bottle", Bottle<0xFFF3EFE2>},
    {"green bottle", Bottle<0xFF63A845>},
    {"empty bottle", Bottle<0xFFDCEAF0>},
    {"honey", HoneyPot},
    {"apple", Apple},
    {"herb", Herb},
    {"bread", Bread},
    {"cake", Cake},
    {"acorn cap", AcornCap},
    {"flower", Blossom},
    {"egg", Egg},
    {"mallet", Mallet},
    {"wreath", Wreath},
    {"feather", Feather},
    {"pine cone", PineCone},
    {"ingot", Ingot},
    {"stone", Stone},
    {"box", Box},
    {"coin", Coin},
    {"card", Card},
    {"book", Book},
    {"scroll", Scroll},
    {"sword", Sword<kSteel>},
    {"wooden sword", Sword<0xFFD2A06A>},
    {"knife", Knife},
    {"staff", Staff},
    {"bow", Bow},
    {"arrow", Arrow},
    {"spear", Spear},
    {"axe", Axe},
    {"shield", Shield},
    {"hat", Hat},
    {"coat", Coat},
    {"cape", Cape},
    {"boots", Boots},
    {"ring", Ring},
    {"glasses", Glasses},
    {"scarf", Scarf},
    {"cart", Cart},
    {"reins", Reins},
    {"star", BigStar},
    {"call", Call},
    {"heart", Heart},
    {"flame", Flame},
    {"snow", Snow},
    {"spark", Spark},
    {"cross", Cross},
    {"eye", Eye},
    {"hand", Hand},
    {"wing", Wing},
    {"sleep", Sleep},
    {"house", House},
    {"lock", Lock},
    {"speech", Speech},
    {"weight", Weight},
    {"unknown", Unknown},
};

}  // namespace

const Icon* FindIcon(std::string_view name) {
  const Icon* icon = std::ranges::find(kIcons, name, &Icon::name);
  return icon == std::end(kIcons) ? nullptr : icon;
}

Canvas DrawIcon(const Icon& icon, int size) {
  constexpr int kRoom = static_cast<int>(kIconRoom);
  static std::map<std::string_view, Canvas> drawn;  // many windows show the same ones
  const auto [large, isNew] = drawn.try_emplace(icon.name, kRoom, kRoom);
  if (isNew) icon.draw(large->second);
  return large->second.Resized(size, size);
}

}  // namespace art
