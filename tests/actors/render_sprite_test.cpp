#include <climits>

#include "actors/plain_sprite.h"
#include "render/renderer.h"
#include "render/screen.h"
#include "res/palette_res.h"

namespace {

// One sprite pixel is one on the screen, and the object stands in its middle.
class RenderSprite : public ScreenTest {
 protected:
  static constexpr int kX = kWidth / 2, kY = kHeight / 2;
  static constexpr std::uint32_t kRed = 0xFF0000, kBlue = 0x0000FF;

  struct Picked : CRenderObject {
    void AddPickRect(const PickRect& rect, float, float) override { picked = rect; }
    std::optional<Rect> picked;
  };

  void SetUp() override {
    ScreenTest::SetUp();
    plain.Dress(object);
    object.m_pos.z = renderer->m_projScaleX / 7;
    object.m_isPickable = 1;
  }

  void Draw() {
    renderer->Clear(true);
    object.Render(Matrix());
    renderer->DrawScene();
    ReadScreen();
  }

  CActLayer& GetClip() { return plain.actions.m_actions[0][0].layers[0]; }
  std::optional<SpriteLayer> Project(int order = 0) {
    return object.ProjectLayer(object.Project(Matrix()), plain.sprite, GetClip(), {order, {}});
  }

  PlainSprite plain;
  Picked object;
};

TEST_F(RenderSprite, StandsOnItsPlaceMirroredTurnedOrOnItsHead) {
  Draw();
  EXPECT_EQ(PixelAt(kX - 2, kY - 10), kRed);
  EXPECT_EQ(PixelAt(kX + 4, kY - 10), kBlue);
  EXPECT_EQ(PixelAt(kX + 4, kY + 10), 0u);
  ASSERT_TRUE(object.picked);
  EXPECT_NEAR(object.picked->left, kX - 5, 1);
  EXPECT_NEAR(object.picked->top, kY - 20, 1);

  GetClip().isMirrored = 1;
  Draw();
  EXPECT_EQ(PixelAt(kX - 2, kY - 10), kBlue);
  GetClip().isMirrored = 0;

  object.m_sprAngle = 90;
  Draw();
  EXPECT_EQ(PixelAt(kX + 8, kY - 12), kRed) << "clockwise about its middle";
  object.m_sprAngle = 0;

  g_screenWaveCount = 100, g_screenWaveMode = 2;
  Draw();
  g_screenWaveCount = g_screenWaveMode = 0;
  EXPECT_EQ(PixelAt(kX + 3, kY + 10), kRed);
  EXPECT_EQ(PixelAt(kX + 3, kY - 10), 0u);
}

TEST_F(RenderSprite, WhatIsOffTheScreenOnlyTellsWhereItIs) {
  for (const Point corner : {Point{INT_MAX, 0}, {0, INT_MAX}, {INT_MIN, 0}, {0, -kY - 22}}) {
    GetClip().x = corner.x, GetClip().y = corner.y;
    Draw();
    EXPECT_FALSE(object.picked) << corner.x << ' ' << corner.y;
    EXPECT_EQ(object.m_screenX, kX);
  }
  GetClip() = {};
  object.m_pos.z *= -1;
  EXPECT_FALSE(Project()) << "behind the eye";
}

TEST_F(RenderSprite, HeadsAreNearerThanFeetAndLaterLayersThanEarlierOnes) {
  g_spriteLayerDepth = 0.00001f;
  const LayerQuad standing = Project()->quad;
  EXPECT_GT(standing.topDepth, standing.bottomDepth);
  EXPECT_NEAR(Project(2)->quad.topDepth - standing.topDepth, 0.00002f, 1e-8f);
  object.m_isLieOnGround = 1;
  EXPECT_LT(Project()->quad.topDepth, Project()->quad.bottomDepth);
  object.m_isOnTop = 1;
  EXPECT_FLOAT_EQ(Project()->quad.topDepth, 0.1f - 0.0002f);
}

TEST_F(RenderSprite, TheObjectTintsItsLayersUnlessItsColourIsOverridden) {
  GetClip().color = {255, 128, 0, 200};
  object.m_argb = 0x80FF80FF;
  object.m_isOverrideArgb = 1;
  EXPECT_EQ(Project()->quad.color, 0x64FF4000u);
  object.m_overrideArgb = 0xFFFFFF00;
  EXPECT_EQ(Project()->quad.color, 0xFFFFFF00);
}

TEST_F(RenderSprite, DrawingEffectsReachBeyondThePicture) {
  struct Case {
    DrawEffect effect;
    int frame;
    Point lit;  // from the object's place
  };
  const Case cases[] = {{kDrawOutline, 0, {-9, -10}},      {kDrawGrowingCopies, 120, {-35, -10}},
                        {kDrawGreenDoubles, 0, {-6, -10}}, {kDrawAfterImages, 15, {-22, -10}},
                        {kDrawTrail, 0, {-12, -10}},       {kDrawGrowing, 0, {-3, -27}},
                        {kDrawHop, 19, {-3, -24}},         {kDrawSpin, 12, {8, -12}},
                        {kDrawTilt, 0, {8, -15}}};
  object.m_doubleAlpha = 255;
  object.m_growStep = 45;
  for (const Case& test : cases) {
    object.m_effectFrame = static_cast<std::int16_t>(test.frame);
    for (const bool isOn : {false, true}) {
      object.m_renderFlags = isOn ? +test.effect : 0;
      Draw();
      EXPECT_EQ(PixelAt(kX + test.lit.x, kY + test.lit.y) != 0, isOn) << std::hex << test.effect;
    }
  }
}

TEST_F(RenderSprite, FlashesAndPulsesBrightenItForATime) {
  object.m_argb = 0xFF400040;
  const auto getRed = [&](DrawEffect effect, int time) {
    object.m_renderFlags = effect;
    object.m_effectFrame = object.m_pulseCount = static_cast<std::uint8_t>(time);
    Draw();
    return static_cast<int>(PixelAt(kX - 2, kY - 10) >> 16);
  };
  EXPECT_NEAR(getRed(kDrawFlash, 2), 0x40 + 100, 2);
  EXPECT_NEAR(getRed(kDrawFlash, 12), 0x40, 2);
  EXPECT_NEAR(getRed(kDrawRedPulse, 4), 0x40 + 2 * 60, 2);
  EXPECT_NEAR(getRed(kDrawRedPulse, 51), 0x40, 2);
}

}  // namespace
