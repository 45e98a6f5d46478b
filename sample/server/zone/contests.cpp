// Rankings, the battle queue, which leads to an empty field, and a dungeon of which there are only the notices.
#include <ctime>

#include "sample/figures/cast.h"
#include "sample/server/zone/rules.h"

namespace zone {
namespace {

// Every ranking is that of the characters' levels, filled up with villagers.
void SendRanking(const Player& player, int packetId, int job = 0) {
  constexpr std::size_t kPlaces = 10;
  std::vector<std::pair<int, std::string>> ranks = {{9, std::string(player.Read({"무쇠", "Muse"}))},
                                                    {6, std::string(player.Read({"나래", "Narae"}))},
                                                    {4, std::string(player.Read({"솔이", "Sori"}))}};
  for (const auto& [id, other] : player.zone.players) ranks.emplace_back(other.info.level, other.info.name);
  std::ranges::sort(ranks, std::greater());
  ranks.resize(kPlaces, {0, "-"});
  PacketBuilder list(packetId);
  for (const auto& [points, name] : ranks) list.Text(name, 24);
  for (const auto& [points, name] : ranks) list.U32(points);
  player.Send(job ? list.U16(job) : list);
}

template <int kPacketId>
void AnswerRanking(Player& player, ByteReader) {
  SendRanking(player, kPacketId);
}

// The hunter, who stands where they arrive, tells them, and shows them the way back.
Action ReceiveDuellist(const std::string& map, Cell cell) {
  return [=](Player& player) {
    for (const auto& [id, actor] : player.zone.actors) {
      if (actor.kind == Actor::kPerson && actor.info.job == cast::kHunter) player.speaker = id;
    }
    player.hasTalkWindow = false;
    Say(player, {"연못 결투에 왔어? 오늘은 너뿐이야. 더 올 사람도 없고.",
                 "You've come for the Pond Duel? You're the only one, and nobody else is coming."});
    Ask(player, {{{"돌아갈래요.", "Take me back."},
                  [=](Player& duellist) {
                    EndTalk(duellist, {"이쪽이야. 조심해서 가.", "This way. Mind your step."},
                            [=](Player& returning) { Warp(returning, map, cell); });
                  }},
                 {{"여기 있을래요.", "I'll stay here."}, [](Player& duellist) {
                    EndTalk(duellist, {"그럼 이끼등이라도 상대해 봐.", "Then try your hand at the mossbacks."});
                  }}});
  };
}

void EnterBattle(Player& player, ByteReader packet) {
  constexpr int kEnter = 1;
  const bool enters = packet.U8() == kEnter && !player.IsDead();
  player.Send(PacketBuilder(PACKET_ZC_ENTRY_QUEUE_ANSWER_RESULT).U8(enters).Span(packet.Rest()));
  player.Send(PacketBuilder(PACKET_ZC_ENTRY_QUEUE_RESET));
  if (!enters) return;
  const Action receive = ReceiveDuellist(player.map, player.cell);
  Warp(player, places::kMeadow, places::kSouthGate.arrival);
  player.onArrival = receive;
}

void SendQueuePlace(Player& player, ByteReader) {
  if (!player.battle.empty()) player.Send(PacketBuilder(PACKET_ZC_ENTRY_QUEUE_POSITION).Text(player.battle, 24).U32(1));
}

void Queue(Player& player, ByteReader packet) {
  packet.Skip(2);
  QueueFor(player, packet.Text(24));
}

void LeaveQueue(Player& player, ByteReader packet) {
  player.battle.clear();
  player.Send(PacketBuilder(PACKET_ZC_ENTRY_QUEUE_CANCEL_RESULT).U8(1).Span(packet.Rest()));
}

constexpr Request kContestRequests[] = {
    {PACKET_CZ_REQ_SMITH_RANKING, AnswerRanking<0x0219>},
    {PACKET_CZ_REQ_ALCHEMIST_RANKING, AnswerRanking<0x021A>},
    {PACKET_CZ_REQ_FIGHTER_RANKING, AnswerRanking<0x0226>},
    {PACKET_CZ_REQ_KILLER_RANKING, AnswerRanking<0x0238>},
    {PACKET_CZ_REQ_RANKING,
     [](Player& player, ByteReader packet) { SendRanking(player, 0x0282, std::clamp<int>(packet.U16(), 4050, 4052)); }},
    {PACKET_CZ_PVP_INFO_REQ, [](Player& player, ByteReader) { player.Send(PacketBuilder(0x0210).Text("", 20)); }},
    {PACKET_CZ_ENTRY_QUEUE_APPLY, Queue},
    {PACKET_CZ_ENTRY_QUEUE_CANCEL, LeaveQueue},
    {PACKET_CZ_ENTRY_QUEUE_STATUS, SendQueuePlace},
};

}  // namespace

Requests GetContestRequests() { return kContestRequests; }

void QueueFor(Player& player, const std::string& name) {
  constexpr int kTaken = 1, kWrongLevel = 6, kTwice = 7, kHighestLevel = 50, kWait = 8000;
  if (player.info.level > kHighestLevel)
    return player.Send(PacketBuilder(PACKET_ZC_ENTRY_QUEUE_APPLY_RESULT).U8(kWrongLevel).Text(name, 24));
  player.Send(
      PacketBuilder(PACKET_ZC_ENTRY_QUEUE_APPLY_RESULT).U8(player.battle.empty() ? kTaken : kTwice).Text(name, 24));
  if (!player.battle.empty()) return;
  player.battle = name;
  SendQueuePlace(player, {});
  player.zone.After(kWait, player, [](Player& waiting) {
    if (waiting.battle.empty()) return;
    waiting.Send(PacketBuilder(PACKET_ZC_ENTRY_QUEUE_CALL).Text(waiting.battle, 24).Text(waiting.battle, 24));
    waiting.battle.clear();
    waiting.awaited[PACKET_CZ_ENTRY_QUEUE_ANSWER] = EnterBattle;
  });
}

void SendRankings(Player& player) {
  SendRanking(player, 0x0219);
  player.Send(PacketBuilder(0x021B).U32(1).U32(player.info.level));
}

// From waiting over being open and entered to its end.
void ReserveDungeon(Player& player) {
  const std::string_view name = player.Read({"우물 밑 동굴", "Under the Well"});
  const auto in = [](int seconds) { return static_cast<std::uint32_t>(std::time(nullptr) + seconds); };
  player.Send(PacketBuilder(0x02CB).Text(name, 61).U16(2));
  Zone& zone = player.zone;
  zone.After(3000, player, [](Player& still) { still.Send(PacketBuilder(0x02CC).U16(1)); });
  zone.After(6000, player,
             [=](Player& still) { still.Send(PacketBuilder(0x02CD).Text(name, 61).U32(in(54)).U32(in(14))); });
  zone.After(20000, player, [](Player& still) { still.Send(PacketBuilder(0x02CE).U32(0).U32(0)); });
  zone.After(60000, player, [](Player& still) { still.Send(PacketBuilder(0x02CE).U32(1).U32(0)); });
}

}  // namespace zone
