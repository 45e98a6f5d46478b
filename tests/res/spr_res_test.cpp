#include "res/spr_res.h"

#include <gtest/gtest.h>

#include "base/errors.h"
#include "platform/files.h"
#include "render/texture.h"
#include "res/palette_res.h"
#include "res/zero_runs.h"
#include "sample/formats/sprite_file.h"
#include "temp_folder.h"

namespace {

constexpr char kName[] = "sprite\\a.spr";

class Sprite : public testing::Test {
 protected:
  Sprite() {
    file.colors.fill(0xFF808080);
    file.colors[7] = 0xFFFF0000;
    file.colors[8] = 0xFFFF03FE;
    file.indexed = {{5, 3, {7, 0, 9, 0, 0, 0, 0, 0, 0, 1, 2, 3, 4, 5, 6}}, {1, 1, {0}}};
    file.trueColor = {art::Canvas(3, 2, art::Paint(0xFF204060))};
    file.trueColor[0].Set(2, 0, 0x80F0A050);
  }
  ~Sprite() override { g_sprHalfWidth = g_sprHalfHeight = false; }

  bool Load(const Bytes& bytes) {
    platform::MakeFolder("data\\sprite");
    platform::WriteFile(std::string("data\\") + kName, bytes);
    return sprite.Load(kName);
  }

  TempFolder folder;
  SpriteFile file;
  CSprRes sprite;
};

}  // namespace

TEST_F(Sprite, EveryVersionGivesTheSameImages) {
  for (const int version : {0x100, 0x101, 0x200, 0x201}) {
    ASSERT_TRUE(Load(WriteSprite(file, version))) << version;
    ASSERT_EQ(sprite.m_images[0].size(), 2u);
    const SprImage& image = sprite.m_images[0][0];
    EXPECT_EQ(image.width, 5);
    EXPECT_EQ(image.height, 3);
    EXPECT_EQ(image.codedPixels, (Bytes{7, 0, 1, 9, 0, 6, 1, 2, 3, 4, 5, 6}));
    EXPECT_EQ(sprite.m_palette[7], version >= 0x101 ? 0xFC00u : 0u);
    EXPECT_EQ(sprite.m_palette[8], version >= 0x101 ? 0x0421u : 0u) << "the colour key";
    ASSERT_EQ(sprite.m_images[1].size(), version >= 0x200 ? 1u : 0u);
    EXPECT_FALSE(sprite.GetImage(0, 2) || sprite.GetImage(2, 0) || sprite.GetImage(0, -1));
  }
  const CTexture& texture = *sprite.GetImage(1, 0)->texture;
  EXPECT_EQ(texture.GetTexel(0, 0), 0xF0204060u);
  EXPECT_EQ(texture.GetTexel(2, 0), 0x80F0A050u) << "the first row is the picture's top";
  EXPECT_EQ(texture.GetTexel(2, 1), 0xF0204060u);
}

TEST_F(Sprite, OptionHalvesImages) {
  struct Case {
    bool halfWidth, halfHeight;
    int width, height;
    Bytes code;
  };
  const Case cases[] = {{true, true, 2, 1, {7, 9}}, {false, true, 5, 1, {7, 0, 1, 9, 0, 2}}};
  for (const int version : {0x200, 0x201}) {
    for (const Case& c : cases) {
      g_sprHalfWidth = c.halfWidth;
      g_sprHalfHeight = c.halfHeight;
      ASSERT_TRUE(Load(WriteSprite(file, version)));
      const SprImage& image = sprite.m_images[0][0];
      EXPECT_EQ(image.width, c.width);
      EXPECT_EQ(image.height, c.height);
      EXPECT_EQ(image.isHalfWidth, c.halfWidth);
      EXPECT_EQ(image.codedPixels, c.code);
      EXPECT_EQ(sprite.m_images[1][0].width, c.halfWidth ? 1 : 3);
    }
  }
}

