#include "net/packet_builder.h"

#include "base/code_page.h"
#include "base/log.h"
#include "base/text.h"
#include "net/connection.h"

PacketBuilder::PacketBuilder(std::uint16_t id) : id_(id) {
  writer_.U16(id);
  if (!CQrvConnection::IsFixedLength(id)) writer_.U16(0);
}

PacketBuilder& PacketBuilder::Text(std::string_view text, std::size_t length) {
  writer_.Text(CutText(text, length - 1), length);
  return *this;
}

PacketBuilder& PacketBuilder::FullText(std::string_view text, std::size_t length) {
  std::string field(text.substr(0, length));
  field.resize(length);
  return Raw(field);
}

const Bytes& PacketBuilder::Finish() {
  if (!CQrvConnection::IsFixedLength(id_)) writer_.PutAt(2, static_cast<std::uint16_t>(writer_.Size()));
  return writer_.Data();
}

bool PacketBuilder::Send() {
  Bytes packet = Finish();
  const int length = static_cast<int>(packet.size()), expected = CQrvConnection::GetPacketSize(id_);
  if (CQrvConnection::IsFixedLength(id_) ? length != expected
                                         : length < expected || length > CQrvConnection::kMaxPacket) {
    LogLine(FormatToString("Packet %04X not sent: %d bytes instead of %d", id_, length, expected));
    return false;
  }
  return CQrvConnection::GetInstance().SendPacket(length, packet.data());
}
