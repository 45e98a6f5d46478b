#include <algorithm>

#include "render/d3d_device.h"
#include "render/renderer.h"
#include "render/screen.h"
#include "render/texture.h"
#include "world/env_effect.h"
#include "world/flat_ground.h"

namespace {

// A flat ground of 4 x 4 cells around the middle of the screen, seen from the south.
class GroundDraw : public ScreenTest {
 protected:
  void SetUp() override {
    ScreenTest::SetUp();
    InitDegreeTables();
    m_renderer = CreateRenderer(CD3DDevice::GetInstance());
    m_view.MakeLookAt({0, -200, -200}, {0, 0, 0}, {0, 1, 0});
  }
  void TearDown() override {
    g_lightmapOn = 1, g_twoStageLightmap = true, g_isPlayerBlind = 0;
    CEnvEffectMgr::GetInstance().m_modelColor[1] = 1;
    DestroyRenderer();
    ScreenTest::TearDown();
  }

  // The pixel where a point of the world is seen, after a frame with all cells in it.
  std::uint32_t Draw(C3dGround15& ground, const Vec3& point, int times = 1) {
    m_renderer->Clear(true);
    for (int i = 0; i < times; ++i) ground.RenderCells(m_view, {0, 0, 3, 3}, i % 2 == 0);
    return Finish(point);
  }
  std::uint32_t Finish(const Vec3& point) {
    m_renderer->DrawScene();
    ++m_renderer->m_frameCount;
    ReadScreen();
    float x, y, oow;
    m_renderer->ProjectPoint(point, m_view, x, y, oow);
    return PixelAt(static_cast<int>(x), static_cast<int>(y));
  }

