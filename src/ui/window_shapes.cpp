#include <algorithm>
#include <cmath>

#include "render/dc/dc.h"
#include "render/renderer.h"
#include "res/act_res.h"
#include "res/bitmap_res.h"
#include "ui/interface_bitmap.h"
#include "ui/window.h"

void UIWindow::ClearDC(ColorRef color) {
  if (m_dc) m_dc->Fill(nullptr, color);
}

void UIWindow::ClearDCRect(ColorRef color, const Rect& rect) {
  if (m_dc) m_dc->Fill(&rect, color);
}

void UIWindow::DrawBox(int x, int y, int w, int h, ColorRef color) { ClearDCRect(color, {x, y, x + w, y + h}); }

void UIWindow::DrawBoxOutline(int x, int y, int w, int h, ColorRef color) {
  DrawBox(x, y, w, 1, color);
  DrawBox(x, y, 1, h, color);
  DrawBox(x + w - 1, y, 1, h, color);
  DrawBox(x, y + h - 1, w, 1, color);
}

void UIWindow::DrawRoundBoxOutline(int x, int y, int w, int h, ColorRef color) {
  DrawBox(x + 3, y, w - 6, 1, color);
  DrawBox(x + 3, y + h - 1, w - 6, 1, color);
  DrawBox(x, y + 3, 1, h - 6, color);
  DrawBox(x + w - 1, y + 3, 1, h - 6, color);
  for (const int row : {y + 1, y + h - 2}) {
    DrawBox(x + 1, row, 2, 1, color);
    DrawBox(x + w - 3, row, 2, 1, color);
  }
  for (const int row : {y + 2, y + h - 3}) {
    DrawBox(x + 1, row, 1, 1, color);
    DrawBox(x + w - 2, row, 1, 1, color);
  }
}

void UIWindow::DrawRoundBox(int x, int y, int w, int h, ColorRef color) {
  DrawBox(x + 1, y + 1, w - 2, h - 2, color);
  DrawRoundBoxOutline(x, y, w, h, color);
}

// Fills the pixels whose middles lie inside.
void UIWindow::DrawTriangle(Point a, Point b, Point c, ColorRef color) {
  const auto [top, bottom] = std::minmax({a.y, b.y, c.y});
  for (int row = std::max(top, 0); row < std::min(bottom, m_h); ++row) {
    float left = static_cast<float>(m_w), right = 0;
    for (const auto& [from, to] : {std::pair{a, b}, std::pair{b, c}, std::pair{c, a}}) {
      if ((from.y <= row) == (to.y <= row)) continue;
      const float down = (static_cast<float>(row - from.y) + 0.5f) / static_cast<float>(to.y - from.y);
      const float x = static_cast<float>(from.x) + static_cast<float>(to.x - from.x) * down;
      left = std::min(left, x);
      right = std::max(right, x);
    }
    const int first = static_cast<int>(std::ceil(left - 0.5f)), end = static_cast<int>(std::ceil(right - 0.5f));
    DrawBox(first, row, end - first, 1, color);
  }
}

void UIWindow::DrawBitmap(int x, int y, const CBitmapRes* bitmap, bool isTransparent) {
  if (!m_dc || !bitmap) return;
  m_dc->PutPixels(x, y, bitmap->m_width, bitmap->m_height, bitmap->m_pixels.data(), isTransparent);
}

void UIWindow::DrawPicture(int x, int y, std::string_view name, bool isTransparent) {
  DrawBitmap(x, y, GetInterfaceBitmap(GetPicturePath(name)), isTransparent);
}

void UIWindow::TakeSizeOf(std::string_view bitmapName) {
  const CBitmapRes* bitmap = GetInterfaceBitmap(bitmapName);
  if (!bitmap) return;
  m_w = bitmap->m_width;
  m_h = bitmap->m_height;
}

void UIWindow::DrawBitmapTinted(int tint, int x, int y, CBitmapRes* bitmap, bool isTransparent, bool isRebuilt) {
  if (!m_dc || !bitmap) return;
  if (isRebuilt) bitmap->FreeTinted();
  bitmap->MakeTinted(tint);
  m_dc->PutPixels(x, y, bitmap->m_width, bitmap->m_height, bitmap->m_tinted.data(), isTransparent);
}

void UIWindow::DrawSprite(int x, int y, const SprImage& image, const CActLayer& layer, float zoom, Argb color,
                          const std::array<std::uint32_t, 256>& palette, std::uint32_t paletteSerial) {
  CRenderer* renderer = CRenderer::GetInstance();
  if (!renderer) return;
  const SpriteTexture place = renderer->GetSpriteTexture(image, palette, paletteSerial);
  const int width = image.width << image.isHalfWidth, height = image.height << image.isHalfHeight;
  const float scaleX = zoom * layer.scaleX, scaleY = zoom * layer.scaleY;
  float left = static_cast<float>(layer.x) * scaleX, right = static_cast<float>(layer.x + width - 1) * scaleX;
  const float top = static_cast<float>(layer.y) * scaleY, bottom = static_cast<float>(layer.y + height - 1) * scaleY;
  if (layer.isMirrored & 1) std::swap(left, right);

  RPQuad* quad = renderer->BorrowQuadRP();
  quad->texture = place.texture;
  for (int i = 0; i < 4; ++i) {
    const bool isRight = i & 1, isBottom = i & 2;
    TLVertex& vertex = quad->quad[i];
    vertex.x = static_cast<float>(x + m_x) + (isRight ? right : left) + 0.5f;
    vertex.y = static_cast<float>(y + m_y) + (isBottom ? bottom : top) + 0.5f;
    vertex.z = 0.000001f;
    vertex.rhw = 0.999999f;
    vertex.color = color.value;
    vertex.u = isRight ? place.u1 : place.u0;
    vertex.v = isBottom ? place.v1 : place.v0;
  }
  m_rpList.push_back(quad);
}
