#include "res/resource.h"

#include <gtest/gtest.h>

#include "base/clock.h"
#include "base/text.h"
#include "fs/data_file.h"
#include "temp_folder.h"

namespace {

std::vector<std::string> g_loads;  // what has been tried

struct TextRes : CRes {
  std::unique_ptr<CRes> Clone() const override { return std::make_unique<TextRes>(); }
  bool Load(const std::string& fullName) override {
    g_loads.push_back(fullName);
    CDataFile file;
    if (!file.Open(fullName)) return false;
    text = file.Text();
    return text != "bad";
  }
  void OnLoadError(std::string_view name) override { g_loads.push_back("error " + std::string(name)); }
  std::string text;
};

class ResourceCache : public testing::Test {
 protected:
  ResourceCache() {
    platform::MakeFolder("data\\text");
    cache.RegisterType("txt", "Text\\", std::make_unique<TextRes>());
    cache.RegisterType("map", "", std::make_unique<TextRes>());
  }
  void Write(const std::string& name, std::string_view text) { platform::WriteFile("data\\" + name, text); }

  TempFolder folder;
  CResourceCache cache;
};

}  // namespace

TEST_F(ResourceCache, OneObjectForEveryWayToWriteAName) {
  Write("text\\a.b.txt", "1");
  Write("x.map", "2");
  CRes* resource = cache.GetRes("A.b.TXT");
  ASSERT_TRUE(resource);
  EXPECT_EQ(resource->GetName(), "text\\a.b.txt");
  EXPECT_EQ(cache.GetRes("TEXT\\a.b.txt"), resource);
  EXPECT_EQ(cache.GetRes("a.b.txt"), resource);
  EXPECT_EQ(g_loads.size(), 1u);
  ASSERT_TRUE(cache.Get<TextRes>("x.map"));
  EXPECT_EQ(cache.Get<TextRes>("x.map")->text, "2");
  for (const char* name : {"", "txt", "a.b.", "a.bmp"}) EXPECT_FALSE(cache.GetRes(name)) << name;
  EXPECT_TRUE(cache.IsExist("A.b.txt"));
  EXPECT_FALSE(cache.IsExist("b.txt"));
  EXPECT_FALSE(cache.IsExist("a.bmp"));
}

TEST_F(ResourceCache, AliasesStandInForMissingFiles) {
  Write(
      "ResNameTable.txt",
      "lost\r\nold.txt#new.txt#\r\nold.txt#other.txt#\nbad.txt#\r\nnew.txt#ab@c.map#m.map#maze.map#hall.map#end#none");
  Write("text\\new.txt", "1");
  Write("text\\bad.txt", "bad");
  cache.LoadResNameTable("resNameTable.txt");
  CRes* resource = cache.GetRes("old.txt");
  ASSERT_TRUE(resource);
  EXPECT_EQ(resource->GetName(), "text\\new.txt");
  EXPECT_EQ(cache.GetRes("new.txt"), resource);
  EXPECT_EQ(cache.GetRes("bad.txt"), resource) << "the file is there, but of no use";
  EXPECT_EQ(cache.GetAliasName("a123b@c.map"), "m.map");
  EXPECT_EQ(cache.GetAliasName("123b@c.map"), "123b@c.map");

  g_loads.clear();
  EXPECT_FALSE(cache.GetRes("None.txt"));
  EXPECT_EQ(g_loads, (std::vector<std::string>{"Text\\none.txt", "error none.txt"}));
}

TEST_F(ResourceCache, TriesAFailedNameOnlyWhenItsFileHasCome) {
  Write("text\\bad.txt", "bad");
  for (const char* name : {"late.txt", "bad.txt", "Text\\LATE.txt", "bad.txt"}) EXPECT_FALSE(cache.GetRes(name));
  EXPECT_EQ(g_loads, (std::vector<std::string>{"Text\\late.txt", "error late.txt", "Text\\bad.txt", "error bad.txt"}));
  Write("text\\late.txt", "1");
  EXPECT_TRUE(cache.GetRes("late.txt"));
}

TEST_F(ResourceCache, NamesStayInTheClientsFolder) {
  platform::MakeFolder("client\\data");
  platform::WriteFile("outside.txt", "1");
  platform::WriteFile("client\\inside.txt", "2");
  platform::WriteFile("client\\data\\ResNameTable.txt", "alias.txt#..\\..\\..\\outside.txt#");
  std::filesystem::current_path("client");
  cache.LoadResNameTable("ResNameTable.txt");
  const std::string absolute = "x:" + (folder.Path() / "outside.txt").string();
  for (const char* name : {"..\\..\\..\\outside.txt", "a/../../../../outside.txt", absolute.c_str(), "alias.txt"}) {
    EXPECT_FALSE(cache.GetRes(name)) << name;
    EXPECT_FALSE(cache.IsExist(name)) << name;
  }
  EXPECT_TRUE(cache.GetRes("..\\..\\inside.txt")) << "skins and emblems lie beside the data folder";
}

TEST_F(ResourceCache, MapsAreRenamedByTheirAttributeFiles) {
  Write("ResNameTable.txt", "field1.gat#field2.gat#a.gat#b#");
  cache.LoadResNameTable("");
  EXPECT_EQ(cache.TranslateMapName("field1"), "field1") << "no table has been read";
  cache.LoadResNameTable("ResNameTable.txt");
  EXPECT_EQ(cache.TranslateMapName("field1"), "field2");
  EXPECT_EQ(cache.TranslateMapName("field3"), "field3");
}

TEST_F(ResourceCache, UnloadsWhatNobodyNeeds) {
  for (const char* name : {"text\\a.txt", "text\\b.txt", "text\\c.txt", "m.map"}) Write(name, "1");
  const std::uint32_t start = 0xFFFFF000;  // the clock wraps on the way
  FreezeClock(start);
  CRes* a = cache.GetRes("a.txt");
  cache.GetRes("b.txt");
  const ResRef held(cache.GetRes("c.txt"));
  FreezeClock(start + 1);
  cache.GetRes("b.txt");
  const auto loaded = [&] {
    std::string names;
    for (const char* name : {"a.txt", "b.txt", "c.txt"}) names += cache.Find(0, name) ? name[0] : '-';
    return names + (cache.Find(1, "m.map") ? 'm' : '-');
  };
  FreezeClock(start + 15000);
  cache.UnloadOld();
  EXPECT_EQ(loaded(), "abc-");
  FreezeClock(start + 15001);
  cache.UnloadOld();
  EXPECT_EQ(loaded(), "-bc-");

  a = cache.GetRes("a.txt");
  cache.GetRes("m.map");
  cache.Unload(a);
  cache.Unload(held.get());
  EXPECT_EQ(loaded(), "-bcm");
  cache.UnloadUnlockedByExt("txt");
  EXPECT_EQ(loaded(), "--cm");
  cache.UnloadUnlocked();
  EXPECT_EQ(loaded(), "--c-");
  ResumeClock();
}
