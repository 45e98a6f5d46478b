#include "base/tokenizer.h"

#include <gtest/gtest.h>

#include <sstream>

#include "shown_boxes.h"

TEST(Tokenizer, SplitsAtWhiteSpaceUpToAComment) {
  const std::pair<const char*, std::vector<std::string>> rows[] = {
      {"abc def", {"abc", "def"}},
      {"  abc\t\r", {"abc"}},
      {"abc // note", {"abc"}},
      {"abc//note", {"abc"}},
      {"x / y", {"x", "/", "y"}},
      {"   // note", {}},
      {"", {}},
      {"가\x81\x85 나", {"가\x81\x85", "나"}},
  };
  for (const auto& [line, tokens] : rows) {
    CTokenizer tokenizer;
    tokenizer.Tokenize(line);
    ASSERT_EQ(tokenizer.GetCount(), static_cast<int>(tokens.size())) << line;
    for (std::size_t i = 0; i < tokens.size(); ++i) EXPECT_EQ(tokenizer[i], tokens[i]) << line;
  }
}

TEST(Tokenizer, ReportsAMissingTokenWithItsLine) {
  const ShownBoxes shown;
  std::istringstream lines("x\na \x81z B\n");
  CTokenizer tokenizer;
  ASSERT_TRUE(tokenizer.ReadLine(lines));
  ASSERT_TRUE(tokenizer.ReadLine(lines));
  tokenizer.MakeUpper();
  EXPECT_EQ(tokenizer[3], "");
  tokenizer.MakeLower();
  EXPECT_EQ(tokenizer[-1], "");
  const std::string title = "Error in CTokenizer :: operator []|";
  EXPECT_EQ(shown.Texts(), title + "A|\x81z|B|" + title + "a|\x81z|b|");
  EXPECT_FALSE(tokenizer.ReadLine(lines));
  EXPECT_EQ(tokenizer.GetCount(), 0);
}
