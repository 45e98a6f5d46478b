#include "effects/str_player.h"

#include <gtest/gtest.h>

#include <memory>

#include "platform/files.h"
#include "sample/formats/effect_file.h"
#include "temp_folder.h"

namespace {

// An increment key that changes nothing yet.
StrKey Increment(int frame) {
  StrKey key{frame, 1, {}};
  key.state.uWidth = key.state.vHeight = key.state.red = key.state.green = key.state.blue = key.state.alpha = 0;
  return key;
}

class Animation : public testing::Test {
 protected:
  Animation() {
    CResourceCache::GetInstance().RegisterType("str", "texture\\effect\\", std::make_unique<CEZeffectRes>());
    platform::MakeFolder("data\\texture\\effect");
  }
  void Play(const std::vector<EffectLayer>& layers) {
    platform::WriteFile("data\\texture\\effect\\made.str", WriteEffect(layers));
    player.Load("made.str");
    ASSERT_TRUE(player.IsLoaded());
  }

  TempFolder folder;
  StrPlayer player;
};

}  // namespace

// It appears at frame 2, glides for two frames and jumps away at frame 5.
TEST_F(Animation, GlidesBetweenItsKeys) {
  StrKey start{2, 0, {.x = 10, .y = 20, .cornerX = {-5, 5, 5, -5}, .alpha = 100}}, by = Increment(2),
                                                                                   end{5, 0, {.x = 70}};
  by.state.x = 3, by.state.y = -2, by.state.cornerX[1] = 0.5f, by.state.angle = 16, by.state.alpha = -10;
  Play({{}, {{"a"}, {start, by, end}}});
  struct Case {
    bool isActive;
    float x, y, cornerX, angle, alpha;
  };
  constexpr Case kFrames[] = {{false, 0, 0, 0, 0, 255},     {false, 0, 0, 0, 0, 255},  {true, 10, 20, 5, 0, 100},
                              {true, 13, 18, 5.5f, 16, 90}, {true, 16, 16, 6, 32, 80}, {true, 70, 0, 0, 0, 255}};
  for (int frame = 0; const Case& expected : kFrames) {
    SCOPED_TRACE(frame);
    EXPECT_TRUE(player.IsRunning());
    player.Step(frame++);
    const auto& [state, keyIndex, isActive] = player.m_layers[1];
    EXPECT_EQ(isActive, expected.isActive);
    EXPECT_EQ((std::array{state.x, state.y, state.cornerX[1], state.angle, state.alpha}),
              (std::array{expected.x, expected.y, expected.cornerX, expected.angle, expected.alpha}));
  }
  EXPECT_FALSE(player.IsRunning());
}

TEST_F(Animation, TurnsOverItsFourPicturesInFiveWays) {
  struct Case {
    int mode;
    float speed;
    std::array<float, 4> pictures;
  };
  constexpr Case kCases[] = {{1, 0, {0.5f, 1, 1.5f, 2}},     // by the key's own number
                             {2, 1.5f, {1.5f, 3, 3, 3}},     // up to the last
                             {3, 1.5f, {1.5f, 3, 0.5f, 2}},  // round and round
                             {4, 1.5f, {2.5f, 1, 3.5f, 2}},  // backwards
                             {5, 1, {1, 3, 0, 2}}};          // to and fro, ever faster
  std::vector<EffectLayer> layers(1);
  for (const Case& test : kCases) {
    StrKey by = Increment(0);
    by.state.texture = 0.5f, by.state.textureMode = test.mode, by.state.textureSpeed = test.speed;
    layers.push_back({{"a", "b", "c", "d"}, {StrKey{}, by}});
  }
  Play(layers);
  player.Step(0);
  for (int frame = 1; frame <= 4; ++frame) {
    player.Step(frame);
    for (std::size_t i = 0; i < std::size(kCases); ++i) {
      EXPECT_EQ(player.m_layers[i + 1].state.texture, kCases[i].pictures[frame - 1]) << kCases[i].mode << ' ' << frame;
    }
  }
}
