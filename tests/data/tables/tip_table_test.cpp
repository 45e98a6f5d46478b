#include "data/tables/tip_table.h"

#include <gtest/gtest.h>

#include "platform/files.h"
#include "temp_folder.h"

TEST(TipTable, CutsTipsAndLines) {
  const TempFolder folder;
  platform::WriteFile("tipOfTheday.txt", "a\r\nb#c#dropped\r\n");
  CTipTable& tips = CTipTable::GetTipsOfTheDay();
  EXPECT_EQ(tips.GetAllTips(), (std::vector<CTipTable::Tip>{{"a", "b"}, {"c"}}));
  EXPECT_EQ(tips.GetTip(1), CTipTable::Tip{"c"});
  EXPECT_EQ(tips.GetTip(5), (CTipTable::Tip{"a", "b"}));
  EXPECT_EQ(CTipTable::GetGuildTips().GetTip(0), CTipTable::Tip{});
}
