#include "render/screen.h"

#include <SDL.h>

#include "platform/gpu.h"
#include "render/d3d_device.h"

namespace {

// One window serves all tests of a process.
bool OpenWindow(int width, int height) {
  SDL_Init(SDL_INIT_VIDEO);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 3);
  SDL_Window* window = SDL_CreateWindow("", 0, 0, width, height, SDL_WINDOW_OPENGL);
  return window && SDL_GL_CreateContext(window);
}

}  // namespace

void ScreenTest::SetUp() {
  static const bool isOpen = OpenWindow(kWidth, kHeight);
  ASSERT_TRUE(isOpen) << SDL_GetError();
  ASSERT_EQ(CD3DDevice::GetInstance().CreateBuffers(kWidth, kHeight), 0);
}

void ScreenTest::TearDown() { platform::CloseGpu(); }

void ScreenTest::ReadScreen() {
  m_pixels.resize(kWidth * kHeight);
  platform::ReadFrame(m_pixels.data());
}

std::uint32_t ScreenTest::PixelAt(int x, int y) { return m_pixels.at(y * kWidth + x) & 0xFFFFFF; }
