#include "sample/ui/makers.h"
#include "sample/ui/theme.h"

// Creatures as cards and as companions show them.
namespace art {
namespace {

constexpr Color kPortraitInk = 0xFF3B2A22;

void DrawEye(Canvas& canvas, float x, float y, float size) {
  canvas.Fill(Circle(x, y, size + 2), kPortraitInk)
      .Fill(Circle(x, y, size), 0xFFFFE9A0)
      .Fill(Circle(x, y, size * 0.62f), kPortraitInk);
  canvas.Fill(Circle(x - size * 0.25f, y - size * 0.3f, size * 0.22f), kWhite);
}

void DrawOwlet(Canvas& canvas, float x, float y) {
  const Shape body = Melt(Ellipse(x, y + 16, 46, 54), Circle(x, y - 26, 42), 16);
  const Shape ears = Polygon({{x - 40, y - 44}, {x - 34, y - 84}, {x - 10, y - 62}}) +
                     Polygon({{x + 40, y - 44}, {x + 34, y - 84}, {x + 10, y - 62}});
  canvas.Fill((body + ears).Grown(3), kPortraitInk).Fill(ears, 0xFF8A5F3A).Relief(body, 0xFFB98A5C, 22);
  canvas.Relief(Ellipse(x, y + 24, 28, 36), 0xFFF2DDB8, 12);
  for (int row = 0; row < 3; ++row) {
    for (int i = -1; i <= 1; ++i) {
      const float fx = x + 15 * static_cast<float>(i), fy = y + 8 + 15 * static_cast<float>(row);
      canvas.Fill(Circle(fx, fy, 6).Outline(2) & Block(fx - 9, fy, 18, 9), 0xFFC9A06C);
    }
  }
  for (float side : {-1.0f, 1.0f}) {
    canvas.Relief(Ellipse(x + side * 44, y + 18, 13, 36).Turned(side * -12, {x + side * 44, y + 18}), 0xFF8A5F3A, 8);
    DrawEye(canvas, x + side * 18, y - 30, 14);
  }
  canvas.Fill(Polygon({{x - 7, y - 18}, {x + 7, y - 18}, {x, y - 2}}).Grown(1.5f), kPortraitInk)
      .Fill(Polygon({{x - 7, y - 18}, {x + 7, y - 18}, {x, y - 2}}), 0xFFF2A93A);
}

void DrawMossback(Canvas& canvas, float x, float y) {
  for (float side : {-1.0f, 1.0f}) {
    const Shape foot = Ellipse(x + side * 38, y + 44, 16, 13);
    canvas.Fill(foot.Grown(3), kPortraitInk).Relief(foot, 0xFFA8B070, 8);
  }
  const Shape head = Ellipse(x - 52, y + 14, 26, 22),
              shell = Ellipse(x + 6, y + 8, 58, 42) & Block(x - 60, y - 50, 140, 92);
  canvas.Fill((head + shell).Grown(3), kPortraitInk).Relief(shell, 0xFF8A6A44, 16).Relief(head, 0xFFC2C986, 12);
  const Shape moss = Blob({{x - 46, y},
                           {x - 34, y - 30},
                           {x + 4, y - 44},
                           {x + 44, y - 30},
                           {x + 60, y},
                           {x + 42, y + 4},
                           {x + 28, y - 6},
                           {x + 8, y + 6},
                           {x - 14, y - 6},
                           {x - 30, y + 6}});
  canvas.Relief(moss, 0xFF74B24E, 10);
  for (int i = 0; i < 7; ++i) {
    const float fx = x - 34 + 13 * static_cast<float>(i), fy = y - 22 + static_cast<float>(i * 5 % 11);
    canvas.Fill(Circle(fx, fy, 3.4f), i % 2 ? kWhite : 0xFFFFD6E4).Fill(Circle(fx, fy, 1.4f), 0xFFF2B23A);
  }
  DrawEye(canvas, x - 60, y + 8, 6);
  canvas.Fill(Curve({{x - 72, y + 22}, {x - 62, y + 28}, {x - 50, y + 25}}, 3), kPortraitInk);
}

Canvas MakeCard(void (*draw)(Canvas&, float, float), Color top, Color bottom) {
  constexpr int kWidth = 300, kHeight = 400;
  Canvas card(kWidth, kHeight, 0xFFE9CF9E);
  DrawPanel(card, {10, 10, kWidth - 10, kHeight - 10}, kPaper, kBrown, 10);
  DrawPanel(card, {24, 24, kWidth - 24, 300}, Linear({0, 24}, top, {0, 300}, bottom), kBrown, 8);
  const Shape window = Block(25, 25, kWidth - 50, 274, 7);
  card.Fill(Ellipse(150, 312, 190, 84) & window, 0xFF8FBF68).Fill(Ellipse(150, 252, 74, 12) & window, 0x50304020, 5);
  draw(card, 150, 190);
  for (int i = -2; i <= 2; ++i) {
    const float x = 150 + 30 * static_cast<float>(i);
    card.Fill(Star(x, 344, i == 0 ? 15.0f : 10.0f, i == 0 ? 7.0f : 4.6f, 5), 0xFFB8761F)
        .Fill(Star(x, 344, i == 0 ? 12.5f : 8.0f, i == 0 ? 5.8f : 3.6f, 5), 0xFFFFD24F);
  }
  return card;
}

}  // namespace

void AddPortraits(SampleFiles& files) {
  AddPicture(files, "cardBmp\\올빼미카드", MakeCard(DrawOwlet, 0xFF3E4F8E, 0xFFB9A6D6));
  AddPicture(files, "cardBmp\\이끼등카드", MakeCard(DrawMossback, 0xFF8CC4EC, 0xFFF7F0D2));
  AddPicture(files, "cardBmp\\sorry", MakeCard([](Canvas&, float, float) {}, 0xFFB9C4D6, 0xFFF7F0D2));

  constexpr int kWidth = 90, kHeight = 134;
  struct Companion {
    const char* name;
    void (*draw)(Canvas&, float, float);
  };
  for (const Companion& companion : {Companion{"mossback", DrawMossback}, Companion{"펫_젤릭", DrawOwlet}}) {
    Canvas large(180, 180);
    companion.draw(large, 96, 92);
    Canvas picture(kWidth, kHeight, Linear({0, 0}, 0xFFE3F0FB, {0, kHeight}, 0xFFFDF3DF));
    picture.Fill(Ellipse(45, 139, 66, 46), 0xFFB9D893).Fill(Ellipse(46, 105, 30, 5), 0x50304020, 4);
    AddPicture(files, std::string("illust\\") + companion.name, picture.Draw(large.Resized(88, 88), 1, 27));
  }
}

}  // namespace art
