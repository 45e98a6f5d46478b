// Lets accounts in and names the character servers.
#include <random>

#include "sample/server/server.h"

namespace {

void SendServers(SampleServer& server, Peer& peer, const std::string& name, bool isKorean) {
  const Account& account = server.accounts.Get(name);
  std::random_device random;
  SampleServer::Session& session = server.sessions[account.id];
  session = {.loginId1 = random(), .loginId2 = random(), .isKorean = isKorean};
  PacketBuilder packet(0x0069);
  packet.U32(session.loginId1).U32(account.id).U32(session.loginId2);
  packet.U32(PackIp("127.0.0.1")).Text("", 26).U8(static_cast<std::uint8_t>(account.sex));
  packet.U32(PackIp("127.0.0.1")).U16(server.options.charPort).Text(server.options.worldName, 20);
  packet.U16(static_cast<std::uint16_t>(server.zone->players.size())).U16(0).U16(0);
  server.Reply(peer, packet);
}

void AnswerName(SampleServer& server, Peer& peer, ByteReader packet) {
  packet.Skip(4);
  SendServers(server, peer, packet.Text(24), false);
}

// Of the sample's two services, only the Korean one logs in by ticket.
void AnswerTicket(SampleServer& server, Peer& peer, ByteReader packet) {
  packet.Skip(5);
  SendServers(server, peer, packet.Text(51), true);
}

void SendKey(SampleServer& server, Peer& peer, ByteReader) {
  PacketBuilder packet(0x01DC);
  packet.Raw("sample key");
  server.Reply(peer, packet);
}

void Refuse(SampleServer& server, Peer& peer, int code) {
  PacketBuilder packet(0x006A);
  packet.U8(static_cast<std::uint8_t>(code)).Text("2030-01-01", 20);
  server.Reply(peer, packet);
  peer.Close();
}

constexpr SampleServer::Request kAccountRequests[] = {
    {PACKET_CA_LOGIN, AnswerName, Refuse},
    {PACKET_CA_HASHED_LOGIN, AnswerName, Refuse},
    {PACKET_CA_CONNECTION_LOGIN, AnswerName, Refuse},
    {PACKET_CA_PADDED_LOGIN, AnswerName, Refuse},
    {PACKET_CA_TICKET_LOGIN, AnswerTicket, Refuse},
    {PACKET_CA_KEY_REQ, SendKey, Refuse},
};

}  // namespace

std::span<const SampleServer::Request> GetAccountRequests() { return kAccountRequests; }
