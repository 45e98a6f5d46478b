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
  const Canvas picture = PaintScenery(scene, kColumns * kTile, kRows * kTile);
  for (int row = 0; row < kRows; ++row) {
    for (int column = 0; column < kColumns; ++column) {
      const int x = column * kTile, y = row * kTile;
      AddPicture(files, FormatToString("%s%d-%d", name, row + 1, column + 1),
                 picture.Part({x, y, x + kTile, y + kTile}));
    }
  }
}

// Letters with smooth edges: what lies on the scenery is never taken for see-through.
Canvas MakeSmoothText(std::string_view text, int size, Color color) {
  constexpr int kFiner = 4;
  Canvas large(static_cast<int>(text.size()) * size * kFiner, size * kFiner * 3 / 2);
  large.Text(0, 0, text, color, size * kFiner, true);
  return large.Resized(large.Width() / kFiner, large.Height() / kFiner);
}

// The title with a soft shadow, in two whole tiles and two half ones.
void AddTitle(SampleFiles& files) {
  const Canvas logo = DrawLogo(56);
  Canvas shadow(2 * kTile, kTile * 3 / 2);
  constexpr int kLeft = 8, kTop = 24;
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
    for (int x = 0; x < maker.Width(); ++x) badge.Set(64 + x, 52 + y, Fade(maker.Get(x, y) & 0xFF000000, 0.7f));
  }
  badge.Blur(2).Draw(maker, 62, 49);
  badge.Fill(Blob({{34, 70}, {40, 52}, {56, 46}, {52, 64}}), 0xFFBFE39A)
      .Fill(Curve({{33, 76}, {42, 62}, {52, 50}}, 1.6f), 0xFF6FA35A);
  AddPicture(files, "T_네모리스성인.tga", badge);

  constexpr int kWidth = 203, kHeight = 115;
  Canvas mark(kWidth, kHeight);
  mark.Fill(Block(2, 3, kWidth - 4, kHeight - 5, 12), Fade(kBlack, 0.35f), 4)
      .Fill(Block(1, 1, kWidth - 4, kHeight - 5, 11), 0xFFB98A4C)
      .Fill(Block(3, 3, kWidth - 8, kHeight - 9, 9), Linear({0, 3}, kPaper, {0, kHeight}, 0xFFF3E2C0))
      .Fill(Circle(50, 55, 34), 0xFF5E9A55)
      .Fill(Circle(50, 55, 30), Radial({42, 44}, 44, 0xFFBCE3A0, 0xFF79B566));
  mark.Draw(MakeSmoothText("0+", 30, kWhite), 29, 35);
  mark.Draw(MakeSmoothText("ALL", 22, kText), 98, 26).Draw(MakeSmoothText("AGES", 22, kText), 98, 54);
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
