#include <algorithm>
#include <cstring>
#include <functional>
#include <string>
#include <vector>

#include "bench/compare.h"
#include "bench/rows.h"
#include "render/dc/dc_text.h"
#include "ui/lists/list_box.h"

// Names, numbers and a line of chat here and there, each drawn as a window draws it.
double DrawTextsAgain() {
  constexpr int kTexts = 1000, kRepeats = 10, kWidth = 640, kHeight = 480;
  const char* kWords[] = {"포링 카드", "Lv. 99 HP 12500", "빨간 포션 57개", "Chuchu", "파티에 초대했습니다"};
  struct Line {
    std::string text;
    int x, y;
    Size size;
  };
  CDCBitmap window(kWidth, kHeight);
  std::vector<Line> lines;
  for (int i = 0; i < kTexts; ++i) {
    CDCText text(&window);
    text.SetFont(0, 12);
    const std::string words = kWords[i % 5] + std::to_string(i / 5);
    lines.push_back({words, i * 37 % 480, i * 13 % 460, text.GetTextExtent(words)});
  }

  const auto draw = [&] {
    for (int i = 0; i < kRepeats; ++i) {
      for (const Line& line : lines) {
        CDCText text(&window);
        text.SetFont(0, 12);
        text.SetColor(ColorRef(i));
        text.TextOutTagged(line.x, line.y, line.text);
      }
    }
  };
  const std::vector<std::uint32_t> source(kWidth * kHeight);
  const auto copy = [&] {
    for (int i = 0; i < kRepeats; ++i) {
      for (const Line& line : lines) {
        for (int row = 0; row < line.size.height; ++row) {
          const int at = (line.y + row) * kWidth + line.x;
          std::memcpy(window.GetBits() + at, source.data() + at, line.size.width * sizeof(std::uint32_t));
        }
      }
    }
  };
  const double ratio = CompareTimes(draw, copy);
  draw();  // the copies have wiped it
  const auto inked = std::count_if(window.GetBits(), window.GetBits() + kWidth * kHeight, std::identity());
  return inked > 20 * kTexts ? ratio : kFailed;
}

double ShowLongList() {
  constexpr double kOneTick = 0.016;
  constexpr int kLines = 6000;
  UIListBox list;
  list.Create(200, 200);
  list.AddItem("Citizen");
  list.OnDraw();  // loads the font
  const double seconds = SecondsOf([&] {
    for (int i = 0; i < kLines; ++i) list.AddItem("Citizen " + std::to_string(i));
    list.OnDraw();
  });
  return list.GetCount() > kLines ? seconds / kOneTick : kFailed;
}
