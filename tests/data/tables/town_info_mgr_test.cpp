#include "data/tables/town_info_mgr.h"

#include <gtest/gtest.h>

#include "platform/files.h"
#include "shown_boxes.h"
#include "temp_folder.h"

TEST(TownInfoMgr, KeepsThePlacesOfEachMap) {
  const TempFolder folder;
  const ShownBoxes boxes;
  platform::MakeFolder("System");
  platform::WriteFile("System\\Towninfo.lub", R"(
    function main()
      AddTownInfo("village", "Inn", 100, 150, 5)
      AddTownInfo("village", "Guide", 10.9, 20, 4)
      local _, wrong = AddTownInfo("village", "Smith", "east", 20, 4)
      return wrong == "3th argment is must number", wrong
    end)");
  CTownInfoMgr::CreateInstance();
  ASSERT_TRUE(CTownInfoMgr::GetInstance()->Load()) << boxes.Texts();
  const TOWN_INFO guide = CTownInfoMgr::GetInstance()->GetTownInfo("village.rsw", 1);
  EXPECT_EQ(guide.m_name, "Guide");
  EXPECT_EQ(guide.m_x, 10);
  EXPECT_EQ(guide.m_picturePath, "유저인터페이스\\Information\\Guide.bmp");
  EXPECT_EQ(CTownInfoMgr::GetInstance()->GetTownInfo("village", 2).m_x, -1);
  EXPECT_EQ(CTownInfoMgr::GetInstance()->GetTownInfo("desert", 0).m_x, -1);

  platform::WriteFile("System\\Towninfo.lub", "function main() error({}) end");
  EXPECT_FALSE(CTownInfoMgr::GetInstance()->Load());
  EXPECT_EQ(boxes.Texts(), "(error object is not a string)|");
  CTownInfoMgr::DestroyInstance();
}
