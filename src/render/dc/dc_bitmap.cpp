#include <algorithm>
#include <cmath>

#include "render/dc/dc_pixels.h"
#include "render/renderer.h"
#include "render/texture_mgr.h"
#include "res/act_res.h"
#include "res/spr_res.h"
#include "res/zero_runs.h"

namespace {

constexpr int kTileSize = 256;

// Five bits a channel, as sprite palettes keep them.
std::uint32_t FromPalette(std::uint32_t color) {
  return 0xFF000000 | (color & 0x7C00) << 9 | (color & 0x03E0) << 6 | (color & 0x001F) << 3;
}

// Only these formats can be read back: a texel is there when it has any alpha.
bool IsReadable(const CTexture& texture) {
  return texture.GetTexels() && (texture.m_format == kArgb1555 || texture.m_format == kArgb4444);
}

// Pixels are opaque from now on, and the colour key becomes a clear texel. False when the texels were like that.
bool TakeRow(std::uint32_t* pixels, std::uint32_t* texels, int count) {
  std::uint32_t differences = 0;
  for (int i = 0; i < count; ++i) {
    const std::uint32_t pixel = pixels[i] |= 0xFF000000, texel = pixel == kColorKey.value ? 0 : pixel;
    differences |= texels[i] ^ texel;
    texels[i] = texel;
  }
  return differences != 0;
}

}  // namespace

CDCBitmap::CDCBitmap(int width, int height) { Resize(width, height); }

CDCBitmap::~CDCBitmap() = default;

void CDCBitmap::Resize(int width, int height) {
  if (width <= m_width && height <= m_height) return;
  m_width = std::max(width, 0);
  m_height = std::max(height, 0);
  m_bits.assign(static_cast<std::size_t>(m_width) * m_height, 0);
  m_tiles.clear();
  m_dirty = true;
}

bool CDCBitmap::GetDC(PixelCanvas& canvas) {
  m_dirty = true;
  canvas = {m_bits.data(), m_width, m_height};
  return true;
}

void CDCBitmap::PutPixels(int x, int y, int width, int height, const std::uint32_t* pixels, bool useColorKey) {
  m_dirty = true;
  const Rect part = GetVisiblePart({nullptr, m_width, m_height}, x, y, width, height);
  for (int row = part.top; row < part.bottom; ++row) {
    const std::uint32_t* from = pixels + static_cast<std::size_t>(row) * width;
    std::uint32_t* to = Row(y + row) + (x + part.left);
    const int count = part.right - part.left;
    if (!useColorKey) {
      std::copy_n(from + part.left, std::max(count, 0), to);
      continue;
    }
    for (int i = 0; i < count; ++i) to[i] = from[part.left + i] == kColorKey.value ? to[i] : from[part.left + i];
  }
}

void CDCBitmap::PutPixelsScaled(int x, int y, int sourceWidth, int sourceHeight, int width, int height,
                                const std::uint32_t* pixels, bool /*flag*/) {
  if (sourceWidth <= 0 || sourceHeight <= 0) return;
  m_dirty = true;
  const Rect part = GetVisiblePart({nullptr, m_width, m_height}, x, y, width, height);
  for (int row = part.top; row < part.bottom; ++row) {
    const int top = row * sourceHeight / height, bottom = std::max(top + 1, (row + 1) * sourceHeight / height);
    for (int column = part.left; column < part.right; ++column) {
      const int left = column * sourceWidth / width, right = std::max(left + 1, (column + 1) * sourceWidth / width);
      std::uint32_t red = 0, green = 0, blue = 0;
      for (int sourceY = top; sourceY < bottom; ++sourceY) {
        for (int sourceX = left; sourceX < right; ++sourceX) {
          const Argb pixel(pixels[static_cast<std::size_t>(sourceY) * sourceWidth + sourceX]);
          red += pixel.R();
          green += pixel.G();
          blue += pixel.B();
        }
      }
      const std::uint32_t count = (bottom - top) * (right - left);
      Row(y + row)[x + column] = 0xFF000000 | red / count << 16 | green / count << 8 | blue / count;
    }
  }
}

