// Lets characters into the zone.
#include "sample/server/server.h"
#include "sample/server/zone/rules.h"

namespace {

void RefuseZoneEntry(SampleServer& server, Peer& peer, int code) {
  PacketBuilder packet(0x0074);
  packet.U8(static_cast<std::uint8_t>(code));
  server.Reply(peer, packet);
}

void EnterZone(SampleServer& server, Peer& peer, ByteReader packet) {
  const std::uint32_t accountId = packet.U32(), charId = packet.U32(), loginId1 = packet.U32();
  Account* account = server.FindSession(accountId, loginId1);
  const CHARACTER_INFO* info = account ? account->FindById(charId) : nullptr;
  if (!info || peer.accountId || server.sessions[accountId].charId != charId) {
    return RefuseZoneEntry(server, peer, 0);
  }
  peer.accountId = accountId;
  zone::Player& player = server.zone->Enter(peer, *account, *info);
  player.isKorean = server.sessions[accountId].isKorean;
  PacketBuilder entered(0x0073);
  zone::PutPlace(entered.U32(NowMs()), player).U8(5).U8(5);
  server.Reply(peer, entered);
}

constexpr SampleServer::Request kZoneRequests[] = {{PACKET_CZ_ENTER, EnterZone, RefuseZoneEntry}};

}  // namespace

std::span<const SampleServer::Request> GetZoneRequests() { return kZoneRequests; }

SampleServer::Ticket SampleServer::Admit(const std::string& name, bool isKorean) {
  Account& account = accounts.Get(name);
  if (account.chars.empty()) account.chars.push_back(MakeNewcomer(*this, name));
  const Session& session =
      sessions[account.id] = {.loginId1 = zone->NextId(), .charId = account.chars.front().charId, .isKorean = isKorean};
  return {account.id, session.charId, session.loginId1};
}

void SampleServer::SendToZone(const Bytes& packet, std::uint32_t accountId) {
  for (const auto& [id, player] : zone->players) {
    if (player.peer && (accountId == 0 || accountId == id)) player.peer->Send(packet);
  }
}
