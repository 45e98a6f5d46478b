#include "net/connection.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <chrono>
#include <random>
#include <thread>

#include "base/clock.h"
#include "net/packet_builder.h"
#include "net/packet_id_scrambler.h"
#include "net/packet_length_table.h"
#include "platform/socket.h"

namespace {

using platform::TcpListener;
using platform::TcpSocket;

constexpr const char* kLoopback = "127.0.0.1";

// Asks again and again, with a breath between, for at most ten seconds.
bool Await(const std::function<bool()>& isDone) {
  for (int i = 0; i < 10000; ++i) {
    if (isDone()) return true;
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  return false;
}

struct Packet {
  Bytes bytes;
  bool operator==(const Packet&) const = default;
};

// A connection whose queues can be looked at, and the server's end of it.
class Connection : public testing::Test, public CQrvConnection {
 protected:
  void SetUp() override {
    listener_ = TcpListener::Open(kLoopback, 0);
    ASSERT_TRUE(listener_);
    Meet();
  }

  void Meet() {
    ASSERT_TRUE(Connect({kLoopback, listener_->GetPort()}));
    ASSERT_TRUE(Await([&] { return (peer_ = listener_->Accept()) != nullptr; }));
  }

  void PeerSends(ByteSpan bytes) {
    ASSERT_TRUE(Await([&] {
      bytes = bytes.subspan(std::max(0, peer_->Send(bytes.data(), static_cast<int>(bytes.size()))));
      return bytes.empty();
    }));
  }

  std::string PeerReads(std::size_t length) {
    std::string text(length, '\0');
    std::size_t filled = 0;
    Await([&] {
      filled += std::max(0, peer_->Receive(text.data() + filled, static_cast<int>(length - filled)));
      return filled == length;
    });
    return text.substr(0, filled);
  }

  void TakePackets(std::vector<Bytes>& packets) {
    std::uint16_t length = 0;
    while (RecvPacket(buffer_, &length)) packets.emplace_back(buffer_, buffer_ + length);
  }

  std::unique_ptr<TcpListener> listener_;
  std::unique_ptr<TcpSocket> peer_;
  std::uint8_t buffer_[kMaxPacket];
};

// Packets of all kinds: fixed, variable, and of ids that nobody knows.
std::vector<Bytes> MakePackets(int count, std::mt19937& random) {
  const auto& table = CPacketLengthTable::GetInstance();
  std::vector<Bytes> packets;
  while (static_cast<int>(packets.size()) < count) {
    const auto id = static_cast<std::uint16_t>(random() % 0x0A00);
    const auto [kind, value] = table.GetLength(id);
    const int length = kind == 1            ? value
                       : random() % 50 == 0 ? 4 + random() % (CQrvConnection::kMaxPacket - 3)
                                            : 4 + random() % 80;
    ByteWriter packet;
    packet.U16(id);
    if (kind != 1) packet.U16(static_cast<std::uint16_t>(length));
    while (static_cast<int>(packet.Size()) < length) packet.U8(static_cast<std::uint8_t>(random()));
    packets.push_back(packet.Take());
  }
  return packets;
}

}  // namespace

TEST(PacketBuilder, CutsTextsAfterAWholeLetter) {
  const Bytes packet = PacketBuilder(PACKET_CZ_GUILD_NOTICE).Text("길드", 4).Text("길드", 5).Text("abcd", 4).Finish();
  EXPECT_EQ(std::string(packet.begin() + 2, packet.end()), std::string("길\0\0길드\0abc\0", 13));
}

// A new packet needs no other numbers here.
TEST(PacketLengthTable, LosesNoId) {
  const auto& table = CPacketLengthTable::GetInstance();
  int fixed = 0, variable = 0, recorded = 0;
  for (int id = 0; id <= 0xFFFF; ++id) {
    fixed += table.GetLength(id).kind == 1;
    variable += table.GetLength(id).kind == 0;
    recorded += table.GetFlag(id);
  }
  EXPECT_GE(fixed, 924);
  EXPECT_GE(variable, 173);
  EXPECT_GE(recorded, 484);
  const int sizes[][2] = {{0x2BF, 12}, {0x2C0, 4}, {0x1, 4},    {0x69, 47},
                          {0x953, 5},  {0x7D, 2},  {0x98A, 74}, {0xFFFF, 4}};
  for (const auto& [id, size] : sizes) EXPECT_EQ(CQrvConnection::GetPacketSize(id), size) << std::hex << id;
}

TEST(PacketQueue, GrowsOnlyWhenItMustAndShrinksWithAReset) {
  const Bytes bytes(80000, 7);
  CPacketQueue queue(40960);
  queue.Append(40900, bytes.data());
  EXPECT_TRUE(queue.Skip(40000));
  queue.Append(100, bytes.data());
  EXPECT_EQ(queue.GetCapacity(), 40960);
  EXPECT_EQ(queue.GetSize(), 1000);
  Bytes out(80000);
  EXPECT_FALSE(queue.Read(1001, out.data()));
  EXPECT_EQ(queue.GetSize(), 1000);
  queue.Append(70000, bytes.data());
  EXPECT_EQ(queue.GetCapacity(), 81920);
  EXPECT_TRUE(queue.Read(71000, out.data()));
  EXPECT_EQ(std::count(out.begin(), out.end(), 7), 71000);
  queue.Reset(40960);
  EXPECT_EQ(queue.GetCapacity(), 40960);
}

// The same numbers as the well-known generator with these constants.
TEST(PacketIdScrambler, DrawsTheServersNumbers) {
  ASSERT_TRUE(CReassemblyPacketMgr::CreateInstance());
  EXPECT_FALSE(CReassemblyPacketMgr::CreateInstance());
  CPacketIdScrambler* scrambler = CPacketIdScrambler::GetInstance();
  EXPECT_EQ(scrambler->Next(), 0);
  scrambler->Seed(1, 214013, 2531011);
  for (const int expected : {41, 18467, 6334, 26500}) EXPECT_EQ(scrambler->Next(), expected);
  CReassemblyPacketMgr::DestroyInstance();
  EXPECT_EQ(CPacketIdScrambler::GetInstance(), nullptr);
}

TEST_F(Connection, HandsOutWholePacketsHoweverTheyArrive) {
  std::mt19937 random(5);
  const std::vector<Bytes> sent = MakePackets(3000, random);
  Bytes stream;
  for (const Bytes& packet : sent) stream.insert(stream.end(), packet.begin(), packet.end());
  std::vector<Bytes> received;
  ByteSpan rest = stream;
  ASSERT_TRUE(Await([&] {
    // Byte by byte, in small pieces, or as much as the line takes.
    for (int i = 0; i < 50; ++i) {
      const std::size_t piece = i % 3 == 0 ? 1 : i % 3 == 1 ? random() % 100 : rest.size();
      if (!rest.empty()) rest = rest.subspan(std::max(0, peer_->Send(rest.data(), std::min(piece, rest.size()))));
      EXPECT_TRUE(Poll());
      TakePackets(received);
    }
    return received.size() >= sent.size();
  }));
  EXPECT_EQ(received, sent);
  EXPECT_EQ(m_recvQueue.GetSize(), 0);
  EXPECT_EQ(m_recvQueue.GetCapacity(), kQueueSize);
}

TEST_F(Connection, FillsUpShortPacketsAndDropsStreamsThatCantBeCut) {
  std::uint16_t length = 0;
  std::fill(std::begin(buffer_), std::end(buffer_), 0xEE);
  PeerSends(ByteWriter().U16(0x0069).U16(10).U32(~0u).U16(0xFFFF).Take());
  ASSERT_TRUE(Await([&] { return Poll() && RecvPacket(buffer_, &length); }));
  EXPECT_EQ(length, 10);
  EXPECT_EQ(std::count(buffer_ + 10, buffer_ + 47, 0), 37) << "no bytes of an earlier packet";

  for (const int impossible : {0, 3, kMaxPacket + 1, 0xFFFF}) {
    PeerSends(ByteWriter().U16(0x008E).U16(static_cast<std::uint16_t>(impossible)).Take());
    ASSERT_TRUE(Await([&] { return Poll() && m_recvQueue.GetSize() == 4; }));
    EXPECT_FALSE(RecvPacket(buffer_, &length));
    EXPECT_EQ(m_recvQueue.GetSize(), 0);
  }
  PeerSends(ByteWriter().U16(0x0081).U8(8).Take());
  ASSERT_TRUE(Await([&] { return Poll() && RecvPacket(buffer_, nullptr); })) << "what comes later is a new stream";
  EXPECT_EQ(GetPacketId(buffer_), 0x0081);
}

// At whatever byte the server goes, politely or not: what it said before can be read, and the loss is told once.
TEST_F(Connection, KeepsTheLastPacketsOfAServerThatGoes) {
  std::mt19937 random(6);
  for (int round = 0; round < 40; ++round) {
    const std::vector<Bytes> sent = MakePackets(30, random);
    Bytes stream;
    std::size_t whole = 0;
    const std::size_t cut = random() % 3000;
    for (const Bytes& packet : sent) {
      stream.insert(stream.end(), packet.begin(), packet.end());
      whole += stream.size() <= cut;
    }
    stream.resize(std::min(cut, stream.size()));
    PeerSends(stream);
    const bool isTalking = round % 2;
    if (isTalking) {
      // The server dies with our words unread, and we go on talking.
      Send(4, "abcd");
      ASSERT_TRUE(Await([&] { return Poll() && m_sendQueue.GetSize() == 0; }));
    }
    peer_.reset();
    std::vector<Bytes> received;
    ASSERT_TRUE(Await([&] {
      if (isTalking) Send(4, "efgh");
      const bool isAlive = Poll();
      TakePackets(received);
      return !isAlive;
    }));
    EXPECT_EQ(received, std::vector<Bytes>(sent.begin(), sent.begin() + whole));
    EXPECT_FALSE(IsOpen());
    EXPECT_TRUE(Poll());
    Send(4, "lost");
    EXPECT_EQ(m_sendQueue.GetSize(), 0);
    Meet();
  }
}

TEST_F(Connection, HoldsPacketsBackInTheirOrder) {
  FreezeClock(0xFFFFFF00);  // wraps while we wait
  SetHoldUntil(NowMs() + 1000);
  Send(2, "ab");
  SetHold(true);
  Send(2, "ef");
  m_sendQueue.Append(2, "cd");
  FreezeClock(NowMs() + 1000);
  EXPECT_TRUE(Poll());
  EXPECT_EQ(m_sendQueue.GetSize(), 4) << "not before the time has passed";
  FreezeClock(NowMs() + 1);
  ASSERT_TRUE(Await([&] { return Poll() && m_sendQueue.GetSize() == 0; }));
  EXPECT_EQ(PeerReads(4), "abcd");
  EXPECT_EQ(m_pendingSendQueue.GetSize(), 2);
  SetHold(false);
  EXPECT_EQ(PeerReads(2), "ef");
}

TEST_F(Connection, TakesExactlyTheRawBytesAskedFor) {
  char raw[4];
  PeerSends(ByteWriter().Raw("abc").Take());
  ASSERT_TRUE(Await([&] { return Poll() && m_recvQueue.GetSize() == 3; }));
  EXPECT_EQ(Recv(raw, 4), 0);
  PeerSends(ByteWriter().Raw("d").Take());
  ASSERT_TRUE(Await([&] { return Poll() && Recv(raw, 4) == 4; }));
  EXPECT_EQ(std::string(raw, 4), "abcd");
}

TEST_F(Connection, DelaysBytesThatTheServerDoesNotTake) {
  const Bytes flood(10'000'000, 'x');
  Send(static_cast<int>(flood.size()), flood.data());
  EXPECT_TRUE(Poll());
  EXPECT_GT(m_sendQueue.GetSize(), 0);
  std::size_t received = 0;
  Bytes chunk(1 << 20);
  ASSERT_TRUE(Await([&] {
    EXPECT_TRUE(Poll());
    received += std::max(0, peer_->Receive(chunk.data(), static_cast<int>(chunk.size())));
    return received == flood.size();
  }));
}

TEST(ClosedConnection, SaysNothingOfAServerThatIsNotThere) {
  const std::uint16_t port = TcpListener::Open(kLoopback, 0)->GetPort();
  CQrvConnection connection;
  if (connection.Connect({kLoopback, port})) {
    for (int i = 0; i < 20; ++i) {
      connection.Send(2, "ab");
      EXPECT_TRUE(connection.Poll());
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
  }
  EXPECT_FALSE(connection.Connect({"game.example", port}));
  EXPECT_FALSE(connection.IsOpen());
}

TEST(PacketBuilder, ChecksLengthsAndMixesIds) {
  const auto listener = TcpListener::Open(kLoopback, 0);
  std::unique_ptr<TcpSocket> peer;
  CQrvConnection& connection = CQrvConnection::GetInstance();
  ASSERT_TRUE(CReassemblyPacketMgr::CreateInstance());
  ASSERT_TRUE(connection.Connect({kLoopback, listener->GetPort()}));
  ASSERT_TRUE(Await([&] { return (peer = listener->Accept()) != nullptr; }));

  EXPECT_FALSE(PacketBuilder(0x0085).U32(1).Send()) << "needs 10 bytes";
  EXPECT_FALSE(PacketBuilder(0x0096).U32(1).Send()) << "needs at least 28";
  connection.SetDropPackets(true);
  EXPECT_TRUE(PacketBuilder(0x007D).Send());
  connection.SetDropPackets(false);
  CPacketIdScrambler::GetInstance()->Seed(1, 214013, 2531011);
  EXPECT_TRUE(PacketBuilder(0x0085).U32(1).U32(2).Send());
  EXPECT_TRUE(PacketBuilder(0x00F3).Raw("hi!").Send());

  Bytes received;
  ASSERT_TRUE(Await([&] {
    std::uint8_t chunk[64];
    const int count = peer->Receive(chunk, sizeof chunk);
    received.insert(received.end(), chunk, chunk + std::max(0, count));
    return connection.Poll() && received.size() >= 17;
  }));
  EXPECT_EQ(received, ByteWriter().U16(0x0085 ^ 41).U32(1).U32(2).U16(0x00F3 ^ 18467).U16(7).Raw("hi!").Take());
}
