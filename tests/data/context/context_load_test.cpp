#include <gtest/gtest.h>

#include <filesystem>

#include "data/client_context.h"
#include "data/items/item_table.h"
#include "platform/files.h"
#include "platform/settings_store.h"
#include "sample/scripts.h"
#include "sample/texts/item_catalog.h"
#include "sample/texts/items.h"
#include "sample/texts/map_tables.h"
#include "sample/texts/message_table.h"
#include "sample/texts/talk.h"
#include "sample/texts/tips.h"
#include "shown_boxes.h"
#include "temp_folder.h"

namespace {

struct ContextLoad : testing::Test {
  TempFolder folder;
  ShownBoxes boxes;
  CClientContext& context = CClientContext::GetInstance();
};

TEST_F(ContextLoad, TheSampleTablesLoadWithoutAComplaint) {
  SampleFiles files;
  for (const auto add : {AddScripts, AddItems, AddTips, AddMapTables, AddTalk, AddMessageTables}) add(files);
  const auto write = [](const std::string& path, const Bytes& data) {
    platform::MakeFolder(path.substr(0, path.rfind('\\') + 1));
    platform::WriteFile(path, data);
  };
  for (const auto& [path, data] : files.loose) write(path, data);
  for (const auto& [path, data] : files.archived) write("data\\" + path, data);
  context.ResetOnLaunch();
  context.Init();
  EXPECT_EQ(boxes.Texts(), "");
  EXPECT_EQ(GetItemTableEntry(goods::kApple).m_identifiedName, "사과");
  EXPECT_EQ(context.GetJobName(1002), "mossback");
  EXPECT_EQ(context.GetNpcLocationRadius(1007), 0.6f);
  EXPECT_EQ(context.GetNpcLocationRadius(722), 3);
  EXPECT_EQ(context.GetNpcLocationRadius(25017), 1) << "the script has no factor for it";
  EXPECT_EQ(context.GetShieldSprName(4002, 0, goods::kWoodenShield), "방패\\검사\\검사_여_가드.spr");  // an item id
  EXPECT_FALSE(context.IsSecondAttackMotion(12, 0, goods::kFruitKnife));
  EXPECT_TRUE(
      context.IsSecondAttackMotion(12, 0, goods::kFruitKnife << 16 | goods::kFruitKnife));  // a knife in each hand
  EXPECT_EQ(context.GetMapDisplayName("pondvillage.rsw"), "연못 마을");
  EXPECT_EQ(context.m_nextBaseExp, 999999);
  context.Shutdown();
  EXPECT_EQ(context.m_luaHost, nullptr);
}

TEST_F(ContextLoad, RemembersWhereTheClientIsInstalled) {
  context.ResetOnLaunch();
  const std::optional<std::string> path = platform::SettingsStore::GetInstance().GetText(
      platform::SettingsStore::Root::CurrentUser, "Software\\Nemoris\\QuorvaneOnline", "QrvPath");
  const std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe");
  EXPECT_EQ(path, platform::GamePath(program.parent_path().native()) + '\\');
}

TEST_F(ContextLoad, ReadsADamagedBanLogAsFarAsItGoes) {
  ByteWriter log;
  log.I32(1000000).I32(5).ZeroText("Mina").I32(6).ZeroText("Pond1");
  for (int word = 1; word <= 5; ++word) log.I32(word);
  log.U32(0xFFFFFFFF).ZeroText("cut");
  platform::WriteFile("ProhibitionLog.gd", log.Data());
  context.ResetOnLaunch();
  ASSERT_EQ(context.m_prohibitionLog.size(), 1u);
  EXPECT_EQ(context.m_prohibitionLog[0].serverName, "Pond1");
  EXPECT_EQ(context.m_prohibitionLog[0].words[1], 2);
}

}  // namespace
