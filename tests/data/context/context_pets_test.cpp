#include <gtest/gtest.h>

#include "app/client_info.h"
#include "bare_game.h"
#include "base/random.h"
#include "data/client_context.h"
#include "platform/files.h"
#include "sample/texts/talk.h"
#include "temp_folder.h"

namespace {

struct Talk : testing::Test {
  Talk() {
    g_serviceType = kServiceKorea;
    SampleFiles files;
    AddTalk(files);
    platform::MakeFolder("data\\");
    for (const char* name : {"PetTalkTable.xml", "MonsterTalkTable.xml", "MonsterSkillInfo.xml"})
      platform::WriteFile(std::string("data\\") + name, files.archived[name]);
    context.LoadXmlTables();
    context.m_jobNameTable.assign(2000, "");
    context.m_jobNameTable[1002] = "MossBack";
    game->m_actorNames[5] = "Moss";
    context.m_petId = 9;
    context.m_petName = "Pip";
  }
  BareGame game;
  TempFolder folder;
  CClientContext& context = CClientContext::GetInstance();
};

TEST_F(Talk, PetsSayOneOfTheirLines) {
  std::set<std::string> lines;
  for (int i = 0; i < 50; ++i) lines.insert(context.GetPetTalk(1002, 2, 2));
  EXPECT_EQ(lines, (std::set<std::string>{"아빠, 위험해요!", "도련님은 제 뒤로 오세요!"}));
  EXPECT_EQ(context.GetPetTalk(1002, 99, 0), "냠냠! 살았다, 아빠!");  // as when hungry
  EXPECT_EQ(context.GetPetTalk(1011, 2, 2), "");
  EXPECT_EQ(context.GetPetTalk(1002, 2, 77), "");
}

TEST_F(Talk, AWomanIsAddressedAsOne) {
  EXPECT_EQ(context.FormatTalkLine("\t도련님은 형님, 아빠!\t", 5, true), "Moss : 아가씨는 누님, 엄마!");
  EXPECT_EQ(context.FormatTalkLine("아빠, 위험해요!", 9, false), "Pip : 아빠, 위험해요!");
  EXPECT_EQ(context.FormatTalkLine("아빠", 6, false), "");
  EXPECT_EQ(context.FormatTalkLine(std::string(400, 'x'), 5, false).size(), 255u);
}

TEST_F(Talk, MonstersSpeakOfTheirSkills) {
  EXPECT_EQ(context.GetMonsterTalk(1002, 5, 0, 5), "Moss : 등딱지가... 간지러워...");
  context.m_jobNameTable[1007] = "acornling";
  EXPECT_EQ(context.GetMonsterTalk(1007, 2, 175, 5), "Moss : 굴러간다!");
  EXPECT_EQ(context.GetMonsterTalk(1007, 2, 176, 5), "");
  EXPECT_EQ(context.GetMonsterTalk(1002, 7, 0, 5), "");
  int action = 5, loop = 5;
  context.GetMonsterSkillInfo("MossBack", 175, action, loop);
  EXPECT_EQ(std::pair(action, loop), std::pair(2, 0));
  context.GetMonsterSkillInfo("MossBack", 176, action, loop);
  EXPECT_EQ(action, -1);
}

TEST(Pets, HaveGradesOfHungerAndIntimacy) {
  struct Case {
    int hunger, grade;
    const char* text;
  };
  const Case cases[] = {{-1, 0, "몰라요."}, {10, 0, "배고픔"},      {11, 1, "출출함"},  {75, 2, "보통"},
                        {76, 3, "배부름"},  {91, 4, "아주 배부름"}, {101, 0, "몰라요."}};
  for (const Case& test : cases) {
    EXPECT_EQ(CClientContext::GetPetHungerGrade(test.hunger), test.grade) << test.hunger;
    EXPECT_EQ(CClientContext::GetPetHungerText(test.hunger), test.text);
  }
  EXPECT_EQ(CClientContext::GetPetIntimacyGrade(905), 3);
  EXPECT_EQ(CClientContext::GetPetIntimacyText(905), "절친함");

  CClientContext& context = CClientContext::GetInstance();
  context.SetSex(0);
  EXPECT_EQ(context.MakePetTalkId(1002, 2, 2), 1002220);
  context.SetPetEmotionDefaults();
  EXPECT_EQ(context.GetPetEmotionCode(0, 2, 6), 92);
  EXPECT_EQ(context.GetPetEmotionCode(0, 2, 2), -1);
  EXPECT_EQ(context.GetPetEmotionCode(0, 5, 2), -1);
}

}  // namespace
