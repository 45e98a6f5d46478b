#include "render/texture_mgr.h"

#include <gtest/gtest.h>

#include "base/clock.h"
#include "platform/files.h"
#include "res/register_types.h"
#include "sample/formats/picture_file.h"
#include "sample/paint/canvas.h"
#include "temp_folder.h"

namespace {

class TextureMgrTest : public testing::Test {
 protected:
  void SetUp() override {
    RegisterResourceTypes();
    platform::MakeFolder("data\\texture");
    platform::WriteFile("data\\texture\\wall.bmp", WriteBmp(art::Canvas(256, 128, 0xFF000000)));
    FreezeClock(1000000);
  }
  void TearDown() override {
    ResumeClock();
    textures.Clear();
    CTextureMgr::s_detailDivisor = 1;
  }

  const TempFolder folder;
  CTextureMgr& textures = CTextureMgr::GetInstance();
};

TEST_F(TextureMgrTest, KeepsWhatIsHeldOrInUse) {
  CTexture* held = textures.GetTexture("wall.bmp");
  held->AddRef();
  CTexture* other = textures.GetTexture("WALL.bmp");
  EXPECT_NE(held, other);  // names are told apart by their letters' case
  CTexture* missing = textures.GetTexture("missing.bmp");
  EXPECT_EQ(missing->m_width, 1);
  EXPECT_EQ(missing->GetTexel(0, 0), 0u);

  FreezeClock(1000000 + 15000);
  textures.PurgeTextures();
  EXPECT_EQ(textures.GetTexture("WALL.bmp"), other);
  FreezeClock(1000000 + 15001);
  const std::weak_ptr idle = missing->GetTexels(), used = other->GetTexels();
  textures.PurgeTextures();
  EXPECT_TRUE(idle.expired());
  EXPECT_FALSE(used.expired());
  textures.UnloadTexture(held);
  EXPECT_EQ(textures.GetTexture("wall.bmp"), held);
  EXPECT_EQ(held->m_imageWidth, 256);
}

TEST_F(TextureMgrTest, APictureOfAnySizeIsShownWholeAndWithoutAClearRim) {
  platform::WriteFile("data\\texture\\odd.bmp", WriteBmp(art::Canvas(96, 40, 0xFF808080)));
  const CTexture& texture = *textures.GetTexture("odd.bmp");
  for (const auto& [x, y] : {std::pair{96, 0}, {0, 40}, {127, 63}}) EXPECT_EQ(texture.GetTexel(x, y), 0xFF808080);
  CTextureMgr::s_detailDivisor = 4;
  textures.ReloadAll();
  EXPECT_EQ(texture.m_imageWidth, 32);  // every third column
  EXPECT_EQ(texture.GetTexel(31, 15), 0xFF808080);
}

TEST_F(TextureMgrTest, ReloadsEverythingInAnotherSize) {
  CTexture* solid = textures.GetTexture("wall.bmp");
  CTexture* clear = textures.GetTexture("Wall.bmp", true);
  CTextureMgr::s_detailDivisor = 4;
  CTexture* full = textures.GetTexture("WALL.bmp", false, true);
  EXPECT_EQ(full->m_width, 256);
  textures.ReloadAll();
  EXPECT_EQ(full->m_width, 256);
  EXPECT_EQ(solid->m_width, 64);
  EXPECT_EQ(solid->m_height, 32);
  EXPECT_EQ(solid->GetTexel(0, 0), 0xFF000000);
  EXPECT_EQ(clear->GetTexel(0, 0), 0u);  // black stays see-through
}

}  // namespace
