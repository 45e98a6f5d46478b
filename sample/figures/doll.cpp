#include "sample/figures/doll.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace art {
namespace {

constexpr float kTilt = 0.34f;           // how far we look down, in radians
constexpr Vec3 kLight{0, 0.76f, 0.65f};  // from the front, so that mirrored pictures are lit alike
constexpr int kHalf = 56;                // of the field that we draw on

Vec3 Turn(const Vec3& v, int direction) {
  const float angle = -static_cast<float>(direction) * std::numbers::pi_v<float> / 4;
  const float s = std::sin(angle), c = std::cos(angle);
  return {v.x * c + v.z * s, v.y, v.z * c - v.x * s};
}

void SetRow(ColorTable& colors, Row row, Color middle) {
  for (int i = 0; i < 16; ++i) {
    // Shadows lean to violet and lights to yellow, as under an open sky.
    const float t = static_cast<float>(i) / 15;
    const Color color = t < 0.6f ? Mix(Mix(0xFF2A1B3A, middle, 0.25f), middle, t / 0.6f)
                                 : Mix(middle, Mix(middle, 0xFFFFFBE8, 0.45f), (t - 0.6f) / 0.4f);
    colors[static_cast<int>(row) * 16 + i] = color;
  }
}

}  // namespace

Joint Joint::Turned(const Vec3& place, float x, float y, float z) {
  constexpr float kRadian = std::numbers::pi_v<float> / 180;
  const auto turn = [=](Vec3 v) {
    const float sx = std::sin(x * kRadian), cx = std::cos(x * kRadian), sy = std::sin(y * kRadian),
                cy = std::cos(y * kRadian), sz = std::sin(z * kRadian), cz = std::cos(z * kRadian);
    v = {v.x, v.y * cx - v.z * sx, v.y * sx + v.z * cx};
    v = {v.x * cy + v.z * sy, v.y, v.z * cy - v.x * sy};
    return Vec3{v.x * cz - v.y * sz, v.x * sz + v.y * cz, v.z};
  };
  return {place, turn({1, 0, 0}), turn({0, 1, 0}), turn({0, 0, 1})};
}

Vec3 ToView(const Vec3& place, int direction) {
  static const float s = std::sin(kTilt), c = std::cos(kTilt);
  const Vec3 v = Turn(place, direction);
  return {v.x, v.y * c - v.z * s, v.z * c + v.y * s};
}

Doll& Doll::Ball(Row row, const Vec3& center, const Vec3& radii) {
  parts_.push_back(
      {joint_.ToOuter(center), {joint_.right * radii.x, joint_.up * radii.y, joint_.front * radii.z}, row});
  return *this;
}

Doll& Doll::Limb(Row row, const Vec3& from, const Vec3& to, float radius, float endRadius) {
  const int steps = std::max(1, static_cast<int>((to - from).Length() / 1.4f));
  for (int i = 0; i <= steps; ++i) {
    const float t = static_cast<float>(i) / static_cast<float>(steps);
    Ball(row, from + (to - from) * t, radius + (endRadius - radius) * t);
  }
  return *this;
}

Doll& Doll::Strand(Row row, const Vec3& from, const Vec3& to, float radius) {
  const Vec3 along = (to - from) * 0.5f;
  Vec3 across, front;
  across.Cross(along, std::abs(along.y) > std::abs(along.z) ? Vec3{0, 0, 1} : Vec3{0, 1, 0});
  across.Normalize();
  front.Cross(across, along);
  front.Normalize();
  parts_.push_back({joint_.ToOuter(from + along),
                    {joint_.TurnOnly(across * radius), joint_.TurnOnly(along), joint_.TurnOnly(front * radius)},
                    row});
  return *this;
}

Doll& Doll::Add(const Doll& other) {
  parts_.insert(parts_.end(), other.parts_.begin(), other.parts_.end());
  return *this;
}

Doll& Doll::Hide(const Doll& other) {
  for (Part part : other.parts_) {
    part.row = Row::Hidden;
    parts_.push_back(part);
  }
  return *this;
}

