#pragma once

#include <cstdint>
#include <string>

// What windows, actors and packet handlers ask of the game mode by CMode::SendMsg. Texts travel as pointers to
// characters with a zero byte behind them; texts and records hold for the call only.
enum ModeMessage : int {
  // ---- The mode itself ----
  MM_CONNECTION_LOST = 1,
  MM_QUIT = 2,
  MM_PLACE_GROUND_CURSOR = 4,  // world x, world z, 1: red
  MM_HIDE_GROUND_CURSOR = 5,   // after so many ticks
  MM_GET_MAP_NAME = 9,
  MM_SET_ACTOR_CELL = 12,    // actor id, x, y
  MM_CLEAR_ACTOR_CELL = 13,  // actor id
  MM_SET_ACTION_MODE = 26,   // 1: an order on an actor runs
  MM_TOGGLE_PLAYER_GAUGE = 41,
  MM_SET_PARTY_MARK = 63,  // account id, x, y
  MM_REMOVE_PARTY_MARK = 64,
  MM_CLEAR_PARTY_MARKS = 65,
  MM_SCREENSHOT = 68,
  MM_LEAVE_GAME = 88,
  MM_BGM_CHANGED = 90,
  MM_ILLUSTRATION = 100,  // picture, position
  MM_SHAKE_VIEW = 122,    // milliseconds; 1: briefly
  MM_WANT_EMBLEM = 126,   // guild id
  MM_REQ_DISCONNECT = 128,
  MM_SET_SHAKE_AMPLITUDES = 135,  // three pointers to floats
  MM_RETURN_TO_LOGIN = 141,
  MM_SET_GUILD_MARK = 171,  // account id, x, y
  MM_REMOVE_GUILD_MARK = 172,
  MM_CLEAR_GUILD_MARKS = 173,

  // ---- Chat: the line is the window manager's pending chat text ----
  MM_CHAT = 6,
  MM_BROADCAST = 7,      // kind
  MM_WHISPER = 11,       // name, whether it greets all friends
  MM_CHAT_COMMAND = 42,  // command id, ChatArgs or null
  MM_PARTY_CHAT = 66,
  MM_SHOUT_SKILL_NAME = 86,  // skill id, actor, actor id
  MM_EMPTY_CHAT = 116,
  MM_GM_CHAT_BAN = 117,  // account id, 0 shortens or 1 imposes, minutes
  MM_GUILD_CHAT = 129,
  MM_GUILD_MEMBER_NOTICE = 140,  // name, 1: has come
  MM_RANDOM_SHOUT = 166,         // 0 scream, 1 joke
  MM_BATTLEFIELD_CHAT = 255,

  // ---- Items ----
  MM_DROP_ITEM = 16,     // index, count
  MM_DROP_DRAGGED = 17,  // screen x, screen y
  MM_END_ITEM_DRAG = 18,
  MM_WEAR_EQUIP = 19,          // index, location
  MM_TAKEOFF_EQUIP = 20,       // slot, 1: of the costume; answers 1 when asked for
  MM_DROP_DRAGGED_COUNT = 21,  // count
  MM_USE_ITEM = 27,            // index
  MM_INVEN_TO_STORE = 55,      // index, count; as are the next moves
  MM_STORE_TO_INVEN = 56,
  MM_CLOSE_STORE = 57,
  MM_INVEN_TO_CART = 76,
  MM_CART_TO_INVEN = 77,
  MM_STORE_TO_CART = 78,
  MM_CART_TO_STORE = 79,
  MM_RELEASE_CART = 80,
  MM_WEAR_EQUIP_ARROW = 87,     // index, location
  MM_IDENTIFY_CHOICE = 121,     // index
  MM_CARD_TARGETS_REQ = 123,    // index
  MM_CARD_TARGET_CHOICE = 124,  // equipment's index, card's index
  MM_MAKE_ITEM = 130,           // item id, three ITEM_INFO
  MM_RELEASE_FALCON = 132,
  MM_RELEASE_MOUNT = 133,
  MM_DRAG_NAMED_ITEM = 134,      // item id as text
  MM_ARROW_RECIPE_CHOICE = 153,  // item id
  MM_CART_CHOICE = 154,          // cart type
  MM_REPAIR_ITEM = 175,          // RepairEntry or -1
  MM_REFINE_WEAPON = 183,        // item id
  MM_CRAFT_CHOICE = 208,         // item id, kind

