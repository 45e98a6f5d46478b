// Names, talk, whispers, emotions and broadcasts.
#include "app/site_config.h"
#include "sample/server/zone/rules.h"

namespace zone {
namespace {

constexpr std::size_t kLongestLine = 255;

void TellName(Player& player, ByteReader packet) {
  if (const Actor* actor = player.zone.Find(packet.U32())) SendName(player, *actor);
}

void TellCharName(Player& player, ByteReader packet) {
  if (const CHARACTER_INFO* info = player.zone.accounts.FindChar(packet.U32())) {
    player.Send(PacketBuilder(0x0194).U32(info->charId).Text(info->name, 24));
  }
}

// What is said in a chat room stays there.
void Speak(Player& player, ByteReader packet) {
  const std::string line = ReadLine(player, packet);
  if (line.empty()) return;
  player.Send(PacketBuilder(0x008E).Raw(line).U8(0));
  for (const auto& [id, other] : player.zone.players) {
    if (id != player.id && other.room == player.room && other.seen.contains(player.id)) {
      other.Send(PacketBuilder(0x008D).U32(player.id).Raw(line).U8(0));
    }
  }
}

void Whisper(Player& player, ByteReader packet) {
  const Player* other = player.zone.FindPlayer(packet.Text(24));
  const int result = !other ? 1 : other->refusedNames.contains(player.info.name) ? 2 : other->refusesWhispers ? 3 : 0;
  player.Send(PacketBuilder(0x0098).U8(result));
  if (result != 0) return;
  other->Send(
      PacketBuilder(0x0097).Text(player.info.name, 24).U32(0).Raw(ReadRest(packet).substr(0, kLongestLine)).U8(0));
}

void RefuseName(Player& player, ByteReader packet) {
  constexpr std::size_t kMostNames = 50;
  const std::string name = packet.Text(24);
  const bool allows = packet.U8() != 0, isKnown = player.refusedNames.contains(name);
  const bool isFull = !allows && !isKnown && player.refusedNames.size() >= kMostNames;
  if (allows) player.refusedNames.erase(name);
  if (!allows && !isFull) player.refusedNames.insert(name);
  player.Send(PacketBuilder(0x00D1).U8(allows).U8(isFull ? 2 : 0));
}

void RefuseAll(Player& player, ByteReader packet) {
  player.refusesWhispers = packet.U8() == 0;
  if (!player.refusesWhispers) player.refusedNames.clear();
  player.Send(PacketBuilder(0x00D2).U8(!player.refusesWhispers).U8(0));
}

void ListRefused(Player& player, ByteReader) {
  PacketBuilder list(0x00D4);
  for (const std::string& name : player.refusedNames) list.Text(name, 24);
  player.Send(list);
}

void Emote(Player& player, ByteReader packet) {
  player.zone.SendAround(player, PacketBuilder(0x00C0).U32(player.id).U8(packet.U8()));
}

template <bool kIsForAllMaps>
void Broadcast(Player& player, ByteReader packet) {
  const std::vector<std::uint32_t> admins = SiteConfig::GetInstance().GetNumbers("admin_accounts");
  if (std::ranges::find(admins, player.id) == admins.end()) return;
  const std::string line = ReadRest(packet).substr(0, kLongestLine);
  for (const auto& [id, other] : player.zone.players) {
    if (kIsForAllMaps || other.map == player.map) other.Send(PacketBuilder(0x009A).Raw(line).U8(0));
  }
}

void CountPlayers(Player& player, ByteReader) { player.Send(PacketBuilder(0x00C2).U32(player.zone.players.size())); }

constexpr Request kChatRequests[] = {{PACKET_CZ_ACTOR_NAME_REQ, TellName},
                                     {PACKET_CZ_CHAR_NAME_REQ, TellCharName},
                                     {PACKET_CZ_CHAT, Speak},
                                     {PACKET_CZ_WHISPER_SEND, Whisper},
                                     {PACKET_CZ_REFUSE_WHISPERS_OF, RefuseName},
                                     {PACKET_CZ_REFUSE_ALL_WHISPERS, RefuseAll},
                                     {PACKET_CZ_REFUSED_WHISPERS_REQ, ListRefused},
                                     {PACKET_CZ_EMOTION, Emote},
                                     {PACKET_CZ_REQ_USER_COUNT, CountPlayers},
                                     {PACKET_CZ_BROADCAST, Broadcast<true>},
                                     {PACKET_CZ_MAP_BROADCAST, Broadcast<false>}};

}  // namespace

Requests GetChatRequests() { return kChatRequests; }

void Tell(const Player& player, Words words) {
  constexpr std::uint32_t kPaleYellow = 0x96F0FF;
  player.Send(PacketBuilder(0x081F).U8(0).U32(kPaleYellow).Raw(player.Read(words)).U8(0));
}

bool IsAskedAlready(const Player& other, int answerId, const Player& asker) {
  if (!other.awaited.contains(answerId)) return false;
  Tell(asker,
       {"그 사람은 앞서 받은 신청에 아직 답하지 않았습니다.", "An earlier request of that kind still waits there."});
  return true;
}

std::string ReadLine(const Player& player, ByteReader packet) {
  const std::string line = ReadRest(packet).substr(0, kLongestLine);
  return line.starts_with(player.info.name + " : ") ? line : "";
}

}  // namespace zone