DollPicture Doll::Draw(int direction) const {
  constexpr int kSize = 2 * kHalf;
  constexpr float kFar = -1e9f;
  std::vector<float> depths(kSize * kSize, kFar);
  std::vector<std::uint8_t> pixels(kSize * kSize);
  int left = kSize, top = kSize, right = 0, bottom = 0;
  for (const Part& part : parts_) {
    // The ball as a quadric: the places p with p·Qp = 1, seen along z.
    float q[6] = {};  // xx yy zz xy xz yz
    const Vec3 center = ToView(part.center, direction);
    float reachX = 0, reachY = 0;
    for (const Vec3& axis : part.axes) {
      const Vec3 a = ToView(axis, direction);
      const float length = a.Dot(a), scale = 1 / (length * length);
      q[0] += a.x * a.x * scale;
      q[1] += a.y * a.y * scale;
      q[2] += a.z * a.z * scale;
      q[3] += a.x * a.y * scale;
      q[4] += a.x * a.z * scale;
      q[5] += a.y * a.z * scale;
      reachX += a.x * a.x;
      reachY += a.y * a.y;
    }
    reachX = std::sqrt(reachX);
    reachY = std::sqrt(reachY);
    const float middleX = center.x + kHalf, middleY = kSize - 14 - center.y;
    const int x0 = std::max(1, static_cast<int>(middleX - reachX)),
              y0 = std::max(1, static_cast<int>(middleY - reachY));
    const int x1 = std::min(kSize - 2, static_cast<int>(middleX + reachX)),
              y1 = std::min(kSize - 2, static_cast<int>(middleY + reachY));
    if (part.row != Row::Hidden) {
      left = std::min(left, x0);
      top = std::min(top, y0);
      right = std::max(right, x1);
      bottom = std::max(bottom, y1);
    }
    const float inverse = 1 / q[2];
    for (int y = y0; y <= y1; ++y) {
      const float v = middleY - static_cast<float>(y) - 0.5f;
      for (int x = x0; x <= x1; ++x) {
        const float u = static_cast<float>(x) + 0.5f - middleX;
        const float b = q[4] * u + q[5] * v, c = q[0] * u * u + 2 * q[3] * u * v + q[1] * v * v - 1;
        const float root = b * b - q[2] * c;
        if (root < 0) continue;
        const float w = (std::sqrt(root) - b) * inverse;
        const int at = y * kSize + x;
        if (center.z + w <= depths[at]) continue;
        depths[at] = center.z + w;
        pixels[at] = 0;
        if (part.row == Row::Hidden) continue;
        const Vec3 normal{q[0] * u + q[3] * v + q[4] * w, q[3] * u + q[1] * v + q[5] * w,
                          q[4] * u + q[5] * v + q[2] * w};
        const float light = normal.Dot(kLight) / std::sqrt(normal.Dot(normal));
        pixels[at] = static_cast<std::uint8_t>(static_cast<int>(part.row) * 16 +
                                               std::clamp(static_cast<int>(5.5f + light * 8.5f), 3, 14));
      }
    }
  }
  if (left > right) return {};

  // A dark line around everything, and a softer one where a part lies well before another.
  DollPicture out;
  const int width = (right - left + 2) / 2 * 2, height = (bottom - top + 2) / 2 * 2;
  out.picture = {width, height, std::vector<std::uint8_t>(static_cast<std::size_t>(width) * height)};
  out.x = left + width / 2 - kHalf;
  out.y = top + height / 2 - (kSize - 14);
  for (int y = top; y <= bottom; ++y) {
    for (int x = left; x <= right; ++x) {
      const int at = y * kSize + x;
      int pixel = pixels[at];
      if (pixel == 0) continue;
      const float nearest = std::max({depths[at - 1], depths[at + 1], depths[at - kSize], depths[at + kSize]});
      const bool isEdge = !pixels[at - 1] || !pixels[at + 1] || !pixels[at - kSize] || !pixels[at + kSize];
      if (isEdge) {
        pixel &= ~15;
      } else if (nearest - depths[at] > 3) {
        pixel = (pixel & ~15) + std::max(1, (pixel & 15) - 5);
      }
      out.picture.pixels[static_cast<std::size_t>(y - top) * width + x - left] = static_cast<std::uint8_t>(pixel);
    }
  }
  return out;
}

int DollSprite::Add(DollPicture picture) {
  if (picture.picture.pixels.empty()) return -1;
  sprite_.indexed.push_back(std::move(picture.picture));
  places_.push_back({picture.x, picture.y});
  return static_cast<int>(places_.size()) - 1;
}

Views DollSprite::Add(const Doll& doll) {
  Views views;
  for (int direction = 0; direction < static_cast<int>(views.size()); ++direction) {
    views[direction] = Add(doll.Draw(direction));
  }
  return views;
}

CActMotion DollSprite::Show(const Views& views, int direction) const {
  CActLayer layer;
  layer.image = views[DrawnDirection(direction)];
  if (layer.image >= 0) {
    const Point& place = places_[layer.image];
    layer.isMirrored = IsMirrored(direction);
    layer.x = layer.isMirrored ? -place.x : place.x;
    layer.y = place.y;
  }
  CActMotion motion;
  motion.layers = {layer};
  motion.layerCount = 1;
  motion.event = -1;
  return motion;
}

ColorTable MakeRows(const std::vector<std::pair<Row, Color>>& rows) {
  ColorTable colors;
  colors.fill(kBlack);
  colors[0] = 0xFFFF00FF;
  for (const auto& [row, color] : rows) SetRow(colors, row, color);
  return colors;
}

}  // namespace art
