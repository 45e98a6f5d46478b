// Lets characters into the map.
#include "base/clock.h"
#include "sample/server/server.h"

namespace {

void RefuseZone(SampleServer& server, Peer& peer, int code) {
  PacketBuilder packet(0x0074);
  packet.U8(static_cast<std::uint8_t>(code));
  server.Reply(peer, packet);
}

void EnterZone(SampleServer& server, Peer& peer, ByteReader packet) {
  const std::uint32_t accountId = packet.U32(), charId = packet.U32(), loginId1 = packet.U32();
  const Account* account = server.FindSession(accountId, loginId1);
  if (!account || server.sessions[accountId].charId != charId) return RefuseZone(server, peer, 0);
  peer.account = account->name;
  const int x = server.options.x, y = server.options.y;
  PacketBuilder entered(0x0073);
  entered.U32(NowMs());
  entered.U8(static_cast<std::uint8_t>(x >> 2)).U8(static_cast<std::uint8_t>(x << 6 | y >> 4));
  entered.U8(static_cast<std::uint8_t>(y << 4)).U8(5).U8(5);
  server.Reply(peer, entered);
}

constexpr SampleServer::Request kZoneRequests[] = {{0x0363, EnterZone, RefuseZone}};

}  // namespace

std::span<const SampleServer::Request> GetZoneRequests() { return kZoneRequests; }
