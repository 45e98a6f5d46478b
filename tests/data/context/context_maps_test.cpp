#include <gtest/gtest.h>

#include "app/client_info.h"
#include "data/client_context.h"
#include "platform/files.h"
#include "render/renderer.h"
#include "render/screen.h"
#include "shown_boxes.h"
#include "temp_folder.h"

namespace {

struct Maps : testing::Test {
  Maps() { platform::MakeFolder("data\\"); }
  static void Write(const std::string& name, std::string_view text) { platform::WriteFile("data\\" + name, text); }
  TempFolder folder;
  ShownBoxes boxes;
  CClientContext& context = CClientContext::GetInstance();
};

TEST_F(Maps, InstancesShareTheNameOfTheirMap) {
  Write("mapNameTable.txt", "town.rsw#Town#\r\n// 6@tower#old#\r\n6@tower#Tower#\r\nab@c#Alphabet#\r\n");
  Write("mp3NameTable.txt", "town.rsw#bgm\\05.mp3#alone#\r\n");
  Write("indoorRswTable.txt", "town.rsw#\r\n6@tower#\r\n");
  context.LoadMapNameTable();
  context.LoadMp3NameTable();
  context.LoadIndoorRswTable();
  EXPECT_EQ(context.GetMapDisplayName("0026@tower"), "Tower");
  EXPECT_EQ(context.GetMapDisplayName("ab@c"), "Alphabet");
  EXPECT_NE(context.GetMapDisplayName("Town.rsw"), "Town");
  EXPECT_EQ(context.GetBgmFileName("town.rsw"), "bgm\\05.mp3");
  EXPECT_EQ(context.GetBgmFileName("alone"), "bgm\\01.mp3");
  EXPECT_TRUE(context.IsIndoorMap("0026@tower"));
  EXPECT_FALSE(context.IsIndoorMap("ab@c"));
}

TEST_F(Maps, ARecordMaySpanLinesButMustBeWhole) {
  Write("ViewPointTable.txt", "b.rsw#1#2#3#4#\r\n5#6#7#8#9#\r\na.rsw#1#2#3#4#5#6#7#8#\r\n");
  Write("fogParameterTable.txt", "a.rsw#0.1#0.9#0xFFAABBCC#0.5#\r\n");
  context.LoadViewPointTable();
  context.LoadFogParameterTable();
  bool isFound = false;
  EXPECT_EQ(context.GetViewPointValues("b.rsw", isFound).back(), "9");
  EXPECT_TRUE(isFound);
  EXPECT_EQ(context.GetViewPointValues("a.rsw", isFound), std::vector<std::string>(9));
  EXPECT_FALSE(isFound);
  EXPECT_EQ(context.GetFogParameterValues("a.rsw", isFound)[2], "0xFFAABBCC");
  EXPECT_EQ(context.GetFogParameterValues("b.rsw", isFound), std::vector<std::string>(4));
}

TEST_F(Maps, PropertiesMayHaveComments) {
  Write("MapInfoTable.scp", "// 1 2 3\r\n/* 4 */ 5\t6\r\n0 0 0 0 0  0 0 0 0 0  0 0 0 0 0  0 0 0 0 0  0 0 0 0 7 -8");
  context.LoadMapInfoTable();
  EXPECT_EQ(context.m_mapProperty[0][0], 5);
  EXPECT_EQ(context.m_mapProperty[0][1], 6);
  EXPECT_EQ(context.m_mapProperty[0][26], 7);
  EXPECT_EQ(context.m_mapProperty[1][0], -8);

  platform::RemoveFile("data\\MapInfoTable.scp");
  g_serviceType = kServiceKorea;
  context.LoadMapInfoTable();
  EXPECT_EQ(boxes.Texts(), "Load MapInfoTable Failed!|");
  EXPECT_EQ(context.m_mapProperty[0][0], 5);
  g_serviceType = kServiceThai;
  context.LoadMapInfoTable();
  EXPECT_EQ(context.m_mapProperty[0][0], 0);
}

TEST_F(Maps, UnknownGroupsOfTheWorldsPictureAreLeftOut) {
  Write("mapPosTable.txt",
        "2@\r\n0#a#10#20#30#40#\r\n0#b#5#25#20#50#\r\n1#c#1#2#3#4#\r\n2#d#1#2#3#4#\r\n-1#e#1#2#3#4#\r\n");
  EXPECT_TRUE(context.LoadMapPosTable());
  EXPECT_EQ(context.m_mapPosGroupCount, 2);
  EXPECT_EQ(context.m_mapPosByName.size(), 3u);
  EXPECT_EQ(context.m_mapPosGroups[1].count("c"), 1u);
  const MapPosRect& box = context.m_mapPosGroupBoxes[0];
  EXPECT_EQ((std::vector{box.left, box.top, box.right, box.bottom}), (std::vector{5, 20, 30, 50}));

  Write("mapPosTable.txt", "2000000000@\r\n0#a#10#20#30#40#\r\n");
  EXPECT_TRUE(context.LoadMapPosTable());
  EXPECT_EQ(context.m_mapPosByName.size(), 1u);
}

struct WorldPicture : ScreenTest {};

TEST_F(WorldPicture, IsScaledBelowTheTitle) {
  renderer->m_width = 1024;
  renderer->m_height = 768;
  MapPosRect rect{612, 380, 652, 420, 1};
  CClientContext::ScaleMapRect(rect);
  EXPECT_EQ((std::vector{rect.left, rect.top, rect.right, rect.bottom}), (std::vector{490, 296, 522, 325}));
}

}  // namespace
