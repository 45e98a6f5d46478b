#include "game/input/targets.h"

#include "actors/game_actor.h"
#include "data/client_context.h"
#include "data/guild_info.h"
#include "data/id_list.h"
#include "game/game_mode.h"
#include "game/input/controls.h"
#include "world/actor_pick.h"
#include "world/world.h"

namespace {

bool IsInOwnGuild(const CGameActor& actor) {
  return actor.GetLookId1() != 0 && actor.GetLookId1() == CGuildInfo::GetInstance().m_guildId;
}

bool IsEnemyOnThisMap(const CGameMode& mode, std::uint32_t id, const CGameActor* actor, const PickEntry& entry) {
  const CClientContext& context = CClientContext::GetInstance();
  const int* flags = mode.m_world->m_mapFlags;
  const bool isOfOtherParty = !context.IsPartyMember(id, true), isOfOtherGuild = actor && !IsInOwnGuild(*actor);
  if (context.GetMapPropertyWord7() ? isOfOtherParty : context.GetMapPropertyFlag8() && isOfOtherGuild) return true;
  if (flags[CWorld::kPvpMap]) return isOfOtherGuild;
  return isOfOtherParty &&
         (entry.extra || flags[CWorld::kRankingMap] || flags[CWorld::kFourthMapFlag] || context.m_isPickingLimited);
}

}  // namespace

bool IsShiftTargetSkill(int skillId) {
  return IsListed(
      {4,    28,         29,         34,           35,           53,           54,           {66, 68},    {71, 73},
       108,  138,        139,        231,          {234, 237},   255,          256,          262,         {280, 283},
       361,  {445, 458}, {460, 465}, 479,          494,          564,          {572, 575},   577,         593,
       621,  622,        626,        636,          637,          {641, 643},   645,          646,         {688, 691},
       694,  1015,       2001,       2012,         2026,         {2041, 2043}, {2050, 2053}, 2275,        2287,
       2322, 2341,       2345,       2347,         2348,         2383,         2421,         2425,        2451,
       2482, 2515,       2537,       {3025, 3027}, {3031, 3034}, 8021,         {8226, 8231}, {8238, 8240}},
      skillId);
}

bool IsAimingAtActor(const CGameMode& mode) {
  return mode.m_targetMode == kAimOthers || mode.m_targetMode == kAimAnybody;
}

bool IsMeantForPlayers(const CGameMode& mode) {
  return IsShiftHeld() != (IsAimingAtActor(mode) && IsShiftTargetSkill(mode.m_targetSkillId));
}

bool IsLiving(const CGameActor* actor) { return actor && actor->m_stateId != kStateDead; }

bool IsHostile(const CGameMode& mode, std::uint32_t playerId, const CGameActor* actor, const PickEntry* entry) {
  return CClientContext::GetInstance().m_isNoShift || IsMeantForPlayers(mode) ||
         (entry && IsEnemyOnThisMap(mode, playerId, actor, *entry));
}

bool IsGuildsOwn(const CGameActor* monster) {
  const CClientContext& context = CClientContext::GetInstance();
  return (context.GetMapPropertyFlag8() || context.IsPvpMap()) && monster && IsInOwnGuild(*monster);
}

bool IsPrey(const CGameMode& mode, const CGameActor* monster) {
  if (CClientContext::GetInstance().m_isNoShift) return true;
  return !IsMeantForPlayers(mode) && (IsAimingAtActor(mode) || !IsGuildsOwn(monster));
}

bool IsFreeForAll(const CGameMode& mode) {
  const int* flags = mode.m_world->m_mapFlags;
  return flags[CWorld::kRankingMap] || flags[CWorld::kPvpMap] || CClientContext::GetInstance().m_isPickingLimited;
}

bool IsNameHidden(const CGameMode& mode, const CGameActor* actor) {
  const int* flags = mode.m_world->m_mapFlags;
  return actor && actor->m_isStatus672 && (flags[CWorld::kRankingMap] == 1 || flags[CWorld::kPvpMap] == 1);
}
