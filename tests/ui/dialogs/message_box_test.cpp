#include "ui/dialogs/message_box.h"

#include <gtest/gtest.h>

#include "base/clock.h"
#include "ui/controls/bar_graph.h"
#include "ui/text/text_viewer.h"
#include "ui/window_mgr.h"

namespace {

class MessageBox : public testing::Test {
 protected:
  MessageBox() { FreezeClock(kStart); }
  ~MessageBox() override { ResumeClock(); }

  int TakeAnswer() { return std::exchange(m_windows.m_modalResult, 0); }
  void ProcessAt(UIWindow& box, std::uint32_t ms) {
    FreezeClock(kStart + ms);
    box.OnProcess();
  }

  static constexpr std::uint32_t kStart = 0xFFFFFF00;  // the clock wraps while the box is open
  UIWindowMgr& m_windows = UIWindowMgr::GetInstance();
};

}  // namespace

TEST_F(MessageBox, KeysPressItsButtons) {
  const struct {
    int kind;
    bool isFirstDefault;
    std::vector<int> buttons;
    int enter, escape;
  } kCases[] = {{UIMessageBox::kOk, true, {kBtnOk}, kBtnOk, kNoControl},
                {UIMessageBox::kOkCancel, true, {kBtnYes, kBtnNo}, kBtnYes, kBtnNo},
                {UIMessageBox::kOkCancel, false, {kBtnYes, kBtnNo}, kBtnNo, kBtnNo},
                {UIMessageBox::kCancel, true, {kBtnCancel}, kBtnCancel, kNoControl},
                {1, true, {}, kBtnCancel, kNoControl}};
  for (const auto& test : kCases) {
    UIMessageBox box;
    box.Create("Are you sure?", test.kind, test.isFirstDefault, 0, "Message", 280, 120, 1);
    std::vector<int> buttons;
    for (const UIWindow* child : box.m_children) {
      if (child != box.m_viewer) buttons.push_back(child->m_id);
    }
    EXPECT_EQ(buttons, test.buttons) << test.kind;
    box.SendMsg(nullptr, UM_ENTER);
    EXPECT_EQ(TakeAnswer(), test.enter) << test.kind;
    box.SendMsg(nullptr, UM_ESCAPE);
    EXPECT_EQ(TakeAnswer(), test.escape) << test.kind;
  }
}

TEST_F(MessageBox, CountsDownAndAnswers) {
  UIMessageBox box;
  box.Create("%d seconds (%s)", UIMessageBox::kOkCancel, false, 2500, "Message", 280, 120, 1);
  const struct {
    std::uint32_t ms;
    const char* text;
  } kSteps[] = {{0, "3 seconds (%s)"}, {499, "3 seconds (%s)"}, {500, "2 seconds (%s)"}, {2400, "1 seconds (%s)"}};
  for (const auto& step : kSteps) {
    ProcessAt(box, step.ms);
    EXPECT_EQ(box.m_viewer->GetAllText(), step.text);
    EXPECT_EQ(TakeAnswer(), 0);
  }
  ProcessAt(box, 2500);
  EXPECT_EQ(TakeAnswer(), kBtnYes);
  ProcessAt(box, 9000);
  EXPECT_EQ(TakeAnswer(), 0) << "only once";
}

TEST_F(MessageBox, ShowsHowMuchTimeHasGone) {
  UIMessageBoxAutoreturn box;
  box.Create("%d seconds", 2500);
  ProcessAt(box, 0);
  EXPECT_EQ(box.m_bar->m_percent, 16) << "counted from the start of the whole seconds";
  ProcessAt(box, 1000);
  EXPECT_EQ(box.m_bar->m_percent, 50);
  box.SendMsg(nullptr, UM_ENTER);
  EXPECT_EQ(TakeAnswer(), kBtnCancel);
}

TEST_F(MessageBox, ClosesItselfWhenNobodyWaits) {
  const auto make = [&](std::uint32_t timeout) {
    auto* box = new UIMessageBox;
    box->Create("Done.", UIMessageBox::kOk, true, timeout, "Message", 280, 120, 0);
    m_windows.AddWindow(box);
    return box;
  };
  UIMessageBox* box = make(0);
  box->SendMsg(nullptr, UM_ESCAPE);
  EXPECT_TRUE(m_windows.m_deleteList.empty());
  box->SendMsg(nullptr, UM_ENTER);
  UIMessageBox* timed = make(1000);
  ProcessAt(*timed, 1000);
  EXPECT_EQ(m_windows.m_deleteList, std::list<UIWindow*>({box, timed}));
  EXPECT_EQ(TakeAnswer(), 0) << "another box may wait for its own answer";
}
