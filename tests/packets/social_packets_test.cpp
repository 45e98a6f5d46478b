#include <algorithm>
#include <array>
#include <ctime>
#include <random>
#include <string>
#include <utility>
#include <vector>

#include "actors/actor/actor_stage.h"
#include "app/messages.h"
#include "data/guild_info.h"
#include "data/items/item_table.h"
#include "data/party_booking_list.h"
#include "game/notices.h"
#include "packets/routes.h"
#include "packets/window_notes.h"
#include "platform/files.h"
#include "ui/signs/balloon_text.h"
#include "ui/window.h"
#include "windows/social/chat_room_keeper.h"

namespace {

// Stands in for a window and notes what it is told.
class ListeningWindow : public UIWindow, public ChatRoomKeeper {
 public:
  explicit ListeningWindow(std::string& notes) : notes_(notes) {}

  MsgArg SendMsg(UIWindow*, int message, MsgArg a, MsgArg b, MsgArg c, MsgArg d) override {
    constexpr MsgArg kLeastPointer = MsgArg{1} << 32;
    if (m_id == kWndChatRoom && message == UM_SETINFO) {
      m_room = *FromMsgArg<ChatRoomInfo>(a);
      a = m_room.memberCount;
    }
    std::string note = std::to_string(m_id) + ':' + std::to_string(message);
    for (const MsgArg value : {a, b, c, d}) {
      note += ' ' + (value >= kLeastPointer ? FromMsgArg<const char>(value) : std::to_string(value));
    }
    while (note.ends_with(" 0")) note.resize(note.size() - 2);
    notes_ += note + '|';
    return 0;
  }

 private:
  std::string& notes_;
};

class SocialPackets : public ActorStage {
 protected:
  static constexpr std::uint32_t kWren = 1000202, kWrenChar = 5002, kBeast = 900;

  void SetUp() override {
    ActorStage::SetUp();
    for (int id = 0; id < kWindowIds; ++id) {
      if (Windows().GetWindow(id)) continue;  // the game itself has opened it
      AddWindowSpec({.id = static_cast<WindowId>(id), .make = [this] { return new ListeningWindow(notes_); }});
    }
    chat.clear();
  }

  std::string Told(const Bytes& packet) {
    notes_.clear();
    Receive(packet);
    return notes_;
  }
  std::string Heard(const Bytes& packet) {
    chat.clear();
    Receive(packet);
    return TakeChat();
  }
  template <class... Values>
  static std::string Line(int message, const Values&... values) {
    return FormatMsg(message, values...) + '|';
  }
  static std::string Balloon() { return Mode().m_noticeBalloon->m_lines.at(0); }
  static CGuildInfo& Guild() { return CGuildInfo::GetInstance(); }

  void FormParty() {
    Receive(ServerPacket(0x00FB)
                .Text(4, "Herons")
                .U32(28, kAccountId)
                .Text(32, "Robin")
                .U32(74, kWren)
                .Text(78, "Wren")
                .U8(118, 1)
                .Grow(120));
  }

