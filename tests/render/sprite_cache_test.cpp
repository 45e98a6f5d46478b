#include <gtest/gtest.h>

#include "app/client_info.h"
#include "base/clock.h"
#include "render/d3d_device.h"
#include "render/renderer.h"
#include "render/texture.h"

namespace {

SprImage MakeImage(int width, int height, std::uint8_t index = 1) {
  SprImage image;
  image.width = static_cast<std::uint16_t>(width);
  image.height = static_cast<std::uint16_t>(height);
  image.codedPixels.assign(static_cast<std::size_t>(width) * height, index);
  image.serial = NextImageSerial();
  return image;
}

class SpriteCacheTest : public testing::Test {
 protected:
  SpriteCacheTest() {
    FreezeClock(0x01000000);
    for (int i = 0; i < 256; ++i) palette[i] = 0x8000 | i;
  }
  ~SpriteCacheTest() override {
    ResumeClock();
    g_serviceType = kServiceKorea;
  }
  SpriteTexture Get(const SprImage& image) { return renderer.GetSpriteTexture(image, palette, 1); }
  bool IsCached(const SprImage& image) { return renderer.FindSpriteTexture(image, palette, 1).texture != nullptr; }

  CRenderer renderer{CD3DDevice::GetInstance()};
  Palette palette;
};

}  // namespace

TEST_F(SpriteCacheTest, PacksImagesOfOneSizeIntoAPage) {
  struct Case {
    int width, height, columns, rows, textureWidth, textureHeight;
  };
  constexpr Case kCases[] = {
      {20, 100, 8, 2, 256, 256}, {300, 40, 1, 4, 512, 256}, {512, 512, 1, 1, 1024, 1024}, {600, 20, 1, 8, 1024, 256}};
  for (const Case& c : kCases) {
    SCOPED_TRACE(c.width);
    const SpriteTexture first = Get(MakeImage(c.width, c.height));
    EXPECT_EQ(first.texture->m_width, c.textureWidth);
    EXPECT_EQ(first.texture->m_height, c.textureHeight);
    EXPECT_EQ(first.u1, static_cast<float>(c.width) / static_cast<float>(c.textureWidth));
    EXPECT_EQ(first.texture->GetTexel(c.width - 1, c.height - 1), 0xFF000008u);
    EXPECT_EQ(first.texture->GetTexel(c.width, 0), 0u);
    for (int i = 1; i < c.columns * c.rows; ++i) EXPECT_EQ(Get(MakeImage(c.width, c.height)).texture, first.texture);
    EXPECT_NE(Get(MakeImage(c.width, c.height)).texture, first.texture);
  }
}

TEST_F(SpriteCacheTest, EachPaletteHasItsOwnPicture) {
  const SprImage image = MakeImage(10, 10, 2);
  const SpriteTexture plain = Get(image);
  Palette other{};
  other[2] = 0x8000 | 0x1F << 10;
  const SpriteTexture red = renderer.GetSpriteTexture(image, other, 2);
  const auto texel = [](const SpriteTexture& at) {
    return at.texture->GetTexel(static_cast<int>(at.u0 * 256), static_cast<int>(at.v0 * 256));
  };
  EXPECT_EQ(texel(plain), 0xFF000010u);
  EXPECT_EQ(texel(red), 0xFFF80000u);
  EXPECT_EQ(Get(image).u0, plain.u0);
}

TEST_F(SpriteCacheTest, CellsAndPagesAreUsedAgain) {
  const SprImage seen = MakeImage(250, 250), unseen = MakeImage(250, 250);
  CTexture* seenPage = Get(seen).texture;
  CTexture* unseenPage = Get(unseen).texture;
  EXPECT_NE(seenPage, unseenPage);
  FreezeClock(0x01000000 + 3751);
  EXPECT_TRUE(IsCached(seen));
  EXPECT_EQ(Get(MakeImage(250, 250)).texture, unseenPage) << "not drawn for a while";
  EXPECT_FALSE(IsCached(unseen));

  FreezeClock(0x01000000 + 3751 + 15000);
  renderer.PurgeSpriteTextures();
  EXPECT_TRUE(IsCached(seen));
  FreezeClock(0x01000000 + 3751 + 30001);
  EXPECT_EQ(renderer.PurgeSpriteTextures(), 0x01000000u + 3751 + 15001);
  EXPECT_FALSE(IsCached(seen));
  EXPECT_EQ(Get(seen).texture->GetTexel(255, 0), 0u) << "a page from the spares is clean";
  renderer.ReleaseSpriteTextures();
  EXPECT_FALSE(IsCached(seen));
}

TEST_F(SpriteCacheTest, MorePagesThanSparesAreFine) {
  for (int i = 0; i < 60; ++i) EXPECT_EQ(Get(MakeImage(200, 200)).u1, 200 / 256.0f);
  renderer.ReleaseSpriteTextures();
  for (int i = 0; i < 60; ++i) EXPECT_EQ(Get(MakeImage(200, 200)).texture->GetTexel(199, 199), 0xFF000008u);
}

TEST_F(SpriteCacheTest, GermanServiceTrimsLargeImages) {
  g_serviceType = kServiceGermany;
  const SpriteTexture place = Get(MakeImage(128, 64));
  EXPECT_FLOAT_EQ(place.u1, 0.5f - 0.005f);
  EXPECT_FLOAT_EQ(place.v1, 0.25f);
}
