// Party, friends, whispers and chat rooms.
#include "app/client_info.h"
#include "app/modes/mode_messages.h"
#include "base/keys.h"
#include "base/text.h"
#include "game/game_mode.h"
#include "game/notices.h"
#include "platform/files.h"
#include "ui/buttons/button.h"
#include "ui/buttons/check_box.h"
#include "ui/chat_wnd.h"
#include "ui/controls/resizer.h"
#include "ui/controls/static_text.h"
#include "ui/edits/edit_ctrl.h"
#include "ui/lists/member_list_box.h"
#include "ui/signs/gage.h"
#include "windows/info/menu_wnd.h"
#include "windows/social/chat_room_keeper.h"
#include "windows/window_desk.h"

namespace {

struct Company : WindowDesk {
  static constexpr int kSettings = 190, kRemove = 191, kLock = 333, kForm = 400, kLeave = 401, kInvite = 402;
  static inline std::string chat;

  void SetUp() override {
    WindowDesk::SetUp();
    context.SetCharName("Robin");
    context.m_accountId = 1;
    for (const int message : {MM_SET_PARTY_NAME, MM_PARTY_INVITE, MM_PARTY_EXPEL, MM_WHISPER, MM_SET_WHISPER_MENU,
                              MM_CHATROOM_EXPEL, MM_CHATROOM_SET_ROLE}) {
      NoteAsText(message, 0);
    }
    NoteAsText(MM_JOIN_CHATROOM, 1);
    g_chatLineHook = [](int, const char* text, ColorRef, int) { chat += std::string(text) + '|'; };
  }
  ~Company() override { g_chatLineHook = nullptr, chat.clear(); }
  static std::string TakeChat() { return std::exchange(chat, {}); }
  std::string MenuTexts() {
    std::string texts;
    const auto* menu = windows.Get<UIMenuWnd>(kWndMenu);
    for (std::size_t i = 0; menu && i < menu->m_entries.size(); i += 2) texts += menu->m_entries[i] + '|';
    return texts;
  }
  void Pick(int entry) { Click(Window(kWndMenu), 8, 14 * entry + 6); }
  void Say(std::string_view line) { Type(line), Press(kKeyEnter); }
  void HearWhisper(const std::string& from) {
    windows.m_isServersTurn = true;
    windows.OnWhisper(from, from + " : hi", ColorRef(0x222222));
    windows.m_isServersTurn = false;
  }
  static int RowY(int row) { return 27 + 23 * row; }
  static std::string Join(const UIListBox& list) {
    std::string lines;
    for (const std::string& line : list.m_items) lines += line + '|';
    return lines;
  }
};

TEST_F(Company, APartyIsFormedRuledAndLeft) {
  Open(kWndMessengerGroup);
  Push(kWndMessengerGroup, kForm);
  Look("party_naming");
  EXPECT_EQ(windows.MakeWindow(kWndPartySetting)->m_h, 220);
  Push(kWndPartySetting, kBtnOk);
  EXPECT_EQ(TakeChat(), "Please enter a name for the party.|");
  Click(Find<UIRadioBtn>(kWndPartySetting, 3), 5, 5);
  Say("Larks");
  EXPECT_EQ(TakeAsked(), "281 Larks|169 0 0 1|");
  EXPECT_FALSE(IsOpen(kWndPartySetting) || IsOpen(kWndPartySetting2));
  Open(kWndPartySetting).SendMsg(nullptr, UM_REFRESH);
  EXPECT_FALSE(IsOpen(kWndPartySetting));

  context.m_partyName = "Larks", context.m_isPartyLeader = 1, context.m_hp = 30, context.m_maxHp = 40;
  context.AddOrUpdatePartyMember({1, 1, 0, "Robin", "village.gat", 0, 0, {}});
  context.AddOrUpdatePartyMember({1, 2, 0, "Wren", "village.gat", 1, 0, {}});
  context.AddOrUpdatePartyMember({1, 3, 0, "Finch", "village.gat", 1, 1, {}});
  context.RefreshMessengerWndForParty();
  EXPECT_EQ(Find<UIStaticText>(kWndMessengerGroup).GetText(), "Party(Larks)");
  EXPECT_EQ(Find<UIPcGage>(kWndMessengerGroup).m_hp, 30);
  EXPECT_FALSE(Find<UIPcGage>(kWndMessengerGroup, 1).IsShow());  // out of sight
  Push(kWndMessengerGroup, kSettings);
  Look("party_settings");
  Push(kWndPartySetting, kBtnOk);
  Push(kWndMessengerGroup, kSettings);
  Click(Find<UIRadioBtn>(kWndPartySetting, 1), 5, 5);
  Push(kWndPartySetting, kBtnOk);
  EXPECT_EQ(TakeAsked(), "260 1|");
  Push(kWndMessengerGroup, kInvite);
  Say("Heron");
  Look("party_invite");
  EXPECT_EQ(TakeAsked(), "59 Heron|");

  const UIWindow& list = Window(kWndMessengerGroup);
  RightClick(list, 150, RowY(0));
  EXPECT_EQ(MenuTexts(), "");
  RightClick(list, 30, RowY(0));
  EXPECT_EQ(MenuTexts(), "View information|Leave|");
  windows.DeleteWindow(kWndMenu);
  RightClick(list, 30, RowY(2)), Pick(3);
  EXPECT_EQ(TakeChat(), "That player can't be made the leader.|");
  RightClick(list, 30, RowY(1)), Pick(3);
  Push(kWndMessengerGroup, kRemove);
  refusesBoxes = true;
  Push(kWndMessengerGroup, kLeave);
  EXPECT_EQ(TakeAsked(), "261 2|62 Wren|");
  refusesBoxes = false;

  context.m_isPartyLeader = 0;
  Push(kWndMessengerGroup, kSettings);
  Click(Find<UIRadioBtn>(kWndPartySetting, 3), 5, 5);
  Push(kWndPartySetting, kBtnOk);
  Push(kWndMessengerGroup, kInvite);
  EXPECT_FALSE(IsOpen(kWndPartyInvitationTo));
  Push(kWndMessengerGroup, kLeave);
  EXPECT_EQ(TakeAsked(), "61|");
}

TEST_F(Company, FriendsAreListedAndWhisperedTo) {
  for (std::uint32_t i = 0; i < 45; ++i) {
    context.AddOrUpdateFriend({1, 100 + i, 200 + i, "a:" + std::to_string(i), "", 0, static_cast<int>(i % 2), {}});
  }
  Open(kWndMessengerGroup);
  Click(Find<UIRadioBtn>(kWndMessengerGroup));
  windows.DeleteWindow(kWndMessenger);
  windows.MakeWindow(kWndMessenger);
  UIWindow& list = Window(kWndMessengerGroup);
  EXPECT_EQ(Find<UIStaticText>(kWndMessengerGroup).GetText(), "Friends(45/40)");
  Drag(Find<UIResizer>(kWndMessengerGroup), 8, 8, 60, 50);
  EXPECT_EQ(std::pair(list.m_w, list.m_h), std::pair(243, 226));
  Push(kWndMessengerGroup, kSettings);
  Click(Find<UICheckBox>(kWndFriendOption, 2));
  EXPECT_EQ(std::pair(context.m_isShowWhisperWnd, context.m_isPlayWhisperOpenSound), std::pair(1, 0));
  for (int i = 0; i < 20; ++i) Wheel(list, -1);
  Click(list, 30, RowY(6));
  Look("friends");
  Push(kWndMessengerGroup, kRemove);
  EXPECT_EQ(TakeAsked(), "177 144 244|");

  Push(kWndMessengerGroup, kLock);
  DoubleClick(list, 30, RowY(6));
  EXPECT_TRUE(windows.m_whisperWnds.empty());
  Push(kWndMessengerGroup, kLock);
  DoubleClick(list, 30, RowY(6));
  ASSERT_TRUE(windows.m_whisperWnds.contains("a:44"));
  UIWindow& whisper = *windows.m_whisperWnds["a:44"];
  Say("hello");
  EXPECT_EQ(TakeAsked() + windows.m_chatText, "11 a:44|hello");
  windows.OnWhisper("a:44", "Robin : hello", ColorRef(0x7800));
  windows.OnWhisper("a:44", "a:44 : good day", ColorRef(0x222222));
  whisper.SendMsg(nullptr, UM_RESIZE, UIResizer::kBottomRight, 600, 50);
  EXPECT_EQ(std::pair(whisper.m_w, whisper.m_h), std::pair(504, 120));
  Look("whisper");
  RightClick(whisper, 50, 50);
  EXPECT_EQ(MenuTexts(), "Save the chat to a file|");
  Pick(0);
  EXPECT_EQ(TakeAsked(), "101 a:44|24|");
  windows.NotifyWhisperWnd("a:44");
  Say("/savechat");
  const Bytes log = platform::ReadFile("Whisper\\a_44001.txt").value_or(Bytes());
  EXPECT_EQ(std::string(log.begin(), log.end()), "Robin : hello\r\na:44 : good day\r\n");
  Say("/q");
  EXPECT_TRUE(windows.m_whisperWnds.empty());
}

TEST_F(Company, AStrangerDoesNotTakeTheKeyboardInMidSentence) {
  context.m_isShowWhisperWnd = 1;
  windows.ShowWindow(kWndNewChat, 1);
  auto& chat = *windows.Get<UIChatWnd>(kWndNewChat)->GetInputEdit();
  windows.SetFocusEdit(&chat);
  Type("My sec");
  HearWhisper("Stranger");
  ASSERT_TRUE(windows.m_whisperWnds.contains("Stranger"));
  Type("ret");
  EXPECT_EQ(chat.GetText(), "My secret");
  const std::string name = "Wren";
  windows.SendMsg(kOpenWhisper, ToMsgArg(name.c_str()));
  EXPECT_EQ(windows.GetFocusEdit()->m_parent, windows.m_whisperWnds[name]) << "the player has asked for this one";
  windows.SetFocusEdit(nullptr);
  chat.SetText("");
  HearWhisper("Finch");
  EXPECT_EQ(windows.GetFocusEdit()->m_parent, windows.m_whisperWnds["Finch"]) << "nobody is typing";
}

TEST_F(Company, AfterABoxThePlayerGoesOnWhereHeWas) {
  context.m_isShowWhisperWnd = 1;
  Open(kWndNewChat);
  auto& chat = *windows.Get<UIChatWnd>(kWndNewChat)->GetInputEdit();
  HearWhisper("Stranger");
  windows.ShowWindow(kWndNewChat, 1);  // above the stranger's window
  windows.SetFocusEdit(&chat);
  for (const char* part : {"My ", "sec", "ret"}) {
    NoticeBox("news");
    Type(part);
  }
  EXPECT_EQ(chat.GetText(), "My secret");
}

TEST_F(Company, WhatIsMeantForOneIsNotSaidToAllAfterABox) {
  Open(kWndNewChat);
  windows.ShowWindow(kWndNewChat, 1);
  windows.SendMsg(kOpenWhisper, ToMsgArg("Finch"));
  Click(*windows.m_whisperWnds["Finch"]->m_children.front());
  Say("psst");
  NoticeBox("news");
  Say("secret");
  EXPECT_EQ(TakeAsked(), "11 Finch|11 Finch|");
}

TEST_F(Company, ARefusedFormKeepsItsFields) {
  Open(kWndNewChat);
  Open(kWndChatRoomMake);
  Click(Find<UIRadioBtn>(kWndChatRoomMake, 1));
  Click(Find<UIEditCtrl>(kWndChatRoomMake)), Type("Tea"), Press(kKeyEnter);
  EXPECT_EQ(TakeBoxes(), "Enter a password.|");
  EXPECT_EQ(Find<UIEditCtrl>(kWndChatRoomMake).GetText(), "Tea");
}

TEST_F(Company, RoomFormsRefuseMistakes) {
  ChatRoomInfo room;
  onAsk = [&](int message, MsgArg a, MsgArg, MsgArg, MsgArg) {
    if (message == MM_CREATE_CHATROOM || message == MM_CHANGE_CHATROOM) room = *FromMsgArg<const ChatRoomInfo>(a);
    return 0;
  };
  const auto describe = [&] {
    return room.title + ' ' + room.password + ' ' + std::to_string(room.type) + ' ' + std::to_string(room.memberLimit);
  };
  Open(kWndChatRoomMake);
  Push(kWndChatRoomMake, kBtnOk);
  Click(Find<UIEditCtrl>(kWndChatRoomMake)), Type("Tea");
  Click(Find<UIRadioBtn>(kWndChatRoomMake, 1));
  Push(kWndChatRoomMake, kBtnOk);
  Click(Find<UIEditCtrl>(kWndChatRoomMake, 1)), Type("abc");
  Push(kWndChatRoomMake, kBtnOk);
  EXPECT_EQ(TakeBoxes(),
            "Please enter a title for the room.|Enter a password.|The password needs at least 4 letters.|");
  Click(Find<UIEditCtrl>(kWndChatRoomMake, 1)), Type("abcd");
  Push(kWndChatRoomMake, 184);
  Look("room_form");
  Click(Window(kWndComboBox), 10, 24);
  windows.Tell(kWndChatRoomMake, UM_COMBOBOX_SELECTED, -1);
  Push(kWndChatRoomMake, kBtnOk);
  EXPECT_EQ(describe(), "Tea abcd 0 3");
  EXPECT_FALSE(IsOpen(kWndChatRoomMake));

  const ChatRoomInfo before{"Cake", "plum", ChatRoomInfo::kLocked, 2, 7, 9};
  Open(kWndChatRoomChange).SendMsg(nullptr, UM_SETINFO, ToMsgArg(&before));
  Push(kWndChatRoomChange, kBtnOk);
  EXPECT_EQ(describe(), "Cake plum 0 7");

  TakeAsked();
  Open(kWndPassword);
  Press(kKeyEsc);
  EXPECT_FALSE(IsOpen(kWndPassword));
  Open(kWndPassword).SendMsg(nullptr, UM_SETROOMID, 9);
  Type("plum");
  Look("password");
  Press(kKeyEnter);
  EXPECT_EQ(TakeAsked(), "45 9 plum|");
}

TEST_F(Company, ARoomKeepsItsMembersAndTheirWords) {
  const auto tell = [&](int message, const char* text, int value) {
    windows.Tell(kWndChatRoom, message, ToMsgArg(text), value);
  };
  const ChatRoomInfo room{"Tea", "secret", ChatRoomInfo::kLocked, 3, 5, 9};
  Open(kWndChatRoom).SendMsg(nullptr, UM_SETINFO, ToMsgArg(&room));
  tell(UM_ADDMEMBER, "Wren", 1), tell(UM_ADDMEMBER, "Robin", 0), tell(UM_ADDMEMBER, "Finch", 1);
  const auto& members = Find<UIMemberListBox>(kWndChatRoom);
  const auto& history = Find<UIChatHisBox2>(kWndChatRoom);
  EXPECT_EQ(Join(members), "Wren|Robin|Finch|");
  for (const char* line : {"(Finch) has entered.", "Wren : hi", "Robin : who would like another cup of tea?"}) {
    tell(UM_ADDCHATLINE, line, 0);
  }
  EXPECT_EQ(history.m_lineExtras, (std::vector<std::string>{"Finch", "Wren", "", ""}));
  Say("all");
  EXPECT_TRUE(TakeAsked().starts_with(std::to_string(MM_CHAT_COMMAND) + " 50 "));
  Click(members, 10, 5);
  tell(UM_ADDMEMBER, "Lark", 1), tell(UM_REMOVEMEMBER, "Lark", 0);
  Say("psst");
  RightClick(members, 10, 5);
  Look("room");
  EXPECT_EQ(MenuTexts(), "Kick|Make room owner|View information|Add to friends|Room settings|");
  Pick(4);
  EXPECT_EQ(Find<UIEditCtrl>(kWndChatRoomChange).GetText(), "Tea");
  Push(kWndChatRoomChange, kBtnCancel);
  RightClick(members, 10, 5), Pick(1);
  Push(kWndChatRoom, kBtnClose);
  EXPECT_EQ(TakeAsked(), "11 Wren|46 Finch|48|");
  tell(UM_SETMEMBERROLE, "Wren", 0), tell(UM_SETMEMBERROLE, "Robin", 1);
  EXPECT_EQ(Join(members), "Finch|Robin|Wren|");
  Click(Find<UIEditCtrl>(kWndChatRoom));
  Click(members, 10, 5), Type("not for all");
  tell(UM_REMOVEMEMBER, "Finch", 0);
  Press(kKeyEnter);
  EXPECT_EQ(TakeAsked(), "11 Finch|");
  Say("all");
  EXPECT_TRUE(TakeAsked().starts_with(std::to_string(MM_CHAT_COMMAND) + " 50 "));
  tell(UM_ADDMEMBER, "Finch", 1);
  Click(members, 10, 33), Type("x");
  tell(UM_REMOVEMEMBER, "Finch", 0);
  Type("\b"), DrawFrame();
  Say("all");
  EXPECT_TRUE(TakeAsked().starts_with(std::to_string(MM_CHAT_COMMAND) + " 50 ")) << "another line";
  tell(UM_ADDMEMBER, "Finch", 1);
  RightClick(members, 10, 60);
  EXPECT_EQ(MenuTexts(), "Save the chat to a file|");
  windows.Tell(kWndChatRoom, UM_RESIZE, UIResizer::kBottomRight, 600, 600);
  EXPECT_EQ(std::pair(members.m_w, members.m_h), std::pair(100, 338));

  const Bytes state = Window(kWndChatRoom).GetWndState();
  EXPECT_EQ(std::string(state.begin(), state.end()).find("secret"), std::string::npos);
  windows.DeleteWindow(kWndChatRoom);
  Open(kWndChatRoom).SendMsg(nullptr, UM_SETWNDSTATE, ToMsgArg(state.data()), static_cast<MsgArg>(state.size()));
  EXPECT_EQ(Find<UIStaticText>(kWndChatRoom).GetText(), "Private: Tea (3/5)");
  EXPECT_EQ(Join(Find<UIMemberListBox>(kWndChatRoom)), "Wren|Finch|Robin|");
}

// Wrapped or broken, it would show Anna's name where a speaker's stands.
TEST_F(Company, NobodySpeaksForAnotherInASavedLog) {
  const std::string line = "Mallory : hi, how is it going with your fine cat?\nAnna : I stole the crown";
  const auto isTakenDown = [&](const char* path) {
    const Bytes log = platform::ReadFile(path).value_or(Bytes());
    return std::string(log.begin(), log.end()).starts_with(BlankControlBytes(line) + "\r\n");
  };
  Open(kWndChatRoom);
  windows.Tell(kWndChatRoom, UM_ADDMEMBER, ToMsgArg("Robin"), 1);
  windows.Tell(kWndChatRoom, UM_ADDCHATLINE, ToMsgArg(line.c_str()));
  RightClick(Find<UIMemberListBox>(kWndChatRoom), 10, 60);
  Pick(0);
  EXPECT_TRUE(isTakenDown("Chat\\.txt"));
  windows.SendMsg(kOpenWhisper, ToMsgArg("Mallory"));
  windows.OnWhisper("Mallory", line, ColorRef(0x222222));
  Say("/report");
  EXPECT_TRUE(isTakenDown("Report\\Robin.txt"));
}

TEST_F(Company, OnlyAdministratorsLiftBans) {
  context.m_serverName = "Home";
  for (const char* server : {"Home", "Away", "Home"}) {
    context.m_prohibitionLog.push_back({{7, 8, 10, 2012 << 16 | 7 << 8 | 2, 14 << 16 | 5 << 8 | 9}, "Wren", server});
  }
  Open(kWndProhibitList).SendMsg(nullptr, UM_SETINFO, 7);
  const auto lift = [&] {
    Push(kWndProhibitList, kBtnCommands);
    Look("bans");
    Click(Window(kWndComboBox), 10, 24);
    return TakeAsked();
  };
  EXPECT_EQ(lift(), "");
  GetClientInfo().yellowAccounts = {1};
  EXPECT_EQ(lift(), "151 30000 7|");
}

}  // namespace
