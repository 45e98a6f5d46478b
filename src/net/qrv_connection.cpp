#include <cstring>

#include "net/connection.h"
#include "net/packet_id_scrambler.h"
#include "net/packet_length_table.h"

namespace {

std::uint16_t ReadU16(const void* bytes) {
  std::uint16_t value;
  std::memcpy(&value, bytes, sizeof value);
  return value;
}

}  // namespace

CQrvConnection& CQrvConnection::GetInstance() {
  static CQrvConnection connection;
  return connection;
}

int CQrvConnection::GetPacketSize(int id) {
  if (id == 0x02BF) return 12;
  return CPacketLengthTable::GetInstance().GetLength(id).value;
}

bool CQrvConnection::IsFixedLength(int id) { return CPacketLengthTable::GetInstance().GetLength(id).kind == 1; }

int CQrvConnection::GetPacketId(const void* packet) { return ReadU16(packet); }

bool CQrvConnection::RecvPacket(void* destination, std::uint16_t* length) {
  const int queued = m_recvQueue.GetSize();
  const std::uint8_t* packet = m_recvQueue.Data();
  if (queued < 2) return false;
  const CPacketLengthTable::Length known = CPacketLengthTable::GetInstance().GetLength(ReadU16(packet));
  int size = known.value;
  if (known.kind != 1) {
    if (queued < 4) return false;
    size = ReadU16(packet + 2);
    if (size < 4 || size > kMaxPacket) {
      ResetQueues();  // nobody can tell where the next packet begins
      return false;
    }
  }
  if (queued < size) return false;
  std::memcpy(destination, packet, size);
  m_recvQueue.Skip(size);
  if (size < known.value) std::memset(static_cast<std::uint8_t*>(destination) + size, 0, known.value - size);
  if (length) *length = static_cast<std::uint16_t>(size);
  return true;
}

bool CQrvConnection::SendPacket(int length, void* packet) {
  if (m_isDropping) return true;
  if (CPacketIdScrambler* scrambler = CPacketIdScrambler::GetInstance()) {
    const auto id = static_cast<std::uint16_t>(ReadU16(packet) ^ scrambler->Next());
    std::memcpy(packet, &id, sizeof id);
  }
  Send(length, packet);
  return true;
}
