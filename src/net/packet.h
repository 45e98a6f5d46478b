#pragma once

#include <algorithm>
#include <cstdint>
#include <string>
#include <vector>

#include "base/byte_reader.h"
#include "base/text.h"

// Bytes that packets have for a name: a character's, a party's, a guild's, a chat room's.
inline constexpr std::size_t kNameField = 24;

// A received packet, or one record of it, read by the offsets of its fields. What lies past its end reads as 0.
class Packet {
 public:
  Packet() = default;
  explicit Packet(ByteSpan bytes) : bytes_(bytes) {}

  int Id() const { return U16(0); }
  std::size_t Size() const { return bytes_.size(); }
  ByteSpan Data() const { return bytes_; }

  std::uint8_t U8(std::size_t offset) const { return ReadAt(offset).U8(); }
  std::int8_t I8(std::size_t offset) const { return ReadAt(offset).Get<std::int8_t>(); }
  std::uint16_t U16(std::size_t offset) const { return ReadAt(offset).U16(); }
  std::int16_t I16(std::size_t offset) const { return ReadAt(offset).I16(); }
  std::uint32_t U32(std::size_t offset) const { return ReadAt(offset).U32(); }
  std::int32_t I32(std::size_t offset) const { return ReadAt(offset).I32(); }

  // Up to the first zero byte, the field's end or the packet's. A line end in what a player says or is called would
  // begin a line in somebody else's name.
  std::string Text(std::size_t offset, std::size_t length = std::dynamic_extent) const {
    return BlankControlBytes(Lines(offset, length));
  }
  // The same for what may have several lines.
  std::string Lines(std::size_t offset, std::size_t length = std::dynamic_extent) const {
    const Packet field = Slice(offset, length);
    return field.ReadAt(0).Text(field.Size());
  }

  Packet Slice(std::size_t offset, std::size_t length = std::dynamic_extent) const {
    const ByteSpan rest = bytes_.subspan(std::min(offset, Size()));
    return Packet(rest.first(std::min(length, rest.size())));
  }

  // The whole records of one size from there to the end.
  std::vector<Packet> Records(std::size_t offset, std::size_t size) const {
    std::vector<Packet> records;
    for (; offset + size <= Size(); offset += size) records.push_back(Slice(offset, size));
    return records;
  }

  ByteReader ReadAt(std::size_t offset) const { return ByteReader(Slice(offset).bytes_); }

 private:
  ByteSpan bytes_;
};
