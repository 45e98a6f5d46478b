#include "render/dc/dc_pixels.h"

#include <algorithm>

Rect GetVisiblePart(const PixelCanvas& canvas, int x, int y, int width, int height) {
  return {std::max(0, -x), std::max(0, -y), std::min(width, canvas.width - x), std::min(height, canvas.height - y)};
}

void DrawTexels(const PixelCanvas& canvas, int x, int y, const CTexture& texture, int sourceX, int sourceY,
                int sourceWidth, int sourceHeight, bool isMirrored, int repeatX, int repeatY) {
  if (repeatX <= 0 || repeatY <= 0) return;
  const Rect part = GetVisiblePart(canvas, x, y, sourceWidth * repeatX, sourceHeight * repeatY);
  for (int row = part.top; row < part.bottom; ++row) {
    std::uint32_t* out = canvas.pixels + static_cast<std::size_t>(y + row) * canvas.width;
    for (int column = part.left; column < part.right; ++column) {
      const int texel = column / repeatX;
      const std::uint32_t pixel =
          texture.GetTexel(sourceX + (isMirrored ? sourceWidth - 1 - texel : texel), sourceY + row / repeatY);
      if (pixel >> 24) out[x + column] = pixel;
    }
  }
}
