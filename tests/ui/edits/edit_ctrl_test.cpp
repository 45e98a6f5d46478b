#include "ui/edits/edit_ctrl.h"

#include <gtest/gtest.h>

#include "app/client_info.h"
#include "app/language/language.h"
#include "base/clock.h"
#include "base/keys.h"
#include "platform/window/window.h"
#include "render/dc/dc.h"
#include "ui/edits/chat_edit_ctrl.h"
#include "ui/edits/edit_ctrl3.h"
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
  const auto getCaretPlace = [&] {
    const EditRuler ruler({}, edit.GetText());
    return ruler.GetPlace(edit.m_caret) - ruler.GetPlace(edit.m_scrollOffset);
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
  edit.OnLBtnDblClk(3 + EditRuler({}, "가").GetWidth() + 2, 5);
  edit.GetText();
  EXPECT_EQ(edit.m_caret, 2) << "the caret goes where the player clicks twice";
  edit.m_maskChar = '*';
  edit.OnLBtnDblClk(3 + EditRuler({}, "***").GetWidth(), 5);
  edit.GetText();
  EXPECT_EQ(edit.m_caret, 2) << "never into a letter";
}

TEST_F(EditCtrl, OneLineTakesNoLineEnds) {
  ASSERT_TRUE(platform::OpenWindow({}));
  ASSERT_TRUE(platform::SetClipboardText("a\nb\tc\x01"));
  UIEditCtrl& line = Add();
  auto& lines = Add<UIEditCtrl3>();
  for (UIEditCtrl* edit : {&line, static_cast<UIEditCtrl*>(&lines)}) {
    Focus(*edit);
    GetLanguage()->PasteFromClipboard();
  }
  EXPECT_EQ(line.GetText(), "abc");
  EXPECT_EQ(lines.GetText(), "a\r\nbc");
}

// Caret, selection and clicks go with the letters, in fields of one line and of many.
TEST_F(EditCtrl, ArabicRunsFromTheRight) {
  g_serviceType = kServiceUae;
  SetupLanguage();
  const std::string word = "\xE3\xD1\xCD\xC8\xC7";
  const int size = static_cast<int>(word.size()), width = EditRuler({}, word).GetWidth();
  for (UIEditCtrl* edit : {&Add(word), static_cast<UIEditCtrl*>(&Add<UIEditCtrl3>(word))}) {
    Focus(*edit);
    const auto draw = [edit](int anchor, int caret, bool isCaretLit) {
      GetLanguage()->SetSelection(anchor, caret);
      FreezeClock(isCaretLit ? 1000 : 1500);
      edit->OnDraw();
      const std::uint32_t* bits = edit->m_dc->GetBits();
      return std::vector<std::uint32_t>(bits, bits + edit->m_w * edit->m_h);
    };
    // The columns that differ from those of the bare text, as their middle.
    const auto find = [&](int anchor, int caret) {
      const auto bare = draw(0, 0, false), now = draw(anchor, caret, anchor == caret);
      int left = edit->m_w, right = 0;
      for (std::size_t i = 0; i < bare.size(); ++i) {
        if (bare[i] == now[i]) continue;
        left = std::min(left, static_cast<int>(i) % edit->m_w);
        right = std::max(right, static_cast<int>(i) % edit->m_w);
      }
      return (left + right) / 2;
    };
    EXPECT_NEAR(find(0, 0), 3 + width, 3);
    EXPECT_NEAR(find(size, size), 3, 3);
    EXPECT_GT(find(0, 1), 3 + width / 2) << "the first letter is selected where it stands";
    edit->OnLBtnDblClk(3 + width - 1, 5);
    edit->GetText();
    EXPECT_EQ(edit->m_caret, 0);
    edit->OnLBtnDblClk(4, 5);
    edit->GetText();
    EXPECT_EQ(edit->m_caret, size);
  }

  // A long text shows its beginning at the right, and at the left what is being typed.
  UIEditCtrl& edit = Add();
  Focus(edit);
  for (int i = 0; i < 10; ++i) Type(word);
  const auto getCaretPlace = [&] {
    const EditRuler ruler({}, edit.GetText());
    return ruler.GetDistance(edit.m_caret) - (edit.m_scrollOffset > 0 ? ruler.GetDistance(edit.m_scrollOffset) : 0);
  };
  EXPECT_GT(getCaretPlace(), 60);
  EXPECT_LE(getCaretPlace(), 85);
  edit.OnLBtnDblClk(3, 5);
  edit.GetText();
  EXPECT_EQ(edit.m_caret, 10 * size);
  GetLanguage()->OnKeyDown(kKeyHome);
  edit.GetText();
  edit.OnLBtnDblClk(90, 5);
  edit.GetText();
  EXPECT_EQ(edit.m_caret, 0);
  ResumeClock();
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
