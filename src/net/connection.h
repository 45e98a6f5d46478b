#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>

#include "base/byte_reader.h"

namespace platform {
class TcpSocket;
}

struct SERVER_ADDR {
  std::string ip;  // dotted decimal
  std::uint16_t port = 0;
};

bool StartupNetwork();
void CleanupNetwork();

// Bytes, first in, first out.
class CPacketQueue {
 public:
  CPacketQueue() = default;
  explicit CPacketQueue(int capacity) { Reset(capacity); }
  int GetSize() const { return m_write - m_read; }
  void Append(int count, const void* bytes);
  bool Read(int count, void* destination);
  bool Peek(int count, void* destination) const;
  bool Skip(int count) {
    if (count < 0 || GetSize() < count) return false;
    m_read += count;
    return true;
  }
  void Reset(int capacity);
  int GetCapacity() const { return static_cast<int>(m_bytes.size()); }
  const std::uint8_t* Data() const { return m_bytes.data() + m_read; }

 private:
  Bytes m_bytes;
  int m_read = 0, m_write = 0;
};

// The bytes that go to and come from a server. Nothing here waits: Poll is called every frame.
class CConnection {
 public:
  static constexpr int kQueueSize = 40960, kReceiveChunk = 2048;

  CConnection();
  virtual ~CConnection();

  bool Connect(const SERVER_ADDR& address);  // true when it is under way
  bool Poll();                               // false when this poll found the connection lost; true when it is closed
  void Disconnect();
  void ResetQueues();
  void SetHold(bool isHeld);              // what is sent meanwhile waits for the end of the hold
  void SetHoldUntil(std::uint32_t time);  // nothing leaves before
  bool IsOpen() const;
  int Recv(void* destination, int count);  // all of it or nothing
  void Send(int length, const void* bytes);
  bool OnRecv();  // false: the server has gone, and the connection is closed
  bool OnSend();  // false: nobody takes the bytes any more; the next polls read the server's last words and close

  std::uint64_t m_sentBytes = 0, m_receivedBytes = 0;  // through the socket, since Connect

 protected:
  std::unique_ptr<platform::TcpSocket> m_socket;
  bool m_isHeld = false;
  std::optional<std::uint32_t> m_holdUntil;  // forgotten once it has passed: the clock wraps
  CPacketQueue m_sendQueue, m_recvQueue, m_pendingSendQueue;
};

// The same as whole packets.
class CQrvConnection : public CConnection {
 public:
  static constexpr int kMaxPacket = 20480;

  static CQrvConnection& GetInstance();

  static int GetPacketSize(int id);  // the shortest length of ids without a fixed one
  static bool IsFixedLength(int id);
  static int GetPacketId(const void* packet);

  // The next complete packet. `destination` holds kMaxPacket bytes; what a short packet lacks is filled with zeros.
  bool RecvPacket(void* destination, std::uint16_t* length);
  bool SendPacket(int length, void* packet);  // mixes the id in the caller's buffer
  void SetDropPackets(bool isDropping) { m_isDropping = isDropping; }

 private:
  bool m_isDropping = false;
};
