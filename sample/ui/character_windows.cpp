#include "sample/ui/icons.h"
#include "sample/ui/makers.h"
#include "sample/ui/theme.h"

// The player's own windows: basic information, status, equipment, skills.
namespace art {
namespace {

constexpr char kFolder[] = "basic_interface\\";

void Add(SampleFiles& files, const char* name, const Canvas& picture) {
  AddPicture(files, std::string(kFolder) + name, picture);
}

Canvas MakeBasicInfo() {
  constexpr int kWidth = 220, kHeight = 134;
  Canvas window(kWidth, kHeight);
  DrawPanel(window, {0, 4, kWidth, kHeight});
  window.Fill(Block(8, 81, kWidth - 16, 1), kShade)
      .Fill(Block(1, 113, kWidth - 2, kHeight - 114, 2), Linear({0, 113}, kPaper, {0, kHeight}, kShade));
  return window;
}

void DrawRowLabel(Canvas& window, int x, int y, int width, std::string_view text) {
  window.Fill(Block(static_cast<float>(x), static_cast<float>(y), static_cast<float>(width), 14, 3), kShade)
      .TextCentered(x, x + width, y + 1, text, kLabel, 11);
}

// Hangs below the equipment.
Canvas MakeStatus() {
  constexpr int kWidth = 280, kHeight = 103;
  Canvas window(kWidth, kHeight);
  DrawPanel(window, {0, -4, kWidth, kHeight});
  constexpr const char* kStats[] = {"Str", "Agi", "Vit", "Int", "Dex", "Luk"};
  for (int i = 0; i < 6; ++i) DrawRowLabel(window, 6, 5 + 16 * i, 28, kStats[i]);
  constexpr const char* kLeft[] = {"Atk", "Matk", "Hit", "Crit"};
  constexpr const char* kRight[] = {"Def", "Mdef", "Flee", "Aspd"};
  for (int i = 0; i < 4; ++i) {
    DrawRowLabel(window, 107, 5 + 16 * i, 30, kLeft[i]);
    DrawRowLabel(window, 197, 5 + 16 * i, 30, kRight[i]);
  }
  DrawRowLabel(window, 107, 69, 74, "Status Point");
  DrawRowLabel(window, 107, 85, 36, "Guild");
  return window;
}

constexpr int kSlotHeight = 26;

void DrawSlot(Canvas& canvas, int x, int y, const Icon* hint) {
  DrawWell(canvas, {x, y, x + 26, y + 26}, kHollow);
  if (hint) canvas.Draw(DrawIcon(*hint, 20), x + 3, y + 3, 0.22f);
}

// Ten slots around the figure, whose feet stand 18 pixels above the lower edge.
Canvas MakeEquipment(bool isOwn) {
  constexpr int kWidth = 280, kHeight = 130;
  // From top to bottom.
  constexpr const char* kLeft[] = {"hat", "scarf", "sword", "cape", "ring"};
  constexpr const char* kRight[] = {"glasses", "coat", "shield", "boots", "ring"};
  Canvas page(kWidth, kHeight, kPaper);
  for (int edge : {0, kWidth - 1}) {
    for (int y = 0; y < kHeight; ++y) page.Set(edge, y, kEdge);
  }
  page.Fill(Block(107, 4, 66, kHeight - 8, 6), Linear({0, 4}, 0xFFE6F1FB, {0, 96}, 0xFFFFFAEE));
  page.Fill(Ellipse(140, 122, 44, 22) & Block(107, 4, 66, kHeight - 8, 6), 0xFFC3DE9C)
      .Fill(Ellipse(141, 112, 17, 4), 0x40355022, 3);
  for (int i = 0; i < 5; ++i) {
    DrawSlot(page, 5, kSlotHeight * i, FindIcon(kLeft[i]));
    DrawSlot(page, 249, kSlotHeight * i, FindIcon(kRight[i]));
    page.Fill(Block(33, static_cast<float>(kSlotHeight * i) + 25, 70, 1), kShade)
        .Fill(Block(177, static_cast<float>(kSlotHeight * i) + 25, 70, 1), kShade);
  }
  if (isOwn) DrawSlot(page, 114, kSlotHeight, FindIcon("arrow"));
  return page;
}

// Clothes that are only for show.
Canvas MakeCostume() {
  return MakeEquipment(true).Fill(Star(160, 13, 7, 3.2f, 5), 0xFFB8761F).Fill(Star(160, 13, 5.6f, 2.5f, 5), 0xFFFFD24F);
}

// Two arrows that point at a slot.
Canvas MakeSlotMark() {
  Canvas mark(28, 9);
  for (bool isRight : {false, true}) {
    const Sign& arrow = GetArrow(isRight ? '<' : '>');
    for (int dx : {-1, 0, 1}) {
      for (int dy : {-1, 0, 1}) DrawSign(mark, (isRight ? 23 : 1) + dx, 1 + dy, arrow, 0xFF8A4B12);
    }
    DrawSign(mark, isRight ? 23 : 1, 1, arrow, 0xFFFFB52E);
  }
  return mark;
}

Canvas MakeArrow(char direction) {
  Canvas arrow = DrawPlate(11, 11, Push::kIdle, 3);
  DrawSignCentered(arrow, GetArrow(direction, true), 0xFF2F6DB5);
  return arrow;
}

Canvas MakeViewMark(bool isOpen) {
  Canvas mark = DrawPlate(9, 9, Push::kIdle, 2);
  DrawSignCentered(mark, GetArrow(isOpen ? '^' : 'v', true), kText);
  return mark;
}

// Raises a skill by one level.
Canvas MakeRaiseButton(Push push) {
  static const Sign kUp = {"...##...", "..####..", ".######.", "########",
                           "...##...", "...##...", "...##...", "...##..."};
  Canvas button = DrawPlate(24, 24, push, 5);
  DrawSignCentered(button, kUp, push == Push::kPressed ? 0xFF2C6A27 : 0xFF4C9A3F, GetSink(push));
  return button;
}

// Lies over the figure's legs: only a small badge at its right end can be seen.
Canvas MakeFigureButton(int width, Push push, const Sign& sign) {
  constexpr int kHeight = 20, kBadge = 13;
  Canvas badge = DrawPlate(kBadge, kBadge, push);
  DrawSignCentered(badge, sign, kText);
  return Canvas(width, kHeight).Draw(badge, width - kBadge, (kHeight - kBadge) / 2);
}

// Told to the player in a corner of the screen.
Canvas MakeNotice(Push push, const char* icon) {
  constexpr int kSize = 43;
  Canvas notice(kSize, kSize);
  const bool isPressed = push == Push::kPressed;
  notice.Fill(Circle(21.5f, 21.5f, 21), 0xFF9C6A2C)
      .Fill(Circle(21.5f, 21.5f, 19.5f), Linear({0, 2}, isPressed ? 0xFFE9B860 : 0xFFFFF3C8, {0, 41}, 0xFFF2B249))
      .Fill(Circle(21.5f, 21.5f, 16), isPressed ? 0xFFFFE7B4 : kPaper);
  return notice.Draw(DrawIcon(*FindIcon(icon), 28), 8, 8 + GetSink(push));
}

}  // namespace

void AddCharacterWindows(SampleFiles& files) {
  Add(files, "basewin_bg2", MakeBasicInfo());
  Add(files, "viewon", MakeViewMark(false));
  Add(files, "viewoff", MakeViewMark(true));
  Add(files, "statwin_bg", MakeStatus());
  Add(files, "arw_left", MakeArrow('<'));
  Add(files, "arw_right", MakeArrow('>'));

  Add(files, "titlebar_fix", DrawTitleBar(280));
  Add(files, "equipwin_bg", MakeEquipment(false));
  Add(files, "equipwin_bg2", MakeEquipment(true));
  Add(files, "equipwin_bg3", DrawButtonBar(280).Part({0, 1, 280, kButtonBarHeight}));
  Add(files, "equipwin_costume", MakeCostume());
  Add(files, "item_invert", MakeSlotMark());
  const Sign letGo = {"#...#", ".#.#.", "..#..", ".#.#.", "#...#"},
             cart = {"#......", "#######", "#.#.#.#", "#######", ".#...#."};
  Add(files, "btn_off", MakeFigureButton(36, Push::kIdle, letGo));
  Add(files, "btn_items_off", MakeFigureButton(28, Push::kIdle, cart));
  Add(files, "btn_items_on", MakeFigureButton(28, Push::kLit, cart));

  constexpr const char* kRaise[] = {"skill_up_a", "skill_up_b", "skill_up_c"};
  for (int i = 0; i < 3; ++i) Add(files, kRaise[i], MakeRaiseButton(static_cast<Push>(i)));

  Add(files, "lv_up_off", MakeNotice(Push::kIdle, "star"));
  Add(files, "lv_up_on", MakeNotice(Push::kPressed, "star"));
  Add(files, "quest_off", MakeNotice(Push::kIdle, "scroll"));
  Add(files, "quest_on", MakeNotice(Push::kPressed, "scroll"));
  Add(files, "nc_quest_On", MakeNotice(Push::kLit, "call"));
}

}  // namespace art
