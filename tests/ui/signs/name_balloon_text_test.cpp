#include "ui/signs/name_balloon_text.h"

#include <gtest/gtest.h>

#include "app/client_info.h"
#include "platform/files.h"
#include "render/dc/dc.h"
#include "res/register_types.h"
#include "sample/formats/picture_file.h"
#include "temp_folder.h"

namespace {

using Lines = std::vector<std::string>;

void SetService(int service, int hasTitles) {
  g_serviceType = service;
  SetNameBalloonFlags(hasTitles, 0);
}

}  // namespace

TEST(NameBalloonText, TellsWhatIsKnown) {
  const NameInfo kAll{"Sori#3", "Friends", "Gardeners", "Master"}, kAlone{"Sori#3", "", "", ""},
      kTitled{"Sori#3", "", "", "Master"};
  const struct {
    int service, hasTitles;
    NameInfo info;
    bool isCut;
    Lines lines, columns;
  } kCases[] = {
      {kServiceAmerica,
       0,
       kAll,
       true,
       {"Sori (Friends)", "Gardeners [Master]"},
       {"Sori (Friends)", "Gardeners [Master]"}},
      {kServiceKorea,
       0,
       kAll,
       false,
       {"Sori#3『Friends』", "Gardeners『Master』"},
       {"Sori#3 (Friends)", "Gardeners [Master]"}},
      {kServiceAmerica, 0, kTitled, true, {"Sori"}, {"Sori"}},
      {kServiceKorea, 1, kTitled, true, {"Master", "Sori"}, {"Master", "Sori"}},
      {kServiceKorea, 1, kAlone, true, {"Sori"}, {"Sori"}},
  };
  for (const auto& test : kCases) {
    SetService(test.service, test.hasTitles);
    UINameBalloonText name;
    UIVerticalNameBalloonText column;
    for (UINameBalloonText* balloon : {&name, static_cast<UINameBalloonText*>(&column)}) {
      balloon->Create(8, 8);
      balloon->SetNameInfo(test.info, test.isCut);
    }
    EXPECT_EQ(name.m_lines, test.lines);
    EXPECT_EQ(column.m_lines, test.columns);
    const int thickness = static_cast<int>(test.lines.size()) * 14 + 6;
    EXPECT_EQ(name.m_h, thickness);
    EXPECT_EQ(column.m_w, thickness);
  }
  SetService(kServiceKorea, 0);
}

TEST(NameBalloonText, DrawsTheEmblemThatTheServerHasSent) {
  const TempFolder folder;
  RegisterResourceTypes();
  platform::MakeFolder("_tmpEmblem");
  platform::WriteFile("_tmpEmblem\\1.ebm", WriteEmblem(art::Canvas(24, 24, 0xFF2040F8)));
  UINameBalloonText balloon;
  balloon.Create(8, 8);
  balloon.SetSingleText("ab");
  balloon.SetEmblem("1.ebm");
  balloon.DrawChildren(false);
  EXPECT_EQ(balloon.m_dc->GetBits()[12 * balloon.m_w + 12] & 0xFFFFFF, 0x2040F8u);
}

TEST(NameBalloonText, KeepsRoomForTheEmblem) {
  UIVerticalNameBalloonText balloon;
  balloon.Create(8, 8);
  balloon.SetSingleText("ab");
  const int length = balloon.m_h;
  EXPECT_EQ(length, std::max(32, balloon.GetVerticalTextHeight("ab") + 8));
  balloon.SetEmblem("emblem.ebm");
  EXPECT_EQ(balloon.m_h, length + 25);
  EXPECT_EQ(balloon.m_w, 24);
  balloon.SetSingleText("a long name");
  EXPECT_EQ(balloon.m_h, balloon.GetVerticalTextHeight("a long name") + 8 + 25);
}
