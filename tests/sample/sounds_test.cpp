#include "sample/sounds.h"

#include <gtest/gtest.h>

#include "data/text_table_reader.h"

TEST(SampleSounds, EveryNameLeadsToAFile) {
  SampleFiles files;
  AddSounds(files);
  const Bytes& table = files.archived.at("resNameTable.txt");
  const auto names = CTextTableReader::Split({reinterpret_cast<const char*>(table.data()), table.size()}, 0);
  ASSERT_GT(names.size(), 700u);
  ASSERT_EQ(names.size() % 2, 0u);
  for (std::size_t i = 0; i < names.size(); i += 2) {
    EXPECT_TRUE(files.archived.contains("wav\\" + names[i + 1])) << names[i];
  }
}
