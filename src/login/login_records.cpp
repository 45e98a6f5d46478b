#include "login/login_records.h"

#include "base/byte_reader.h"
#include "base/text.h"
#include "data/client_context.h"

namespace {

struct FieldReader {
  ByteReader& packet;
  template <class... Values>
  void Numbers(Values&... values) {
    ((values = packet.Get<Values>()), ...);
  }
  void Text(std::string& text, std::size_t length) { text = packet.Text(length); }
};

struct FieldWriter {
  ByteWriter& packet;
  template <class... Values>
  void Numbers(const Values&... values) {
    (packet.Put(values), ...);
  }
  void Text(const std::string& text, std::size_t length) { packet.Text(text, length); }
};

// All fields in wire order.
template <class Info, class Fields>
void VisitFields(Info& info, Fields fields) {
  fields.Numbers(info.charId, info.baseExp, info.money, info.jobExp, info.jobLevel);
  fields.Numbers(info.bodyState, info.healthState, info.option, info.karma, info.manner);
  fields.Numbers(info.statusPoint, info.hp, info.maxHp, info.sp, info.maxSp, info.speed);
  fields.Numbers(info.job, info.head, info.weapon, info.level, info.skillPoint);
  fields.Numbers(info.accessory3, info.shield, info.accessory2, info.accessory1);
  fields.Numbers(info.headPalette, info.bodyPalette);
  fields.Text(info.name, 24);
  for (auto& value : info.attr) fields.Numbers(value);
  fields.Numbers(info.slot, info.hairColor, info.unused);
  fields.Text(info.mapName, 16);
  fields.Numbers(info.deletionTime, info.robe, info.moveCount, info.renameCount);
}

}  // namespace

void CHARACTER_INFO::Read(ByteReader& packet) {
  VisitFields(*this, FieldReader{packet});
  mapName = CClientContext::GetRswName(mapName);
}

void CHARACTER_INFO::Write(ByteWriter& packet) const { VisitFields(*this, FieldWriter{packet}); }

std::string ReadIp(ByteReader& packet) {
  const std::uint32_t ip = packet.U32();
  return FormatToString("%d.%d.%d.%d", ip & 0xFF, ip >> 8 & 0xFF, ip >> 16 & 0xFF, ip >> 24);
}

void ServerEntry::Read(ByteReader& packet) {
  ip = ReadIp(packet);
  FieldReader fields{packet};
  fields.Numbers(port);
  fields.Text(name, 20);
  fields.Numbers(userCount, state, isNew);
}
