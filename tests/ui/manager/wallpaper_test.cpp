#include <gtest/gtest.h>

#include "render/renderer.h"
#include "render/screen.h"
#include "res/bitmap_res.h"
#include "ui/window_mgr.h"

namespace {

using Wallpaper = ScreenTest;

TEST_F(Wallpaper, FillsTheScreenWhateverItsSize) {
  UIWindowMgr windows;
  windows.SetScreenSize(kWidth, kHeight);
  for (const Size size : {Size{100, 60}, Size{1024, 768}, Size{40, 40}}) {
    CBitmapRes picture;  // red above, blue below
    picture.m_width = size.width, picture.m_height = size.height;
    picture.m_pixels.assign(size.width * size.height / 2, 0xFFFF0000);
    picture.m_pixels.resize(size.width * size.height, 0xFF0000FF);
    windows.SetWallpaper(&picture);
    renderer->ClearBackground();
    windows.DrawWallpaper();
    ASSERT_TRUE(renderer->DrawScene());
    ReadScreen();
    EXPECT_EQ(PixelAt(kWidth - 20, kHeight / 2 - 20), 0xFF0000u) << size.width;
    EXPECT_EQ(PixelAt(kWidth - 20, kHeight - 20), 0x0000FFu) << size.width;
  }
}

}  // namespace