  // ---- People, shops, trade and stalls ----
  MM_CONTACTNPC = 10,       // NpcContact
  MM_NPC_NEXT = 22,         // NPC id
  MM_NPC_MENU_ANSWER = 23,  // choice, NPC id
  MM_BUY_ITEMS = 34,
  MM_SELL_ITEMS = 35,
  MM_CHOOSE_SELL = 37,  // NPC id
  MM_CHOOSE_BUY = 38,   // NPC id
  MM_CLOSE_NPC_WINDOWS = 40,
  MM_REQ_EXCHANGE = 49,    // actor id
  MM_TRADE_ANSWER = 50,    // 3 accept, 4 refuse
  MM_EXCHANGE_OFFER = 51,  // index or 0 for money, amount
  MM_EXCHANGE_LOCK = 52,
  MM_EXCHANGE_CANCEL = 53,
  MM_EXCHANGE_COMMIT = 54,
  MM_CLOSE_OWN_STORE = 81,
  MM_REQ_OPENSTORE = 82,      // title, 1: open
  MM_BUY_FROM_STORE = 83,     // seller, shop id
  MM_REQ_STORE_LIST = 84,     // actor id
  MM_NPC_END = 89,            // NPC id
  MM_NPC_NUMBER_ANSWER = 99,  // NPC id, number
  MM_NPC_TEXT_ANSWER = 165,   // NPC id, text
  MM_CLOSE_STORE_WINDOWS = 246,
  MM_BUY_WITH_POINTS = 250,  // free points
  MM_MIX_ACCEPT = 263,       // kind
  MM_MIX_CANCEL = 264,       // kind
  MM_CLOSE_OWN_BUYING_STORE = 266,
  MM_REQ_OPENBUYINGSTORE = 267,    // title, 1: open, money limit
  MM_REQ_BUYING_STORE_LIST = 268,  // actor id
  MM_SELL_TO_BUYING_STORE = 269,   // buyer, store id

  // ---- Skills, actions and walking ----
  MM_KICK_PLAYER = 14,  // actor id
  MM_KICK_ALL = 15,
  MM_RESTART = 25,  // 0 at the saved place, 1 back to the characters
  MM_REQ_STATUS = 29,
  MM_STATUS_UP = 30,  // status id, amount
  MM_EMOTION = 31,    // emotion
  MM_REQ_USER_COUNT = 32,
  MM_EMOTION_ANSWERED = 33,
  MM_SKILL_UP = 67,          // skill id
  MM_USE_ON_ACTOR = 69,      // skill id, target, level or 0, 1: also when mounted
  MM_USE_GROUND_SKILL = 70,  // CellSkill
  MM_END_TARGETING = 71,
  MM_BEGIN_TARGETING = 72,  // kind, SKILL_INFO, level
  MM_STOP_ATTACK = 73,
  MM_WARP_CHOICE = 74,  // map name, skill id
  MM_REMEMBER_WARP = 75,
  MM_RAISE_TARGET_LEVEL = 93,  // step
  MM_LOWER_TARGET_LEVEL = 94,
  MM_GET_TARGET_MODE = 95,
  MM_GET_TARGET_LEVEL = 97,
  MM_SKILL_RENAME = 98,        // skill id, name; the server has no request for it
  MM_START_SKILL = 113,        // SKILL_INFO, level, 1: also when mounted
  MM_GROUND_SKILL_TEXT = 131,  // CellSkill
  MM_PICK_UP = 136,            // the item's object id
  MM_REQ_ACTION = 137,         // action, target
  MM_REQ_MOVE = 138,           // x, y
  MM_REQ_TURN = 139,           // direction of the body, of the head
  MM_REQ_SMITH_RANKING = 181,
  MM_REQ_ALCHEMIST_RANKING = 182,
  MM_REQ_FIGHTER_RANKING = 184,
  MM_REQ_KILLER_RANKING = 188,
  MM_REQ_RANKING_4050 = 248,
  MM_REQ_RANKING_4051 = 249,
  MM_REQ_RANKING_4052 = 252,

