#include "sample/server/server.h"

#include <algorithm>
#include <cstdio>

#include "app/site_config.h"
#include "net/connection.h"

namespace {

constexpr char kAddress[] = "127.0.0.1";

}  // namespace

std::unique_ptr<SampleServer> SampleServer::Open(const Options& options) {
  std::unique_ptr<SampleServer> server(new SampleServer(options));
  const std::uint16_t ports[kKinds] = {options.accountPort, options.charPort, options.zonePort, 0};
  for (int kind = 0; kind < kKinds; ++kind) {
    server->listeners_[kind] = platform::TcpListener::Open(kAddress, ports[kind]);
    if (!server->listeners_[kind]) return nullptr;
  }
  server->options.charPort = server->listeners_[kCharServer]->GetPort();
  server->options.zonePort = server->listeners_[kZoneServer]->GetPort();
  server->zone.emplace(server->accounts,
                       zone::Zone::Setup{options.mapName,
                                         {options.x, options.y},
                                         {server->options.zonePort, server->listeners_[kSecondZoneServer]->GetPort()},
                                         options.isPeopled});
  return server;
}

void SampleServer::Step() {
  for (const Kind kind : {kAccountServer, kCharServer, kZoneServer, kSecondZoneServer}) Accept(kind);
  zone->Step();
  connections_.remove_if([this](Connection& connection) {
    if (Serve(connection)) return false;
    zone->OnHungUp(connection.peer);
    return true;
  });
}

void SampleServer::SetFault(int request, Fault fault, int code) { faults_[request] = {fault, code}; }

void SampleServer::Accept(Kind kind) {
  while (auto socket = listeners_[kind]->Accept()) {
    Peer& peer = connections_.emplace_back(kind, Peer(std::move(socket))).peer;
    std::vector<std::uint32_t> seeds = SiteConfig::GetInstance().GetNumbers("zone_seeds");
    seeds.resize(3);
    if (kind >= kZoneServer) peer.mixer.Seed(seeds[0], seeds[1], seeds[2]);
  }
}

bool SampleServer::Serve(Connection& connection) {
  if (!connection.peer.Pump()) return false;
  while (const std::optional<Bytes> packet = connection.peer.TakePacket()) {
    if (!Handle(connection, *packet)) return false;
  }
  return connection.peer.Pump();
}

// What nobody here knows stays without an answer.
bool SampleServer::Handle(Connection& connection, const Bytes& packet) {
  const int id = CQrvConnection::GetPacketId(packet.data());
  const bool isZone = connection.kind >= kZoneServer;
  if (isZone && options.keepsRequests) zoneRequests.push_back(packet);
  const ByteReader fields(ByteSpan(packet).subspan(CQrvConnection::IsFixedLength(id) ? 2 : 4));
  const FaultOf fault = faults_.contains(id) ? faults_[id] : FaultOf{kNone, 0};
  if (fault.fault == kUnanswered) return true;
  if (fault.fault == kHungUp) return false;
  isCutShort_ = fault.fault == kCutShort;
  const std::span<const Request> tables[kKinds][2] = {{GetAccountRequests(), {}},
                                                      {GetCharRequests(), GetPasswordRequests()},
                                                      {GetZoneRequests(), {}},
                                                      {GetZoneRequests(), {}}};
  for (const auto requests : tables[connection.kind]) {
    const auto request = std::ranges::find(requests, id, &Request::id);
    if (request == requests.end()) continue;
    if (fault.fault == kRefused) {
      if (request->refuse) request->refuse(*this, connection.peer, fault.code);
    } else {
      request->answer(*this, connection.peer, fields);
    }
  }
  isCutShort_ = false;
  if (isZone) zone->Answer(connection.peer, id, fields);
  return true;
}

// Cut short, a packet lacks its last bytes; where it tells its length, the length agrees.
void SampleServer::Reply(Peer& peer, PacketBuilder& packet) {
  Bytes bytes = packet.Finish();
  if (isCutShort_) {
    constexpr std::size_t kLost = 5;
    const bool tellsLength = !CQrvConnection::IsFixedLength(CQrvConnection::GetPacketId(bytes.data()));
    bytes.resize(std::max<std::size_t>(bytes.size(), kLost + (tellsLength ? 4 : 1)) - kLost);
    if (tellsLength) {
      bytes[2] = bytes.size() & 0xFF;
      bytes[3] = static_cast<std::uint8_t>(bytes.size() >> 8);
    }
  }
  peer.Send(bytes);
}

Account* SampleServer::FindSession(std::uint32_t accountId, std::uint32_t loginId1) {
  const auto session = sessions.find(accountId);
  return session != sessions.end() && session->second.loginId1 == loginId1 ? accounts.FindById(accountId) : nullptr;
}

std::uint32_t PackIp(const std::string& ip) {
  unsigned parts[4] = {};
  std::sscanf(ip.c_str(), "%u.%u.%u.%u", &parts[0], &parts[1], &parts[2], &parts[3]);
  return parts[0] | parts[1] << 8 | parts[2] << 16 | parts[3] << 24;
}
