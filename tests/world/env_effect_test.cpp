#include "world/env_effect.h"

#include "actors/pc/player.h"
#include "app/modes/frame_timer.h"
#include "effects/qrv_effect.h"
#include "world/test_map.h"

namespace {

class EnvEffect : public MapTest {
 protected:
  CEnvEffectMgr m_env;
  void Process(int frames) {
    while (frames-- > 0) m_env.Process();
  }
};

}  // namespace

TEST_F(EnvEffect, TintFadesFlashesAndComesBack) {
  m_env.SetMapLight({1, 1, 1}, {0.3f, 0.3f, 0.3f});
  m_env.SetDarkening();
  Process(200);
  EXPECT_NEAR(m_env.m_tint[0], 0.5f, 0.005f);
  EXPECT_EQ(m_env.m_tint[2], 1) << "blue stays";
  EXPECT_NEAR(m_env.m_modelColor[0], 0.65f, 0.004f);
  m_env.ClearDarkening();
  m_env.m_tintLimit[0] = 0.8f;
  Process(200);
  EXPECT_NEAR(m_env.m_tint[0], 0.8f, 0.005f);

  m_env.StartFlash();
  std::vector<float> reds;
  for (int i = 0; i < 6; ++i, m_env.Process()) reds.push_back(m_env.m_tint[0]);
  EXPECT_EQ(std::vector(reds.begin() + 1, reds.end()), (std::vector{0.2f, 0.2f, 1.0f, 1.0f, 1.0f}));
  Process(1100);
  EXPECT_EQ(m_env.m_isFlashing, 0);
  EXPECT_EQ(m_env.m_tint[0], 1);
  m_env.m_flashCount = 720;
  EXPECT_NEAR(m_env.GetLightDir().x, -1000, 0.01f);
}

TEST_F(EnvEffect, OneWeatherEndsBeforeTheNextBegins) {
  WriteMap();
  EXPECT_TRUE(Load([this](CWorld& world) {
    const auto weathers = [&] { return world.m_player->m_effectList.size(); };
    m_env.AddWeather("xmas.rsw", "snow");
    m_env.AddWeather("xmas.rsw", "sakura");
    m_env.EnterMapWeather("Xmas.rsw");
    EXPECT_EQ(weathers(), 0u);
    m_env.EnterMapWeather("xmas.rsw");
    EXPECT_EQ(weathers(), 2u);
    EXPECT_EQ(m_env.m_weatherEffect->m_effectId, 163);

    m_env.EndWeather();
    m_env.LaunchSnow();
    m_env.LaunchWeather(0);
    EXPECT_EQ(weathers(), 2u) << "the ended one runs out first";
    g_worldTickCount = 1;
    for (int i = 0; i < 300; ++i) world.Process();
    EXPECT_EQ(weathers(), 1u);
    m_env.LaunchWeather(6);
    EXPECT_EQ(m_env.m_weatherEffect, nullptr);
    m_env.LaunchWeather(7);
    EXPECT_EQ(m_env.m_weatherEffect->m_effectId, 697);

    // A new player stands on the map; the old one's weather went with him.
    world.ClearObjects();
    world.CreatePlayer();
    m_env.EndWeather();
    m_env.Process();
    EXPECT_EQ(m_env.m_weatherEffect, nullptr);
    m_env.LaunchFireworks();
    EXPECT_EQ(weathers(), 161u);
  }));
}
