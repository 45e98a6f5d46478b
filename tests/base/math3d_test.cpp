#include "base/math3d.h"

#include <gtest/gtest.h>

#include <cmath>

namespace {

constexpr float kHalfTurn = 3.14159265f;

void ExpectNear(const Vec3& actual, const Vec3& expected, float tolerance = 1e-4f) {
  EXPECT_NEAR(actual.x, expected.x, tolerance);
  EXPECT_NEAR(actual.y, expected.y, tolerance);
  EXPECT_NEAR(actual.z, expected.z, tolerance);
}

Vec3 Apply(const Matrix& m, const Vec3& p) {
  Vec3 result;
  result.Transform(p, m);
  return result;
}

TEST(Matrix, LaterStepsActOnWhatEarlierOnesMoved) {
  Matrix m;
  m.MakeXRotation(kHalfTurn / 2);
  m.Translate({10, 0, 0});
  ExpectNear(Apply(m, {0, 1, 0}), {10, 0, 1});
  m.RotateZ(kHalfTurn / 2);
  ExpectNear(Apply(m, {0, 1, 0}), {0, 10, 1});
  m.Scale(1, 2, 3);
  m.PreTranslate({0, 1, 0});
  m.PreScale(1, 0.5f, 1);
  ExpectNear(Apply(m, {0, 0, 0}), {0, 20, 3});
}

TEST(Matrix, InverseUndoesAnyPose) {
  Matrix m, inverse, product;
  m.MakeAxisRotationAt({3, -4, 5}, {0.6f, 0, 0.8f}, 1.2f);
  m.PreScale(2, 3, 0.5f);
  inverse.Invert(m);
  product.Multiply(m, inverse);
  ExpectNear(Apply(product, {7, 8, 9}), {7, 8, 9});
  inverse.InvertOrthogonal(m);
  product.Multiply(m, inverse);
  ExpectNear(Apply(product, {7, 8, 9}), {7, 8, 9});
}

TEST(Matrix, CameraSeesItsTargetStraightAhead) {
  Matrix view;
  view.MakeLookAt({10, -20, 0}, {10, 0, 20}, {0, 1, 0});
  ExpectNear(Apply(view, {10, 0, 20}), {0, 0, std::sqrt(800.0f)});
  ExpectNear(Apply(view, {11, -20, 0}), {1, 0, 0});
}

TEST(Matrix, IdentityHasATolerance) {
  Matrix m;
  m.m[1][1] = 1.000009f;
  EXPECT_TRUE(m.IsIdentity());
  m.m[3][2] = 0.00002f;
  EXPECT_FALSE(m.IsIdentity());
}

TEST(Degrees, AnyNumberOfTurnsFindsItsEntry) {
  InitDegreeTables();
  EXPECT_EQ(GetSinByDeg(-90), -SinTable[90]);
  EXPECT_EQ(GetSinByDeg(450), SinTable[90]);
  EXPECT_EQ(GetSinByDeg(-450), -SinTable[90]);
  EXPECT_EQ(GetCosByDeg(-450), CosTable[90]);
  EXPECT_EQ(GetRadByDeg(360), RadTable[360]);
  EXPECT_EQ(GetRadByDeg(-720), 0);
  EXPECT_NEAR(GetSinByDeg(30), 0.5, 1e-6);
  EXPECT_NEAR(GetCosByDeg(300), 0.5, 1e-5);
}

TEST(Quaternion, KeepsARotationThroughEveryForm) {
  // One rotation for each part that can be the largest.
  const Quat rotations[] = {
      {0.9f, 0.3f, -0.3f, 0.1f}, {0.1f, 0.9f, 0.3f, -0.3f}, {0.3f, 0.1f, -0.9f, 0.3f}, {0.3f, 0.1f, 0.3f, 0.9f}};
  for (const Quat& rotation : rotations) {
    Matrix m;
    Quat back;
    QuatToMatrix(m, rotation);
    QuatFromMatrix(back, m);
    EXPECT_NEAR(QuatDot(back, rotation), 1, 1e-5);
    Vec3 axis;
    float angle;
    QuatToAxisAngle(rotation, axis, angle);
    QuatFromAxisAngle(back, axis, angle);
    EXPECT_NEAR(QuatDot(back, rotation), 1, 1e-5);
  }
}

TEST(Quaternion, SlerpTakesTheShorterArc) {
  Quat a, b, result;
  QuatFromAxisAngle(b, {0, 1, 0}, 1);
  b.Scale(b, -1);  // the same rotation
  QuatSlerp(result, 0.25f, a, b);
  Quat expected;
  QuatFromAxisAngle(expected, {0, 1, 0}, 0.25f);
  EXPECT_NEAR(QuatDot(result, expected), 1, 1e-6);
}

TEST(Triangle, BehindTheOriginOnlyTheRayHits) {
  const Vec3 p0{-1, -1, -5}, p1{1, -1, -5}, p2{0, 1, -5};
  float u, v, t;
  EXPECT_TRUE(IntersectRayTriangle({{0, 0, 0}, {0, 0, 1}}, p0, p1, p2, u, v, t));
  EXPECT_FLOAT_EQ(t, -5);
  EXPECT_FALSE(IntersectSegmentTriangle({{0, 0, 0}, {0, 0, 1}, 10}, p0, p1, p2, u, v, t));
  EXPECT_TRUE(IntersectSegmentTriangle({{0, 0, 0}, {0, 0, -1}, 5}, p0, p1, p2, u, v, t));
  EXPECT_FALSE(IntersectSegmentTriangle({{0, 0, 0}, {0, 0, -1}, 4.9f}, p0, p1, p2, u, v, t));
  EXPECT_FALSE(IntersectRayTriangle({{1, 1, 0}, {0, 0, -1}}, p0, p1, p2, u, v, t));
}

OrientedBox Cube(const Vec3& center, float angle) {
  const float s = std::sin(angle), c = std::cos(angle);
  return {{0.5f, 0.5f, 0.5f}, center, {{c, 0, -s}, {0, 1, 0}, {s, 0, c}}};
}

TEST(OrientedBox, RaysMeetIt) {
  const OrientedBox box = Cube({5, 0, 0}, 0);
  EXPECT_TRUE(IntersectRayBox({{0, 0, 0}, {1, 0, 0}}, box));
  EXPECT_FALSE(IntersectRayBox({{0, 0, 0}, {-1, 0, 0}}, box));
  EXPECT_FALSE(IntersectRayBox({{0, 0.6f, 0}, {1, 0, 0}}, box));
  EXPECT_FALSE(IntersectSegmentBox({{0, 0, 0}, {1, 0, 0}, 4.4f}, box));
  EXPECT_TRUE(IntersectSegmentBox({{0, 0, 0}, {1, 0, 0}, 4.5f}, box));
  EXPECT_FALSE(IntersectSegmentBox({{5, 0, 0}, {1, 0, 0}, 0.4f}, box));  // from inside the way out counts
}

TEST(OrientedBox, MeetsAnUprightBox) {
  const Box unit{{-0.5f, -0.5f, -0.5f}, {0.5f, 0.5f, 0.5f}};
  EXPECT_TRUE(IntersectBoxOrientedBox(unit, Cube({1, 0, 0}, 0)));  // touching counts
  EXPECT_FALSE(IntersectBoxOrientedBox(unit, Cube({1.01f, 0, 0}, 0)));
  EXPECT_TRUE(IntersectBoxOrientedBox(unit, Cube({1.2f, 0, 0}, kHalfTurn / 4)));
  EXPECT_FALSE(IntersectBoxOrientedBox(unit, Cube({1.21f, 0, 0}, kHalfTurn / 4)));
  // Two edges that pass each other: only a cross product of axes tells them apart.
  OrientedBox bar{{10, 0.1f, 0.1f}, {0.8f, 0.8f, 0}, {{0.5f, -0.5f, 0.70710678f}, {0.70710678f, 0.70710678f, 0}, {}}};
  bar.axis[2].Cross(bar.axis[0], bar.axis[1]);
  EXPECT_FALSE(IntersectBoxOrientedBox(unit, bar));
  bar.center = {0.5f, 0.5f, 0};
  EXPECT_TRUE(IntersectBoxOrientedBox(unit, bar));
}

TEST(Bezier, RunsFromFirstToLastPoint) {
  BezierCurve2D curve;
  EXPECT_EQ(curve.Evaluate(0.5f).x, 0);
  curve.AddPoint(0, 0);
  curve.AddPoint(2.0f, 4.0f);
  curve.AddPoint(4, 0);
  curve.AddPoint(9, 9);
  curve.RemoveLast();
  EXPECT_FLOAT_EQ(curve.Evaluate(0.5f).y, 2);
  EXPECT_FLOAT_EQ(curve.Evaluate(1).x, 4);
}

}  // namespace
