#include <algorithm>

#include "platform/text/glyphs.h"

namespace platform {

void TextRun::AddSpan(int x, int y, int length) {
  left_ = std::min(left_, x);
  top_ = std::min(top_, y);
  right_ = std::max(right_, x + length);
  bottom_ = std::max(bottom_, y + 1);
  spans_.push_back({x, static_cast<std::int16_t>(y), static_cast<std::int16_t>(length)});
}

int TextRun::GetFittingLength(int width) const {
  int length = 0;
  for (const Letter& letter : letters_) {
    if (width < 0) return length;
    if (!letter.isJoined) length = letter.byte;
    width -= letter.right - letter.left;
  }
  return width < 0 ? length : length_;
}

void TextRun::Draw(const PixelCanvas& canvas, int x, int y, std::uint32_t color) const {
  const bool isInside = x + left_ >= 0 && y + top_ >= 0 && x + right_ <= canvas.width && y + bottom_ <= canvas.height;
  for (const Span& span : spans_) {
    int from = x + span.x, to = from + span.length;
    const int row = y + span.y;
    if (!isInside) {
      if (row < 0 || row >= canvas.height) continue;
      from = std::max(from, 0);
      to = std::min(to, canvas.width);
    }
    std::uint32_t* pixels = canvas.pixels + static_cast<std::ptrdiff_t>(row) * canvas.width;
    for (int column = from; column < to; ++column) pixels[column] = color;
  }
}

}  // namespace platform
