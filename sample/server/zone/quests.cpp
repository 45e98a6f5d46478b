// Errands: something to bring, something to hunt.
#include "sample/figures/cast.h"
#include "sample/server/zone/rules.h"

namespace zone {
namespace {

struct Errand {
  QuestId id;
  int giver;
  int wantedItem, hunted, count;
  Item reward;
  int exp;
  Words request, advice, thanks;
};

constexpr Errand kErrands[] = {
    {kPineCones,
     cast::kGardener,
     goods::kPineCone,
     0,
     5,
     {goods::kBerryJuice, 3},
     40,
     {"겨울 장작에 넣을 ^B5651D솔방울 5개^000000가 필요해요. 들판의 도토링이 잘 떨어뜨려요.",
      "I need ^B5651D5 pine cones^000000 for my winter fires. The acornlings in the meadow drop them."},
     {"남쪽 문 바로 밖에서 뛰어다녀요. 더 멀리 가면 엉겅퀴벌과 덥석풀이 먼저 덤벼요.",
      "They hop about right behind the south gate. Further on, thistlebees and snapweeds strike first."},
     {"고마워요! 직접 담근 주스예요.", "Thank you! I pressed this juice myself."}},
    {kMossbackHunt,
     cast::kInnkeeper,
     0,
     cast::kMossback,
     3,
     {goods::kStrawHat},
     60,
     {"이끼등들이 마당에 자꾸 이끼를 두고 가요. ^B5651D세 마리^000000만 쫓아 주세요.",
      "Mossbacks keep leaving moss in my yard. Please drive off ^B5651Dthree^000000 of them."},
     {"우물 남쪽과 남쪽 문 밖 들판에 모여요.", "They graze south of the well, and in the meadow beyond the gate."},
     {"마당이 깨끗해졌어요. 이 모자를 받으세요.", "The yard is clean again. Have this hat."}},
};

// The client reads three entries, however many are hunted.
PacketBuilder& PutHunts(PacketBuilder& packet, const Player& player, const Errand& errand, int kills) {
  packet.U32(0).U32(0).U16(errand.hunted != 0).U32(errand.hunted).U16(kills);
  return packet.Text(errand.hunted ? player.Read(GetMonsterName(errand.hunted)) : "", 24).Text("", 60);
}

void SendKills(const Player& player, const Errand& errand, int packetId) {
  PacketBuilder packet(packetId);
  if (packetId == 0x02B5) packet.U16(1);
  player.Send(packet.U32(errand.id).U32(errand.hunted).U16(errand.count).U16(player.own.quests[errand.id].kills));
}

// Who has an errand to give is marked on the small map.
void MarkGivers(const Player& player) {
  constexpr int kNoMark = 9999, kErrandMark = 2;
  for (const auto& [id, actor] : player.zone.actors) {
    const Errand* errand = std::ranges::find(kErrands, actor.info.job, &Errand::giver);
    if (errand == std::end(kErrands) || actor.kind != Actor::kPerson || actor.map != player.map) continue;
    const int mark = player.own.quests.contains(errand->id) ? kNoMark : kErrandMark;
    player.Send(PacketBuilder(0x0446).U32(id).U16(actor.cell.x).U16(actor.cell.y).U16(mark).U16(0));
  }
}

void Accept(Player& player, const Errand& errand) {
  player.own.quests[errand.id] = {};
  player.Send(PutHunts(PacketBuilder(0x02B3).U32(errand.id).U8(1), player, errand, 0));
  if (errand.hunted) SendKills(player, errand, 0x08FE);
  MarkGivers(player);
  Say(player, errand.advice);
  Next(player, [](Player& helper) {
    EndTalk(helper,
            {"Ctrl을 누른 채 몬스터를 누르면 쓰러질 때까지 공격해요. F1을 누르면 사과를 먹어요. 힘들면 멀리 땅을 눌러 "
             "달아나세요. 오래 쫓아오지는 않아요.",
             "Hold Ctrl and click a monster, and you strike until it falls. F1 eats an apple. If it gets too "
             "much, click the ground far away and run: it won't follow you for long."});
  });
}

void SetActive(Player& player, ByteReader packet) {
  const auto quest = player.own.quests.find(packet.I32());
  if (quest == player.own.quests.end()) return;
  quest->second.isActive = packet.U8() != 0;
  player.Send(PacketBuilder(0x02B7).U32(quest->first).U8(quest->second.isActive));
}

constexpr Request kQuestRequests[] = {{PACKET_CZ_SET_QUEST_ACTIVE, SetActive}};

}  // namespace

Requests GetQuestRequests() { return kQuestRequests; }

void SendQuests(const Player& player) {
  PacketBuilder list(0x02B1), details(0x02B2);
  list.U32(player.own.quests.size());
  details.U32(player.own.quests.size());
  for (const Errand& errand : kErrands) {
    if (!player.own.quests.contains(errand.id)) continue;
    const Quest& quest = player.own.quests[errand.id];
    list.U32(errand.id).U8(quest.isActive);
    PutHunts(details.U32(errand.id), player, errand, quest.kills);
  }
  player.Send(list);
  player.Send(details);
  for (const Errand& errand : kErrands) {
    if (errand.hunted && player.own.quests.contains(errand.id)) SendKills(player, errand, 0x08FE);
  }
  MarkGivers(player);
}

void TalkOfQuest(Player& player, QuestId id) {
  const Errand& errand = *std::ranges::find(kErrands, id, &Errand::id);
  if (!player.own.quests.contains(id)) {
    Say(player, errand.request);
    return Ask(player, {{{"할게요.", "I'll do it."}, [&errand](Player& helper) { Accept(helper, errand); }},
                        {{"다음에요.", "Another time."}, [](Player& helper) { EndTalk(helper); }}});
  }
  const int wanted = FindIndex(player.own.items, errand.wantedItem);
  const bool isDone =
      errand.hunted ? player.own.quests[id].kills >= errand.count : FindLoose(player, wanted, errand.count) != nullptr;
  if (!isDone) return EndTalk(player, errand.request);
  if (!CanCarry(player, {&errand.reward, 1})) {
    return EndTalk(player, {"드릴 것이 있는데 가방에 자리가 없네요. 비우고 다시 오세요.",
                            "I have something for you, but you can't carry it. Make room and come back."});
  }
  if (!errand.hunted) Lose(player, wanted, errand.count);
  player.own.quests.erase(id);
  player.Send(PacketBuilder(0x02B4).U32(id));
  HandOver(player, errand.reward);
  GainExp(player, errand.exp, errand.exp);
  MarkGivers(player);
  EndTalk(player, errand.thanks);
}

void CountKill(Player& player, int job) {
  for (const Errand& errand : kErrands) {
    const auto quest = player.own.quests.find(errand.id);
    if (errand.hunted != job || quest == player.own.quests.end() || quest->second.kills >= errand.count) continue;
    ++quest->second.kills;
    SendKills(player, errand, 0x02B5);
  }
}

}  // namespace zone
