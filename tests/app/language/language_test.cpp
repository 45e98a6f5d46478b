#include "app/language/language.h"

#include <gtest/gtest.h>

#include "app/client_info.h"
#include "app/language/language_tc.h"
#include "base/code_page.h"
#include "platform/window/window.h"

namespace {

constexpr int kBackspace = 8, kShift = 16, kCtrl = 17, kEnd = 35, kHome = 36, kLeft = 37, kRight = 39, kInsert = 45,
              kDelete = 46;

platform::Event MakeEvent(platform::Event::Kind kind, const std::string& text = {}) {
  platform::Event event;
  event.kind = kind;
  event.text = text;
  return event;
}

// Presses keys; Shift and Ctrl are held while the keys after them are pressed.
void Press(CLanguage& line, std::initializer_list<int> keys) {
  for (const int key : keys) {
    if (key == kShift || key == kCtrl) {
      platform::HoldKey(key, true);
    } else {
      line.OnKeyDown(key);
    }
  }
  platform::HoldKey(kShift, false);
  platform::HoldKey(kCtrl, false);
}

class Language : public testing::Test {
 protected:
  void SetUp() override {
    g_serviceType = kServiceKorea;
    SetupLanguage();
  }
};

}  // namespace

TEST_F(Language, EditsWholeLetters) {
  struct Case {
    const char* what;
    std::initializer_list<int> keys;
    const char* text;
    int anchor, caret;
  };
  const Case cases[] = {
      {"the caret steps over a letter of two bytes", {kLeft}, "a가b", 3, 3},
      {"shift selects", {kShift, kLeft, kLeft}, "a가b", 4, 1},
      {"delete takes the letter after the caret", {kHome, kRight, kDelete}, "ab", 1, 1},
      {"delete at the end does nothing", {kDelete}, "a가b", 4, 4},
      {"shift and end select the line", {kHome, kShift, kEnd}, "a가b", 0, 4},
      {"ctrl and shift paste nothing with C", {kHome, kCtrl, kShift, 'C'}, "a가b", 0, 0},
  };
  for (const Case& test : cases) {
    CLanguage line;
    line.InsertText("a가b");
    Press(line, test.keys);
    int anchor = 0, caret = 0;
    line.GetSelection(anchor, caret);
    EXPECT_EQ(line.GetText(), test.text) << test.what;
    EXPECT_EQ(anchor, test.anchor) << test.what;
    EXPECT_EQ(caret, test.caret) << test.what;
  }
}

// Nothing comes between a letter and the marks that stand on it.
TEST_F(Language, LettersKeepTheirMarks) {
  struct Case {
    int service;
    const char8_t* text;  // a letter with a mark and one more letter
    std::size_t first, withoutMark;
  };
  const Case cases[] = {{kServiceVietnam, u8"\u1EA1b", 2, 0},
                        {kServiceThai, u8"\u0E17\u0E35\u0E48\u0E01", 3, 2},
                        {kServiceUae, u8"\u0628\u064E\u0645", 2, 1}};
  for (const Case& test : cases) {
    g_serviceType = test.service;
    SetupLanguage();
    CLanguage& line = *GetLanguage();
    const std::string text = FromUtf8(reinterpret_cast<const char*>(test.text), g_codePage);
    const auto press = [&](std::initializer_list<int> keys) {
      line.SetInputText(text);
      Press(line, keys);
      line.OnChar('-');
      return line.GetText();
    };
    const std::string first = text.substr(0, test.first), second = text.substr(test.first);
    EXPECT_EQ(press({kLeft}), first + '-' + second) << test.service;
    EXPECT_EQ(press({kLeft, kLeft}), '-' + text) << test.service;
    EXPECT_EQ(press({kHome, kRight}), first + '-' + second) << test.service;
    EXPECT_EQ(press({kHome, kDelete}), '-' + second) << test.service;
    line.SetInputText(first);
    line.OnChar(kBackspace);
    EXPECT_EQ(line.GetText(), text.substr(0, test.withoutMark)) << test.service << ": as it was typed";
  }
}

