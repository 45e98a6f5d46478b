#include "ui/edits/edit_ctrl3.h"

#include <gtest/gtest.h>

#include "app/client_info.h"
#include "app/language/language.h"
#include "base/keys.h"
#include "platform/window/window.h"
#include "ui/controls/scroll_bar.h"
#include "ui/edits/edit_ruler.h"
#include "ui/listener.h"
#include "ui/window_mgr.h"

namespace {

class EditCtrl3 : public testing::Test {
 protected:
  void SetUp() override {
    g_serviceType = kServiceKorea;
    SetupLanguage();
    edit = parent.MakeChild<UIEditCtrl3>(0, 0, 120, 3 * 14);
    edit->m_maxLength = 1000;
  }
  // The text with the caret at "|".
  void Start(std::string text) {
    const int caret = static_cast<int>(text.find('|'));
    edit->SetText(text.erase(caret, 1));
    UIWindowMgr::GetInstance().SetFocusEdit(edit);
    GetLanguage()->SetSelection(caret, caret);
    edit->OnDraw();
  }
  std::string Get() {
    std::string text = edit->GetText();
    return text.insert(edit->m_caret, "|");
  }
  void Press(int key) {
    edit->SendMsg(nullptr, UM_KEYDOWN, key);
    if (key == kKeyBackspace) GetLanguage()->OnChar(kKeyBackspace);
  }

  Listener parent;
  UIEditCtrl3* edit = nullptr;
};

}  // namespace

TEST_F(EditCtrl3, TakesLineBreaksAsOneLetter) {
  struct Case {
    const char* before;
    int key;
    const char* after;
  };
  for (const Case& c :
       {Case{"가\r\n|나", kKeyBackspace, "가|나"}, Case{"가|\r\n나", kKeyDelete, "가|나"},
        Case{"가\r\n|나", kKeyLeft, "가|\r\n나"}, Case{"가|\r\n나", kKeyRight, "가\r\n|나"},
        Case{"가\r\n나나|나\r\n", kKeyHome, "가\r\n|나나나\r\n"}, Case{"|가나\r\n", kKeyEnd, "가나|\r\n"},
        Case{"가\r\n나|", kKeyBackspace, "가\r\n|"}, Case{"가\r\n|", kKeyRight, "가\r\n|"}}) {
    Start(c.before);
    Press(c.key);
    EXPECT_EQ(Get(), c.after) << c.before << ", " << c.key;
  }
  Start("가|나");
  edit->SendMsg(nullptr, UM_ENTER);
  EXPECT_EQ(Get(), "가\r\n|나");
  edit->m_enterSends = 1;
  edit->SendMsg(nullptr, UM_ENTER);
  EXPECT_EQ(Get(), "가\r\n|나");
  EXPECT_EQ(parent.Take(), (std::vector<Listener::Heard>{{UM_ENTER}}));
  platform::HoldKey(kKeyShift, true);
  edit->SendMsg(nullptr, UM_ENTER);
  platform::HoldKey(kKeyShift, false);
  EXPECT_EQ(Get(), "가\r\n\r\n|나");
}

TEST_F(EditCtrl3, ArrowsKeepTheirPlaceAcross) {
  Start("iiiiiiiiii\r\nWWWW|W\r\ni");
  edit->SendMsg(nullptr, UM_ARROWUP);
  const int column = EditRuler({}, "iiiiiiiiii").GetNearestByte(EditRuler({}, "WWWW").GetWidth());
  edit->GetText();
  EXPECT_EQ(edit->m_caret, column);
  edit->SendMsg(nullptr, UM_ARROWUP);
  edit->GetText();
  EXPECT_EQ(edit->m_caret, column) << "there is nothing above";
  edit->SendMsg(nullptr, UM_ARROWDOWN);
  EXPECT_EQ(Get(), "iiiiiiiiii\r\nWWWW|W\r\ni") << "back to where it came from";
  edit->SendMsg(nullptr, UM_ARROWDOWN);
  EXPECT_EQ(Get(), "iiiiiiiiii\r\nWWWWW\r\ni|");
}

TEST_F(EditCtrl3, CaretGoesWhereThePlayerClicks) {
  edit->SetText("가나다\r\n라마바");
  edit->OnLBtnDown(3 + EditRuler({}, "라마").GetWidth(), 20);
  EXPECT_EQ(Get(), "가나다\r\n라마|바");
  EXPECT_EQ(edit->m_anchor, edit->m_caret);
  edit->OnLBtnDown(119, 5);
  EXPECT_EQ(Get(), "가나다|\r\n라마바");
}

TEST_F(EditCtrl3, WrapsAndScrolls) {
  std::string text;
  for (int i = 0; i < 80; ++i) text += "가";
  Start(text + "|");
  const int lines = static_cast<int>(edit->m_lines.size());
  ASSERT_GT(lines, 6);
  EXPECT_EQ(edit->m_firstLine, lines - 3) << "the caret is seen";
  edit->OnWheel(120);
  edit->OnDraw();
  EXPECT_EQ(edit->m_firstLine, lines - 6) << "the view stays where the player puts it";

  for (int i = 0; i < lines; ++i) edit->SendMsg(nullptr, UM_ARROWUP);
  Press(kKeyEnd);
  edit->GetText();
  EXPECT_EQ(edit->m_caret, static_cast<int>(edit->m_lines[0].size()));
  Press(kKeyHome);
  edit->GetText();
  EXPECT_EQ(edit->m_caret, 0);

  Start("1\r\n2\r\n3|\r\n4");
  EXPECT_EQ(edit->m_scrollBarShown, 0) << "for a single line more there is no bar yet";
  Press(kKeyRight);
  edit->OnDraw();
  EXPECT_EQ(edit->m_firstLine, 1);
  EXPECT_EQ(edit->m_scrollBarShown, 1);
  edit->Resize(120, 5 * 14);
  edit->OnDraw();
  EXPECT_EQ(edit->m_firstLine, 0);
}

TEST_F(EditCtrl3, StaysFilledWhileItsTextShrinks) {
  Start("1\r\n2\r\n3\r\n4\r\n5\r\n6\r\n7\r\n8|");
  for (int i = 0; i < 4; ++i) Press(kKeyBackspace);
  edit->OnDraw();
  EXPECT_EQ(edit->m_firstLine, 3);
}

TEST_F(EditCtrl3, RefusesABreakThatDoesntFit) {
  edit->m_maxLength = 4;
  edit->m_enterSends = 0;
  Start("abc|");
  edit->SendMsg(nullptr, UM_ENTER);
  EXPECT_EQ(Get(), "abc|");
}
