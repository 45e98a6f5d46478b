#include <algorithm>

#include "base/byte_reader.h"
#include "platform/files.h"
#include "platform/jpeg.h"
#include "render/renderer.h"
#include "res/bitmap_res.h"

namespace {

// Lays the logo into the bottom right corner, magenta left out.
void StampLogo(std::vector<std::uint32_t>& pixels, int width, int height, const CBitmapRes& logo) {
  const int left = width - logo.m_width, top = height - logo.m_height;
  for (int y = std::max(0, top); y < height; ++y) {
    for (int x = std::max(0, left); x < width; ++x) {
      const std::uint32_t pixel = logo.GetPixel(x - left, y - top) & 0xFFFFFF;
      if (pixel != 0xFF00FF) pixels[static_cast<std::size_t>(y) * width + x] = pixel;
    }
  }
}

Bytes MakeBmp(int width, int height, const std::uint32_t* pixels) {
  constexpr std::uint32_t kHeaderSize = 54;
  const int rowSize = (width * 3 + 3) & ~3;
  ByteWriter file;
  file.Raw("BM").U32(kHeaderSize + height * rowSize).U32(0).U32(kHeaderSize);
  file.U32(40).I32(width).I32(height).U16(1).U16(24).U32(0).U32(0).I32(0).I32(0).U32(0).U32(0);
  for (int y = height - 1; y >= 0; --y) {
    const std::uint32_t* row = pixels + static_cast<std::size_t>(y) * width;
    for (int x = 0; x < width; ++x) file.U8(row[x] & 0xFF).U8(row[x] >> 8 & 0xFF).U8(row[x] >> 16 & 0xFF);
    for (int i = width * 3; i < rowSize; ++i) file.U8(0);
  }
  return file.Take();
}

}  // namespace

std::vector<std::uint32_t> CRenderer::GetPicture(const CBitmapRes* logo) {
  if (!LockBackBuffer()) return {};
  std::vector<std::uint32_t> pixels(m_lockedBits, m_lockedBits + static_cast<std::size_t>(m_lockPitch) * m_height);
  UnlockBackBuffer();
  if (logo) StampLogo(pixels, m_width, m_height, *logo);
  return pixels;
}

bool CRenderer::SaveBMP(std::string_view path, const CBitmapRes* logo) {
  const std::vector<std::uint32_t> pixels = GetPicture(logo);
  return !pixels.empty() && platform::WriteFile(path, MakeBmp(m_width, m_height, pixels.data()));
}

bool CRenderer::SaveJPG(std::string_view path, const CBitmapRes* logo) {
  const std::vector<std::uint32_t> pixels = GetPicture(logo);
  if (pixels.empty()) return false;
  const Bytes file = platform::WriteJpeg(m_width, m_height, pixels.data());
  return !file.empty() && platform::WriteFile(path, file);
}
