// Friends. It takes two to be one.
#include "sample/server/zone/rules.h"

namespace zone {
namespace {

constexpr std::size_t kMostFriends = 40;  // as the client's list says
enum FriendAnswer { kAreFriends, kWouldRatherNot, kOwnListFull, kTheirListFull };

void SendFriendAnswer(const Player& player, FriendAnswer answer, const Player& other) {
  player.Send(PacketBuilder(0x0209).U16(answer).U32(other.id).U32(other.info.charId).Text(other.info.name, 24));
}

void AskFriend(Player& player, ByteReader packet) {
  Player* other = player.zone.FindPlayer(packet.Text(24));
  if (!other || other == &player)
    return Tell(player, {"그런 사람은 여기 없습니다.", "Nobody else of that name is here."});
  if (IsAskedAlready(*other, PACKET_CZ_FRIEND_ANSWER, player)) return;
  other->Send(PacketBuilder(0x0207).U32(player.id).U32(player.info.charId).Text(player.info.name, 24));
  other->awaited[PACKET_CZ_FRIEND_ANSWER] = [askerId = player.info.charId](Player& asked, ByteReader reply) {
    Player* asker = asked.zone.FindCharacter(askerId);
    if (!asker || std::ranges::count(asked.own.friends, askerId)) return;
    reply.Skip(8);
    const FriendAnswer answer = !reply.U32()                                ? kWouldRatherNot
                                : asker->own.friends.size() >= kMostFriends ? kOwnListFull
                                : asked.own.friends.size() >= kMostFriends  ? kTheirListFull
                                                                            : kAreFriends;
    SendFriendAnswer(*asker, answer, asked);
    if (answer != kAreFriends) return;
    SendFriendAnswer(asked, answer, *asker);
    asker->own.friends.push_back(asked.info.charId);
    asked.own.friends.push_back(askerId);
  };
}

void RemoveFriend(Player& player, ByteReader packet) {
  const Id accountId = packet.U32(), charId = packet.U32();
  if (!std::erase(player.own.friends, charId)) return;
  std::erase(player.zone.records.belongings[charId].friends, player.info.charId);
  player.Send(PacketBuilder(0x020A).U32(accountId).U32(charId));
  if (const Player* other = player.zone.FindCharacter(charId)) {
    other->Send(PacketBuilder(0x020A).U32(player.id).U32(player.info.charId));
  }
}

constexpr Request kFriendRequests[] = {{PACKET_CZ_REQ_FRIEND, AskFriend}, {PACKET_CZ_FRIEND_REMOVE, RemoveFriend}};

PacketBuilder MakePresence(Zone& zone, Id charId) {
  return PacketBuilder(0x0206).U32(GetAccountOf(zone, charId)).U32(charId).U8(!zone.FindCharacter(charId));
}

}  // namespace

Requests GetFriendRequests() { return kFriendRequests; }

void SendFriends(const Player& player) {
  Zone& zone = player.zone;
  std::erase_if(player.own.friends, [&](Id charId) { return !zone.accounts.FindChar(charId); });
  PacketBuilder list(0x0201);
  for (const Id id : player.own.friends)
    list.U32(GetAccountOf(zone, id)).U32(id).Text(zone.accounts.FindChar(id)->name, 24);
  player.Send(list);
  for (const Id id : player.own.friends) {
    if (zone.FindCharacter(id)) player.Send(MakePresence(zone, id));
  }
}

void TellFriends(Zone& zone, Id charId) {
  for (const Id id : zone.records.belongings[charId].friends) {
    if (const Player* other = zone.FindCharacter(id)) other->Send(MakePresence(zone, charId));
  }
}

Id GetAccountOf(Zone& zone, Id charId) {
  Account* account = nullptr;
  return zone.accounts.FindChar(charId, &account) ? account->id : 0;
}

}  // namespace zone
