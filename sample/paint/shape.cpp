#include "sample/paint/shape.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace art {
namespace {

constexpr float kDegree = std::numbers::pi_v<float> / 180;

float Mix(float a, float b, float t) { return a + (b - a) * t; }

Shape::Area Join(const Shape::Area& a, const Shape::Area& b) {
  return {std::min(a.left, b.left), std::min(a.top, b.top), std::max(a.right, b.right), std::max(a.bottom, b.bottom)};
}

Shape::Area Widen(const Shape::Area& a, float by) { return {a.left - by, a.top - by, a.right + by, a.bottom + by}; }

Shape::Area Around(const std::vector<Vec2>& points) {
  Shape::Area area{1e9f, 1e9f, -1e9f, -1e9f};
  for (const Vec2& p : points) area = Join(area, {p.x, p.y, p.x, p.y});
  return area;
}

Vec2 Turn(Vec2 p, Vec2 center, float degrees) {
  const float c = std::cos(degrees * kDegree), s = std::sin(degrees * kDegree);
  const float x = p.x - center.x, y = p.y - center.y;
  return {center.x + x * c - y * s, center.y + x * s + y * c};
}

// Points of a smooth curve through all the given ones.
std::vector<Vec2> Smooth(const std::vector<Vec2>& points, bool isClosed) {
  constexpr int kSteps = 8;
  const int count = static_cast<int>(points.size());
  if (count < 3) return points;
  auto at = [&](int i) { return isClosed ? points[(i + count) % count] : points[std::clamp(i, 0, count - 1)]; };
  std::vector<Vec2> out;
  const int pieces = isClosed ? count : count - 1;
  for (int i = 0; i < pieces; ++i) {
    const Vec2 a = at(i - 1), b = at(i), c = at(i + 1), d = at(i + 2);
    for (int step = 0; step < kSteps; ++step) {
      const float t = static_cast<float>(step) / kSteps, t2 = t * t, t3 = t2 * t;
      auto bend = [&](float p0, float p1, float p2, float p3) {
        return 0.5f *
               (2 * p1 + (p2 - p0) * t + (2 * p0 - 5 * p1 + 4 * p2 - p3) * t2 + (3 * p1 - p0 - 3 * p2 + p3) * t3);
      };
      out.push_back({bend(a.x, b.x, c.x, d.x), bend(a.y, b.y, c.y, d.y)});
    }
  }
  if (!isClosed) out.push_back(points.back());
  return out;
}

}  // namespace

Shape Shape::Moved(float dx, float dy) const {
  const Area area{area_.left + dx, area_.top + dy, area_.right + dx, area_.bottom + dy};
  return {area, [inner = distance_, dx, dy](float x, float y) { return inner(x - dx, y - dy); }};
}

Shape Shape::Turned(float degrees, Vec2 center) const {
  const Area area =
      Around({Turn({area_.left, area_.top}, center, degrees), Turn({area_.right, area_.top}, center, degrees),
              Turn({area_.left, area_.bottom}, center, degrees), Turn({area_.right, area_.bottom}, center, degrees)});
  const float c = std::cos(degrees * kDegree), s = std::sin(degrees * kDegree);
  return {area, [inner = distance_, center, c, s](float x, float y) {
            x -= center.x;
            y -= center.y;
            return inner(center.x + x * c + y * s, center.y - x * s + y * c);
          }};
}

Shape Shape::Scaled(float factor, Vec2 center) const {
  auto place = [&](float value, float middle) { return middle + (value - middle) * factor; };
  const Area area{place(area_.left, center.x), place(area_.top, center.y), place(area_.right, center.x),
                  place(area_.bottom, center.y)};
  return {area, [inner = distance_, factor, center](float x, float y) {
            return inner(center.x + (x - center.x) / factor, center.y + (y - center.y) / factor) * factor;
          }};
}

Shape Shape::Mirrored(float axisX) const {
  const Area area{2 * axisX - area_.right, area_.top, 2 * axisX - area_.left, area_.bottom};
  return {area, [inner = distance_, axisX](float x, float y) { return inner(2 * axisX - x, y); }};
}

Shape Shape::Grown(float by) const {
  return {Widen(area_, by), [inner = distance_, by](float x, float y) { return inner(x, y) - by; }};
}

Shape Shape::Outline(float width) const {
  return {Widen(area_, width / 2),
          [inner = distance_, width](float x, float y) { return std::abs(inner(x, y)) - width / 2; }};
}

Shape operator+(const Shape& a, const Shape& b) {
  return {Join(a.GetArea(), b.GetArea()), [a, b](float x, float y) { return std::min(a(x, y), b(x, y)); }};
}

Shape operator-(const Shape& a, const Shape& b) {
  return {a.GetArea(), [a, b](float x, float y) { return std::max(a(x, y), -b(x, y)); }};
}

Shape operator&(const Shape& a, const Shape& b) {
  return {a.GetArea(), [a, b](float x, float y) { return std::max(a(x, y), b(x, y)); }};
}

