#include "ui/edits/edit_ctrl.h"

#include <gtest/gtest.h>

#include "app/client_info.h"
#include "app/language/language.h"
#include "base/keys.h"
#include "ui/edits/chat_edit_ctrl.h"
#include "ui/edits/edit_ctrl_var_id.h"
#include "ui/edits/edit_ruler.h"
#include "ui/edits/whisper_edit_ctrl.h"
#include "ui/listener.h"
#include "ui/window_mgr.h"

namespace {

using Heard = std::vector<Listener::Heard>;

class EditCtrl : public testing::Test {
 protected:
  void SetUp() override {
    g_serviceType = kServiceKorea;
    SetupLanguage();
  }
  template <class Edit = UIEditCtrl>
  Edit& Add(std::string_view text = {}) {
    auto* edit = parent.MakeChild<Edit>(0, 0, 100, 16);
    edit->SetText(text);
    return *edit;
  }
  static void Focus(UIWindow& edit) { UIWindowMgr::GetInstance().SetFocusEdit(&edit); }
  static void Type(std::string_view text) {
    for (const char c : text) GetLanguage()->OnChar(static_cast<std::uint8_t>(c));
  }

  Listener parent;
};

}  // namespace

TEST_F(EditCtrl, KeepsWholeLettersWithinItsLimit) {
  struct Case {
    const char *text, *kept;
  };
  UIEditCtrl& edit = Add();
  edit.m_maxLength = 10;
  for (const Case& c : {Case{"123456789가", "123456789 "}, Case{"12345678가나", "12345678가"}, Case{"가", "가"}}) {
    edit.SetText(c.text);
    EXPECT_EQ(edit.GetText(), c.kept);
  }
  edit.SetText("1234567890");
  Focus(edit);
  GetLanguage()->SetSelection(10, 10);
  Type("abc");
  EXPECT_EQ(edit.GetText(), "1234567890");
  Type("\b");
  EXPECT_EQ(edit.GetText(), "123456789") << "what didn't fit is gone";
}

TEST_F(EditCtrl, TextLivesInTheLineWhileFocused) {
  UIEditCtrl &first = Add("one"), &second = Add("two");
  first.OnLBtnDown(5, 5);
  Type("1");
  EXPECT_EQ(first.GetText(), "1") << "a click selects the whole text";
  second.OnLBtnDown(5, 5);
  GetLanguage()->OnKeyDown(kKeyLeft);
  EXPECT_EQ(first.GetText(), "1");
  GetLanguage()->m_compositionString = "가";
  EXPECT_EQ(second.GetText(), "tw가o") << "with what is being composed";
  GetLanguage()->m_compositionString.clear();
  UIWindowMgr::GetInstance().SetFocusEdit(nullptr);
  Type("x");
  EXPECT_EQ(second.GetText(), "two");
}

TEST_F(EditCtrl, EnterClearsOnlyItsOwnText) {
  struct Form : UIWindow {
    MsgArg SendMsg(UIWindow*, int, MsgArg, MsgArg, MsgArg, MsgArg) override {
      if (next) UIWindowMgr::GetInstance().SetFocusEdit(next);
      return 0;
    }
    UIWindow* next = nullptr;
  } form;
  form.Create(99, 99);
  auto* name = form.MakeChild<UIEditCtrl>(0, 0, 90, 16);
  auto* other = form.MakeChild<UIEditCtrl>(0, 20, 90, 16);
  name->SetText("name"), other->SetText("other");
  Focus(*name);
  name->SendMsg(nullptr, UM_ENTER);
  EXPECT_EQ(name->GetText(), "");
  form.next = other;
  name->SendMsg(nullptr, UM_ENTER);
  EXPECT_EQ(other->GetText(), "other");
}

TEST_F(EditCtrl, CaretStaysInView) {
  UIEditCtrl& edit = Add();
  Focus(edit);
  const EditRuler ruler({}, g_codePage);
  const auto getCaretPlace = [&] {
    const std::string text = edit.GetText();
    return ruler.GetPlace(text, edit.m_caret) - ruler.GetPlace(text, edit.m_scrollOffset);
  };
  for (int i = 0; i < 30; ++i) {
    Type("가b");
    EXPECT_LE(getCaretPlace(), 85);
  }
  EXPECT_GT(getCaretPlace(), 60) << "as much of the text as there is room for";
  for (int i = 0; i < 60; ++i) {
    GetLanguage()->OnKeyDown(kKeyLeft);
    EXPECT_GE(getCaretPlace(), 0);
  }
  EXPECT_EQ(edit.m_scrollOffset, 0);

  edit.SetText("가나다");
  edit.OnLBtnDblClk(3 + ruler.GetWidth("가") + 2, 5);
  edit.GetText();
  EXPECT_EQ(edit.m_caret, 2) << "the caret goes where the player clicks twice";
  edit.m_maskChar = '*';
  edit.OnLBtnDblClk(3 + ruler.GetWidth("***"), 5);
  edit.GetText();
  EXPECT_EQ(edit.m_caret, 2) << "never into a letter";
}

TEST_F(EditCtrl, ChatBringsBackWhatWasSaid) {
  auto& edit = Add<UIChatEditCtrl>();
  Focus(edit);
  const auto say = [&](const std::string& text) {
    edit.SetText(text);
    edit.StoreHistory();
  };
  for (const char* text : {"one", "two", "three"}) say(text);
  Type("typing");
  for (const char* text : {"three", "two", "one", "one"}) {
    edit.SendMsg(nullptr, UM_ARROWUP);
    EXPECT_EQ(edit.GetText(), text);
  }
  for (const char* text : {"two", "three", "typing", "typing"}) {
    edit.SendMsg(nullptr, UM_ARROWDOWN);
    EXPECT_EQ(edit.GetText(), text);
  }
  edit.SendMsg(nullptr, UM_ARROWUP);
  edit.SendMsg(nullptr, UM_ARROWUP);
  say("two again");
  EXPECT_EQ(edit.GetText(), "three") << "the line after it is offered";
  EXPECT_EQ(edit.m_history[1], "two again");

  edit.m_historyPos = 3;
  for (int i = 0; i < 28; ++i) say(std::to_string(i));
  EXPECT_EQ(edit.m_history.size(), 30u);
  EXPECT_EQ(edit.m_history.front(), "two again");
}

TEST_F(EditCtrl, WhisperNamesAreKeptOnce) {
  auto& edit = Add<UIWhisperEditCtrl>();
  for (const char* name : {"가희", "나리", "가희", ""}) {
    edit.SetText(name);
    Focus(edit);
    UIWindowMgr::GetInstance().SetFocusEdit(nullptr);
  }
  EXPECT_EQ(edit.m_history, (std::vector<std::string>{"가희", "나리"}));
  edit.SendMsg(nullptr, UM_ARROWUP);
  EXPECT_EQ(edit.GetText(), "나리");
}

TEST_F(EditCtrl, ReportsWhenThePlayerIsDone) {
  auto& edit = Add<UIEditCtrlVarId>("title");
  edit.m_id = 231;
  Focus(edit);
  edit.SendMsg(nullptr, UM_ENTER);
  UIWindowMgr::GetInstance().SetFocusEdit(nullptr);
  EXPECT_EQ(parent.Take(), (Heard{{UM_COMMAND, 231}, {UM_COMMAND, 231}}));
  EXPECT_EQ(edit.GetText(), "title");
}
