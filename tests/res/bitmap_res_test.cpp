#include "res/bitmap_res.h"

#include <gtest/gtest.h>

#include "platform/files.h"
#include "sample/formats/picture_file.h"
#include "shown_boxes.h"
#include "temp_folder.h"

namespace {

// Odd sizes, so that rows need padding.
art::Canvas MakePicture(int width = 5, int height = 3) {
  art::Canvas picture(width, height, art::Paint(0xFF102030));
  picture.Set(0, 0, 0xFFF80000);
  picture.Set(width - 1, 0, 0);
  picture.Set(0, height - 1, 0x8000F800);
  return picture;
}

}  // namespace

TEST(Bitmap, ReadsEachFormat) {
  struct Case {
    const char* name;
    Bytes file;
    int hasAlpha;
    std::uint32_t clear, half;
  };
  const art::Canvas picture = MakePicture();
  const Case cases[] = {
      {"a.BMP", WriteBmp(picture), 0, 0xFFFF00FF, 0xFF00F800},
      {"a.bmp", WriteBmp(picture, 8), 0, 0xFFFF00FF, 0xFF00F800},
      {"a.tga", WriteTga(picture), 1, 0, 0x8000F800},
      {"a.tga", WriteTga(picture, 32, true), 1, 0, 0x8000F800},
      {"a.tga", WriteTga(picture, 24), 1, 0xFF000000, 0xFF00F800},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(c.name);
    CBitmapRes bitmap;
    ASSERT_TRUE(bitmap.Decode(c.name, c.file));
    EXPECT_EQ(bitmap.m_width, 5);
    EXPECT_EQ(bitmap.m_height, 3);
    EXPECT_EQ(bitmap.m_hasAlpha, c.hasAlpha);
    EXPECT_EQ(bitmap.GetPixel(0, 0), 0xFFF80000u);
    EXPECT_EQ(bitmap.GetPixel(4, 0), c.clear);
    EXPECT_EQ(bitmap.GetPixel(0, 2), c.half);
    EXPECT_EQ(bitmap.GetPixel(-1, 0), 0x00FF0000u);
    for (std::size_t length = 0; length < c.file.size(); length += 3) {
      EXPECT_FALSE(CBitmapRes().Decode(c.name, ByteSpan(c.file).first(length))) << length;
    }
  }
}

TEST(Bitmap, MagentaOfJpegsIsNotDrawn) {
  art::Canvas picture(32, 16, art::Paint(0xFF3060C0));
  picture.Fill(art::Block(0, 0, 16, 16), 0xFFFF00FF);
  const Bytes file = WriteJpg(picture, 100);
  CBitmapRes bitmap;
  ASSERT_TRUE(bitmap.Decode("a.jpg", file));
  EXPECT_EQ(bitmap.GetPixel(4, 4), 0x000A0A0Au);
  EXPECT_EQ(bitmap.GetPixel(28, 4) >> 24, 0xFFu);
  EXPECT_NEAR(bitmap.GetPixel(28, 4) & 0xFF, 0xC0, 3);
  for (std::size_t length = 0; length < file.size(); length += 20) {
    EXPECT_FALSE(CBitmapRes().Decode("a.jpg", ByteSpan(file).first(length))) << length;
  }
}

TEST(Bitmap, RunsOfATgaEndWithTheirRow) {
  const Bytes file{0,    0, 10, 0, 0, 0, 0, 0, 0, 0, 0, 0, 2, 0, 2, 0, 24, 0,  // two rows of two pixels
                   0x83, 1, 2,  3,                                             // four pixels, two of them dropped
                   0x01, 4, 5,  6, 7, 8, 9};
  CBitmapRes bitmap;
  ASSERT_TRUE(bitmap.Decode("a.tga", file));
  EXPECT_EQ(bitmap.m_pixels, (std::vector<std::uint32_t>{0xFF060504, 0xFF090807, 0xFF030201, 0xFF030201}));
}

TEST(Bitmap, PixelsOfABmpMayNotLieBehindTheirPlace) {
  Bytes file = WriteBmp(MakePicture());
  file[10] = 56;
  file.resize(file.size() + 2);
  EXPECT_FALSE(CBitmapRes().Decode("a.bmp", file));
  file[10] = 54;
  EXPECT_TRUE(CBitmapRes().Decode("a.bmp", file));
  file[21] = 0x7F;  // a width that no file could hold
  EXPECT_FALSE(CBitmapRes().Decode("a.bmp", file));
}

TEST(Bitmap, TintsAllButMagenta) {
  CBitmapRes bitmap;
  bitmap.m_width = 3, bitmap.m_height = 1;
  bitmap.m_pixels = {0x801E3C5A, 0xFFC8C8C8, 0xFFFF00FF};
  ASSERT_TRUE(bitmap.MakeTinted(1));
  EXPECT_EQ(bitmap.m_tinted, (std::vector<std::uint32_t>{0x80C86464, 0xFFC8C8C8, 0xFFFF00FF}));
  EXPECT_FALSE(bitmap.MakeTinted(2)) << "there is one";
  bitmap.FreeTinted();
  ASSERT_TRUE(bitmap.MakeTinted(0));
  EXPECT_EQ(bitmap.m_tinted[0], 0x80646464u);
}

TEST(Emblem, IsBlankUnlessItIsWhole) {
  TempFolder folder;
  platform::MakeFolder("_tmpEmblem");
  const auto load = [](const Bytes& file) {
    platform::WriteFile("_tmpEmblem\\1.ebm", file);
    auto emblem = std::make_unique<CEmblemRes>();
    EXPECT_TRUE(emblem->Load("..\\_tmpEmblem\\1.ebm"));
    EXPECT_EQ(emblem->m_emblem.m_pixels.size(), 24u * 24);
    return emblem->m_emblem.GetPixel(0, 0);
  };
  constexpr std::uint32_t kWhite = 0xFFFFFFFF;
  const Bytes good = WriteEmblem(MakePicture(24, 24));
  EXPECT_EQ(load(good), 0xFFF80000u);
  EXPECT_EQ(load(WriteEmblem(MakePicture(24, 24), 8)), 0xFFF80000u);
  EXPECT_EQ(load(WriteEmblem(MakePicture(32, 32))), kWhite);
  EXPECT_EQ(load(Bytes(good.begin(), good.end() - 8)), kWhite);
  EXPECT_EQ(load({1, 2, 3}), kWhite);
  const ShownBoxes boxes;
  Bytes deep = WriteBmp(MakePicture(24, 24));
  deep[28] = 32;
  EXPECT_FALSE(CBitmapRes().Decode("_emblem.bmp", deep, true));
  EXPECT_EQ(boxes.Texts(), "") << "no guild can stop those who see its emblem";
  EXPECT_FALSE(CEmblemRes().Load("..\\_tmpEmblem\\2.ebm"));
}
