#include "app/launcher.h"

#include <gtest/gtest.h>
#include <sys/wait.h>

#include "base/errors.h"
#include "platform/files.h"
#include "temp_folder.h"

namespace {

using platform::FileExists;

TEST(Launcher, IsReplacedOnlyWhenThePlayerAgrees) {
  const TempFolder folder;
  std::string question;
  BoxResult answer = BoxResult::Cancel;
  const BoxHook before = SetBoxHook([&](const std::string& text, const std::string&, BoxButtons) {
    question = text;
    return answer;
  });
  EXPECT_FALSE(UpdateLauncher("old.exe", "new.exe"));
  EXPECT_EQ(question, "");
  platform::WriteFile("old.exe", "old");
  platform::WriteFile("new.exe", "new");
  EXPECT_FALSE(UpdateLauncher("old.exe", "new.exe"));
  EXPECT_EQ(question, "old.exe is changed. Press ok to restart");
  EXPECT_TRUE(FileExists("new.exe"));
  answer = BoxResult::Ok;
  EXPECT_FALSE(UpdateLauncher("old.exe", "new.exe")) << "it can't be started here, so the game goes on";
  EXPECT_EQ(platform::ReadFile("old.exe"), Bytes({'o', 'l', 'd'}));
  EXPECT_EQ(platform::ReadFile("new.exe"), Bytes({'n', 'e', 'w'}));

  platform::RemoveFile("new.exe");
  platform::WriteFile("new.exe", "#!/bin/sh\n: >started\n");
  ASSERT_TRUE(UpdateLauncher("old.exe", "new.exe"));
  wait(nullptr);
  EXPECT_TRUE(FileExists("started"));
  EXPECT_EQ(platform::ListFolder(".", "*.exe*"), std::vector<std::string>{"old.exe"});
  SetBoxHook(before);
}

TEST(Launcher, MovesNewCompanionScriptsIntoPlace) {
  const TempFolder folder;
  platform::MakeFolder("AI_patch\\new");
  SwapAIFolder();
  EXPECT_FALSE(FileExists("AI"));
  platform::MakeFolder("AI\\old");
  platform::MakeFolder("AI_backup\\older");
  SwapAIFolder();
  EXPECT_TRUE(FileExists("AI\\new"));
  EXPECT_TRUE(FileExists("AI_backup\\old"));
  EXPECT_TRUE(FileExists("AI_backup.1\\older")) << "the player's own scripts may be among them";
  EXPECT_FALSE(FileExists("AI_patch"));
}

}  // namespace
