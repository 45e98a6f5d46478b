#include "sample/server/zone_visit.h"

#include <utility>

#include "app/site_config.h"
#include "net/packet_length_table.h"

void ZoneVisit::SetUp() {
  FreezeClock(0x01000000);
  SiteConfig::GetInstance().Parse("zone_seeds = 7 1103 12345\n");
}

void ZoneVisit::TearDown() {
  server.reset();
  ResumeClock();
}

ZoneVisit::Guest& ZoneVisit::Join(const std::string& name, bool isKorean) {
  if (!server) server = SampleServer::Open(options);
  guests.push_back({*this, server->Admit(name, isKorean)});
  Connect(guests.back(), server->options.zonePort);
  return guests.back();
}

void ZoneVisit::Connect(Guest& guest, std::uint16_t port) {
  guest.socket = platform::TcpSocket::Create();
  guest.socket->SetNonBlocking();
  guest.socket->Connect("127.0.0.1", port);
  guest.mixer.Seed(7, 1103, 12345);
  guest.Send(PacketBuilder(0x0363).U32(guest.id).U32(guest.ticket.charId).U32(guest.ticket.loginId1).U32(0).U8(1));
  guest.Send(PacketBuilder(0x007D));
}

// Every packet must be one that the client can frame.
void ZoneVisit::Pump() {
  for (int round = 0; round < 3; ++round) server->Step();
  for (Guest& guest : guests) {
    std::uint8_t chunk[4096];
    for (int size; guest.socket && (size = guest.socket->Receive(chunk, sizeof chunk)) > 0;) {
      guest.incoming.insert(guest.incoming.end(), chunk, chunk + size);
    }
    if (guest.incoming.size() < guest.unframed) continue;
    ByteSpan rest = ByteSpan(guest.incoming).subspan(std::exchange(guest.unframed, 0));
    while (rest.size() >= 2) {
      ByteReader head(rest);
      const int id = head.U16();
      const auto [kind, least] = CPacketLengthTable::GetInstance().GetLength(id);
      const int length = kind == 1 ? least : head.U16();
      if (!head.Ok() || std::ssize(rest) < length) break;
      ASSERT_TRUE(kind >= 0 && length >= least && length <= CQrvConnection::kMaxPacket) << std::hex << id;
      guest.packets.emplace_back(rest.begin(), rest.begin() + length);
      rest = rest.subspan(length);
    }
    guest.incoming.erase(guest.incoming.begin(), guest.incoming.end() - std::ssize(rest));
  }
}

void ZoneVisit::Wait(std::uint32_t ms) {
  for (std::uint32_t passed = 0; passed < ms; passed += 100) {
    FreezeClock(NowMs() + 100);
    Pump();
  }
}

void ZoneVisit::Guest::Send(PacketBuilder request) {
  Bytes bytes = request.Finish();
  const int mask = mixer.Next();
  bytes[0] ^= mask & 0xFF, bytes[1] ^= mask >> 8;
  socket->Send(bytes.data(), static_cast<int>(bytes.size()));
  visit.Pump();
}

ByteReader ZoneVisit::Guest::Take(int packetId) {
  const auto packet = std::ranges::find(packets, packetId, [](const Bytes& bytes) { return ByteReader(bytes).U16(); });
  if (packet == packets.end()) {
    ADD_FAILURE() << "no packet " << std::hex << packetId;
    return {};
  }
  taken.splice(taken.end(), packets, packet);
  return ByteReader(ByteSpan(taken.back()).subspan(CQrvConnection::IsFixedLength(packetId) ? 2 : 4));
}

int ZoneVisit::Guest::Count(int packetId) const {
  return std::ranges::count(packets, packetId, [](const Bytes& bytes) { return ByteReader(bytes).U16(); });
}

int ZoneVisit::Guest::CountItems(int itemId) const {
  int count = 0;
  for (const auto& [index, item] : Self().own.items) count += item.id == itemId ? item.count : 0;
  return count;
}