TEST_F(Language, TypedTextReplacesTheSelection) {
  CLanguage line;
  for (const char c : std::string("hello\t\x1B\r")) line.OnChar(c);
  EXPECT_EQ(line.GetText(), "hello");
  line.SetSelection(-5, 99);
  line.OnChar('x');
  line.OnChar(kBackspace);
  line.OnChar(kBackspace);
  EXPECT_EQ(line.GetText(), "");
}

TEST_F(Language, ComposesInEveryService) {
  struct Case {
    int service;
    const char* utf8;
  };
  const Case cases[] = {{kServiceKorea, "\xED\x95\x9C\xEA\xB8\x80"},
                        {kServiceAmerica, "caf\xC3\xA9"},
                        {kServiceJapan, "\xE6\x97\xA5\xE6\x9C\xAC"},
                        {kServiceChina, "\xE4\xB8\xAD\xE6\x96\x87"},
                        {kServiceTaiwan, "\xE4\xB8\xAD\xE6\x96\x87"},
                        {kServiceThai, "\xE0\xB9\x84\xE0\xB8\x97\xE0\xB8\xA2"},
                        {kServiceRussia, "\xD0\xBC\xD0\xB8\xD1\x80"},
                        {kServiceVietnam, "Vi\xE1\xBB\x87t"},
                        {kServiceChile,
                         "ma\xC3\xB1"
                         "ana"},
                        {kServiceUae, "\xD8\xB3\xD9\x84\xD8\xA7\xD9\x85"}};
  using Kind = platform::Event::Kind;
  for (const Case& test : cases) {
    g_serviceType = test.service;
    SetupLanguage();
    CLanguage& line = *GetLanguage();
    const std::string expected = FromUtf8(test.utf8, g_codePage);
    line.SetInputText("old");
    line.SetSelection(0, 3);
    EXPECT_TRUE(line.OnImeMessage(MakeEvent(Kind::CompositionStart)));
    EXPECT_TRUE(line.OnImeMessage(MakeEvent(Kind::CompositionChange, test.utf8)));
    EXPECT_EQ(line.GetText(), "");
    EXPECT_EQ(line.GetDisplayText(), expected) << test.service;
    EXPECT_TRUE(line.OnImeMessage(MakeEvent(Kind::CompositionResult, test.utf8)));
    EXPECT_TRUE(line.OnImeMessage(MakeEvent(Kind::CompositionEnd)));
    EXPECT_EQ(line.GetDisplayText(), expected) << test.service;
    EXPECT_EQ(expected.find('?'), expected.npos) << test.service;
  }
  EXPECT_FALSE(GetLanguage()->OnImeMessage(MakeEvent(Kind::KeyDown)));
}

TEST_F(Language, KeepsCandidatesForTheirWindow) {
  CLanguage line;
  platform::Event event = MakeEvent(platform::Event::Kind::CandidatesOpen);
  event.candidates = {"\xEA\xB0\x80", "b"};
  event.selection = 1;
  event.pageSize = 20;
  line.OnImeMessage(event);
  EXPECT_EQ(line.m_candidateCount, 2);
  EXPECT_EQ(line.m_candidateSelection, 1);
  EXPECT_EQ(line.m_candidatePageSize, 9);
  EXPECT_EQ(line.GetCandidate(0), "가");
  EXPECT_EQ(line.GetCandidate(2), "");
  line.OnImeMessage(MakeEvent(platform::Event::Kind::CandidatesClose));
  EXPECT_EQ(line.GetCandidate(0), "");
}

TEST_F(Language, CopiesPastesAndCuts) {
  ASSERT_TRUE(platform::OpenWindow({}));
  CLanguage line;
  line.SetManyLines(true);
  line.InsertText("비밀\r\n!");
  Press(line, {kHome, kShift, kEnd});
  Press(line, {kCtrl, 'C'});
  EXPECT_EQ(platform::GetClipboardText(), "\xEB\xB9\x84\xEB\xB0\x80\n!");
  Press(line, {kCtrl, 'X'});
  EXPECT_EQ(line.GetText(), "");
  Press(line, {kShift, kInsert});
  EXPECT_EQ(line.GetText(), "비밀\r\n!");
  line.SetPasswordMode(true);
  line.SetSelection(0, 4);
  EXPECT_TRUE(line.CopyToClipboard());
  EXPECT_EQ(platform::GetClipboardText(), "****");
}

