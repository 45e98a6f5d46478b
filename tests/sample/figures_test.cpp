#include <gtest/gtest.h>

#include "data/client_context.h"
#include "fs/archive_set.h"
#include "res/register_types.h"
#include "res/resource.h"
#include "sample/figures/cast.h"
#include "sample/texts/item_catalog.h"
#include "shown_boxes.h"
#include "temp_folder.h"
#include "test_world.h"

TEST(SampleFigures, AnswerToTheNamesThatTheClientBuilds) {
  const TempFolder folder;
  const ShownBoxes boxes;
  OpenTestWorld();
  RegisterResourceTypes();
  CClientContext& context = CClientContext::GetInstance();
  context.Init();
  CResourceCache& cache = CResourceCache::GetInstance();
  cache.LoadResNameTable("resNameTable.txt");
  const auto expect = [&](const std::string& name) { EXPECT_TRUE(name.empty() || cache.GetRes(name)) << name; };

  for (int job = 0; job <= 4214; ++job) {
    for (int sex = 0; sex < 2 && CClientContext::IsPlayerJob(job); ++sex) {
      expect(context.GetBodySprName(job, sex));
      expect(context.GetBodyActName(job, sex));
      expect(context.GetImfName(job, sex, 0));
      expect(context.GetBodyPaletteName(job, sex, 3));
      expect(context.GetShieldSprName(job, sex, goods::kWoodenShield));
      const int index = CClientContext::GetJobIndex(job);
      for (int view = 1; view <= 30; ++view) {
        expect(context.GetWeaponSprName(index, sex, view, -1));
        EXPECT_TRUE(cache.IsExist(context.GetWeaponActName(index, sex, view, -1))) << job << " " << view;
        const bool hasLight = view <= 7 || (view >= 16 && view <= 18) || view >= 25;
        if (hasLight) expect(context.GetWeaponTrailSprName(index, sex, view, -1, 0));
      }
    }
  }
  for (int job = cast::kPortal; job <= cast::kSignpost; ++job) expect("NPC\\" + context.GetJobName(job) + ".spr");
  for (int job = 1001; job < 1100; ++job) expect("몬스터\\" + context.GetJobName(job) + ".act");
  for (int job = 6001; job <= 6052; ++job) {
    expect((job >= 6017 && job <= 6046 ? "인간족\\몸통\\" : "homun\\") + context.GetJobName(job) + ".spr");
  }
  for (const goods::Item& item : goods::kItems) expect(std::string("아이템\\") + item.resource + ".spr");
  for (int i = 0; i < 700 * 4; ++i) expect(context.GetEFSTImgFileName(i / 4, i % 4));
  EXPECT_TRUE(cache.IsExist(context.GetRobeSprName(1, 0, 1, 0)));
  expect("외부소품\\트랩03_4.rsm");
  expect(context.GetWeaponHitWaveName(11));
  EXPECT_EQ(boxes.Texts(), "");
  context.Shutdown();
  cache.UnloadAll();
}
