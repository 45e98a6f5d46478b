#include "res/register_types.h"

#include <gtest/gtest.h>

#include <sstream>

#include "base/code_page.h"
#include "base/errors.h"
#include "base/log.h"
#include "fs/archive_set.h"
#include "platform/files.h"
#include "res/resource.h"
#include "sample/files.h"
#include "sample/formats/archive_writer.h"
#include "temp_folder.h"

TEST(ResourceTypes, LoadWhatTheSampleWorldHolds) {
  const TempFolder folder;
  const SampleFiles files = MakeSampleWorld();
  ASSERT_TRUE(platform::WriteFile("data.nmp", MakeArchive(files.archived)));
  ASSERT_TRUE(CArchiveSet::GetInstance().AddArchive("data.nmp"));
  RegisterResourceTypes();
  CResourceCache& cache = CResourceCache::GetInstance();
  int count = 0;
  for (const auto& [name, data] : files.archived) {
    if (!cache.IsExist(name)) continue;  // a text or a script
    EXPECT_TRUE(cache.GetRes(name)) << name;
    ++count;
  }
  EXPECT_GT(count, 0);
  // With a file and an alias of one name, what shows would depend on what was loaded before.
  const Bytes& table = files.archived.at("resNameTable.txt");
  std::istringstream aliases(std::string(table.begin(), table.end()));
  for (std::string line; std::getline(aliases, line);) {
    const std::string name = line.substr(0, line.find('#'));
    EXPECT_FALSE(cache.IsExist(name)) << ToUtf8(name);
  }
  cache.UnloadAll();
  CArchiveSet::GetInstance().Clear();
}

TEST(ResourceTypes, MissingFilesAreNamedUnderEveryService) {
  constexpr int kEnglish = 1252;
  const TempFolder folder;
  RegisterResourceTypes();
  std::string log;
  SetLogHook([&](std::string_view line) { log += std::string(line) + '|'; });
  SetBoxHook(nullptr);
  g_codePage = kEnglish;
  EXPECT_FALSE(CResourceCache::GetInstance().GetRes("몬스터.spr"));
  SetLogHook(nullptr);
  const std::string name = ToUtf8("몬스터.spr", platform::kNameCodePage);
  EXPECT_EQ(log, "Error: Spr :: Cannot find File : sprite\\" + name + "|Can't load " + name + '|');
}
