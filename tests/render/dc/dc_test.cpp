#include "render/dc/dc.h"

#include <gtest/gtest.h>

#include "render/d3d_device.h"
#include "render/renderer.h"
#include "render/screen.h"
#include "res/act_res.h"
#include "res/spr_res.h"

namespace {

constexpr std::uint32_t kKey = 0xFFFF00FF, kA = 0xFF080000, kB = 0xFF000800, kC = 0xFF000008;

std::vector<std::uint32_t> Pixels(const CDCBitmap& bitmap) {
  return {bitmap.GetBits(), bitmap.GetBits() + bitmap.m_width * bitmap.m_height};
}

// A texture of one row.
std::unique_ptr<CTexture> MakeTexture(std::vector<std::uint32_t> pixels, int format = kArgb1555) {
  const int width = static_cast<int>(pixels.size());
  auto texture = std::make_unique<CTexture>(width, 1, format);
  texture->Update(0, 0, width, 1, pixels.data());
  return texture;
}

}  // namespace

TEST(WindowBitmap, CopiesBlocksAndCutsThemAtItsEdges) {
  const auto bitmap = CreateDCBitmap(4, 2);
  EXPECT_EQ(Pixels(*bitmap), std::vector<std::uint32_t>(8, kKey));
  const std::uint32_t block[] = {1, kKey, 2, 3, 4, 5};
  bitmap->PutPixels(2, 1, 3, 2, block, true);
  bitmap->PutPixels(-2, -1, 3, 2, block, true);
  EXPECT_EQ(Pixels(*bitmap), (std::vector<std::uint32_t>{5, kKey, kKey, kKey, kKey, kKey, 1, kKey}));
  bitmap->PutPixels(1, 1, 2, 1, block, false);
  EXPECT_EQ(bitmap->GetBits()[6], kKey);

  CDCBitmap window(3, 2);
  for (const Point at : {Point{-1, 0}, Point{0, -1}, Point{3, 0}, Point{0, 2}})
    window.CopyFrom(at.x, at.y, 4, 2, *bitmap);
  EXPECT_EQ(Pixels(window), std::vector<std::uint32_t>(6, 0));
  window.CopyFrom(2, 1, 50, 50, *bitmap);
  EXPECT_EQ(Pixels(window), (std::vector<std::uint32_t>{0, 0, 0, 0, 0, 5}));

  const Rect rect{2, 0, 9, 1};
  window.Fill(&rect, ColorRef(0x00332211));
  EXPECT_EQ(Pixels(window), (std::vector<std::uint32_t>{0, 0, 0x00112233, 0, 0, 5}));
  window.Resize(2, 2);
  EXPECT_EQ(window.m_width, 3) << "never smaller";
  window.Resize(2, 3);
  EXPECT_EQ(Pixels(window), std::vector<std::uint32_t>(6, 0));
}

TEST(WindowBitmap, ScalesByAveragingAndRepeating) {
  const std::uint32_t block[] = {0x00100000, 0x00300000, 0x00002000, 0x00004000};
  CDCBitmap bitmap(4, 1);
  bitmap.PutPixelsScaled(0, 0, 4, 1, 2, 1, block, false);
  bitmap.PutPixelsScaled(2, 0, 1, 1, 2, 1, block, false);
  EXPECT_EQ(Pixels(bitmap), (std::vector<std::uint32_t>{0xFF200000, 0xFF003000, 0xFF100000, 0xFF100000}));
}

TEST(WindowBitmap, DrawsTexels) {
  CDCBitmap bitmap(6, 1);
  bitmap.DrawTexture(0, 0, *MakeTexture({kA, kB, kC}), 0, 0, 3, 1, true, 1, 1);
  bitmap.DrawTexture(3, 0, *MakeTexture({kA, 0, kB}), 0, 0, 2, 1, false, 2, 1);
  EXPECT_EQ(Pixels(bitmap), (std::vector<std::uint32_t>{kC, kB, kA, kA, kA, 0}));
  bitmap.DrawTexture(0, 0, *MakeTexture({0x20406080, 0x0FFFFFFF}, kArgb4444), 0, 0, 2, 1, false, 1, 1);
  EXPECT_EQ(Pixels(bitmap), (std::vector<std::uint32_t>{0x20406080, kB, kA, kA, kA, 0}));
  bitmap.DrawTexture(0, 0, *MakeTexture({~0u}, kArgb8888), 0, 0, 1, 1, false, 1, 1);
  EXPECT_EQ(bitmap.GetBits()[0], 0x20406080u) << "only 16-bit textures can be read";
}

