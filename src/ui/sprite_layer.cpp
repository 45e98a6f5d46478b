#include "ui/sprite_layer.h"

#include "render/dc/dc.h"
#include "render/renderer.h"
#include "res/act_res.h"
#include "res/palette_res.h"
#include "ui/window.h"

void DrawSpriteLayer(UIWindow& window, int x, int y, const CSprRes& sprite, const CActLayer& layer, float zoom,
                     const CPaletteRes* palette) {
  CRenderer* renderer = CRenderer::GetInstance();
  const SprImage* image = sprite.GetImage(layer.imageType, layer.image);
  if (!image || !renderer || !window.m_dc) return;
  const Palette& colors = palette ? palette->m_palette : sprite.m_palette;
  const std::uint32_t serial = palette ? palette->m_serial : sprite.m_paletteSerial;
  if (zoom > 0) {
    window.DrawSprite(x, y, *image, layer, zoom, Argb(window.m_alpha << 24 | 0xFFFFFF), colors, serial);
    return;
  }
  const SpriteTexture place = renderer->GetSpriteTexture(*image, colors, serial);
  if (!place.texture) return;
  const auto [red, green, blue, alpha] = layer.color;
  window.m_dc->DrawTextureBlend(
      {0, 0, window.m_dc->m_width, window.m_dc->m_height}, *place.texture, image->width, image->height, 1, 1,
      Argb(alpha << 24 | red << 16 | green << 8 | blue), layer.isMirrored & 1, x + layer.x, y + layer.y,
      place.u0 * static_cast<float>(place.texture->m_width), place.v0 * static_cast<float>(place.texture->m_height));
}
