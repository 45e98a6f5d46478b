#include "spare/old_options.h"

#include <gtest/gtest.h>

#include "app/client_info.h"
#include "app/options.h"
#include "data/client_context.h"
#include "spare/platform/settings_key.h"
#include "temp_folder.h"
#include "ui/manager/skin_mgr.h"

TEST(OldOptions, ComeBackFromTheSettingsStore) {
  const TempFolder folder;
  platform::SettingsStore::GetInstance() = {};
  EXPECT_FALSE(LoadOldOptions());
  std::string& skin = CSkinMgr::GetInstance().m_curSkinName;
  g_options.bgmVolume = 37, skin = "Moss";
  SaveOldOptions();

  platform::SettingsKey key;
  EXPECT_FALSE(key.SetValue("streamVolume", 1));
  ASSERT_TRUE(key.Open(platform::SettingsKey::Root::LocalMachine, GetClientInfo().registryKey));
  EXPECT_EQ(key.GetValueSize("SKINNAME"), 5);
  EXPECT_FALSE(key.ReadBytes("streamVolume", 4));
  key.SetValue("isBgmOn", Bytes(4));  // of the wrong type
  EXPECT_EQ(key.ReadBytes("isBgmOn", 4), Bytes(4));
  EXPECT_FALSE(key.ReadBytes("isBgmOn", 3));

  g_options.bgmVolume = 0, skin = "";
  CClientContext::GetInstance().m_isBgmOn = 1;
  EXPECT_TRUE(LoadOldOptions());
  EXPECT_EQ(g_options.bgmVolume, 37);
  EXPECT_EQ(skin, "Moss");
  EXPECT_EQ(CClientContext::GetInstance().m_isBgmOn, 1);
}
