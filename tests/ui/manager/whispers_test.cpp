#include <gtest/gtest.h>

#include "base/text.h"
#include "data/client_context.h"
#include "ui/chat_wnd.h"
#include "ui/test_wnd.h"

namespace {

class Chat : public UIChatWnd {
 public:
  UIEditCtrl* GetInputEdit() const override { return nullptr; }
  UIEditCtrl* GetWhisperNameBox() const override { return nullptr; }
  void ToggleInputLine() override {}
  void LayOutInputLine() override {}
  void SaveChatLog() override { m_isSaved = true; }
  MsgArg SendMsg(UIWindow*, int message, MsgArg a, MsgArg b, MsgArg, MsgArg) override {
    if (message == UM_ADDCHATLINE) m_said += FromMsgArg<const char>(a) + FormatToString(" %06x|", b);
    return 0;
  }
  std::string m_said;
  bool m_isSaved = false;
};

class Whispers : public testing::Test, public WindowMgrFixture {
 protected:
  Whispers() {
    windows.AddWindowSpecs({{.id = kWndNewChat, .make = New<Chat>, .flags = WindowSpec::kKeepsShow}});
    windows.m_makeWhisperWnd = [this](std::string_view, std::string_view title) {
      titles += std::string(title) + "|";
      return New<TestWnd>();
    };
    windows.GetWndInfo(kWhisperInfo) = {.id = kWhisperInfo, .x = 200, .y = 150, .w = 280, .h = 120};
    context.m_isShowWhisperWnd = context.m_isShowWhisperWnd_Friend = 1;
  }
  ~Whispers() override { context.m_friendList.clear(); }
  int Open(const char* name) { return static_cast<int>(windows.SendMsg(kOpenWhisper, ToMsgArg(name))); }

  CClientContext& context = CClientContext::GetInstance();
  std::string titles;
};

}  // namespace

TEST_F(Whispers, WindowsOpenBesideEachOther) {
  for (const char* name : {"a", "b", "c", "d", "e"}) EXPECT_EQ(Open(name), 1);
  EXPECT_EQ(Open("a"), 0);
  const auto getPlace = [this](const char* name) {
    const UIWindow* window = windows.m_whisperWnds.find(name)->second;
    return Point{window->m_x, window->m_y};
  };
  const std::pair<const char*, Point> kPlaces[] = {{"a", {200, 150}}, {"b", {217, 167}}, {"c", {234, 184}}};
  for (const auto& [name, at] : kPlaces) EXPECT_EQ(getPlace(name), at) << name;
  windows.DeferDelete(windows.m_whisperWnds.find("a")->second);
  EXPECT_EQ(Open("a"), 1) << "the first one is as good as gone";
  EXPECT_NE(getPlace("a"), getPlace("e"));
}

TEST_F(Whispers, OpenWindowsByThePlayersOptions) {
  context.m_friendList.push_back({});
  context.m_friendList.back().m_name = "friend";
  const auto hear = [this](const char* name) { return windows.OnWhisper(name, "hi", ColorRef(0xFF)); };
  EXPECT_EQ(hear("friend"), 1);
  EXPECT_EQ(hear("stranger"), 1);
  context.m_isShowWhisperWnd = context.m_isShowWhisperWnd_Friend = 0;
  EXPECT_EQ(hear("nobody"), 0);
  EXPECT_EQ(hear("stranger"), 1) << "its window is open";
  context.m_isShowWhisperWnd = 1;
  context.SetCharName("me");
  EXPECT_EQ(hear("me"), 0);
  EXPECT_EQ(titles, "friend  (NO MSG)  *^_^*|stranger|me|");
}

TEST_F(Whispers, StrangersCannotFloodTheScreen) {
  for (int i = 0; i < 1000; ++i) windows.OnWhisper("s" + std::to_string(i), "hi", ColorRef(0xFF));
  EXPECT_LE(windows.m_whisperWnds.size(), 50u);
  EXPECT_EQ(windows.OnWhisper("one more", "hi", ColorRef(0xFF)), 0) << "the chat shows it";
  EXPECT_EQ(windows.OnWhisper("s0", "hi", ColorRef(0xFF)), 1);
  EXPECT_EQ(Open("friend"), 1) << "the player may open more";
}

TEST_F(Whispers, TheChatWindowOffersTheNames) {
  Chat* chat = static_cast<Chat*>(windows.MakeWindow(kWndNewChat));
  Open("a");
  Open("b");
  EXPECT_EQ(chat->m_whisperNames, (std::vector<std::string>{"a", "b"}));
  EXPECT_EQ(chat->m_whisperNameIndex, 2u) << "still none chosen";
  windows.AddWhisperName("a");
  windows.AddWhisperNameIfNew("c");
  EXPECT_EQ(chat->m_whisperNameIndex, 0u);
}

TEST_F(Whispers, ChatLinesWaitForTheChatWindow) {
  windows.m_pendingChatLines.clear();
  windows.AddChatLine("early", ColorRef());
  Chat* chat = static_cast<Chat*>(windows.MakeWindow(kWndNewChat));
  for (const char* text : {"No Msg", "NO MSG", "line"}) windows.AddChatLine(text, ColorRef(0xFF00));
  EXPECT_EQ(chat->m_said, "early ffffff|line 00ff00|");
  windows.SendMsg(kSaveChatLog);
  EXPECT_TRUE(chat->m_isSaved);
}