void CDCBitmap::CopyFrom(int x, int y, int width, int height, const CDC& source) {
  const auto* bitmap = dynamic_cast<const CDCBitmap*>(&source);
  if (!bitmap || x < 0 || y < 0 || x >= m_width || y >= m_height) return;
  m_dirty = true;
  width = std::min({width, m_width - x, bitmap->m_width});
  height = std::min({height, m_height - y, bitmap->m_height});
  for (int row = 0; row < height && width > 0; ++row) {
    std::copy_n(bitmap->GetBits() + static_cast<std::size_t>(row) * bitmap->m_width, width, Row(y + row) + x);
  }
}

void CDCBitmap::DrawActSprite(int centerX, int centerY, const CSprRes& sprite, const CActMotion& motion,
                              const std::uint32_t* palette) {
  m_dirty = true;
  for (const CActLayer& layer : motion.layers) {
    const SprImage* image = sprite.GetImage(layer.imageType, layer.image);
    if (!image) continue;
    const int width = image->width, height = image->height, x = centerX - width / 2, y = centerY - height / 2;
    if (image->texture) {
      DrawTexture(x, y, *image->texture, 0, 0, width, height, layer.isMirrored, 1, 1);
      continue;
    }
    const Bytes pixels = DecodeZeroRuns(image->codedPixels, static_cast<std::size_t>(width) * height);
    const Rect part = GetVisiblePart({nullptr, m_width, m_height}, x, y, width, height);
    for (int row = part.top; row < part.bottom; ++row) {
      const std::uint8_t* from = pixels.data() + static_cast<std::size_t>(row) * width;
      for (int column = part.left; column < part.right; ++column) {
        const std::uint8_t index = from[layer.isMirrored ? width - 1 - column : column];
        if (index != 0) Row(y + row)[x + column] = FromPalette(palette[index]);
      }
    }
  }
}

void CDCBitmap::DrawTexture(int x, int y, const CTexture& texture, int sourceX, int sourceY, int sourceWidth,
                            int sourceHeight, bool isMirrored, int repeatX, int repeatY) {
  PixelCanvas canvas;
  if (!IsReadable(texture) || !GetDC(canvas)) return;
  DrawTexels(canvas, x, y, texture, sourceX, sourceY, sourceWidth, sourceHeight, isMirrored, repeatX, repeatY);
}

void CDCBitmap::Fill(const Rect* rect, ColorRef color) {
  m_dirty = true;
  const Rect whole{0, 0, m_width, m_height};
  const Rect& area = rect ? *rect : whole;
  const int left = std::max(area.left, 0), right = std::min(area.right, m_width);
  for (int row = std::max(area.top, 0); row < std::min(area.bottom, m_height) && left < right; ++row) {
    std::fill(Row(row) + left, Row(row) + right, ToArgb(color).value);
  }
}

void CDCBitmap::UploadTiles() {
  if (!m_dirty) return;
  if (m_tiles.empty()) {
    for (int y = 0; y < m_height; y += kTileSize) {
      for (int x = 0; x < m_width; x += kTileSize) {
        m_tiles.push_back(CTextureMgr::GetInstance().CreateTexture(std::min(kTileSize, m_width - x),
                                                                   std::min(kTileSize, m_height - y), kArgb8888));
      }
    }
  }
  auto tile = m_tiles.begin();
  for (int y = 0; y < m_height; y += kTileSize) {
    for (int x = 0; x < m_width; x += kTileSize, ++tile) {
      if (!*tile) continue;
      TexelStore& texels = *(*tile)->GetTexels();
      const int width = std::min({kTileSize, m_width - x, texels.m_width});
      const int height = std::min({kTileSize, m_height - y, texels.m_height});
      for (int row = 0; row < height; ++row) {
        if (TakeRow(Row(y + row) + x, texels.Row32(row), width)) texels.MarkChanged({0, row, width, row + 1});
      }
    }
  }
  m_dirty = false;
}

