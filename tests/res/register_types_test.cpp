#include "res/register_types.h"

#include <gtest/gtest.h>

#include <sstream>

#include "base/code_page.h"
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
