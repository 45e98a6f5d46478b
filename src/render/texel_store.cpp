#include "render/texel_store.h"

#include <algorithm>

#include "platform/gpu/gpu.h"
#include "render/d3d_device.h"

namespace {

constexpr std::uint16_t kMagenta565 = PackRgb565(0xFF00FF);

std::uint32_t UnpackRgb565(std::uint16_t word) {
  const std::uint32_t color = (word & 0xF800u) << 8 | (word & 0x07E0u) << 5 | (word & 0x001Fu) << 3;
  return word == kMagenta565 ? color : 0xFF000000 | color;
}

platform::TexelFormat GpuFormat(int format) {
  switch (format) {
    case kArgb1555:
      return platform::TexelFormat::Argb1555;
    case kArgb4444:
      return platform::TexelFormat::Argb4444;
    default:
      return platform::TexelFormat::Argb8888;
  }
}

}  // namespace

TexelStore::TexelStore(int width, int height, int format)
    : m_width(width), m_height(height), m_format(format), m_changed{0, 0, width, height} {
  const std::size_t count = static_cast<std::size_t>(width) * height;
  if (format == kArgb8888) {
    m_pixels.resize(count);
  } else {
    m_words.resize(count);
  }
}

TexelStore::~TexelStore() = default;

std::uint32_t TexelStore::Get(int x, int y) const {
  const std::size_t index = static_cast<std::size_t>(y) * m_width + x;
  if (m_format == kArgb8888) return m_pixels[index];
  const std::uint32_t word = m_words[index];
  switch (m_format) {
    case kArgb1555:
      return (word & 0x8000 ? 0xFF000000 : 0) | (word & 0x7C00) << 9 | (word & 0x03E0) << 6 | (word & 0x001F) << 3;
    case kArgb4444:
      return (word & 0xF000) << 16 | (word & 0x0F00) << 12 | (word & 0x00F0) << 8 | (word & 0x000F) << 4;
    default:
      return UnpackRgb565(word);
  }
}

void TexelStore::Set(int x, int y, std::uint32_t pixel) {
  switch (m_format) {
    case kArgb1555:
      Row16(y)[x] = PackArgb1555(pixel);
      break;
    case kArgb4444:
      Row16(y)[x] = PackArgb4444(pixel);
      break;
    case kRgb565:
      Row16(y)[x] = PackRgb565(pixel);
      break;
    default:
      Row32(y)[x] = pixel;
  }
}

bool TexelStore::Contains(const Rect& rect) const {
  return rect.left >= 0 && rect.top >= 0 && rect.left <= rect.right && rect.top <= rect.bottom &&
         rect.right <= m_width && rect.bottom <= m_height;
}

void TexelStore::MarkChanged(const Rect& rect) {
  if (rect.left >= rect.right || rect.top >= rect.bottom) return;
  if (m_changed == Rect{}) {
    m_changed = rect;
    return;
  }
  m_changed = {std::min(m_changed.left, rect.left), std::min(m_changed.top, rect.top),
               std::max(m_changed.right, rect.right), std::max(m_changed.bottom, rect.bottom)};
}

platform::GpuTexture& TexelStore::GetGpu() {
  if (!m_gpu) {
    const bool hasMipmaps = CD3DDevice::GetInstance().m_useMipmaps;
    m_gpu = std::make_unique<platform::GpuTexture>(m_width, m_height, GpuFormat(m_format), hasMipmaps);
    m_changed = {0, 0, m_width, m_height};
  }
  if (m_changed == Rect{}) return *m_gpu;
  if (m_format == kRgb565) {
    // The device has no such format with a colour key.
    std::vector<std::uint32_t> pixels(m_words.size());
    std::transform(m_words.begin(), m_words.end(), pixels.begin(), UnpackRgb565);
    m_gpu->Upload(pixels.data(), m_changed);
  } else {
    m_gpu->Upload(m_format == kArgb8888 ? static_cast<const void*>(m_pixels.data()) : m_words.data(), m_changed);
  }
  m_changed = {};
  return *m_gpu;
}
