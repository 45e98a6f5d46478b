#include "base/text.h"

#include <gtest/gtest.h>

#include "base/code_page.h"

TEST(FormatToString, ChecksEachConversionAgainstItsArgument) {
  EXPECT_EQ(FormatToString("%s has %d (%5.1f%%) %03X|%-4s|%4s|", "Kim", 7, 12.25, 0xABu, "ab", "cd"),
            "Kim has 7 ( 12.2%) 0AB|ab  |  cd|");
  EXPECT_EQ(FormatToString("%u %x", -1, -1), "4294967295 ffffffff");
  EXPECT_EQ(FormatToString("%ld %I64d %hu", 1L, 5000000000LL, 3), "1 5000000000 3");
  // A text from a data file can't reach memory, whatever it says.
  EXPECT_EQ(FormatToString("%s %d %n %s", 5, "x"), "%s %d %n %s");
  EXPECT_EQ(FormatToString("%d %d %", 1), "1 %d %");
  EXPECT_EQ(FormatToString("%0000000000000000d", 5), "5");
  EXPECT_EQ(FormatToString("%4294967297d", 1), "%4294967297d");
  EXPECT_EQ(FormatToString("%999999999d", 1), "%999999999d");
  EXPECT_EQ(FormatToString("%*d %.99999s", 1, "a"), "%*d %.99999s");
}

TEST(CommaNumber, FormatsAndParses) {
  EXPECT_EQ(FormatCommaNumber(1234567), "1,234,567");
  EXPECT_EQ(FormatCommaNumber(-123456), "-123,456");
  EXPECT_EQ(FormatCommaNumber(-123), "-123");
  EXPECT_EQ(ParseCommaNumber("1,234,567"), 1234567);
  EXPECT_EQ(ParseCommaNumber("-1,234"), 1234);
  EXPECT_EQ(ParseCommaNumber("-12"), -12);
  EXPECT_EQ(ParseCommaNumber("12,345,678,901"), 123456789);
  EXPECT_EQ(ParseHexNumber("0xFFzA"), 0xFF0Au);
}

TEST(CodePage, StepsByWholeCharacters) {
  const std::string text = "a가나b";
  ASSERT_EQ(text.size(), 6u) << "literals must be code page 949";
  EXPECT_EQ(CharLength("가"), 2);
  EXPECT_EQ(CharLength("\xB0"), 1) << "half a character at the end";
  EXPECT_EQ(PrevChar(text, 5), 3);
  EXPECT_EQ(PrevChar(text, 3), 1);
  EXPECT_EQ(PrevChar(text, 1), 0);
  EXPECT_EQ(CutText(text, 4), "a가");
  EXPECT_EQ(ToUtf8(text),
            "a\xEA\xB0\x80\xEB\x82\x98"
            "b");
  EXPECT_EQ(FromUtf8(ToUtf8(text)), text);
  EXPECT_EQ(ToUtf8("a\xFF"
                   "b"),
            "a\xEF\xBF\xBD"
            "b");
  EXPECT_EQ(FromUtf8("\xE2\x98\x83!", 1252), "?!");
}

// Some converters consume the character that they refuse, and others leave it.
TEST(CodePage, ConvertsWhateverBytesAndCharactersComeBothWays) {
  EXPECT_EQ(ToUtf8("\xA2\xE8", 949), "\xEF\xBF\xBD");
  for (int codePage : {0, 874, 932, 936, 949, 950, 1250, 1251, 1252, 1253, 1254, 1255, 1256, 1257, 1258}) {
    for (int pair = 0; pair < 0x10000; ++pair) {
      const std::string text = {'<', static_cast<char>(pair >> 8), static_cast<char>(pair), '|', '>'};
      const std::string utf8 = ToUtf8(text, codePage);
      // A lead byte may take the bar with it, but nothing takes more.
      ASSERT_TRUE(utf8.starts_with('<') && utf8.ends_with('>')) << codePage << ' ' << std::hex << pair;
      if (utf8.find("\xEF\xBF\xBD") != utf8.npos) continue;
      ASSERT_EQ(ToUtf8(FromUtf8(utf8, codePage), codePage), utf8) << codePage << ' ' << std::hex << pair;
    }
    for (int letter = 0; letter < 0x10000; ++letter) {
      const std::string utf8 = {static_cast<char>(0xE0 | letter >> 12), static_cast<char>(0x80 | (letter >> 6 & 0x3F)),
                                static_cast<char>(0x80 | (letter & 0x3F)), '>'};
      ASSERT_TRUE(FromUtf8(utf8, codePage).ends_with('>')) << codePage << ' ' << std::hex << letter;
    }
  }
}
