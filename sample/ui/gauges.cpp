#include "sample/ui/makers.h"
#include "sample/ui/theme.h"

namespace art {
namespace {

constexpr int kHeight = 9, kGaugeEnd = 4;

Canvas MakeHollow(int width) {
  const auto w = static_cast<float>(width);
  Canvas hollow(width, kHeight, kPaper);
  return hollow.Fill(Block(0, 0, w, kHeight, 3), 0xFFC2A070)
      .Fill(Block(1, 1, w - 2, kHeight - 2, 2), 0xFFF3E9D6)
      .Fill(Block(2, 1, w - 4, 1), 0xFFDFCDAD);
}

}  // namespace

// Black digits lie on the gauges, so their colours are light.
void AddGauges(SampleFiles& files) {
  const std::string folder = "basic_interface\\";
  AddPicture(files, folder + "gze_bg", MakeHollow(135));
  AddPicture(files, folder + "gze_bg1", MakeHollow(135));
  struct Fill {
    const char* name;
    Color edge, top, bottom;
  };
  for (const Fill& fill :
       {Fill{"gzeblue", 0xFF5585BE, 0xFFD7EBFD, 0xFF86B6EC}, Fill{"gzered", 0xFFBE5547, 0xFFFFE0D8, 0xFFF29482}}) {
    constexpr int kWidth = 2 * kGaugeEnd + 1;
    Canvas bar(kWidth, kHeight);
    bar.Fill(Block(0, 0, kWidth, kHeight, 3), fill.edge)
        .Fill(Block(1, 1, kWidth - 2, kHeight - 2, 2), Linear({0, 1}, fill.top, {0, kHeight - 1}, fill.bottom));
    AddPicture(files, folder + fill.name + "_left", bar.Part({0, 0, kGaugeEnd, kHeight}));
    AddPicture(files, folder + fill.name + "_mid", bar.Part({kGaugeEnd, 0, kGaugeEnd + 1, kHeight}));
    AddPicture(files, folder + fill.name + "_right", bar.Part({kGaugeEnd + 1, 0, kWidth, kHeight}));
  }

  // A slide bar that lies, and its knob.
  Canvas slide(100, 9);
  slide.Fill(Block(0, 3, 100, 4, 2), kBrown).Fill(Block(1, 4, 98, 2, 1), kShade);
  AddPicture(files, folder + "scrollbar", slide);
  AddPicture(files, folder + "scroll_bar", DrawPlate(8, 9, Push::kIdle, 3));
}

}  // namespace art
