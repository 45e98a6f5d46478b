// The server tells names only when it is asked.
#include <algorithm>

#include "app/client_info.h"
#include "app/messages.h"
#include "app/playback.h"
#include "base/clock.h"
#include "data/jobs/job_rules.h"
#include "game/game_mode.h"
#include "net/packet_builder.h"

namespace {

// False while an earlier request may still be answered.
bool TakeTurnToAsk(std::map<std::uint32_t, std::uint32_t>& requestTimes, std::uint32_t id) {
  constexpr std::uint32_t kPatience = 2500;
  const auto asked = requestTimes.find(id);
  if (id == 0 || (asked != requestTimes.end() && ElapsedMs(asked->second) < kPatience)) return false;
  requestTimes[id] = NowMs();
  return true;
}

}  // namespace

std::string CGameMode::GetCachedName(std::uint32_t actorId) const {
  const auto known = m_actorNames.find(actorId);
  return known != m_actorNames.end() ? known->second : std::string();
}

NameRecord CGameMode::GetNameRecord(std::uint32_t actorId) {
  const auto known = m_nameRecords.find(actorId);
  if (known != m_nameRecords.end()) return known->second;
  if (g_isReplayViewer) return {GetCachedName(actorId), {}, {}, {}};  // nobody answers; this came with the actor
  RequestNameRecord(actorId);
  return {};
}

void CGameMode::RequestNameRecord(std::uint32_t actorId) {
  if (!TakeTurnToAsk(m_nameRecordRequestTimes, actorId)) return;
  PacketBuilder(PACKET_CZ_ACTOR_NAME_REQ).U32(actorId).Send();
  m_nameRecords[actorId] = {};
  std::erase(m_markedIds, actorId);
}

std::string CGameMode::GetNameOrRequest(std::uint32_t charId) {
  const auto known = m_charNames.find(charId);
  if (known != m_charNames.end()) return known->second;
  RequestName(charId);
  return {};
}

void CGameMode::RequestName(std::uint32_t charId) {
  if (TakeTurnToAsk(m_charNameRequestTimes, charId)) PacketBuilder(PACKET_CZ_CHAR_NAME_REQ).U32(charId).Send();
}

std::uint32_t CGameMode::FindIdByName(std::string_view name) const {
  const auto known = std::ranges::find_if(m_actorNames, [&](const auto& entry) { return entry.second == name; });
  return known != m_actorNames.end() ? known->first : 0;
}

bool CGameMode::IsMarkedId(std::uint32_t actorId) const { return std::ranges::count(m_markedIds, actorId) != 0; }

ColorRef CGameMode::GetNameColour(int job, std::uint32_t actorId) const {
  if (IsYellowAccount(actorId)) return ColorRef(0x00FFFF);
  if (const std::uint32_t special = GetSpecialAccountColor(actorId)) return ColorRef(special);
  if (IsMarkedId(actorId)) return ColorRef(0x6A6DEE);
  if (IsTalkerJob(job)) return ColorRef(0xF7B895);
  if (IsMonsterJob(job)) return ColorRef(0xC3C3FF);
  return ColorRef(0xFFFFFF);
}
