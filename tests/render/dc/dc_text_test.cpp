#include "render/dc/dc_text.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "app/client_info.h"
#include "render/dc/font_mgr.h"

namespace {

constexpr std::uint32_t kRed = 0xFFFF0000;

// The canvas with every pixel that a text has left on it.
class TextTest : public testing::Test {
 protected:
  TextTest() { bitmap.Fill(nullptr, ColorRef(0xFFFFFFFF)); }
  ~TextTest() override { g_languageType = g_serviceType = g_charsetTagMode = 0; }

  // The columns from `x` on, as a text of its own would give them.
  std::vector<std::uint32_t> Part(int x, int width) const {
    std::vector<std::uint32_t> out;
    for (int row = 0; row < bitmap.m_height; ++row) {
      const std::uint32_t* from = bitmap.GetBits() + row * bitmap.m_width + x;
      out.insert(out.end(), from, from + width);
    }
    return out;
  }

  CDCBitmap bitmap{400, 24};
};

}  // namespace

TEST_F(TextTest, FontKindZeroFollowsTheService) {
  struct Case {
    int languageType, serviceType, kind, size, charset;
  };
  constexpr Case kCases[] = {
      {0, 0, 0, 12, 129}, {1, 6, 8, 14, 0},     {1, 14, 9, 15, 204}, {1, 1, 1, 15, 0},      {2, 2, 2, 12, 128},
      {3, 3, 3, 12, 134}, {4, 4, 4, 12, 136},   {5, 5, 5, 15, 222},  {6, 12, 7, 13, 0},     {6, 18, 7, 13, 0},
      {6, 17, 7, 15, 0},  {7, 15, 10, 15, 163}, {8, 0, 0, 12, 129},  {11, 19, 11, 15, 178},
  };
  for (const Case& c : kCases) {
    g_languageType = c.languageType;
    g_serviceType = c.serviceType;
    CDCText text(&bitmap);
    text.SetFont(0, 12);
    EXPECT_EQ(text.m_fontKind, c.kind) << c.languageType << " " << c.serviceType;
    EXPECT_EQ(text.m_fontSize, c.size);
    EXPECT_EQ(text.m_charset, c.charset);
    EXPECT_EQ(text.GetTextExtent("A").height, c.size);
    text.SetFont(2, 20);
    EXPECT_EQ(text.m_fontKind, 2);
    EXPECT_EQ(text.m_fontSize, 20);
  }
}

TEST_F(TextTest, DrawsInItsColorAtItsPlace) {
  CDCText text(&bitmap);
  text.SetFont(0, 12);
  text.SetColor(ColorRef(0x000000FF));
  text.TextOut(10, 4, "가I");
  const auto pixels = Part(0, 400);
  EXPECT_EQ(std::count(pixels.begin(), pixels.end(), kRed), 400 * 24 - std::count(pixels.begin(), pixels.end(), ~0u));
  EXPECT_GT(std::count(pixels.begin(), pixels.end(), kRed), 20);
  const auto before = Part(0, 10);
  EXPECT_EQ(std::count(before.begin(), before.end(), kRed), 0);
  EXPECT_EQ(text.GetFittingLength("가나다", text.GetTextExtent("가나").width + 3), 4);
}

TEST_F(TextTest, TagsChangeTheScript) {
  // A Korean name, then Russian and Latin words.
  const std::string tagged = "이름|ccBCDE|00xyz";
  CDCText text(&bitmap);
  text.SetFont(0, 12);
  const int asText = text.GetTextExtent(tagged).width;
  EXPECT_EQ(text.GetTaggedTextExtent(tagged).width, asText) << "the service has no tags";

  g_charsetTagMode = 1;
  const int korean = text.GetTextExtent("이름", 129).width, russian = text.GetTextExtent("BCDE", 204).width;
  const int latin = text.GetTextExtent("xyz", 0).width;
  EXPECT_EQ(text.GetTaggedTextExtent(tagged).width, korean + russian + latin);
  const std::vector<platform::Letter> letters = text.GetLetters(tagged);
  ASSERT_EQ(letters.size(), 9u);
  EXPECT_EQ(std::pair(letters[2].byte, letters[2].left), std::pair(7, korean)) << "behind the tag";
  EXPECT_EQ(std::pair(letters[6].byte, letters[6].left), std::pair(14, korean + russian));
  EXPECT_EQ(text.GetFittingLength(tagged, korean + russian), 11);
  EXPECT_EQ(text.GetFittingLength(tagged, korean - 1), 2);

  text.TextOutTagged(5, 2, tagged);
  const auto drawn = Part(0, 400);
  bitmap.Fill(nullptr, ColorRef(0xFFFFFFFF));
  text.TextOutRun(5, 2, "이름", 129);
  text.TextOutRun(5 + korean, 2, "BCDE", 204);
  text.TextOutRun(5 + korean + russian, 2, "xyz", 0);
  EXPECT_EQ(drawn, Part(0, 400));

  // A plain TextOut knows one tag.
  EXPECT_EQ(text.GetTaggedTextExtent("|1").width, text.GetTextExtent("|1").width);
  EXPECT_EQ(text.GetTaggedTextExtent("ab|81").width, text.GetTextExtent("ab").width);
}

TEST_F(TextTest, EachFontIsMadeOnce) {
  CFontMgr& fonts = CFontMgr::GetInstance();
  const auto* font = &fonts.GetFont(0, 12, 129, false);
  EXPECT_NE(&fonts.GetFont(0, 12, 129, true), font);
  EXPECT_NE(&fonts.GetFont(0, 12, 0, false), font);
  EXPECT_NE(&fonts.GetFont(0, 11, 129, false), font);
  EXPECT_EQ(&fonts.GetFont(0, 12, 129, false), font);
  std::set<const platform::Font*> ofAllCharsets;
  for (int charset = 0; charset < 256; ++charset) ofAllCharsets.insert(&fonts.GetFont(0, 12, charset, false));
  EXPECT_EQ(ofAllCharsets.size(), 14u) << "unknown ones share a font";
}

TEST_F(TextTest, MeasuringNeedsNoContextAndLeavesItAlone) {
  bitmap.m_dirty = false;
  for (CDC* dc : {static_cast<CDC*>(nullptr), static_cast<CDC*>(&bitmap)}) {
    CDCText text(dc);
    text.SetFont(0, 12);
    EXPECT_GT(text.GetTextExtent("text").width, 10);
    EXPECT_FALSE(bitmap.m_dirty);
    text.TextOut(0, 0, "text");
  }
  EXPECT_TRUE(bitmap.m_dirty);
}
