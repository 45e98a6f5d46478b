#include "render/screen.h"

#include "platform/gpu/gpu.h"
#include "platform/window/window.h"
#include "render/d3d_device.h"

void ScreenTest::SetUp() {
  // One window serves all tests of a process.
  ASSERT_TRUE(platform::HasWindow() || platform::OpenWindow({.title = "", .width = kWidth, .height = kHeight}));
  ASSERT_EQ(CD3DDevice::GetInstance().Init({}, CD3DDevice::kWindowFlags), 0);
  renderer = CreateRenderer(CD3DDevice::GetInstance());
}

void ScreenTest::TearDown() {
  DestroyRenderer();
  CD3DDevice::GetInstance().DestroyObjects();
}

void ScreenTest::ReadScreen() {
  m_pixels.resize(kWidth * kHeight);
  platform::ReadFrame(m_pixels.data());
}

std::uint32_t ScreenTest::PixelAt(int x, int y) { return m_pixels.at(y * kWidth + x) & 0xFFFFFF; }

bool IsNear(std::uint32_t a, std::uint32_t b) {
  for (int shift = 0; shift < 24; shift += 8) {
    const int difference = static_cast<int>(a >> shift & 0xFF) - static_cast<int>(b >> shift & 0xFF);
    if (difference < -1 || difference > 1) return false;
  }
  return true;
}
