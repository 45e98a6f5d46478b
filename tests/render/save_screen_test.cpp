#include <gtest/gtest.h>

#include <algorithm>

#include "platform/files.h"
#include "platform/gpu/gpu.h"
#include "platform/jpeg.h"
#include "render/d3d_device.h"
#include "render/renderer.h"
#include "render/screen.h"
#include "res/bitmap_res.h"
#include "temp_folder.h"

namespace {

using SaveScreenTest = ScreenTest;

// Blue from left to right, green downwards; a logo with a clear corner stands at the bottom right.
TEST_F(SaveScreenTest, WritesTheFrameWithItsLogo) {
  constexpr int kOddWidth = 802, kLowHeight = 32;
  const TempFolder folder;
  CD3DDevice& device = CD3DDevice::GetInstance();
  DestroyRenderer();
  device.DestroyObjects();
  ASSERT_EQ(device.CreateBuffers(kOddWidth, kLowHeight), 0);
  renderer = CreateRenderer(device);
  std::vector<std::uint32_t> frame(kOddWidth * kLowHeight);
  for (int i = 0; i < kOddWidth * kLowHeight; ++i) frame[i] = i % kOddWidth / 4 | i / kOddWidth * 8 << 8;
  platform::WriteFrame(frame.data());
  CBitmapRes logo;
  logo.MakeBlank(16, 16);
  std::fill(logo.m_pixels.begin(), logo.m_pixels.end(), 0xFFFF0000);
  std::fill_n(logo.m_pixels.begin(), 16 * 8, 0xFFFF00FF);

  ASSERT_TRUE(renderer->SaveBMP("shot.bmp", &logo));
  const auto file = platform::ReadFile("shot.bmp");
  ASSERT_TRUE(file);
  EXPECT_EQ(file->size(), 54u + kLowHeight * 2408);
  CBitmapRes back;
  ASSERT_TRUE(back.Decode("shot.bmp", *file));
  ASSERT_EQ(back.m_width, kOddWidth);
  for (int y = 0; y < kLowHeight; ++y) {
    for (int x = 0; x < kOddWidth; ++x) {
      const bool isLogo = x >= kOddWidth - 16 && y >= kLowHeight - 8;
      ASSERT_EQ(back.GetPixel(x, y) & 0xFFFFFF, isLogo ? 0xFF0000 : frame[y * kOddWidth + x]) << x << "," << y;
    }
  }

  ASSERT_TRUE(renderer->SaveJPG("shot.jpg", &logo));
  const auto picture = platform::ReadJpeg(*platform::ReadFile("shot.jpg"));
  ASSERT_TRUE(picture);
  ASSERT_EQ(picture->width, kOddWidth);
  const auto isClose = [&](int x, int y, int red, int green, int blue) {
    const std::uint32_t pixel = picture->pixels[y * kOddWidth + x];
    const int differences[] = {static_cast<int>(pixel >> 16 & 0xFF) - red, static_cast<int>(pixel >> 8 & 0xFF) - green,
                               static_cast<int>(pixel & 0xFF) - blue};
    return std::all_of(std::begin(differences), std::end(differences), [](int d) { return d > -12 && d < 12; });
  };
  EXPECT_TRUE(isClose(4, 2, 0, 16, 1));
  EXPECT_TRUE(isClose(600, 4, 0, 32, 150));
  EXPECT_TRUE(isClose(kOddWidth - 4, kLowHeight - 2, 255, 0, 0));

  EXPECT_FALSE(renderer->SaveBMP("no\\such\\folder\\shot.bmp", nullptr));
}

}  // namespace
