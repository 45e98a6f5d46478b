// What a companion's script may ask and order.
#include <algorithm>
#include <array>
#include <cmath>
#include <functional>
#include <lua.hpp>
#include <mutex>
#include <string>
#include <utility>
#include <vector>

#include "actors/npc/mercenary_ai.h"
#include "actors/pc/player.h"
#include "app/playback.h"
#include "base/clock.h"
#include "base/code_page.h"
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

// The client's functions don't know the language. So nothing of a script can run in them, where the frame waits for it:
// no handler of an error, nor what clears its memory up.
struct Arguments {
  int Int(int index) const {
    const double value = numbers[index];
    return std::isnan(value) ? 0 : static_cast<int>(std::clamp(value, -1e9, 1e9));
  }
  // Scripts may write an id with a sign or without.
  std::uint32_t Id(int index) const {
    const double value = numbers[index];
    return std::abs(value) < 0x1p32 ? static_cast<std::uint32_t>(static_cast<std::int64_t>(value)) : 0;
  }

  Companion hosted;
  std::array<double, 5> numbers;
};

using Results = std::vector<double>;

template <class... T>
Results Answer(T... values) {
  return {static_cast<double>(values)...};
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

Results AiGetActors(const Arguments& /*in*/) {
  Results ids;
  for (const CGameActor* actor : GetGameMode()->m_world->m_actors) {
    if (actor->m_gid != CGameActor::kNoId) ids.push_back(actor->m_gid);
  }
  ids.push_back(CClientContext::GetInstance().m_accountId);
  return ids;
}

Results AiGetTick(const Arguments& /*in*/) { return Answer(NowMs()); }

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

Results AiIsMonster(const Arguments& in) {
  const CGameActor* actor = CClientContext::GetInstance().FindActor(in.Id(0));
  return Answer(actor && IsFoe(*actor) && !actor->IsConcealed());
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

Results AnswerCell(const Companion& hosted, const CGameActor* actor, int skillId, int level) {
  const bool isSeen = actor && (actor->IsPlayer() || !actor->IsConcealed());
  const Point cell = isSeen ? GetApproachCell(hosted, *actor, skillId, level) : Point{-1, -1};
  return Answer(cell.x, cell.y);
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

Results AiGetValue(const Arguments& in) {
  const int code = in.Int(0), skillId = in.Int(2), level = in.Int(3);
  const std::uint32_t id = in.Id(1);
  const Companion& hosted = in.hosted;
  const CClientContext& context = hosted.context;
  const CGameActor* actor = GetGameMode()->FindActorOrPlayer(id);
  switch (code) {
    case kValueOwner:
      return Answer(context.m_accountId);
    case kValuePosition:
      return AnswerCell(hosted, actor, 0, 0);
    case kValueType:  // the script gets its last argument back
      return Answer(in.numbers[1]);
    case kValueMotion:
      return Answer(actor ? actor->m_stateId : -1);
    case kValueAttackRange:
      return Answer(actor && hosted.GetAttackRange() != 0 ? hosted.GetAttackRange() : -1);
    case kValueTarget:
      if (!actor || (!hosted.isHomun && actor->m_stateId == kStateDead)) return Answer(-1);
      return Answer(actor->m_targetGid);
    case kValueSkillRange:
      return Answer(GetSkillRange(hosted, skillId, {}));
    case kValueHomunType:
      return hosted.isHomun ? Answer(actor ? actor->GetEffectiveJob() % 6000 : -1) : Results();
    case kValueHp:
    case kValueSp:
    case kValueMaxHp:
    case kValueMaxSp: {
      const std::array owners{context.m_hp, context.m_sp, context.m_maxHp, context.m_maxSp};
      if (!actor || (id != context.m_accountId && !hosted.Is(id))) return Answer(-1);
      return Answer((hosted.Is(id) ? hosted.GetHealth() : owners)[code - kValueHp]);
    }
    case kValueMercenaryType: {
      if (hosted.isHomun) return {};
      if (!actor) return Answer(-1);
      const int job = actor->GetEffectiveJob();
      return Answer(CClientContext::IsMerJob(job) ? job % 6017 + 1 : 1);
    }
    case kValueSkillPosition:
      return AnswerCell(hosted, actor, skillId, level);
    case kValueSkillLevelRange:
      return Answer(GetSkillRange(hosted, skillId, level));
    default:
      return {};
  }
}

// ---- What the player has told the companion; it is said once ----

Results TakeCommand(const Arguments& in, CompanionCommand* (CGameActor::*getCommand)(int)) {
  const std::uint32_t id = in.Id(0);
  CGameActor* actor = FindOwnCompanion(id);
  if (!actor) return {};
  const bool isHomun = Companion(CMercenaryAI::kHomun).Is(id);
  CompanionCommand& command = *(actor->*getCommand)(isHomun ? CMercenaryAI::kHomun : CMercenaryAI::kMercenary);
  const int x = command[kWordX], y = command[kWordY], level = command[kWordLevel], skill = command[kWordSkill];
  const auto target = static_cast<std::uint32_t>(command[kWordTarget]);
  switch (const int kind = std::exchange(command[kWordKind], kOrderNothing)) {
    case kOrderMove:
    case kOrderToCell4:
    case kOrderToCell5:
      return Answer(kind, x, y);
    case kOrderAttack:
      return Answer(kind, target);
    case kOrderSkillOnActor:
      return Answer(kind, level, skill, target);
    case kOrderSkillOnCell:
      return Answer(kind, level, skill, x, y);
    default:
      return Answer(kind);
  }
}

Results AiGetMessage(const Arguments& in) { return TakeCommand(in, &CGameActor::GetIntArray); }

Results AiGetReservedMessage(const Arguments& in) { return TakeCommand(in, &CGameActor::GetIntArray2); }

// ---- Orders ----

void AiMoveToOwner(const Arguments& in) {
  const std::uint32_t id = in.Id(0);
  if (FindOwnCompanion(id)) PacketBuilder(PACKET_CZ_COMPANION_MOVE_TO_OWNER).U32(id).Send();
}

void AiMove(const Arguments& in) {
  constexpr int kLongestWay = 24;
  const std::uint32_t id = in.Id(0);
  Point goal{in.Int(1), in.Int(2)};
  const CGameActor* companion = FindOwnCompanion(id);
  if (!companion) return;
  // The search for a cell walks the whole line to the goal.
  constexpr int kLargestMap = 1024;
  if (std::abs(goal.x) > kLargestMap || std::abs(goal.y) > kLargestMap || !MakeReachable(goal)) return;
  const Point own = GetCellOf(*companion);
  if (std::abs(goal.x - own.x) + std::abs(goal.y - own.y) > kLongestWay) return;
  PacketBuilder(PACKET_CZ_COMPANION_MOVE).U32(id).Span(EncodeMovePos(goal.x, goal.y, 0)).Send();
}

void AiAttack(const Arguments& in) {
  static std::uint32_t lastRequests[2];
  const std::uint32_t id = in.Id(0), targetId = in.Id(1);
  const Companion &hosted = in.hosted, other(hosted.isHomun ? CMercenaryAI::kMercenary : CMercenaryAI::kHomun);
  const CGameActor* target = hosted.context.FindActor(targetId);
  if (!hosted.Is(id) || other.Is(targetId) || !hosted.Find() || !target || target->IsConcealed()) return;
  std::uint32_t& lastRequest = lastRequests[hosted.isHomun];
  if (ElapsedMs(lastRequest) <= static_cast<std::uint32_t>(std::max(hosted.GetAttackDelay(), 0))) return;
  PacketBuilder(PACKET_CZ_COMPANION_ATTACK).U32(id).U32(targetId).U8(0).Send();
  lastRequest = NowMs();
}

const CGameActor* FindCaster(std::uint32_t id, int skillId) {
  return CClientContext::IsHomunSkillId(skillId) || CClientContext::IsMerSkillId(skillId) ? FindOwnCompanion(id)
                                                                                          : nullptr;
}

bool CanCast(const CGameActor& caster) {
  return caster.m_stateId == kStateStand || caster.m_stateId == kStateWalk || caster.m_stateId == kStatePushed;
}

void AiSkillGround(const Arguments& in) {
  const CellSkill skill{in.Int(2), in.Int(3), in.Int(4), in.Int(1)};
  const CGameActor* caster = FindCaster(in.Id(0), skill.skillId);
  if (!caster) return;
  CGameMode& mode = *GetGameMode();
  if (CanCast(*caster)) mode.SendMsg(MM_USE_GROUND_SKILL, ToMsgArg(&skill));
  mode.SendMsg(MM_SET_ACTION_MODE);
}

// Who uses a skill on whom. Nobody where he can't; there may be no target.
std::pair<const CGameActor*, const CGameActor*> FindSkillPair(const Arguments& in) {
  const int skillId = in.Int(2);
  const CGameActor *caster = FindCaster(in.Id(0), skillId), *target = GetGameMode()->FindActorOrPlayer(in.Id(3));
  const bool isKnown = CClientContext::GetInstance().GetSkillById(skillId).m_isValid;
  return {isKnown && !(target && target->IsConcealed()) ? caster : nullptr, target};
}

void AiSkillObject(const Arguments& in) {
  const auto [caster, target] = FindSkillPair(in);
  if (!caster) return;
  CGameMode& mode = *GetGameMode();
  if (target && CanCast(*caster)) mode.SendMsg(MM_USE_ON_ACTOR, in.Int(2), in.Id(3), in.Int(1));
  mode.SendMsg(MM_SET_ACTION_MODE);
}

Results AiIsShiftSkill(const Arguments& in) {
  return FindSkillPair(in).first && IsShiftTargetSkill(in.Int(2)) ? Answer(1) : Results();
}

// ---- For those who write scripts ----

void TraceToFile(const std::string& text) {
  static std::string previous;
  if (text.empty() || text == previous) return;
  previous = text;
  DebugTrace("%s\n", text);
  CTimeValue now;
  now.SetNow();
  platform::AppendFile(
      "TraceAI.txt", FormatToString("%d년 %d월 %d일 %d시 %d분 %d초 %s\r\n", now.GetYear(), now.GetMonth(), now.GetDay(),
                                    now.GetHour(), now.GetMinute(), now.GetSecond(), text));
}

// ---- What the script calls ----

constexpr std::size_t kMostOrders = 100, kMostLines = 500;  // in one call

void Keep(std::vector<std::function<void()>>& list, std::size_t most, std::function<void()> order) {
  if (list.size() < most) list.push_back(std::move(order));
}

// A line that the chat and the log can take.
std::string CheckLine(lua_State* state) {
  constexpr std::size_t kLongestLine = 499;
  return std::string(CutText(luaL_checkstring(state, 1), kLongestLine));
}

int AiTrace(lua_State* state) {
  DebugTrace("AI.lua trace: %s\n", CheckLine(state));
  return 0;
}

int AiTraceToFile(lua_State* state) {
  const std::string text = CheckLine(state);
  HostedScript& script = HostedScript::Of(state);
  const std::lock_guard lock(script.clientLock);
  if (script.isOver || !CClientContext::GetInstance().m_isTraceAI || g_isReplayViewer) return 0;
  Keep(script.lines, kMostLines, [=] { TraceToFile(text); });
  return 0;
}

int AiTraceToChat(lua_State* state) {
  Keep(HostedScript::Of(state).lines, kMostLines, [text = CheckLine(state)] { Chat(text, kChatYellow, kChatGuild); });
  return 1;  // its own argument
}

// The script waits for an answer; an order is carried out by the frame when the script has returned.
constexpr struct {
  const char* name;
  int arguments;  // which it must have
  Results (*answer)(const Arguments& in);
  void (*order)(const Arguments& in) = nullptr;
  bool isTable = false;  // the answer
} kCompanionFunctions[] = {
    {"GetActors", 0, AiGetActors, nullptr, true},
    {"GetTick", 0, AiGetTick},
    {"SkillGround", 5, nullptr, AiSkillGround},
    {"IsMonster", 1, AiIsMonster},
    {"MoveToOwner", 1, nullptr, AiMoveToOwner},
    {"Move", 3, nullptr, AiMove},
    {"GetMsg", 1, AiGetMessage, nullptr, true},
    {"GetResMsg", 1, AiGetReservedMessage, nullptr, true},
    {"SkillObject", 4, AiIsShiftSkill, AiSkillObject},
    {"GetV", 2, AiGetValue},
    {"Attack", 2, nullptr, AiAttack},
};

constexpr luaL_Reg kTraceFunctions[] = {{"Trace", AiTrace}, {"TraceAI", AiTraceToFile}, {"TraceValue", AiTraceToChat}};

int CallClient(lua_State* state) {
  const auto& function = kCompanionFunctions[lua_tointeger(state, lua_upvalueindex(1))];
  HostedScript& script = HostedScript::Of(state);
  Arguments in{Companion(script.kind), {}};
  for (int i = 0; i < std::ssize(in.numbers); ++i) {
    in.numbers[i] = i < function.arguments ? luaL_checknumber(state, i + 1) : lua_tonumber(state, i + 1);
  }
  if (function.order) Keep(script.orders, kMostOrders, [=, order = function.order] { order(in); });
  Results results;
  if (function.answer) {
    const std::lock_guard lock(script.clientLock);
    if (!script.isOver) results = function.answer(in);
  }
  if (results.empty()) return 0;
  if (!function.isTable) {
    for (const double value : results) lua_pushnumber(state, value);
    return static_cast<int>(results.size());
  }
  lua_newtable(state);
  for (int i = 0; i < std::ssize(results); ++i) {
    lua_pushnumber(state, results[i]);
    lua_rawseti(state, -2, i + 1);
  }
  return 1;
}

}  // namespace

void RegisterCompanionFunctions(lua_State* state) {
  for (const auto& function : kCompanionFunctions) {
    lua_pushinteger(state, &function - kCompanionFunctions);
    lua_pushcclosure(state, CallClient, 1);
    lua_setglobal(state, function.name);
  }
  for (const auto& [name, function] : kTraceFunctions) lua_register(state, name, function);
}
