#include "ui/buttons/button.h"

#include <gtest/gtest.h>

#include "replay/replay_mgr.h"
#include "ui/buttons/check_box.h"
#include "ui/controls/static_text.h"
#include "ui/frame_window.h"
#include "ui/listener.h"
#include "ui/window_mgr.h"

namespace {

using Heard = std::vector<Listener::Heard>;

constexpr int kNormal = 0, kHover = 1, kPressed = 2;

}  // namespace

TEST(Button, ClicksWhereItWasPressedAndLetGo) {
  Listener parent;
  auto* button = parent.MakeChild<UIButton>(10, 10, 40, 20);
  auto* other = parent.MakeChild<UIButton>(60, 10, 40, 20);
  button->m_id = 7, button->m_value = 3;

  button->OnMouseMove(5, 5);
  EXPECT_EQ(button->m_state, kHover);
  button->OnGlobalMouseMove(51, 10);
  EXPECT_EQ(button->m_state, kNormal);

  button->OnLBtnDown(5, 5);
  button->OnMouseMove(45, 5);
  EXPECT_EQ(button->m_state, kNormal) << "held, but the mouse has left it";
  button->OnMouseMove(39, 19);
  EXPECT_EQ(button->m_state, kPressed);
  other->OnLBtnUp(5, 5);
  EXPECT_EQ(parent.Take(), Heard{}) << "it wasn't pressed";
  button->OnLBtnUp(39, 19);
  EXPECT_EQ(button->m_state, kHover);
  EXPECT_EQ(parent.Take(), (Heard{{UM_COMMAND, 7, 3}}));

  button->OnLBtnDown(5, 5);
  button->OnLBtnUp(40, 5);
  EXPECT_EQ(button->m_state, kNormal);
  button->OnLBtnDown(5, 5);
  button->SetDisable(true);
  button->OnLBtnUp(5, 5);
  EXPECT_EQ(UIWindowMgr::GetInstance().GetCapture(), nullptr) << "disabled under the finger";
  button->OnLBtnDown(5, 5);
  button->OnLBtnUp(5, 5);
  EXPECT_EQ(parent.Take(), Heard{});
}

TEST(Button, MayCloseItsWindow) {
  // Its command deletes the whole window, as closing at once does.
  struct Closing : Listener {
    MsgArg SendMsg(UIWindow*, int, MsgArg, MsgArg, MsgArg, MsgArg) override {
      delete this;
      return 0;
    }
  };
  auto* window = new Closing;
  auto* button = window->MakeChild<UIButton>(0, 0, 40, 20);
  button->OnLBtnDown(5, 5);
  button->OnLBtnUp(5, 5);
  EXPECT_EQ(UIWindowMgr::GetInstance().GetCapture(), nullptr);
}

TEST(Button, SpriteButtonsClickInFramesToo) {
  struct Frame : UIFrameWnd {
    MsgArg SendMsg(UIWindow*, int message, MsgArg val1, MsgArg, MsgArg, MsgArg) override {
      if (message == UM_COMMAND) clicked = static_cast<int>(val1);
      return 0;
    }
    int clicked = 0;
  } frame;
  frame.Create(100, 100);
  auto* button = frame.MakeChild<UISpriteButton>(10, 10, 40, 20);
  button->m_id = 7;
  button->OnLBtnDown(5, 5);
  button->OnLBtnUp(5, 5);
  EXPECT_EQ(frame.clicked, 7);
  EXPECT_EQ(frame.m_targetAlpha, 255u) << "the frame isn't dragged any more";
}

TEST(CheckBox, TellsItsState) {
  Listener parent;
  auto* box = parent.MakeChild<UICheckBox>(0, 0, 12, 12);
  box->m_sendExtraMsg = 1, box->m_extraMsgValue = 5;
  box->OnLBtnDown(1, 1);
  EXPECT_EQ(parent.Take(), (Heard{{UM_COMMAND, kCheckBox, 1}, {UM_CLICKVALUE, 5}}));
  g_isReplayPlayback = 1;
  box->OnLBtnDown(1, 1);
  g_isReplayPlayback = 0;
  box->m_disabled = 1;
  box->OnLBtnDown(1, 1);
  EXPECT_EQ(parent.Take(), Heard{});
  EXPECT_EQ(box->m_state, 1);
}

TEST(StaticText, CutsWhatIsTooLong) {
  UIStaticText label;
  label.Create(label.GetTextWidth("가나..."), 12);
  struct Case {
    const char *text, *shown;
  };
  for (const Case& c : {Case{"가나", "가나"}, Case{"가나다라", "가나..."}}) {
    label.SetTextWithEllipsis(c.text);
    EXPECT_EQ(label.m_text, c.shown);
    EXPECT_EQ(label.GetText(), c.text);
    EXPECT_EQ(label.m_isCut, label.m_text != label.GetText());
  }
  label.Resize(3, 12);
  label.SetTextWithEllipsis("word");
  EXPECT_EQ(label.m_text, "w...");
  label.SetTextFitted("w");
  label.SetTextAndFit("a longer word");
  EXPECT_EQ(label.m_w, label.GetTextWidth("a longer word") + 2);
}
