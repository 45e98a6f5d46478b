#include "sample/ui/icons.h"
#include "sample/ui/makers.h"
#include "sample/ui/theme.h"
#include "sample/village/scenery.h"

// Pages of windows that need more than a frame.
namespace art {
namespace {

constexpr char kPageFolder[] = "basic_interface\\";

constexpr Scene kPond{.skyTop = 0xFF6FA8E4,
                      .skyLow = 0xFFFBE9D0,
                      .light = 0xFFFFF4D0,
                      .sun = {0.25f, 0.25f},
                      .sunSize = 12,
                      .land = 0xFF4D7A40,
                      .seed = 71,
                      .hasWindows = true};

void DrawView(Canvas& canvas, const Rect& rect, const Scene& scene) {
  const Canvas view = PaintScenery(scene, rect.Width(), rect.Height());
  const Shape frame = Block(static_cast<float>(rect.left), static_cast<float>(rect.top),
                            static_cast<float>(rect.Width()), static_cast<float>(rect.Height()), 6);
  canvas.Fill(frame.Grown(1), kBrown).Fill(frame, [&](float x, float y) {
    return view.Get(static_cast<int>(x) - rect.left, static_cast<int>(y) - rect.top);
  });
}

Canvas MakeDescription() {
  // Around the picture of the item.
  constexpr int kWidth = 88, kHeight = 114;
  Canvas frame(kWidth, kHeight);
  DrawPanel(frame, {7, 8, kWidth, kHeight}, Linear({0, 8}, kWhite, {0, kHeight}, kShade), kEdge, 6);
  return frame;
}

Canvas MakeCompanion() {
  constexpr int kWidth = 280, kHeight = 180;
  constexpr const char* kStats[] = {"Atk", "Matk", "Hit", "Crit", "Def", "Mdef", "Flee", "Aspd"};
  Canvas window = Canvas(kWidth, kHeight);
  DrawPanel(window, {0, 4, kWidth, kHeight});
  window.Draw(DrawTitleBar(kWidth), 0, 0);
  DrawPanel(window, {6, 21, 92, 172}, kWhite, kEdge, 4);
  for (int i = 0; i < 8; ++i) {
    const int y = 23 + 18 * i;
    window.Fill(Block(9, static_cast<float>(y), 32, 15, 3), kShade).TextCentered(9, 41, y + 2, kStats[i], kLabel, 11);
  }
  window.TextCentered(100, 116, 71, "HP", kLabel, 11).TextCentered(100, 116, 86, "SP", kLabel, 11);
  return window;
}

// Below a title bar: a title, how many may come in, who may, and a password.
Canvas MakeRoomForm(Tongue tongue) {
  constexpr int kWidth = 280, kHeight = 103, kTop = kTitleHeight;
  Canvas page(kWidth, kHeight);
  DrawPanel(page, {0, -4, kWidth, kHeight});
  page.Draw(DrawButtonBar(kWidth), 0, kHeight - kButtonBarHeight);
  const auto label = [&](int x, int y, const Words& words) { page.Text(x, y - kTop, Say(words, tongue), kLabel); };
  label(8, 26, {"제목", "Title"});
  label(8, 50, {"정원", "Limit"});
  label(154, 50, {"종류", "Kind"});
  label(8, 70, {"공개", "Entry"});
  label(154, 72, {"암호", "Key"});
  DrawWell(page, {43, 22 - kTop, 275, 42 - kTop}, 0xFFF2F2F2);
  DrawWell(page, {43, 46 - kTop, 140, 66 - kTop}, 0xFFF2F2F2);
  DrawWell(page, {180, 46 - kTop, 277, 66 - kTop}, 0xFFF2F2F2);
  DrawWell(page, {180, 68 - kTop, 274, 88 - kTop}, 0xFFF2F2F2);
  return page;
}

Canvas MakeQuestDetail(Tongue tongue) {
  constexpr int kWidth = 350, kHeight = 375;
  Canvas window = DrawWindow(kWidth, kHeight, Say({"퀘스트", "Quest"}, tongue));
  DrawPanel(window, {16, 21, 100, 126}, kWhite, kEdge, 5);
  window.Fill(Block(116, 78, 210, 1), kEdge);
  window.TextCentered(21, 328, 263, Say({"요약", "In Short"}, tongue), kLabel);
  DrawWell(window, {18, 128, 331, 256}, 0xFFFAFAFA);
  DrawWell(window, {18, 278, 331, 326}, 0xFFFAFAFA);
  DrawWell(window, {36, 340, 162, 360}, 0xFFF2F2F2);
  return window;
}

Canvas MakeQuestPage(Tongue tongue, bool hasQuest) {
  constexpr int kWidth = 383, kHeight = 370;
  Canvas page(kWidth, kHeight, kWhite);
  DrawPanel(page, {1, 1, kWidth - 1, kHeight - 1}, Linear({0, 0}, kPaper, {0, kHeight}, 0xFFFAF1DD), kEdge, 6);
  if (!hasQuest) {
    page.Draw(DrawIcon(*FindIcon("scroll"), 96), 143, 110, 0.35f);
    return page.TextCentered(0, kWidth, 216,
                             Say({"왼쪽에서 퀘스트를 고르세요.", "Choose a quest on the left."}, tongue), 0xFF9A8462);
  }
  page.Fill(Block(86, 33, 280, 1), kEdge).Fill(Block(14, 262, 270, 1), kEdge).Fill(Block(14, 343, 270, 1), kEdge);
  return page;
}

Canvas MakeQuestStart(Tongue tongue) {
  constexpr int kWidth = 574, kHeight = 367;
  Canvas page(kWidth, kHeight, kPaper);
  DrawView(page, {20, 16, 554, 160}, kPond);
  page.TextCentered(20, 380, 170, Say({"연못 마을에 오신 것을 환영합니다", "Welcome to Pond Village"}, tongue), kText,
                    13, true);
  DrawPanel(page, {40, 186, 350, 348}, kWhite, kEdge, 6);
  DrawPanel(page, {420, 210, 554, 358}, kShade, kEdge, 10);
  page.Draw(DrawIcon(*FindIcon("scroll"), 72), 451, 220);
  return page;
}

// A round button with an arrow.
Canvas MakeShortcut() {
  Canvas button(36, 36);
  return button.Fill(Circle(18, 18, 17.6f), 0xFF9C6A2C)
      .Fill(Circle(18, 18, 16), Linear({0, 2}, 0xFFFFF0BE, {0, 34}, 0xFFF2A93A))
      .Fill(Polygon({{9, 15}, {18, 15}, {18, 9}, {28, 18}, {18, 27}, {18, 21}, {9, 21}}), kText);
}

}  // namespace

void AddPages(SampleFiles& files) {
  const auto addWorded = [&](const char* name, const auto& draw) {
    AddWordedPicture(files, kPageFolder + std::string(name), draw);
  };
  AddPicture(files, kPageFolder + std::string("collection_bg"), MakeDescription());
  AddPicture(files, kPageFolder + std::string("homuninfo_bg"), MakeCompanion());
  addWorded("chatwin0_bg", MakeRoomForm);
  addWorded("quest_window", MakeQuestDetail);
  addWorded("questInfoBackGround", [](Tongue tongue) { return MakeQuestPage(tongue, true); });
  AddWordedPicture(files, "questitem\\questInfoBackGround_NO",
                   [](Tongue tongue) { return MakeQuestPage(tongue, false); });
  AddWordedPicture(files, "questitem\\main_sample_title", MakeQuestStart);
  AddPicture(files, "questitem\\shortcut_1", MakeShortcut());

  // The head of a chapter list.
  Canvas episode(180, 20);
  DrawPanel(episode, {0, 0, 180, 20}, Linear({0, 0}, 0xFFE4F1D6, {0, 20}, 0xFFBBD99B), 0xFF7FA764, 5);
  AddPicture(files, "questitem\\pond_village", episode);

  Canvas duel(185, 130);
  DrawView(duel, {1, 1, 184, 129}, kPond);
  const Canvas sword = DrawIcon(*FindIcon("sword"), 60);
  AddPicture(files, "battle_field\\pond_duel", duel.Draw(sword, 62, 36).Draw(sword.Mirrored(), 62, 36));
}

}  // namespace art
