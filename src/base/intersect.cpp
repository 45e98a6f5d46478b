#include <algorithm>
#include <cmath>

#include "base/math3d.h"

constexpr float kParallel = 0.00001f;
constexpr float kFar = 999999;

bool IntersectRayTriangle(const Ray& ray, const Vec3& p0, const Vec3& p1, const Vec3& p2, float& u, float& v,
                          float& t) {
  const Vec3 edge1 = p1 - p0, edge2 = p2 - p0;
  Vec3 p, q;
  p.Cross(ray.dir, edge2);
  const float determinant = edge1.Dot(p);
  if (determinant > -kParallel && determinant < kParallel) return false;
  const Vec3 s = ray.origin - p0;
  u = s.Dot(p) / determinant;
  if (u < 0 || u > 1) return false;
  q.Cross(s, edge1);
  v = ray.dir.Dot(q) / determinant;
  if (v < 0 || u + v > 1) return false;
  t = edge2.Dot(q) / determinant;
  return true;
}

bool IntersectSegmentTriangle(const RaySegment& segment, const Vec3& p0, const Vec3& p1, const Vec3& p2, float& u,
                              float& v, float& t) {
  return IntersectRayTriangle({segment.origin, segment.dir}, p0, p1, p2, u, v, t) && t >= 0 && t <= segment.length;
}

// Where the line enters and leaves the box; false when it misses or the box lies behind.
static bool ClipToBox(const Vec3& origin, const Vec3& dir, const OrientedBox& box, float& enter, float& leave) {
  enter = -kFar;
  leave = kFar;
  for (int i = 0; i < 3; ++i) {
    const float slope = dir.Dot(box.axis[i]), distance = box.axis[i].Dot(box.center - origin);
    if (std::fabs(slope) > kParallel) {
      const float t1 = (distance - box.extent[i]) / slope, t2 = (distance + box.extent[i]) / slope;
      enter = std::max(enter, std::min(t1, t2));
      leave = std::min(leave, std::max(t1, t2));
      if (enter > leave || leave < 0) return false;
    } else if (distance < -box.extent[i] || distance > box.extent[i]) {
      return false;
    }
  }
  return true;
}

bool IntersectRayBox(const Ray& ray, const OrientedBox& box) {
  float enter, leave;
  return ClipToBox(ray.origin, ray.dir, box, enter, leave);
}

bool IntersectSegmentBox(const RaySegment& segment, const OrientedBox& box) {
  float enter, leave;
  return ClipToBox(segment.origin, segment.dir, box, enter, leave) && (enter > 0 ? enter : leave) <= segment.length;
}

float DistanceSqPointRay(const Ray& ray, const Vec3& point) {
  const Vec3 w = point - ray.origin, away = w - ray.dir * w.Dot(ray.dir);
  return away.Dot(away);
}

// Looks for an axis that separates the two: the box's three, the oriented box's three, then their cross products.
bool IntersectBoxOrientedBox(const Box& box, const OrientedBox& oriented) {
  constexpr float kTolerance = 0.000001f;
  const Vec3 half = (box.max - box.min) * 0.5f;
  const Vec3 toCenter = oriented.center - (box.min + box.max) * 0.5f;
  const float h[3] = {half.x, half.y, half.z}, t[3] = {toCenter.x, toCenter.y, toCenter.z};
  float a[3][3], absolute[3][3], along[3];  // the oriented axes in world axes, and the centre along them
  for (int i = 0; i < 3; ++i) {
    const Vec3& axis = oriented.axis[i];
    a[i][0] = axis.x;
    a[i][1] = axis.y;
    a[i][2] = axis.z;
    for (int k = 0; k < 3; ++k) absolute[i][k] = std::fabs(a[i][k]);
    along[i] = toCenter.Dot(axis);
  }
  const float* e = oriented.extent;
  const auto isApart = [](float distance, float radius) { return std::fabs(distance) > radius + kTolerance; };

  for (int i = 0; i < 3; ++i) {
    const float radius = h[0] * absolute[i][0] + h[1] * absolute[i][1] + h[2] * absolute[i][2] + e[i];
    if (isApart(along[i], radius)) return false;
  }
  for (int k = 0; k < 3; ++k) {
    const float radius = h[k] + e[0] * absolute[0][k] + e[1] * absolute[1][k] + e[2] * absolute[2][k];
    if (isApart(t[k], radius)) return false;
  }
  for (int i = 0; i < 3; ++i) {
    const int i1 = (i + 1) % 3, i2 = (i + 2) % 3;
    for (int k = 0; k < 3; ++k) {
      const int k1 = (k + 1) % 3, k2 = (k + 2) % 3;
      const float distance = a[i1][k] * along[i2] - a[i2][k] * along[i1];
      const float radius =
          h[k1] * absolute[i][k2] + h[k2] * absolute[i][k1] + e[i1] * absolute[i2][k] + e[i2] * absolute[i1][k];
      if (isApart(distance, radius)) return false;
    }
  }
  return true;
}
