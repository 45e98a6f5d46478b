#pragma once

#include <gtest/gtest.h>

#include <cstdint>
#include <vector>

// A screen without a display, and what is drawn on it.
class ScreenTest : public testing::Test {
 protected:
  static constexpr int kWidth = 640, kHeight = 480;

  void SetUp() override;
  void TearDown() override;
  std::uint32_t PixelAt(int x, int y);  // 0x00RRGGBB, as the last ReadScreen found it
  void ReadScreen();

 private:
  std::vector<std::uint32_t> m_pixels;
};