TEST(WindowBitmap, BlendsTexels) {
  struct Case {
    std::uint32_t color, result;
  };
  constexpr Case kCases[] = {{0x00FFFFFF, 0xFF101010},
                             {0xFFFFFFFF, 0xFF80F800},
                             {0xFF800000, 0xFF400000},
                             {0x80FFFFFF, 0xFF488407},
                             {0, 0xAA101010}};
  for (const Case& c : kCases) {
    CDCBitmap bitmap(4, 1);
    bitmap.Fill(nullptr, ColorRef(0xAA101010));
    bitmap.DrawTextureBlend({0, 0, 3, 1}, *MakeTexture({0xFF80F800, 0}), 2, 1, 1, 1, Argb(c.color), true, 0, 0, 0, 0);
    EXPECT_EQ(Pixels(bitmap), (std::vector<std::uint32_t>{0xAA101010, c.result, 0xAA101010, 0xAA101010}))
        << std::hex << c.color;
  }
  CDCBitmap bitmap(4, 2);
  const auto texture = MakeTexture({kA, kB});
  bitmap.DrawTextureBlend({1, 0, 4, 1}, *texture, 2, 1, 2, 3, Argb(~0u), false, -1, -2, 0, 0);
  EXPECT_EQ(Pixels(bitmap), (std::vector<std::uint32_t>{0, kA, kB, kB, 0, 0, 0, 0}))
      << "twice as wide, cut by the clip";
  bitmap.DrawTextureBlend({0, 0, 4, 2}, *texture, 2, 1, 9, 9, Argb(~0u), false, 0, 0, 0, 0);
  for (const Rect clip : {Rect{-1, 0, 3, 1}, Rect{0, 0, 5, 1}, Rect{2, 0, 1, 1}}) {
    const auto before = Pixels(bitmap);
    bitmap.DrawTextureBlend(clip, *texture, 2, 1, 1, 1, Argb(0xFF0000FF), false, 0, 0, 0, 0);
    EXPECT_EQ(Pixels(bitmap), before);
  }
}

TEST(WindowBitmap, DrawsSpritesInTheMiddle) {
  CSprRes sprite;
  sprite.m_images[0].resize(1);
  SprImage& image = sprite.m_images[0][0];
  image.width = 3, image.height = 2;
  image.codedPixels = {1, 0, 2, 2, 0, 1, 1};
  std::uint32_t palette[256] = {0, 0x8000 | 1 << 10, 0x8000 | 1 << 5};
  CActMotion motion;
  motion.layers.resize(2);
  motion.layers[1].image = -1;
  CDCBitmap bitmap(4, 2);
  bitmap.DrawActSprite(2, 1, sprite, motion, palette);
  EXPECT_EQ(Pixels(bitmap), (std::vector<std::uint32_t>{0, kA, 0, 0, 0, kB, 0, kA}));
  motion.layers[0].isMirrored = 1;
  bitmap.Fill(nullptr, ColorRef(0));
  bitmap.DrawActSprite(0, 0, sprite, motion, palette);
  EXPECT_EQ(Pixels(bitmap), (std::vector<std::uint32_t>{0, kB, 0, 0, 0, 0, 0, 0})) << "cut at the corner";
}

class PresentTest : public ScreenTest {
 protected:
  void SetUp() override {
    ScreenTest::SetUp();
    renderer = CreateRenderer(CD3DDevice::GetInstance());
    renderer->Clear(true);
  }
  void TearDown() override {
    DestroyRenderer();
    ScreenTest::TearDown();
  }
  CRenderer* renderer = nullptr;
};

TEST_F(PresentTest, ShowsAWindowPixelByPixel) {
  const auto bitmap = CreateDCBitmap(300, 260);
  for (int i = 0; i < 300 * 260; i += 7) bitmap->GetBits()[i] = i * 13 & 0xFFFFFF;
  const auto expected = Pixels(*bitmap);
  bitmap->Present(20, 10, 290, 300, Argb(0xFFFFFFFF));
  EXPECT_FALSE(bitmap->m_dirty);
  ASSERT_TRUE(renderer->DrawScene());
  ReadScreen();
  int wrong = 0;
  for (int i = 0; i < 300 * 260; ++i) {
    const bool isShown = expected[i] != kKey && i % 300 < 290;
    wrong += PixelAt(20 + i % 300, 10 + i / 300) != (isShown ? expected[i] : 0);
  }
  EXPECT_EQ(wrong, 0);

  // Half see-through over black.
  renderer->Clear(true);
  bitmap->Fill(nullptr, ColorRef(0x00FFFFFF));
  bitmap->Present(0, 0, 300, 260, Argb(0x80FFFFFF));
  ASSERT_TRUE(renderer->DrawScene());
  ReadScreen();
  EXPECT_NEAR(PixelAt(299, 259) & 0xFF, 0x80, 1);
}

TEST_F(PresentTest, TextGoesStraightOntoTheFrame) {
  CDCSurface surface(32, 8);
  surface.Fill(nullptr, ToColorRef(kColorKey));
  PixelCanvas canvas;
  ASSERT_TRUE(surface.GetDC(canvas));
  canvas.pixels[canvas.width * 2 + 3] = 0xFF123456;
  surface.ReleaseDC();
  surface.Present(100, 50, 32, 8, Argb(~0u));
  ReadScreen();
  EXPECT_EQ(PixelAt(103, 52), 0x123456u);
  EXPECT_EQ(PixelAt(104, 52), 0u);
}
