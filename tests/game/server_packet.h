#pragma once

#include <algorithm>
#include <cstdint>
#include <string_view>

#include "base/byte_reader.h"
#include "net/connection.h"

// A packet of the zone server: zeros of its table's length, filled by the offsets of its fields. One without a fixed
// length grows as far as is written, and tells its length.
//   ServerPacket(0x00B0).U16(2, 5).U32(4, 100)
class ServerPacket {
 public:
  explicit ServerPacket(int id) : isFixed_(CQrvConnection::IsFixedLength(id)) {
    Grow(CQrvConnection::GetPacketSize(id));
    U16(0, id);
  }
  ServerPacket& U8(std::size_t offset, std::int64_t value) { return Put(offset, value, 1); }
  ServerPacket& U16(std::size_t offset, std::int64_t value) { return Put(offset, value, 2); }
  ServerPacket& U32(std::size_t offset, std::int64_t value) { return Put(offset, value, 4); }
  // At the end of a packet without a fixed length a text gets its zero byte too.
  ServerPacket& Text(std::size_t offset, std::string_view text) {
    Grow(offset + text.size() + !isFixed_);
    std::ranges::copy(text, bytes_.begin() + offset);
    return *this;
  }
  ServerPacket& Span(std::size_t offset, ByteSpan bytes) {
    Grow(offset + bytes.size());
    std::ranges::copy(bytes, bytes_.begin() + offset);
    return *this;
  }
  ServerPacket& Grow(std::size_t length) {
    if (length <= bytes_.size()) return *this;
    bytes_.resize(length);
    return isFixed_ ? *this : U16(2, static_cast<std::int64_t>(length));
  }
  std::size_t Size() const { return bytes_.size(); }
  operator const Bytes&() const { return bytes_; }

 private:
  ServerPacket& Put(std::size_t offset, std::int64_t value, std::size_t width) {
    Grow(offset + width);
    for (std::size_t i = 0; i < width; ++i) bytes_[offset + i] = static_cast<std::uint8_t>(value >> 8 * i);
    return *this;
  }

  bool isFixed_;
  Bytes bytes_;
};
