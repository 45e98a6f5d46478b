#include <gtest/gtest.h>

#include "app/client_info.h"
#include "data/client_context.h"

namespace {

struct JobNames : testing::Test {
  void Load(int service) {
    g_serviceType = service;
    context.LoadJobSpriteNames();
    context.LoadJobDisplayNames();
  }
  std::string GetPalette(int job) { return context.GetJobBodyPalName(CClientContext::GetJobIndex(job)); }
  CClientContext& context = CClientContext::GetInstance();
};

TEST_F(JobNames, EveryNumberHasOne) {
  Load(kServiceKorea);
  struct Case {
    int job;
    const char *body, *layers, *weapons, *name;
  };
  const Case cases[] = {{0, "초보자", "초보자", "초보자\\초보자", "Novice"},
                        {13, "쿠루쿠루_기사", "쿠루쿠루_기사", "쿠루쿠루_기사\\쿠루쿠루_기사", "Knight"},
                        {22, "결혼", "결혼", "결혼\\결혼", "Jellik"},
                        {4001, "초보자", "초보자", "초보자\\초보자", "Novice High"},
                        {4073, "가드", "가드", "크루세이더\\크루세이더", "Royal Guard"},
                        {4214, "frog_kasen", "닌자", "kasen\\kasen", "Jellik"},
                        {6052, "초보자", "초보자", "초보자\\초보자", "MER_ROSALIN"},
                        {-1, "초보자", "초보자", "초보자\\초보자", "Jellik"},
                        {70000, "초보자", "초보자", "초보자\\초보자", "Jellik"}};
  for (const Case& test : cases) {
    const int index = CClientContext::GetJobIndex(test.job);
    EXPECT_EQ(context.GetBodyJobName(index), test.body) << test.job;
    EXPECT_EQ(context.GetImfJobName(index), test.layers) << test.job;
    EXPECT_EQ(context.GetJobWeaponFolder(index), test.weapons) << test.job;
    EXPECT_EQ(context.GetJobName(test.job), test.name) << test.job;
  }
}

TEST_F(JobNames, DifferByService) {
  Load(kServiceKorea);
  EXPECT_EQ(GetPalette(14), "크루");
  EXPECT_EQ(GetPalette(4018), "스토커");
  EXPECT_EQ(context.GetJobName(2), "Magician");
  Load(kServiceAmerica);
  EXPECT_EQ(GetPalette(14), "기사");
  EXPECT_EQ(GetPalette(4018), "기사");
  EXPECT_EQ(context.GetJobName(2), "Mage");
  EXPECT_EQ(context.GetJobName(4048), "Taekwon Master");
  Load(kServiceJapan);
  EXPECT_EQ(context.GetJobName(4018), "Chaser");
  EXPECT_EQ(context.GetJobName(2), "Magician");
}

TEST_F(JobNames, RidersShieldsAndAttacksFollowTheJob) {
  EXPECT_EQ(CClientContext::GetRidingJob(4013), 4146);
  EXPECT_EQ(CClientContext::GetRidingJob(13), 13);

  EXPECT_TRUE(CClientContext::IsShieldUsable(4002, 3));
  EXPECT_TRUE(CClientContext::IsShieldUsable(4003, 1));
  EXPECT_FALSE(CClientContext::IsShieldUsable(4003, 3));
  EXPECT_FALSE(CClientContext::IsShieldUsable(15, 1));

  struct Attack {
    int job, sex, weapon;
    bool isSecond;
  };
  const Attack attacks[] = {{0, 1, 23, true},  {0, 0, 23, false}, {0, 0, 1, true},   {9, 0, 10, true},
                            {9, 1, 10, false}, {9, 1, 1, true},   {3, 0, 11, false}, {3, 0, 0, true},
                            {12, 0, 25, true}, {4, 0, 8, false},  {25, 1, 22, true}};
  for (const Attack& test : attacks)
    EXPECT_EQ(CClientContext::IsSecondAttackMotion(test.job, test.sex, test.weapon), test.isSecond)
        << test.job << ' ' << test.sex << ' ' << test.weapon;

  EXPECT_FLOAT_EQ(CClientContext::GetAttackMotionFactor(0, 1, 0, 1), 5.85f);
  EXPECT_FLOAT_EQ(CClientContext::GetAttackMotionFactor(0, 0, 0, 1), 6);
  EXPECT_FLOAT_EQ(CClientContext::GetAttackMotionFactor(12, 0, 25, 1), 3);
}

}  // namespace
