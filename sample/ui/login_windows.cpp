#include <algorithm>
#include <cmath>

#include "base/text.h"
#include "sample/paint/logo.h"
#include "sample/ui/makers.h"
#include "sample/ui/theme.h"
#include "sample/village/scenery.h"

namespace art {
namespace {

constexpr Scene kMeadow{.skyTop = 0xFF7DB4EA,
                        .skyLow = 0xFFFDF0DC,
                        .light = 0xFFFFF6D8,
                        .sun = {0.80f, 0.30f},
                        .sunSize = 9,
                        .land = 0xFF5D8E4B,
                        .seed = 61};

// A little stage on which a character stands; the feet come to the given height.
void DrawStage(Canvas& canvas, const Rect& rect, int feet) {
  const auto x = static_cast<float>(rect.left), y = static_cast<float>(rect.top);
  const auto w = static_cast<float>(rect.Width()), h = static_cast<float>(rect.Height());
  const float ground = static_cast<float>(feet) - 12;
  DrawPanel(canvas, rect, Linear({0, y}, 0xFFD9EBFB, {0, ground}, 0xFFFFF8E8), kEdge, 5);
  const Shape inside = Block(x + 1, y + 1, w - 2, h - 2, 4);
  const Shape hill = Ellipse(x + w / 2, ground + h * 0.62f, w * 0.85f, h * 0.62f) & inside;
  canvas.Fill(hill, Linear({0, ground}, 0xFFCFE5A6, {0, y + h}, 0xFFA9CD84));
  canvas.Fill(Ellipse(x + w / 2, static_cast<float>(feet), std::min(w * 0.26f, 26.0f), 6), 0x38355022, 3);
  for (int i = 0; i < 7; ++i) {
    const float fx = x + 8 + (w - 16) * static_cast<float>(i * 37 % 100) / 100;
    const float fy = ground + 9 + static_cast<float>(i * 53 % 23);
    if (std::abs(fx - x - w / 2) < w * 0.24f || fy > y + h - 4) continue;
    canvas.Fill(Circle(fx, fy, 1.6f), i % 2 ? 0xFFFFFFFF : 0xFFFFD66B).Fill(Circle(fx, fy, 0.7f), 0xFFE9A13B);
  }
}

// What a value beside it means: right-aligned on a small plate.
void DrawLabel(Canvas& canvas, const Rect& rect, std::string_view text) {
  canvas.Fill(Block(static_cast<float>(rect.left), static_cast<float>(rect.top), static_cast<float>(rect.Width()),
                    static_cast<float>(rect.Height()), 3),
              kShade);
  canvas.TextCentered(rect.left, rect.right, rect.top + 1, text, kLabel);
}

Canvas MakeServerList(Tongue tongue, const Words& title) {
  Canvas window = DrawWindow(280, 200, Say(title, tongue));
  DrawWell(window, {11, 21, 269, 168}, 0xFFF0F0F0);
  return window;
}

Canvas MakeLogin(Tongue tongue) {
  Canvas window = DrawWindow(280, 120, Say({"로그인", "Login"}, tongue));
  constexpr Words kLabels[] = {{"아이디", "Account"}, {"비밀번호", "Password"}};
  for (int i = 0; i < 2; ++i) {
    const int y = 30 + 32 * i;
    DrawLabel(window, {20, y, 84, y + 16}, Say(kLabels[i], tongue));
    DrawWell(window, {90, y - 2, 194, y + 18}, 0xFFF2F2F2);
  }
  return window;
}

Canvas MakeSaveBox(Tongue tongue, bool isSet) {
  Canvas box(42, 12, kPaper);
  DrawTickBox(box, 0, 1, isSet);
  return box.Text(14, 0, Say({"저장", "Save"}, tongue), kText);
}

Canvas MakeCharacterChoice(Tongue tongue) {
  constexpr int kWidth = 576, kHeight = 358;
  Canvas window = DrawWindow(kWidth, kHeight, Say({"캐릭터 선택", "Choose Your Character"}, tongue));
  for (int i = 0; i < 3; ++i) DrawStage(window, {56 + 163 * i, 40, 194 + 163 * i, 182}, 157);

  constexpr Words kLabels[] = {{"이름", "Name"}, {"직업", "Job"}, {"레벨", "Level"}, {"경험치", "Exp"},
                               {"HP", "HP"},     {"SP", "SP"},    {"STR", "STR"},    {"AGI", "AGI"},
                               {"VIT", "VIT"},   {"INT", "INT"},  {"DEX", "DEX"},    {"LUK", "LUK"}};
  DrawPanel(window, {12, 201, 304, 324}, kWhite, kEdge, 4);
  for (int i = 0; i < 12; ++i) {
    const int x = 69 + 144 * (i / 6), y = 206 + 16 * (i % 6);
    DrawLabel(window, {x - 51, y - 1, x - 5, y + 14}, Say(kLabels[i], tongue));
    window.Fill(Block(static_cast<float>(x), static_cast<float>(y) + 13, 86, 1), kShade);
  }
  DrawLabel(window, {18, 301, 64, 316}, Say({"위치", "Place"}, tongue));

  // A view from the village, below the counter of the slots.
  constexpr int kViewWidth = 248, kViewHeight = 100;
  const Canvas view = PaintScenery(kMeadow, kViewWidth, kViewHeight);
  const Shape frame = Block(316, 222, kViewWidth, kViewHeight, 5);
  return window.Fill(frame.Grown(1), kEdge).Fill(frame, [&](float x, float y) {
    return view.Get(static_cast<int>(x) - 316, static_cast<int>(y) - 222);
  });
}

// Around the character that is chosen; the middle stays free.
Canvas MakeChosenFrame() {
  constexpr float kWidth = 138, kHeight = 142;
  Canvas frame(static_cast<int>(kWidth), static_cast<int>(kHeight));
  const Shape inside = Block(4, 4, kWidth - 8, kHeight - 8, 3);
  frame.Fill(Block(0, 0, kWidth, kHeight, 5) - inside, 0xFFB8761F);
  frame.Fill(Block(1, 1, kWidth - 2, kHeight - 2, 4) - inside.Grown(1),
             Linear({0, 0}, 0xFFFFF2BE, {0, kHeight}, 0xFFF3AA36));
  for (float x : {0.0f, kWidth}) {
    for (float y : {0.0f, kHeight}) {
      const Shape corner =
          Block(0, 0, kWidth, kHeight, 5) & Polygon({{x, y - 15}, {x + 15, y}, {x, y + 15}, {x - 15, y}});
      frame.Fill(corner, 0xFFB8761F).Fill(corner.Grown(-1), 0xFFFFD978);
    }
  }
  return frame;
}

// Lies below the title bar.
Canvas MakeCreation(Tongue tongue) {
  constexpr int kWidth = 150, kHeight = 269, kTop = kTitleHeight;
  Canvas page(kWidth, kHeight);
  DrawPanel(page, {0, -4, kWidth, kHeight});
  DrawStage(page, {37, 25 - kTop, 107, 136 - kTop}, 123 - kTop);
  DrawLabel(page, {6, 143 - kTop, 37, 159 - kTop}, Say({"이름", "Name"}, tongue));
  page.TextCentered(0, kWidth, 174 - kTop, Say({"머리 모양", "Hair Style"}, tongue), kText);
  page.TextCentered(0, kWidth, 214 - kTop, Say({"머리 색", "Hair Colour"}, tongue), kText);
  return page;
}

Canvas MakeNameEdit() {
  Canvas edit(100, 18);
  DrawWell(edit, {0, 0, 100, 18});
  return edit;
}

Canvas MakeRename(Tongue tongue) {
  Canvas window = DrawWindow(184, 105, Say({"이름 변경", "New Name"}, tongue));
  DrawLabel(window, {12, 45, 56, 61}, Say({"새 이름", "Name"}, tongue));
  return window;
}

// Characters of several servers, of whom some may stay.
Canvas MakeMerge(Tongue tongue, int width, int perRow) {
  Canvas window = DrawWindow(width, 400, Say({"캐릭터 고르기", "Choose Who Stays"}, tongue));
  window.TextCentered(0, width, 36,
                      Say({"함께 갈 캐릭터를 아홉 명까지 골라 주세요. 나머지 캐릭터는 사라집니다.",
                           "Choose up to nine characters who come along. The others will be gone."},
                          tongue),
                      kText);
  for (int row = 0; row < 2; ++row) {
    for (int column = 0; column < perRow; ++column) {
      const int x = 28 + 81 * column, y = 72 + 149 * row;
      DrawStage(window, {x, y, x + 79, y + 137}, y + 119);
    }
  }
  return window;
}

// Fills the screen before anything else.
Canvas MakeWarning(Tongue tongue, const Words& title, std::initializer_list<Words> lines) {
  constexpr int kWidth = 1024, kHeight = 768;
  Canvas screen(kWidth, kHeight, 0xFF202848);
  const auto center = [&](const Canvas& picture, int y) { screen.Draw(picture, (kWidth - picture.Width()) / 2, y); };
  center(DrawLogo(42), 58);
  screen.Fill(Block(144, 154, 736, 208, 13), 0xFFD9A754).Fill(Block(147, 157, 730, 202, 11), 0xFF182038);
  center(MakeSmoothText(Say(title, tongue), 26, 0xFFFFD98A), 176);
  int y = 230;
  for (const Words& line : lines) {
    center(MakeSmoothText(Say(line, tongue), 21, 0xFFF3EBDD), y);
    y += 36;
  }
  return screen;
}

}  // namespace

void AddLoginWindows(SampleFiles& files) {
  const auto add = [&](const char* name, const auto& draw) {
    AddWordedPicture(files, std::string("login_interface\\") + name, draw);
  };
  add("win_service", [](Tongue tongue) { return MakeServerList(tongue, {"서버 선택", "Choose a Server"}); });
  add("win_selectmap", [](Tongue tongue) { return MakeServerList(tongue, {"지역 선택", "Choose a Region"}); });
  add("win_login", MakeLogin);
  add("chk_saveon", [](Tongue tongue) { return MakeSaveBox(tongue, true); });
  add("chk_saveoff", [](Tongue tongue) { return MakeSaveBox(tongue, false); });
  add("win_select2", MakeCharacterChoice);
  add("win_make2", MakeCreation);
  add("change_name", MakeRename);
  add("selCharForIntergration", [](Tongue tongue) { return MakeMerge(tongue, 540, 6); });
  add("selCharForIntergration2", [](Tongue tongue) { return MakeMerge(tongue, 783, 9); });
  add("warning", [](Tongue tongue) {
    return MakeWarning(
        tongue, {"즐거운 여행을 위하여", "For a Happy Journey"},
        {{"한 시간마다 잠시 쉬어 가세요. 모험은 기다려 줍니다.", "Rest a little every hour. Adventures wait."},
         {"비밀번호는 누구에게도 알려 주지 마세요.", "Tell nobody your password, whoever asks."},
         {"다른 여행자에게 친절하게 대해 주세요.", "Be kind to the other travellers."}});
  });
  add("warning2", [](Tongue tongue) {
    return MakeWarning(
        tongue, {"리플레이", "Replays"},
        {{"녹화된 모험을 다시 봅니다.", "You are about to watch a recorded adventure."},
         {"등장하는 이들의 이름과 대화를 존중해 주세요.", "Respect the names and words of those you meet."}});
  });
  AddPicture(files, "login_interface\\box_select", MakeChosenFrame());
  AddPicture(files, "login_interface\\name-edit", MakeNameEdit());
  AddPicture(files, "login_interface\\win_transbtn", Canvas(138, 20));

  // On characters whose owners may change something.
  Canvas mark(18, 18);
  mark.Fill(Star(9, 9, 9, 4.2f, 5), 0xFFB8761F).Fill(Star(9, 9, 7.4f, 3.4f, 5), 0xFFFFD24F);
  AddPicture(files, "Add_Ons", mark);
}

}  // namespace art
