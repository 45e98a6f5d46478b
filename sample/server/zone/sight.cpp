// Who sees whom, and how they are introduced.
#include "sample/server/zone/rules.h"

namespace zone {
namespace {

constexpr int kSightRange = 26;

// The three forms differ in a few fields only.
void ShowFigure(const Player& viewer, const Actor& actor) {
  const CHARACTER_INFO& info = actor.info;
  const bool isWalking = actor.IsWalking(), isBorn = !isWalking && actor.isNew && !viewer.isNew;
  PacketBuilder packet(isWalking ? 0x0856 : isBorn ? 0x0858 : 0x0857);
  packet.U8(actor.kind).U32(actor.id).U16(info.speed).U16(info.bodyState).U16(info.healthState).U32(info.option);
  packet.U16(info.job).U16(info.head).U16(info.weapon).U16(info.shield).U16(info.accessory1);
  if (isWalking) packet.U32(actor.path.m_cells.front().time);
  packet.U16(info.accessory2).U16(info.accessory3).U16(info.headPalette).U16(info.bodyPalette).U16(0).U16(info.robe);
  const Id guild = FindGuildOf(viewer.zone, info.charId);
  packet.U32(guild).U16(guild ? viewer.zone.records.guilds[guild].emblemVersion : 0).U16(0).U32(0).U8(0).U8(actor.sex);
  (isWalking ? PutWay(packet, actor) : PutPlace(packet, actor)).U8(5).U8(5);
  if (!isWalking && !isBorn) packet.U8(actor.stance);
  viewer.Send(packet.U16(info.level).U16(0).Raw(viewer.ReadName(actor)));
}

void ShowLoot(const Player& viewer, const Actor& actor) {
  const Item& item = actor.loot;
  const int subX = 3 + actor.id % 4 * 3, subY = 3 + actor.id / 4 % 4 * 3;
  PacketBuilder packet(actor.isNew ? 0x009E : 0x009D);
  packet.U32(actor.id).U16(item.id).U8(item.isIdentified).U16(actor.cell.x).U16(actor.cell.y);
  viewer.Send(actor.isNew ? packet.U8(subX).U8(subY).U16(item.count) : packet.U16(item.count).U8(subX).U8(subY));
}

void ShowSkillUnit(const Player& viewer, const Actor& unit) {
  const std::string& writing = unit.info.name;
  PacketBuilder packet(writing.empty() ? 0x011F : 0x01C9);
  packet.U32(unit.id).U32(unit.owner).U16(unit.cell.x).U16(unit.cell.y).U8(unit.info.job).U8(1);
  viewer.Send(writing.empty() ? packet : packet.U8(1).Text(writing, 80));
}

void Watch(Player& viewer, const Actor& actor) {
  if (actor.isGone || &actor == &viewer) return;
  if (actor.map != viewer.map || Distance(actor.cell, viewer.cell) > kSightRange) {
    if (viewer.seen.contains(actor.id)) Hide(viewer, actor, Zone::kOutOfSight);
    return;
  }
  if (!viewer.seen.insert(actor.id).second) return;
  if (actor.kind == Actor::kLoot) return ShowLoot(viewer, actor);
  if (actor.kind == Actor::kSkillUnit) return ShowSkillUnit(viewer, actor);
  ShowFigure(viewer, actor);
  if (actor.kind == Actor::kMonster && actor.info.hp < actor.info.maxHp) viewer.Send(MakeGauge(actor));
  const Player* other = viewer.zone.FindPlayer(actor.id);
  if (!other) return;
  if (other->own.cartLook) ShowStatus(viewer, actor.id, kHasCart, true, kEndless, other->own.cartLook);
  if (other->stall) viewer.Send(MakeStallTitle(*other));
  if (const auto title = MakeRoomTitle(*other)) viewer.Send(*title);
}

}  // namespace

PacketBuilder& PutPlace(PacketBuilder& packet, const Actor& actor) {
  const auto [x, y] = actor.cell;
  return packet.U8(x >> 2).U8(x << 6 | y >> 4).U8(y << 4 | actor.direction);
}

PacketBuilder& PutWay(PacketBuilder& packet, const Actor& actor, Cell sixteenths) {
  const PathCell &from = actor.path.m_cells.front(), &to = actor.path.m_cells.back();
  packet.U8(from.x >> 2).U8(from.x << 6 | from.y >> 4).U8(from.y << 4 | to.x >> 6).U8(to.x << 2 | to.y >> 8).U8(to.y);
  return packet.U8(sixteenths.x << 4 | sixteenths.y);
}

void LookAround(Player& player) {
  if (!player.hasMap) return;
  for (const auto& [id, actor] : player.zone.actors) Watch(player, actor);
  for (const auto& [id, other] : player.zone.players) {
    if (other.hasMap) Watch(player, other);
  }
}

void Hide(Player& viewer, const Actor& actor, Zone::Exit exit) {
  viewer.seen.erase(actor.id);
  if (actor.kind == Actor::kLoot) return viewer.Send(PacketBuilder(0x00A1).U32(actor.id));
  if (actor.kind == Actor::kSkillUnit) return viewer.Send(PacketBuilder(0x0120).U32(actor.id));
  viewer.Send(PacketBuilder(0x0080).U32(actor.id).U8(exit));
}

void SendName(Player& viewer, const Actor& actor) {
  Records& records = viewer.zone.records;
  const Id charId = actor.info.charId, party = FindPartyOf(viewer.zone, charId),
           guildId = FindGuildOf(viewer.zone, charId);
  PacketBuilder packet(party || guildId ? 0x0195 : 0x0095);
  packet.U32(actor.id).Text(viewer.ReadName(actor), 24);
  if (party || guildId) {
    Guild* guild = guildId ? &records.guilds[guildId] : nullptr;
    packet.Text(party ? records.parties[party].name : "", 24).Text(guild ? guild->name : "", 24);
    packet.Text(guild ? guild->positions[guild->members[charId]].name : "", 24);
  }
  viewer.Send(packet);
}

void SendNameAround(Zone& zone, const Actor& actor) {
  for (auto& [id, viewer] : zone.players) {
    if (id == actor.id || viewer.seen.contains(actor.id)) SendName(viewer, actor);
  }
}

void ShowEffect(Zone& zone, const Actor& actor, int effect) {
  zone.SendAround(actor, PacketBuilder(0x01F3).U32(actor.id).U32(effect));
}

}  // namespace zone
