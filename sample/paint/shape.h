#pragma once

#include <concepts>
#include <functional>
#include <utility>
#include <vector>

#include "base/math3d.h"

// Everything here counts pixels: pixel (0, 0) reaches from 0 to 1, y grows downwards, angles turn clockwise in degrees.
namespace art {

// Something that can be filled: it tells how far a point lies from its edge, negative inside. So edges come out smooth,
// and shapes can be joined, cut, grown and bent together.
class Shape {
 public:
  struct Area {
    float left, top, right, bottom;
  };

  template <std::invocable<float, float> Distance>
  Shape(Area area, Distance distance) : area_(area), distance_(std::move(distance)) {}

  float operator()(float x, float y) const { return distance_(x, y); }
  const Area& GetArea() const { return area_; }

  Shape Moved(float dx, float dy) const;
  Shape Turned(float degrees, Vec2 center) const;
  Shape Scaled(float factor, Vec2 center) const;
  Shape Mirrored(float axisX) const;
  Shape Grown(float by) const;  // rounds the corners; shrinks when negative
  Shape Outline(float width) const;

 private:
  Area area_;
  std::function<float(float, float)> distance_;
};

Shape operator+(const Shape& a, const Shape& b);
Shape operator-(const Shape& a, const Shape& b);          // a without b
Shape operator&(const Shape& a, const Shape& b);          // where both are
Shape Melt(const Shape& a, const Shape& b, float width);  // joined with a soft neck: for bodies and clouds

Shape Circle(float x, float y, float radius);
Shape Ellipse(float x, float y, float radiusX, float radiusY);
Shape Block(float x, float y, float width, float height, float round = 0);  // the corner and the size, as windows have
Shape Polygon(std::vector<Vec2> corners);
Shape Blob(std::vector<Vec2> points);  // a closed curve through the points
Shape Star(float x, float y, float radius, float innerRadius, int tips);
Shape Pie(float x, float y, float radius, float fromDegrees, float toDegrees);  // 0 points right

// Lines with round ends; they grow thinner or thicker towards the last point when endWidth says so.
Shape Line(Vec2 from, Vec2 to, float width, float endWidth = -1);
Shape Curve(std::vector<Vec2> points, float width, float endWidth = -1);

}  // namespace art
