#include "render/sky/sky_box.h"

#include <gtest/gtest.h>

#include <cmath>

#include "platform/files.h"
#include "render/renderer.h"
#include "render/screen.h"
#include "render/texture_mgr.h"
#include "res/register_types.h"
#include "sample/formats/picture_file.h"
#include "temp_folder.h"

namespace {

using SkyBoxTest = ScreenTest;

// Each side has a colour of its own, with a red channel that grows from its left to its right.
TEST_F(SkyBoxTest, ShowsTheSideThatTheCameraLooksAt) {
  const TempFolder folder;
  RegisterResourceTypes();
  platform::MakeFolder("data\\texture\\effect");
  const struct {
    const char* name;
    std::uint32_t color;
    float heading;
  } sides[] = {{"back", 0x000020, 0}, {"right", 0x000040, 90}, {"front", 0x000080, 180}, {"left", 0x0000C0, 270.5f}};
  for (const auto& side : sides) {
    const art::Canvas picture(256, 16, art::Linear({0, 0}, 0xFF000000 | side.color, {256, 0}, 0xFFFF0000 | side.color));
    platform::WriteFile(std::string("data\\texture\\effect\\skybox_") + side.name + ".bmp", WriteBmp(picture));
  }
  const Vec3 eye{100, -200, 300};
  for (const auto& side : sides) {
    const float angle = side.heading / 180 * 3.14159265f;
    SkyView camera;
    camera.heading = side.heading;
    camera.pitch = -45;
    camera.eye = eye;
    camera.target = eye + Vec3{std::sin(angle), 0, std::cos(angle)};
    camera.view.MakeLookAt(eye, camera.target, {0, 1, 0});
    renderer->Clear(true);
    CSkyBox().Render(camera);
    renderer->DrawScene();
    ReadScreen();
    const std::uint32_t left = PixelAt(20, 1), right = PixelAt(kWidth - 20, 1);
    EXPECT_NEAR(left & 0xFF, side.color, 9) << side.name;
    EXPECT_NEAR(right & 0xFF, side.color, 9) << side.name;
    EXPECT_GT(right >> 16, (left >> 16) + 20) << side.name;
  }
  CTextureMgr::GetInstance().Clear();
}

TEST(LensFlareTest, LiesOnTheLineToTheSun) {
  CLensFlare flare;
  flare.Place({0, -10, 0}, {0, -10, 100}, {1000, -10, 100});
  EXPECT_NEAR(flare.m_elements[7].position.z, 1.01f, 1e-4);
  EXPECT_NEAR(flare.m_elements[0].position.x, 181.8f, 0.1f);
  EXPECT_NEAR(flare.m_elements[11].position.x, -90, 0.1f);
  EXPECT_EQ(flare.m_colors[4], 0xFF660000);

  flare.ResetPositions();
  for (const CLensFlare::Element& element : flare.m_elements) EXPECT_EQ(element.position.Dot(element.position), 0);
  CLensFlare::Element& element = flare.m_elements[0];
  element.position.x = 5;
  element.Set(3, 40, 0.5f, 0.1f, 0.2f, 0.3f);
  EXPECT_TRUE(element.distance == 40 && element.size == 0.5f && element.blue == 0.3f && element.position.x == 0);
}

TEST(LensFlareTest, APointIsARowForTheProjection) {
  Vec4 point;
  point.Transform({1, 2, 3}, {{2, 0, 0, 0}, {1, 3, 0, 0}, {0, 0, 4, 1}, {10, 20, 30, 0}});
  EXPECT_TRUE(point.x == 14 && point.y == 26 && point.z == 42 && point.w == 3);
}

}  // namespace
