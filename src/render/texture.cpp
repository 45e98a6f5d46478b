#include "render/texture.h"

#include <algorithm>

#include "base/clock.h"
#include "base/errors.h"
#include "render/d3d_device.h"
#include "res/spr_res.h"
#include "res/zero_runs.h"

namespace {

int HalveUntilFits(int size, int limit) {
  while (size > limit) size /= 2;
  return size;
}

// Every how many pixels one is taken.
int ThinningStep(int size, int limit) {
  int step = 1;
  while (size / step > limit) ++step;
  return step;
}

}  // namespace

CTexture::CTexture(int width, int height, int format) { CreateSurface(width, height, format); }

bool CTexture::CreateSurface(int width, int height, int format) {
  m_width = width;
  m_height = height;
  m_format = format;
  CD3DDevice::GetInstance().RoundTextureSize(m_width, m_height);
  m_imageWidth = HalveUntilFits(width, m_width);
  m_imageHeight = HalveUntilFits(height, m_height);
  m_texels.reset();
  if (format != kArgb1555 && format != kArgb4444 && format != kRgb565 && format != kArgb8888) {
    ShowErrorMessage("Create Texture::Unsupported pixelformat");
    return false;
  }
  m_texels = std::make_shared<TexelStore>(m_width, m_height, format);
  return true;
}

void CTexture::Update(int x, int y, int width, int height, const std::uint32_t* pixels, int blackIsClear, int pitch) {
  const int stepX = ThinningStep(width, m_width), stepY = ThinningStep(height, m_height);
  const int columns = width / stepX, rows = height / stepY;
  m_imageWidth = columns;
  m_imageHeight = rows;
  m_blackIsClear = blackIsClear;
  if (!m_texels || !pixels) return;
  if (pitch == 0) pitch = width;
  const Rect rect{x / stepX, y / stepY, x / stepX + columns, y / stepY + rows};
  if (columns <= 0 || rows <= 0 || !m_texels->Contains(rect)) return;

  const auto copy = [&](auto rowOf, auto convert) {
    for (int row = 0; row < rows; ++row) {
      const std::uint32_t* source = pixels + static_cast<std::size_t>(row) * stepY * pitch;
      auto* out = rowOf(rect.top + row) + rect.left;
      if (stepX == 1) {  // by itself, so that the compiler takes many pixels at once
        for (int column = 0; column < columns; ++column) convert(source[column], out[column]);
      } else {
        for (int column = 0; column < columns; ++column) convert(source[column * stepX], out[column]);
      }
    }
  };
  const auto row16 = [&](int row) { return m_texels->Row16(row); };
  const auto row32 = [&](int row) { return m_texels->Row32(row); };
  const std::uint16_t clearBlack = blackIsClear ? 0 : 0xFFFF;  // else what no colour equals
  switch (m_format) {
    case kArgb1555:
      copy(row16, [&](std::uint32_t pixel, std::uint16_t& texel) {
        const std::uint16_t value = PackArgb1555(pixel);
        texel = value == 0xFC1F || (value & 0x7FFF) == clearBlack ? 0 : value;
      });
      break;
    case kArgb4444:
      copy(row16, [&](std::uint32_t pixel, std::uint16_t& texel) {
        const std::uint16_t value = PackArgb4444(pixel);
        texel = (value & 0x0FFF) == 0x0F0F || (value & 0x0FFF) == clearBlack ? 0 : value;
      });
      break;
    case kRgb565:
      copy(row16, [&](std::uint32_t pixel, std::uint16_t& texel) {
        const std::uint16_t value = PackRgb565(pixel);
        if (!blackIsClear || value != 0xF81F) texel = value;
      });
      break;
    default:
      copy(row32, [](std::uint32_t pixel, std::uint32_t& texel) { texel = pixel; });
  }
  RegenerateMipmaps(&rect);
}

void CTexture::RepeatEdges() {
  if (!m_texels || m_imageWidth <= 0 || m_imageHeight <= 0) return;
  const auto repeat = [&](auto* texels) {
    auto* row = texels;
    for (int y = 0; y < m_imageHeight; ++y, row += m_width)
      std::fill(row + m_imageWidth, row + m_width, row[m_imageWidth - 1]);
    for (int y = m_imageHeight; y < m_height; ++y, row += m_width) std::copy_n(row - m_width, m_width, row);
  };
  if (m_format == kArgb8888) {
    repeat(m_texels->Row32(0));
  } else {
    repeat(m_texels->Row16(0));
  }
  RegenerateMipmaps(nullptr);
}

void CTexture::UploadSprite(int x, int y, int cellWidth, int cellHeight, const SprImage& image,
                            const std::uint32_t* palette) {
  const Rect cell{x, y, x + cellWidth, y + cellHeight};
  if (!m_texels || m_format == kArgb8888 || !m_texels->Contains(cell)) return;
  const int width = image.width, height = image.height;
  if (width > cellWidth || height > cellHeight) return;
  DecodeTexels(image.codedPixels, palette, width, height, m_texels->Row16(y) + x, m_texels->m_width);
  for (int row = 0; row < cellHeight; ++row) {
    const int used = row < height ? width : 0;
    std::fill_n(m_texels->Row16(y + row) + x + used, cellWidth - used, 0);
  }
  RegenerateMipmaps(&cell);
}

bool CTexture::BlitFrom(const CTexture& source, int sourceX, int sourceY, int sourceWidth, int sourceHeight, int x,
                        int y, int width, int height) {
  const Rect from{sourceX, sourceY, sourceX + sourceWidth, sourceY + sourceHeight};
  const Rect to{x, y, x + width, y + height};
  if (!m_texels || !source.m_texels || !source.m_texels->Contains(from) || !m_texels->Contains(to)) return false;
  for (int row = 0; row < height; ++row) {
    for (int column = 0; column < width; ++column) {
      m_texels->Set(
          x + column, y + row,
          source.m_texels->Get(sourceX + column * sourceWidth / width, sourceY + row * sourceHeight / height));
    }
  }
  RegenerateMipmaps(&to);
  return true;
}

void CTexture::RegenerateMipmaps(const Rect* rect) {
  if (m_texels) m_texels->MarkChanged(rect ? *rect : Rect{0, 0, m_width, m_height});
}

void CTexture::Clear(const Rect* rect, ColorRef color) {
  const Rect area = rect ? *rect : Rect{0, 0, m_width, m_height};
  if (!m_texels || !m_texels->Contains(area)) return;
  for (int y = area.top; y < area.bottom; ++y) {
    for (int x = area.left; x < area.right; ++x) m_texels->Set(x, y, ToArgb(color).value);
  }
  RegenerateMipmaps(&area);
}

std::uint32_t CTexture::GetTexel(int x, int y) const {
  return m_texels && m_texels->Contains({x, y, x + 1, y + 1}) ? m_texels->Get(x, y) : 0;
}

int CTexture::AddRef() {
  m_lastUse = NowMs();
  return ++m_useCount;
}

int CTexture::Release() { return --m_useCount; }

CTexture* GetDummyTexture() {
  static CTexture dummy;
  return &dummy;
}
