#include <gtest/gtest.h>

#include "app/app_window.h"
#include "app/mouse_device.h"
#include "platform/window/window.h"
#include "shown_boxes.h"
#include "ui/dialogs/message_box.h"
#include "ui/edits/edit_ctrl.h"
#include "ui/input/keys.h"
#include "ui/run_in_mode.h"
#include "ui/test_wnd.h"
#include "ui/text/text_viewer.h"

namespace {

class ModalBoxes : public testing::Test, public WindowMgrFixture {
 protected:
  ModalBoxes() {
    windows.AddWindowSpecs({{.id = kWndItem, .make = New<TestWnd>, .size = {640, 480}},
                            {.id = kWndOption, .make = New<TestWnd>},
                            {.id = kWndNotice, .make = New<TestWnd>, .flags = WindowSpec::kAlwaysNew}});
    item = Make(kWndItem);
  }
  ~ModalBoxes() override { g_isQuitRequested = 0; }

  // Asks a question and does `frame` meanwhile.
  int Ask(const std::function<void()>& frame, int kind = 2, bool isFirstDefault = true) {
    int answer = 0;
    RunInMode(
        kLoginMode, [&] { answer = windows.ErrorMsg("질문", kind, isFirstDefault); }, frame);
    return answer;
  }
  void Press(int key) { windows.ProcessKeyDown(key, 0, true); }

  TestWnd* item;
};

}  // namespace

TEST_F(ModalBoxes, KeysAnswer) {
  const struct {
    int kind;
    bool isFirstDefault;
    int enter, esc;
  } kCases[] = {{UIMessageBox::kOk, true, kBtnOk, kBtnNo},
                {1, true, kBtnCancel, kBtnNo},
                {UIMessageBox::kOkCancel, true, kBtnYes, kBtnNo},
                {UIMessageBox::kOkCancel, false, kBtnNo, kBtnNo},
                {UIMessageBox::kCancel, true, kBtnCancel, kBtnNo}};
  for (const auto& c : kCases) {
    EXPECT_EQ(Ask([&] { Press(kKeyEnter); }, c.kind, c.isFirstDefault), c.enter) << c.kind;
    EXPECT_EQ(Ask([&] { Press(kKeyEsc); }, c.kind, c.isFirstDefault), c.esc) << c.kind;
  }
}

// Who writes hasn't seen the box: the Enter behind his words isn't meant for it.
TEST_F(ModalBoxes, AWordAnswersNothing) {
  const auto press = [](int key) {
    platform::Event event;
    event.key = key;
    platform::PushEvent(event);
    ProcessMessages();
  };
  const auto write = [&] {
    press('H');
    press('I');
    press(kKeyEnter);
    EXPECT_EQ(windows.m_modalResult, 0);
    press(kKeyEnter);
  };
  EXPECT_EQ(Ask(write), kBtnYes);
}

TEST_F(ModalBoxes, NothingElseHearsTheMouse) {
  windows.SetCapture(item);
  CMouseDevice& mouse = CMouseDevice::GetInstance();
  mouse.m_x = 5, mouse.m_y = 5;
  TestWnd::TakeLog();
  Ask([&] {
    mouse.m_leftState = CMouseDevice::kPressed;
    EXPECT_EQ(windows.ProcessInput(), 1) << "nor does the world";
    Press(kKeyTab);
    Press(kKeyLeft);
    Press(kKeyEsc);
  });
  mouse = CMouseDevice();
  EXPECT_EQ(TestWnd::TakeLog(), "8 up -1,-1|") << "only that its press is over";
  EXPECT_EQ(windows.GetCapture(), nullptr);
}

TEST_F(ModalBoxes, AWindowThatIsDraggedIsPutDown) {
  auto* frame = new UIFrameWnd;
  frame->Create(100, 100);
  windows.AddWindow(frame);
  frame->OnLBtnDown(5, 5);
  Ask([&] { Press(kKeyEsc); });
  EXPECT_EQ(frame->m_targetAlpha, 255u);
  EXPECT_EQ(windows.GetCapture(), nullptr);
}