  // ---- Chat rooms, parties, friends and guilds ----
  MM_CREATE_CHATROOM = 43,  // ChatRoomInfo
  MM_CHANGE_CHATROOM = 44,
  MM_JOIN_CHATROOM = 45,      // room id, password or null
  MM_CHATROOM_SET_ROLE = 46,  // name, role
  MM_CHATROOM_EXPEL = 47,     // name
  MM_LEAVE_CHATROOM = 48,
  MM_ORGANIZE_PARTY = 58,       // name
  MM_PARTY_INVITE = 59,         // name
  MM_PARTY_INVITE_ANSWER = 60,  // party id, accept
  MM_PARTY_LEAVE = 61,
  MM_PARTY_EXPEL = 62,           // name
  MM_SET_PARTY_SHARE = 96,       // how experience is shared
  MM_GUILD_EMBLEM_UPLOAD = 102,  // bytes, count
  MM_GUILD_MEMBER_POSITIONS = 103,
  MM_GUILD_POSITION_TABLE = 104,
  MM_GUILD_TABFLAGS_REQ = 105,
  MM_GUILD_DISBAND = 106,          // name
  MM_GUILD_PAGE_REQ = 107,         // page
  MM_GUILD_EMBLEM_REQ = 108,       // guild id
  MM_GUILD_MEMBER_INFO_REQ = 109,  // account id
  MM_GUILD_LEAVE = 110,            // reason
  MM_GUILD_EXPEL = 111,            // GuildMemberKey, reason
  MM_GUILD_CREATE = 112,           // name
  MM_GUILD_INVITE_ANSWER = 114,    // guild id, answer
  MM_GUILD_INVITE = 115,           // actor id
  MM_GUILD_NOTICE = 118,           // guild id, subject, text
  MM_REQ_ALLIANCE = 119,           // actor id
  MM_GUILD_ALLY_ANSWER = 120,      // account id, answer
  MM_DECLARE_HOSTILE = 125,        // actor id
  MM_GUILD_RELATION_END = 127,     // guild id, relation
  MM_MARRIAGE_ANSWER = 168,        // -, answer
  MM_CREATE_PARTY = 169,           // -, how items are picked up, how they are given out
  MM_HEAD_SHAKEN = 170,            // six times in a row while sitting
  MM_ADOPTION_ANSWER = 174,        // -, answer
  MM_FRIEND_ANSWER = 176,          // account id, character id, accept
  MM_FRIEND_REMOVE = 177,          // account id, character id
  MM_REQ_ADOPTION = 180,           // actor id
  MM_PARTY_OPTIONS = 260,          // how experience is shared, items picked up and given out
  MM_PARTY_CHANGE_LEADER = 261,    // account id
  MM_OPEN_PARTY_ADVERT = 262,
  MM_OPEN_PARTY_ADVERTS = 265,
  MM_SET_PARTY_NAME = 281,        // name
  MM_GUILD_INVITE_BY_NAME = 282,  // name

