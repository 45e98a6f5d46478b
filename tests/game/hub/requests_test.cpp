// Every request of the hub, byte for byte as the server gets it.
#include "data/guild_info.h"
#include "game/asking_run.h"
#include "ui/signs/chat_room_title.h"

namespace {

using HubRequests = AskingRun;

TEST_F(HubRequests, ArriveAsTheServerReadsThem) {
  constexpr MsgArg kA = 0x14131211, kB = 0x24232221, kC = 0x34333231;
  const std::string a = "11121314", b = "21222324", c = "31323334", me = "A5420F00", myChar = "89130000";
  const std::string other = "6B440F00", longText(130, 'x');
  const MsgArg name = ToMsgArg("Wren"), tooLong = ToMsgArg(longText.c_str());
  const auto cut = [&](std::size_t kept, std::size_t field) { return Hex(longText.substr(0, kept), field); };
  const std::string wren = Hex("Wren", 24);

  const ITEM_INFO materials[] = {MakeItem(2, 0x0101, 1), MakeItem(3, 0x0202, 1), {}};
  const RepairEntry repair{{kA, kB, kC}, 9};
  const NpcContact npc{kA, 100, 1};
  const CellSkill cellSkill{0x15, 0x64, 0x65, 3, "hi"};
  const ChatRoomInfo room{"Tea", "123456789", ChatRoomInfo::kOpen, 1, 20, 0};
  const GuildMemberKey member{kA, kB, kC};
  SKILL_INFO onOneself;
  onOneself.m_skillId = 8002, onOneself.m_targetType = 4;

  AddOtherPlayer("Wren");
  StandIn({kWndMessengerGroup});
  CClientContext& context = Context();
  context.m_homunId = kC, context.m_isPartyLeader = 1, context.m_newPartyName = "Ducks";
  context.m_partyList = {{.m_recordKind = 1, .m_accountId = kB, .m_name = "Wren", .m_mapName = "", .m_color = {}}};
  context.m_equipItems[1] = MakeItem(7, 1, 1), context.m_costumeEquipItems[1] = MakeItem(8, 1, 1);
  context.m_shortcutSlot[35] = {1, kA, 5}, context.m_extraShortcutSlot[1] = {0, kB, 0};
  CGuildInfo& guild = CGuildInfo::GetInstance();
  guild.m_guildId = kC, guild.m_guildName = "Wren", guild.m_isMaster = guild.m_rightFlag1 = 1;
  guild.m_memberChanges[kB] = {kA, kB, kC};
  guild.m_positionChanges[2] = {7, 2, "Wren", 1, 1, 50};
  Mode().m_requesterAccountId.fill(kC), Mode().m_requesterCharId.fill(kA);
  const std::string goods = "05000200", purchase = "02004602", said = "Robin : hello";

  // By number, so that a name with the wrong one shows too.
  const struct {
    int message;
    std::array<MsgArg, 3> args;
    std::string packet;
  } kRequests[] = {
      {88, {}, "018A 0000"},
      {128, {}, "018A 0000"},
      {6, {}, LineHex("00F3", said)},
      {66, {}, LineHex("0108", said)},
      {129, {}, LineHex("017E", said)},
      {255, {}, LineHex("02DB", said)},
      {7, {0}, LineHex("0099", "Robin: hello")},
      {7, {1}, LineHex("019C", "Robin: hello")},
      {7, {2}, LineHex("0099", "hello")},
      {7, {3}, LineHex("019C", "hello")},
      {7, {4}, LineHex("0099", "bluehello")},
      {7, {5}, LineHex("019C", "bluehello")},
      {11, {name}, "0096 2200" + wren + Hex("hello", 6)},
      {117, {kA, 1, 40000}, "0149 " + a + "013075"},
      {117, {kA, 0, -5}, "0149 " + a + "000000"},

      {16, {kA, kB}, "089E 11122122"},
      {19, {5, 2}, "00A9 05000200"},
      {87, {5, 0x8000}, "00A9 05000080"},
      {20, {1, 0}, "00AB 0700"},
      {20, {1, 1}, "00AB 0800"},
      {27, {kA}, "0439 1112" + me},
      {55, {kA, kB}, "08A0 1112" + b},
      {56, {kA, kB}, "0861 1112" + b},
      {57, {}, "0193"},
      {76, {kA, kB}, "0126 1112" + b},
      {77, {kA, kB}, "0127 1112" + b},
      {78, {kA, kB}, "0128 1112" + b},
      {79, {kA, kB}, "0129 1112" + b},
      {80, {}, "012A"},
      {132, {}, "012A"},
      {133, {}, "012A"},
      {121, {kA}, "0178 1112"},
      {123, {kA}, "017A 1112"},
      {124, {kA, kB}, "017C 21221112"},
      {130, {kA, ToMsgArg(materials)}, "018E 1112010102020000"},
      {153, {kA}, "01AE 1112"},
      {154, {kA}, "01AF 1112"},
      {175, {ToMsgArg(&repair)}, "01FD " + a + b + c + "09"},
      {175, {-1}, "01FD " + Hex("\xFF\xFF", 13)},
      {183, {kA}, "0222 " + a},
      {208, {kA, kB}, "025B 21221112"},

      {10, {ToMsgArg(&npc)}, "0090 " + a + "01"},
      {22, {kA}, "00B9 " + a},
      {23, {kA, kB}, "00B8 " + b + "11"},
      {34, {}, "00C8 0800" + purchase},
      {35, {}, "00C9 0800" + goods},
      {37, {kA}, "00C5 " + a + "01"},
      {38, {kA}, "00C5 " + a + "00"},
      {49, {kOtherId}, "00E4 " + other},
      {50, {3}, "00E6 03"},
      {51, {kA, kB}, "00E8 1112" + b},
      {51, {0, kB}, "00E8 0000" + b},
      {52, {}, "00EB"},
      {53, {}, "00ED"},
      {54, {}, "00EF"},
      {81, {}, "012E"},
      {82, {tooLong, 1}, "01B2 5D00" + cut(79, 80) + "01" + goods + a},
      {82, {name, 0}, "01B2 5D00" + Hex("", 81) + goods + a},
      {83, {kA, kB}, "0801 1000" + a + b + "02000500"},
      {84, {kA}, "0130 " + a},
      {89, {kA}, "0146 " + a},
      {99, {kOtherId, kB}, "0143 " + other + b},
      {165, {kOtherId, name}, "01D5 0D00" + other + Hex("Wren", 5)},
      {165, {0, name}, "01D5 0D0000000000" + Hex("Wren", 5)},
      {250, {kA}, "0288 0E00" + a + "0100" + purchase},
      {263, {kA}, "0867 1000" + a + "01000000" + goods},
      {264, {kA}, "0867 0C00" + a + "00000000"},
      {266, {}, "087B"},
      {267, {name, 1, kC}, "092C 6100" + c + "01" + Hex("Wren", 80) + "46020200" + a},
      {268, {kA}, "0877 " + a},
      {269, {kA, kB}, "0883 1200" + a + b + "050046020200"},

      {14, {kA}, "00CC " + a},
      {15, {}, "00CE"},
      {25, {1}, "00B2 01"},
      {29, {}, "00BA"},
      {30, {kA, kB}, "00BB 111221"},
      {31, {87}, "00BF 57"},
      {32, {}, "00C1"},
      {67, {kA}, "0112 1112"},
      {69, {28, kB, 3}, "0862 03001C00" + b},
      {69, {20000, kB}, "01E5 " + b},
      {69, {20001, kB}, "01F9 " + b},
      {70, {ToMsgArg(&cellSkill)}, "0863 0300150064006500"},
      {73, {}, "0118"},
      {74, {tooLong, kB}, "011B 2122" + cut(16, 16)},
      {75, {}, "011D"},
      {113, {ToMsgArg(&onOneself), 2}, "0862 0200421F" + c},
      {131, {ToMsgArg(&cellSkill)}, "0889 0300150064006500" + Hex("hi", 80)},
      {136, {kA}, "089F " + a},
      {137, {7, kB}, "085A " + b + "07"},
      {138, {100, 200}, "0953 190C80"},
      {139, {kA, kB}, "0960 212211"},
      {181, {}, "0217"},
      {182, {}, "0218"},
      {184, {}, "0225"},
      {188, {}, "0237"},
      {248, {}, "0961 D20F"},
      {249, {}, "0961 D30F"},
      {252, {}, "0961 D40F"},

      {43, {ToMsgArg(&room)}, "00D5 1200140001" + Hex("12345678Tea")},
      {45, {kA, tooLong}, "00D9 " + a + cut(8, 8)},
      {45, {kA, 0}, "00D9 " + a + Hex("", 8)},
      {46, {tooLong, kB}, "00E0 " + b + cut(24, 24)},
      {47, {name}, "00E2 " + wren},
      {59, {name}, "0897 " + wren},
      {60, {kA, 5}, "02C7 " + a + "01"},
      {61, {}, "0100"},
      {62, {name}, "0103 " + b + wren},
      {96, {kA}, "0102 " + a},
      {168, {kB, 1}, "01E3 " + c + a + "01000000"},
      {174, {kB, 0}, "01F7 " + c + a + "00000000"},
      {169, {0, kB, kC}, "01E8 " + Hex("Ducks", 24) + "2131"},
      {170, {}, "01E7"},
      {176, {kA, kB, kC}, "0208 " + a + b + c},
      {177, {kA, kB}, "0203 " + a + b},
      {180, {kA}, "01F9 " + a},
      {260, {kA, kB, kC}, "07D7 " + a + "2131"},
      {261, {kA}, "07DA " + a},
      {102, {name, 3}, "0153 0700" + Hex("Wre")},
      {103, {}, "0155 1000" + a + b + c},
      {104, {}, "0161 2C0002000000110000000700000032000000" + wren},
      {105, {}, "014D"},
      {106, {name}, "015D " + Hex("Wren", 40)},
      {107, {kA}, "014F " + a},
      {108, {kA}, "0151 " + a},
      {109, {kA}, "0157 " + a},
      {110, {tooLong}, "0159 " + c + me + myChar + cut(39, 40)},
      {111, {ToMsgArg(&member), name}, "015B " + a + b + c + Hex("Wren", 40)},
      {112, {name}, "0165 " + myChar + wren},
      {114, {kA, kB}, "016B " + a + b},
      {115, {kA}, "0168 " + a + me + myChar},
      {118, {kA, tooLong, tooLong}, "016E " + a + cut(59, 60) + cut(119, 120)},
      {119, {kA}, "0170 " + a + me + myChar},
      {120, {kA, kB}, "0172 " + a + b},
      {125, {kA}, "0180 " + a},
      {127, {kA, kB}, "0183 " + a + b},
      {282, {name}, "0916 " + wren},

      {91, {tooLong}, "013F " + cut(24, 24)},
      {92, {name, kB, kC}, "0140 " + Hex("Wren", 16) + "21223132"},
      {142, {1}, "0197 0100"},
      {142, {2}, "0197 0000"},
      {143, {kA, kB, kC}, "0198 111221220100"},
      {144, {kA}, "019D " + a},
      {145, {tooLong}, "01A5 " + cut(23, 24)},
      {146, {kA}, "01A7 1112"},
      {147, {kA}, "01A8 1112"},
      {148, {22}, "01A9 16000000"},
      {149, {kA}, "019F " + a},
      {150, {kA}, "01A1 11"},
      {156, {ToMsgArg("258")}, "0843 02010000"},
      {157, {tooLong}, "01BB " + cut(23, 24)},
      {158, {ToMsgArg("258")}, "0842 02010000"},
      {159, {name}, "01BD " + wren},
      {162, {}, "01C0"},
      {164, {kA}, "01CE " + a},
      {178, {name}, "0213 " + wren},
      {179, {name}, "0212 " + wren},
      {185, {kA}, "0944 000011"},
      {186, {name}, "0231 " + wren},
      {187, {kA}, "029F 11"},
      {191, {kA}, "0254 11"},
      {192, {}, "023F"},
      {193, {tooLong, tooLong, name}, "0248 4900" + cut(23, 24) + cut(39, 40) + Hex("Wren", 5)},
      {194, {kA}, "0246 1112"},
      {195, {kA}, "0241 " + a},
      {196, {kA, kB}, "0247 1112" + b},
      {197, {kA}, "0243 " + a},
      {198, {kA, name}, "0273 " + a + wren},
      {199, {kA}, "0244 " + a},
      {200, {kA}, "024B 1112"},
      {201, {kA, kB}, "024C 1112" + b},
      {202, {kA, kB, kC}, "024D " + a + b + "3132"},
      {203, {kA}, "024E " + a},
      {204, {kA, kB}, "024F " + a + b},
      {205, {4, name, 2}, "0251 040000000000" + wren + "0200"},
      {205, {5, kB, 2}, "0251 0500" + b + Hex("", 24) + "0200"},
      {206, {kA}, "025C 1112"},
      {207, {kA}, "025D " + a},
      {247, {}, "0279"},
      {251, {}, "0292"},
      {253, {35}, "02BA 230001" + a + "0500"},
      {253, {37}, "02BA 250000" + b + "0000"},
      {254, {kA}, "02D8 00000000" + a},
      {257, {kA, kB}, "0443 " + b + "1112"},
      {278, {kA}, "08B5 " + a},
  };
  for (const auto& [message, args, packet] : kRequests) {
    Skip(3000);
    CGameMode& mode = Mode();
    mode.m_dropPending = mode.m_itemUsePending = mode.m_tradeItemPending = mode.m_statusRequestPending = 0;
    mode.m_lastChatLine.clear();
    Windows().m_chatText = "hello";
    for (ItemList* list : {&context.m_purchaseItemList, &context.m_sellItemList, &context.m_merchantItemList,
                           &context.m_merchantShopMakeItemList}) {
      list->Clear();
      list->Add(MakeItem(5, 0x0246, 2, kA));
    }
    EXPECT_EQ(Ask(message, args[0], args[1], args[2]), packet.ends_with('|') ? packet : packet + '|') << message;
  }
  EXPECT_TRUE(guild.m_memberChanges.empty() && guild.m_positionChanges.empty());

  EXPECT_EQ(Ask(MM_CHANGE_CHATROOM, ToMsgArg(&room)) + Ask(MM_LEAVE_CHATROOM), "");
  OpenStandIn(kWndChatRoom);
  EXPECT_EQ(Ask(MM_CHANGE_CHATROOM, ToMsgArg(&room)), "00DE 1200140001" + Hex("12345678Tea") + '|');
  EXPECT_EQ(Ask(MM_LEAVE_CHATROOM), "00E3|");
}

TEST_F(HubRequests, WaitForTheirAnswerOrTheirTurn) {
  const NpcContact portal{1, 45, 0};
  CGameMode& mode = Mode();
  Context().m_equipItems[1] = MakeItem(7, 1, 1);
  const auto isSent = [&](int message, MsgArg a) { return !Ask(message, a, 1).empty(); };
  Context().m_costumeEquipItems = Context().m_equipItems;

  const struct {
    int first, second;
    MsgArg a;
    std::uint32_t spacing;
  } kSpaced[] = {{MM_WEAR_EQUIP, MM_WEAR_EQUIP_ARROW, 5, 2000},
                 {MM_WEAR_EQUIP_ARROW, MM_DROP_ITEM, 5, 2000},
                 {MM_TAKEOFF_EQUIP, MM_TAKEOFF_EQUIP, 1, 2000},
                 {MM_REQ_STORE_LIST, MM_REQ_BUYING_STORE_LIST, 5, 1000},
                 {MM_EMOTION, MM_EMOTION, 5, 2500}};
  for (const auto& [first, second, a, spacing] : kSpaced) {
    Skip(3000);
    EXPECT_TRUE(isSent(first, a)) << first;
    mode.SendMsg(MM_EMOTION_ANSWERED);
    Skip(spacing);
    EXPECT_FALSE(isSent(second, a)) << first;
    Skip(1);
    EXPECT_TRUE(isSent(second, a)) << first;
  }

  const struct {
    int first, second;
    MsgArg a;
    int& pending;
  } kAwaited[] = {{MM_DROP_ITEM, MM_USE_ITEM, 5, mode.m_dropPending},
                  {MM_USE_ITEM, MM_DROP_ITEM, 5, mode.m_itemUsePending},
                  {MM_EXCHANGE_OFFER, MM_EXCHANGE_OFFER, 5, mode.m_tradeItemPending},
                  {MM_STATUS_UP, MM_REQ_STATUS, 13, mode.m_statusRequestPending},
                  {MM_EMOTION, MM_EMOTION, 5, mode.m_emotionPending},
                  {MM_CONTACTNPC, MM_CONTACTNPC, ToMsgArg(&portal), mode.m_warpPending}};
  for (const auto& [first, second, a, pending] : kAwaited) {
    Skip(3000);
    pending = 0;
    EXPECT_TRUE(isSent(first, a)) << first;
    Skip(3000);
    EXPECT_FALSE(isSent(second, a)) << first;
    pending = 0;
  }

  EXPECT_NE(Ask(MM_JOIN_CHATROOM, 1), "");
  EXPECT_EQ(Ask(MM_JOIN_CHATROOM, 1), "");
  Skip(1001);
  EXPECT_NE(Ask(MM_JOIN_CHATROOM, 1), "");

  mode.m_playerDead = 1;
  for (const int message :
       {MM_DROP_ITEM, MM_WEAR_EQUIP, MM_WEAR_EQUIP_ARROW, MM_TAKEOFF_EQUIP, MM_USE_ITEM, MM_CHOOSE_BUY, MM_STATUS_UP}) {
    EXPECT_FALSE(isSent(message, 1)) << message;
  }
  mode.m_playerDead = 0;
  EXPECT_TRUE(isSent(MM_STATUS_UP, 13));
}

}  // namespace
