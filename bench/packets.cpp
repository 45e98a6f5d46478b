#include <cstring>
#include <vector>

#include "bench/compare.h"
#include "bench/rows.h"
#include "net/connection.h"

namespace {

struct Connection : CQrvConnection {
  void Receive(ByteSpan bytes) { m_recvQueue.Append(static_cast<int>(bytes.size()), bytes.data()); }
};

// What a busy town sends: who walks, who stops, who speaks.
Bytes MakeStream(std::vector<std::size_t>& lengths) {
  ByteWriter stream;
  for (int i = 0; i < 2000; ++i) {
    const std::uint16_t ids[] = {0x0086, 0x0087, 0x0080, 0x009C, 0x0088, 0x008D};
    const std::uint16_t id = ids[i % 6];
    const std::size_t start = stream.Size(), length = id == 0x008D ? 8 + i % 30 : CQrvConnection::GetPacketSize(id);
    stream.U16(id).U16(static_cast<std::uint16_t>(length));
    while (stream.Size() < start + length) stream.U8(static_cast<std::uint8_t>(i));
    lengths.push_back(length);
  }
  return stream.Take();
}

}  // namespace

double MeasurePackets() {
  constexpr int kRepeats = 200;
  std::vector<std::size_t> lengths;
  const Bytes stream = MakeStream(lengths);
  static std::uint8_t packet[CQrvConnection::kMaxPacket];
  volatile std::uint8_t seen = 0;

  Connection connection;
  bool isAnyLost = false;
  const auto cut = [&] {
    for (int i = 0; i < kRepeats; ++i) {
      std::size_t count = 0;
      for (ByteSpan rest = stream; !rest.empty();) {
        const ByteSpan chunk = rest.first(std::min<std::size_t>(rest.size(), CConnection::kReceiveChunk));
        connection.Receive(chunk);
        rest = rest.subspan(chunk.size());
        std::uint16_t length = 0;
        while (connection.RecvPacket(packet, &length)) {
          seen = packet[length - 1];
          ++count;
        }
      }
      isAnyLost |= count != lengths.size();
    }
  };
  const auto copy = [&] {
    for (int i = 0; i < kRepeats; ++i) {
      const std::uint8_t* next = stream.data();
      for (const std::size_t length : lengths) {
        std::memcpy(packet, next, length);
        seen = packet[length - 1];
        next += length;
      }
    }
  };
  const double ratio = CompareTimes(cut, copy);
  return isAnyLost ? kFailed : ratio;
}