// A keyboard of another script writes in its own code page, and its texts carry the tag of that script.
TEST_F(Language, TagsNameTheScript) {
  g_serviceType = kServiceGermany;
  SetupLanguage();
  CLanguage& line = *GetLanguage();
  platform::Event event = MakeEvent(platform::Event::Kind::InputLanguage);
  event.value = 1 << 10 | 25;
  line.OnImeMessage(event);
  EXPECT_EQ(line.GetCharsetTag(0), "|cc");
  line.SetInputText("");
  line.OnImeMessage(MakeEvent(platform::Event::Kind::CompositionResult, "\xD0\xBC\xD0\xB8\xD1\x80"));
  EXPECT_EQ(line.GetText(), "\xEC\xE8\xF0");
  ASSERT_TRUE(platform::OpenWindow({}) && platform::SetClipboardText("\xCE\xB3\xCE\xB7 \xF0\x9F\x98\x80"));
  line.SetInputText("");
  line.PasteFromClipboard();
  EXPECT_EQ(line.GetText() + line.GetCharsetTag(0), "\xE3\xE7 ?|a1") << "most letters decide";
  g_serviceType = kServiceIndia;
  SetupLanguage();
  EXPECT_EQ(GetLanguage()->GetCharsetTag(0), "");
}

TEST_F(Language, ALetterOfAnotherScriptGarblesNothing) {
  using Kind = platform::Event::Kind;
  g_serviceType = kServiceGermany;
  SetupLanguage();
  CLanguage& line = *GetLanguage();
  const struct {
    const char8_t *before, *typed;
    int selected;  // letters from the line's start
    const char8_t* after;
    const char* tag;
  } kCases[] = {{u8"für", u8"ь", 0, u8"?für", "|00"},
                {u8"fur", u8"ь", 0, u8"ьfur", "|cc"},
                {u8"für", u8"ř", 0, u8"řfür", "|ee"},
                {u8"für", u8"ь", 2, u8"ьr", "|cc"}};
  const auto utf8 = [](const char8_t* text) { return reinterpret_cast<const char*>(text); };
  for (const auto& test : kCases) {
    platform::Event german = MakeEvent(Kind::InputLanguage);
    german.value = 7;
    line.OnImeMessage(german);
    line.SetInputText(FromUtf8(utf8(test.before), line.m_codePage));
    line.SetSelection(0, test.selected);
    line.FollowKeyboard(utf8(test.typed));
    line.OnImeMessage(MakeEvent(Kind::CompositionResult, utf8(test.typed)));
    EXPECT_EQ(ToUtf8(line.GetText(), line.m_codePage), utf8(test.after));
    EXPECT_EQ(line.GetCharsetTag(0), test.tag) << utf8(test.after);
  }
}

TEST_F(Language, ReadsPhoneticKeys) {
  CLanguageTC line;
  const auto type = [&](const char* keys) {
    while (*keys) line.OnProcessKey(*keys++);
  };
  type("183");  // an initial, a final, a tone
  EXPECT_EQ(line.GetCompositionText(), std::string("\xA3\x74\0\0\xA3\xAB\xA3\xBE", 8));
  type("Q");
  EXPECT_EQ(line.GetCompositionText(), std::string("\xA3\x75\0\0\xA3\xAB\xA3\xBE", 8));
  line.OnProcessKey(kBackspace);
  EXPECT_EQ(line.GetCompositionText(), std::string("\0\0\0\0\xA3\xAB\xA3\xBE", 8));
  EXPECT_EQ(line.GetCompositionLength(), 2);
  line.OnCompositionChanged();
  EXPECT_EQ(line.GetCompositionText(), std::string("\0\0\0\0\0\0\xA3\xBE", 8));
  line.OnEndComposition();
  line.OnProcessKey(112);
  EXPECT_EQ(line.GetCompositionLength(), 0);
}