// The answers of a server, say, may ask for it.
TEST_F(ModalBoxes, WhatShouldCloseMeanwhileClosesAfterwards) {
  Make(kWndOption);
  UIWindow* notice = Make(kWndNotice);
  Ask([&] {
    for (const int id : {kWndItem, kWndOption, kWndNotice}) EXPECT_FALSE(windows.DeleteWindow(id));
    EXPECT_EQ(windows.GetWindow(kWndItem), item);
    EXPECT_TRUE(Make(kWndOption)) << "asked for again, it stays";
    EXPECT_NE(Make(kWndNotice), notice);
    windows.ProcessInput();
    Press(kKeyEsc);
  });
  EXPECT_EQ(windows.GetWindow(kWndItem), nullptr);
  EXPECT_NE(windows.GetWindow(kWndOption), nullptr);
  EXPECT_NE(windows.GetWindow(kWndNotice), nullptr);
  windows.ProcessInput();
  EXPECT_EQ(windows.m_windowList.size(), 2u) << "the box and the first notice are gone too";
}

// A trader's question for an amount, say: Enter would answer it before anything is typed there.
TEST_F(ModalBoxes, AWindowThatComesMeanwhileKeepsTheKeyboard) {
  const auto addEdit = [](UIWindow* window) {
    auto* edit = new UIEditCtrl;
    edit->Create(50, 16);
    edit->Move(5, 5);
    window->AddChild(edit);
    return edit;
  };
  windows.SetFocusEdit(addEdit(item));
  const UIWindow *asked = nullptr, *offered = nullptr;
  Ask([&] {
    UIEditCtrl* edit = addEdit(Make(kWndOption));
    windows.SetFocusEdit(edit);
    asked = edit;
    Press(kKeyEsc);
  });
  EXPECT_EQ(windows.GetFocusEdit(), asked);
  Ask([&] {
    UIEditCtrl* edit = addEdit(Make(kWndNotice));
    windows.m_isServersTurn = true;
    windows.OfferFocus(edit);
    windows.m_isServersTurn = false;
    offered = edit;
    Press(kKeyEsc);
  });
  EXPECT_NE(windows.GetFocusEdit(), offered) << "a stranger's whisper doesn't ask";
}

TEST_F(ModalBoxes, ASecondQuestionIsAnsweredAtOnce) {
  Ask([&] {
    EXPECT_EQ(windows.ErrorMsg("나중에", UIMessageBox::kOkCancel, true, true), kBtnCancel);
    EXPECT_EQ(static_cast<UIMessageBox*>(windows.m_modalWnd)->m_viewer->GetAllText(), "나중에");
    Press(kKeyEsc);
  });
}

TEST_F(ModalBoxes, EndWithoutAnAnswer) {
  EXPECT_EQ(Ask([] { g_isQuitRequested = 1; }), kBtnOk);
  g_isQuitRequested = 0;
  EXPECT_EQ(Ask([&] { windows.RemoveAllWindows(); }), kBtnOk);
  ShownBoxes boxes;
  EXPECT_EQ(windows.ErrorMsg("no mode", UIMessageBox::kOk), kBtnOk);
  EXPECT_EQ(boxes.Texts(), "no mode|") << "the desktop shows it";
}

TEST_F(ModalBoxes, SixBoxesMayWaitForNobody) {
  ShownBoxes boxes;
  const auto show = [&] { windows.MsgBox("text", 0, true, 0, "", 280, 120, ""); };
  for (int i = 0; i < 7; ++i) show();
  EXPECT_EQ(boxes.Texts(), "Max MessageBox Count|");
  windows.m_msgBoxes.front()->SendMsg(nullptr, UM_COMMAND, kBtnOk);
  windows.ProcessInput();
  show();
  EXPECT_EQ(windows.m_msgBoxes.size(), 6u) << "one that was closed makes room";
  EXPECT_EQ(boxes.Texts(), "Max MessageBox Count|");
}
