#include <string>

#include "sample/ui/makers.h"
#include "sample/ui/theme.h"

namespace art {

// The small buttons of the chat window.
void AddChatPictures(SampleFiles& files) {
  const Sign plus = {"..#..", "..#..", "#####", "..#..", "..#.."}, minus = {"#####"};
  const Sign funnel = {"#######", ".#####.", "..###..", "...#...", "...#...", "...#...", "...#..."};
  const Sign page = {"#######", ".......", "#####..", ".......", "#######", ".......", "####..."};
  const Sign upAndDown = {"..#..", ".###.", "#####", ".....", "#####", ".###.", "..#.."};
  const auto draw = [](const Sign& sign, int height, Push push) {
    Canvas button = DrawPlate(13, height, push, 3);
    DrawSignCentered(button, sign, kText, GetSink(push));
    return button;
  };
  constexpr const char* kEndings[] = {"", "_a", "_b"};
  for (int state = 0; state < 3; ++state) {
    const auto add = [&](const std::string& name, const Sign& sign, int height = 13) {
      AddPicture(files, "chat\\btn_" + name + kEndings[state], draw(sign, height, static_cast<Push>(state)));
    };
    add("add", plus);
    add("remove", minus);
    add("filter", funnel);
    add("second", page);
    add("names", GetArrow('^', true), 17);
  }
  AddPicture(files, "chat\\height", draw(upAndDown, 13, Push::kIdle));
}

}  // namespace art
