#include "ui/window.h"

#include <gtest/gtest.h>

#include "base/clock.h"
#include "render/dc/dc.h"
#include "ui/frame_window.h"
#include "ui/text/text_markup.h"

namespace {

// One colour all over, and a note of what happens to it.
class Plain : public UIWindow {
 public:
  explicit Plain(std::uint32_t color = 0, bool canFocus = false) : m_color(color), m_canFocus(canFocus) {}
  void OnDraw() override { ClearDC(ToColorRef(Argb(m_color))); }
  bool CanFocus() const override { return m_canFocus; }

  std::uint32_t m_color;
  bool m_canFocus;
};

class Frame : public UIFrameWnd {
 public:
  MsgArg SendMsg(UIWindow* sender, int message, MsgArg a, MsgArg b, MsgArg c, MsgArg d) override {
    if (message == UM_COMMAND) commands.push_back(static_cast<int>(a));
    return UIFrameWnd::SendMsg(sender, message, a, b, c, d);
  }
  std::vector<int> commands;
};

std::uint32_t PixelAt(const UIWindow& window, int x, int y) { return window.m_dc->GetBits()[y * window.m_w + x]; }

}  // namespace

TEST(Window, BringsWhatChangesToTheScreen) {
  Plain root(0x111111);
  root.Create(10, 10);
  EXPECT_EQ(PixelAt(root, 0, 0), kColorKey.value);
  auto* panel = root.MakeChild<Plain>(1, 1, 8, 8, 0x222222);
  auto* button = panel->MakeChild<Plain>(1, 1, 2, 2, 0x333333);
  root.MakeChild<Plain>(3, 3, 4, 4, 0x444444);
  auto* outside = root.MakeChild<Plain>(-1, 0, 3, 3, 0x555555);
  root.DrawChildren(false);
  EXPECT_EQ(PixelAt(root, 0, 0), 0x111111u);
  EXPECT_EQ(PixelAt(root, 1, 1), 0x222222u);
  EXPECT_EQ(PixelAt(root, 2, 2), 0x333333u);
  EXPECT_EQ(PixelAt(root, 3, 3), 0x444444u) << "the later sibling lies on top";

  EXPECT_FALSE(root.DrawChildren(false)) << "nothing has changed";
  button->m_color = 0x666666;
  button->Invalidate();
  EXPECT_TRUE(root.DrawChildren(false));
  EXPECT_EQ(PixelAt(root, 2, 2), 0x666666u) << "a control inside a control";
  EXPECT_EQ(PixelAt(root, 3, 3), 0x444444u) << "still on top";

  panel->SetShow(0);
  outside->Move(0, 0);
  root.InvalidateAll();
  EXPECT_FALSE(panel->m_isDirty);
  root.DrawChildren(false);
  EXPECT_EQ(PixelAt(root, 8, 8), 0x111111u);
  EXPECT_EQ(PixelAt(root, 0, 0), 0x555555u);
  root.Resize(10, 10);
  EXPECT_EQ(PixelAt(root, 0, 0), kColorKey.value);
  EXPECT_TRUE(root.m_isDirty);
}

TEST(Window, FindsWhatLiesUnderAPoint) {
  Plain root;
  root.Create(100, 100);
  root.Move(10, 20);
  auto* panel = root.MakeChild<Plain>(10, 10, 50, 50);
  auto* button = panel->MakeChild<Plain>(5, 5, 10, 10);
  auto* above = root.MakeChild<Plain>(40, 40, 50, 50);
  EXPECT_EQ(root.HitTest(25, 35), button);
  EXPECT_EQ(root.HitTest(35, 45), panel) << "the right and bottom edges lie outside";
  EXPECT_EQ(root.HitTest(50, 60), above);
  EXPECT_EQ(root.HitTest(110, 60), nullptr);
  panel->SetShow(0);
  EXPECT_EQ(root.HitTest(25, 35), &root);
  int x = 1, y = 1;
  button->GetGlobalPos(x, y);
  EXPECT_EQ((Point{x, y}), (Point{26, 36}));
  EXPECT_EQ(button->GetRoot(), &root);
  EXPECT_TRUE(button->IsAncestor(&root));
  EXPECT_FALSE(button->IsAncestor(button));
}

