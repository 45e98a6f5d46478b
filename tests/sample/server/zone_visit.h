#pragma once

#include <gtest/gtest.h>

#include <list>

#include "sample/server/server.h"
#include "temp_folder.h"

// Bare clients at the sample's zone server, under a clock that the test turns.
class ZoneVisit : public testing::Test {
 protected:
  struct Guest {
    void Send(PacketBuilder request);
    // The first packet of that id that has come and wasn't taken yet, from behind its id and length.
    ByteReader Take(int packetId);
    int Count(int packetId) const;
    zone::Player& Self() const { return *visit.server->zone->FindPlayer(id); }
    int CountItems(int itemId) const;

    ZoneVisit& visit;
    SampleServer::Ticket ticket;
    std::uint32_t id = ticket.accountId;
    std::unique_ptr<platform::TcpSocket> socket{};
    CPacketIdScrambler mixer{};
    std::size_t unframed = 0;  // bytes that come before the next packet
    Bytes incoming{};
    std::list<Bytes> packets{}, taken{};
  };

  void SetUp() override;
  void TearDown() override;
  Guest& Join(const std::string& name, bool isKorean = false);
  void Connect(Guest& guest, std::uint16_t port);  // until the map is loaded
  void Pump();
  void Wait(std::uint32_t ms);

  TempFolder folder;
  SampleServer::Options options{.accountPort = 0, .charPort = 0, .zonePort = 0};
  std::unique_ptr<SampleServer> server;
  std::list<Guest> guests;
};
