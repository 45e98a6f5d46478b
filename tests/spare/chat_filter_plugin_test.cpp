#include "spare/chat_filter_plugin.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "temp_folder.h"

TEST(ChatFilterPlugin, AsksTheLibraryWhereThereIsOne) {
  const TempFolder folder;
  ASSERT_TRUE(CChatFilterPlugin::Create());
  EXPECT_FALSE(CChatFilterPlugin::Create());
  EXPECT_EQ(CChatFilterPlugin::GetInstance()->FilterText("cheap gold"), 0);
  CChatFilterPlugin::Destroy();

  std::filesystem::create_directory("data");
  std::filesystem::copy(std::filesystem::canonical("/proc/self/exe").replace_filename("libfilter_library.so"),
                        "data/NoSpam.dll");
  ASSERT_TRUE(CChatFilterPlugin::Create());
  EXPECT_EQ(CChatFilterPlugin::GetInstance()->FilterText("cheap gold"), 141);
  EXPECT_EQ(CChatFilterPlugin::GetInstance()->FilterText("good morning"), -1);
  CChatFilterPlugin::Destroy();
}
