// What a companion's script may ask and order.
#include <algorithm>
#include <cmath>
#include <lua.hpp>

#include "actors/npc/mercenary_ai.h"
#include "actors/pc/player.h"
#include "app/playback.h"
#include "base/clock.h"
#include "base/debug_trace.h"
#include "base/text.h"
#include "base/time_value.h"
#include "base/trunc_int.h"
#include "data/client_context.h"
#include "data/jobs/job_rules.h"
#include "game/game_mode.h"
#include "game/notices.h"
#include "net/packed_pos.h"
#include "net/packet_builder.h"
#include "platform/files.h"
#include "world/world.h"

namespace {

// What the client knows of the companion of one kind.
struct Companion {
  explicit Companion(int kind) : isHomun(kind == CMercenaryAI::kHomun) {}

  int GetId() const { return isHomun ? context.m_homunId : context.m_merId; }
  bool Is(std::uint32_t id) const { return GetId() != -1 && id == static_cast<std::uint32_t>(GetId()); }
  CGameActor* Find() const { return GetId() == -1 ? nullptr : context.FindActor(GetId()); }
  int GetAttackRange() const { return isHomun ? context.m_homunAttackRange : context.m_merAttackRange; }
  int GetAttackDelay() const { return (isHomun ? context.m_homunStats : context.m_merStats).back(); }
  SKILL_INFO GetSkill(int id) const { return isHomun ? context.GetHomunSkillById(id) : context.GetMerSkillById(id); }
  std::array<int, 4> GetHealth() const {
    if (isHomun) return {context.m_homunHp, context.m_homunSp, context.m_homunMaxHp, context.m_homunMaxSp};
    return {context.m_merHp, context.m_merSp, context.m_merMaxHp, context.m_merMaxSp};
  }

