#include "base/keys.h"
#include "ui/text/text_viewer.h"
#include "windows/window_desk.h"

namespace {

struct SayDialogWnd : WindowDesk {
  void Say(const char* text) { Open(kWndSayDialog).SendMsg(nullptr, UM_SAY, ToMsgArg(text), 7); }
  std::vector<std::string> GetLines() { return Find<UITextViewer>(kWndSayDialog).m_items; }
};

TEST_F(SayDialogWnd, GoesOnByMouseAndEndsByEnter) {
  Say("Good morning.");
  windows.Tell(kWndSayDialog, UM_SHOWNEXT);
  Look("say_dialog");
  Push(kWndSayDialog, kBtnNext);
  EXPECT_EQ(TakeAsked(), "22 7 174|");

  Say("Good night.");
  EXPECT_EQ(GetLines(), std::vector<std::string>{"Good night."});
  windows.Tell(kWndSayDialog, UM_SHOWCLOSE);
  Press(kKeyEnter);
  EXPECT_EQ(TakeAsked(), "89 7 157|");
}

TEST_F(SayDialogWnd, ComesBackWithAReplaysSnapshot) {
  Say("One.");
  Say("Two.");
  const Bytes snapshot = windows.MakeWindowStateChunks();
  windows.RemoveAllWindows();
  windows.RestoreWindowStates(snapshot);
  EXPECT_EQ(GetLines(), (std::vector<std::string>{"One.", "Two."}));
}

}  // namespace
