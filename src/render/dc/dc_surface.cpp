#include <algorithm>

#include "render/dc/dc_pixels.h"

// Hands out the surface's own pixels: nothing is copied to be drawn on.
struct CDCSurface::Surface : CSurface {
  using CSurface::CSurface;
  TexelStore& Texels() const { return *m_texels; }
};

CDCSurface::CDCSurface(int width, int height) : m_surface(std::make_unique<Surface>(width, height)) {}

CDCSurface::~CDCSurface() = default;

CSurface& CDCSurface::GetSurface() { return *m_surface; }

void CDCSurface::Resize(int width, int height) {
  if (m_surface->m_width < width || m_surface->m_height < height) m_surface->Create(width, height);
}

bool CDCSurface::GetDC(PixelCanvas& canvas) {
  canvas = {m_surface->Texels().Row32(0), m_surface->m_width, m_surface->m_height};
  return true;
}

void CDCSurface::ReleaseDC() { m_surface->Texels().MarkChanged({0, 0, m_surface->m_width, m_surface->m_height}); }

void CDCSurface::PutPixels(int x, int y, int width, int height, const std::uint32_t* pixels, bool /*useColorKey*/) {
  m_surface->Update(x, y, width, height, pixels, 0, width);
}

void CDCSurface::PutPixelsScaled(int x, int y, int sourceWidth, int sourceHeight, int /*width*/, int /*height*/,
                                 const std::uint32_t* pixels, bool /*flag*/) {
  m_surface->Update(x, y, sourceWidth, sourceHeight, pixels, 0, sourceWidth);
}

void CDCSurface::CopyFrom(int x, int y, int width, int height, const CDC& source) {
  const auto* from = dynamic_cast<const CDCSurface*>(&source);
  if (!from) return;
  PixelCanvas canvas;
  GetDC(canvas);
  const Rect part = GetVisiblePart(canvas, x, y, std::min(width, from->m_surface->m_width),
                                   std::min(height, from->m_surface->m_height));
  for (int row = part.top; row < part.bottom; ++row) {
    const std::uint32_t* pixels = from->m_surface->Texels().Row32(row);
    std::uint32_t* out = m_surface->Texels().Row32(y + row);
    for (int column = part.left; column < part.right; ++column) {
      if (pixels[column] >> 24) out[x + column] = pixels[column];
    }
  }
  ReleaseDC();
}

void CDCSurface::DrawTexture(int x, int y, const CTexture& texture, int sourceX, int sourceY, int sourceWidth,
                             int sourceHeight, bool isMirrored, int repeatX, int repeatY) {
  PixelCanvas canvas;
  if (texture.m_format != kArgb1555 || !GetDC(canvas)) return;
  DrawTexels(canvas, x, y, texture, sourceX, sourceY, sourceWidth, sourceHeight, isMirrored, repeatX, repeatY);
  ReleaseDC();
}

void CDCSurface::Fill(const Rect* rect, ColorRef color) { m_surface->Clear(rect, color); }

void CDCSurface::Present(int x, int y, int width, int height, Argb /*color*/) { m_surface->Draw(x, y, width, height); }
