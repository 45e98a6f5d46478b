#include <algorithm>
#include <iterator>
#include <vector>

#include "app/modes/mode_messages.h"
#include "base/keys.h"
#include "game/notices.h"
#include "platform/files.h"
#include "ui/buttons/check_box.h"
#include "ui/controls/resizer.h"
#include "ui/controls/tab_control.h"
#include "ui/edits/edit_ctrl2.h"
#include "ui/text/chat_his_box.h"
#include "windows/hud/new_chat_wnd.h"
#include "windows/hud/sub_chat_his_wnd.h"
#include "windows/window_desk.h"

namespace {

struct ChatWnd : WindowDesk {
  UINewChatWnd& Show() {
    windows.ShowWindow(kWndNewChat, 1);
    return *windows.Get<UINewChatWnd>(kWndNewChat);
  }
  // What the mode is asked to do with the line.
  std::string Say(std::string_view line) {
    std::string heard;
    onAsk = [&](int message, MsgArg a, MsgArg, MsgArg, MsgArg) {
      if (message == MM_WHISPER) heard += std::string(TextFromMsgArg(a)) + '<' + windows.m_chatText;
      if (message == MM_CHAT_COMMAND) heard += a == 0 ? windows.m_chatText : "command " + std::to_string(a);
      return 0;
    };
    Type(line);
    Press(kKeyEnter);
    onAsk = nullptr;
    return heard;
  }
};

TEST_F(ChatWnd, LinesReachTheTabsThatWantThemAndTypedLinesTheMode) {
  Chat("early|", 0xFFFFFF);
  UINewChatWnd& chat = Show();
  Chat("Wren : hello|", 0xFFFFFF, kChatPublic);
  Chat("An apple|", 0x00FFFF, kChatItems);
  Chat("Hear ye|", 0x00FFFF, kChatEverywhere);
  ChatSecond("Hear ye|", 0x00FFFF, kChatEverywhere);
  EXPECT_EQ(chat.GetHistory(0).GetAllText(), "early|Wren : hello|An apple|Hear ye|");
  EXPECT_EQ(chat.GetHistory(1).GetAllText(), "An apple|Hear ye|");
  EXPECT_EQ(Find<UIChatHisBox>(kWndSubChatHisLower).GetAllText(), "Hear ye|");

  Press(kKeyEnter);
  EXPECT_EQ(Say("good day"), "good day");
  EXPECT_EQ(Say(""), "");
  DoubleClick(chat.GetHistory(0), 20, 20);
  EXPECT_EQ(Say("psst"), "Wren<psst");
  EXPECT_EQ(Say("/sit"), "command 22");
  Push(kWndNewChat, UINewChatWnd::kBtnSecondHistory);
  EXPECT_LE(Window(kWndSubChatHisLower).m_y + 95, chat.m_y);
  std::vector<const UIWindow*> hearers;  // all, the party, the guild
  std::ranges::copy_if(chat.m_children, std::back_inserter(hearers),
                       [](const UIWindow* control) { return control->m_id == UINewChatWnd::kBtnChatMode; });
  context.m_partyList.emplace_back();
  Push(kWndNewChat, UINewChatWnd::kBtnChatMode);
  EXPECT_TRUE(hearers[1]->m_show);
  context.m_partyList.clear();
  DrawFrame();
  EXPECT_TRUE(hearers[0]->m_show) << "he has no party any more";
  Push(kWndNewChat, UINewChatWnd::kBtnChatMode);
  EXPECT_TRUE(hearers[0]->m_show && context.m_chatMode == 0) << "nor a guild";
  Push(kWndNewChat, UINewChatWnd::kBtnNames);
  Look("chat");
  Click(Window(kWndComboBox), 10, 24);
  EXPECT_EQ(Say("to all"), "to all");

  Type("never mind");
  Press(kKeyEsc);
  EXPECT_FALSE(windows.GetFocusEdit());
  windows.FocusFirstEdit();  // as after a box
  EXPECT_EQ(windows.GetFocusEdit(), chat.GetInputEdit());
  Press(kKeyEsc);

  // Enter opens the line, and sends and closes it; what was left in it is not said.
  windows.m_inputLineToggle = 1;
  AddWindowSpec({.id = kWndBasicInfo, .make = New<UIFrameWnd>});  // hot keys wait for it
  Open(kWndBasicInfo);
  Press(kKeyEnter);
  Press(kKeyEsc);
  EXPECT_FALSE(chat.GetInputEdit()->m_show);
  EXPECT_EQ(Say(""), "");
  EXPECT_TRUE(windows.m_chatInputShown);
  EXPECT_EQ(Say("brief"), "brief");
  EXPECT_FALSE(windows.m_chatInputShown);
}

TEST_F(ChatWnd, WhoOnlyLooksThroughTheNamesStillSpeaksToTheSame) {
  windows.m_inputLineToggle = 0;
  const UINewChatWnd& chat = Show();
  windows.AddWhisperNameIfNew("Ann");
  windows.AddWhisperNameIfNew("Wren");
  for (const std::string name : {"Wren", "Zoe", ""}) {
    for (const bool passesOverIt : {false, true}) {
      chat.GetWhisperNameBox()->SetText(name);
      windows.SetFocusEdit(chat.GetInputEdit());
      Push(kWndNewChat, UINewChatWnd::kBtnNames);
      if (passesOverIt) Hover(Window(kWndComboBox), 10, 5);
      Hover(chat, 300, 20);
      Press(kKeyEnter);
      EXPECT_EQ(chat.GetWhisperNameBox()->GetText(), name);
    }
  }
  Push(kWndNewChat, UINewChatWnd::kBtnNames);
  const UIWindow& list = Window(kWndComboBox);
  windows.AddWhisperNameIfNew("Stranger");  // he whispers meanwhile
  Click(list, 10, list.m_h - 8);
  EXPECT_EQ(chat.GetWhisperNameBox()->GetText(), "") << "it still says that it is for all";
}

TEST_F(ChatWnd, ALineThatEnterOpensIsNeverOpenUnseen) {
  windows.m_inputLineToggle = 1;
  AddWindowSpec({.id = kWndBasicInfo, .make = New<UIFrameWnd>});  // hot keys wait for it
  Open(kWndBasicInfo);
  const UINewChatWnd& chat = Show();
  windows.FocusChatEdit();  // as on a new map
  EXPECT_FALSE(windows.GetFocusEdit());
  Press(kKeyEnter);
  EXPECT_EQ(windows.GetFocusEdit(), chat.GetInputEdit());

  Type("hello");
  windows.SetFocusEdit(nullptr);  // as after another window with a line
  Press(kKeyEnter);
  EXPECT_EQ(windows.GetFocusEdit(), chat.GetInputEdit());
  EXPECT_EQ(chat.GetInputEdit()->GetText(), "hello");
  windows.SetFocusEdit(nullptr);
  Press(kKeyEsc);
  EXPECT_FALSE(windows.m_chatInputShown);
  EXPECT_FALSE(IsOpen(kWndEscOption));

  Press(kKeyEnter);
  windows.ShowWindow(kWndNewChat, 0);
  Press(kKeyEnter);
  EXPECT_TRUE(chat.m_show);
  EXPECT_EQ(windows.GetFocusEdit(), chat.GetInputEdit());
}

TEST_F(ChatWnd, GrowsUpwardsAndComesBackWhereItWas) {
  UINewChatWnd& chat = Show();
  for (const auto& [height, state] : {std::pair(154, 2), std::pair(210, 3), std::pair(98, 0)}) {
    chat.SendMsg(nullptr, UM_CHATNEXTSIZE);
    EXPECT_EQ(chat.m_h, height);
    EXPECT_EQ(chat.m_y, 480 - height);
    EXPECT_EQ(chat.m_state, state);
  }
  Drag(Find<UIResizer>(kWndNewChat), 5, 5, 0, -30);
  Drag(chat, 300, 5, 20, -100);
  chat.OnLBtnDown(300, 5);
  windows.RemoveAllWindowsExceptChat();
  Hover(chat, 300, 50);
  EXPECT_EQ(chat.m_targetAlpha, 255u) << "let go while a map was loading";
  const UIWindow& dialog = Open(kWndBattleMsgOption);
  ChatRaised("news", 0xFFFFFF);
  EXPECT_EQ(windows.m_windowList.back(), &dialog);
  windows.DeleteWindow(kWndNewChat);
  const UINewChatWnd& again = Show();
  EXPECT_EQ(again.m_h, 126);
  EXPECT_EQ(Point({again.m_x, again.m_y}), Point({20, 254}));
  EXPECT_EQ(again.GetHistory(0).GetVisibleCount(), 6);
}

TEST_F(ChatWnd, TabsAreChangedAndComeBackInTheNextRun) {
  const std::string name = "\"}os.exit()--\\";
  UINewChatWnd& chat = Show();
  UITabControl& tabs = Find<UITabControl>(kWndNewChat);
  Push(kWndNewChat, UINewChatWnd::kBtnAddTab);
  DoubleClick(tabs, tabs.GetTabOffset(2) + 5, 5);
  Type(name);
  Press(kKeyEnter);
  DoubleClick(tabs, tabs.GetTabOffset(2) + 5, 5);
  Type("no");
  chat.SetShow(0);
  windows.ProcessInput();
  EXPECT_FALSE(windows.GetFocusEdit()) << "nobody names a tab that he can't see";
  chat.SetShow(1);
  DoubleClick(tabs, tabs.GetTabOffset(2) + 5, 5);
  Press(kKeyEsc);
  Push(kWndNewChat, UINewChatWnd::kBtnFilter);
  Click(Find<UICheckBox>(kWndBattleMsgOption, 1));
  Look("chat_filter");
  Chat("Wren : hello", 0xFFFFFF, kChatPublic);
  Chat("one|", 0xFFFFFF);
  Push(kWndBattleMsgOption, kBtnClose);

  Drag(tabs, tabs.GetTabOffset(2) + 5, 5, 0, -200);
  Chat("two|", 0xFFFFFF);
  ASSERT_EQ(windows.m_subChatWnds.size(), 1u);
  const auto* alone = static_cast<UISubChatHisWnd*>(windows.m_subChatWnds[0]);
  EXPECT_EQ(alone->GetHistory().GetAllText(), "one|two|");
  EXPECT_EQ(tabs.GetTabCount(), 2);
  Look("chat_alone");
  windows.SendMsg(kSaveChatLog);
  EXPECT_EQ(platform::ListFolder("Chat").size(), 3u);

  context.m_subChatWndOn.clear(), context.m_subChatWndOff.clear();
  context.m_luaHost->Reset();
  context.LoadLuaDataFiles();
  ASSERT_EQ(context.m_subChatWndOff.size(), 1u);
  EXPECT_EQ(context.m_subChatWndOff[0].tabName, name);
  EXPECT_EQ(context.m_subChatWndOff[0].y, alone->m_y);
  EXPECT_FALSE(context.m_subChatWndOff[0].options[kChatPublic]);
  EXPECT_TRUE(context.m_canDragChatWnd);

  Click(*alone, alone->m_w - 9, 8);
  EXPECT_TRUE(chat.GetHistory(2).GetAllText().starts_with("one|two|"));
  EXPECT_TRUE(windows.m_subChatWnds.empty());
  for (int i = 0; i < 9; ++i) Push(kWndNewChat, UINewChatWnd::kBtnAddTab);
  EXPECT_EQ(tabs.GetTabCount(), 10);
  EXPECT_LT(tabs.m_w, Control(kWndNewChat, UINewChatWnd::kBtnAddTab).m_x);
  Look("chat_ten");
  for (int i = 0; i < 11; ++i) Push(kWndNewChat, UINewChatWnd::kBtnRemoveTab);
  EXPECT_EQ(tabs.GetTabCount(), 1);
}

}  // namespace