  CRenderer* m_renderer = nullptr;
  Matrix m_view;
};

TEST_F(GroundDraw, LightmapsDimAndColourIt) {
  BuiltGround ground(MakeFlatGround(4, 4));
  const std::uint32_t inOnePass = Draw(ground, {-5, 0, -5});
  EXPECT_EQ(inOnePass, 0x667777u);  // 6 of 15 steps of white, and one of green and blue on top
  g_twoStageLightmap = false;
  EXPECT_EQ(Draw(ground, {-5, 0, -5}), inOnePass);
  g_lightmapOn = 0;
  EXPECT_EQ(Draw(ground, {-5, 0, -5}), 0xFFFFFFu);
  CEnvEffectMgr::GetInstance().m_modelColor[1] = 0.5f;
  EXPECT_EQ(Draw(ground, {-5, 0, -5}), 0xFF7FFFu);
}

TEST_F(GroundDraw, WaterCoversWhatLiesBelowItsLevel) {
  GroundFile file = MakeFlatGround(4, 4);
  for (GndSurface& surface : file.surfaces) surface.color = kBlack;
  file.cells[5] = {{5, 5, 5, 5}, 5, -1, -1};
  BuiltGround ground(file);
  ground.SetWater(2, 0, 3, 50, 2, 0);
  ground.m_waterTexture = GetDummyTexture();
  g_lightmapOn = 0;
  EXPECT_EQ(Draw(ground, {-5, 2, -5}), 0x909090u);
  EXPECT_EQ(Draw(ground, {-5, 2, -5}, 2), 0x909090u);  // a cell of two leaves is drawn once
  EXPECT_EQ(Draw(ground, {5, 0, -5}), 0u);

  ground.m_waterType = 4;
  const float ambient[3] = {0.5f, 0.25f, 1};
  std::copy_n(ambient, 3, CEnvEffectMgr::GetInstance().m_ambientColor);
  EXPECT_EQ(Draw(ground, {-5, 2, -5}), 0x7F3FFFu);
  g_isPlayerBlind = 1;
  EXPECT_EQ(Draw(ground, {-5, 2, -5}), 0x909090u);
}

TEST_F(GroundDraw, ACellThatReachesBehindTheEyeIsSeen) {
  GroundFile file = MakeFlatGround(4, 4);
  file.cells[5] = {{5, 5, 5, 5}, 5, -1, -1};
  BuiltGround ground(file);
  g_lightmapOn = 0;
  ground.SetWater(9, 0, 3, 50, 2, 0);
  m_view.MakeLookAt({-5, 3, -6}, {-5, 5, -3}, {0, 1, 0});
  m_renderer->Clear(true);
  ground.RenderFace(m_view, *ground.GetCell(1, 1).top, true);
  EXPECT_NE(Finish({-5, 5, -3}), 0u);

  for (GndSurface& surface : file.surfaces) surface.color = kBlack;
  BuiltGround pond(file);
  pond.SetWater(2, 0, 3, 50, 2, 0);
  pond.m_waterTexture = GetDummyTexture();
  m_view.MakeLookAt({-5, 0, -3}, {-2, 2, -3}, {0, 1, 0});  // two of the three corners that tell its side lie behind
  EXPECT_EQ(Draw(pond, {-2, 2, -3}), 0x909090u);
  m_view.MakeLookAt({-5, 0, -4}, {-5, 2, -7}, {0, 1, 0});  // one of them
  EXPECT_EQ(Draw(pond, {-5, 2, -7}), 0x909090u);
}

TEST_F(GroundDraw, WhatHidesThePlayerVanishes) {
  BuiltGround ground(MakeFlatGround(4, 4));
  g_lightmapOn = 0;
  const Ray ray{{-5, -10, -5}, {0, 1, 0}};
  ground.MarkRayOccluders(ray, 1, 1, 10);
  EXPECT_EQ(Draw(ground, {-5, 0, -5}), 0xFFFFFFu);  // it lies behind the player
  ground.MarkRayOccluders(ray, 1, 1, 11);
  EXPECT_EQ(Draw(ground, {-5, 0, -5}), 0u);
  EXPECT_EQ(Draw(ground, {5, 0, -5}), 0xFFFFFFu);
  g_isPlayerBlind = 1;
  EXPECT_EQ(Draw(ground, {-5, 0, -5}), 0xFFFFFFu);
}

TEST_F(GroundDraw, MarksCellsToWalkOn) {
  BuiltGround ground(MakeFlatGround(4, 4));
  C3dAttr attr;
  attr.Create(8, 8);
  ground.m_attr = &attr;
  constexpr Vec2 kWhole[4] = {{0, 0}, {1, 0}, {0, 1}, {1, 1}};
  // Cell (3, 2) is the quarter of ground cell (1, 1) with high x and low z.
  for (const auto& [place, color] : {std::pair<Vec3, std::uint32_t>{{-2.5f, 0, -7.5f}, 0xFF0000},
                                     {{-7.5f, 0, -7.5f}, 0x667777},
                                     {{-2.5f, 0, -2.5f}, 0x667777}}) {
    m_renderer->Clear(true);
    ground.RenderCells(m_view, {0, 0, 3, 3}, true);
    ground.DrawCellTexture(m_view, 3, 2, Argb(0xFFFF0000), GetDummyTexture(), kWhole);
    EXPECT_EQ(Finish(place), color);
  }
}

TEST(Water, RunsThroughItsPicturesAndWaves) {
  C3dGround15 ground;
  ground.SetWater(0, 0, 3, 50, 370, 1);
  EXPECT_EQ(ground.m_waveSpeed, 10);
  ground.m_wavePhase = 175;
  ground.AnimateWater();
  EXPECT_EQ(ground.m_wavePhase, -175);
  EXPECT_EQ(ground.m_waterTexture->m_name, "워터\\water000.jpg");
  for (int tick = 2; tick <= 7; ++tick) ground.AnimateWater();
  EXPECT_EQ(ground.m_waterTexture->m_name, "워터\\water002.jpg");
  for (int tick = 8; tick <= 95; ++tick) ground.AnimateWater();
  EXPECT_EQ(ground.m_waterTexture->m_name, "워터\\water031.jpg");
  ground.AnimateWater();
  EXPECT_EQ(ground.m_waterFrame, 0);
  ground.SetWater(0, 0, 0, 50, 0, 1);
  ground.AnimateWater();
}

}  // namespace
