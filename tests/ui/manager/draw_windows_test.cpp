#include <gtest/gtest.h>

#include "render/renderer.h"
#include "render/screen.h"
#include "render/screen_draw.h"
#include "ui/run_in_mode.h"
#include "ui/test_wnd.h"

namespace {

// One colour all over; a veil of the same size lies under windows that are given one.
class ColorWnd : public UIWindow {
 public:
  ColorWnd(int x, int y, Argb color, Argb veil = {}) : m_color(color), m_veil(veil) {
    Create(100, 100);
    Move(x, y);
  }
  void OnDraw() override {
    ClearDC(m_veil.value ? ToColorRef(kColorKey) : ToColorRef(m_color));
    ++m_drawn;
  }
  bool GetTransBox(TransBox& box) override {
    box = {m_x, m_y, m_w, m_h, m_veil};
    return m_veil.value != 0;
  }
  bool IsAutoRefresh() const override { return true; }

  int m_drawn = 0;

 private:
  Argb m_color, m_veil;
};

class DrawWindows : public ScreenTest, public WindowMgrFixture {
 protected:
  ColorWnd* Add(int x, int y, std::uint32_t color, std::uint32_t veil = 0) {
    auto* window = new ColorWnd(x, y, Argb(color), Argb(veil));
    windows.AddWindow(window);
    return window;
  }
  void Draw() {
    renderer->ClearBackground();
    windows.Render();
    renderer->DrawScene();
    ReadScreen();
  }
};

}  // namespace

TEST_F(DrawWindows, TheLastLiesOnTop) {
  UIWindow* red = Add(0, 0, 0xFFFF0000);
  UIWindow* green = Add(50, 0, 0xFF00FF00);
  Add(0, 50, 0, 0x80000000);
  Draw();
  EXPECT_EQ(PixelAt(10, 10), 0xFF0000u);
  EXPECT_EQ(PixelAt(60, 10), 0x00FF00u);
  EXPECT_TRUE(IsNear(PixelAt(60, 60), 0x007F00)) << "through the veil";
  EXPECT_EQ(PixelAt(160, 10), 0u);
  windows.BringToFront(red);
  Draw();
  EXPECT_EQ(PixelAt(60, 10), 0xFF0000u);
  EXPECT_EQ(PixelAt(60, 60), 0xFF0000u);
  red->SetShow(0);
  windows.DeferDelete(green);
  Draw();
  EXPECT_EQ(PixelAt(60, 10), 0u) << "hidden, and as good as gone";
}

TEST_F(DrawWindows, AWindowMayDrawItself) {
  bool isInstead = false;
  windows.AddWindowSpecs({{.id = kWndQvMap,
                           .make = [] { return new ColorWnd(0, 0, Argb(0xFF0000FF)); },
                           .size = {100, 100},
                           .drawOnFrame =
                               [&](UIWindow*) {
                                 DrawScreenBox(90, 0, 20, 20, Argb(0xFFFFFFFF));
                                 return isInstead;
                               }}});
  windows.MakeWindow(kWndQvMap);
  Draw();
  EXPECT_EQ(PixelAt(95, 5), 0x0000FFu) << "its picture covers it";
  EXPECT_EQ(PixelAt(105, 5), 0xFFFFFFu);
  isInstead = true;
  Draw();
  EXPECT_EQ(PixelAt(95, 5), 0xFFFFFFu);
  EXPECT_EQ(PixelAt(5, 5), 0u);
}

TEST_F(DrawWindows, PaintsAnewOnlyWhatHasChanged) {
  ColorWnd* window = Add(0, 0, 0xFFFF0000);
  Draw();
  Draw();
  EXPECT_EQ(window->m_drawn, 1);
  windows.DrawWallpaper();  // a new frame
  windows.RefreshAutoWindows();
  Draw();
  windows.RefreshAutoWindows();
  Draw();
  EXPECT_EQ(window->m_drawn, 2) << "once between two frames";
  windows.AddPendingInvalidate(window);
  windows.AddPendingInvalidate(window);
  Draw();
  windows.InvalidatePending();
  Draw();
  EXPECT_EQ(window->m_drawn, 3);
}

// The mode remembers the window of its text.
TEST_F(DrawWindows, TheTextAtTheMouseMayGoWithAllWindows) {
  RunInMode(kLoginMode, [this] {
    CMode& mode = *CModeController::GetInstance().GetMode();
    mode.ShowBalloonText("text", 10, 10, Argb(0xFFFFFFFF));
    windows.RemoveAllWindows();
    EXPECT_EQ(mode.m_balloonText, nullptr);
    mode.ShowBalloonText("text", 10, 10, Argb(0xFFFFFFFF));
    EXPECT_EQ(windows.m_windowList.size(), 1u);
  });
}
