#include "render/screen_draw.h"

#include <gtest/gtest.h>

#include "render/renderer.h"
#include "render/screen.h"
#include "render/texture.h"

namespace {

class ScreenDrawTest : public ScreenTest {
 protected:
  // The smallest rectangle that holds everything drawn.
  Rect FindDrawn() {
    ReadScreen();
    Rect rect{kWidth, kHeight, 0, 0};
    for (int y = 0; y < kHeight; ++y) {
      for (int x = 0; x < kWidth; ++x) {
        if (PixelAt(x, y) == 0) continue;
        rect = {std::min(rect.left, x), std::min(rect.top, y), std::max(rect.right, x + 1),
                std::max(rect.bottom, y + 1)};
      }
    }
    return rect;
  }
};

TEST_F(ScreenDrawTest, WritesAtOnceAndOnlyTheLetters) {
  const Size size = MeasureScreenText("Hidden");
  DrawScreenText(100, 50, "Hidden", Rgb(255, 128, 0));
  const Rect drawn = FindDrawn();
  EXPECT_GE(drawn.left, 100);
  EXPECT_GE(drawn.top, 50);
  EXPECT_LE(drawn.right, 100 + size.width);
  EXPECT_LE(drawn.bottom, 50 + size.height);
  EXPECT_GT(drawn.Width(), size.width / 2);
  int colored = 0, black = 0;
  for (int y = drawn.top; y < drawn.bottom; ++y) {
    for (int x = drawn.left; x < drawn.right; ++x) {
      colored += PixelAt(x, y) == 0xFF8000;
      black += PixelAt(x, y) == 0;
    }
  }
  EXPECT_EQ(colored + black, drawn.Width() * drawn.Height());
  EXPECT_GT(colored, 20);
  EXPECT_GT(black, 20);
}

TEST_F(ScreenDrawTest, QueuesBoxesLinesAndPictures) {
  DrawScreenBox(10, 20, 30, 5, Argb(0xFFFFFFFF));
  DrawScreenBox(100, 100, 30, 30, Argb(0x00FFFFFF));
  renderer->DrawScene();
  EXPECT_EQ(FindDrawn(), (Rect{10, 20, 40, 25}));

  renderer->Clear(true);
  DrawThickLine(50, 60, 90, 60, 6, nullptr, Argb(0xFFFFFFFF));
  DrawThickLine(200, 200, 200, 200, 6, nullptr, Argb(0xFFFFFFFF));
  renderer->DrawScene();
  EXPECT_EQ(FindDrawn(), (Rect{50, 60, 90, 66}));

  // The image is the texture's part that was filled.
  renderer->Clear(true);
  const std::vector<std::uint32_t> image(20 * 10, 0xFFFFFFFF);
  CTexture texture(20, 10, kArgb1555);
  texture.Update(0, 0, 20, 10, image.data());
  texture.Draw(0, 0, 32, 16, Argb(0xFF00FF00));
  texture.DrawStretched(100, 100, 40, 30);
  renderer->DrawScene();
  ReadScreen();
  EXPECT_EQ(PixelAt(19, 9), 0x00FF00u);
  EXPECT_EQ(PixelAt(20, 9), 0u);
  EXPECT_EQ(PixelAt(135, 125), 0xFFFFFFu);
}

TEST_F(ScreenDrawTest, CopiesSurfacesWithoutTheirMagenta) {
  std::vector<std::uint32_t> image(8 * 8, 0xFF0000FF);
  image[1] = 0xFFFF00FF;
  CSurface surface(8, 8);
  surface.Update(0, 0, 8, 8, image.data());
  surface.Draw(20, 20, 8, 8);
  surface.Draw(-4, -4, 8, 8);
  ReadScreen();
  EXPECT_EQ(PixelAt(20, 20), 0x0000FFu);
  EXPECT_EQ(PixelAt(21, 20), 0u);
  EXPECT_EQ(PixelAt(27, 27), 0x0000FFu);
  EXPECT_EQ(PixelAt(28, 27), 0u);
  EXPECT_EQ(PixelAt(3, 3), 0x0000FFu);
  EXPECT_EQ(PixelAt(4, 3), 0u);
}

}  // namespace
