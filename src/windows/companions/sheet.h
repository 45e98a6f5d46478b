#pragma once

#include <array>
#include <initializer_list>
#include <string>
#include <string_view>

#include "base/rect.h"

class CSprRes;
class UIWindow;
struct CActMotion;

// What the windows of companions and monsters are written and drawn with.

struct SheetText {
  enum Style { kWords, kNumber, kRightNumber };  // x is where the last ends

  int x, y;
  std::string text;
  Style style = kWords;
};
void DrawSheet(UIWindow& window, std::initializer_list<SheetText> texts);

// The message of the first rung that reaches the value; "unknown" below 0 and above the last.
struct LadderRung {
  int upTo, message;
};
const char* GetLadderWord(std::initializer_list<LadderRung> ladder, int value);

// What homunculus and mercenary have alike. The values of the bars are followed, not copied.
void MakeFighterBars(UIWindow& window, const int& hp, const int& maxHp, const int& sp, const int& maxSp);
void DrawFighterSheet(UIWindow& window, int title, const std::array<int, 8>& stats, int level);
void DrawFighterPoints(UIWindow& window, int hp, int maxHp, int sp, int maxSp);

// A monster as it stands, cut at the area's edges. The function tells where in the area its feet are; a layer that
// would begin before the area is moved into it.
using PlaceFigure = Point (*)(const CSprRes& sprite, const CActMotion& motion);
void DrawMonster(UIWindow& window, int job, Rect area, PlaceFigure place);
