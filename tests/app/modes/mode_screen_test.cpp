#include <gtest/gtest.h>

#include "app/modes/mode.h"
#include "app/mouse_device.h"
#include "base/clock.h"
#include "platform/files.h"
#include "render/d3d_device.h"
#include "render/renderer.h"
#include "render/screen.h"
#include "res/act_res.h"
#include "res/register_types.h"
#include "res/resource.h"
#include "sample/figures/cursors.h"
#include "sample/formats/sprite_file.h"
#include "temp_folder.h"

namespace {

struct ModeScreen : ScreenTest {
  void SetUp() override {
    ScreenTest::SetUp();
    CreateRenderer(CD3DDevice::GetInstance());
    RegisterResourceTypes();
  }
  void TearDown() override {
    CResourceCache::GetInstance().UnloadAll();
    DestroyRenderer();
    ScreenTest::TearDown();
  }
  void Load(const SampleFiles& files) {
    platform::MakeFolder("data\\sprite");
    for (const auto& [path, data] : files.archived) platform::WriteFile("data\\" + path, data);
  }
  TempFolder folder;
  CMode mode;
};

TEST_F(ModeScreen, PlaysEachCursorAtItsOwnPace) {
  SampleFiles files;
  art::AddCursors(files);
  Load(files);
  const auto* actions = CResourceCache::GetInstance().Get<CActRes>("cursors.act");
  ASSERT_TRUE(actions);
  CMouseDevice& mouse = CMouseDevice::GetInstance();
  const struct {
    int action, button;
    std::uint32_t passed;
    int motion;
  } cases[] = {
      {0, 0, 500, 0},                                    //
      {5, 0, 479, 0},  {5, 0, 480, 1},  {5, 0, 960, 0},  // 20 ticks a motion, round and round
      {1, 0, 96, 1},   {1, 0, 9000, 3},                  // stops on its last one
      {9, 2, 24, 1},   {9, 2, 9000, 4}, {9, 0, 9000, 0}, {2, 2, 96, 1}, {2, 0, 96, 0},  // only while the button is down
      {10, 0, 144, 1}, {11, 0, 72, 1},  {7, 0, 240, 1},
  };
  for (const auto& row : cases) {
    FreezeClock(0x01000000);
    mode.m_cursorAction = -1;
    mode.SetCursor(row.action);
    FreezeClock(0x01000000 + row.passed);
    mode.SetCursor(row.action);  // doesn't start it again
    mouse.m_leftState = row.button;
    mode.DrawCursor();
    EXPECT_EQ(mode.m_cursorMotion, row.motion) << "action " << row.action << " after " << row.passed;
  }
}

// A picture of four colours, plain, mirrored and turned.
TEST_F(ModeScreen, PlacesSpriteLayersAroundTheirPoint) {
  art::Canvas picture(40, 40, 0xFF0000FF);
  picture.Fill(art::Block(0, 0, 20, 20), 0xFFFF0000).Fill(art::Block(20, 0, 20, 20), 0xFF00FF00);
  picture.Fill(art::Block(0, 20, 20, 20), 0xFFFFFFFF);
  const SpriteFile sprite = MakeSprite({&picture, 1});
  ActionFile file;
  for (const int isMirrored : {0, 1}) {
    CActMotion motion;
    CActLayer layer;
    layer.isMirrored = isMirrored;
    motion.layers = {layer};
    motion.layerCount = 1;
    file.actions.push_back({motion});
  }
  SampleFiles files;
  files.Add("sprite\\four.spr", WriteSprite(sprite));
  files.Add("sprite\\four.act", WriteActions(file, sprite));
  Load(files);
  CResourceCache& cache = CResourceCache::GetInstance();
  const auto* actions = cache.Get<CActRes>("four.act");
  const auto* images = cache.Get<CSprRes>("four.spr");
  ASSERT_TRUE(actions && images);
  const struct {
    int action;
    float angle, zoom;
    std::uint32_t corners[4];  // top left, top right, bottom left, bottom right
  } cases[] = {
      {0, 0, 1, {0xFF0000, 0x00FF00, 0xFFFFFF, 0x0000FF}},
      {1, 0, 1, {0x00FF00, 0xFF0000, 0x0000FF, 0xFFFFFF}},
      {0, 90, 1, {0xFFFFFF, 0xFF0000, 0x0000FF, 0x00FF00}},
      {0, 0, 3, {0xFF0000, 0x00FF00, 0xFFFFFF, 0x0000FF}},
  };
  for (const auto& row : cases) {
    CRenderer::GetInstance()->Clear(true);
    EXPECT_EQ(mode.DrawSprite(200, 200, *actions, *images, row.action, 0, row.zoom, row.angle, Argb(0xFFFFFFFF)), 1);
    CRenderer::GetInstance()->DrawScene();
    ReadScreen();
    const int far = static_cast<int>(10 * row.zoom);
    for (int i = 0; i < 4; ++i) {
      const std::uint32_t pixel = PixelAt(200 + (i & 1 ? far : -far), 200 + (i & 2 ? far : -far));
      EXPECT_EQ(pixel & 0xF8F8F8, row.corners[i] & 0xF8F8F8) << i << " of " << row.action << ' ' << row.angle;
    }
  }
}

}  // namespace