TEST_F(Sprite, DamagedFilesAreRefused) {
  std::vector<std::string> boxes;
  SetBoxHook([&](const std::string& text, const std::string&, BoxButtons) {
    boxes.push_back(text);
    return BoxResult::Ok;
  });
  const Bytes whole = WriteSprite(file);
  for (std::size_t length = 6; length < whole.size(); length += 7) {
    EXPECT_FALSE(Load(Bytes(whole.begin(), whole.begin() + length))) << length;
  }
  EXPECT_TRUE(boxes.empty());
  Bytes wrong = whole;
  wrong[2] = 2;
  EXPECT_FALSE(Load(wrong));
  wrong[0] = 'X';
  EXPECT_FALSE(Load(wrong));
  EXPECT_FALSE(sprite.Load("sprite\\b.spr"));
  EXPECT_EQ(boxes, (std::vector<std::string>{"Unsupported Version. Content may be corrupted", "Illegal File Format",
                                             kName, "Spr :: Cannot find File : sprite\\b.spr"}));
}

TEST_F(Sprite, ASizeWithoutPixelsCostsNothing) {
  g_sprHalfWidth = g_sprHalfHeight = true;
  const auto claim = [](std::uint16_t side) {
    return ByteWriter().Raw("SP").U16(0x201).U16(1).U16(0).U16(side).U16(side).U16(0).Span(Bytes(1024)).Take();
  };
  EXPECT_FALSE(Load(claim(65535)));
  ASSERT_TRUE(Load(claim(2000)));
  EXPECT_EQ(sprite.m_images[0][0].codedPixels, Bytes());
}

TEST(ZeroRuns, GoOnAcrossRowsAndStopAt255) {
  Bytes pixels(302);
  pixels[0] = pixels[301] = 5;
  const Bytes code{5, 0, 255, 0, 45, 5};
  EXPECT_EQ(EncodeZeroRuns(pixels), code);
  EXPECT_EQ(DecodeZeroRuns(code, pixels.size()), pixels);
  EXPECT_EQ(DecodeZeroRuns(Bytes{5, 0, 3, 7, 0, 0}, 6), (Bytes{5, 0, 0, 0, 7, 0}));
  EXPECT_EQ(DecodeZeroRuns(Bytes{0, 200, 1, 0}, 3), (Bytes{0, 0, 0})) << "more than there is room for";
}

TEST_F(Sprite, PalettesReplaceTheSpritesOwn) {
  platform::MakeFolder("data\\palette");
  Bytes bytes = WritePalette(file.colors);
  bytes.resize(2048, 0xEE);
  platform::WriteFile("data\\palette\\a.pal", bytes);
  ASSERT_TRUE(Load(WriteSprite(file)));
  CPaletteRes palette;
  ASSERT_TRUE(palette.Load("palette\\a.pal"));
  EXPECT_EQ(palette.m_palette, sprite.m_palette);
  EXPECT_NE(palette.m_serial, sprite.m_paletteSerial);
  platform::WriteFile("data\\palette\\a.pal", ByteSpan(bytes).first(1023));
  EXPECT_FALSE(palette.Load("palette\\a.pal"));
}

TEST(ZeroRuns, BecomeTexels) {
  std::uint32_t palette[256];
  for (std::uint32_t i = 0; i < 256; ++i) palette[i] = 0x8000 | i;
  const Bytes code{1, 2, 3, 4, 5, 6, 0, 4, 7, 0, 0, 8};
  std::vector<std::uint16_t> texels(6 * 3, 9);
  DecodeTexels(code, palette, 5, 3, texels.data(), 6);
  EXPECT_EQ(texels, (std::vector<std::uint16_t>{0x8001, 0x8002, 0x8003, 0x8004, 0x8005, 9,  //
                                                0x8006, 0, 0, 0, 0, 9,                      //
                                                0x8007, 0, 0, 0, 0, 9}));
  for (std::size_t length = 0; length < code.size(); ++length) {
    texels.back() = texels[16] = 9;
    DecodeTexels(ByteSpan(code).first(length), palette, 5, 3, texels.data(), 6);
    EXPECT_EQ(texels[16], 0) << "the end of the code clears the rest";
    EXPECT_EQ(texels.back(), 9);
  }
}