  // ---- Companions, mail, the auction and the operators' requests ----
  MM_ON_OFF = 85,             // 1 on, 0 off; the game mode ignores it
  MM_CREATE_BY_NAME = 91,     // name of an item or a monster
  MM_MOVE_TO_MAP = 92,        // map name, x, y
  MM_RESET_POINTS = 142,      // 1 skills, else attributes
  MM_SET_CELL_TYPE = 143,     // x, y, flag
  MM_SET_EFFECT_STATE = 144,  // option word
  MM_PET_RENAME = 145,        // name
  MM_PET_EGG_CHOICE = 146,    // index
  MM_PET_EGG_INFO = 147,      // index
  MM_PET_ACT = 148,           // performance
  MM_TAME_ATTEMPT = 149,      // actor id
  MM_PET_COMMAND = 150,       // command
  MM_ADD_VALUE = 155,         // amount; the game mode ignores it
  MM_REMOVE_ACCOUNT = 156,    // number as text
  MM_SHIFT_TO = 157,          // name
  MM_RECALL_ACCOUNT = 158,    // number as text
  MM_RECALL = 159,            // name
  MM_REQ_REMAINING_TIME = 162,
  MM_SPELL_CHOICE = 164,   // skill id
  MM_CHECK_PLAYER = 178,   // name
  MM_MUTE_BY_NAME = 179,   // name
  MM_HOMUN_COMMAND = 185,  // command
  MM_HOMUN_RENAME = 186,   // name
  MM_MERC_COMMAND = 187,   // command
  MM_HOMUN_HOLD = 190,
  MM_STARPLACE_ANSWER = 191,  // kind
  MM_MAIL_LIST = 192,
  MM_MAIL_SEND = 193,         // recipient, title, body
  MM_MAIL_RESET = 194,        // 0
  MM_MAIL_OPEN = 195,         // mail id
  MM_MAIL_ATTACH = 196,       // index or 0 for money, amount
  MM_MAIL_DELETE = 197,       // mail id
  MM_MAIL_RETURN = 198,       // mail id, sender
  MM_MAIL_TAKE = 199,         // mail id
  MM_AUCTION_RESET = 200,     // 0
  MM_AUCTION_ITEM = 201,      // index, count
  MM_AUCTION_REGISTER = 202,  // price, instant price, hours
  MM_AUCTION_WITHDRAW = 203,  // auction id
  MM_AUCTION_BID = 204,       // auction id, sum
  MM_AUCTION_SEARCH = 205,    // kind, text or number, page
  MM_AUCTION_OWN = 206,       // 0 sales, 1 bids
  MM_AUCTION_END = 207,       // auction id
  MM_REQ_HUNT_LIST = 247,
  MM_REVIVE_WITH_ITEM = 251,
  MM_SHORTCUT_CHANGED = 253,  // slot
  MM_EQUIP_OPEN = 254,        // 1: others may look at the equipment
  MM_SPELL_CHOICE2 = 257,     // skill id, kind
  MM_COLLECT_ATTEMPT = 278,   // actor id

  // ---- The menu on an actor, and replays ----
  MM_RUN_MENU_ENTRY = 24,       // line
  MM_SET_WHISPER_MENU = 101,    // name
  MM_GM_REDUCE_CHAT_BAN = 151,  // minutes, account id
  MM_GM_ADD_CHAT_BAN = 152,
  MM_REPLAY_REC_START = 270,
  MM_REPLAY_REC_STOP = 271,
  MM_REPLAY_PLAY = 272,
  MM_REPLAY_PAUSE = 273,
  MM_REPLAY_STOP = 274,
  MM_REPLAY_FASTER = 275,
  MM_REPLAY_SLOWER = 276,
  MM_REPLAY_END = 277,
};

struct NpcContact {
  std::uint32_t id = 0, job = 0;
  std::uint8_t kind = 0;
};

// A skill on a cell; some write a text there.
struct CellSkill {
  int skillId = 0, x = 0, y = 0, level = 0;
  std::string text{};
};

// An entry of the server's list of damaged items; it goes back as it came.
struct RepairEntry {
  std::uint32_t words[3] = {};
  std::uint8_t last = 0;
};

struct GuildMemberKey {
  std::uint32_t guildId = 0, accountId = 0, charId = 0;
};
