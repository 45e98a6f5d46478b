#include "world/view.h"

#include "actors/pc/player.h"
#include "base/clock.h"
#include "render/renderer.h"
#include "world/ground.h"
#include "world/model_instance.h"
#include "world/test_map.h"

namespace {

class View : public MapTest {
 protected:
  void Visit(const std::function<void(CWorld&, CView&)>& look) {
    WriteMap();
    EXPECT_TRUE(Load([&](CWorld& world) {
      WaitForModels(world);
      CView view;
      view.m_world = &world;
      view.Reset();
      look(world, view);
    }));
  }
};

}  // namespace

TEST_F(View, TurnsTheShorterWayAndFollowsThePlayer) {
  Visit([](CWorld& world, CView& view) {
    view.m_longitude = 350;
    view.m_destLongitude = 370;
    world.m_player->m_pos = {100, 0, 0};
    view.Update();
    EXPECT_FLOAT_EQ(view.m_destLongitude, 10);
    EXPECT_FLOAT_EQ(view.m_longitude, 352);
    EXPECT_FLOAT_EQ(view.m_at.x, 10);
    g_isFixedCamera = 1;
    view.Update();
    g_isFixedCamera = 0;
    EXPECT_EQ(view.m_at.x, 100);
    view.m_destLongitude = -30;
    view.Update();
    EXPECT_FLOAT_EQ(view.m_destLongitude, 330);
    EXPECT_LT(view.m_eye.y, -200) << "above the ground";

    // From beneath, the eye stays on the ground.
    view.m_latitude = view.m_destLatitude = 45;
    view.Update();
    EXPECT_EQ(view.m_eye.y, 0);
  });
}

TEST_F(View, ShakesOncePerFrameUntilItsTimeIsUp) {
  Visit([](CWorld&, CView& view) {
    FreezeClock(5000000);
    view.m_destDistance = view.m_distance = 300;
    view.StartShake(1, 0, 1, 0.24f, 0.2f);
    view.Update();
    EXPECT_EQ(view.m_distance, 300) << "nothing was drawn";
    view.Render();
    view.Update();
    const float shaken = view.m_distance;
    EXPECT_NE(shaken, 300);
    FreezeClock(5000650);
    view.Update();
    EXPECT_EQ(view.m_distance, 300);
    EXPECT_EQ(view.m_shakeActive, 0);
    ResumeClock();
  });
}

TEST_F(View, DrawsWhatItSeesOnceAFrame) {
  AddModel("box", {-20, 0, -20}, {20, 40, 20});
  Place("box", {0, 0, 0});
  Place("box", {0, 0, -1000});  // behind the camera
  Visit([this](CWorld& world, CView& view) {
    for (auto& model : world.m_models) model->m_animLength = 1000;
    CRenderer& renderer = *CRenderer::GetInstance();
    renderer.m_frameCount = 1;
    view.Update();
    view.Render();
    int shown = 0;
    for (auto& model : world.m_models) shown += model->m_lastDrawnFrame == 1;
    EXPECT_EQ(shown, 1);
    renderer.ClearBackground();
    EXPECT_TRUE(renderer.DrawScene());
    ReadScreen();
    EXPECT_EQ(PixelAt(320, 100), 0xFFFFFFu) << "the top of the box";
  });
}
