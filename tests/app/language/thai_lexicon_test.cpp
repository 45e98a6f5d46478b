#include "app/language/thai_lexicon.h"

#include <gtest/gtest.h>

#include <random>
#include <set>

#include "base/code_page.h"
#include "platform/files.h"
#include "sample/texts/thai_words.h"
#include "temp_folder.h"

namespace {

std::string Thai(std::u8string_view text) {
  return FromUtf8({reinterpret_cast<const char*>(text.data()), text.size()}, 874);
}

// The text with a bar at each seam.
std::string Break(std::u8string_view text, int flags = 0) {
  const std::string bytes = Thai(text);
  std::uint8_t lengths[64];
  const int count = CThaiLexicon::GetInstance().BreakWords(bytes, lengths, flags);
  EXPECT_EQ(lengths[count], 0);
  std::string broken;
  std::size_t start = 0;
  for (int i = 0; i < count; start += lengths[i++]) broken += (i ? "|" : "") + bytes.substr(start, lengths[i]);
  EXPECT_EQ(start, bytes.size());
  return broken;
}

class ThaiWords : public testing::Test {
 protected:
  void SetUp() override {
    SampleFiles files;
    AddThaiWords(files);
    file_ = files.loose.at("ftwrk.lex");
    ASSERT_TRUE(platform::WriteFile("ftwrk.lex", ByteSpan(file_)));
  }
  const TempFolder folder_;
  Bytes file_;
};

}  // namespace

TEST(ThaiLexicon, KnowsExactlyItsWords) {
  std::mt19937 random(9);
  std::set<std::string> words;
  CThaiLexicon lexicon;
  while (words.size() < 3000) {
    // Few letters, so that words share beginnings; some are longer than any chain.
    std::string word(1 + random() % (words.size() % 50 == 0 ? 100 : 7), ' ');
    for (char& letter : word) letter = static_cast<char>(0xA1 + random() % 5 * 9);
    EXPECT_EQ(lexicon.AddWord(word), words.insert(word).second);
  }
  EXPECT_FALSE(lexicon.AddWord(""));
  ASSERT_TRUE(lexicon.Pack());
  for (const std::string& word : words) {
    ASSERT_TRUE(lexicon.Contains(word));
    int longest = 0;
    for (std::size_t i = 1; i <= word.size(); ++i) {
      const bool isWord = words.contains(word.substr(0, i));
      ASSERT_EQ(lexicon.Contains(word.substr(0, i)), isWord);
      if (isWord) longest = static_cast<int>(i);
    }
    EXPECT_EQ(lexicon.LongestPrefix(word + "!"), longest);
  }
  EXPECT_EQ(lexicon.LongestPrefix(""), 1000);
}

TEST_F(ThaiWords, BreaksTextsWhereWordsEnd) {
  EXPECT_EQ(Break(u8"เพื่อนไปตลาดซื้อดาบ"), Thai(u8"เพื่อน|ไป|ตลาด|ซื้อ|ดาบ"));
  EXPECT_EQ(Break(u8"ตากลม"), Thai(u8"ตา|กลม")) << "not the longest first word, but the best pair";
  EXPECT_EQ(Break(u8"ราคา 500 เงิน"), Thai(u8"ราคา |500 |เงิน"));
  EXPECT_EQ(Break(u8"ไป\r\nมา"), Thai(u8"ไป|\r\n|มา"));
  EXPECT_EQ(Break(u8"(ดี)"), Thai(u8"(ดี)"));
  EXPECT_EQ(Break(u8"(ดี)", CThaiLexicon::kWordsOnly), Thai(u8"(|ดี|)"));
  std::uint8_t three[3];
  EXPECT_EQ(CThaiLexicon::GetInstance().BreakWords(Thai(u8"ไปมากิน"), three, 0), 2);
}

// Any bytes, any damage: each text is cut into pieces that make it up again.
TEST_F(ThaiWords, StaysEmptyOrUsableWhateverTheFileHolds) {
  std::mt19937 random(4);
  CThaiLexicon& lexicon = CThaiLexicon::GetInstance();
  for (int i = 0; i < 100; ++i) {
    Bytes file = file_;
    for (int k = random() % 5; k > 0; --k)
      file[280 + random() % (file.size() - 280)] = static_cast<std::uint8_t>(random());
    ASSERT_TRUE(platform::WriteFile("ftwrk.lex", ByteSpan(file)));
    EXPECT_TRUE(lexicon.Load());
    std::string text(random() % 600, ' ');
    for (char& byte : text) byte = static_cast<char>(i % 2 ? random() : 0xA1 + random() % 78);
    std::uint8_t lengths[1000];
    const int count = lexicon.BreakWords(text, lengths, i % 3);
    std::size_t sum = 0;
    for (int k = 0; k < count; ++k) sum += lengths[k];
    EXPECT_EQ(sum, text.size());
  }
  for (const int size : {0, 279, static_cast<int>(file_.size()) - 1}) {
    ASSERT_TRUE(platform::WriteFile("ftwrk.lex", ByteSpan(file_).first(size)));
    EXPECT_TRUE(lexicon.Load());
    EXPECT_FALSE(lexicon.HasWords());
  }
  ++file_[268];
  ASSERT_TRUE(platform::WriteFile("ftwrk.lex", ByteSpan(file_)));
  EXPECT_TRUE(lexicon.Load());
  EXPECT_FALSE(lexicon.HasWords()) << "the check value is wrong";
}
