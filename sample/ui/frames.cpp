#include "base/text.h"
#include "sample/ui/makers.h"
#include "sample/ui/theme.h"

namespace art {
namespace {

constexpr int kEnd = 12;  // width of a bar's end

// Cut into two ends and a column that is repeated, a bar fits every width.
void AddBar(SampleFiles& files, const std::string& name, const std::string& ending, const Canvas& bar) {
  const int width = bar.Width(), height = bar.Height();
  AddPicture(files, name + "_left" + ending, bar.Part({0, 0, kEnd, height}));
  AddPicture(files, name + "_mid" + ending, bar.Part({kEnd, 0, kEnd + 1, height}));
  AddPicture(files, name + "_right" + ending, bar.Part({width - kEnd, 0, width, height}));
}

void AddTitleButtons(SampleFiles& files) {
  static const Sign kClose = {"#...#", ".#.#.", "..#..", ".#.#.", "#...#"}, kFold = {"#####", "#####"};
  for (bool isLit : {false, true}) {
    const std::string state = isLit ? "_on" : "_off";
    AddPicture(files, "basic_interface\\sys_base" + state, DrawTitleMark(isLit));
    Canvas close = DrawPlate(11, 11, isLit ? Push::kLit : Push::kIdle, 3);
    DrawSignCentered(close, kClose, isLit ? 0xFFC0392B : kText);
    AddPicture(files, "basic_interface\\sys_close" + state, close);
    AddPicture(files, "basic_interface\\que_close" + state, close);
    Canvas fold = DrawPlate(11, 11, isLit ? Push::kLit : Push::kIdle, 3);
    DrawSignCentered(fold, kFold, kText, 1);
    AddPicture(files, "basic_interface\\sys_mini" + state, fold);
  }
}

// A box cut into eight pieces of one size.
void AddBox(SampleFiles& files) {
  constexpr int kPiece = 14, kSize = 3 * kPiece;
  Canvas box(kSize, kSize);
  DrawPanel(box, {0, 0, kSize, kSize}, kPaper, kRim, 5);
  DrawPanel(box, {2, 2, kSize - 2, kSize - 2}, kPaper, 0xFFEEDCB9, 3);
  constexpr char kAcross[] = {'l', 'm', 'r'}, kDown[] = {'u', 'm', 'd'};
  for (int row = 0; row < 3; ++row) {
    for (int column = 0; column < 3; ++column) {
      if (row == 1 && column == 1) continue;
      const int x = column * kPiece, y = row * kPiece;
      AddPicture(files, std::string("sysbox_") + kAcross[column] + kDown[row],
                 box.Part({x, y, x + kPiece, y + kPiece}));
    }
  }
}

// Corners of drop-down lists and menus, laid over boxes that windows paint themselves.
void AddSmallCorners(SampleFiles& files) {
  constexpr int kSize = 9, kPiece = 3;
  Canvas box(kSize, kSize);
  DrawPanel(box, {0, 0, kSize, kSize}, kPaper, kMenuEdge, 3);
  for (const char* folder : {"", "basic_interface\\"}) {
    for (bool isRight : {false, true}) {
      for (bool isLow : {false, true}) {
        const int x = isRight ? kSize - kPiece : 0, y = isLow ? kSize - kPiece : 0;
        AddPicture(files, FormatToString("%ssysboxs_%s%s", folder, isRight ? "r" : "l", isLow ? "d" : "u"),
                   box.Part({x, y, x + kPiece, y + kPiece}));
      }
    }
  }
}

}  // namespace

void AddFrames(SampleFiles& files) {
  constexpr int kWidth = 2 * kEnd + 1;
  AddBar(files, "basic_interface\\titlebar", "", DrawTitleBar(kWidth));
  const Canvas bar = DrawButtonBar(kWidth);
  for (const char* ending : {"", "1", "2", "3"}) AddBar(files, "basic_interface\\btnbar", ending, bar);
  AddTitleButtons(files);
  AddBox(files);
  AddSmallCorners(files);
  AddPicture(files, "win_msgbox", DrawWindow(280, 120));
  AddPicture(files, "win_msgbox1", DrawWindow(280, 146));
}

}  // namespace art
