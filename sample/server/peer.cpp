#include "sample/server/peer.h"

#include "net/connection.h"

bool Peer::Pump() {
  constexpr std::size_t kMostUnread = 4 << 20;
  if (outgoing_.size() > kMostUnread) return false;
  std::uint8_t chunk[4096];
  const int received = socket_->Receive(chunk, sizeof chunk);
  if (received == platform::TcpSocket::kLost) return false;
  if (!isClosing_) incoming_.insert(incoming_.end(), chunk, chunk + received);
  while (!outgoing_.empty()) {
    const int sent = socket_->Send(outgoing_.data(), static_cast<int>(outgoing_.size()));
    if (sent == platform::TcpSocket::kLost) return false;
    if (sent == 0) return true;
    outgoing_.erase(outgoing_.begin(), outgoing_.begin() + sent);
  }
  return !isClosing_;
}

std::optional<Bytes> Peer::TakePacket() {
  ByteReader reader(incoming_);
  if (incoming_.size() < 2 || isClosing_) return {};
  if (!id_) id_ = reader.U16() ^ mixer.Next();
  reader.Seek(2);
  std::size_t length = CQrvConnection::GetPacketSize(*id_);
  if (!CQrvConnection::IsFixedLength(*id_)) {
    length = reader.U16();
    if (!reader.Ok()) return {};
    length = std::max<std::size_t>(length, 4);
  }
  if (incoming_.size() < length) return {};
  Bytes packet(incoming_.begin(), incoming_.begin() + length);
  packet[0] = static_cast<std::uint8_t>(*id_);
  packet[1] = static_cast<std::uint8_t>(*id_ >> 8);
  incoming_.erase(incoming_.begin(), incoming_.begin() + length);
  id_.reset();
  return packet;
}
