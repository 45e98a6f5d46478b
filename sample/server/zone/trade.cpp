// Trade between two. Nothing changes hands here before both agree; the clients set their offers aside themselves.
#include <utility>

#include "sample/server/zone/rules.h"

namespace zone {
namespace {

enum TradeAnswer { kTooFar = 0, kNobody = 1, kOccupied = 2, kAccepted = 3, kDeclined = 4 };
constexpr Item kVillagersOffer{goods::kApple};

// Null when the other side is a villager's.
Player* GetPartner(const Player& player) { return player.zone.FindPlayer(player.trade->partner); }

void SendTradeAnswer(const Player& player, TradeAnswer answer, const Actor* other = nullptr) {
  player.Send(PacketBuilder(0x01F5).U8(answer).U32(other ? other->info.charId : 0).U16(other ? other->info.level : 0));
}

void ShowOffer(const Player& viewer, const Item& item) {
  viewer.Send(PutMarks(PacketBuilder(0x080F).U16(item.id).U8(item.id ? Describe(item).kind : 0).U32(item.count), item));
}

void AskForTrade(Player& player, ByteReader packet) {
  constexpr int kReach = 8;
  Player* other = player.zone.FindPlayer(packet.U32());
  if (!other || !player.seen.contains(other->id)) return SendTradeAnswer(player, kNobody);
  if (Distance(player.cell, other->cell) > kReach) return SendTradeAnswer(player, kTooFar);
  if (player.trade && player.trade->state == Trade::kAsking) CancelTrade(player);  // tired of waiting
  if (player.trade || other->trade || player.IsBusy() || other->IsBusy()) return SendTradeAnswer(player, kOccupied);
  player.trade = Trade{other->id};
  ProposeTrade(player, *other);
}

void AnswerTrade(Player& player, ByteReader packet) {
  if (!player.trade || player.trade->state != Trade::kAsked) return;
  Player* partner = GetPartner(player);
  const bool isAccepted = packet.U8() == kAccepted && !player.IsBusy() && !(partner && partner->IsBusy());
  if (partner) SendTradeAnswer(*partner, isAccepted ? kAccepted : kDeclined, &player);
  if (isAccepted) SendTradeAnswer(player, kAccepted, player.zone.Find(player.trade->partner));
  for (Player* side : {&player, partner}) {
    if (side && isAccepted) side->trade->state = Trade::kOpen;
    if (side && !isAccepted) side->trade.reset();
  }
  if (partner || !isAccepted) return;
  ShowOffer(player, kVillagersOffer);
  player.Send(PacketBuilder(0x00EC).U8(1));
}

// What is on the table, without the money; nothing when some of it is gone.
std::optional<std::vector<Item>> GetOffered(Player* side) {
  if (!side) return std::vector{kVillagersOffer};
  std::vector<Item> items;
  for (const auto& [index, count] : side->trade->counts) {
    if (index == 0) continue;
    const Item* item = FindIn(side->own.items, index, count);
    if (!item || item->wornAt || (item->isDamaged && Describe(*item).kind == goods::kEgg)) return {};
    items.emplace_back(*item).count = count;
  }
  return items;
}

void AddOffer(Player& player, ByteReader packet) {
  constexpr std::size_t kMostItems = 10;
  const int index = packet.U16(), count = packet.I32();
  if (!player.trade || player.trade->state != Trade::kOpen) return player.Send(PacketBuilder(0x00EA).U16(index).U8(2));
  const Trade before = *player.trade;
  std::map<int, int>& counts = player.trade->counts;
  const bool isSound = count > 0 && count <= (index == 0 ? player.info.money - counts[0] : kMostInPile);
  if (isSound) counts[index] += count;
  const auto offered = GetOffered(&player);
  Player* partner = GetPartner(player);
  const int result =
      !isSound || !offered || offered->size() > kMostItems ? 2 : partner && !CanCarry(*partner, *offered);
  player.Send(PacketBuilder(0x00EA).U16(index).U8(result));
  if (result != 0) {
    player.trade = before;
  } else if (partner) {
    Item shown = index == 0 ? Item{} : player.own.items[index];
    shown.count = index == 0 ? counts[0] : count;
    ShowOffer(*partner, shown);
  }
}

void Lock(Player& player, ByteReader) {
  if (!player.trade || player.trade->state != Trade::kOpen) return;
  player.trade->state = Trade::kLocked;
  player.Send(PacketBuilder(0x00EC).U8(0));
  if (const Player* partner = GetPartner(player)) partner->Send(PacketBuilder(0x00EC).U8(1));
}

void Agree(Player& player, ByteReader) {
  if (!player.trade || player.trade->state != Trade::kLocked) return;
  Player* const sides[] = {&player, GetPartner(player)};
  if (sides[1] && sides[1]->trade->state < Trade::kLocked) return;
  player.trade->state = Trade::kAgreed;
  if (sides[1] && sides[1]->trade->state != Trade::kAgreed) return;

  const std::optional<std::vector<Item>> items[] = {GetOffered(sides[0]), GetOffered(sides[1])};
  const int money[] = {player.trade->counts[0], sides[1] ? sides[1]->trade->counts[0] : 0};
  bool isPossible = items[0] && items[1];
  for (const int i : {0, 1}) {
    if (!sides[i] || !isPossible) continue;
    const int left = sides[i]->info.money - money[i];
    isPossible = left >= 0 && left <= kMostMoney - money[1 - i] && CanCarry(*sides[i], *items[1 - i]);
  }
  for (const int i : {0, 1}) {
    if (!sides[i]) continue;
    const Trade trade = *sides[i]->trade;
    sides[i]->trade.reset();
    sides[i]->Send(PacketBuilder(0x00F0).U8(!isPossible));
    Pay(*sides[i], isPossible ? money[i] - money[1 - i] : 0);
    if (!isPossible) {
      SendInventory(*sides[i]);
      continue;
    }
    for (const auto& [index, count] : trade.counts) {
      if (index != 0) Take(sides[i]->own.items, index, count);
    }
    for (const Item& item : *items[1 - i]) HandOver(*sides[i], item);
    SendWeight(*sides[i]);
  }
}

constexpr Request kTradeRequests[] = {
    {PACKET_CZ_EXCHANGE_REQUEST, AskForTrade},
    {PACKET_CZ_TRADE_ANSWER, AnswerTrade},
    {PACKET_CZ_EXCHANGE_OFFER, AddOffer},
    {PACKET_CZ_EXCHANGE_LOCK, Lock},
    {PACKET_CZ_EXCHANGE_COMMIT, Agree},
    {PACKET_CZ_EXCHANGE_CANCEL, [](Player& player, ByteReader) { CancelTrade(player); }}};

}  // namespace

Requests GetTradeRequests() { return kTradeRequests; }

void ProposeTrade(const Actor& asker, Player& asked) {
  if (asked.trade) return;
  asked.trade = Trade{asker.id, Trade::kAsked};
  asked.Send(PacketBuilder(0x01F4).Text(asked.ReadName(asker), 24).U32(asker.info.charId).U16(asker.info.level));
}

void CancelTrade(Player& player) {
  if (!player.trade) return;
  for (Player* side : {&player, GetPartner(player)}) {
    if (!side) continue;
    side->trade.reset();
    side->Send(PacketBuilder(0x00EE));
    Pay(*side, 0);
    SendInventory(*side);  // with what the client has set aside
  }
}

}  // namespace zone
