#pragma once

#include <cstdint>

// What objects of the world are told by CGameObject::SendMsg. Records and texts travel as pointers that hold for the
// call only.
enum ActorMessage : int {
  AM_MOVE = 0,            // MoveInfo
  AM_BLUR_SET_ALPHA = 1,  // alpha
  AM_BLUR_SET_FADE = 2,   // the bits of a float
  AM_STAND_AT = 3,        // ActorInfo
  AM_APPEAR = 4,          // ActorInfo, AppearKind
  AM_MOVE_TO = 5,         // ActorMoveInfo
  AM_APPEAR_MOVING = 6,   // ActorMoveInfo
  AM_SAY = 7,             // text, colour
  AM_STAND = 8,
  AM_ORDER_ATTACK = 10,   // target id, attack mode
  AM_ATTACK_ACTION = 11,  // AttackInfo
  AM_SET_DEAD = 12,
  AM_ORDER_CANCEL = 13,
  AM_INIT = 14,
  AM_ORDER_TICK = 15,
  AM_TURN_TO_CELL = 16,  // x, y
  AM_MOVE_ORDER = 17,    // x, y
  AM_ORDER_PICKUP = 18,  // item id
  AM_STOP_AT = 19,       // x, y, path speed or 0, 1: a push goes on
  AM_ITEM_USE_EFFECT = 20,
  AM_EMOTION = 21,       // emotion number
  AM_SET_KIND = 22,      // owner id, kind
  AM_EFFECT_ENDED = 23,  // from the effect
  AM_END = 24,
  AM_DAMAGE = 26,        // DamageInfo
  AM_QUEUE_DAMAGE = 27,  // DamageInfo, running total
  AM_DIE = 28,
  AM_REQUEST_ATTACK = 29,  // target id, unit job; to a falcon or a warg: the Vec3 to fly to
  AM_TOGGLE_SIT = 30,
  AM_TOGGLE_SIT_2 = 31,
  AM_SHOW_CHATROOM_TITLE = 32,  // ChatRoomInfo
  AM_HIDE_CHATROOM_TITLE = 33,
  AM_SHOW_HP_GAUGE = 34,  // HP, max HP
  AM_HIDE_HP_GAUGE = 35,
  AM_MVP = 36,
  AM_SKILL_HIT = 37,              // SkillHitInfo
  AM_GROUND_SKILL = 38,           // GroundSkillInfo
  AM_DAMAGE_ENDURE = 39,          // DamageInfo
  AM_REQUEST_ATTACK_REPEAT = 40,  // target id, unit job
  AM_ORDER_SKILL = 41,            // target, skill id
  AM_USE_ORDERED_SKILL = 42,
  AM_SET_OPTION = 43,  // ActorOptions
  AM_SKILL_UNIT_45 = 45,
  AM_SKILL_UNIT_47 = 47,
  AM_ATTACHMENT_GONE = 48,  // from the attached object
  AM_OWNER_GONE = 49,
  AM_ATTACH = 50,  // from the owner
  AM_ATTACH_CART = 51,
  AM_DETACH_CART = 52,
  AM_REMOVE = 53,
  AM_HIDE_SHOP_TITLE = 54,
  AM_SHOW_SHOP_TITLE = 55,  // title text
  AM_SHOW_EMOTION_MARK = 56,
  AM_HIDE_EMOTION_MARK = 57,
  AM_SHOW_FREEZE = 58,
  AM_HIDE_FREEZE = 59,
  AM_ORDER_ATTACK_REPEAT = 60,  // target
  AM_SET_CELL = 61,             // x, y
  AM_SHOW_FREEZE_BREAK = 62,
  AM_SHOW_SMOKE = 63,
  AM_PLACE = 64,
  AM_ORDER_GROUND_SKILL = 65,  // skill, x, y
  AM_USE_ORDERED_GROUND_SKILL = 66,
  AM_SHOW_CURSE = 67,
  AM_HIDE_CURSE = 68,
  AM_SHOW_SLEEP = 69,
  AM_HIDE_SLEEP = 70,
  AM_SHOW_STUN = 71,
  AM_HIDE_STUN = 72,
  AM_SHOW_MARK9 = 73,  // silenced
  AM_HIDE_MARK9 = 74,
  AM_SHOW_MSG10 = 75,  // unseen: prods him now and then, low at his feet
  AM_HIDE_MSG10 = 76,
  AM_ATTACHMENT_TICK = 77,
  AM_SHOW_MSG11 = 78,  // the same, over his head
  AM_HIDE_MSG11 = 79,
  AM_SET_TARGET = 81,       // target id
  AM_SHOW_CAST_GAUGE = 82,  // cast time in ms
  AM_HIDE_CAST_GAUGE = 83,
  AM_END_SLOT_EFFECT_A = 84,
  AM_START_SLOT_EFFECT_A = 85,  // effect id, value
  AM_START_SLOT_EFFECT_B = 86,  // effect id, value
  AM_END_SLOT_EFFECT_B = 87,
  AM_SHOW_NUMBER = 88,      // number, colour, kind
  AM_SHOW_MISS_MARK = 89,   // colour
  AM_SET_SKILL_LEVEL = 90,  // level
  AM_REQUEST_MOVE = 91,     // x, y
  AM_SHOW_MSG12 = 92,       // behind the number of a critical hit
  AM_DAMAGE_CRITICAL = 93,  // DamageInfo
  AM_DAMAGE_LUCKY = 94,     // DamageInfo
  AM_SHOW_MSG13 = 95,       // in place of the number of a hit that he dodged by luck
  AM_DAMAGE_TINTED = 96,    // DamageInfo
  AM_DAMAGE_TINTED_2 = 97,
  AM_RESURRECT = 98,
  AM_VANISH = 99,
  AM_SET_HEAD_DIR = 100,
  AM_ATTACH_FALCON = 101,
  AM_DETACH_FALCON = 102,
  AM_ORDER_ITEM_SKILL = 103,  // unit id, SKILL_INFO
  AM_CHANGE_JOB = 105,
  AM_REFRESH_JOB_LOOK = 106,
  AM_HIDE_FREEZE_2 = 107,
  AM_ATTACK_POSE = 108,
  AM_STOP_EFFECT = 109,   // effect id
  AM_SET_STATUS = 110,    // status id, on, value
  AM_DAMAGE_TOTAL = 111,  // DamageInfo
  AM_SET_COUNTER = 114,   // kind, count
  AM_SET_END_TIME = 115,
  AM_SET_CONTENT = 117,  // a ground marker: skill id; graffiti: text, x, y
  AM_REMOVE_EMOTION34 = 118,
  AM_SKILL_UNIT_119 = 119,
  AM_QUERY_EFFECT = 120,    // pointer to an effect id, which becomes -1 when there is such an effect
  AM_APPEAR2 = 121,         // ActorInfo, AppearKind
  AM_APPEAR_MOVING2 = 122,  // ActorMoveInfo
  AM_MOVE_TO2 = 123,        // ActorMoveInfo
  AM_STAND_AT2 = 124,       // ActorInfo
  AM_SHOW_LEVEL_AURA = 125,
  AM_SHOW_GUARD_RING = 126,
  AM_SET_TINT = 127,  // red, green, blue
  AM_CLEAR_TINT = 128,
  AM_DAMAGE_TOTAL2 = 129,  // DamageInfo
  AM_QUEUE_DAMAGE2 = 130,  // DamageInfo, running total
  AM_SHOW_BLUE_MSG = 131,
  AM_DAMAGE_TOTAL3 = 132,  // DamageInfo
  AM_QUEUE_DAMAGE3 = 133,  // DamageInfo, running total
  AM_SHOW_CURSOR_MARK = 134,
  AM_HIDE_CURSOR_MARK = 135,
  AM_CHANGE_JOB_2 = 136,
  AM_ATTACH_WARG = 137,
  AM_DETACH_WARG = 138,
  AM_SHOW_SIGN_OF_FIRE = 139,
  AM_HIDE_SIGN_OF_FIRE = 140,
  AM_SHOW_BUYING_SHOP_TITLE = 141,  // title text
  AM_HIDE_BUYING_SHOP_TITLE = 142,
  AM_FORWARD_TO_EFFECT = 143,   // effect id, value
  AM_JUMP_TO = 144,             // x, y
  AM_SHOW_MONSTER_GAUGE = 145,  // HP, max HP, 1: make it anew
};

