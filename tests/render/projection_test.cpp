#include <gtest/gtest.h>

#include <cmath>

#include "render/renderer.h"
#include "render/screen.h"

namespace {

using ProjectionTest = ScreenTest;

TEST_F(ProjectionTest, SeesFromTenToFifteenHundredUnits) {
  const Matrix view;
  TLVertex vertex;
  renderer->ProjectVertex({0, 0, 10}, view, vertex);
  EXPECT_EQ(vertex.x, kWidth / 2);
  EXPECT_EQ(vertex.y, kHeight / 2);
  EXPECT_FLOAT_EQ(vertex.z, 0);
  renderer->ProjectVertex({0, 0, 1500}, view, vertex);
  EXPECT_FLOAT_EQ(vertex.z, 1);
  EXPECT_FLOAT_EQ(CalcZBufferDepth(vertex.rhw), 1);
  // 15 degrees fill the height.
  renderer->ProjectVertex({0, 100 * std::tan(0.1308997f), 100}, view, vertex);
  EXPECT_NEAR(vertex.y, kHeight, 0.01);
}

TEST_F(ProjectionTest, FindsTheRayOfAPixel) {
  Matrix view, inverse;
  view.MakeLookAt({30, -40, 50}, {0, 0, 0}, {0, 1, 0});
  inverse.Invert(view);
  const Vec3 point{5, -3, 8};
  float x, y, oow;
  renderer->ProjectPoint(point, view, x, y, oow);
  const Ray ray = renderer->UnprojectRay(x, y, {30, -40, 50}, inverse);
  EXPECT_NEAR(DistanceSqPointRay(ray, point), 0, 1e-3);
}

TEST_F(ProjectionTest, FogGrowsWithDistance) {
  g_fogNear = 0;
  g_fogFar = 1;
  EXPECT_EQ(CalcVertexFog(1 / 10.f), 0xFF000000);
  EXPECT_EQ(CalcVertexFog(1 / 1500.f), 0u);
  g_fogNear = 0.2f;
  g_fogFar = 0.6f;
  EXPECT_EQ(CalcVertexFog(1 / (10 + 1490 * 0.1f)), 0xFF000000);
  EXPECT_EQ(CalcVertexFog(1 / (10 + 1490 * 0.4f)) >> 24, 127u);
}

}  // namespace
