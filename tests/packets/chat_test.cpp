#include "actors/game_actor.h"
#include "app/messages.h"
#include "base/text.h"
#include "data/guild_info.h"
#include "game/chat/chat_command.h"
#include "game/game_run.h"
#include "game/input/menu_entries.h"
#include "game/notices.h"
#include "ui/frame_window.h"
#include "ui/signs/balloon_text.h"
#include "windows/social/chat_room_keeper.h"
#include "world/world.h"

namespace {

// Stands for the chat room's window and notes what it is told.
struct NotingRoom : UIFrameWnd, ChatRoomKeeper {
  static inline std::string notes;
  MsgArg OnMessage(const Message& message) override {
    if (message.id == UM_SETINFO) {
      m_room = *FromMsgArg<const ChatRoomInfo>(message.a);
      notes += FormatToString("%s %d/%d|", m_room.title, m_room.memberCount, m_room.memberLimit);
    } else {
      notes += FormatToString("%d %s %X|", message.id, TextFromMsgArg(message.a), message.b);
    }
    return 0;
  }
};

struct ChatPackets : GameRun {
  ChatPackets() { isEnglish = true; }
  void SetUp() override {
    GameRun::SetUp();
    Context().m_isShowWhisperWnd = Context().m_isShowWhisperWnd_Friend = 0;
    chat.clear();
  }
  // "text colour category|"; "+" marks the second history.
  std::string Hear(const Bytes& packet) {
    Receive(packet);
    std::string heard;
    for (const ChatLine& line : std::exchange(chat, {})) {
      heard += FormatToString("%s%s %06X %d|", line.isSecond ? "+" : "", line.text, line.color, line.category);
    }
    return heard;
  }
  std::string HearResult(int result) { return Hear(ServerPacket(0x0098).U8(2, result)); }  // of a whisper
  std::string HearInRoom(const Bytes& packet) {
    Receive(packet);
    return std::exchange(NotingRoom::notes, {});
  }
  static Bytes Whisper(std::string_view name, std::string_view text, int isNotice = 0) {
    return ServerPacket(0x0097).Text(4, name).U32(28, isNotice).Text(32, text);
  }
};

TEST_F(ChatPackets, SpeechHasItsColourAndItsFilters) {
  const Bytes other = ServerPacket(0x008D).U32(4, 7).Text(8, "a"), guild = ServerPacket(0x017F).Text(4, "g");
  const Bytes party = ServerPacket(0x0109).U32(4, 7).Text(8, "p"),
              battle = ServerPacket(0x02DC).U32(4, 7).Text(32, "b");
  EXPECT_EQ(Hear(other), "a FFFFFF 1|");
  EXPECT_EQ(Hear(ServerPacket(0x008E).Text(4, "me")), "me 00FF00 1|");
  EXPECT_EQ(Hear(ServerPacket(0x0109).U32(4, kAccountId).Text(8, "p")), "p 00C8FF 3|");
  EXPECT_EQ(Hear(guild), "g B4FFB4 4|");
  EXPECT_EQ(Hear(battle), "b 9B00FF 1|");
  EXPECT_EQ(Hear(ServerPacket(0x008D).Text(8, "a").Grow(264)), "a FFFFFF 1|");
  EXPECT_EQ(Hear(ServerPacket(0x008D).Text(8, "a").Grow(265)), "");
  Context().AddToIdList(7);
  EXPECT_EQ(Hear(other) + Hear(battle), "");
  Context().ClearIdList();
  Context().m_isNoTalkMsg2On = 1;
  EXPECT_EQ(Hear(other) + Hear(battle) + Hear(guild), "");
  EXPECT_EQ(Hear(party), "p C8C8FF 3|");
}

TEST_F(ChatPackets, WhispersAreShownRefusedAndAnsweredOnce) {
  FriendInfo pal;
  pal.m_recordKind = 1, pal.m_name = "Pal";
  Context().AddOrUpdateFriend(pal);
  Context().AddToStringList("Bore");
  EXPECT_EQ(Hear(Whisper("Wren", "hi")), "( From Wren ) : hi 00FFFF 2|");
  EXPECT_EQ(Hear(Whisper("Pal", "hi")), "[ Friend Pal ] : hi 00FFFF 2|");
  EXPECT_EQ(Hear(Whisper("Bore", "hi")) + Hear(Whisper("Robin", "hi")), "");
  EXPECT_EQ(Hear(Whisper("Bore", "hi", 1)), "[ Bore ] : hi 00FFFF 20|");
  EXPECT_EQ(Mode().m_secondNoticeBalloon->m_lines.at(0), "[ Bore ] : hi");

  Context().m_autoReply = 1, Context().m_autoReplyText = "away";
  Sent();
  Hear(Whisper("Wren", "there?"));
  const std::vector<Bytes> answers = Sent();
  ASSERT_EQ(answers.size(), 1u);
  Skip(5000);
  Hear(Whisper("Wren", Packet(answers[0]).Text(28)));
  EXPECT_EQ(SentHex(), "");
  Hear(Whisper("Wren", "and now?"));
  EXPECT_EQ(Sent().size(), 1u);
  Hear(Whisper("Wren", "[Abwesend] fort"));  // the mark of his language
  EXPECT_EQ(SentHex(), "");
}

// Each answer is to the oldest whisper that has none.
TEST_F(ChatPackets, AnswersToWhispersNameWhoWasMeant) {
  const auto whisper = [](const char* name, const char* text) {
    Windows().m_chatText = text;
    Mode().SendMsg(MM_WHISPER, ToMsgArg(name));
  };
  whisper("Wren", "one");
  whisper("Lark", "two");
  whisper("Owl", "three");
  EXPECT_EQ(HearResult(0), "( To Wren ) : one 00FFFF 2|");
  Receive(ServerPacket(0x0091).Text(2, "pondvillage.gat").U16(18, 100).U16(20, 90));
  chat.clear();
  EXPECT_EQ(HearResult(1), "(Lark)" + std::string(GetMsgString(148)) + " 00FFFF 2|");
  EXPECT_EQ(HearResult(2), "(Owl)" + std::string(GetMsgString(149)) + " 00FFFF 2|");

  whisper("Wren", "never answered");
  Skip(60000);
  whisper("Lark", "four");
  EXPECT_EQ(HearResult(0), "( To Lark ) : four 00FFFF 2|");

  whisper("Wren", "five");
  whisper("Lark", "six");
  Skip(60000);  // the next map is slow to load
  EXPECT_EQ(HearResult(0), "( To Wren ) : five 00FFFF 2|");
  EXPECT_EQ(HearResult(0), "( To Lark ) : six 00FFFF 2|");
}

TEST_F(ChatPackets, AGreetingToAllFriendsDisturbsNoWhisper) {
  for (const char* name : {"Pal", "Kit", "Sulk"}) Context().AddOrUpdateFriend({1, 0, 0, name, {}, 0, 0, {}});
  Context().m_isShowWhisperWnd_Friend = 1;
  const auto whisper = [this](const char* text) {
    Windows().m_chatText = text;
    Mode().SendMsg(MM_WHISPER, ToMsgArg("Wren"));
    return Sent().size();
  };
  Sent();
  EXPECT_EQ(whisper("hey") + whisper("hey") + whisper("hey"), 2u);
  for (int i = 0; i < 2; ++i) HearResult(0);
  Mode().ExecuteChatCommand(kCommandHi);
  EXPECT_EQ(Sent().size(), 3u);
  chat.clear();
  EXPECT_EQ(whisper("so"), 1u) << "it isn't taken for a repetition";
  EXPECT_EQ(HearResult(0) + HearResult(1), "");
  EXPECT_TRUE(Windows().m_whisperWnds.empty());
  HearResult(3);  // he refuses whispers
  EXPECT_TRUE(Windows().m_whisperWnds.empty());
  EXPECT_EQ(HearResult(0), "( To Wren ) : so 00FFFF 2|");

  Context().m_statusIconList.push_back({.id = 107});
  Mode().ExecuteChatCommand(kCommandHi);
  EXPECT_EQ(SentHex() + TakeChat(), "") << "he may not chat";
  Context().m_statusIconList.clear();
  whisper("there?");
  EXPECT_EQ(HearResult(0), "( To Wren ) : there? 00FFFF 2|");
}

TEST_F(ChatPackets, WhomThePlayerRefusesStaysRefusedAndIsNamed) {
  const auto refuse = [](int command, const char* name) {
    const ChatArgs args{name};
    Mode().ExecuteChatCommand(command, &args);
  };
  const auto answer = [this](int request) { return Hear(ServerPacket(0x00D1).U8(2, request)); };
  const auto line = [](const char* name, int message) {
    return name + std::string(GetMsgString(message)) + " 00FFFF 0|";
  };
  const Bytes words = ServerPacket(0x008D).U32(4, 7).Text(8, "a");
  Mode().m_actorNames[7] = "Bore";
  Mode().m_menuTargetId = 7;
  Mode().m_menuEntries = {kMenuRefuseWhispers};
  Mode().SendMsg(MM_RUN_MENU_ENTRY, 0);
  refuse(kCommandRefuseWhispers, "Pest");
  EXPECT_EQ(answer(0), line("Bore", 193));
  EXPECT_EQ(answer(0), line("Pest", 193));
  EXPECT_EQ(Hear(words), "");

  CModeController::GetInstance().ChangeMode(kGameMode, "meadow.rsw");
  Step(3);
  chat.clear();
  EXPECT_EQ(Hear(ServerPacket(0x00D1).U8(3, 1)), line("Bore", 194)) << "told again, the server still knows it";
  EXPECT_EQ(answer(0), line("Pest", 193));
  EXPECT_EQ(Hear(words) + Hear(Whisper("Bore", "hi")), "");
  refuse(kCommandAllowWhispers, "Bore");
  EXPECT_EQ(Hear(words), "a FFFFFF 1|");
  EXPECT_EQ(Hear(Whisper("Bore", "hi")), "( From Bore ) : hi 00FFFF 2|");
  EXPECT_EQ(Context().m_refusedNameList, std::list<std::string>{"Pest"});
}

TEST_F(ChatPackets, ARefusalOfWhispersIsNoMoreAndNoLessThanThePlayerIsTold) {
  const Bytes words = ServerPacket(0x008D).U32(4, 7).Text(8, "a");
  const ChatArgs pest{"Pest"};
  Mode().m_actorNames[7] = "Pest";
  Mode().ExecuteChatCommand(kCommandRefuseWhispers, &pest);
  EXPECT_EQ(Hear(words) + Hear(Whisper("Pest", "hi")), "a FFFFFF 1|");
  Hear(ServerPacket(0x00D1).U8(3, 1));  // the server can't
  EXPECT_EQ(Hear(Whisper("Pest", "hi")), "( From Pest ) : hi 00FFFF 2|");
}

TEST_F(ChatPackets, BroadcastsReadTheirPrefixes) {
  const std::pair<std::string, const char*> cases[] = {
      {"toolFF0000red", "red 0000FF 20|+red 0000FF 20|"},
      {"toolzzzzzzodd", "odd FFFF00 20|+odd FFFF00 20|"},
      {"toolF", " 0F0000 20|+ 0F0000 20|"},
      {"BLUEsky", "sky FFFF00 20|+sky FFFF00 20|"},
      {"Guard: to gate #2", "Guard: to gate #2 00FFFF 20|+Guard: to gate #2 00FFFF 20|"},
      {"The #1 prize tonight: a cow", "The #1 prize tonight: a cow 00FFFF 20|+The #1 prize tonight: a cow 00FFFF 20|"},
      {"#all", "#all 00FFFF 20|+#all 00FFFF 20|"},
      {"Guard#one: halt", "Guard: halt 00FFFF 20|+Guard: halt 00FFFF 20|"},
      {"Guard #north gate: halt", "Guard : halt 00FFFF 20|+Guard : halt 00FFFF 20|"},
      {"miccWren" + std::string(20, '\0') + "00FF00loud", "loud 00FF00 0|+loud 00FF00 0|"},
      {"ssssquiet", "quiet 00FFFF 13|"},
  };
  for (const auto& [text, heard] : cases) EXPECT_EQ(Hear(ServerPacket(0x009A).Text(4, text)), heard);
  const UITransBalloonText &upper = *Mode().m_secondNoticeBalloon, &lower = *Mode().m_noticeBalloon;
  EXPECT_EQ(upper.m_lines.at(0) + lower.m_lines.at(0), "#allquiet");
  Hear(ServerPacket(0x009A).Text(4, std::string(100, 'x')));
  EXPECT_EQ(upper.m_lines.size(), 2u);
  Step();
  EXPECT_EQ(lower.m_y, 51 + upper.m_h + 17);
}

// Else what a player says or is called could begin a line in an operator's name.
TEST_F(ChatPackets, PlayersWordsAndNamesStayOnOneLine) {
  const std::string text = "a\r\nb";
  const std::pair<Bytes, const char*> cases[] = {
      {ServerPacket(0x008D).U32(4, 7).Text(8, text), "a  b FFFFFF 1|"},
      {ServerPacket(0x0109).U32(4, 7).Text(8, text), "a  b C8C8FF 3|"},
      {ServerPacket(0x017F).Text(4, text), "a  b B4FFB4 4|"},
      {ServerPacket(0x02DC).U32(4, 7).Text(32, text), "a  b 9B00FF 1|"},
      {ServerPacket(0x02C1).U32(4, 7).U32(8, 5).Text(12, text), "a  b 000005 0|"},
      {Whisper("x\ry", text), "( From x y ) : a  b 00FFFF 2|"},
      {ServerPacket(0x009A).Text(4, "miccWren" + std::string(20, '\0') + "00FF00" + text),
       "a  b 00FF00 0|+a  b 00FF00 0|"},
      {ServerPacket(0x009A).Text(4, text), "a\r\nb 00FFFF 20|+a\r\nb 00FFFF 20|"},
  };
  for (const auto& [packet, heard] : cases) EXPECT_EQ(Hear(packet), heard);
  EXPECT_EQ(Hear(ServerPacket(0x016F).Text(2, "News").Text(62, text)), "[ News ] 80FFFF 0|[ a  b ] 80FFFF 0|");
  EXPECT_EQ(CGuildInfo::GetInstance().m_noticeText, text) << "the guild's window shows its lines";

  AddWindowSpec({.id = kWndChatRoom, .make = New<NotingRoom>});
  EXPECT_EQ(HearInRoom(ServerPacket(0x00DF).U32(8, 9).U16(12, 5).U16(14, 3).Text(17, text)), "a  b 3/5|");
}

TEST_F(ChatPackets, RoomsAndRefusalsAreTold) {
  const auto line = [](int message, const char* color) {
    return FormatToString("%s %s 0|", GetMsgString(message), color);
  };
  const ChatArgs bore{"Bore"};
  Mode().ExecuteChatCommand(kCommandAllowWhispers, &bore);
  EXPECT_EQ(Hear(ServerPacket(0x00D1).U8(2, 1).U8(3, 2)), "Bore" + line(198, "00FFFF"));
  EXPECT_EQ(Hear(ServerPacket(0x00D2).U8(2, 1)), line(60, "00FFFF"));
  EXPECT_EQ(Hear(ServerPacket(0x00D2).U8(3, 2)), "");
  EXPECT_EQ(Hear(ServerPacket(0x00D4).Text(4, "Bore").Text(28, "cut")), line(63, "FFFF00") + "Bore FFFF00 0|");
  EXPECT_EQ(Hear(ServerPacket(0x00DA).U8(2, 1)), line(7, "0000FF"));

  AddWindowSpec({.id = kWndChatRoom, .make = New<NotingRoom>});
  Mode().m_chatRoomTitle = "Tea", Mode().m_chatRoomValues = {1, 1, 20, 0};
  EXPECT_EQ(HearInRoom(ServerPacket(0x00D6)), "Tea 1/20|43  0|44 Robin 0|");
  EXPECT_EQ(HearInRoom(ServerPacket(0x00DF).U32(8, 9).U16(12, 5).U16(14, 3).Text(17, "Cake")), "Cake 3/5|");
  EXPECT_EQ(HearInRoom(ServerPacket(0x008E).Text(4, "me")), "37 me 7800|");
  EXPECT_EQ(HearInRoom(ServerPacket(0x00E1).U32(2, 1).Text(6, "Wren")), "46 Wren 1|");
  EXPECT_EQ(HearInRoom(ServerPacket(0x00DD).U16(2, 2).Text(4, "Wren").U8(28, 1)),
            "Cake 2/5|45 Wren 0|37 (Wren) was kicked out. 80|");
  Receive(ServerPacket(0x00D8).U32(2, 8));
  EXPECT_TRUE(IsOpen(kWndChatRoom));
  Receive(ServerPacket(0x00D8).U32(2, 9));
  EXPECT_FALSE(IsOpen(kWndChatRoom));

  // Who enters takes the settings from the board over the owner.
  auto newcomer = Mode().NewActorByJob(1002);
  const CGameActor& owner = *newcomer;
  newcomer->SetGid(7);
  Mode().m_world->AddActor(std::move(newcomer));
  const Bytes board = ServerPacket(0x00D7).U32(4, 7).U32(8, 4).U16(12, 8).U8(16, 1).Text(17, std::string(70, 't'));
  Receive(board);
  Receive(ServerPacket(0x00D8).U32(2, 4));
  EXPECT_FALSE(owner.m_chatTitle);
  Receive(board);
  EXPECT_EQ(HearInRoom(ServerPacket(0x00DB).U32(4, 4).Text(12, "Wren").U32(36, 1).Text(40, "Robin").Grow(64)),
            "43  0|" + std::string(60, 't') + " 2/8|44 Wren 0|44 Robin 1|");
  EXPECT_FALSE(owner.m_chatTitle);
  EXPECT_EQ(Mode().m_chatRoomValues, (std::array{1, 2, 8, 4}));
}

}  // namespace
