#include "base/text.h"
#include "sample/ui/icons.h"
#include "sample/ui/makers.h"
#include "sample/ui/theme.h"

// Edges, slots and tabs of windows that list things.
namespace art {
namespace {

constexpr char kListFolder[] = "basic_interface\\";

void Add(SampleFiles& files, const std::string& name, const Canvas& picture) {
  AddPicture(files, kListFolder + name, picture);
}

Canvas MakeListEdge(bool isRight) {
  constexpr int kWidth = 20, kHeight = 8;
  Canvas edge(kWidth, kHeight, kPaper);
  for (int y = 0; y < kHeight; ++y) edge.Set(isRight ? kWidth - 1 : 0, y, kEdge);
  return edge;
}

Canvas MakeSlot(Color inside) {
  constexpr int kSize = 32;
  Canvas slot(kSize, kSize, kPaper);
  DrawWell(slot, {1, 1, kSize - 1, kSize - 1}, inside);
  return slot;
}

// Tabs below each other at the left edge of a list; the chosen one is open towards it.
Canvas MakeTabs(int count, int chosen, const char* const* icons) {
  constexpr int kWidth = 20, kHeight = 82;
  Canvas tabs(kWidth, kHeight);
  const int height = kHeight / count;
  for (int i = 0; i < count; ++i) {
    const bool isChosen = i == chosen;
    const int left = isChosen ? 0 : 2;
    DrawPanel(tabs, {left, i * height, kWidth + 6, (i + 1) * height}, isChosen ? kPaper : 0xFFEBD5AE, kBrown, 5);
    if (!isChosen) tabs.Fill(Block(kWidth - 1, static_cast<float>(i * height), 1, static_cast<float>(height)), kEdge);
    tabs.Draw(DrawIcon(*FindIcon(icons[i]), 15), left + 3, i * height + (height - 15) / 2, isChosen ? 1 : 0.6f);
  }
  return tabs;
}

void AddTabs(SampleFiles& files) {
  struct Set {
    const char* name;
    int count;
    const char* icons[4];
  };
  for (const Set& set :
       {Set{"tab_itm", 3, {"red bottle", "shield", "box"}},
        Set{"tab_itm_ex", 4, {"red bottle", "shield", "box", "star"}}, Set{"tab_cmd", 3, {"sword", "hand", "speech"}},
        Set{"tab_que", 3, {"call", "scroll", "book"}}}) {
    for (int i = 0; i < set.count; ++i) {
      Add(files, FormatToString("%s_%02d", set.name, i + 1), MakeTabs(set.count, i, set.icons));
    }
  }
}

// Buttons for what can be done with friends and party members, on a strip of their own.
void AddMessengerButtons(SampleFiles& files) {
  constexpr const char* kIcons[] = {"scroll", "speech", "eye",   "unknown", "axe",
                                    "lock",   "hand",   "heart", "boots",   "star"};
  for (int i = 0; i < 10; ++i) {
    constexpr const char* kEndings[] = {"", "_a", "_b"};
    for (int state = 0; state < 3; ++state) {
      const Push push = static_cast<Push>(state);
      Canvas button = DrawPlate(24, 20, push);
      button.Draw(DrawIcon(*FindIcon(kIcons[i]), 16), 4, 2 + GetSink(push));
      Add(files, FormatToString("mesbtn_0%d%s", i + 1, kEndings[state]), button);
    }
  }
  constexpr int kWidth = 21, kHeight = 22, kPiece = 7;
  Canvas strip(kWidth, kHeight, Linear({0, 0}, kShade, {0, kHeight}, kPaper));
  for (int y = 0; y < kHeight; ++y) {
    strip.Set(0, y, kEdge);
    strip.Set(kWidth - 1, y, kEdge);
  }
  for (int x = 0; x < kWidth; ++x) strip.Set(x, 0, kEdge);
  constexpr const char* kPieces[] = {"mesbtn_left", "mesbtn_mid", "mesbtn_right"};
  for (int i = 0; i < 3; ++i) Add(files, kPieces[i], strip.Part({i * kPiece, 0, (i + 1) * kPiece, kHeight}));
}

// Windows with tabs at their side have bars of their own: ends of 12 pixels, a middle of 5.
void AddSideBars(SampleFiles& files) {
  constexpr int kEnd = 12, kMid = 5, kWidth = 2 * kEnd + kMid;
  struct Bar {
    const char* name;
    Canvas picture;
  };
  for (const Bar& bar : {Bar{"skill_upbar", DrawTitleBar(kWidth)}, Bar{"skill_botbar", DrawButtonBar(kWidth)}}) {
    const int height = bar.picture.Height();
    Add(files, std::string(bar.name) + "_left", bar.picture.Part({0, 0, kEnd, height}));
    Add(files, std::string(bar.name) + "_mid", bar.picture.Part({kEnd, 0, kEnd + kMid, height}));
    Add(files, std::string(bar.name) + "_right", bar.picture.Part({kEnd + kMid, 0, kWidth, height}));
  }
}

Canvas MakeFoldMark(bool isPlus) {
  static const Sign kPlus = {"..#..", "..#..", "#####", "..#..", "..#.."}, kMinus = {"#####"};
  Canvas mark = DrawPlate(11, 11, Push::kIdle, 3);
  DrawSignCentered(mark, isPlus ? kPlus : kMinus, kText);
  return mark;
}

Canvas MakeUnfoldMark(char direction) {
  Canvas mark(13, 9);
  DrawSignCentered(mark, GetArrow(direction), 0xFF9A6A2C);
  return mark;
}

// The corner by which a window is pulled larger.
Canvas MakeGrip() {
  constexpr int kSize = 16;
  Canvas grip(kSize, kSize);
  for (int line = 0; line < 3; ++line) {
    for (int i = 0; i <= 3 + 3 * line; ++i) {
      const int x = 12 - i, y = 12 - (3 + 3 * line) + i;
      grip.Set(x, y, 0xFFB28A52);
      grip.Set(x, y + 1, kWhite);
    }
  }
  return grip;
}

Canvas MakeNewMark() {
  static const Sign kNew = {"#...#.####.#...#", "##..#.#....#...#", "#.#.#.###..#.#.#", "#..##.#....##.##",
                            "#...#.####.#...#"};
  Canvas mark(24, 9);
  mark.Fill(Block(0, 0, 24, 9, 3), 0xFFE0503E);
  DrawSign(mark, 4, 2, kNew, kWhite);
  return mark;
}

// For the cards in a piece of equipment; a closed slot takes none.
Canvas MakeCardSlot(bool isOpen) {
  Canvas slot(24, 24);
  DrawWell(slot, {1, 1, 23, 23}, isOpen ? kWhite : 0xFFE4DCCB);
  if (isOpen) return slot.Draw(DrawIcon(*FindIcon("card"), 18), 3, 3, 0.25f);
  return slot.Fill(Line({7, 7}, {17, 17}, 2), 0xFFB5A68B).Fill(Line({17, 7}, {7, 17}, 2), 0xFFB5A68B);
}

}  // namespace

void AddLists(SampleFiles& files) {
  Add(files, "itemwin_left", MakeListEdge(false));
  Add(files, "itemwin_right", MakeListEdge(true));
  Add(files, "itemwin_mid", MakeSlot(kHollow));
  AddPicture(files, "ExMacro\\no_item", MakeSlot(0xFFF3C9BE));
  Add(files, "no_skill", MakeSlot(kHollow).Part({4, 4, 28, 28}));
  Add(files, "new_item", MakeNewMark());
  for (int view = 0; const char* icon : {"red bottle", "card", "box", "shield", "sword", "arrow", "lock", "eye"}) {
    Add(files, FormatToString("store_view_%d", view++), DrawIcon(*FindIcon(icon), 16));
  }
  AddTabs(files);
  AddMessengerButtons(files);
  AddSideBars(files);
  Add(files, "battle_option_b", MakeFoldMark(true));
  Add(files, "wnd_mini_b", MakeFoldMark(false));
  Add(files, "txtdown_btn_a", MakeUnfoldMark('v'));
  Add(files, "txtup_btn_a", MakeUnfoldMark('>'));
  AddPicture(files, "btn_resize", MakeGrip());
  AddPicture(files, "empty_card_slot", MakeCardSlot(true));
  AddPicture(files, "disable_card_slot", MakeCardSlot(false));
}

}  // namespace art
