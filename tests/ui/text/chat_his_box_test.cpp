#include "ui/text/chat_his_box.h"

#include <gtest/gtest.h>

#include "ui/controls/scroll_bar.h"
#include "ui/listener.h"
#include "ui/text/chat_his_box3.h"

namespace {

constexpr int kVisible = 7;

void Say(UIChatHisBox& box, const std::string& text) {
  box.AddText(text, {});
  box.AddLine(text, {});
}

std::string GetTopLine(const UIChatHisBox& box) { return box.m_items[box.m_topLine]; }

}  // namespace

TEST(UIChatHisBox, FollowsTheNewestLineUnlessScrolledBack) {
  UIChatHisBox box;
  box.Create(0, 0, 200, kVisible * 14, true);
  for (int i = 0; i < 240; ++i) Say(box, std::to_string(i));
  EXPECT_EQ(box.GetCount(), 240);
  EXPECT_EQ(GetTopLine(box), "233");
  Say(box, "240");
  EXPECT_EQ(box.GetCount(), 121) << "the older half has gone";
  EXPECT_EQ(GetTopLine(box), "234");

  box.SendMsg(nullptr, UM_VSCROLL, -4);
  for (int i = 241; i < 400; ++i) {
    Say(box, std::to_string(i));
    ASSERT_EQ(GetTopLine(box), i < 360 ? "230" : "240") << i << ": stays as long as its line";
    ASSERT_EQ(box.m_vScrollBar->GetPos(), box.m_topLine);
  }
  EXPECT_EQ(box.m_items.back(), "399");
  EXPECT_LE(box.m_srcLines.size(), 240u);
}

TEST(UIChatHisBox, WrapsAnewForAnotherWidth) {
  UIChatHisBox box, copy;
  box.Create(0, 0, 200, kVisible * 14, true);
  copy.Create(0, 0, 100, kVisible * 14, true);
  Say(box, "somebody said something that is too long for so narrow a box");
  Say(box, "yes");
  const int lines = box.GetCount();
  EXPECT_GT(lines, 2);
  for (const std::string& line : box.m_items) EXPECT_LE(box.GetTextWidth(line), 184) << line;
  box.ResizeAndRewrap(600, kVisible * 14, false);
  EXPECT_EQ(box.GetCount(), lines);
  box.ResizeAndRewrap(500, kVisible * 14, true);
  EXPECT_EQ(box.GetCount(), 2);
  copy.CopyLinesFrom(box);
  EXPECT_GT(copy.GetCount(), lines);
}

TEST(UIChatHisBox, TellsWhoSpoke) {
  Listener window;
  auto* box = window.MakeChild<UIChatHisBox>(0, 0, 200, 100);
  box->AddText("hello", {}, "Ann");
  box->AddText("news", {});
  const struct { int y, reports; } kClicks[] = {{5, 1}, {20, 0}, {50, 0}};
  for (const auto& click : kClicks) {
    box->OnLBtnDown(5, click.y);
    box->OnLBtnDblClk(5, click.y);
    const std::vector<Listener::Heard> heard = window.Take();
    ASSERT_EQ(heard.size(), click.reports) << click.y;
    for (const Listener::Heard& report : heard) EXPECT_EQ(report.val1, 303);
  }
}

TEST(UIChatHisBox3, BeginsEachLineWithThePrefix) {
  UIChatHisBox3 box;
  box.Create(0, 0, 200, 42, false);
  box.m_autoScroll = false;
  box.AddPrefixedText("one\r\ntwo\r\n\r\nfour", {}, "> ");
  EXPECT_EQ(box.m_items, std::vector<std::string>({"> one", "> two", "> ", "> four"}));
  EXPECT_EQ(box.m_topLine, 0);
}
