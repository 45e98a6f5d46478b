#pragma once

#include <cstdint>
#include <string_view>

#include "base/byte_reader.h"
#include "net/packet_names.h"

// Builds a packet in wire order and sends it through the one connection. The length is checked against the table:
// a wrong one is reported and nothing is sent.
//   PacketBuilder(PACKET_CH_ENTER).U32(accountId).U8(sex).Send();
class PacketBuilder {
 public:
  explicit PacketBuilder(std::uint16_t id);  // leaves room for the length of ids without a fixed one
  PacketBuilder& U8(std::uint8_t value) {
    writer_.U8(value);
    return *this;
  }
  PacketBuilder& U16(std::uint16_t value) {
    writer_.U16(value);
    return *this;
  }
  PacketBuilder& U32(std::uint32_t value) {
    writer_.U32(value);
    return *this;
  }
  PacketBuilder& Text(std::string_view text, std::size_t length);      // cut after the last whole letter that fits
  PacketBuilder& FullText(std::string_view text, std::size_t length);  // may fill its field, without a zero byte
  PacketBuilder& ZeroText(std::string_view text) {
    writer_.ZeroText(text);
    return *this;
  }
  PacketBuilder& Raw(std::string_view text) {
    writer_.Raw(text);
    return *this;
  }
  PacketBuilder& Span(ByteSpan bytes) {
    writer_.Span(bytes);
    return *this;
  }
  const Bytes& Finish();  // with its length filled in
  bool Send();

 private:
  ByteWriter writer_;
  int id_;
};
