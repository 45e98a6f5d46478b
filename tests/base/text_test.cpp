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
