#include "base/text.h"
#include "sample/ui/makers.h"
#include "sample/ui/theme.h"

namespace art {
namespace {

constexpr char kReplayFolder[] = "replay_interface\\";

// What tape machines show, in a box of 12 pixels.
Shape MakeSymbol(char symbol, float x, float y) {
  switch (symbol) {
    case '>':
      return Polygon({{x + 1, y}, {x + 12, y + 6}, {x + 1, y + 12}});
    case '|':
      return Block(x + 1, y, 4, 12, 1) + Block(x + 7, y, 4, 12, 1);
    case 's':
      return Block(x + 1, y + 1, 10, 10, 1);
    case 'e':
      return Polygon({{x, y + 7}, {x + 6, y}, {x + 12, y + 7}}) + Block(x, y + 9, 12, 3, 1);
    case 'f':
      return Polygon({{x, y + 1}, {x + 6, y + 6}, {x, y + 11}}) +
             Polygon({{x + 6, y + 1}, {x + 12, y + 6}, {x + 6, y + 11}});
    case 'b':
      return Polygon({{x + 12, y + 1}, {x + 6, y + 6}, {x + 12, y + 11}}) +
             Polygon({{x + 6, y + 1}, {x, y + 6}, {x + 6, y + 11}});
    case 'o':
      return Circle(x + 6, y + 6, 5.5f);
    case 'l':
      return Block(x, y + 1, 12, 2, 1) + Block(x, y + 5, 12, 2, 1) + Block(x, y + 9, 12, 2, 1);
    case '<':
      return Polygon({{x + 1, y + 6}, {x + 8, y}, {x + 8, y + 12}});
    default:
      return Line({x + 2, y + 2}, {x + 10, y + 10}, 3) + Line({x + 10, y + 2}, {x + 2, y + 10}, 3);
  }
}

struct ReplayButton {
  const char* name;
  int width, height;
  char symbol;
  Color color;
};
constexpr Color kPlay = 0xFF4C9A3F, kStop = 0xFF3F6FA8, kRecord = 0xFFD8453A;
constexpr ReplayButton kReplayButtons[] = {
    {"replay_start_", 44, 42, '>', kPlay},    {"replay_pause_", 44, 42, '|', kPlay},
    {"replay_stop_", 44, 42, 's', kStop},     {"replay_end_", 44, 42, 'e', kStop},
    {"replay_speedadd_", 44, 20, 'f', kText}, {"replay_speedmin_", 44, 20, 'b', kText},
    {"btn_start_", 24, 24, 'o', kRecord},     {"btn_stop_", 24, 24, 's', kStop},
    {"btn_save_", 24, 24, 'l', kText},        {"btn_setup_", 24, 24, '<', kText},
    {"btn_close_", 24, 24, 'x', kText},
};

Canvas MakeButton(const ReplayButton& button, Push push) {
  Canvas plate = DrawPlate(button.width, button.height, push, 5);
  const float x = static_cast<float>(button.width) / 2 - 6;
  const float y = static_cast<float>(button.height) / 2 - 6 + static_cast<float>(GetSink(push));
  return plate.Fill(MakeSymbol(button.symbol, x, y), button.color);
}

Canvas MakeFileList(Tongue tongue) {
  Canvas window = DrawWindow(280, 311, Say({"리플레이 선택", "Choose a Replay"}, tongue));
  DrawPanel(window, {6, 28, 274, 116}, kWhite, kEdge, 5);
  DrawWell(window, {5, 126, 275, 269}, 0xFFF0F0F0);
  return window;
}

Canvas MakePlayer() {
  Canvas window(197, 138);
  DrawPanel(window, {0, 4, 197, 138});
  window.Draw(DrawTitleBar(197, "Replay"), 0, 0);
  DrawPanel(window, {4, 23, 193, 70}, kWhite, kEdge, 4);
  return window;
}

}  // namespace

void AddReplayPictures(SampleFiles& files) {
  AddWordedPicture(files, std::string(kReplayFolder) + "win_replaycelect1", MakeFileList);
  AddPicture(files, std::string(kReplayFolder) + "replay_base", MakePlayer());
  for (const ReplayButton& button : kReplayButtons) {
    AddPicture(files, std::string(kReplayFolder) + button.name + "a", MakeButton(button, Push::kIdle));
    AddPicture(files, std::string(kReplayFolder) + button.name + "b", MakeButton(button, Push::kPressed));
  }
  // A light that pulses while it records; the fifth shows that nothing does.
  constexpr float kGlow[] = {0.2f, 0.6f, 1, 0.6f, 0};
  for (int i = 0; i < 5; ++i) {
    Canvas mark(24, 24);
    const Color light = i == 4 ? 0xFFB9B2A6 : Mix(0xFF9A2A22, 0xFFFF5A4A, kGlow[i]);
    mark.Fill(Circle(12, 12, 10), 0xFF5A3A2A)
        .Fill(Circle(12, 12, 8.5f), light)
        .Fill(Circle(9, 9, 2.4f), Shade(light, 0.6f));
    AddPicture(files, FormatToString("%sreplay_recrun_%d", kReplayFolder, i + 1), mark);
  }
}

}  // namespace art
