#include "data/tables/word_filter.h"

#include <gtest/gtest.h>

#include "platform/files.h"
#include "temp_folder.h"

TEST(WordFilter, FindsWordsAtEveryCharacter) {
  const TempFolder folder;
  platform::MakeFolder("data");
  platform::WriteFile("data\\manner.txt", "//comment\r\n \tBad \r\n바보\r\n   \r\nugly#\r\n");
  CWordFilter filter;
  ASSERT_TRUE(filter.LoadWordList("manner.txt"));
  struct Case {
    const char* text;
    bool isAllowed;
  };
  const Case cases[] = {
      {"hello there", true},
      {"not BAD", false},
      {"badly", false},
      {"b ad", true},
      {"", true},
      {"hi 바보야", false},
      {"UGLY", false},
      {"\xB0\xB9\xD9\xBA\xB8", true},  // only between two letters
  };
  for (const Case& test : cases) EXPECT_EQ(filter.IsAllowedText(test.text), test.isAllowed) << test.text;
}
