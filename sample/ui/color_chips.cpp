#include "sample/ui/makers.h"
#include "sample/ui/theme.h"

// Windows take their colours from fixed places of one small picture: each colour is four pixels wide and high.
void art::AddColorChips(SampleFiles& files) {
  constexpr int kSize = 4;
  constexpr Color kChips[][8] = {
      {
          kPaper,      // inside of windows
          kChosen,     // chosen lines
          kShade,      // behind tabs, skills not learned
          0xFFE2F0D2,  // skills that cost nothing
          0xFFFBF3E2,  // behind texts and gauges
          0xFFB27F3E,  // gauges, thin lines
          0xFFA98253,  // edge of life gauges
          0xFFF1E6D0,  // their inside
      },
      {
          kLeaf,       // life
          kMenuEdge,   // edge of menus
          kShade,      // free
          kEdge,       // edge of windows, behind lists
          kEdge,       // lines between columns
          0xFF8A6334,  // free
          kSky,        // free
          kHoney,      // free
      },
  };
  Canvas chips(8 * kSize, 2 * kSize);
  for (int y = 0; y < chips.Height(); ++y) {
    for (int x = 0; x < chips.Width(); ++x) chips.Set(x, y, kChips[y / kSize][x / kSize]);
  }
  AddPicture(files, "colorchip", chips);
}
