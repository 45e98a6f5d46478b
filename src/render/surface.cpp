#include <algorithm>

#include "platform/gpu/gpu.h"
#include "render/d3d_device.h"
#include "render/texture.h"

namespace {

// The frame has no alpha, so a surface keeps only whether a pixel is drawn.
std::uint32_t ToSurfacePixel(std::uint32_t pixel) {
  const std::uint32_t color = pixel & 0xFFFFFF;
  return color == 0xFF00FF ? color : 0xFF000000 | color;
}

// Copies the surface's first texels onto a rectangle of the frame, at once.
void DrawNow(TexelStore& texels, int x, int y, int width, int height, int texelsX, int texelsY, bool hasColorKey) {
  using platform::StageOp, platform::TexelUse;
  const auto u = [&](int texel) { return (g_texelOffsetU + static_cast<float>(texel)) / texels.m_width; };
  const auto v = [&](int texel) { return (g_texelOffsetV + static_cast<float>(texel)) / texels.m_height; };
  const float left = x, top = y, right = x + width, bottom = y + height;
  const platform::GpuVertex vertices[] = {{left, top, 0, 1, 0, 0, u(0), v(0), 0, 0},
                                          {right, top, 0, 1, 0, 0, u(texelsX), v(0), 0, 0},
                                          {left, bottom, 0, 1, 0, 0, u(0), v(texelsY), 0, 0},
                                          {right, bottom, 0, 1, 0, 0, u(texelsX), v(texelsY), 0, 0}};
  constexpr std::uint32_t kIndices[] = {0, 1, 2, 2, 1, 3};
  platform::GpuState state;
  state.setup = {{{StageOp::Texel, TexelUse::Plain, StageOp::Texel}, {}}};
  state.alphaRef = hasColorKey ? 128 : 0;
  const platform::GpuDraw draw{state, {&texels.GetGpu(), nullptr}, 0, 6};
  platform::DrawTriangles(vertices, kIndices, {&draw, 1});
}

}  // namespace

bool CSurface::Create(int width, int height) {
  m_width = (width + 3) & ~3;
  m_height = (height + 3) & ~3;
  m_texels = std::make_shared<TexelStore>(m_width, m_height, kArgb8888);
  return true;
}

void CSurface::Update(int x, int y, int width, int height, const std::uint32_t* pixels, int /*flag*/, int pitch) {
  const Rect rect{x, y, x + width, y + height};
  if (!m_texels || !pixels || !m_texels->Contains(rect)) return;
  if (pitch == 0) pitch = width;
  for (int row = 0; row < height; ++row, pixels += pitch) {
    std::transform(pixels, pixels + width, m_texels->Row32(y + row) + x, ToSurfacePixel);
  }
  m_texels->MarkChanged(rect);
}

void CSurface::Clear(const Rect* rect, ColorRef color) {
  const Rect area = rect ? *rect : Rect{0, 0, m_width, m_height};
  if (!m_texels || !m_texels->Contains(area)) return;
  for (int y = area.top; y < area.bottom; ++y) {
    std::fill_n(m_texels->Row32(y) + area.left, area.Width(), ToSurfacePixel(ToArgb(color).value));
  }
  m_texels->MarkChanged(area);
}

void CSurface::Draw(int x, int y, int width, int height) {
  if (!m_texels) return;
  width = std::min(width, m_width);
  height = std::min(height, m_height);
  DrawNow(*m_texels, x, y, width, height, width, height, true);
}

void CSurface::DrawStretched(int /*x*/, int /*y*/, int width, int height) {
  if (m_texels) DrawNow(*m_texels, 0, 0, width, height, m_width, m_height, false);
}

void CSurfaceWallpaper::Update(int /*x*/, int /*y*/, int width, int height, const std::uint32_t* pixels, int /*flag*/,
                               int /*pitch*/) {
  if (!m_texels || !pixels || width <= 0 || height <= 0) return;
  for (int row = 0; row < m_height; ++row) {
    const std::uint32_t* source = pixels + static_cast<std::size_t>(row) * height / m_height * width;
    std::uint32_t* out = m_texels->Row32(row);
    for (int column = 0; column < m_width; ++column) {
      out[column] = ToSurfacePixel(source[static_cast<std::int64_t>(column) * width / m_width]);
    }
  }
  m_texels->MarkChanged({0, 0, m_width, m_height});
}
