#include "render/d3d_device.h"
#include "render/renderer.h"
#include "render/texture.h"

namespace {

// Shows the texture's first texels, as many as given, in a rectangle of the screen.
void QueueQuad(CTexture& texture, int x, int y, int width, int height, int texelsX, int texelsY, Argb color) {
  CRenderer* renderer = CRenderer::GetInstance();
  if (!renderer) return;
  RPQuad* quad = renderer->BorrowQuadRP();
  quad->texture = &texture;
  for (int i = 0; i < 4; ++i) {
    const int right = i & 1, bottom = i >> 1;
    quad->quad[i] = {
        .x = static_cast<float>(x + right * width),
        .y = static_cast<float>(y + bottom * height),
        .z = 0.00001f,
        .rhw = 0.99999f,
        .color = color.value,
        .specular = 0xFFFFFFFF,
        .u = (g_texelOffsetU + static_cast<float>(right * texelsX)) / static_cast<float>(texture.m_width),
        .v = (g_texelOffsetV + static_cast<float>(bottom * texelsY)) / static_cast<float>(texture.m_height)};
  }
  renderer->AddRP(quad, kRenderScreen);
}

}  // namespace

void CTexture::Draw(int x, int y, int width, int height, Argb color) {
  QueueQuad(*this, x, y, width, height, width, height, color);
}

void CTexture::DrawTinted(int x, int y, int width, int height, Argb color) {
  QueueQuad(*this, x, y, width, height, m_imageWidth, m_imageHeight, color);
}

void CTexture::DrawStretched(int x, int y, int width, int height) { DrawTinted(x, y, width, height, Argb(0xFFFFFFFF)); }
