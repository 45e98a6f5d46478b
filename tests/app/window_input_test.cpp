#include "app/window_input.h"

#include <gtest/gtest.h>

#include "app/app_window.h"
#include "app/client_info.h"
#include "app/language/language.h"
#include "platform/window/window.h"
#include "ui/manager/input_windows.h"
#include "ui/window.h"
#include "ui/window_mgr.h"

TEST(WindowInput, ShowsWhatTheInputMethodHoldsAndOffers) {
  using Kind = platform::Event::Kind;
  g_serviceType = kServiceTaiwan;
  SetupLanguage();
  AddInputWindows();
  UIWindowMgr& windows = UIWindowMgr::GetInstance();
  platform::Event event;
  const auto send = [&](Kind kind) {
    event.kind = kind;
    platform::PushEvent(event);
    ProcessMessages();
  };

  event.key = 'A';
  send(Kind::HeldKey);
  EXPECT_TRUE(windows.GetWindow(kWndKeyStroke));
  event.key = 8;
  send(Kind::HeldKey);
  EXPECT_FALSE(windows.GetWindow(kWndKeyStroke));

  // Nine fit on a page: the tenth stands alone on the second.
  event.candidates.assign(10, "word");
  send(Kind::CandidatesOpen);
  ASSERT_TRUE(windows.GetWindow(kWndCandidate));
  windows.GetWindow(kWndCandidate)->DrawChildren(false);
  const int fullWidth = windows.GetWindow(kWndCandidate)->m_w;
  event.selection = 9;
  send(Kind::CandidatesChange);
  windows.GetWindow(kWndCandidate)->DrawChildren(false);
  EXPECT_LT(windows.GetWindow(kWndCandidate)->m_w, fullWidth / 4);
  send(Kind::CandidatesClose);
  EXPECT_FALSE(windows.GetWindow(kWndCandidate));
  windows.RemoveAllWindows();
}

// Where texts carry tags, each keyboard writes in its own code page.
TEST(WindowInput, ALetterTellsItsKeyboard) {
  g_serviceType = kServiceGermany;
  SetupLanguage();
  CLanguage& line = *GetLanguage();
  UIWindowMgr::GetInstance().m_keyToText = 1;
  const struct {
    const char *typed, *text, *tag;
  } cases[] = {{"\xC3\xA4", "\xE4", "|00"},
               {"\xD0\xBC\xD0\xB8\xD1\x80", "\xEC\xE8\xF0", "|cc"},
               {"\xF0\x9F\x98\x80", "?", "|cc"},  // no keyboard writes it
               {"\xED\x95\x9C", "\xC7\xD1", "|81"},
               {"\xC3\xA4", "\xE4", "|00"}};
  for (const auto& test : cases) {
    line.SetInputText("");
    platform::Event event;
    event.kind = platform::Event::Kind::CompositionResult;
    event.text = test.typed;
    platform::PushEvent(event);
    ProcessMessages();
    EXPECT_EQ(line.GetText(), test.text);
    EXPECT_EQ(line.GetCharsetTag(0), test.tag);
  }
}
