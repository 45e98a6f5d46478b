#pragma once

#include <gtest/gtest.h>

#include <cstdint>
#include <vector>

class CRenderer;

// A screen without a display, and what is drawn on it.
class ScreenTest : public testing::Test {
 protected:
  static constexpr int kWidth = 640, kHeight = 480;

  void SetUp() override;
  void TearDown() override;
  void ReadScreen();
  std::uint32_t PixelAt(int x, int y);  // 0x00RRGGBB, as the last ReadScreen found it

  CRenderer* renderer = nullptr;

 private:
  std::vector<std::uint32_t> m_pixels;
};

// Two colours whose red, green and blue differ by 1 at most: as exactly as devices round.
bool IsNear(std::uint32_t a, std::uint32_t b);
