#include "sample/ui/theme.h"

#include <algorithm>

#include "sample/formats/picture_file.h"

namespace art {
namespace {

struct PlateColors {
  Color edge, top, bottom, shine;
};

// By Push.
constexpr PlateColors kPlateColors[] = {{kBrown, 0xFFFFFDF5, 0xFFF1DDB4, kWhite},
                                        {0xFFC98A2B, 0xFFFFF9E0, 0xFFFFD37C, kWhite},
                                        {0xFF8F6735, 0xFFDDBC85, 0xFFF1DAAE, 0xFFCBA56A},
                                        {0xFFD5CDBF, 0xFFF8F6F1, 0xFFEDE9E0, kWhite}};

}  // namespace

Canvas DrawPlate(int width, int height, Push push, float round) {
  const PlateColors& colors = kPlateColors[static_cast<int>(push)];
  const auto w = static_cast<float>(width), h = static_cast<float>(height);
  Canvas plate(width, height);
  plate.Fill(Block(0, 0, w, h, round), colors.edge)
      .Fill(Block(1, 1, w - 2, h - 2, round - 1), Linear({0, 1}, colors.top, {0, h - 1}, colors.bottom))
      .Fill(Block(round - 1, 1, w - 2 * round + 2, 1), colors.shine);
  if (push == Push::kPressed) plate.Fill(Block(1, round - 1, 1, h - 2 * round + 2), colors.shine);
  return plate;
}

void DrawPanel(Canvas& canvas, const Rect& rect, const Paint& inside, Color edge, float round) {
  const auto x = static_cast<float>(rect.left), y = static_cast<float>(rect.top);
  const auto w = static_cast<float>(rect.Width()), h = static_cast<float>(rect.Height());
  canvas.Fill(Block(x, y, w, h, round), edge)
      .Fill(Block(x + 1, y + 1, w - 2, h - 2, std::max(0.0f, round - 1)), inside);
}

void DrawWell(Canvas& canvas, const Rect& rect, Color inside) {
  DrawPanel(canvas, rect, inside, 0xFFCDB083, 2);
  canvas.Fill(Block(static_cast<float>(rect.left) + 1, static_cast<float>(rect.top) + 1,
                    static_cast<float>(rect.Width()) - 2, 1),
              Mix(inside, kEdge, 0.45f));
}

void DrawTickBox(Canvas& canvas, int x, int y, bool isTicked) {
  static const Sign kTick = {"......#", ".....##", "#...##.", "##.##..", ".###...", "..#...."};
  DrawWell(canvas, {x, y, x + 10, y + 10});
  if (isTicked) DrawSign(canvas, x + 1, y + 2, kTick, 0xFF2F7A2A);
}

Canvas DrawTitleMark(bool isLit) {
  Canvas mark(11, 11);
  mark.Fill(Circle(5.5f, 5.5f, 5.2f), isLit ? 0xFFB8671B : 0xFF9C6A2C)
      .Fill(Circle(5.5f, 5.5f, 4.2f), Radial({4, 3.6f}, 6.5f, 0xFFFFF3C4, isLit ? 0xFFFF9A2E : 0xFFE0942F));
  mark.Set(4, 3, kWhite);
  mark.Set(3, 4, kWhite);
  return mark;
}

Canvas DrawTitleBar(int width, std::string_view title) {
  const auto w = static_cast<float>(width), h = static_cast<float>(kTitleHeight);
  Canvas bar(width, kTitleHeight);
  bar.Fill(Block(0, 0, w, h + 8, 4), kRim)
      .Fill(Block(1, 1, w - 2, h + 8, 3), Linear({0, 1}, 0xFFFFF6DF, {0, h - 1}, 0xFFF3D295))
      .Fill(Block(3, 1, w - 6, 1), kWhite)
      .Fill(Block(1, h - 1, w - 2, 1), 0xFFE0BC7C);
  return title.empty() ? bar : bar.Text(19, 4, title, kWhite).Text(18, 3, title, kBlack);
}

Canvas DrawButtonBar(int width) {
  const auto w = static_cast<float>(width), h = static_cast<float>(kButtonBarHeight);
  Canvas bar(width, kButtonBarHeight);
  return bar.Fill(Block(0, -8, w, h + 8, 3), kEdge)
      .Fill(Block(1, -8, w - 2, h + 7, 2), Linear({0, 0}, kPaper, {0, h}, kShade));
}

Canvas DrawWindow(int width, int height, std::string_view title) {
  Canvas window(width, height);
  DrawPanel(window, {0, 4, width, height});
  return window.Draw(DrawTitleBar(width, title), 0, 0)
      .Draw(DrawTitleMark(), 3, 3)
      .Draw(DrawButtonBar(width), 0, height - kButtonBarHeight);
}

void DrawSign(Canvas& canvas, int x, int y, const Sign& sign, Color color) {
  for (std::size_t row = 0; row < sign.size(); ++row) {
    for (std::size_t column = 0; column < sign[row].size(); ++column) {
      if (sign[row][column] == '#') canvas.Set(x + static_cast<int>(column), y + static_cast<int>(row), color);
    }
  }
}

void DrawSignCentered(Canvas& canvas, const Sign& sign, Color color, int dy) {
  const int width = static_cast<int>(sign[0].size()), height = static_cast<int>(sign.size());
  DrawSign(canvas, (canvas.Width() - width) / 2, (canvas.Height() - height) / 2 + dy, sign, color);
}

const Sign& GetArrow(char direction, bool isSmall) {
  static const Sign kUp = {"...#...", "..###..", ".#####.", "#######"}, kDown(kUp.rbegin(), kUp.rend());
  static const Sign kLeft = {"...#", "..##", ".###", "####", ".###", "..##", "...#"};
  static const Sign kRight = {"#...", "##..", "###.", "####", "###.", "##..", "#..."};
  static const Sign kSmallUp = {"..#..", ".###.", "#####"}, kSmallDown(kSmallUp.rbegin(), kSmallUp.rend());
  static const Sign kSmallLeft = {"..#", ".##", "###", ".##", "..#"}, kSmallRight = {"#..", "##.", "###", "##.", "#.."};
  switch (direction) {
    case '^':
      return isSmall ? kSmallUp : kUp;
    case 'v':
      return isSmall ? kSmallDown : kDown;
    case '<':
      return isSmall ? kSmallLeft : kLeft;
    default:
      return isSmall ? kSmallRight : kRight;
  }
}

Canvas MakeSmoothText(std::string_view text, int size, Color color) {
  constexpr int kFiner = 4;
  Canvas large(static_cast<int>(text.size()) * size * kFiner, size * kFiner * 3 / 2);
  large.Text(0, 0, text, color, size * kFiner, true);
  int width = 1;
  for (int y = 0; y < large.Height(); ++y) {
    for (int x = width * kFiner; x < large.Width(); ++x) {
      if (large.Get(x, y) != kClear) width = x / kFiner + 1;
    }
  }
  return large.Part({0, 0, width * kFiner, large.Height()}).Resized(width, large.Height() / kFiner);
}

void AddPicture(SampleFiles& files, std::string_view name, const Canvas& picture, Tongue tongue) {
  const std::string path =
      std::string("texture\\") + (tongue == Tongue::kKorean ? "유저인터페이스\\" : "UI\\") + std::string(name);
  if (name.ends_with(".tga")) {
    files.Add(path, WriteTga(picture, 32, true));
  } else {
    files.Add(path + ".bmp", WriteBmp(picture));
  }
}

}  // namespace art
