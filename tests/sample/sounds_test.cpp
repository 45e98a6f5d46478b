#include "sample/sounds/sounds.h"

#include <gtest/gtest.h>

#include "data/tables/text_table_reader.h"
#include "platform/files.h"
#include "res/wave.h"
#include "temp_folder.h"

TEST(SampleSounds, AnswerToEveryName) {
  const TempFolder folder;
  SampleFiles files;
  AddSounds(files);
  platform::MakeFolder("data\\wav\\sample");
  for (const auto& [path, data] : files.archived) ASSERT_TRUE(platform::WriteFile("data\\" + path, data)) << path;
  CResourceCache& cache = CResourceCache::GetInstance();
  cache.RegisterType("wav", "wav\\", std::make_unique<CWave>());
  cache.LoadResNameTable("resNameTable.txt");
  for (const char* name : {"버튼소리.wav", "_hit_mace.wav", "effect\\EF_Angelus.wav", "effect\\T_피링.wav",
                           "effect\\S스트라이킹.wav", "levelup.wav", "se_btg_ready.wav"}) {
    const auto* wave = cache.Get<CWave>(name);
    ASSERT_TRUE(wave) << name;
    EXPECT_GT(wave->m_sound.values.size(), 1000u) << name;
  }

  std::vector<std::string> names;
  ASSERT_TRUE(CTextTableReader::LoadFile(names, "resNameTable.txt"));
  for (std::size_t i = 1; i < names.size(); i += 2) EXPECT_TRUE(cache.IsExist(names[i])) << names[i];
}
