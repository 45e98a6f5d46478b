#include "base/clock.h"
#include "game/game_mode.h"
#include "net/packet_builder.h"

std::string CGameMode::GetNameOrRequest(std::uint32_t charId) {
  const auto known = m_charNames.find(charId);
  if (known != m_charNames.end()) return known->second;
  RequestName(charId);
  return {};
}

void CGameMode::RequestName(std::uint32_t charId) {
  constexpr std::uint32_t kPatience = 2500;
  if (charId == 0) return;
  const auto asked = m_charNameRequestTimes.find(charId);
  if (asked != m_charNameRequestTimes.end() && ElapsedMs(asked->second) < kPatience) return;
  m_charNameRequestTimes[charId] = NowMs();
  PacketBuilder(0x0886).U32(charId).Send();
}
