#include <gtest/gtest.h>

#include <vector>

#include "platform/gpu/gpu.h"
#include "render/renderer.h"
#include "render/screen.h"

namespace {

using ScreenWaveTest = ScreenTest;

TEST_F(ScreenWaveTest, WavesTheScreenForEightFrames) {
  g_screenEffectOn = 1;
  g_screenWaveCount = 1;
  g_screenWaveMode = 0;
  std::vector<std::uint32_t> frame(kWidth * kHeight);
  for (int i = 0; i < kWidth * kHeight; ++i) frame[i] = i / kWidth;
  constexpr int kPeriods[] = {2, 4, 6, 8, 10, 8, 6, 4};
  for (const int period : kPeriods) {
    platform::WriteFrame(frame.data());
    renderer->DrawScreenWave();
    ReadScreen();
    for (int y = 0; y < kHeight; ++y) {
      const int kept = (y + period - 1) / period * period;  // the next row below that stays
      EXPECT_EQ(PixelAt(100, y), static_cast<std::uint32_t>(std::min(kept, kHeight - 1))) << period << " " << y;
    }
  }
  EXPECT_EQ(g_screenWaveCount, 0);
  platform::WriteFrame(frame.data());
  renderer->DrawScreenWave();
  ReadScreen();
  EXPECT_EQ(PixelAt(100, 3), 3u);
}

}  // namespace
