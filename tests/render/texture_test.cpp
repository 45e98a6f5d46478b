#include "render/texture.h"

#include <gtest/gtest.h>

#include <vector>

#include "render/d3d_device.h"
#include "res/spr_res.h"

namespace {

class TextureTest : public testing::Test {
 protected:
  void SetUp() override {
    CD3DDevice& device = CD3DDevice::GetInstance();
    device.m_maxTextureWidth = device.m_maxTextureHeight = 256;
  }
};

TEST_F(TextureTest, ThinsImagesThatAreLargerThanTheDeviceAllows) {
  std::vector<std::uint32_t> image(300 * 200);
  for (std::size_t i = 0; i < image.size(); ++i) image[i] = 0xFF000000 | (i % 300) << 15 | (i / 300);
  CTexture texture(300, 200, kArgb8888);
  texture.Update(0, 0, 300, 200, image.data());
  EXPECT_EQ(texture.m_width, 256);
  EXPECT_EQ(texture.m_height, 256);
  EXPECT_EQ(texture.m_imageWidth, 150);
  EXPECT_EQ(texture.m_imageHeight, 200);
  EXPECT_EQ(texture.GetTexel(149, 199), 0xFF000000u | 298 << 15 | 199);
  EXPECT_EQ(texture.GetTexel(150, 0), 0u);
}

TEST_F(TextureTest, KeepsWhatItsFormatCanHold) {
  struct Case {
    int format;
    std::uint32_t pixel;
    int blackIsClear;
    std::uint32_t texel;
  };
  constexpr std::uint32_t kOld = 0xFF102030;
  constexpr Case kCases[] = {
      {kArgb1555, 0xFFABCDEF, 0, 0xFFA8C8E8}, {kArgb1555, 0x7FABCDEF, 0, 0x00A8C8E8},
      {kArgb1555, 0xFFFF00FF, 0, 0},          {kArgb1555, 0xFF070707, 0, 0xFF000000},
      {kArgb1555, 0xFF070707, 1, 0},          {kArgb4444, 0xABABCDEF, 0, 0xA0A0C0E0},
      {kArgb4444, 0x80F00FF0, 0, 0},          {kArgb4444, 0xFF0F0F0F, 1, 0},
      {kArgb8888, 0x12FF00FF, 1, 0x12FF00FF}, {kRgb565, 0x00ABCDEF, 0, 0xFFA8CCE8},
      {kRgb565, 0xFFFF00FF, 0, 0x00F800F8},   {kRgb565, 0xFFFF00FF, 1, 0xFF102030},
  };
  for (const Case& c : kCases) {
    CTexture texture(4, 4, c.format);
    texture.Update(1, 1, 1, 1, &kOld);
    texture.Update(1, 1, 1, 1, &c.pixel, c.blackIsClear);
    EXPECT_EQ(texture.GetTexel(1, 1), c.texel) << c.format << " " << std::hex << c.pixel;
  }
}

TEST_F(TextureTest, DecodesASpriteIntoItsCell) {
  std::uint32_t palette[256] = {};
  for (int i = 1; i < 256; ++i) palette[i] = 0x8000 | i;
  SprImage image;
  image.width = 3;
  image.height = 2;
  // The run of two zeros crosses the row's end; a length of 0 clears all that follows.
  image.codedPixels = {5, 6, 0, 2, 7, 8};
  CTexture texture(8, 8, kArgb1555);
  texture.Clear(nullptr, ColorRef(0xFFFFFFFF));
  texture.UploadSprite(2, 4, 4, 4, image, palette);
  const auto blue = [&](int x, int y) { return texture.GetTexel(x, y) >> 3 & 0x1F; };
  EXPECT_EQ(blue(2, 4), 5u);
  EXPECT_EQ(blue(3, 4), 6u);
  EXPECT_EQ(texture.GetTexel(4, 4), 0u);
  EXPECT_EQ(texture.GetTexel(2, 5), 0u);
  EXPECT_EQ(blue(3, 5), 7u);
  EXPECT_EQ(blue(4, 5), 8u);
  EXPECT_EQ(texture.GetTexel(5, 5), 0u);
  EXPECT_EQ(texture.GetTexel(2, 7), 0u);
  EXPECT_EQ(texture.GetTexel(6, 4), 0xFFF8F8F8u);  // the neighbour cell
  image.codedPixels = {0, 0, 5, 6, 7, 8};
  texture.UploadSprite(2, 4, 4, 4, image, palette);
  EXPECT_EQ(texture.GetTexel(4, 5), 0u);
}

TEST(Palettes, HoldTexelsWithMagentaClear) {
  constexpr std::uint8_t kEntries[] = {255, 3, 254, 9, 255, 4, 255, 9, 16, 24, 32, 9};
  std::uint32_t colors[3];
  CD3DDevice::GetInstance().ConvertPalette(colors, kEntries, 3);
  EXPECT_EQ(colors[0], 0x0421u);
  EXPECT_EQ(colors[1], 0xFC1Fu);
  EXPECT_EQ(colors[2], 0x8000u | 2 << 10 | 3 << 5 | 4);
}

}  // namespace