 private:
  std::string notes_;
};

TEST_F(SocialPackets, ResultsBecomeLinesInTheirColours) {
  const std::string full(24, 'W');
  const std::pair<Bytes, ChatLine> cases[] = {
      {ServerPacket(0x00FA).U8(2, 3), {GetMsgString(1387), kChatRed}},
      {ServerPacket(0x00FD).Text(2, full).U8(26, 2), {full + GetMsgString(2061), kChatCyan}},
      {ServerPacket(0x02C5).Text(2, "Wren").U32(26, 8), {FormatMsg(1388, "Wren"), kChatRed}},
      {ServerPacket(0x0101).U32(2, 2), {GetMsgString(373), kChatYellow, kChatPartySettings}},
      {ServerPacket(0x0105).Text(6, "Robin").U8(30, 2), {GetMsgString(1872), kChatRed}},
      {ServerPacket(0x07F6).U32(2, kAccountId).U32(6, -50).U16(10, 1).U16(12, 1),
       {FormatMsg(1613, -50) + GetMsgString(1616), 0xBE58BE, kChatExperience}},
      {ServerPacket(0x0205).Text(2, "Wren"), {FormatMsg(836, "Robin", "Wren"), kChatCyan}},
      {ServerPacket(0x0209).U16(2, 3).Text(12, "Wren"), {FormatMsg(820, "Wren"), kChatRed}},
      {ServerPacket(0x015E).U32(2, 1), {GetMsgString(401), kChatYellow}},
      {ServerPacket(0x0169).U8(2, 4), {GetMsgString(2090), kChatRed, kChatGuild}},
      {ServerPacket(0x0173).U8(2, 2), {GetMsgString(396), kChatCyan, kChatGuild}},
      {ServerPacket(0x01B8).U8(2, 4), {GetMsgString(694), 0x2323FA}},
      {ServerPacket(0x016F).Text(2, std::string(60, 's')), {"[ " + std::string(59, 's') + " ]", 0x80FFFF}},
      {ServerPacket(0x0280).U32(2, 3).U32(6, 9).U16(10, 4051), {FormatMsg(1209, 3, 9), 0xFFCDCD}},
      {ServerPacket(0x07E2).U16(2, 1388).U32(4, 5), {GetMsgString(1388), kChatYellow}},
      {ServerPacket(0x02C2).U16(4, 836).Text(6, "A%n").Text(10, "B"), {FormatMsg(836, "A%n", "B"), kChatWhite}},
      {ServerPacket(0x081F).U8(4, 3).U32(5, 0x123456).Text(9, "Hush"), {"Hush", 0x123456, kChatParty}},
      {ServerPacket(0x02C9).U8(2, 1), {GetMsgString(1325), kChatPaleYellow}},
      {ServerPacket(0x018B).U16(2, 1), {GetMsgString(502), kChatRed}},
  };
  for (const auto& [packet, line] : cases) {
    chat.clear();
    Receive(packet);
    EXPECT_EQ(chat, std::vector{line}) << std::hex << Packet(packet).Id();
  }
  for (const Bytes& silent : {Bytes(ServerPacket(0x00FD).U8(26, 6)), Bytes(ServerPacket(0x02C5).U32(26, 0x100)),
                              Bytes(ServerPacket(0x0282).U16(282, 7)), Bytes(ServerPacket(0x07F6).U16(10, 1))}) {
    EXPECT_EQ(Heard(silent), "") << std::hex << Packet(silent).Id();
  }
  Receive(ServerPacket(0x0291).U16(2, 1221));
  EXPECT_EQ(chat, (std::vector<ChatLine>{{GetMsgString(1221), kChatRed}, {GetMsgString(1221), kChatRed, 0, true}}));

  chat.clear();
  Receive(ServerPacket(0x0238).Text(2, "Wren").U32(242, 77).Text(218, full).U32(278, 1));
  ASSERT_EQ(chat.size(), 12u);
  EXPECT_EQ(chat[1].text, " [ 1 ]             Wren  :    77 POINT");
  EXPECT_EQ(chat[10].text, "[ 10 ] " + full + "  :     1 POINT");
  EXPECT_EQ(chat[11].text.size(), 38u);
}

TEST_F(SocialPackets, RequestsOpenTheirWindows) {
  const std::pair<Bytes, std::string> cases[] = {
      {ServerPacket(0x02C6).U32(2, 7).Text(6, "Herons"), To(kWndJoinPartyAccept, UM_PARTYINVITE, 7, "Herons")},
      {ServerPacket(0x01E2).U32(2, 7).U32(6, 8).Text(10, "Wren"), To(kWndCoupleAccept, UM_COUPLEREQUEST, 8, "Wren")},
      {ServerPacket(0x01F6).U32(2, 5).U32(6, 6).Text(10, "Wren"), To(kWndBabyAccept, UM_ASKCONSENT, 6, "Wren")},
      {ServerPacket(0x0253).U8(2, 2), To(kWndStarPlaceAccept, UM_ASKCONSENT, 2)},
      {ServerPacket(0x0207).U32(2, 7).U32(6, 8).Text(10, "Wren"),
       To(kWndJoinFriendAccept, UM_FRIENDREQUEST, 7, 8, "Wren")},
      {ServerPacket(0x016A).U32(2, 7).Text(6, "Owls"), To(kWndJoinGuildAccept, UM_GUILDINVITE, 7, "Owls")},
      {ServerPacket(0x0171).U32(2, 7).Text(6, "Owls"), To(kWndAllyGuildAccept, UM_ALLYREQUEST, 7, "Owls")},
      {ServerPacket(0x00DC).U16(2, 3).Text(4, "Wren"),
       To(kWndChatRoom, UM_SETINFO, 3) + To(kWndChatRoom, UM_ADDMEMBER, "Wren", 1) +
           To(kWndChatRoom, UM_ADDCHATLINE, FormatMsg(179, "Wren"), 8421376)},
  };
  for (const auto& [packet, told] : cases) EXPECT_EQ(Told(packet), told);
  Context().m_isNoTradeOn = 1;
  EXPECT_EQ(Told(ServerPacket(0x0207).U32(2, 7).U32(6, 8)), "");
  EXPECT_EQ(SentHex(), "0208 070000000800000000000000|");
}

TEST_F(SocialPackets, APartyIsFollowedUntilThePlayerLeaves) {
  BareActor& wren = Add(kWren);
  Windows().MakeWindow(kWndMessengerGroup);
  FormParty();
  EXPECT_EQ(Context().GetPartyMemberCount(), 2);
  EXPECT_TRUE(Context().m_isPartyLeader);

  const auto member = [](std::string_view map) {
    return ServerPacket(0x01E9).U32(2, kWren).U32(6, 1).Text(15, "Herons").Text(39, "Wren").Text(63, map).U8(80, 9);
  };
  Receive(ServerPacket(0x0107).U32(2, kWren).U16(6, 30).U16(8, 40));
  Receive(member("pondvillage.gat"));
  EXPECT_EQ(Mode().m_partyMarks.at(kWren).cell.y, 40);
  EXPECT_EQ(wren.m_entryValue, 1);
  EXPECT_EQ(Context().m_partyOptions, (std::array{0, 0, 1}));
  Receive(member("meadow.gat"));
  EXPECT_TRUE(Mode().m_partyMarks.empty());

  Receive(ServerPacket(0x01EB).U32(2, kWren).U16(6, 3).U16(8, 4));
  Receive(ServerPacket(0x01EC).U32(6, kWren).Text(10, "pondvillage.gat"));
  EXPECT_TRUE(Mode().m_guildMarks.contains(kWren));
  Receive(ServerPacket(0x01EC).U32(6, kWren).Text(10, "meadow.gat"));
  EXPECT_TRUE(Mode().m_guildMarks.empty());

  EXPECT_EQ(Told(ServerPacket(0x080E).U32(2, kWren).U32(6, 70000).U32(10, 90000)),
            To(kWndMessengerGroup, UM_COMMAND, kCmdMemberHp, kWren, 70000, 90000));
  EXPECT_EQ(wren.told.back(), AM_SHOW_HP_GAUGE);
  Context().m_merId = kBeast;
  EXPECT_EQ(Told(ServerPacket(0x0106).U32(2, kBeast)), "");
  EXPECT_EQ(Heard(ServerPacket(0x02BB).U16(2, 16).U32(4, kWren)), Line(1301, "Wren", GetMsgString(1303)));
  EXPECT_EQ(Heard(ServerPacket(0x02BB).U16(2, 16).U32(4, kAccountId)), "");
  Receive(ServerPacket(0x07D8).U32(2, 3).U8(6, 1));
  EXPECT_EQ(chat.size(), 2u);

  EXPECT_EQ(Heard(ServerPacket(0x07FC).U32(2, kAccountId).U32(6, kWren)), Line(1552, "Wren"));
  EXPECT_FALSE(Context().m_isPartyLeader);
  EXPECT_EQ(Context().GetPartyMemberById(kAccountId).m_role, 1);
  Receive(ServerPacket(0x0105).U32(2, kWren).Text(6, "Wren").U8(30, 4));
  EXPECT_EQ(Context().GetPartyMemberCount(), 2);
  Windows().MakeWindow(kWndMemorialDun);
  EXPECT_EQ(Heard(ServerPacket(0x0105).U32(2, kAccountId).Text(6, "Robin")), Line(84));
  EXPECT_EQ(Context().GetPartyMemberCount(), 0);
  EXPECT_FALSE(IsOpen(kWndMemorialDun));
  EXPECT_EQ(wren.told.back(), AM_HIDE_HP_GAUGE);
  FormParty();
  Receive(ServerPacket(0x080E).U32(2, kWren).U32(6, 7).U32(10, 9));
  Receive(ServerPacket(0x0105).U32(2, kWren).Text(6, "Wren"));
  EXPECT_EQ(wren.told.back(), AM_HIDE_HP_GAUGE);
}

TEST_F(SocialPackets, MembersOfAPartyKeepColoursApart) {
  const auto join = [this](std::uint32_t id, const char* name) {
    Receive(ServerPacket(0x0104).U32(2, id).U32(6, 1).Text(15, "Herons").Text(39, name).Text(63, "pondvillage.gat"));
    Receive(ServerPacket(0x0107).U32(2, id).U16(6, 30).U16(8, 40));
  };
  const auto getColors = [](std::uint32_t id) {
    return std::pair(Mode().m_partyMarks.at(id).color, Context().GetPartyMemberById(id).m_color);
  };
  FormParty();
  join(7, "Lark");
  Receive(ServerPacket(0x0105).U32(2, kWren).Text(6, "Wren"));
  join(8, "Dove");
  EXPECT_EQ(getColors(7).first, getColors(7).second);
  EXPECT_NE(getColors(7).second, getColors(8).second);
}

TEST_F(SocialPackets, FriendsAndAdvertsAreListed) {
  Receive(ServerPacket(0x0201).U32(4, kWren).U32(8, kWrenChar).Text(12, "Wren").Grow(36 + 31));
  ASSERT_EQ(Context().GetFriendCount(), 1);
  EXPECT_EQ(Context().GetFriendByPos(0).m_state, 1);
  EXPECT_EQ(Heard(ServerPacket(0x0206).U32(2, kWren).U32(6, kWrenChar)), Line(1041, "Wren"));
  Receive(ServerPacket(0x0209).U32(4, 5).U32(8, 6).Text(12, "Lark"));
  Receive(ServerPacket(0x020A).U32(6, kWrenChar));
  EXPECT_EQ(Context().GetFriendByPos(0).m_name, "Lark");

  CPartyBookingList& list = CPartyBookingList::GetInstance();
  const ServerPacket found =
      ServerPacket(0x0805).U32(5, 11).Text(9, "Wren").U32(33, 42).U16(41, 4).U32(53, 10).Text(57, "Dove").Grow(101);
  Receive(found);
  EXPECT_TRUE(list.m_entries.empty());
  Windows().MakeWindow(kWndSeekPartyList);
  Receive(found);
  ASSERT_EQ(list.m_entries.size(), 2u);
  EXPECT_EQ(list.m_entries[1].name, "Dove") << "the server's order";
  EXPECT_EQ(std::pair(list.m_entries[0].level, list.m_entries[0].jobs[0] + 0), std::pair(42, 4));
  Receive(ServerPacket(0x0809).U32(2, 12).Text(6, "Lark"));
  Receive(ServerPacket(0x080A).U32(2, 12).U16(16, 9));
  for (const int id : {10, 11}) Receive(ServerPacket(0x080B).U32(2, id));
  ASSERT_EQ(list.m_entries.size(), 1u);
  EXPECT_EQ(list.m_entries[0].jobs[5], 9);

  Windows().MakeWindow(kWndSeekPartyMB);
  list.m_tickedJobs = {1, -1, 2, 3, 4, 5, 6, 7};
  Receive(ServerPacket(0x0803));
  EXPECT_EQ(list.m_wantedJobs, (std::vector<std::int16_t>{1, 2, 3, 4, 5, 6}));
  EXPECT_FALSE(IsOpen(kWndSeekPartyMB));
  Receive(ServerPacket(0x0807).U16(2, 2));
  EXPECT_TRUE(IsOpen(kWndSeekParty));
  Receive(ServerPacket(0x0807).U16(2, 3));
  EXPECT_FALSE(IsOpen(kWndSeekParty));
  EXPECT_EQ(boxes, (std::vector<std::string>{GetMsgString(1828), GetMsgString(1829)}));
}

TEST_F(SocialPackets, TheGuildKeepsWhatWasAskedFor) {
  Receive(ServerPacket(0x016C).U32(2, 9).U32(10, 0x10));
  EXPECT_EQ(std::pair(Guild().m_rightFlag1, Guild().m_rightFlag2), std::pair(0, 1));
  EXPECT_EQ(Mode().GetPlayer().GetLookId1(), 9);
  Receive(ServerPacket(0x01B6).U32(2, 9).U32(10, 2).U32(14, 16).U32(30, 8).Text(70, "Robin").U32(110, 500));
  EXPECT_TRUE(Guild().m_isMaster);
  EXPECT_EQ(Guild().m_infoWords1, (std::array{0, 2, 2, 16, 0}));
  EXPECT_EQ(Guild().m_infoWords2, (std::array{0, 0, 0, 8, 0, 0, 500}));
  Receive(ServerPacket(0x0150).U32(2, 9).Text(70, "Wren"));
  EXPECT_FALSE(Guild().m_isMaster);
  Context().m_pendingGuildMoney = 30;
  for (int i = 0; i < 2; ++i) Receive(ServerPacket(0x01B8).U8(2, 1));
  EXPECT_EQ(Guild().m_infoWords2[6], 530);
  Receive(ServerPacket(0x0152).U32(4, 77).U32(8, 3).U8(12, 1));
  EXPECT_EQ(platform::ListFolder("_tmpEmblem\\", "*_77_3.ebm").size(), 1u);
  EXPECT_EQ(Mode().GetPlayer().GetLookId1(), 9);

  Receive(ServerPacket(0x0166).U32(4, 1).Text(8, "Scout").Grow(32));
  Receive(ServerPacket(0x0160).U32(4, 1).U32(8, 1).U32(16, 5));
  Receive(ServerPacket(0x0154)
              .U32(4, kWren)
              .U32(8, kWrenChar)
              .U16(16, 1)
              .U16(18, 4)
              .U32(22, 30)
              .Text(84, "Wren")
              .Grow(108));
  Receive(ServerPacket(0x0156).U32(4, kWren).U32(8, kWrenChar).U32(12, 1));
  const GuildMember& wren = Guild().m_memberList.front();
  EXPECT_EQ(wren.m_positionName, "Scout");
  EXPECT_EQ(std::pair(wren.m_memberWord4 + 0, wren.m_memberWord3 + 0), std::pair(1, 4));
  Receive(ServerPacket(0x014C).U32(4, 1).U32(8, 20).Text(12, "Owls").Grow(36));

  for (const int isAsked : {0, 1}) {
    Guild().m_tabListFlags.fill(isAsked);
    Receive(ServerPacket(0x0182).U32(20, 10).Text(82, "Lark"));
    Receive(ServerPacket(0x0185).U32(6, 21));
    Receive(ServerPacket(0x0184).U32(2, 20).U32(6, 1));
    Receive(ServerPacket(0x0174).U32(4, 1).U32(16, 7).Text(20, "Guide").Grow(44));
    EXPECT_EQ(wren.m_expShare, isAsked ? 75 : 100);
    EXPECT_EQ(Guild().m_relationList.front().m_guildId, isAsked ? 21 : 20);
    EXPECT_EQ(Guild().m_positionList.front().m_name, isAsked ? "Guide" : "Scout");
  }

  EXPECT_EQ(Heard(ServerPacket(0x01F2).U32(2, kWren).U32(6, kWrenChar).U32(10, 1).U16(16, 3)), "");
  EXPECT_EQ(std::pair(wren.m_state, wren.m_memberWord1 + 0), std::pair(1, 3));
  EXPECT_NE(Heard(ServerPacket(0x0194).U32(2, kWrenChar).Text(6, "Wren")).find("Wren"), std::string::npos);
  EXPECT_EQ(Heard(ServerPacket(0x0839).Text(2, "Lark").Text(26, "Noise")), Line(370, "Lark") + Line(371, "Noise"));
  EXPECT_EQ(std::pair(Guild().m_memberList.size(), Guild().m_expelList.size()), std::pair(1ul, 1ul));
  Windows().MakeWindow(kWndGuild);
  EXPECT_EQ(Heard(ServerPacket(0x015A).Text(2, "Robin")), Line(489));
  EXPECT_FALSE(IsOpen(kWndGuild));
  EXPECT_EQ(std::pair(Guild().m_guildId, Mode().GetPlayer().GetLookId1()), std::pair(0, 0));
}

TEST_F(SocialPackets, NothingOfAGuildOutlastsIt) {
  const auto join = [this](int guildId, int isMaster) {
    Receive(ServerPacket(0x016C).U32(2, guildId).U32(6, 3).U32(10, 0x11).U8(14, isMaster));
  };
  const ServerPacket noTabs(0x014E), someTabs = ServerPacket(0x014E).U32(2, 0x53);
  Receive(noTabs);  // he has no guild yet
  join(9, 1);
  EXPECT_EQ(Guild().m_guildState, -1) << "to be asked for again";
  Receive(someTabs);
  join(9, 1);
  EXPECT_EQ(Guild().m_guildState, 0x53);
  CModeController::GetInstance().ChangeMode(kGameMode, "meadow.rsw");
  Step(3);
  EXPECT_EQ(std::pair(Mode().GetPlayer().GetLookId1(), Mode().GetPlayer().GetLookId2()), std::pair(9, 3));
  Receive(ServerPacket(0x0152).U32(4, 9).U32(8, 4).U8(12, 1));
  EXPECT_EQ(Guild().m_emblemId, 4);

  Mode().m_actorNames[kWren] = "Wren";
  Receive(ServerPacket(0x01EB).U32(2, kWren).U16(6, 3).U16(8, 4));
  Receive(ServerPacket(0x015A).Text(2, "Wren"));
  EXPECT_TRUE(Mode().m_guildMarks.empty()) << "though the list of members wasn't asked for";

  Receive(ServerPacket(0x0154).U32(4, kWren).Text(84, "Wren").Grow(108));
  Receive(ServerPacket(0x0839).Text(2, "Robin"));
  EXPECT_TRUE(Guild().m_memberList.empty());
  EXPECT_EQ((std::array{Guild().m_guildId, Guild().m_isMaster, Guild().m_rightFlag1, Guild().m_rightFlag2}),
            (std::array{0, 0, 0, 0}));
}

TEST_F(SocialPackets, CompanionsKeepTheirValues) {
  BareActor& beast = Add(kBeast);
  const auto petState = [](int kind, int value, std::uint32_t id = kBeast) {
    return ServerPacket(0x01A4).U8(2, kind).U32(3, id).U32(7, value);
  };
  Receive(petState(0, 0));
  EXPECT_EQ(Context().m_petClass, kMonsterJob);
  Receive(ServerPacket(0x01A2).Text(2, "Pip").U16(27, 4).U16(29, 20).U16(31, 900).U16(33, 10001).U16(35, 1002));
  Receive(ServerPacket(0x01A2).Text(2, "Egg").U16(27, 10005).U16(35, 1002));
  EXPECT_TRUE(IsOpen(kWndItemCollection));
  EXPECT_EQ(std::pair(Context().m_petName, Context().m_petLevel), std::pair(std::string("Pip"), 4));
  Receive(petState(2, 60));
  EXPECT_EQ(std::pair(Context().m_petLastHunger, Context().m_petHunger), std::pair(20, 60));
  Sent();
  Receive(ServerPacket(0x01A3).U8(2, 1));
  EXPECT_EQ(Packet(Sent().at(0)).I32(2) / 10, 100200 + CClientContext::GetPetHungerGrade(20));
  BareActor& stranger = Add(kBeast + 1);
  Receive(petState(3, 0, kBeast + 1));
  EXPECT_EQ(stranger.shownJob, kMonsterJob);
  EXPECT_EQ(Context().m_petAccessory, 10001);
  EXPECT_EQ(Heard(ServerPacket(0x01AA).U32(2, kBeast).U32(6, 352)), "");
  EXPECT_EQ(std::ranges::count(beast.told, AM_EMOTION), 1);
  EXPECT_EQ(Told(ServerPacket(0x01A6).U16(4, 5)), To(kWndPetEggList, UM_CLEAR) + To(kWndPetEggList, UM_REFRESH));

  for (const auto& [hunger, isWarned] :
       {std::pair(5, true), {5, false}, {10, true}, {9, false}, {50, false}, {10, true}}) {
    const std::string heard = Heard(ServerPacket(0x022E).U16(29, hunger).U16(49, 8).U16(53, 40000).U16(69, 2));
    EXPECT_EQ(heard, isWarned ? Line(1018) : "");
  }
  Receive(ServerPacket(0x0230).U32(4, kBeast));
  Receive(ServerPacket(0x07DB).U16(2, 5).U32(4, 33));
  const CClientContext& own = Context();
  EXPECT_EQ((std::array{own.m_homunKnown, own.m_homunActorValue, own.m_homunStats[7], own.m_homunMaxHp, own.m_homunHp}),
            (std::array{1, kMonsterJob, 8, 40000, 33}));

  const ServerPacket kills = ServerPacket(0x02A2).U16(2, 189).U32(4, 12);
  Receive(kills);
  EXPECT_EQ(own.m_merKills, 0);
  Receive(ServerPacket(0x029B).U32(2, kBeast).Text(22, "Brand").U32(56, 6).U16(68, 3).U32(74, 4));
  EXPECT_EQ((std::array{own.m_merSp, own.m_merLoyalty, own.m_merKills}), (std::array{6, 3, 4}));
  Receive(kills);
  EXPECT_EQ(own.m_merKills, 12);
  Receive(ServerPacket(0x081D).U32(2, kBeast + 1).U32(10, 50));
  Receive(ServerPacket(0x081E).U16(2, 8).U32(4, 7));
  EXPECT_EQ(std::pair(own.m_fourthCompanionMaxHp, own.m_fourthCompanionMaxSp), std::pair(50, 7));
  EXPECT_EQ(std::ranges::count(stranger.told, AM_SHOW_HP_GAUGE), 2);
}

TEST_F(SocialPackets, QuestsAreListedAndHunted) {
  const std::string longest(24, 'M');
  const auto quest = [](int place) { return *std::next(Context().m_questList.begin(), place); };
  Receive(ServerPacket(0x02B1).U32(8, 1).U8(12, 1));
  Receive(ServerPacket(0x02B2).U32(8, 1).U16(20, 255).U32(22, 1002).Text(28, longest).U32(52, 1003).Grow(112));
  EXPECT_EQ(quest(0).huntCount, 3);
  EXPECT_EQ(quest(0).hunts[0].monsterName, longest);
  EXPECT_EQ(Heard(ServerPacket(0x02B3).U32(2, 1)), "");
  EXPECT_TRUE(quest(0).isActive);
  EXPECT_EQ(Heard(ServerPacket(0x02B3).U32(2, 2).U32(11, 1700000000).U16(15, 1).U32(17, 1004).Text(23, "Owlet")),
            Line(1374));
  EXPECT_EQ(quest(1).end.year, 2023);
  EXPECT_TRUE(IsOpen(kWndNotifyQuest));
  EXPECT_TRUE(Heard(ServerPacket(0x02B5).U32(6, 2).U32(10, 1004).U16(14, 5).U16(16, 2)).ends_with("Owlet 2 / 5|"));
  EXPECT_EQ(Balloon(), "Owlet [ 2 / 5 ]");
  Receive(ServerPacket(0x08FE).U32(4, 1).U32(8, 1003).U16(12, 9).U16(14, 8));
  Receive(ServerPacket(0x02B7).U32(2, 1));
  EXPECT_EQ((std::array{quest(0).hunts[1].count, quest(0).hunts[1].goal, quest(0).isActive}), (std::array{8, 9, 0}));

  constexpr int kSecond = 8 + 15 + 5 * 32;
  Receive(ServerPacket(0x097A).U32(4, 99).U32(8, 3).U16(21, 5).U16(23 + 64 + 6, 4).U32(kSecond, 4).Grow(kSecond + 15));
  ASSERT_EQ(Context().m_questList.size(), 4u);
  EXPECT_EQ(std::pair(quest(2).hunts[2].goal, quest(3).id), std::pair(4, 4u));
  Receive(ServerPacket(0x0446).U32(2, kBeast).U16(6, 5).U16(10, 9999).U16(12, 1));
  EXPECT_EQ(Mode().m_questMarks.at(kBeast).cell.x, -1);
}

TEST_F(SocialPackets, SkillsAndShortcutsAreTaken) {
  const auto skills = [](int packetId, std::vector<int> ids, std::size_t offset = 4) {
    ServerPacket packet(packetId);
    for (const int id : ids) packet.U16(offset, id).U16(offset + 6, 3).U8(offset + 36, 1), offset += 37;
    return packet;
  };
  Receive(skills(0x010F, {0, 28, 5000, 336}));
  EXPECT_EQ(Context().m_skillList.size(), 2u);
  Receive(skills(0x0235, {8001}));
  EXPECT_TRUE(Context().m_canAdopt) << "also who has a homunculus";
  Receive(skills(0x010F, {336, 410}));
  EXPECT_FALSE(Context().m_canAdopt);
  Receive(skills(0x0235, {8001}));
  Receive(ServerPacket(0x07E1).U16(2, 8001).U16(8, 4));
  EXPECT_EQ(std::pair(Context().GetHomunSkillById(8001).m_level, Context().m_skillList.size()), std::pair(4, 2ul));
  Receive(skills(0x0162, {10000, 10016}, 6).U16(4, 2));
  EXPECT_EQ(std::pair(Context().m_guildSkillList.size(), Context().m_guildSkillPoint), std::pair(1ul, 2));
  const auto isShown = [] { return std::ranges::count(Context().m_skillTreeEntries, 999, &SKILL_INFO::m_skillId); };
  Receive(ServerPacket(0x0111).U16(2, 999).U16(8, 1));
  EXPECT_TRUE(isShown());
  Receive(ServerPacket(0x0441).U16(2, 999));
  EXPECT_FALSE(isShown());
  Receive(ServerPacket(0x0147).U16(2, 28).U32(4, 1).U16(8, 5).U16(12, 9));
  EXPECT_EQ(std::pair(Mode().m_targetSkillId, Mode().m_targetSkillLevel), std::pair(28, 5));

  Receive(ServerPacket(0x07D9).U8(247, 1).U32(248, 28).U16(252, 3).U32(261, 582).U16(265, 2).U8(267, 1));
  EXPECT_EQ(Context().m_shortcutSlot[35], (SHORTCUT_SLOT{1, 28, 3}));
  EXPECT_EQ(Context().m_extraShortcutSlot[1], (SHORTCUT_SLOT{1, 582, 2}));
  Receive(ServerPacket(0x02B9).U32(185, 502));
  EXPECT_EQ((std::array{Context().m_shortcutSlot[26].id, Context().m_shortcutSlot[35].id,
                        Context().m_extraShortcutSlot[1].id}),
            (std::array{502u, 0u, 0u}));
  constexpr std::int64_t kDayAfter1970 = (11644473600 + 86400 + 3661) * 10'000'000;
  Receive(ServerPacket(0x021F).U32(58, kDayAfter1970).U32(62, kDayAfter1970 >> 32));
  const DateRecord& date = Context().m_fightRecord.date;
  EXPECT_EQ((std::array<int, 4>{date.year, date.month, date.day, date.hour}), (std::array{1970, 1, 2, 1}));
}

TEST_F(SocialPackets, ListsReachTheirWindows) {
  const ServerPacket mails = ServerPacket(0x0240).U32(4, 9).U32(8, 5).Text(12, "Hello").Text(53, "Wren").Grow(81);
  Receive(mails);
  EXPECT_TRUE(Context().m_mailList.empty());
  Windows().MakeWindow(kWndMailList);
  EXPECT_EQ(Told(mails), To(kWndMailList, UM_REFRESH));
  EXPECT_EQ(Told(ServerPacket(0x0242).U32(4, 5).U32(76, 70).U32(80, 2).U16(84, 582).Text(99, std::string(700, 'x'))),
            To(kWndMailView, UM_REFRESH, 599, std::string(599, 'x')) + To(kWndMailList, UM_REFRESH));
  const MailContents& mail = Context().m_mail;
  EXPECT_EQ(FormatToString("%s|%d %d %d", mail.title, mail.money, mail.item.m_count, mail.item.GetItemId()),
            "     |70 2 582");
  EXPECT_TRUE(Context().m_mailList.at(0).isRead);
  EXPECT_EQ(Heard(ServerPacket(0x0257).U32(2, 5)), Line(1038));
  EXPECT_TRUE(Context().m_mailList.empty());

  Windows().MakeWindow(kWndAuction);
  EXPECT_EQ(Told(ServerPacket(0x0252).U32(8, 1)), "");
  EXPECT_EQ(Told(ServerPacket(0x0252).U32(4, 3).U32(8, 1).U16(40, 13071).U32(63, 99).Grow(95)),
            To(kWndAuction, UM_REFRESH, 1, 3));
  EXPECT_EQ(std::pair(Context().m_auctionList.at(0).item.GetItemId(), Context().m_auctionList[0].instantPrice),
            std::pair(13071, 99u));
  for (const int isFirst : {1, 1, 0}) Receive(ServerPacket(0x0836).U8(4, isFirst).U32(98, 25).Grow(113));
  EXPECT_EQ(Context().m_storeSearch.results.size(), 2u);
  EXPECT_EQ(Context().m_storeSearch.results.at(0).item.m_price, 25);
  Receive(ServerPacket(0x096D));
  EXPECT_EQ(SentHex(), "0974|");
  Receive(ServerPacket(0x080F).U32(5, 1000));
  Receive(ServerPacket(0x080F).U16(2, 582).U32(5, 3));
  EXPECT_EQ(std::pair(Context().m_partnerExchangeMoney, Context().GetPartnerExchangeItem(0).m_count),
            std::pair(1000, 3));

  EXPECT_EQ(Told(ServerPacket(0x02CB).Text(2, "Old Well").U16(63, 2)), To(kWndMemorialDun, UM_REFRESH));
  const ServerPacket entered(0x02CE);
  EXPECT_EQ(Told(entered), To(kWndMemorialDun, UM_REFRESH));
  EXPECT_EQ(Told(entered), "");
  EXPECT_EQ(Heard(ServerPacket(0x02CC).U16(2, -1)), Line(1345));
  Receive(ServerPacket(0x02D5));
  EXPECT_TRUE(boxes.empty());
  Receive(ServerPacket(0x02CD).U32(67, 5));
  Receive(ServerPacket(0x02D5));
  EXPECT_EQ(boxes, std::vector<std::string>{GetMsgString(1349)});
  Step();
  EXPECT_FALSE(GetGameMode());
}

TEST_F(SocialPackets, NewsFillsTheBalloon) {
  Receive(ServerPacket(0x0285).U16(2, 100).U16(4, 6));
  Receive(ServerPacket(0x08CB));
  EXPECT_FALSE(Mode().m_noticeBalloon);
  Context().m_serverName = "Pond";
  Receive(ServerPacket(0x097B).U32(4, 100000).U32(8, 50000).U32(12, 70000).U8(16, 2).U32(25, 1500));
  ASSERT_EQ(chat.size(), 5u);
  EXPECT_EQ(chat[2].text, GetMsgString(1934) + FormatMsg(2330, 70.0, 0.0, 0.0, 0.0, "Pond", 1.5));
  const std::pair<Bytes, std::string> cases[] = {
      {ServerPacket(0x0285).U16(2, 4).U16(4, 7), FormatMsg(1195, "LUK")},
      {ServerPacket(0x020E).U32(26, 1002).U8(30, 1).U8(31, 11), FormatMsg(847, "Robin", Context().GetJobName(1002))},
      {ServerPacket(0x07FD).U8(4, 1).U16(5, 582).U8(7, 2).Text(8, "Al").U8(10, 99).Text(11, "Bo"),
       FormatMsg(1628, "Al", "Bo", GetItemTableEntry(582).m_identifiedName)},
      {ServerPacket(0x01C3).U32(4, 0x112233).U16(10, 30000).Text(16, "Crier#7: Hear"), "Crier: Hear"},
  };
  for (const auto& [packet, text] : cases) {
    Receive(packet);
    EXPECT_EQ(Balloon(), text);
  }
  const UITransBalloonText& balloon = *Mode().m_noticeBalloon;
  EXPECT_EQ(balloon.m_textColor, ColorRef(0x332211));
  EXPECT_TRUE(balloon.m_lineColors.empty());
  EXPECT_LT(balloon.m_h, 200);
  EXPECT_EQ(balloon.m_x + balloon.m_w / 2, 512);
  EXPECT_TRUE(HasSounded("effect\\T_피링.wav"));

  const std::time_t later = std::time(nullptr) + 86400;
  const auto plan = [&](int kind, std::time_t end, int left) {
    return Heard(ServerPacket(0x01C1).U32(2, kind).U32(6, end).U32(10, left));
  };
  EXPECT_EQ(plan(0x8023, 0, 3725), "(Cafe: silver) Premium flat rate + Exp UP (time left: 1 h 2 min 5 s)|");
  EXPECT_EQ(plan(0x8011, later, 5), "Premium flat rate + Advanced Package|");
  EXPECT_EQ(plan(100, 0, 0), "You play for free.|");
  EXPECT_TRUE(plan(100, later, 61).ends_with(" , time left: 0 h 1 min 1 s)|"));
}

TEST_F(SocialPackets, CuesAreFollowed) {
  BareActor& crier = Add(kBeast, kMonsterJob, kCellX + 4);
  const auto sound = [](std::string_view name, int action) {
    return ServerPacket(0x01D3).Text(2, name).U8(26, action).U32(27, 500).U32(31, kBeast);
  };
  sounds.clear();
  Receive(sound("..\\..\\bell.wav", 1));
  Receive(sound("bell.wav", 0));
  ASSERT_EQ(sounds.size(), 1u);
  EXPECT_FLOAT_EQ(sounds[0].x, crier.m_pos.x - Mode().GetPlayer().m_pos.x) << "heard from where he stands";
  for (const int action : {1, 1, 2}) Receive(sound("bell.wav", action));
  EXPECT_EQ(Mode().m_loopSounds.size(), 1u);
  for (const int isOn : {0, 1}) {
    Context().m_isBgmOn = isOn;
    Receive(ServerPacket(0x07FE).Text(2, "01"));
    EXPECT_EQ(Mode().m_bgmReturnPending, isOn);
  }

  Receive(ServerPacket(0x08B3).U32(4, kBeast));
  Receive(ServerPacket(0x08B3).U32(4, kBeast).Text(8, "Hark"));
  Receive(ServerPacket(0x0977).U32(2, kBeast).U32(6, 1).U32(10, 2));
  EXPECT_EQ(crier.told, (std::vector<int>{AM_SAY, AM_SHOW_MONSTER_GAUGE}));
  const ServerPacket talk = ServerPacket(0x02C1).U32(4, kBeast).Text(12, "Hear me");
  EXPECT_EQ(Heard(talk), "Hear me|");
  Context().AddToIdList(kBeast);
  EXPECT_EQ(Heard(talk), "");

  EXPECT_EQ(Heard(ServerPacket(0x0293).U8(2, 1).U32(3, 8).U32(7, 9)), "");
  EXPECT_EQ(std::pair(Mode().m_bossCellX, Mode().m_bossCellY), std::pair(8, 9));
  EXPECT_TRUE(Heard(ServerPacket(0x0293).U8(2, 3).U16(13, 1).Text(19, "Oak")).starts_with(Line(1261, "Oak")));
  EXPECT_EQ(Mode().m_bossCellX, -1);
  Receive(ServerPacket(0x01B1).U8(2, 3).U32(3, 10));
  EXPECT_EQ(Context().m_timerValue, 329u);
  Receive(ServerPacket(0x08B4));
  EXPECT_EQ(std::pair(Mode().m_targetMode, Mode().m_targetSkillId), std::pair(kAimOthers, 40000));
  Receive(ServerPacket(0x018B));
  EXPECT_FALSE(Mode().m_loopCond);
}

TEST_F(SocialPackets, NonsenseHarmsNothing) {
  constexpr int kRounds = 15;
  constexpr std::uint32_t kLikely[] = {0, 0, 1, 1, 2, 3, kAccountId, kWren, kBeast, 0x7FFFFFFF, 0x80000000, ~0u};
  Add(kBeast);
  FormParty();
  std::vector<int> ids;
  for (const auto getRoutes :
       {GetPartyRoutes, GetAdvertRoutes, GetFriendRoutes, GetGuildRoutes, GetGuildListRoutes, GetPetRoutes,
        GetCompanionRoutes, GetNoticeRoutes, GetBalloonRoutes, GetRankingRoutes, GetBillingRoutes, GetCueRoutes,
        GetQuestRoutes, GetSkillListRoutes, GetSettingRoutes, GetDungeonRoutes, GetListRoutes}) {
    for (const Route& route : getRoutes()) ids.push_back(route.id);
  }
  std::erase_if(ids, [](int id) { return id == 0x018B || id == 0x02D5; });  // they end the game
  std::mt19937 random(1);
  for (int round = 0; round < kRounds; ++round) {
    std::ranges::shuffle(ids, random);
    for (const int id : ids) {
      ServerPacket packet(id);
      const std::size_t first = CQrvConnection::IsFixedLength(id) ? 2 : 4;
      if (first == 4) packet.Grow(packet.Size() + random() % 240);
      for (std::size_t at = first; at < packet.Size();) {
        const std::uint32_t value = random() % 3 ? kLikely[random() % std::size(kLikely)] : random();
        for (std::size_t i = 0, width = 1 << random() % 3; i < width && at < packet.Size(); ++i) {
          packet.U8(at++, value >> 8 * i);
        }
      }
      Receive(packet);
    }
    Step();
  }
  DrawFrame();
  EXPECT_EQ(Heard(ServerPacket(0x0205).Text(2, "Wren")), Line(836, "Robin", "Wren"));
}

using ServedSocialPackets = ServedGameRun;

TEST_F(ServedSocialPackets, SkillsArriveAndAPartyAndAGuildAreFounded) {
  ASSERT_TRUE(StepUntil([] { return !Context().m_skillList.empty(); }));
  Mode().SendMsg(MM_SET_PARTY_NAME, ToMsgArg("Herons"));
  Mode().SendMsg(MM_CREATE_PARTY);
  ASSERT_TRUE(StepUntil([] { return Context().m_isPartyLeader; }));
  EXPECT_EQ(Context().GetPartyMemberByPos(0).m_name, "Robin");
  const CGuildInfo& guild = CGuildInfo::GetInstance();
  Mode().SendMsg(MM_GUILD_CREATE, ToMsgArg("Owls"));
  ASSERT_TRUE(StepUntil([&] { return guild.m_isMaster; })) << TakeChat();
  Mode().SendMsg(MM_GUILD_PAGE_REQ, 1);
  ASSERT_TRUE(StepUntil([&] { return !guild.m_memberList.empty(); }));
  EXPECT_EQ(guild.m_memberList.front().m_name, "Robin");
}

}  // namespace
