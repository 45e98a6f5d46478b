#include "res/ezeffect_res.h"

#include <gtest/gtest.h>

#include "platform/files.h"
#include "render/texture_mgr.h"
#include "res/bitmap_res.h"
#include "sample/formats/effect_file.h"
#include "sample/formats/picture_file.h"
#include "temp_folder.h"

namespace {

class Effect : public testing::Test {
 protected:
  Effect() {
    for (const char* extension : {"bmp", "tga"}) {
      CResourceCache::GetInstance().RegisterType(extension, "texture\\", std::make_unique<CBitmapRes>());
    }
    platform::MakeFolder("data\\texture\\effect");
    platform::WriteFile("data\\texture\\effect\\fire.bmp", WriteBmp(art::Canvas(8, 8, art::kWhite)));
    platform::WriteFile("data\\texture\\effect\\ice.tga", WriteTga(art::Canvas(4, 4, art::kWhite)));
    StrKey key{7, 1, {}};
    key.state.y = 240, key.state.cornerY[3] = -5, key.state.textureMode = 3, key.state.alpha = 100;
    key.state.stageMode = 9;
    file = WriteEffect({{}, {{"fire", "ice.tga"}, {StrKey{}, key}}});
  }

  bool Load(const Bytes& bytes) {
    platform::WriteFile("data\\texture\\effect\\a.str", bytes);
    return effect.Load("texture\\effect\\a.str");
  }

  TempFolder folder;
  Bytes file;
  CEZeffectRes effect;
};

}  // namespace

TEST_F(Effect, ReadsKeysAndLoadsTexturesWhenAskedFor) {
  ASSERT_TRUE(Load(file));
  ASSERT_EQ(effect.m_layers.size(), 2u);
  AniClipLayer& layer = effect.m_layers[1];
  ASSERT_EQ(layer.keys.size(), 2u);
  const StrKey& key = layer.keys[1];
  EXPECT_EQ(key.frame, 7);
  EXPECT_EQ(key.state.y, 240);
  EXPECT_EQ(key.state.cornerY[3], -5);
  EXPECT_EQ(key.state.textureMode, 3);
  EXPECT_EQ(key.state.alpha, 100);
  EXPECT_EQ(key.state.stageMode, 9);

  CTexture* fire = layer.GetTexture(0);
  EXPECT_EQ(fire->m_width, 8);
  EXPECT_EQ(fire->m_useCount, 1);
  EXPECT_EQ(layer.GetTexture(0), fire);
  EXPECT_EQ(layer.GetTexture(1)->m_width, 4);
  EXPECT_EQ(layer.GetTexture(2), GetDummyTexture());
  EXPECT_EQ(effect.m_layers[0].GetTexture(0), GetDummyTexture());
  effect.Reset();
  EXPECT_EQ(fire->m_useCount, 0);
}

TEST_F(Effect, OtherVersionsAndDamagedFilesAreRefused) {
  EXPECT_FALSE(Load(WriteEffect({{}}, 147)));
  for (std::size_t length = 0; length < file.size(); length += 11) {
    EXPECT_FALSE(Load(Bytes(file.begin(), file.begin() + length))) << length;
    EXPECT_TRUE(effect.m_layers.empty());
  }
  EXPECT_FALSE(Load(WriteEffect(std::vector<EffectLayer>(61))));
}