// A walk: when it starts by the server's clock, from which cell and which sixteenth of it, and to which cell.
struct MoveInfo {
  std::uint32_t startTime = 0;
  int srcX = 0, srcY = 0, subX = 0, subY = 0, dstX = 0, dstY = 0;
};

struct ActorOptions {
  int bodyState = 0, effectState = 0, healthState = 0, petActKind = 0;
};

// All that the server tells of an actor who comes into sight, but for where he is.
struct ActorLook : ActorOptions {
  std::uint32_t gid = 0;
  int job = 0, sex = 0;
  int speed = 0;  // milliseconds a cell
  int head = 0, weapon = 0, shield = 0, accessory1 = 0, accessory2 = 0, accessory3 = 0, robe = 0;
  int headPalette = 0, bodyPalette = 0, headDir = 0;
  int guildId = 0, emblemVersion = 0;
  int lookValue1 = 0, lookValue2 = 0;
};

struct ActorInfo : ActorLook {
  int x = 0, y = 0, dir = 0;
  int xSize = 0, ySize = 0;
  int deadSit = 0;  // 1 dead, 2 seated
};

struct ActorMoveInfo : ActorLook, MoveInfo {};

enum AppearKind : int { kAppearAtOnce, kAppearFadingIn, kAppearWithEffect };

