#include "login/windows/patch_notice.h"

#include <gtest/gtest.h>

#include "login/login_desk.h"
#include "platform/files.h"
#include "temp_folder.h"
#include "ui/messages.h"

namespace {

std::string MakeLines(int count) {
  std::string text;
  for (int i = 0; i < count; ++i) text += "line " + std::to_string(i) + "\r\n";
  return text;
}

}  // namespace

TEST(PatchNotice, GoesOnWhereThePlayerStopped) {
  const TempFolder folder;
  const struct {
    std::string text;
    int page, topLine;  // when the player closes it
    bool isShownAgain;
    int nextTopLine = 0;
  } kCases[] = {{MakeLines(50), 0, 0, true, 19}, {MakeLines(50), 0, 25, true, 31},
                {MakeLines(50), 0, 31, false},   {MakeLines(19), 0, 0, false},
                {MakeLines(5), 0, 0, true},      {MakeLines(5) + "^\n" + MakeLines(50), 1, 6, false},
                {MakeLines(400), 0, 240, false}};
  for (const auto& test : kCases) {
    platform::WriteFile("notice_patch.txt", test.text);
    platform::RemoveFile("notice_check.txt");
    PatchNotice notice;
    ASSERT_TRUE(notice.Load()) << "it's new";
    EXPECT_EQ(notice.m_topLine, 0);
    notice.SaveReadPosition(test.page, test.topLine);
    const int number = static_cast<int>(&test - kCases);
    EXPECT_EQ(PatchNotice().Load(), test.isShownAgain) << number;
    if (test.isShownAgain) {
      notice.Load();
      EXPECT_EQ(notice.m_topLine, test.nextTopLine) << number;
    }
  }
}

TEST(PatchNotice, HasPagesOrIsMissing) {
  const TempFolder folder;
  PatchNotice notice;
  EXPECT_FALSE(notice.Load());
  EXPECT_TRUE(platform::FileExists("notice_patch.txt")) << "the patcher finds it";
  EXPECT_FALSE(notice.Load());

  std::string text = "first\n";
  for (int i = 0; i < 12; ++i) text += "^ \npage " + std::to_string(i) + "\n";
  platform::WriteFile("notice_patch.txt", text + "last line");
  ASSERT_TRUE(notice.Load());
  ASSERT_EQ(notice.m_pages.size(), 10u);
  EXPECT_EQ(notice.m_lines[notice.m_pages[1].begin], "page 0");
  EXPECT_EQ(notice.m_pages[1].end, 3);
  EXPECT_EQ(notice.m_pages[9].end, 26);
  EXPECT_EQ(notice.m_lines[25], "last line");
}

TEST(PatchNotice, AWindowWithoutOneIsClosedFromTheStart) {
  LoginDesk::Run([](LoginDesk& desk) {
    UIWindowMgr& windows = UIWindowMgr::GetInstance();
    EXPECT_EQ(windows.MakeWindow(kWndNotice), nullptr);
    EXPECT_FALSE(desk.IsOpen(kWndNotice));
    windows.PressEnter();
    windows.BroadcastMsg(UM_PAGEDOWN, 0);
  });
}