Shape Melt(const Shape& a, const Shape& b, float width) {
  return {Widen(Join(a.GetArea(), b.GetArea()), width / 4), [a, b, width](float x, float y) {
            const float da = a(x, y), db = b(x, y), near = std::max(width - std::abs(da - db), 0.0f) / width;
            return std::min(da, db) - near * near * width / 4;
          }};
}

Shape Circle(float cx, float cy, float radius) {
  return {{cx - radius, cy - radius, cx + radius, cy + radius},
          [=](float x, float y) { return std::hypot(x - cx, y - cy) - radius; }};
}

Shape Ellipse(float cx, float cy, float radiusX, float radiusY) {
  return {{cx - radiusX, cy - radiusY, cx + radiusX, cy + radiusY}, [=](float x, float y) {
            const float px = (x - cx) / radiusX, py = (y - cy) / radiusY;
            const float slope = std::hypot(px / radiusX, py / radiusY), length = std::hypot(px, py);
            return slope < 1e-6f ? -std::min(radiusX, radiusY) : length * (length - 1) / slope;
          }};
}

Shape Block(float left, float top, float width, float height, float round) {
  const float cx = left + width / 2, cy = top + height / 2;
  return {{left, top, left + width, top + height}, [=](float x, float y) {
            const float dx = std::abs(x - cx) - width / 2 + round, dy = std::abs(y - cy) - height / 2 + round;
            return std::hypot(std::max(dx, 0.0f), std::max(dy, 0.0f)) + std::min(std::max(dx, dy), 0.0f) - round;
          }};
}

Shape Polygon(std::vector<Vec2> corners) {
  const Shape::Area area = Around(corners);
  return {area, [corners = std::move(corners)](float x, float y) {
            float nearest = 1e18f;
            bool isInside = false;
            for (std::size_t i = 0, j = corners.size() - 1; i < corners.size(); j = i++) {
              const Vec2 a = corners[i], b = corners[j];
              const float ex = b.x - a.x, ey = b.y - a.y, px = x - a.x, py = y - a.y;
              const float t = std::clamp((px * ex + py * ey) / std::max(ex * ex + ey * ey, 1e-9f), 0.0f, 1.0f);
              const float dx = px - ex * t, dy = py - ey * t;
              nearest = std::min(nearest, dx * dx + dy * dy);
              if ((a.y > y) != (b.y > y) && x < ex * (y - a.y) / ey + a.x) isInside = !isInside;
            }
            return isInside ? -std::sqrt(nearest) : std::sqrt(nearest);
          }};
}

Shape Blob(std::vector<Vec2> points) { return Polygon(Smooth(points, true)); }

Shape Star(float x, float y, float radius, float innerRadius, int tips) {
  std::vector<Vec2> corners;
  for (int i = 0; i < tips * 2; ++i) {
    const float angle = (180.0f * static_cast<float>(i) / static_cast<float>(tips) - 90) * kDegree;
    const float r = i % 2 ? innerRadius : radius;
    corners.push_back({x + r * std::cos(angle), y + r * std::sin(angle)});
  }
  return Polygon(std::move(corners));
}

Shape Pie(float x, float y, float radius, float fromDegrees, float toDegrees) {
  std::vector<Vec2> corners{{x, y}};
  const int steps = std::max(2, static_cast<int>(std::abs(toDegrees - fromDegrees) / 6));
  for (int i = 0; i <= steps; ++i) {
    const float angle = Mix(fromDegrees, toDegrees, static_cast<float>(i) / static_cast<float>(steps)) * kDegree;
    corners.push_back({x + radius * std::cos(angle), y + radius * std::sin(angle)});
  }
  return Polygon(std::move(corners));
}

Shape Line(Vec2 from, Vec2 to, float width, float endWidth) { return Curve({from, to}, width, endWidth); }

Shape Curve(std::vector<Vec2> points, float width, float endWidth) {
  points = Smooth(points, false);
  if (endWidth < 0) endWidth = width;
  const Shape::Area area = Widen(Around(points), std::max(width, endWidth) / 2);
  return {area, [points = std::move(points), width, endWidth](float x, float y) {
            const auto pieces = static_cast<float>(points.size() - 1);
            float nearest = 1e18f;
            for (std::size_t i = 0; i + 1 < points.size(); ++i) {
              const Vec2 a = points[i], b = points[i + 1];
              const float ex = b.x - a.x, ey = b.y - a.y, px = x - a.x, py = y - a.y;
              const float t = std::clamp((px * ex + py * ey) / std::max(ex * ex + ey * ey, 1e-9f), 0.0f, 1.0f);
              const float half = Mix(width, endWidth, (static_cast<float>(i) + t) / pieces) / 2;
              nearest = std::min(nearest, std::hypot(px - ex * t, py - ey * t) - half);
            }
            return nearest;
          }};
}

}  // namespace art
