#include <gtest/gtest.h>

#include <cstring>

#include "app/messages.h"
#include "data/tables/text_table_reader.h"
#include "sample/texts/message_table.h"

namespace {

std::vector<std::string> ReadTable(const SampleFiles& files, const std::string& path) {
  const Bytes& file = files.archived.at(path);
  return CTextTableReader::Split({reinterpret_cast<const char*>(file.data()), file.size()}, 0);
}

// What the text takes its arguments for, in their order: "ds" for "%d of %s".
std::string GetConversions(const std::string& text) {
  std::string kinds;
  for (std::size_t i = text.find('%'); i < text.size(); i = text.find('%', i)) {
    i = text.find_first_not_of("-+ #0123456789.", i + 1);
    if (i >= text.size()) break;
    if (std::strchr("dsfxuc", text[i])) kinds += text[i];
    ++i;
  }
  return kinds;
}

}  // namespace

TEST(MessageTables, SayTheSameInBothLanguages) {
  SampleFiles files;
  AddMessageTables(files);
  const std::vector<std::string> korean = ReadTable(files, "msgStringTable.txt");
  const std::vector<std::string> english = ReadTable(files, "english\\msgStringTable.txt");
  ASSERT_EQ(korean.size(), static_cast<std::size_t>(kMessageCount));
  ASSERT_EQ(english.size(), static_cast<std::size_t>(kMessageCount));
  constexpr int kDate = 1260;  // formatted by the clock
  for (int i = 0; i < kMessageCount; ++i) {
    EXPECT_EQ(korean[i] == "NO MSG", english[i] == "NO MSG") << i;
    if (i == kDate) continue;
    EXPECT_EQ(GetConversions(korean[i]), GetConversions(english[i])) << i << ": " << english[i];
  }
  EXPECT_EQ(korean[17], "종료 하시겠습니까?");
  EXPECT_EQ(korean[450], "의 ");
}
