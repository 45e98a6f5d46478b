#include "res/register_types.h"

#include <gtest/gtest.h>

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
  cache.UnloadAll();
  CArchiveSet::GetInstance().Clear();
}
