#pragma once

#include <cstdint>
#include <memory>
#include <optional>

#include "base/byte_reader.h"
#include "net/packet_id_scrambler.h"
#include "platform/socket.h"

// A client at the server's end of its connection: whole packets in, whole packets out.
class Peer {
 public:
  explicit Peer(std::unique_ptr<platform::TcpSocket> socket) : socket_(std::move(socket)) {}
  bool Pump();  // moves what has come and what is to go; false when the client has left
  std::optional<Bytes> TakePacket();
  void Send(const Bytes& packet) { outgoing_.insert(outgoing_.end(), packet.begin(), packet.end()); }
  void Close() { isClosing_ = true; }  // once everything has been sent

  CPacketIdScrambler mixer;     // zone servers take mixed ids
  std::uint32_t accountId = 0;  // who it is, once it has said so
  bool isLocked = false;        // until it has given the second password

 private:
  std::unique_ptr<platform::TcpSocket> socket_;
  Bytes incoming_, outgoing_;
  std::optional<int> id_;  // of the packet that is arriving
  bool isClosing_ = false;
};
