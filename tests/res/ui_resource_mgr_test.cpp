#include "res/ui_resource_mgr.h"

#include <gtest/gtest.h>

#include "app/client_info.h"
#include "data/client_context.h"

namespace {

using Paths = CUIResourceMgr;

struct PlayerSprites : testing::Test {
  PlayerSprites() {
    g_serviceType = kServiceKorea;
    context.LoadJobSpriteNames();
    context.m_accNameTable[185] = "_격전마당";
    context.m_weaponNameTable[2] = "_검";
  }
  CClientContext& context = CClientContext::GetInstance();
};

TEST_F(PlayerSprites, HaveTheirFiles) {
  int head = 2;
  EXPECT_EQ(context.GetBodySprName(4002, 0), "인간족\\몸통\\여\\검사_여.spr");
  EXPECT_EQ(context.GetHeadActName(0, 1, head), "인간족\\머리통\\남\\1_남.act");
  EXPECT_EQ(context.GetImfName(4054, 1, 0), "기사_남.imf");
  EXPECT_EQ(context.GetWeaponSprName(1, 1, 2, -1), "인간족\\검사\\검사_남_검.spr");
  EXPECT_EQ(context.GetWeaponActName(1, 1, 2, 1101), "인간족\\검사\\검사_남_1101.act");
  EXPECT_EQ(context.GetWeaponTrailSprName(1, 1, 2, -1, 0), "인간족\\검사\\검사_남_검_검광.spr");
  EXPECT_EQ(context.GetWeaponTrailSprName(1, 0, 2, 1101, 1), "인간족\\검사\\검사_여_1101_발광.spr");
  EXPECT_EQ(context.GetShieldActName(4002, 0, 2), "방패\\검사\\검사_여_버클러.act");
  EXPECT_EQ(context.GetShieldActName(4003, 0, 2), "");
  EXPECT_EQ(Paths::GetAccessoryPathByName(Paths::kSpr, 1, "_고글"), "sprite\\악세사리\\남\\남_고글.spr");
}

TEST_F(PlayerSprites, AnUnknownHeadIsThe13th) {
  for (int head : {-1, 28}) {
    EXPECT_EQ(Paths::GetHeadPath(Paths::kSpr, 0, 0, head), "인간족\\머리통\\여\\13_여.spr");
    EXPECT_EQ(head, 13);
  }
}

TEST_F(PlayerSprites, TheArenasHatFitsTheHead) {
  EXPECT_EQ(Paths::GetAccessoryPath(Paths::kAct, 0, 1, 5, 185), "악세사리\\남\\남_격전마당4.act");
  EXPECT_EQ(Paths::GetAccessoryPath(Paths::kAct, 0, 1, 30, 185), "");
  EXPECT_EQ(Paths::GetAccessoryPath(Paths::kAct, 0, 1, 5, 0), "");
  EXPECT_EQ(Paths::GetAccessoryPath(Paths::kAct, 0, 0, 5, 77777), "악세사리\\여\\여_병아리모자.act");
}

TEST_F(PlayerSprites, PalettesStartByJob) {
  EXPECT_EQ(Paths::GetHeadPalettePath(0, 4, 1, 2), "머리\\머리4_남_2.pal");
  EXPECT_EQ(Paths::GetHeadPalettePath(0, 9, 1, 2), "머리\\머리2_남_2.pal");
  EXPECT_EQ(Paths::GetHeadPalettePath(7, 4, 1, 2), "머리\\머리6_남_2.pal");
  EXPECT_EQ(Paths::GetBodyPalettePath(4003, 0, 1), "몸\\마법사_여_1.pal");
  EXPECT_EQ(Paths::GetBodyPalettePath(10, 0, 1), "몸\\제철공_여_0.pal");
  EXPECT_EQ(Paths::GetBodyPalettePath(10, 0, 3), "몸\\제철공_여_3.pal");
}

}  // namespace
