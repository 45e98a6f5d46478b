#include "ui/text/text_markup.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "app/client_info.h"
#include "ui/window.h"

namespace {

using Lines = std::vector<std::string>;

// Sets a code page for one test.
class MarkupTest : public testing::Test {
 protected:
  ~MarkupTest() override {
    g_codePage = 949;
    g_charsetTagMode = 0;
  }
};

Lines Wrap(std::string_view text, int maxBytes) {
  Lines lines;
  WrapText(text, lines, maxBytes);
  return lines;
}

}  // namespace

TEST_F(MarkupTest, FindsColorCodes) {
  struct Case {
    const char *text, *plain;
    Lines pieces;
  };
  const Case kCases[] = {
      {"^ff0000red^000000 black", "red black", {"red", " black"}},
      {"^^word ^12345", "^^word ^12345", {"^^word ^12345"}},
      {"a^00FF7f", "a", {"a"}},
      {"", "", {}},
  };
  for (const Case& c : kCases) {
    EXPECT_EQ(StripColorCodes(c.text), c.plain);
    EXPECT_EQ(SplitAtColorCodes(c.text), c.pieces) << c.text;
  }
  std::string_view rest = "^102030x";
  EXPECT_EQ(ParseColorCode(rest), Rgb(0x10, 0x20, 0x30));
  EXPECT_EQ(rest, "x");

  g_codePage = 950;
  const std::string letter = "\xA5^";  // its second byte looks like a caret
  EXPECT_EQ(FindColorCode(letter + "123456" + "^123456"), letter.size() + 6);
}

TEST_F(MarkupTest, ReadsItemLinks) {
  struct Case {
    const char* text;
    int length, id;
  };
  constexpr Case kCases[] = {{"^nItemID^582", 12, 582},    {"^nItemID^", 0, 0},
                             {"^nItemID^12ab cd", 13, 12}, {"^nItemID^ab", 11, 0},
                             {"nItemID^582", 0, 0},        {"^nItemID^99999999999999999999", 29, 0}};
  for (const Case& c : kCases) {
    int length = 0, id = 0;
    EXPECT_EQ(ParseItemLink(c.text, length, id), c.length > 0) << c.text;
    EXPECT_EQ(length, c.length) << c.text;
    EXPECT_EQ(id, c.id) << c.text;
  }
}

TEST_F(MarkupTest, WrapsBehindBlanks) {
  EXPECT_EQ(Wrap("word word", 6), (Lines{"word ", "word"}));
  EXPECT_EQ(Wrap("\r\none\r\ntwo \nthree\r\n", 6), (Lines{"one", "two ", "three"}));
  EXPECT_EQ(Wrap("  longword   end", 5), (Lines{"  ", "longw", "ord   ", "end"}));
  EXPECT_EQ(Wrap("가나다라", 3), (Lines{"가나", "다라"}));
  EXPECT_EQ(Wrap("가나", 0), (Lines{"가", "나"}));
  g_codePage = 874;
  EXPECT_EQ(Wrap("\xB9\xE9\xD3\xB7\xD5\xE8", 4), (Lines{"\xB9\xE9\xD3\xB7\xD5\xE8"})) << "marks stay on their letter";
  g_codePage = 1252;
  g_charsetTagMode = 1;
  EXPECT_EQ(Wrap("|ccone two", 7), (Lines{"|ccone ", "|cctwo"}));
  EXPECT_EQ(CutTextBytes("|80\x83^\x83^", 6), "|80\x83^") << "the tag tells the code page";
}

TEST_F(MarkupTest, SplitsByLengthWithoutItsMarkup) {
  struct Case {
    const char* text;
    int maxBytes;
    bool breaksAtReturn;
    Lines pieces;
  };
  const Case kCases[] = {
      {"one two", 5, false, {"one ", "two"}},
      {"^ff0000one^000000 two", 5, false, {"^ff0000one^000000 ", "two"}},
      {"a\r\n\nb\rc", 9, true, {"a", "b", "c"}},
      {"ab\ncd", 9, false, {"ab", "\ncd"}},
      {"see ^nItemID^582 now", 9, false, {"see ", "Unknown Item", " now"}},
      {"가나다", 1, false, {"가", "나", "다"}},
  };
  for (const Case& c : kCases) {
    Lines pieces;
    SplitTextByLength(c.text, pieces, c.maxBytes, c.breaksAtReturn);
    EXPECT_EQ(pieces, c.pieces) << c.text;
  }
}

TEST_F(MarkupTest, SplitsByWidth) {
  Lines lines;
  std::vector<bool> isBroken;
  const std::string text = "첫줄\r\n두번째 줄은 길다";
  SplitTextByWidth(text, lines, isBroken, 40);
  std::string together;
  for (const std::string& line : lines) together += line;
  EXPECT_EQ(together, text);
  EXPECT_EQ(lines[0], "첫줄\r\n");
  EXPECT_GT(lines.size(), 3u);
  EXPECT_EQ(isBroken[0], true);
  EXPECT_EQ(std::count(isBroken.begin(), isBroken.end(), true), 1);
}
