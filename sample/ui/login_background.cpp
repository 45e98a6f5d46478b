#include "base/text.h"
#include "sample/paint/logo.h"
#include "sample/ui/makers.h"
#include "sample/ui/theme.h"
#include "sample/village/scenery.h"

// The login screen is four tiles wide and three high, whatever the screen's size; the rest lies on top of them.
namespace art {
namespace {

constexpr int kTile = 256, kColumns = 4, kRows = 3;

constexpr Scene kMorning{.skyTop = 0xFF5C8FD6,
                         .skyLow = 0xFFFFE2BC,
                         .light = 0xFFFFF1C6,
                         .sun = {0.76f, 0.34f},
                         .sunSize = 26,
                         .land = 0xFF4D7A40,
                         .seed = 15,
                         .hasWindows = true};

constexpr Scene kEvening{.skyTop = 0xFF33407E,
                         .skyLow = 0xFFF5AE84,
                         .light = 0xFFFFDDA2,
                         .sun = {0.30f, 0.46f},
                         .sunSize = 30,
                         .land = 0xFF2F4450,
                         .seed = 29,
                         .hasWindows = true};

void AddTiles(SampleFiles& files, const char* name, const Scene& scene) {
  const Canvas picture = PaintScenery(scene, kColumns * kTile, kRows * kTile).Dithered();
  for (int row = 0; row < kRows; ++row) {
    for (int column = 0; column < kColumns; ++column) {
      const int x = column * kTile, y = row * kTile;
      AddPicture(files, FormatToString("%s%d-%d", name, row + 1, column + 1),
                 picture.Part({x, y, x + kTile, y + kTile}));
    }
  }
}

// The title with a soft shadow, in two whole tiles and two half ones.
void AddTitle(SampleFiles& files) {
  const Canvas logo = DrawLogo(44);
  Canvas shadow(2 * kTile, kTile * 3 / 2);
  constexpr int kLeft = 8, kTop = 13;  // at 640 x 480 it just fits above the characters' window
  for (int y = 0; y < logo.Height(); ++y) {
    for (int x = 0; x < logo.Width(); ++x) {
      shadow.Set(kLeft + x + 3, kTop + y + 5, Fade(logo.Get(x, y) & 0xFF000000, 0.5f));
    }
  }
  const Canvas title = shadow.Blur(4).Draw(logo, kLeft, kTop);
  int number = 0;
  for (int top : {0, kTile}) {
    for (int left : {0, kTile}) {
      AddPicture(files, FormatToString("T_R%d.tga", ++number),
                 title.Part({left, top, left + kTile, top == 0 ? kTile : kTile * 3 / 2}));
    }
  }
}

// A dusk along the lower edge, with a golden thread.
void AddTape(SampleFiles& files) {
  constexpr int kHeight = kTile / 2, kThread = 46;
  constexpr Color kDusk = 0xFF1B1E38;
  Canvas tape(kColumns * kTile, kHeight, Linear({0, 0}, Fade(kDusk, 0), {0, kHeight}, Fade(kDusk, 0.85f)));
  const auto width = static_cast<float>(tape.Width());
  tape.Fill(Block(0, kThread, width, 2),
            [=](float x, float) { return Fade(0xFFF4C766, 0.9f * (1 - std::abs(2 * x / width - 1))); });
  tape.Fill(Star(width / 2, kThread + 1, 9, 3, 4), 0xFFFFE7A8).Fill(Circle(width / 2, kThread + 1, 2.4f), kWhite);
  for (int i = 0; i < kColumns; ++i) {
    AddPicture(files, FormatToString("T_테입%d.tga", i + 1), tape.Part({i * kTile, 0, (i + 1) * kTile, kHeight}));
  }
}

void AddBadges(SampleFiles& files) {
  const Canvas maker = MakeSmoothText("Nemoris", 26, 0xFFFFF3D6);
  Canvas badge(kTile, kTile / 2);
  for (int y = 0; y < maker.Height(); ++y) {
    for (int x = 0; x < maker.Width(); ++x) badge.Set(64 + x, 87 + y, Fade(maker.Get(x, y) & 0xFF000000, 0.7f));
  }
  badge.Blur(2).Draw(maker, 62, 84);
  badge.Fill(Blob({{34, 105}, {40, 87}, {56, 81}, {52, 99}}), 0xFFBFE39A)
      .Fill(Curve({{33, 111}, {42, 97}, {52, 85}}, 1.6f), 0xFF6FA35A);
  AddPicture(files, "T_네모리스성인.tga", badge);

  // The mark keeps to the corner of its picture: on a small screen the rest lies behind the characters' window.
  constexpr int kWidth = 203, kHeight = 115, kLeft = 103;
  Canvas mark(kWidth, kHeight);
  mark.Fill(Block(kLeft, 0, 100, 48, 8), 0xFFBB8844)
      .Fill(Block(kLeft + 2, 2, 96, 44, 6), 0xFFFFF4DD)
      .Fill(Circle(kLeft + 25, 24, 17), 0xFF559944)
      .Draw(MakeSmoothText("0+", 17, kWhite), kLeft + 14, 13)
      .Text(kLeft + 50, 10, "ALL", kText, 13, true)
      .Text(kLeft + 50, 25, "AGES", kText, 13, true);
  AddPicture(files, "T_GameGrade.tga", mark);
}

}  // namespace

void AddLoginBackground(SampleFiles& files) {
  AddTiles(files, "T_배경", kMorning);
  AddTiles(files, "T2_배경", kEvening);
  AddTitle(files);
  AddTape(files);
  AddBadges(files);
}

}  // namespace art