  const CClientContext& context = CClientContext::GetInstance();
  bool isHomun;
};

Companion GetHosted(lua_State* state) { return Companion(static_cast<int>(lua_tointeger(state, lua_upvalueindex(1)))); }

int CheckInt(lua_State* state, int index) {
  const double value = luaL_checknumber(state, index);
  return std::isnan(value) ? 0 : static_cast<int>(std::clamp(value, -1e9, 1e9));
}

// Scripts may write an id with a sign or without.
std::uint32_t CheckId(lua_State* state, int index) {
  const double value = luaL_checknumber(state, index);
  return std::abs(value) < 0x1p32 ? static_cast<std::uint32_t>(static_cast<std::int64_t>(value)) : 0;
}

int Answer(lua_State* state, double value) {
  lua_pushnumber(state, value);
  return 1;
}

CGameActor* FindOwnCompanion(std::uint32_t id) {
  const CClientContext& context = CClientContext::GetInstance();
  const bool isOwn = context.IsHomunId(static_cast<int>(id)) || context.IsMerId(static_cast<int>(id));
  return isOwn ? context.FindActor(id) : nullptr;
}

Point GetCellOf(const CGameActor& actor) { return GetGameMode()->GetCellPos(actor.m_pos.x, actor.m_pos.z); }

bool MakeReachable(Point& cell) {
  const CGameMode& mode = *GetGameMode();
  return mode.IsWalkableTarget(cell.x, cell.y) || mode.FindNearestReachableCell(cell.x, cell.y);
}

// ---- Looking around ----

int AiGetActors(lua_State* state) {
  lua_newtable(state);
  int count = 0;
  const auto add = [&](std::uint32_t id) {
    lua_pushnumber(state, id);
    lua_rawseti(state, -2, ++count);
  };
  for (const CGameActor* actor : GetGameMode()->m_world->m_actors) {
    if (actor->m_gid != CGameActor::kNoId) add(actor->m_gid);
  }
  add(CClientContext::GetInstance().m_accountId);
  return 1;
}

int AiGetTick(lua_State* state) { return Answer(state, NowMs()); }

bool IsFoe(const CGameActor& actor) {
  const CClientContext& context = CClientContext::GetInstance();
  const CGameMode& mode = *GetGameMode();
  const int job = actor.GetEffectiveJob();
  if (IsPreyJob(job) && actor.m_clevel != CGameActor::kPetLevel) {
    return actor.m_objectType != kTypeMercenary && actor.m_objectType != kTypeElemental;
  }
  if (!CClientContext::IsPcJob(job)) return false;
  if (mode.m_world->IsPlayerFightMap()) return !context.IsPartyMember(actor.m_gid, true);
  return context.IsPvpMap() && (actor.GetLookId1() == 0 || actor.GetLookId1() != mode.GetPlayer().GetLookId1());
}

int AiIsMonster(lua_State* state) {
  const CGameActor* actor = CClientContext::GetInstance().FindActor(CheckId(state, 1));
  return Answer(state, actor && IsFoe(*actor) && !actor->IsConcealed());
}

enum CommandWord { kWordKind, kWordX, kWordY, kWordLevel, kWordSkill, kWordTarget };

// A large target is reached from further away.
int WidenRange(const Companion& companion, int range) {
  CGameActor* actor = companion.Find();
  CGameActor* target = actor ? companion.context.FindActor((*actor->GetIntArray(0))[kWordTarget]) : nullptr;
  return target ? std::max(range, target->GetNpcLocationRadius()) : range;
}

// Where the companion should go to reach the actor.
Point GetApproachCell(const Companion& hosted, const CGameActor& actor, int skillId, int level) {
  const Point cell = GetCellOf(actor);
  const CGameActor* companion = hosted.Find();
  if (!companion || actor.IsPlayer() || hosted.context.IsMyCompanionId(static_cast<int>(actor.m_gid))) return cell;
  const int skillRange = skillId != 0 ? GetGameMode()->QuerySkillAttackRange(skillId, level) : 0;
  const auto range = static_cast<float>(WidenRange(Companion(CMercenaryAI::kHomun), skillRange));
  const Point own = GetCellOf(*companion);
  if (range < 1 || (own.x == cell.x && own.y == cell.y)) return cell;
  const auto dx = static_cast<float>(own.x - cell.x), dy = static_cast<float>(cell.y - own.y);
  const float angle = std::acos(std::clamp(dx / std::hypot(dx, dy), -1.f, 1.f));
  Point near{TruncInt(std::cos(angle) * range + static_cast<float>(cell.x)),
             TruncInt(-std::sin(angle) * range + static_cast<float>(cell.y))};
  return MakeReachable(near) ? near : own;
}

int AnswerCell(lua_State* state, const CGameActor* actor, int skillId, int level) {
  const bool isSeen = actor && (actor->IsPlayer() || !actor->IsConcealed());
  const Point cell = isSeen ? GetApproachCell(GetHosted(state), *actor, skillId, level) : Point{-1, -1};
  return Answer(state, cell.x) + Answer(state, cell.y);
}

int GetSkillRange(const Companion& hosted, int skillId, std::optional<int> level) {
  const SKILL_INFO skill = hosted.GetSkill(skillId);
  if (!skill.m_isValid) return 1;
  return WidenRange(hosted, level ? GetGameMode()->QuerySkillAttackRange(skillId, *level) : skill.m_attackRange);
}

enum ValueCode {
  kValueOwner,
  kValuePosition,
  kValueType,
  kValueMotion,
  kValueAttackRange,
  kValueTarget,
  kValueSkillRange,
  kValueHomunType,
  kValueHp,
  kValueSp,
  kValueMaxHp,
  kValueMaxSp,
  kValueMercenaryType,
  kValueSkillPosition,
  kValueSkillLevelRange,
};

int AiGetValue(lua_State* state) {
  const int code = CheckInt(state, 1);
  const std::uint32_t id = CheckId(state, 2);
  const Companion hosted = GetHosted(state);
  const CClientContext& context = hosted.context;
  const CGameActor* actor = GetGameMode()->FindActorOrPlayer(id);
  switch (code) {
    case kValueOwner:
      return Answer(state, context.m_accountId);
    case kValuePosition:
      return AnswerCell(state, actor, 0, 0);
    case kValueType:  // the script gets its last argument back
      return 1;
    case kValueMotion:
      return Answer(state, actor ? actor->m_stateId : -1);
    case kValueAttackRange:
      return Answer(state, actor && hosted.GetAttackRange() != 0 ? hosted.GetAttackRange() : -1);
    case kValueTarget:
      if (!actor || (!hosted.isHomun && actor->m_stateId == kStateDead)) return Answer(state, -1);
      return Answer(state, actor->m_targetGid);
    case kValueSkillRange:
      return Answer(state, GetSkillRange(hosted, CheckInt(state, 3), {}));
    case kValueHomunType:
      return hosted.isHomun ? Answer(state, actor ? actor->GetEffectiveJob() % 6000 : -1) : 0;
    case kValueHp:
    case kValueSp:
    case kValueMaxHp:
    case kValueMaxSp: {
      const std::array owners{context.m_hp, context.m_sp, context.m_maxHp, context.m_maxSp};
      if (!actor || (id != context.m_accountId && !hosted.Is(id))) return Answer(state, -1);
      return Answer(state, (hosted.Is(id) ? hosted.GetHealth() : owners)[code - kValueHp]);
    }
    case kValueMercenaryType: {
      if (hosted.isHomun) return 0;
      if (!actor) return Answer(state, -1);
      const int job = actor->GetEffectiveJob();
      return Answer(state, CClientContext::IsMerJob(job) ? job % 6017 + 1 : 1);
    }
    case kValueSkillPosition:
      return AnswerCell(state, actor, CheckInt(state, 3), CheckInt(state, 4));
    case kValueSkillLevelRange:
      return Answer(state, GetSkillRange(hosted, CheckInt(state, 3), CheckInt(state, 4)));
    default:
      return 0;
  }
}

// ---- What the player has told the companion; it is said once ----

int TakeCommand(lua_State* state, CompanionCommand* (CGameActor::*getCommand)(int)) {
  const std::uint32_t id = CheckId(state, 1);
  CGameActor* actor = FindOwnCompanion(id);
  if (!actor) return 0;
  const bool isHomun = Companion(CMercenaryAI::kHomun).Is(id);
  CompanionCommand& command = *(actor->*getCommand)(isHomun ? CMercenaryAI::kHomun : CMercenaryAI::kMercenary);
  lua_newtable(state);
  int count = 0;
  const auto add = [&](std::initializer_list<CommandWord> words) {
    for (const CommandWord word : words) {
      if (word == kWordTarget) {
        Answer(state, static_cast<std::uint32_t>(command[word]));
      } else {
        Answer(state, command[word]);
      }
      lua_rawseti(state, -2, ++count);
    }
  };
  add({kWordKind});
  const int kind = command[kWordKind];
  if (kind == kOrderMove || kind == kOrderToCell4 || kind == kOrderToCell5) add({kWordX, kWordY});
  if (kind == kOrderAttack) add({kWordTarget});
  if (kind == kOrderSkillOnActor) add({kWordLevel, kWordSkill, kWordTarget});
  if (kind == kOrderSkillOnCell) add({kWordLevel, kWordSkill, kWordX, kWordY});
  command[kWordKind] = kOrderNothing;
  return 1;
}

int AiGetMessage(lua_State* state) { return TakeCommand(state, &CGameActor::GetIntArray); }

int AiGetReservedMessage(lua_State* state) { return TakeCommand(state, &CGameActor::GetIntArray2); }

// ---- Orders ----

int AiMoveToOwner(lua_State* state) {
  const std::uint32_t id = CheckId(state, 1);
  if (FindOwnCompanion(id)) PacketBuilder(PACKET_CZ_COMPANION_MOVE_TO_OWNER).U32(id).Send();
  return 0;
}

int AiMove(lua_State* state) {
  constexpr int kLongestWay = 24;
  const std::uint32_t id = CheckId(state, 1);
  Point goal{CheckInt(state, 2), CheckInt(state, 3)};
  const CGameActor* companion = FindOwnCompanion(id);
  if (!companion) return 0;
  // The search for a cell walks the whole line to the goal.
  constexpr int kLargestMap = 1024;
  if (std::abs(goal.x) > kLargestMap || std::abs(goal.y) > kLargestMap || !MakeReachable(goal)) return 0;
  const Point own = GetCellOf(*companion);
  if (std::abs(goal.x - own.x) + std::abs(goal.y - own.y) > kLongestWay) return 0;
  PacketBuilder(PACKET_CZ_COMPANION_MOVE).U32(id).Span(EncodeMovePos(goal.x, goal.y, 0)).Send();
  return 0;
}

int AiAttack(lua_State* state) {
  static std::uint32_t lastRequests[2];
  const std::uint32_t id = CheckId(state, 1), targetId = CheckId(state, 2);
  const Companion hosted = GetHosted(state), other(hosted.isHomun ? CMercenaryAI::kMercenary : CMercenaryAI::kHomun);
  const CGameActor* target = hosted.context.FindActor(targetId);
  if (!hosted.Is(id) || other.Is(targetId) || !hosted.Find() || !target || target->IsConcealed()) return 0;
  std::uint32_t& lastRequest = lastRequests[hosted.isHomun];
  if (ElapsedMs(lastRequest) <= static_cast<std::uint32_t>(std::max(hosted.GetAttackDelay(), 0))) return 0;
  PacketBuilder(PACKET_CZ_COMPANION_ATTACK).U32(id).U32(targetId).U8(0).Send();
  lastRequest = NowMs();
  return 0;
}

const CGameActor* FindCaster(std::uint32_t id, int skillId) {
  return CClientContext::IsHomunSkillId(skillId) || CClientContext::IsMerSkillId(skillId) ? FindOwnCompanion(id)
                                                                                          : nullptr;
}

bool CanCast(const CGameActor& caster) {
  return caster.m_stateId == kStateStand || caster.m_stateId == kStateWalk || caster.m_stateId == kStatePushed;
}

int AiSkillGround(lua_State* state) {
  const std::uint32_t id = CheckId(state, 1);
  const int level = CheckInt(state, 2), skillId = CheckInt(state, 3), x = CheckInt(state, 4), y = CheckInt(state, 5);
  const CGameActor* caster = FindCaster(id, skillId);
  if (!caster) return 0;
  CGameMode& mode = *GetGameMode();
  const CellSkill skill{skillId, x, y, level};
  if (CanCast(*caster)) mode.SendMsg(MM_USE_GROUND_SKILL, ToMsgArg(&skill));
  mode.SendMsg(MM_SET_ACTION_MODE);
  return 0;
}

int AiSkillObject(lua_State* state) {
  const std::uint32_t id = CheckId(state, 1), targetId = CheckId(state, 4);
  const int level = CheckInt(state, 2), skillId = CheckInt(state, 3);
  CGameMode& mode = *GetGameMode();
  const CGameActor *caster = FindCaster(id, skillId), *target = mode.FindActorOrPlayer(targetId);
  if (!caster || !CClientContext::GetInstance().GetSkillById(skillId).m_isValid || (target && target->IsConcealed()))
    return 0;
  if (target && CanCast(*caster)) mode.SendMsg(MM_USE_ON_ACTOR, skillId, targetId, level);
  mode.SendMsg(MM_SET_ACTION_MODE);
  return IsShiftTargetSkill(skillId) ? Answer(state, 1) : 0;
}

// ---- For those who write scripts ----

int AiTrace(lua_State* state) {
  DebugTrace("AI.lua trace: %s\n", luaL_checkstring(state, 1));
  return 0;
}

int AiTraceToFile(lua_State* state) {
  static std::string previous;
  const std::string_view text = luaL_checkstring(state, 1);
  if (!CClientContext::GetInstance().m_isTraceAI || g_isReplayViewer || text.empty() || text == previous) return 0;
  previous = text;
  DebugTrace("%s\n", text);
  CTimeValue now;
  now.SetNow();
  platform::AppendFile(
      "TraceAI.txt", FormatToString("%d년 %d월 %d일 %d시 %d분 %d초 %s\r\n", now.GetYear(), now.GetMonth(), now.GetDay(),
                                    now.GetHour(), now.GetMinute(), now.GetSecond(), text));
  return 0;
}

int AiTraceToChat(lua_State* state) {
  Chat(luaL_checkstring(state, 1), kChatYellow, kChatGuild);
  return 1;  // its own argument
}

constexpr luaL_Reg kCompanionFunctions[] = {
    {"GetActors", AiGetActors},     {"Trace", AiTrace},
    {"GetTick", AiGetTick},         {"SkillGround", AiSkillGround},
    {"IsMonster", AiIsMonster},     {"TraceAI", AiTraceToFile},
    {"MoveToOwner", AiMoveToOwner}, {"Move", AiMove},
    {"GetMsg", AiGetMessage},       {"GetResMsg", AiGetReservedMessage},
    {"SkillObject", AiSkillObject}, {"GetV", AiGetValue},
    {"Attack", AiAttack},           {"TraceValue", AiTraceToChat},
};

// A closing state runs its finalizers, also while the map is being left.
int CallWhileInGame(lua_State* state) {
  const CGameMode* mode = GetGameMode();
  return mode && mode->HasPlayer() ? kCompanionFunctions[lua_tointeger(state, lua_upvalueindex(2))].func(state) : 0;
}

}  // namespace

void RegisterCompanionFunctions(lua_State* state, int kind) {
  for (const luaL_Reg& function : kCompanionFunctions) {
    lua_pushinteger(state, kind);
    lua_pushinteger(state, &function - kCompanionFunctions);
    lua_pushcclosure(state, CallWhileInGame, 2);
    lua_setglobal(state, function.name);
  }
}