inline constexpr int kEmotionCount = 88, kSilencedEmotion = 34;

// What an actor does, as the server tells it; the player asks with the same numbers.
enum ActorAction : int {
  kActBlow = 0,
  kActPickUp = 1,
  kActSit = 2,
  kActStand = 3,
  kActEnduredBlow = 4,  // the target doesn't flinch
  kActPlainSkill = 5,   // a skill's damage, mostly without its show
  kActSkill = 6,
  kActKeepStriking = 7,  // only asked for
  kActBlows = 8,         // the damage is spread over several hits
  kActEnduredBlows = 9,
  kActCriticalBlow = 10,
  kActLuckyDodge = 11,
};

struct AttackInfo {
  int damage = 0, damage2 = 0;  // of all hits; of the second hand
  int action = kActBlow;
  std::uint32_t targetGid = 0, startTime = 0;
  int count = 1;
  int pushX = -1, pushY = -1;
  int attackMotionTime = 432, hitMotionTime = 288;
  bool isCritical = false;
};

// One hit. The attacker queues it on the target, who shows it when it is due.
struct DamageInfo {
  static constexpr int kHidden = -29999;    // a damage whose number isn't shown
  static constexpr int kTurnsTarget = 122;  // an extraEffect that isn't one

  std::uint32_t targetGid = 0;
  int msg = AM_DAMAGE;
  int damage = 0;  // below 0: heals
  std::uint32_t dueTime = 0, attackerGid = 0;
  int pushX = -1, pushY = -1;
  int hitEffect = -1, extraEffect = -1;
  int total = 0;  // of the hits so far
  float motionFactor = 1;
  bool isCritical = false;
};

struct SkillHitInfo {
  int skillId = 0, damage = 0, action = kActBlow;
  std::uint32_t targetGid = 0, startTime = 0;
  int level = 0, count = 1;
  int pushX = -1, pushY = -1;
  int attackMotionTime = 0, hitMotionTime = 0;
};

struct GroundSkillInfo {
  int skillId = 0;
  std::uint32_t startTime = 0;
  int x = 0, y = 0, level = 0;
};

struct SkillUnitInfo {
  std::uint32_t unitGid = 0, creatorGid = 0;
  int kind = 0, x = 0, y = 0;
  bool isVisible = false;
  int range = 0;
};

struct GroundItemInfo {
  int itemId = 0;
  std::uint32_t objectId = 0;
  int x = 0, y = 0, subX = 0, subY = 0;
  bool isFalling = false;
  int amount = 0;
  bool isIdentified = false;
  std::int16_t extra = 0;
};
