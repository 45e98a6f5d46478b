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

  const struct {
    int message;
    std::array<MsgArg, 3> args;
    std::string packet;
  } kRequests[] = {
      {MM_LEAVE_GAME, {}, "018A 0000"},
      {MM_REQ_DISCONNECT, {}, "018A 0000"},
      {MM_CHAT, {}, LineHex("00F3", said)},
      {MM_PARTY_CHAT, {}, LineHex("0108", said)},
      {MM_GUILD_CHAT, {}, LineHex("017E", said)},
      {MM_BATTLEFIELD_CHAT, {}, LineHex("02DB", said)},
      {MM_BROADCAST, {0}, LineHex("0099", "Robin: hello")},
      {MM_BROADCAST, {1}, LineHex("019C", "Robin: hello")},
      {MM_BROADCAST, {2}, LineHex("0099", "hello")},
      {MM_BROADCAST, {3}, LineHex("019C", "hello")},
      {MM_BROADCAST, {4}, LineHex("0099", "bluehello")},
      {MM_BROADCAST, {5}, LineHex("019C", "bluehello")},
      {MM_WHISPER, {name}, "0096 2200" + wren + Hex("hello", 6)},
      {MM_GM_CHAT_BAN, {kA, 1, 40000}, "0149 " + a + "013075"},
      {MM_GM_CHAT_BAN, {kA, 0, -5}, "0149 " + a + "000000"},

      {MM_DROP_ITEM, {kA, kB}, "089E 11122122"},
      {MM_WEAR_EQUIP, {5, 2}, "00A9 05000200"},
      {MM_WEAR_EQUIP_ARROW, {5, 0x8000}, "00A9 05000080"},
      {MM_TAKEOFF_EQUIP, {1, 0}, "00AB 0700"},
      {MM_TAKEOFF_EQUIP, {1, 1}, "00AB 0800"},
      {MM_USE_ITEM, {kA}, "0439 1112" + me},
      {MM_INVEN_TO_STORE, {kA, kB}, "08A0 1112" + b},
      {MM_STORE_TO_INVEN, {kA, kB}, "0861 1112" + b},
      {MM_CLOSE_STORE, {}, "0193"},
      {MM_INVEN_TO_CART, {kA, kB}, "0126 1112" + b},
      {MM_CART_TO_INVEN, {kA, kB}, "0127 1112" + b},
      {MM_STORE_TO_CART, {kA, kB}, "0128 1112" + b},
      {MM_CART_TO_STORE, {kA, kB}, "0129 1112" + b},
      {MM_RELEASE_CART, {}, "012A"},
      {MM_RELEASE_FALCON, {}, "012A"},
      {MM_RELEASE_MOUNT, {}, "012A"},
      {MM_IDENTIFY_CHOICE, {kA}, "0178 1112"},
      {MM_CARD_TARGETS_REQ, {kA}, "017A 1112"},
      {MM_CARD_TARGET_CHOICE, {kA, kB}, "017C 21221112"},
      {MM_MAKE_ITEM, {kA, ToMsgArg(materials)}, "018E 1112010102020000"},
      {MM_ARROW_RECIPE_CHOICE, {kA}, "01AE 1112"},
      {MM_CART_CHOICE, {kA}, "01AF 1112"},
      {MM_REPAIR_ITEM, {ToMsgArg(&repair)}, "01FD " + a + b + c + "09"},
      {MM_REPAIR_ITEM, {-1}, "01FD " + Hex("\xFF\xFF", 13)},
      {MM_REFINE_WEAPON, {kA}, "0222 " + a},
      {MM_CRAFT_CHOICE, {kA, kB}, "025B 21221112"},

      {MM_CONTACTNPC, {ToMsgArg(&npc)}, "0090 " + a + "01"},
      {MM_NPC_NEXT, {kA}, "00B9 " + a},
      {MM_NPC_MENU_ANSWER, {kA, kB}, "00B8 " + b + "11"},
      {MM_BUY_ITEMS, {}, "00C8 0800" + purchase},
      {MM_SELL_ITEMS, {}, "00C9 0800" + goods},
      {MM_CHOOSE_SELL, {kA}, "00C5 " + a + "01"},
      {MM_CHOOSE_BUY, {kA}, "00C5 " + a + "00"},
      {MM_REQ_EXCHANGE, {kOtherId}, "00E4 " + other},
      {MM_TRADE_ANSWER, {3}, "00E6 03"},
      {MM_EXCHANGE_OFFER, {kA, kB}, "00E8 1112" + b},
      {MM_EXCHANGE_OFFER, {0, kB}, "00E8 0000" + b},
      {MM_EXCHANGE_LOCK, {}, "00EB"},
      {MM_EXCHANGE_CANCEL, {}, "00ED"},
      {MM_EXCHANGE_COMMIT, {}, "00EF"},
      {MM_CLOSE_OWN_STORE, {}, "012E"},
      {MM_REQ_OPENSTORE, {tooLong, 1}, "01B2 5D00" + cut(79, 80) + "01" + goods + a},
      {MM_REQ_OPENSTORE, {name, 0}, "01B2 5D00" + Hex("", 81) + goods + a},
      {MM_BUY_FROM_STORE, {kA, kB}, "0801 1000" + a + b + "02000500"},
      {MM_REQ_STORE_LIST, {kA}, "0130 " + a},
      {MM_NPC_END, {kA}, "0146 " + a},
      {MM_NPC_NUMBER_ANSWER, {kOtherId, kB}, "0143 " + other + b},
      {MM_NPC_TEXT_ANSWER, {kOtherId, name}, "01D5 0D00" + other + Hex("Wren", 5)},
      {MM_NPC_TEXT_ANSWER, {0, name}, "01D5 0D0000000000" + Hex("Wren", 5)},
      {MM_BUY_WITH_POINTS, {kA}, "0288 0E00" + a + "0100" + purchase},
      {MM_MIX_ACCEPT, {kA}, "0867 1000" + a + "01000000" + goods},
      {MM_MIX_CANCEL, {kA}, "0867 0C00" + a + "00000000"},
      {MM_CLOSE_OWN_BUYING_STORE, {}, "087B"},
      {MM_REQ_OPENBUYINGSTORE, {name, 1, kC}, "092C 6100" + c + "01" + Hex("Wren", 80) + "46020200" + a},
      {MM_REQ_BUYING_STORE_LIST, {kA}, "0877 " + a},
      {MM_SELL_TO_BUYING_STORE, {kA, kB}, "0883 1200" + a + b + "050046020200"},

      {MM_KICK_PLAYER, {kA}, "00CC " + a},
      {MM_KICK_ALL, {}, "00CE"},
      {MM_RESTART, {1}, "00B2 01"},
      {MM_REQ_STATUS, {}, "00BA"},
      {MM_STATUS_UP, {kA, kB}, "00BB 111221"},
      {MM_EMOTION, {87}, "00BF 57"},
      {MM_REQ_USER_COUNT, {}, "00C1"},
      {MM_SKILL_UP, {kA}, "0112 1112"},
      {MM_USE_ON_ACTOR, {28, kB, 3}, "0862 03001C00" + b},
      {MM_USE_ON_ACTOR, {20000, kB}, "01E5 " + b},
      {MM_USE_ON_ACTOR, {20001, kB}, "01F9 " + b},
      {MM_USE_GROUND_SKILL, {ToMsgArg(&cellSkill)}, "0863 0300150064006500"},
      {MM_STOP_ATTACK, {}, "0118"},
      {MM_WARP_CHOICE, {tooLong, kB}, "011B 2122" + cut(16, 16)},
      {MM_REMEMBER_WARP, {}, "011D"},
      {MM_START_SKILL, {ToMsgArg(&onOneself), 2}, "0862 0200421F" + c},
      {MM_GROUND_SKILL_TEXT, {ToMsgArg(&cellSkill)}, "0889 0300150064006500" + Hex("hi", 80)},
      {MM_PICK_UP, {kA}, "089F " + a},
      {MM_REQ_ACTION, {7, kB}, "085A " + b + "07"},
      {MM_REQ_MOVE, {100, 200}, "0953 190C80"},
      {MM_REQ_TURN, {kA, kB}, "0960 212211"},
      {MM_REQ_SMITH_RANKING, {}, "0217"},
      {MM_REQ_ALCHEMIST_RANKING, {}, "0218"},
      {MM_REQ_FIGHTER_RANKING, {}, "0225"},
      {MM_REQ_KILLER_RANKING, {}, "0237"},
      {MM_REQ_RANKING_4050, {}, "0961 D20F"},
      {MM_REQ_RANKING_4051, {}, "0961 D30F"},
      {MM_REQ_RANKING_4052, {}, "0961 D40F"},

      {MM_CREATE_CHATROOM, {ToMsgArg(&room)}, "00D5 1200140001" + Hex("12345678Tea")},
      {MM_JOIN_CHATROOM, {kA, tooLong}, "00D9 " + a + cut(8, 8)},
      {MM_JOIN_CHATROOM, {kA, 0}, "00D9 " + a + Hex("", 8)},
      {MM_CHATROOM_SET_ROLE, {tooLong, kB}, "00E0 " + b + cut(24, 24)},
      {MM_CHATROOM_EXPEL, {name}, "00E2 " + wren},
      {MM_PARTY_INVITE, {name}, "0897 " + wren},
      {MM_PARTY_INVITE_ANSWER, {kA, 5}, "02C7 " + a + "01"},
      {MM_PARTY_LEAVE, {}, "0100"},
      {MM_PARTY_EXPEL, {name}, "0103 " + b + wren},
      {MM_SET_PARTY_SHARE, {kA}, "0102 " + a},
      {MM_MARRIAGE_ANSWER, {kB, 1}, "01E3 " + c + a + "01000000"},
      {MM_ADOPTION_ANSWER, {kB, 0}, "01F7 " + c + a + "00000000"},
      {MM_CREATE_PARTY, {0, kB, kC}, "01E8 " + Hex("Ducks", 24) + "2131"},
      {MM_HEAD_SHAKEN, {}, "01E7"},
      {MM_FRIEND_ANSWER, {kA, kB, kC}, "0208 " + a + b + c},
      {MM_FRIEND_REMOVE, {kA, kB}, "0203 " + a + b},
      {MM_REQ_ADOPTION, {kA}, "01F9 " + a},
      {MM_PARTY_OPTIONS, {kA, kB, kC}, "07D7 " + a + "2131"},
      {MM_PARTY_CHANGE_LEADER, {kA}, "07DA " + a},
      {MM_GUILD_EMBLEM_UPLOAD, {name, 3}, "0153 0700" + Hex("Wre")},
      {MM_GUILD_MEMBER_POSITIONS, {}, "0155 1000" + a + b + c},
      {MM_GUILD_POSITION_TABLE, {}, "0161 2C0002000000110000000700000032000000" + wren},
      {MM_GUILD_TABFLAGS_REQ, {}, "014D"},
      {MM_GUILD_DISBAND, {name}, "015D " + Hex("Wren", 40)},
      {MM_GUILD_PAGE_REQ, {kA}, "014F " + a},
      {MM_GUILD_EMBLEM_REQ, {kA}, "0151 " + a},
      {MM_GUILD_MEMBER_INFO_REQ, {kA}, "0157 " + a},
      {MM_GUILD_LEAVE, {tooLong}, "0159 " + c + me + myChar + cut(39, 40)},
      {MM_GUILD_EXPEL, {ToMsgArg(&member), name}, "015B " + a + b + c + Hex("Wren", 40)},
      {MM_GUILD_CREATE, {name}, "0165 " + myChar + wren},
      {MM_GUILD_INVITE_ANSWER, {kA, kB}, "016B " + a + b},
      {MM_GUILD_INVITE, {kA}, "0168 " + a + me + myChar},
      {MM_GUILD_NOTICE, {kA, tooLong, tooLong}, "016E " + a + cut(59, 60) + cut(119, 120)},
      {MM_REQ_ALLIANCE, {kA}, "0170 " + a + me + myChar},
      {MM_GUILD_ALLY_ANSWER, {kA, kB}, "0172 " + a + b},
      {MM_DECLARE_HOSTILE, {kA}, "0180 " + a},
      {MM_GUILD_RELATION_END, {kA, kB}, "0183 " + a + b},
      {MM_GUILD_INVITE_BY_NAME, {name}, "0916 " + wren},

      {MM_CREATE_BY_NAME, {tooLong}, "013F " + cut(24, 24)},
      {MM_MOVE_TO_MAP, {name, kB, kC}, "0140 " + Hex("Wren", 16) + "21223132"},
      {MM_RESET_POINTS, {1}, "0197 0100"},
      {MM_RESET_POINTS, {2}, "0197 0000"},
      {MM_SET_CELL_TYPE, {kA, kB, kC}, "0198 111221220100"},
      {MM_SET_EFFECT_STATE, {kA}, "019D " + a},
      {MM_PET_RENAME, {tooLong}, "01A5 " + cut(23, 24)},
      {MM_PET_EGG_CHOICE, {kA}, "01A7 1112"},
      {MM_PET_EGG_INFO, {kA}, "01A8 1112"},
      {MM_PET_ACT, {22}, "01A9 16000000"},
      {MM_TAME_ATTEMPT, {kA}, "019F " + a},
      {MM_PET_COMMAND, {kA}, "01A1 11"},
      {MM_REMOVE_ACCOUNT, {ToMsgArg("258")}, "0843 02010000"},
      {MM_SHIFT_TO, {tooLong}, "01BB " + cut(23, 24)},
      {MM_RECALL_ACCOUNT, {ToMsgArg("258")}, "0842 02010000"},
      {MM_RECALL, {name}, "01BD " + wren},
      {MM_REQ_REMAINING_TIME, {}, "01C0"},
      {MM_SPELL_CHOICE, {kA}, "01CE " + a},
      {MM_CHECK_PLAYER, {name}, "0213 " + wren},
      {MM_MUTE_BY_NAME, {name}, "0212 " + wren},
      {MM_HOMUN_COMMAND, {kA}, "0944 000011"},
      {MM_HOMUN_RENAME, {name}, "0231 " + wren},
      {MM_MERC_COMMAND, {kA}, "029F 11"},
      {MM_STARPLACE_ANSWER, {kA}, "0254 11"},
      {MM_MAIL_LIST, {}, "023F"},
      {MM_MAIL_SEND, {tooLong, tooLong, name}, "0248 4900" + cut(23, 24) + cut(39, 40) + Hex("Wren", 5)},
      {MM_MAIL_RESET, {kA}, "0246 1112"},
      {MM_MAIL_OPEN, {kA}, "0241 " + a},
      {MM_MAIL_ATTACH, {kA, kB}, "0247 1112" + b},
      {MM_MAIL_DELETE, {kA}, "0243 " + a},
      {MM_MAIL_RETURN, {kA, name}, "0273 " + a + wren},
      {MM_MAIL_TAKE, {kA}, "0244 " + a},
      {MM_AUCTION_RESET, {kA}, "024B 1112"},
      {MM_AUCTION_ITEM, {kA, kB}, "024C 1112" + b},
      {MM_AUCTION_REGISTER, {kA, kB, kC}, "024D " + a + b + "3132"},
      {MM_AUCTION_WITHDRAW, {kA}, "024E " + a},
      {MM_AUCTION_BID, {kA, kB}, "024F " + a + b},
      {MM_AUCTION_SEARCH, {4, name, 2}, "0251 040000000000" + wren + "0200"},
      {MM_AUCTION_SEARCH, {5, kB, 2}, "0251 0500" + b + Hex("", 24) + "0200"},
      {MM_AUCTION_OWN, {kA}, "025C 1112"},
      {MM_AUCTION_END, {kA}, "025D " + a},
      {MM_REQ_HUNT_LIST, {}, "0279"},
      {MM_REVIVE_WITH_ITEM, {}, "0292"},
      {MM_SHORTCUT_CHANGED, {35}, "02BA 230001" + a + "0500"},
      {MM_SHORTCUT_CHANGED, {37}, "02BA 250000" + b + "0000"},
      {MM_EQUIP_OPEN, {kA}, "02D8 00000000" + a},
      {MM_SPELL_CHOICE2, {kA, kB}, "0443 " + b + "1112"},
      {MM_COLLECT_ATTEMPT, {kA}, "08B5 " + a},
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
  Windows().MakeWindow(kWndChatRoom);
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
