// Chat rooms.
#include <utility>

#include "sample/server/zone/rules.h"

namespace zone {
namespace {

ChatRoom* GetOwnedRoom(const Player& player) {
  ChatRoom* room = player.room ? &player.zone.rooms[player.room] : nullptr;
  return room && room->members.front() == player.id ? room : nullptr;
}

Player& GetOwner(Zone& zone, const ChatRoom& room) { return *zone.FindPlayer(room.members.front()); }

void SendToRoom(Zone& zone, const ChatRoom& room, const PacketBuilder& packet) {
  for (const Id member : room.members) zone.FindPlayer(member)->Send(packet);
}

PacketBuilder DescribeRoom(int packetId, const Player& owner) {
  const ChatRoom& room = owner.zone.rooms[owner.room];
  PacketBuilder packet(packetId);
  return packet.U32(owner.id)
      .U32(owner.room)
      .U16(room.limit)
      .U16(room.members.size())
      .U8(room.isPublic)
      .Raw(room.title);
}

// Only those outside see the sign; to them, the packet that takes it away closes no window.
void SendOutside(const Player& owner, const PacketBuilder& packet) {
  for (const auto& [id, viewer] : owner.zone.players) {
    if (viewer.room != owner.room && viewer.seen.contains(owner.id)) viewer.Send(packet);
  }
}

void ShowSign(const Player& owner) { SendOutside(owner, DescribeRoom(0x00D7, owner)); }

void ReadSettings(ChatRoom& room, ByteReader packet) {
  room.limit = std::clamp<int>(packet.U16(), 2, 20);
  room.isPublic = packet.U8() != 0;
  room.password = packet.Text(8);
  room.title = ReadRest(packet).substr(0, 60);
}

void OpenRoom(Player& player, ByteReader packet) {
  const bool mayOpen = !player.room && !player.IsBusy();
  player.Send(PacketBuilder(0x00D6).U8(!mayOpen));
  if (!mayOpen) return;
  Halt(player.zone, player);
  ChatRoom& room = player.zone.rooms[player.room = player.zone.NextId()];
  room.members = {player.id};
  ReadSettings(room, packet);
  ShowSign(player);
}

void ChangeRoom(Player& player, ByteReader packet) {
  ChatRoom* room = GetOwnedRoom(player);
  if (!room) return;
  ReadSettings(*room, packet);
  SendToRoom(player.zone, *room, DescribeRoom(0x00DF, player));
  ShowSign(player);
}

void JoinRoom(Player& player, ByteReader packet) {
  enum { kFull = 0, kWrongPassword = 1, kNoWord = 3 };
  Zone& zone = player.zone;
  const Id id = packet.U32();
  const auto refuse = [&](int why) { player.Send(PacketBuilder(0x00DA).U8(why)); };
  if (!zone.rooms.contains(id) || player.room || player.IsBusy()) return refuse(kNoWord);
  ChatRoom& room = zone.rooms[id];
  if (!player.seen.contains(room.members.front())) return refuse(kNoWord);
  if (std::ssize(room.members) >= room.limit) return refuse(kFull);
  if (!room.isPublic && packet.Text(8) != room.password) return refuse(kWrongPassword);
  Halt(zone, player);
  SendToRoom(zone, room, PacketBuilder(0x00DC).U16(room.members.size() + 1).Text(player.info.name, 24));
  room.members.push_back(player.id);
  player.room = id;
  PacketBuilder members(0x00DB);
  members.U32(id);
  for (const Id member : room.members)
    members.U32(member != room.members.front()).Text(zone.FindPlayer(member)->info.name, 24);
  player.Send(members);
  ShowSign(GetOwner(zone, room));
}

void PassRoom(Player& owner, const Player& heir) {
  ChatRoom& room = owner.zone.rooms[owner.room];
  SendOutside(owner, PacketBuilder(0x00D8).U32(owner.room));
  std::iter_swap(room.members.begin(), std::ranges::find(room.members, heir.id));
  SendToRoom(owner.zone, room, PacketBuilder(0x00E1).U32(1).Text(owner.info.name, 24));
  SendToRoom(owner.zone, room, PacketBuilder(0x00E1).U32(0).Text(heir.info.name, 24));
  ShowSign(heir);
}

Player* FindGuest(const Player& owner, const std::string& name) {
  Player* guest = owner.zone.FindPlayer(name);
  return GetOwnedRoom(owner) && guest && guest != &owner && guest->room == owner.room ? guest : nullptr;
}

void HandRoomOver(Player& player, ByteReader packet) {
  packet.Skip(4);
  if (const Player* heir = FindGuest(player, packet.Text(24))) PassRoom(player, *heir);
}

void ExpelFromRoom(Player& player, ByteReader packet) {
  if (Player* guest = FindGuest(player, packet.Text(24))) LeaveRoom(*guest, true);
}

constexpr Request kRoomRequests[] = {{PACKET_CZ_CHATROOM_CREATE, OpenRoom},
                                     {PACKET_CZ_CHATROOM_CHANGE, ChangeRoom},
                                     {PACKET_CZ_CHATROOM_JOIN, JoinRoom},
                                     {PACKET_CZ_CHATROOM_ROLE, HandRoomOver},
                                     {PACKET_CZ_CHATROOM_KICK, ExpelFromRoom},
                                     {PACKET_CZ_CHATROOM_LEAVE, [](Player& player, ByteReader) { LeaveRoom(player); }}};

}  // namespace

Requests GetRoomRequests() { return kRoomRequests; }

std::optional<PacketBuilder> MakeRoomTitle(const Player& owner) {
  return GetOwnedRoom(owner) ? std::optional(DescribeRoom(0x00D7, owner)) : std::nullopt;
}

void LeaveRoom(Player& player, bool isExpelled) {
  if (!player.room) return;
  Zone& zone = player.zone;
  ChatRoom& room = zone.rooms[player.room];
  if (GetOwnedRoom(player) && room.members.size() > 1) PassRoom(player, *zone.FindPlayer(room.members[1]));
  SendToRoom(zone, room, PacketBuilder(0x00DD).U16(room.members.size() - 1).Text(player.info.name, 24).U8(isExpelled));
  std::erase(room.members, player.id);
  if (room.members.empty()) {
    SendOutside(player, PacketBuilder(0x00D8).U32(player.room));
    zone.rooms.erase(std::exchange(player.room, 0));
  } else {
    player.room = 0;
    ShowSign(GetOwner(zone, room));
  }
}

}  // namespace zone
