#include "world/model_instance.h"

#include <gtest/gtest.h>

#include <chrono>
#include <future>
#include <mutex>

#include "render/d3d_device.h"
#include "render/renderer.h"
#include "render/screen.h"
#include "res/map_file.h"
#include "res/resource.h"
#include "sample/village/model_kit.h"
#include "world/env_effect.h"

namespace {

// A cube beside its own middle, with a volume box around it.
SampleModel MakeCube() {
  art::ModelKit kit;
  kit.Part("cube").Box({-5, -12, 0}, {15, 8, 20}, true);
  kit.VolumeBox({-5, -12, 0}, {15, 8, 20});
  return kit.Model();
}

class ModelInstance : public ScreenTest {
 protected:
  void SetUp() override {
    ScreenTest::SetUp();
    InitDegreeTables();
    CreateRenderer(CD3DDevice::GetInstance());
    CEnvEffectMgr::GetInstance().m_useGroundLight = 0;
  }
  void TearDown() override {
    m_resource.Reset();
    DestroyRenderer();
    ScreenTest::TearDown();
  }
  void Build(const SampleModel& file) {
    ASSERT_TRUE(LoadFrom(m_resource, WriteModel(file)));
    m_model.CopyVolumeBoxes(m_resource.m_volumeBoxes);
    m_model.Build(m_resource);
    m_model.SetLight({0, 0, 1}, {1, 1, 1}, {});
  }
  C3dModelRes m_resource;
  C3dModelInstance m_model;
};

}  // namespace

TEST_F(ModelInstance, StandsOnItsPlaceWhateverItsFileSays) {
  m_model.SetPosition({100, -50, 0});
  m_model.SetScale({2, 1, 1});
  Build(MakeCube());
  EXPECT_EQ(m_model.m_centerOffset, (Vec3{-5, -12, -10}));
  EXPECT_EQ(m_model.m_boundMin, (Vec3{80, -70, -10}));
  EXPECT_EQ(m_model.m_boundMax, (Vec3{120, -50, 10}));
  EXPECT_EQ(m_model.m_box.extent[0], 20);
  EXPECT_EQ(m_model.m_box.center, (Vec3{100, -60, 0}));
}

// The loader lights models while the player may have all textures made anew.
TEST_F(ModelInstance, ItsTexturesAreMeasuredWhenNobodyMakesThemAnew) {
  Build(MakeCube());
  std::unique_lock lock(CResourceCache::GetInstance().GetLock());
  auto lit = std::async(std::launch::async, [this] { m_model.SetLight({0, 0, 1}, {1, 1, 1}, {}); });
  EXPECT_EQ(lit.wait_for(std::chrono::milliseconds(50)), std::future_status::timeout);
  lock.unlock();
  lit.get();
}

TEST_F(ModelInstance, AnimationLoopsOrHoldsItsLastPose) {
  Build(MakeCube());
  m_model.SetAnimSpeed(1.5f);
  m_model.m_animLength = 100;
  const auto run = [this](int type) {
    m_model.m_animType = type;
    m_model.m_animFrame = 0;
    std::vector<int> frames;
    for (int i = 0; i < 4; ++i, m_model.Advance()) frames.push_back(m_model.m_animFrame);
    return frames;
  };
  EXPECT_EQ(run(0), (std::vector{0, 0, 0, 0}));
  EXPECT_EQ(run(1), (std::vector{0, 50, 50, 50}));
  EXPECT_EQ(run(2), (std::vector{0, 50, 0, 50}));
  m_model.m_animLength = 0;
  EXPECT_EQ(run(2), (std::vector{0, 0, 0, 0}));
}

TEST_F(ModelInstance, VolumeBoxesHoldPointsAndPushThemOut) {
  m_model.SetRotation({0, 90, 0});
  SampleModel cube = MakeCube();
  cube.boxes = {{{5, 2, 8}, {5, 2, 10}, {}, 1}};  // between 0 and 4 high in the file, whose ground lies at 12
  Build(cube);
  EXPECT_TRUE(m_model.IsInside({7, -10, 0})) << "the long side turned to x";
  EXPECT_FALSE(m_model.IsInside({0, -10, 7}));
  EXPECT_FALSE(m_model.IsInside({0, -7, 0}));

  Vec3 point{7, -9, 1};
  m_model.PushOut(point);
  EXPECT_EQ(point.x, 7);
  EXPECT_EQ(point.z, 1);
  EXPECT_NEAR(point.y, -12.5f, 1e-3f) << "onto the top";
  float height = 0;
  m_model.GetTopHeight({7, -12, 1}, height);
  EXPECT_NEAR(height, -12, 1e-3f);
  height = 0;
  m_model.GetTopHeight({7, -10, 1}, height);
  EXPECT_EQ(height, 0) << "the top lies too far above";

  m_model.m_volumeBoxes[0]->flag = 0;
  point = {7, -9, 1};
  m_model.PushOut(point);
  EXPECT_NEAR(point.x, 8.5f, 1e-3f);
  EXPECT_NEAR(point.z, 1, 1e-3f);
}

TEST_F(ModelInstance, ShowsTheSidesThatFaceTheCamera) {
  Build(MakeCube());
  CRenderer& renderer = *CRenderer::GetInstance();
  renderer.m_clearColor = Argb(0xFF0000FF);
  Matrix view;
  view.MakeLookAt({0, -10, -200}, {0, -10, 0}, {0, 1, 0});
  // Untextured and lit from the south the front is white; the back would be black.
  for (const Vec3& scale : {Vec3{1, 1, 1}, {-1, 1, 1}, {-1, 1, -1}, {1, 1, -1}}) {
    m_model.SetScale(scale);
    renderer.ClearBackground();
    m_model.SetLight({0, 0, 1}, {1, 1, 1}, {});
    m_model.Render(view, true);
    ASSERT_TRUE(renderer.DrawScene());
    ReadScreen();
    EXPECT_EQ(PixelAt(320, 240), 0xFFFFFFu) << scale.x << scale.y << scale.z;
    EXPECT_EQ(PixelAt(100, 240), 0x0000FFu);
  }
}

TEST_F(ModelInstance, ShowsFacesThatReachBehindTheEye) {
  Build(MakeCube());
  CRenderer& renderer = *CRenderer::GetInstance();
  renderer.m_clearColor = Argb(0xFF0000FF);
  for (const float x : {-6.0f, 6.0f}) {  // above either triangle of the top
    Matrix view;
    view.MakeLookAt({x, -22, -3}, {x, -20, 0}, {0, 1, 0});
    renderer.ClearBackground();
    m_model.Render(view, true);
    ASSERT_TRUE(renderer.DrawScene());
    ReadScreen();
    EXPECT_EQ(PixelAt(320, 240), 0u) << x;
  }
}
