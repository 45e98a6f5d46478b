// Stalls that sell from a cart, and stalls that buy.
#include "sample/server/zone/rules.h"

namespace zone {
namespace {

constexpr int kHighestPrice = 99'999'999, kBuyingSlots = 5;

// A stall with whoever stands behind it: a player, or a villager whose goods and money never end.
struct Counter {
  Id ownerId;
  Player* owner;
  Stall& stall;
  Bag& cart;
};

PacketBuilder& PutOffers(PacketBuilder& packet, const Stall& stall, Bag& cart) {
  for (const Offer& offer : stall.offers) {
    packet.U32(offer.price).U16(offer.count);
    if (stall.isBuying) {
      packet.U8(Describe({offer.index}).kind).U16(offer.index);
    } else {
      const Item& item = cart[offer.index];
      PutMarks(packet.U16(offer.index).U8(Describe(item).kind).U16(item.id), item);
    }
  }
  return packet;
}

void ShowOffers(const Player& visitor, const Counter& counter) {
  PacketBuilder list(counter.stall.isBuying ? 0x0818 : 0x0800);
  list.U32(counter.ownerId).U32(counter.stall.number);
  if (counter.stall.isBuying) list.U32(counter.stall.moneyLimit);
  visitor.Send(PutOffers(list, counter.stall, counter.cart));
}

Offer* FindOffer(Stall& stall, int index, int count) {
  const auto offer = std::ranges::find(stall.offers, index, &Offer::index);
  return offer != stall.offers.end() && count > 0 && count <= offer->count ? &*offer : nullptr;
}

void Reduce(Stall& stall, Offer& offer, int count) {
  offer.count -= count;
  std::erase_if(stall.offers, [](const Offer& left) { return left.count == 0; });
}

void BuyAt(Player& buyer, const Counter& counter, ByteReader order) {
  enum { kTooDear = 1, kTooHeavy = 2, kSoldOut = 4 };
  while (order.Left() >= 4) {
    const int count = order.U16(), index = order.U16();
    const auto refuse = [&](int why) { buyer.Send(PacketBuilder(0x0135).U16(index).U16(count).U8(why)); };
    Offer* offer = FindOffer(counter.stall, index, count);
    if (!offer) return refuse(kSoldOut);
    Item item = counter.cart[index];
    item.count = count;
    const std::int64_t price = std::int64_t{count} * offer->price;
    if (!CanCarry(buyer, {&item, 1})) return refuse(kTooHeavy);
    if ((counter.owner && counter.owner->info.money + price > kMostMoney) || !Pay(buyer, price))
      return refuse(kTooDear);
    HandOver(buyer, item);
    Reduce(counter.stall, *offer, count);
    if (!counter.owner) continue;
    Pay(*counter.owner, -price);
    TakeFromCart(*counter.owner, index, count);
    counter.owner->Send(PacketBuilder(0x0137).U16(index).U16(count));
  }
}

void SellAt(Player& seller, const Counter& counter, ByteReader order) {
  enum { kFailed = 5, kTooMany = 6, kOutOfMoney = 7 };
  while (order.Left() >= 6) {
    const int index = order.U16(), id = order.U16(), count = order.U16();
    const auto refuse = [&](int why) { seller.Send(PacketBuilder(0x0824).U16(why).U16(id)); };
    const Item* item = FindLoose(seller, index, count);
    Offer* offer = FindOffer(counter.stall, id, count);
    if (!offer) return refuse(kTooMany);
    const std::int64_t price = std::int64_t{count} * offer->price;
    Player* owner = counter.owner;
    const Item sold{id, count};
    if (price > counter.stall.moneyLimit || (owner && price > owner->info.money)) return refuse(kOutOfMoney);
    if (!item || item->id != id || (owner && !CanCarry(*owner, {&sold, 1})) || !Pay(seller, -price))
      return refuse(kFailed);
    seller.Send(PacketBuilder(0x081C).U16(index).U16(count).U32(offer->price));
    Take(seller.own.items, index, count);
    SendWeight(seller);
    counter.stall.moneyLimit -= static_cast<int>(price);
    Reduce(counter.stall, *offer, count);
    if (!owner) continue;
    Pay(*owner, price);
    HandOver(*owner, sold);
    owner->Send(PacketBuilder(0x081B).U16(id).U16(count).U32(counter.stall.moneyLimit));
  }
}

std::optional<Counter> FindCounter(Player& visitor, Id ownerId, bool isBuying) {
  Player* owner = visitor.zone.FindPlayer(ownerId);
  if (!owner || !owner->stall || owner->stall->isBuying != isBuying || visitor.IsBusy()) return {};
  return Counter{ownerId, owner, *owner->stall, owner->own.cart};
}

template <bool kIsBuying>
void Visit(Player& player, ByteReader packet) {
  if (const auto counter = FindCounter(player, packet.U32(), kIsBuying)) ShowOffers(player, *counter);
}

template <bool kIsBuying>
void Deal(Player& player, ByteReader packet) {
  const auto counter = FindCounter(player, packet.U32(), kIsBuying);
  if (!counter || packet.U32() != counter->stall.number)
    return player.Send(kIsBuying ? PacketBuilder(0x0824).U16(5).U16(0) : PacketBuilder(0x0135).U32(0).U8(6));
  (kIsBuying ? SellAt : BuyAt)(player, *counter, packet);
  const bool isDone = counter->stall.offers.empty();
  if (!isDone && !(kIsBuying && counter->stall.moneyLimit == 0)) return;
  if (kIsBuying) counter->owner->Send(PacketBuilder(0x081A).U16(isDone ? 4 : 3));
  CloseStall(*counter->owner);
}

void Open(Player& player, Stall stall, ByteReader entries, std::size_t slots) {
  while (entries.Left() >= 8 && stall.offers.size() < slots) {
    const Offer offer{entries.U16(), entries.U16(), entries.I32()};
    const bool isThere = stall.isBuying ? goods::Find(offer.index) && IsPile({offer.index}) && offer.count > 0
                                        : FindIn(player.own.cart, offer.index, offer.count) != nullptr;
    const bool isFair = offer.price > 0 && offer.price <= kHighestPrice && offer.count <= kMostInPile;
    if (isThere && isFair && !FindOffer(stall, offer.index, 1)) stall.offers.push_back(offer);
  }
  if (player.IsBusy() || player.room) stall.offers.clear();
  if (stall.isBuying && (stall.offers.empty() || stall.moneyLimit <= 0))
    return player.Send(PacketBuilder(0x0812).U16(1).U32(0));
  PacketBuilder opened(stall.isBuying ? 0x0813 : 0x0136);
  opened.U32(player.id);
  if (stall.isBuying) opened.U32(stall.moneyLimit);
  player.Send(PutOffers(opened, stall, player.own.cart));
  if (stall.offers.empty()) return;
  Halt(player.zone, player);
  stall.number = player.zone.NextId();
  player.stall = std::move(stall);
  player.zone.SendAround(player, MakeStallTitle(player), &player);
}

void Close(Player& player, ByteReader) { CloseStall(player); }

constexpr Request kStallRequests[] = {
    {PACKET_CZ_VENDING_STALL_REQ, Visit<false>}, {PACKET_CZ_BUYING_STALL_REQ, Visit<true>},
    {PACKET_CZ_BUY_FROM_STALL, Deal<false>},     {PACKET_CZ_SELL_TO_STALL, Deal<true>},
    {PACKET_CZ_CLOSE_VENDING_STALL, Close},      {PACKET_CZ_CLOSE_BUYING_STALL, Close}};

}  // namespace

Requests GetStallRequests() { return kStallRequests; }

void OfferVending(Player& player, int slots) {
  if (!player.own.cartLook)
    return Tell(player, {"손수레가 필요합니다. 창고지기가 빌려줍니다.", "You need a cart. The storekeeper lends one."});
  player.Send(PacketBuilder(0x012D).U16(slots));
  player.awaited[PACKET_CZ_OPEN_VENDING_STALL] = [slots](Player& owner, ByteReader packet) {
    const std::string title = packet.Text(80);
    if (packet.U8() != 0) Open(owner, {.title = title}, packet, slots);
  };
}

void OfferBuyingStore(Player& player) {
  player.Send(PacketBuilder(0x0810).U8(kBuyingSlots));
  player.awaited[PACKET_CZ_OPEN_BUYING_STALL] = [](Player& owner, ByteReader packet) {
    const int limit = packet.I32();
    const bool opens = packet.U8() != 0;
    const std::string title = packet.Text(80);
    if (opens) Open(owner, {.isBuying = true, .title = title, .moneyLimit = limit}, packet, kBuyingSlots);
  };
}

void CloseStall(Player& player) {
  if (!player.stall) return;
  player.zone.SendAround(player, PacketBuilder(player.stall->isBuying ? 0x0816 : 0x0132).U32(player.id), &player);
  player.stall.reset();
}

PacketBuilder MakeStallTitle(const Player& owner) {
  return PacketBuilder(owner.stall->isBuying ? 0x0814 : 0x0131).U32(owner.id).Text(owner.stall->title, 80);
}

void ShowVillagersStall(Player& player, bool isBuying) {
  Bag cart{{2, {goods::kApple, 20}}, {3, {.id = goods::kPracticeSword, .refinement = 4, .cards = {goods::kOwletCard}}}};
  Stall stall{.offers = {{2, 20, 5}, {3, 1, 700}}};
  if (isBuying)
    stall = {.isBuying = true, .offers = {{goods::kApple, 5, 4}, {goods::kMoss, 10, 20}}, .moneyLimit = 200};
  ShowOffers(player, {player.speaker, nullptr, stall, cart});
  player.awaited[isBuying ? PACKET_CZ_SELL_TO_STALL : PACKET_CZ_BUY_FROM_STALL] =
      [=, id = player.speaker](Player& visitor, ByteReader packet) mutable {
        if (ByteReader(packet).U32() != id) return (isBuying ? Deal<true> : Deal<false>)(visitor, packet);
        packet.Skip(8);
        if (!visitor.IsBusy()) (isBuying ? SellAt : BuyAt)(visitor, {id, nullptr, stall, cart}, packet);
      };
}

void ListStalls(Player& player) {
  constexpr int kMostRows = 100;
  player.Send(PacketBuilder(0x083A).U16(0).U8(1));
  PacketBuilder list(0x0836);
  list.U8(1).U8(0).U8(0);
  int rows = 0;
  const auto addRow = [&](Id owner, const Stall& stall, const Item& item, const Offer& offer) {
    if (++rows > kMostRows) return;
    list.U32(owner)
        .U32(stall.number)
        .Text(stall.title, 80)
        .U16(item.id)
        .U8(Describe(item).kind)
        .U32(offer.price)
        .U16(offer.count);
    list.U8(item.refinement);
    for (const int card : item.cards) list.U16(card);
  };
  addRow(player.speaker, {.title = std::string(player.Read({"재주꾼의 좌판", "The showman's stall"}))}, {goods::kApple},
         {2, 20, 5});
  for (const auto& [id, owner] : player.zone.players) {
    if (!owner.stall || owner.stall->isBuying) continue;
    for (const Offer& offer : owner.stall->offers) addRow(id, *owner.stall, owner.own.cart[offer.index], offer);
  }
  player.Send(list);
}

}  // namespace zone