TEST(Window, StepsThroughWhatTakesTheFocus) {
  Plain root;
  root.Create(9, 9);
  auto* first = root.MakeChild<Plain>(0, 0, 1, 1, 0, true);
  auto* label = root.MakeChild<Plain>(0, 0, 1, 1, 0, false);
  auto* last = root.MakeChild<Plain>(0, 0, 1, 1, 0, true);
  EXPECT_EQ(root.GetNextFocusable(first), last);
  EXPECT_EQ(root.GetPrevFocusable(last), first);
  EXPECT_EQ(root.GetNextFocusable(last), nullptr);
  EXPECT_EQ(root.GetPrevFocusable(first), nullptr);
  EXPECT_EQ(root.GetNextFocusable(label), nullptr);
  EXPECT_EQ(root.GetNextFocusable(&root), nullptr);
}

TEST(Window, EnterAndEscapeReachTheFrame) {
  Frame frame;
  frame.Create(9, 9);
  frame.m_enterId = 140, frame.m_escId = 0;
  UIWindow* control = frame.MakeChild<Plain>(0, 0, 5, 5)->MakeChild<Plain>(0, 0, 2, 2);
  for (const int message : {UM_ENTER, UM_ESCAPE, UM_COMMAND, UM_REFRESH}) control->SendMsg(nullptr, message, 7);
  EXPECT_EQ(frame.commands, std::vector<int>{140});
}

TEST(Window, FadesWithoutPassingItsGoal) {
  Plain window;
  FreezeClock(1000);
  window.m_fadeStartTime = 1000;
  window.m_targetAlpha = 128;
  EXPECT_EQ(window.GetColor(), Argb(0xFFFFFFFF));
  FreezeClock(1160);
  EXPECT_EQ(window.GetColor(), Argb(0xF5FFFFFF));
  FreezeClock(999999);
  EXPECT_EQ(window.GetColor(), Argb(0x80FFFFFF));
  window.m_targetAlpha = 130;
  EXPECT_EQ(window.GetColor(), Argb(0x82FFFFFF));
  ResumeClock();
}

TEST(Window, DrawsTextsInTheirColors) {
  Plain window;
  window.Create(200, 40);
  window.ClearDC(ColorRef(0xFFFFFF));
  ColorRef color = Rgb(0, 0, 255);
  window.TextOutColorCoded(0, 0, "^ff0000WW^000000 WW", 0, color, 0, 12);
  EXPECT_EQ(color, ColorRef(0));
  const int width = window.GetTextWidth("WW");
  int red = 0, black = 0, misplaced = 0;
  for (int i = 0; i < 200 * 40; ++i) {
    const std::uint32_t pixel = window.m_dc->GetBits()[i] & 0xFFFFFF;
    red += pixel == 0xFF0000, black += pixel == 0;
    misplaced += pixel != 0xFFFFFF && (pixel == 0xFF0000) != (i % 200 < width);
  }
  EXPECT_GT(red, 0);
  EXPECT_EQ(red, black);
  EXPECT_EQ(misplaced, 0);
}

TEST(Window, SplitsAndCutsTextsByWidth) {
  UIWindow window;
  const std::string text = "^ff0000가나다^000000 라마바사 아자차카 타파하";
  const int width = window.GetTextWidth("가나다 라마");
  std::vector<std::string> lines;
  window.SplitColorText(text, lines, width);
  std::string together;
  for (const std::string& line : lines) {
    together += line;
    EXPECT_LE(window.GetTextWidth(StripColorCodes(line)), width);
  }
  EXPECT_EQ(together, text);
  EXPECT_EQ(lines[0], "^ff0000가나다^000000 라마");

  const struct {
    const char* text;
    int width;
    std::vector<std::string> lines;
  } kCases[] = {{"ab\r\ncd", 999, {"ab", "cd"}}, {"\r\n", 999, {" "}}, {"가나", 0, {"가", "나"}}, {"", 9, {}}};
  for (const auto& c : kCases) {
    lines.clear();
    window.SplitColorText(c.text, lines, c.width);
    EXPECT_EQ(lines, c.lines) << c.text;
  }

  const int dots = window.GetTextWidth("...");
  EXPECT_EQ(window.GetEllipsisText("가나다", window.GetTextWidth("가나다")), "가나다");
  EXPECT_EQ(window.GetEllipsisText("가나다라마", window.GetTextWidth("가나") + dots), "가나...");
  EXPECT_EQ(window.GetEllipsisText("가나다라마", dots), "가나다라마");
}
