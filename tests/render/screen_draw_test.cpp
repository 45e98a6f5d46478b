#include "render/screen_draw.h"

#include <gtest/gtest.h>

#include "render/d3d_device.h"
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

// Windows are shown so; they must stay sharp with trilinear filtering too.
TEST_F(ScreenDrawTest, ShowsTexturesTexelByTexel) {
  constexpr int kImageWidth = 200, kImageHeight = 100;
  std::vector<std::uint32_t> image(kImageWidth * kImageHeight);
  for (std::size_t i = 0; i < image.size(); ++i) image[i] = 0xFF000000 | (i * 2654435761u >> 8 & 0xF8F8F8);
  for (const bool useMipmaps : {false, true}) {
    CD3DDevice::GetInstance().m_useMipmaps = useMipmaps;
    CTexture texture(kImageWidth, kImageHeight, kArgb8888);
    texture.Update(0, 0, kImageWidth, kImageHeight, image.data());
    renderer->Clear(true);
    texture.Draw(13, 17, kImageWidth, kImageHeight);
    texture.DrawStretched(313, 217, kImageWidth, kImageHeight);
    renderer->DrawScene();
    ReadScreen();
    int wrong = 0;
    for (int y = 0; y < kImageHeight; ++y) {
      for (int x = 0; x < kImageWidth; ++x) {
        const std::uint32_t pixel = image[y * kImageWidth + x] & 0xFFFFFF;
        wrong += PixelAt(13 + x, 17 + y) != pixel || PixelAt(313 + x, 217 + y) != pixel;
      }
    }
    EXPECT_EQ(wrong, 0) << useMipmaps;
  }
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

TEST_F(ScreenDrawTest, StretchesWallpapersThatAreLargerThanATexture) {
  constexpr int kSize = 100;
  CD3DDevice& device = CD3DDevice::GetInstance();
  device.m_maxTextureWidth = 64;
  std::vector<std::uint32_t> image(kSize * kSize, 0xFF0000FF);
  for (int y = 0; y < kSize; ++y) std::fill_n(image.begin() + y * kSize, kSize / 2, 0xFF00FF00);
  const auto wallpaper = device.CreateWallpaperSurface(kSize, kSize);
  wallpaper->Update(0, 0, kSize, kSize, image.data());
  wallpaper->Draw(0, 0, kWidth, kHeight);
  ReadScreen();
  EXPECT_EQ(PixelAt(0, 0), 0x00FF00u);
  EXPECT_EQ(PixelAt(kWidth / 2 - 1, kHeight - 1), 0x00FF00u);
  EXPECT_EQ(PixelAt(kWidth / 2, 0), 0x0000FFu);
  EXPECT_EQ(PixelAt(kWidth - 1, kHeight - 1), 0x0000FFu);
}

}  // namespace
