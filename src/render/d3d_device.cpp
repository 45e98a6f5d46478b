#include "render/d3d_device.h"

#include <algorithm>
#include <bit>

#include "app/options.h"
#include "platform/gpu/gpu.h"
#include "platform/window/window.h"
#include "render/dc/dc.h"
#include "render/texture_mgr.h"

CD3DDevice& CD3DDevice::GetInstance() {
  static CD3DDevice instance;
  return instance;
}

int CD3DDevice::CreateBuffers(int width, int height) {
  if (!platform::OpenGpu(width, height)) return kNoDevice;
  m_width = width;
  m_height = height;
  m_maxTextureWidth = m_maxTextureHeight = platform::GetMaxTextureSize();
  UpdateMipmapFlags();
  m_isReady = true;
  return 0;
}

void CD3DDevice::UpdateMipmapFlags() { m_useMipmaps = g_options.trilinear != 0; }

int CD3DDevice::ClearTargetAndDepth(Argb color) {
  if (!m_isReady) return kNotReady;
  platform::ClearFrame(color);
  return 0;
}

int CD3DDevice::ClearDepth() {
  if (!m_isReady) return kNotReady;
  platform::ClearFrameDepth();
  return 0;
}

int CD3DDevice::SaveFrame() {
  if (!m_isReady) return kNotReady;
  platform::SaveFrame();
  return 0;
}

int CD3DDevice::RestoreFrame() {
  if (!m_isReady) return kNotReady;
  platform::RestoreFrame();
  return 0;
}

void CD3DDevice::ConvertPalette(std::uint32_t* out, const std::uint8_t* entries, int count) const {
  for (int i = 0; i < count; ++i, entries += 4) {
    const std::uint32_t red = entries[0], green = entries[1], blue = entries[2];
    const bool isClear = red >= 254 && green < 4 && blue >= 254;
    out[i] = isClear ? g_colorKeyValue : 0x8000 | red >> 3 << 10 | green >> 3 << 5 | blue >> 3;
  }
}

std::uint32_t CD3DDevice::PackColor(int red, int green, int blue) const {
  return static_cast<std::uint32_t>((red << 16) + (green << 8) + blue);
}

void CD3DDevice::RoundTextureSize(int& width, int& height) const {
  const auto round = [](int size, int limit) {
    return std::min<int>(std::bit_ceil(static_cast<unsigned>(std::clamp(size, 1, limit))), limit);
  };
  width = round(width, m_maxTextureWidth);
  height = round(height, m_maxTextureHeight);
}

int CD3DDevice::Init(const DeviceMode& mode, int flags) {
  if (!platform::HasWindow()) return kNoWindow;
  m_isFullscreen = (flags & kFullscreen) != 0;
  m_screenRect = platform::GetWindowRect();
  const Size size = m_isFullscreen ? Size{mode.width, mode.height} : Size{m_screenRect.Width(), m_screenRect.Height()};
  m_viewportRect = {0, 0, size.width, size.height};
  const int result = CreateBuffers(size.width, size.height);
  if (result < 0) DestroyObjects();
  return result;
}

int CD3DDevice::DestroyObjects() {
  if (m_isReady) platform::CloseGpu();
  m_isReady = false;
  return 0;
}

int CD3DDevice::Present(bool waitForBlank) {
  if (!m_isReady) return kNotReady;
  m_screenRect = platform::GetWindowRect();
  platform::ShowFrame(platform::GetPictureRect());
  platform::SwapBuffers(waitForBlank);
  return 0;
}

std::unique_ptr<CSurface> CD3DDevice::CreateWallpaperSurface(int width, int height) {
  if (width <= m_maxTextureWidth && height <= m_maxTextureHeight) {
    return CTextureMgr::GetInstance().CreateTexture(width, height, kArgb1555);
  }
  return std::make_unique<CSurfaceWallpaper>(m_width, m_height);
}

std::unique_ptr<CDCBitmap> CreateDCBitmap(int width, int height) {
  auto bitmap = std::make_unique<CDCBitmap>(width, height);
  bitmap->Fill(nullptr, ToColorRef(kColorKey));
  return bitmap;
}
