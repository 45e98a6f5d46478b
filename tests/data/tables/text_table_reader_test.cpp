#include "data/tables/text_table_reader.h"

#include <gtest/gtest.h>

TEST(TextTableReader, SplitsByMode) {
  using Tokens = std::vector<std::string>;
  const std::string end(CTextTableReader::kGroupEnd);
  struct Case {
    const char* text;
    int mode;
    Tokens tokens;
  };
  const Case cases[] = {
      {"1#a#b\r\n", 0, {"1", "a"}}, {"1#a#b\r\n", 1, {"1", "a", "b"}}, {"1#a#b\r\n", 2, {"1", end, "a", end, "b"}},
      {"1#b\n2#", 1, {"1", "2"}},  // a bare line feed ends nothing
      {"//1#2#3\r\n4#", 1, {"4"}},  {"1#//2#\r\n3#", 0, {"1", "3"}},   {"#\r\n", 0, {""}},
      {"#\r\n\r\n", 2, {"", end}},
  };
  for (const Case& test : cases) {
    EXPECT_EQ(CTextTableReader::Split(test.text, test.mode), test.tokens) << test.text << " in mode " << test.mode;
  }
}
