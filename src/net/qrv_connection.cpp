#include <cstring>

#include "net/connection.h"
#include "net/packet_id_scrambler.h"
#include "net/packet_length_table.h"

CQrvConnection& CQrvConnection::GetInstance() {
  static CQrvConnection connection;
  return connection;
}

int CQrvConnection::GetPacketSize(int id) {
  if (id == 0x02BF) return 12;
  return CPacketLengthTable::GetInstance().GetLength(id).value;
}

bool CQrvConnection::IsFixedLength(int id) { return CPacketLengthTable::GetInstance().GetLength(id).kind == 1; }

int CQrvConnection::GetPacketId(const void* packet) {
  std::uint16_t id;
  std::memcpy(&id, packet, sizeof id);
  return id;
}

bool CQrvConnection::RecvPacket(void* destination, std::uint16_t* length) {
  std::uint16_t head[2];  // the id, and of packets that tell it their length
  if (!m_recvQueue.Peek(2, head)) return false;
  const CPacketLengthTable::Length known = CPacketLengthTable::GetInstance().GetLength(head[0]);
  int size = known.value;
  if (known.kind != 1) {
    if (!m_recvQueue.Peek(4, head)) return false;
    size = head[1];
    if (size < 4 || size > kMaxPacket) {
      ResetQueues();  // nobody can tell where the next packet begins
      return false;
    }
  }
  if (!m_recvQueue.Read(size, destination)) return false;
  if (size < known.value) std::memset(static_cast<std::uint8_t*>(destination) + size, 0, known.value - size);
  if (length) *length = static_cast<std::uint16_t>(size);
  return true;
}

bool CQrvConnection::SendPacket(int length, void* packet) {
  if (m_isDropping) return true;
  if (CPacketIdScrambler* scrambler = CPacketIdScrambler::GetInstance()) {
    const auto id = static_cast<std::uint16_t>(GetPacketId(packet) ^ scrambler->Next());
    std::memcpy(packet, &id, sizeof id);
  }
  Send(length, packet);
  return true;
}
