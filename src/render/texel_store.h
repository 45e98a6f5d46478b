#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "base/rect.h"

namespace platform {
class GpuTexture;
}

enum TextureFormat : int { kArgb1555 = 0, kArgb4444 = 1, kRgb565 = 2, kArgb8888 = 4 };

// The texels of one surface in its own format. Any thread may fill them; the main thread uploads what has changed when
// it draws. The renderer shares them until the frame is drawn, so a texture may go while it is still queued.
class TexelStore {
 public:
  TexelStore(int width, int height, int format);
  ~TexelStore();

  std::uint32_t Get(int x, int y) const;        // 0xAARRGGBB, the lower bits of each channel 0
  void Set(int x, int y, std::uint32_t pixel);  // without marking the change

  std::uint16_t* Row16(int y) { return m_words.data() + static_cast<std::size_t>(y) * m_width; }
  std::uint32_t* Row32(int y) { return m_pixels.data() + static_cast<std::size_t>(y) * m_width; }

  bool Contains(const Rect& rect) const;
  void MarkChanged(const Rect& rect);
  platform::GpuTexture& GetGpu();

  const int m_width, m_height, m_format;

  std::uint32_t m_number = 0;  // the renderer's: its place among the textures of the frame

 private:
  std::vector<std::uint16_t> m_words;   // 16-bit formats
  std::vector<std::uint32_t> m_pixels;  // 32-bit format
  Rect m_changed;
  std::unique_ptr<platform::GpuTexture> m_gpu;
};

// A pixel of 0xAARRGGBB in a 16-bit format.
constexpr std::uint16_t PackArgb1555(std::uint32_t p) {
  return (p >> 16 & 0x8000) | (p >> 9 & 0x7C00) | (p >> 6 & 0x03E0) | (p >> 3 & 0x001F);
}
constexpr std::uint16_t PackArgb4444(std::uint32_t p) {
  return (p >> 16 & 0xF000) | (p >> 12 & 0x0F00) | (p >> 8 & 0x00F0) | (p >> 4 & 0x000F);
}
constexpr std::uint16_t PackRgb565(std::uint32_t p) {
  return (p >> 8 & 0xF800) | (p >> 5 & 0x07E0) | (p >> 3 & 0x001F);
}
