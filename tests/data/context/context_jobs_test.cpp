#include <gtest/gtest.h>

#include "data/client_context.h"
#include "data/id_list.h"

TEST(IdList, ReadsNumbersAndRanges) {
  static_assert(IsListed("28, 34, 51 to 53", 52));
  static_assert(IsListed("28, 34, 51 to 53", 53) && IsListed("28, 34, 51 to 53", 28));
  static_assert(!IsListed("28, 34, 51 to 53", 54) && !IsListed("28, 34, 51 to 53", 0) && !IsListed("", 0));
  constexpr IdRange kIds[] = {28, 34, {51, 53}};
  static_assert(IsListed(kIds, 28) && IsListed(kIds, 51) && IsListed(kIds, 53));
  static_assert(!IsListed(kIds, 29) && !IsListed(kIds, 50) && !IsListed(kIds, 54));
}

TEST(Jobs, RideByTheFirstBitThatFits) {
  const struct {
    int job;
    std::uint32_t option;
    int mounted;
  } kCases[] = {{4054, 0, 4054},          {4054, 1 << 19 | 1 << 23, 4080}, {4054, 1 << 23, 4088}, {7, 1 << 5, 13},
                {4073, 1 << 5 | 1, 4083}, {4047, 1 << 15, 4048},           {4100, 1 << 22, 4112}, {0, ~0u, 0}};
  CClientContext context;
  for (const auto& [job, option, mounted] : kCases) {
    context.m_job = job;
    context.m_option = option;
    EXPECT_EQ(context.GetEffectiveJob(), mounted) << job << ", " << option;
  }
}

TEST(Jobs, ShowTheWeaponsThatTheyHaveSpritesFor) {
  const struct {
    int job, weaponType;
    bool isShown;
  } kCases[] = {{20, 1, true},   {20, 2, false},   {4093, 9, true},  {4093, 10, false}, {0, 23, true}, {24, 17, true},
                {24, 22, false}, {4051, 99, true}, {4013, 30, true}, {4013, 31, false}, {25, 1, false}};
  for (const auto& [job, weaponType, isShown] : kCases)
    EXPECT_EQ(CClientContext::IsWeaponShownForJob(job, weaponType), isShown) << job << ", " << weaponType;
}

TEST(Jobs, HoldPairsOfWeapons) {
  const struct {
    int first, second, type;
  } kCases[] = {{0, 0, 0},         {0, 1201, 1},      {1101, 1301, 30},  {1301, 1301, 27}, {1301, 1201, 6},
                {13001, 1249, 25}, {1201, 13400, 28}, {13499, 1100, 26}, {1201, 1301, 29}, {501, 1201, 0}};
  for (const auto& [first, second, type] : kCases)
    EXPECT_EQ(CClientContext::GetDualWeaponType(first, second), type) << first << ", " << second;
}

TEST(Jobs, ShareTheirNumbersWithMonstersAndCompanions) {
  const struct {
    int job;
    bool isPlayer, isHomun, isMer, isHomunEx;
  } kCases[] = {{27, 1, 0, 0, 0},   {28, 0, 0, 0, 0},   {4000, 0, 0, 0, 0}, {4001, 1, 0, 0, 0},
                {5999, 1, 0, 0, 0}, {6000, 0, 0, 0, 0}, {6001, 0, 1, 0, 1}, {6017, 0, 1, 0, 0},
                {6018, 0, 1, 1, 0}, {6052, 0, 1, 1, 1}, {6053, 0, 0, 0, 0}, {-1, 0, 0, 0, 0}};
  for (const auto& row : kCases) {
    EXPECT_EQ(CClientContext::IsPlayerJob(row.job), row.isPlayer) << row.job;
    EXPECT_EQ(CClientContext::IsHomunJob(row.job), row.isHomun) << row.job;
    EXPECT_EQ(CClientContext::IsMerJob(row.job), row.isMer) << row.job;
    EXPECT_EQ(CClientContext::IsHomunJobEx(row.job), row.isHomunEx) << row.job;
  }
}
