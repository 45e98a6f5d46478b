#include "res/models/rma_res.h"

#include <gtest/gtest.h>

#include "platform/files.h"
#include "shown_boxes.h"
#include "temp_folder.h"

TEST(RmaRes, ReadsActionsAndReportsMistakes) {
  const ShownBoxes shown;
  const TempFolder folder;
  platform::MakeFolder("data\\model");
  platform::WriteFile("data\\model\\a.rma",
                      "#action 3 10 20 30\r\n"
                      "#rsxname a.rsx  // first\r\n"
                      "#rsxname b.rsx\r\n"
                      "\r\n"
                      "#action 0 1 2 3 7 8\r\n"
                      "#action 1 5 -1 4\r\n"
                      "#interiorzoom 1.5\r\n"
                      "#interiorframes 4 9\r\n"
                      "#action 0 4 5 6\r\n"
                      "#RSXNAME x\r\n"
                      "#action -5 1 2 3\r\n"
                      "#action 2000000000 1 2 3");
  CRmaRes res;
  ASSERT_TRUE(res.Load("model\\a.rma"));
  EXPECT_EQ(shown.Texts(), "중복되는 액션이 있음|Syntax Error in Rma|Syntax Error in Rma|Syntax Error in Rma|");
  EXPECT_EQ(res.GetRsxName(0), "b.rsx");
  EXPECT_EQ(res.GetFirstValue(0), 4);
  EXPECT_EQ(res.GetFirstExtra(0), 7) << "kept from the first definition";
  EXPECT_TRUE(res.HasExtra(0, 8));
  EXPECT_FALSE(res.IsActionDefined(1));
  EXPECT_EQ(res.GetFirstValue(2), 4);
  EXPECT_EQ(res.GetThirdValue(3), 30);
  EXPECT_EQ(res.GetRsxName(3), "");
  EXPECT_EQ(res.GetFirstExtra(3), -1);
  for (const int action : {-1, 2, 4}) EXPECT_FALSE(res.IsActionDefined(action)) << action;
  EXPECT_EQ(res.m_interiorZoom, 1.5f);
  EXPECT_EQ(res.m_interiorFrames[1], 9);
  EXPECT_FALSE(CRmaRes().Load("model\\none.rma"));
}