void CDCBitmap::Present(int x, int y, int width, int height, Argb color) {
  UploadTiles();
  auto tile = m_tiles.begin();
  for (int top = 0; top < m_height; top += kTileSize) {
    for (int left = 0; left < m_width; left += kTileSize, ++tile) {
      const int tileWidth = std::min({kTileSize, m_width - left, width - left});
      const int tileHeight = std::min({kTileSize, m_height - top, height - top});
      if (*tile && tileWidth > 0 && tileHeight > 0) (*tile)->Draw(x + left, y + top, tileWidth, tileHeight, color);
    }
  }
}

void CDCBitmap::DrawActTextured(const Rect& clip, const CSprRes& sprite, const CActMotion& motion, int x, int y,
                                float scale) {
  CRenderer* renderer = CRenderer::GetInstance();
  for (const CActLayer& layer : motion.layers) {
    const SprImage* image = sprite.GetImage(layer.imageType, layer.image);
    if (!image || !renderer) continue;
    const SpriteTexture place = renderer->GetSpriteTexture(*image, sprite.m_palette, sprite.m_paletteSerial);
    const float scaleX = scale * layer.scaleX, scaleY = scale * layer.scaleY;
    const Argb color(layer.color[3] << 24 | layer.color[0] << 16 | layer.color[1] << 8 | layer.color[2]);
    DrawTextureBlend(clip, *place.texture, image->width, image->height, scaleX, scaleY, color, layer.isMirrored,
                     x + static_cast<int>(static_cast<float>(layer.x) * scaleX),
                     y + static_cast<int>(static_cast<float>(layer.y) * scaleY),
                     place.u0 * static_cast<float>(place.texture->m_width),
                     place.v0 * static_cast<float>(place.texture->m_height));
  }
}

void CDCBitmap::DrawTextureBlend(const Rect& clip, const CTexture& texture, int sourceWidth, int sourceHeight,
                                 float scaleX, float scaleY, Argb color, bool isMirrored, int x, int y, float sourceU,
                                 float sourceV) {
  if (!IsReadable(texture) || clip.left < 0 || clip.top < 0 || clip.Width() < 0 || clip.Height() < 0 ||
      clip.right > m_width || clip.bottom > m_height || !(scaleX > 0) || !(scaleY > 0) || color.value == 0) {
    return;
  }
  m_dirty = true;
  const float opacity = static_cast<float>(color.A()) / 255, kept = 1 - opacity;
  const int width = static_cast<int>(static_cast<float>(sourceWidth) * scaleX);
  const int height = static_cast<int>(static_cast<float>(sourceHeight) * scaleY);
  // The clip's right and bottom edges are drawn too, where the bitmap has them.
  const Rect part = GetVisiblePart(
      {nullptr, std::min(clip.Width() + 1, m_width - clip.left), std::min(clip.Height() + 1, m_height - clip.top)}, x,
      y, width, height);
  for (int row = part.top; row < part.bottom; ++row) {
    const int texelY = static_cast<int>(sourceV) + static_cast<int>(static_cast<float>(row) / scaleY);
    std::uint32_t* out = Row(clip.top + y + row);
    for (int column = part.left; column < part.right; ++column) {
      const int texelX = static_cast<int>(static_cast<float>(column) / scaleX);
      const Argb texel(
          texture.GetTexel(static_cast<int>(sourceU) + (isMirrored ? sourceWidth - 1 - texelX : texelX), texelY));
      if (texel.A() == 0) continue;
      std::uint32_t& pixel = out[clip.left + x + column];
      const Argb under(pixel);
      const auto blend = [&](int texelChannel, int tint, int underChannel) {
        return static_cast<std::uint32_t>(static_cast<float>(texelChannel) *
                                              (static_cast<float>(tint) * opacity / 255) +
                                          static_cast<float>(underChannel) * kept);
      };
      pixel = 0xFF000000 | blend(texel.R(), color.R(), under.R()) << 16 | blend(texel.G(), color.G(), under.G()) << 8 |
              blend(texel.B(), color.B(), under.B());
    }
  }
}
