#include "platform/files.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <fstream>

#include "base/code_page.h"
#include "base/log.h"
#include "base/text.h"
#include "platform/file_name.h"
#include "temp_folder.h"

namespace platform {

namespace {

std::string ReadText(std::string_view path) {
  const auto data = ReadFile(path);
  return data ? std::string(data->begin(), data->end()) : "missing";
}

}  // namespace

TEST(Files, FindsPathsAsTheGameWritesThem) {
  const TempFolder folder;
  ASSERT_TRUE(MakeFolder("SaveData\\Deep"));
  ASSERT_TRUE(WriteFile("SaveData\\Deep\\Chat.txt", "a"));
  for (const char* path :
       {"savedata\\DEEP\\chat.TXT", "SaveData/Deep/Chat.txt", "none\\..\\.\\savedata\\\\deep\\chat.txt"}) {
    EXPECT_EQ(NativePath(path), "SaveData/Deep/Chat.txt") << path;
  }
  EXPECT_EQ(ReadText(CurrentFolder() + "\\savedata\\deep\\chat.txt"), "a");
  EXPECT_EQ(ReadText("C:" + CurrentFolder() + "\\savedata\\deep\\chat.txt"), "a");
  EXPECT_EQ(NativePath("savedata\\New.txt"), "SaveData/New.txt");
  EXPECT_EQ(NativePath("..\\..\\x"), "../../x");
  EXPECT_EQ(NativePath("\\..\\x"), "/x");
  EXPECT_TRUE(FileExists("savedata\\deep\\c*.t?t"));
  EXPECT_FALSE(FileExists("savedata\\deep\\c*.bmp"));
  EXPECT_FALSE(ReadFile("SaveData")) << "a folder is no file";
}

TEST(Files, NamesSurviveTheWayThroughTheCodePage) {
  const TempFolder folder;
  // The second byte of this letter is an ASCII capital: lower-cased names hold another letter.
  const std::string korean = "\xB0\xA1\x81\x41.txt";
  ASSERT_TRUE(WriteFile(korean, "1"));
  EXPECT_EQ(ReadText(LowerAscii(korean)), "1");
  EXPECT_EQ(ListFolder(""), std::vector<std::string>{korean});

  ASSERT_TRUE(WriteFile("\xFF.txt", "2"));
  EXPECT_TRUE(std::filesystem::exists("%FF.txt"));
  std::ofstream("Jos\xC3\xA9.txt") << "3";
  ASSERT_TRUE(FileExists("jos*"));
  EXPECT_EQ(ReadText(ListFolder("", "jos*").at(0)), "3");
}

TEST(Files, CanBeCalledWhatAPlayerWrites) {
  const TempFolder folder;
  const struct {
    int codePage;
    std::string text;
    const char8_t* name;
    std::string shown = text;
  } kCases[] = {{949, "a:b\r\n\\c?", u8"a_b___c_", "a_b___c_"},
                {874, "\xA1\xD2 100%", u8"กา 100%"},
                {932, "\x83\x5C", u8"ソ"}};  // the second byte alone would be a back-slash
  for (const auto& test : kCases) {
    g_codePage = test.codePage;
    const std::string name = SanitizeFileName(test.text);
    EXPECT_TRUE(WriteFile(name, "x"));
    EXPECT_TRUE(std::filesystem::exists(test.name)) << name;
    EXPECT_TRUE(FileExists(name));
    EXPECT_EQ(ShowFileName(name), test.shown);
  }
  g_codePage = kKoreanCodePage;
}

TEST(Files, SeesWhatComesIntoAKnownFolder) {
  using namespace std::chrono_literals;
  const TempFolder folder;
  const auto now = std::filesystem::file_time_type::clock::now();
  const std::filesystem::file_time_type none =
      std::chrono::file_clock::from_sys(std::chrono::sys_seconds(0s));  // as some packages leave it
  int number = 0;
  for (const auto changed : {none, now - 1h, now, now + 1h}) {
    WriteFile("old" + std::to_string(++number), "1");
    std::filesystem::last_write_time(".", changed);
    EXPECT_TRUE(FileExists("Old" + std::to_string(number))) << number;
    for (int i = 0; i < 20; ++i) {  // many within a tick of the file system's clock
      EXPECT_FALSE(FileExists("New" + std::to_string(++number)));
      ASSERT_TRUE(WriteFile("new" + std::to_string(number), "1"));
      EXPECT_TRUE(FileExists("New" + std::to_string(number)));
    }
  }
}

TEST(Files, ListsByPattern) {
  const TempFolder folder;
  for (const char* name : {"a.bmp", "B.BMP", "a.bmp.old", "ab"}) ASSERT_TRUE(WriteFile(name, "x"));
  const auto list = [](const char* pattern) {
    std::vector<std::string> names = ListFolder(".", pattern);
    std::sort(names.begin(), names.end());
    std::string text;
    for (const std::string& name : names) text += name + ' ';
    return text;
  };
  EXPECT_EQ(list("*.bmp"), "B.BMP a.bmp ");
  EXPECT_EQ(list("*.*"), "B.BMP a.bmp a.bmp.old ab ");
  EXPECT_EQ(list("a?"), "ab ");
  EXPECT_EQ(list("*b*m*o*"), "a.bmp.old ");
  EXPECT_TRUE(ListFolder("none").empty());
}

TEST(Files, OutsideNamesCantLeaveTheirFolder) {
  for (const char* path : {"..\\x", "a\\..\\..\\x", "\\x", "/x", "C:\\x", "c:x"})
    EXPECT_FALSE(StaysInside(path)) << path;
  EXPECT_FALSE(StaysInside({"..\0x", 4}));
  for (const char* path : {"x", "a\\..\\x", "a\\b.txt"}) EXPECT_TRUE(StaysInside(path)) << path;
  EXPECT_EQ(SafeFileName("..\\a/b:c*?..\n.txt"), "abc.txt");
}

TEST(Files, RemovesOnlyWhatIsBelow) {
  const TempFolder folder;
  ASSERT_TRUE(MakeFolder("keep"));
  ASSERT_TRUE(WriteFile("keep\\a", "a"));
  ASSERT_TRUE(MakeFolder("tree\\deep"));
  ASSERT_TRUE(WriteFile("tree\\deep\\b", "b"));
  std::filesystem::permissions("tree/deep/b", std::filesystem::perms::owner_read);
  std::filesystem::create_directory_symlink("../keep", "tree/link");
  EXPECT_FALSE(RemoveTree("")) << "that is the folder we are in";
  EXPECT_FALSE(RemoveTree("..\\"));
  EXPECT_TRUE(RemoveTree("tree"));
  EXPECT_FALSE(FileExists("tree"));
  EXPECT_TRUE(FileExists("keep\\a"));
}

TEST(Files, WritesAsideAndReplaces) {
  const TempFolder folder;
  EXPECT_TRUE(WriteFile("a.txt", "old"));
  EXPECT_TRUE(WriteFile("A.TXT", "new"));
  EXPECT_TRUE(AppendFile("a.txt", "er"));
  EXPECT_EQ(ReadText("a.txt"), "newer");
  EXPECT_EQ(ListFolder("").size(), 1u);
  std::string log;
  SetLogHook([&](std::string_view line) { log += std::string(line) + '|'; });
  EXPECT_FALSE(WriteFile("none\\a.txt", "x"));
  EXPECT_FALSE(MakeFolder("a.txt\\c"));
  ASSERT_TRUE(MakeFolder("b"));
  EXPECT_FALSE(WriteFile("b", "x"));
  SetLogHook(nullptr);
  EXPECT_EQ(log,
            "Can't write none/a.txt: No such file or directory|Can't write a.txt/c: Not a directory|"
            "Can't write b: Is a directory|");
  EXPECT_EQ(ListFolder("").size(), 2u) << "nothing is left of a failed write";
}

}  // namespace platform
