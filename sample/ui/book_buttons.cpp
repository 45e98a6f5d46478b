#include <vector>

#include "sample/figures/doll_files.h"
#include "sample/ui/makers.h"
#include "sample/ui/theme.h"

// The buttons of books are sprites.
namespace art {
namespace {

constexpr int kBookButtonSide = 20;

Canvas MakeSignButton(const Sign& sign, Color color) {
  Canvas button = DrawPlate(kBookButtonSide, kBookButtonSide, Push::kIdle);
  DrawSignCentered(button, sign, color);
  return button;
}

// A leaf on its way from right to left; at step 0 all lie flat.
Canvas MakeOpenBook(int step) {
  Canvas book(24, kBookButtonSide);
  book.Fill(Block(0, 3, 24, 16, 2), 0xFF9C4A32).Fill(Block(2, 3, 20, 13, 1), kPaper).Fill(Block(11, 3, 2, 14), kEdge);
  for (const float y : {6.f, 9.f, 12.f}) book.Fill(Block(4, y, 6, 1), kBrown).Fill(Block(14, y, 6, 1), kBrown);
  if (step == 0) return book;
  constexpr float kLeaves[][2] = {{12, 8}, {12, 4}, {8, 4}, {4, 8}};
  const auto [x, width] = kLeaves[step - 1];
  return book.Fill(Block(x, 0, width, 15, 1), kBrown).Fill(Block(x + 1, 1, width - 2, 13), kWhite);
}

void AddBookButton(SampleFiles& files, const std::string& name, const std::vector<Canvas>& pictures) {
  SpriteFile sprite;
  sprite.trueColor = pictures;
  ActionFile actions;
  CActAction& action = actions.actions.emplace_back();
  for (int i = 0; i < std::ssize(pictures); ++i) {
    CActMotion& motion = action.emplace_back();
    motion.event = -1;
    motion.layers.push_back({.image = i, .imageType = 1});
  }
  AddSprite(files, "book\\" + name, sprite, actions);
}

}  // namespace

void AddBookButtons(SampleFiles& files) {
  const Sign ribbon = {"######", "######", "######", "######", "######", "######", "######", "##..##", "#....#"};
  const Sign cross = {"##....##", "###..###", ".######.", "..####..", "..####..", ".######.", "###..###", "##....##"};
  AddBookButton(files, "책읽기", {MakeOpenBook(0), MakeOpenBook(1), MakeOpenBook(2), MakeOpenBook(3), MakeOpenBook(4)});
  AddBookButton(files, "책갈피", {MakeSignButton(ribbon, kRose)});
  AddBookButton(files, "책왼쪽", {MakeSignButton(GetArrow('<'), kText)});
  AddBookButton(files, "책오른쪽", {MakeSignButton(GetArrow('>'), kText)});
  AddBookButton(files, "책닫기", {MakeSignButton(cross, kText)});
}

}  // namespace art
