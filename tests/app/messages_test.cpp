#include "app/messages.h"

#include <gtest/gtest.h>

#include "app/client_info.h"
#include "app/language/language.h"
#include "platform/files.h"
#include "res/bitmap_res.h"
#include "temp_folder.h"

namespace {

void UseService(int service) {
  g_serviceType = service;
  SetupLanguage();
}

}  // namespace

TEST(Messages, ComeFromTheLanguagesFile) {
  const TempFolder folder;
  platform::MakeFolder("data\\english");
  platform::WriteFile("data\\msgStringTable.txt", "안녕#\r\n");
  platform::WriteFile("data\\english\\msgStringTable.txt", "Hello#\r\n/help#\r\n%d of %s#\r\n");
  UseService(kServiceAmerica);
  LoadMsgStringTable();
  EXPECT_STREQ(GetMsgString(0), "Hello");
  EXPECT_EQ(FormatMsg(2, 3, "four"), "3 of four");
  EXPECT_STREQ(GetMsgString(3), "NO MSG");
  EXPECT_STREQ(GetMsgString(2365), "NO MSG");
  EXPECT_STREQ(GetMsgString(2366), "NO MSG : 2366");
  EXPECT_STREQ(GetMsgString(-1), "NO MSG : -1");
  UseService(kServiceKorea);
  LoadMsgStringTable();
  EXPECT_STREQ(GetMsgString(0), "안녕");

  g_charsetTagMode = 1;
  UseService(kServiceUae);
  LoadMsgStringTable();
  GetLanguage()->SetUserLanguage(1, "uae\\");
  EXPECT_STREQ(GetMsgString(0), "|b2Hello");
  GetLanguage()->SetUserLanguage(9, "english\\");
  EXPECT_STREQ(GetMsgString(0), "|00Hello");
  EXPECT_STREQ(GetMsgString(1), "/help");
  EXPECT_STREQ(GetMsgString(3), "NO MSG");
}

TEST(LocalizeResPath, PrefersTheLanguagesPictures) {
  const TempFolder folder;
  CResourceCache::GetInstance().RegisterType("bmp", "texture\\", std::make_unique<CBitmapRes>());
  const std::string picture = "유저인터페이스\\a.bmp";
  const auto put = [](const std::string& path) {
    platform::MakeFolder(path.substr(0, path.rfind('\\')));
    platform::WriteFile(path, "x");
  };
  UseService(kServiceAmerica);
  EXPECT_EQ(LocalizeResPath(picture), picture);
  put("data\\texture\\UI\\a.bmp");
  EXPECT_EQ(LocalizeResPath(picture), "UI\\a.bmp");
  put("data\\texture\\english\\" + picture);
  EXPECT_EQ(LocalizeResPath(picture), "english\\" + picture);
  UseService(kServiceKorea);
  EXPECT_EQ(LocalizeResPath(picture), picture);
  EXPECT_EQ(LocalizeResPath(""), "");
}

// The tables are written with the same step that reads them.
TEST(ScrambleTableKey, IsItsOwnReverse) {
  UseService(kServiceKorea);
  std::string text = "Item_07 사과";
  ScrambleTableKey(text);
  EXPECT_EQ(text.substr(0, 7), "Rgvn_07");
  ScrambleTableKey(text);
  EXPECT_EQ(text, "Item_07 사과");
}
