#include "platform/settings_store.h"

#include <gtest/gtest.h>

#include "platform/files.h"
#include "temp_folder.h"

using platform::SettingsStore;

TEST(SettingsStore, KeepsTypedValuesBetweenRuns) {
  const TempFolder folder;
  constexpr auto kUser = SettingsStore::Root::CurrentUser;
  const std::string text = "\"50%\" \\ 가\n";
  const Bytes bytes{0, 255, '"'};
  {
    SettingsStore store("config\\settings");
    store.SetNumber(kUser, "Software\\Maker\\Game", "Volume", 4000000000);
    store.SetText(kUser, "Software\\Maker\\Game", "Name=\"", text);
    store.SetBytes(kUser, "Software\\Maker\\Game", "Layout", bytes);
    store.SetText(kUser, "Software\\Maker\\Game", "Gone", "x");
    store.RemoveValue(kUser, "Software\\Maker\\Game", "Gone");
    EXPECT_TRUE(store.Save());
  }
  const SettingsStore store("config\\settings");
  const char* key = "SOFTWARE\\maker\\game";
  EXPECT_EQ(store.GetNumber(kUser, key, "volume"), 4000000000);
  EXPECT_EQ(store.GetText(kUser, key, "Name=\""), text);
  EXPECT_EQ(store.GetText(kUser, key, "Name=\"", 5), std::nullopt);
  EXPECT_EQ(store.GetBytes(kUser, key, "Layout"), bytes);
  EXPECT_EQ(store.GetText(kUser, key, "Gone"), std::nullopt);
  EXPECT_EQ(store.GetText(kUser, key, "Volume"), std::nullopt) << "a number is no text";
  EXPECT_TRUE(store.HasKey(kUser, "Software\\Maker"));
  EXPECT_FALSE(store.HasKey(kUser, "Software\\Other"));
  EXPECT_FALSE(store.HasKey(SettingsStore::Root::LocalMachine, key));
}

TEST(SettingsStore, ReadsWhatIsLeftOfADamagedFile) {
  const TempFolder folder;
  ASSERT_TRUE(platform::WriteFile("s", "\"lost\"=1\n[user\\a]\n\"\n\"x\n\"t\"=\"ab%4\n\"n\"=12\n\"b\"=bytes\"\n[user"));
  const SettingsStore store("s");
  EXPECT_EQ(store.GetText(SettingsStore::Root::CurrentUser, "a", "t"), "ab%4");
  EXPECT_EQ(store.GetNumber(SettingsStore::Root::CurrentUser, "a", "n"), 12u);
  EXPECT_EQ(store.GetBytes(SettingsStore::Root::CurrentUser, "a", "b"), Bytes());
}

TEST(SettingsStore, LeavesAloneWhatAnotherClientHasStored) {
  const TempFolder folder;
  constexpr auto kUser = SettingsStore::Root::CurrentUser;
  SettingsStore first("config\\settings");
  first.SetNumber(kUser, "game", "shared", 1);
  first.SetNumber(kUser, "game", "gone", 1);
  ASSERT_TRUE(first.Save());
  SettingsStore second("config\\settings");
  first.SetNumber(kUser, "game", "shared", 2);
  first.SetNumber(kUser, "game\\narae", "layout", 3);
  second.SetNumber(kUser, "game\\mira", "layout", 4);
  second.RemoveValue(kUser, "game", "gone");
  ASSERT_TRUE(first.Save() && second.Save());

  const SettingsStore next("config\\settings");
  EXPECT_EQ(next.GetNumber(kUser, "game", "shared"), 2u);
  EXPECT_EQ(next.GetNumber(kUser, "game\\narae", "layout"), 3u);
  EXPECT_EQ(next.GetNumber(kUser, "game\\mira", "layout"), 4u);
  EXPECT_FALSE(next.GetNumber(kUser, "game", "gone"));
}
