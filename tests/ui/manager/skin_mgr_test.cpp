#include "ui/manager/skin_mgr.h"

#include <gtest/gtest.h>
#include <zip.h>

#include <filesystem>
#include <fstream>

#include "app/options.h"
#include "platform/files.h"
#include "res/bitmap_res.h"
#include "res/register_types.h"
#include "res/resource.h"
#include "sample/formats/picture_file.h"
#include "temp_folder.h"
#include "ui/interface_bitmap.h"
#include "windows/window_desk.h"

namespace {

struct Entry {
  const char* name;
  zip_flags_t encoding = ZIP_FL_ENC_UTF_8;
};

void MakeZip(const char* path, const std::vector<Entry>& entries) {
  const Bytes picture = WriteBmp(art::Canvas(3, 5, art::kBlack));
  zip_t* archive = zip_open(path, ZIP_CREATE, nullptr);
  for (const Entry& entry : entries) {
    zip_file_add(archive, entry.name, zip_source_buffer(archive, picture.data(), picture.size(), 0), entry.encoding);
  }
  ASSERT_EQ(zip_close(archive), 0);
}

}  // namespace

TEST(CSkinMgr, ListsAndUnpacksSkins) {
  const TempFolder folder;
  RegisterResourceTypes();
  std::filesystem::create_directories("skin/Folder/basic_interface");
  std::ofstream("skin/readme.txt") << "no skin";
  std::ofstream("skin/Broken.zip") << "no archive";
  MakeZip("skin/\xEB\xB4\x84.ZIP", {{"a.bmp"},
                                    {"basic_interface/\xEB\xB4\x84.bmp"},
                                    {"basic_interface/가을.bmp", ZIP_FL_ENC_CP437},  // bytes as they stand
                                    {"../../escaped.bmp"},
                                    {"/escaped.bmp"}});
  std::ofstream("skin/Folder/a.bmp") << "picture";

  CSkinMgr& skins = CSkinMgr::GetInstance();
  CResourceCache& cache = CResourceCache::GetInstance();
  skins.m_curSkinName = "봄";
  skins.RefreshSkinList();
  ASSERT_EQ(skins.GetSkinCount(), 3);
  ASSERT_EQ(skins.GetCurSkinName(), "봄");
  EXPECT_EQ(skins.GetSkinName(-1), "<Basic Skin>");
  EXPECT_FALSE(cache.IsExist(skins.GetCurSkinPath() + "a.bmp"));
  skins.ExtractZipSkin();
  EXPECT_TRUE(cache.IsExist(skins.GetCurSkinPath() + "a.bmp"));
  EXPECT_TRUE(cache.IsExist(skins.GetCurSkinPath() + "basic_interface\\봄.bmp"));
  EXPECT_TRUE(cache.IsExist(skins.GetCurSkinPath() + "basic_interface\\가을.bmp"));
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder.Path())) {
    EXPECT_NE(entry.path().filename(), "escaped.bmp") << entry.path();
  }

  for (int i = 0; i < skins.GetSkinCount(); ++i) {
    skins.SetCurSkin(i);
    skins.ExtractZipSkin();
    EXPECT_EQ(cache.IsExist(skins.GetCurSkinPath() + "a.bmp"), skins.GetCurSkinName() != "Broken");
  }
  EXPECT_FALSE(platform::FileExists("_tmpskin_\\Broken*"));
  skins.RemoveUnpackedSkins();
  EXPECT_FALSE(platform::FileExists("_tmpskin_"));
  EXPECT_TRUE(platform::FileExists("skin\\Folder\\a.bmp"));
}

using SkinInGame = WindowDesk;

TEST_F(SkinInGame, AChosenArchiveIsShownAndRemembered) {
  std::filesystem::create_directories("skin");
  MakeZip("skin/Night.zip", {{"btn_ok.bmp"}});
  CSkinMgr& skins = CSkinMgr::GetInstance();
  skins.RefreshSkinList();
  const auto getWidth = [](const char* name) { return GetInterfaceBitmap(GetPicturePath(name))->m_width; };
  EXPECT_EQ(getWidth("btn_ok"), 42);
  int night = 0;
  while (night < skins.GetSkinCount() && skins.GetSkinName(night) != "Night") ++night;  // the sample has one of its own
  skins.SetCurSkin(night);
  EXPECT_EQ(getWidth("btn_ok"), 3);
  EXPECT_EQ(getWidth("btn_cancel"), 42) << "the skin has none";

  SaveOptions();
  const Bytes options = platform::ReadFile("SaveData\\OptionInfo.lua").value();
  EXPECT_NE(std::string(options.begin(), options.end()).find("\"Night\""), std::string::npos);
}
