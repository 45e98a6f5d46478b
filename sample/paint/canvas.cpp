#include "sample/paint/canvas.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "base/color.h"
#include "render/dc/font_mgr.h"

namespace art {
namespace {

float Part255(Color color, int shift) { return static_cast<float>(color >> shift & 0xFF); }

// Sums colours by their opacity, so that clear pixels lend no colour to their neighbours.
struct Average {
  float red = 0, green = 0, blue = 0, alpha = 0, weight = 0;

  void Add(Color color, float share) {
    const float opacity = Part255(color, 24) * share;
    red += Part255(color, 16) * opacity;
    green += Part255(color, 8) * opacity;
    blue += Part255(color, 0) * opacity;
    alpha += opacity;
    weight += share;
  }
  Color Get() const {
    if (alpha <= 0 || weight <= 0) return kClear;
    auto channel = [](float value) { return static_cast<Color>(std::lround(std::clamp(value, 0.0f, 255.0f))); };
    return channel(alpha / weight) << 24 | channel(red / alpha) << 16 | channel(green / alpha) << 8 |
           channel(blue / alpha);
  }
};

platform::Font& GetFont(int size, bool isBold) { return CFontMgr::GetInstance().GetFont(0, size, 129, isBold); }

}  // namespace

Canvas::Canvas(int width, int height, const Paint& paint)
    : width_(width), height_(height), pixels_(static_cast<std::size_t>(width) * height) {
  Fill(paint);
}

Color Canvas::Get(int x, int y) const {
  return x < 0 || y < 0 || x >= width_ || y >= height_ ? kClear : pixels_[static_cast<std::size_t>(y) * width_ + x];
}

void Canvas::Set(int x, int y, Color color) {
  if (x >= 0 && y >= 0 && x < width_ && y < height_) pixels_[static_cast<std::size_t>(y) * width_ + x] = color;
}

void Canvas::Cover(int x, int y, Color color, float coverage) {
  const float opacity = Part255(color, 24) / 255 * coverage;
  if (opacity <= 0) return;
  Color& under = pixels_[static_cast<std::size_t>(y) * width_ + x];
  if (opacity >= 1) {
    under = color;
    return;
  }
  Average mix;
  mix.Add(color | 0xFF000000, opacity);
  mix.Add(under, 1 - opacity);
  under = mix.Get();
}

Canvas& Canvas::Fill(const Paint& paint) {
  for (int y = 0; y < height_; ++y) {
    for (int x = 0; x < width_; ++x) {
      const Color color = paint(static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f);
      if (color >> 24) Cover(x, y, color, 1);
    }
  }
  return *this;
}

Canvas& Canvas::Fill(const Shape& shape, const Paint& paint, float softness) {
  const Shape::Area& area = shape.GetArea();
  const int right = std::min(width_, static_cast<int>(std::ceil(area.right + softness)));
  const int bottom = std::min(height_, static_cast<int>(std::ceil(area.bottom + softness)));
  for (int y = std::max(0, static_cast<int>(area.top - softness)); y < bottom; ++y) {
    for (int x = std::max(0, static_cast<int>(area.left - softness)); x < right; ++x) {
      const float px = static_cast<float>(x) + 0.5f, py = static_cast<float>(y) + 0.5f;
      const float coverage = std::clamp(0.5f - shape(px, py) / softness, 0.0f, 1.0f);
      if (coverage > 0) Cover(x, y, paint(px, py), coverage);
    }
  }
  return *this;
}

Canvas& Canvas::Relief(const Shape& shape, const Paint& paint, float depth, float contrast) {
  return Fill(shape, [=](float x, float y) {
    // Near the edge the surface leans outwards; the slope of the distance tells which way that is.
    const float inside = std::clamp(-shape(x, y) / depth, 0.0f, 1.0f), lean = 1 - inside;
    const float dx = (shape(x + 2, y) - shape(x - 2, y)) / 4, dy = (shape(x, y + 2) - shape(x, y - 2)) / 4;
    const float light = -(dx * 0.5f + dy * 0.8f) * lean;
    return art::Shade(paint(x, y), std::clamp(light * contrast, -1.0f, 1.0f));
  });
}

Canvas& Canvas::Text(int x, int y, std::string_view text, Color color, int size, bool isBold) {
  GetFont(size, isBold).LayOut(text).Draw({pixels_.data(), width_, height_}, x, y, color);
  return *this;
}

Canvas& Canvas::TextCentered(int left, int right, int y, std::string_view text, Color color, int size, bool isBold) {
  const int width = GetFont(size, isBold).LayOut(text).GetWidth();
  return Text(left + (right - left - width) / 2, y, text, color, size, isBold);
}

Canvas& Canvas::Draw(const Canvas& picture, int x, int y, float opacity) {
  for (int row = std::max(0, -y); row < std::min(picture.height_, height_ - y); ++row) {
    for (int column = std::max(0, -x); column < std::min(picture.width_, width_ - x); ++column) {
      Cover(x + column, y + row, picture.Get(column, row), opacity);
    }
  }
  return *this;
}

Color Canvas::Sample(float x, float y) const {
  const float fx = std::floor(x - 0.5f), fy = std::floor(y - 0.5f), tx = x - 0.5f - fx, ty = y - 0.5f - fy;
  const int column = static_cast<int>(fx), row = static_cast<int>(fy);
  Average mix;
  mix.Add(Get(column, row), (1 - tx) * (1 - ty));
  mix.Add(Get(column + 1, row), tx * (1 - ty));
  mix.Add(Get(column, row + 1), (1 - tx) * ty);
  mix.Add(Get(column + 1, row + 1), tx * ty);
  return mix.Get();
}

Canvas& Canvas::DrawTurned(const Canvas& picture, Vec2 center, float degrees, float scale) {
  const float middleX = static_cast<float>(picture.width_) / 2, middleY = static_cast<float>(picture.height_) / 2;
  const float angle = degrees * std::numbers::pi_v<float> / 180;
  const float c = std::cos(angle) / scale, s = std::sin(angle) / scale;
  const float reach = std::hypot(middleX, middleY) * scale + 1;
  return Fill(Block(center.x - reach, center.y - reach, 2 * reach, 2 * reach), [&](float x, float y) {
    x -= center.x;
    y -= center.y;
    return picture.Sample(middleX + x * c + y * s, middleY - x * s + y * c);
  });
}

Canvas& Canvas::Blur(int radius) {
  for (const bool isAcross : {true, false}) {
    const Canvas source = *this;
    for (int y = 0; y < height_; ++y) {
      for (int x = 0; x < width_; ++x) {
        Average mix;
        for (int i = -radius; i <= radius; ++i) {
          mix.Add(isAcross ? source.Get(x + i, y) : source.Get(x, y + i), static_cast<float>(radius + 1 - std::abs(i)));
        }
        Set(x, y, mix.Get());
      }
    }
  }
  return *this;
}

Canvas Canvas::Part(const Rect& rect) const {
  Canvas part(rect.Width(), rect.Height());
  for (int y = 0; y < part.height_; ++y) {
    for (int x = 0; x < part.width_; ++x) part.Set(x, y, Get(rect.left + x, rect.top + y));
  }
  return part;
}

Canvas Canvas::Mirrored() const {
  Canvas out = *this;
  for (int y = 0; y < height_; ++y) {
    const auto row = out.pixels_.begin() + static_cast<std::ptrdiff_t>(y) * width_;
    std::reverse(row, row + width_);
  }
  return out;
}

Canvas Canvas::Resized(int width, int height) const {
  const float stepX = static_cast<float>(width_) / static_cast<float>(width);
  const float stepY = static_cast<float>(height_) / static_cast<float>(height);
  // Enough samples a pixel that none of the source is left out.
  const int across = std::max(1, static_cast<int>(std::ceil(stepX))),
            down = std::max(1, static_cast<int>(std::ceil(stepY)));
  Canvas out(width, height);
  for (int y = 0; y < height; ++y) {
    for (int x = 0; x < width; ++x) {
      Average mix;
      for (int i = 0; i < across * down; ++i) {
        const float sx = (static_cast<float>(i % across) + 0.5f) / static_cast<float>(across);
        const float sy = (static_cast<float>(i / across) + 0.5f) / static_cast<float>(down);
        mix.Add(Sample((static_cast<float>(x) + sx) * stepX, (static_cast<float>(y) + sy) * stepY), 1);
      }
      out.Set(x, y, mix.Get());
    }
  }
  return out;
}

Canvas Canvas::Dithered() const {
  constexpr Color kOffsets[4][4] = {{0, 4, 1, 5}, {6, 2, 7, 3}, {1, 5, 0, 4}, {7, 3, 6, 2}};
  Canvas out = *this;
  for (int y = 0; y < height_; ++y) {
    for (int x = 0; x < width_; ++x) {
      Color pixel = Get(x, y) & 0xFF000000;
      for (const int shift : {0, 8, 16}) {
        pixel |= (std::min((Get(x, y) >> shift & 0xFF) + kOffsets[y % 4][x % 4], 0xFFu) & 0xF8) << shift;
      }
      out.Set(x, y, pixel);
    }
  }
  return out;
}

Canvas Canvas::Keyed() const {
  Canvas out = *this;
  for (Color& pixel : out.pixels_) pixel = pixel >> 24 < 128 ? kColorKey.value : pixel | 0xFF000000;
  return out;
}

}  // namespace art
