#include "login/zone_entry.h"

#include <vector>

#include "app/site_config.h"
#include "base/clock.h"
#include "data/client_context.h"
#include "net/connection.h"
#include "net/packet_builder.h"
#include "net/packet_id_scrambler.h"

void RequestZoneEntry() {
  std::vector<std::uint32_t> seeds = SiteConfig::GetInstance().GetNumbers("zone_seeds");
  seeds.resize(3);
  if (CPacketIdScrambler* scrambler = CPacketIdScrambler::GetInstance()) scrambler->Seed(seeds[0], seeds[1], seeds[2]);
  CClientContext& context = CClientContext::GetInstance();
  context.m_sentWhispers.Clear();  // another server answered these
  context.m_sentWhisperSettings.Clear();
  PacketBuilder(PACKET_CZ_ENTER)
      .U32(context.m_accountId)
      .U32(context.m_charId)
      .U32(context.m_loginId1)
      .U32(NowMs())
      .U8(static_cast<std::uint8_t>(context.m_sex))
      .Send();
  CQrvConnection::GetInstance().SetHold(true);
}
