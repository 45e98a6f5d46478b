#include "base/text.h"
#include "sample/ui/makers.h"
#include "sample/ui/theme.h"
#include "sample/village/scenery.h"

// The second password is clicked on a keypad: ten digits and one key that starts anew.
namespace art {
namespace {

constexpr int kKey = 54;

Canvas MakeKey(Push push, std::string_view sign, int size) {
  Canvas key = DrawPlate(kKey, kKey, push, 8);
  key.Fill(Block(6, 6, kKey - 12, kKey - 12, 6), Fade(kWhite, push == Push::kPressed ? 0.15f : 0.45f));
  return key.TextCentered(0, kKey, (kKey - size) / 2 + GetSink(push), sign, kText, size, true);
}

constexpr Scene kNight{.skyTop = 0xFF2A3566,
                       .skyLow = 0xFF8E8FC4,
                       .light = 0xFFFFF0C8,
                       .sun = {0.66f, 0.18f},
                       .sunSize = 15,
                       .land = 0xFF2E4654,
                       .seed = 8,
                       .hasStars = true};

// A padlock above a quiet valley.
void DrawGuard(Canvas& page, int x, int y, int width, int height) {
  const Canvas view = PaintScenery(kNight, width, height);
  const Shape frame =
      Block(static_cast<float>(x), static_cast<float>(y), static_cast<float>(width), static_cast<float>(height), 7);
  page.Fill(frame.Grown(1), kBrown).Fill(frame, [&](float px, float py) {
    return view.Get(static_cast<int>(px) - x, static_cast<int>(py) - y);
  });
  const float mx = static_cast<float>(x) + static_cast<float>(width) / 2;
  const float my = static_cast<float>(y) + static_cast<float>(height) / 2 - 6;
  const Shape shackle = (Circle(mx, my - 16, 20).Outline(8) & Block(mx - 30, my - 50, 60, 36)) +
                        Block(mx - 24, my - 16, 8, 20) + Block(mx + 16, my - 16, 8, 20);
  const Shape body = Block(mx - 34, my, 68, 52, 8);
  page.Fill((shackle + body).Grown(2), 0xFF3A2A44)
      .Relief(shackle, 0xFFD5DCE8, 4)
      .Relief(body, Linear({0, my}, 0xFFFFE08A, {0, my + 52}, 0xFFE8A03A), 6);
  page.Fill(
      Circle(mx, my + 21, 7) + Polygon({{mx - 3, my + 22}, {mx + 3, my + 22}, {mx + 6, my + 40}, {mx - 6, my + 40}}),
      0xFF5A3A1C);
}

}  // namespace

void AddKeypad(SampleFiles& files) {
  constexpr const char* kEndings[] = {"-a", "-b", "-c"};
  for (int i = 0; i < 3; ++i) {
    const Push push = static_cast<Push>(i);
    for (int digit = 0; digit < 10; ++digit) {
      AddPicture(files, FormatToString("basic_interface\\%d%s", digit, kEndings[i]),
                 MakeKey(push, std::to_string(digit), 26));
    }
    AddWordedPicture(files, std::string("basic_interface\\reset") + kEndings[i], [&](Tongue tongue) {
      return MakeKey(push, Say({"다시", "Reset"}, tongue), 13);
    });
  }

  constexpr int kWidth = 540, kHeight = 348, kTop = kTitleHeight;
  Canvas page(kWidth, kHeight);
  DrawPanel(page, {0, -4, kWidth, kHeight});
  DrawGuard(page, 12, 30 - kTop, 176, 290);
  DrawPanel(page, {210, 70 - kTop, 402, 320 - kTop}, kShade, kEdge, 8);
  AddPicture(files, "basic_interface\\2ndpassword_bg", page);
}

}  // namespace art
