// Buying from villagers and selling to them.
#include "sample/server/zone/rules.h"
#include "sample/texts/skill_catalog.h"

namespace zone {
namespace {

int GetHaggledPrice(const Player& player, int itemId) {
  const int price = Describe({itemId}).price;
  return price - price * 6 * GetSkillLevel(player, skills::kHaggle) / 100;
}

PacketBuilder& PutWares(PacketBuilder& packet, const Player& player, std::span<const int> wares) {
  for (const int id : wares)
    packet.U32(Describe({id}).price).U32(GetHaggledPrice(player, id)).U8(Describe({id}).kind).U16(id);
  return packet;
}

struct Order {
  std::vector<Item> items;  // gear piece by piece; empty when something is wrong with the order
  std::int64_t price = 0;
};

Order ReadOrder(const Player& player, ByteReader packet, std::span<const int> wares) {
  Order order;
  while (packet.Left() >= 4) {
    const int count = packet.U16(), id = packet.U16();
    if (count == 0 || std::ranges::find(wares, id) == wares.end() || order.items.size() > kBagSize) return {};
    const bool isPile = IsPile({id});
    order.items.insert(order.items.end(), isPile ? 1 : count, {id, isPile ? count : 1});
    order.price += std::int64_t{count} * GetHaggledPrice(player, id);
  }
  return order;
}

void Buy(Player& player, const Order& order) {
  enum { kBought, kTooDear, kTooHeavy, kWrongOrder };
  const int result = order.items.empty() || player.IsBusy() ? kWrongOrder
                     : !CanCarry(player, order.items)       ? kTooHeavy
                     : !Pay(player, order.price)            ? kTooDear
                                                            : kBought;
  if (result == kBought) {
    for (const Item& item : order.items) HandOver(player, item);
  }
  player.Send(PacketBuilder(0x00CA).U8(result));
}

int GetSellingPrice(const Item& item) { return Describe(item).price / 2; }

void Sell(Player& player, ByteReader packet) {
  bool hasFailed = false;
  while (packet.Left() >= 4) {
    const int index = packet.U16(), count = packet.U16();
    const Item* item = FindLoose(player, index, count);
    if (item && Pay(player, -count * GetSellingPrice(*item))) {
      Lose(player, index, count);
    } else {
      hasFailed = true;
    }
  }
  player.Send(PacketBuilder(0x00CB).U8(hasFailed));
}

void OfferToBuy(Player& player) {
  PacketBuilder prices(0x00C7);
  for (const auto& [index, item] : player.own.items) {
    if (FindLoose(player, index)) prices.U16(index).U32(GetSellingPrice(item)).U32(GetSellingPrice(item));
  }
  player.Send(prices);
  player.awaited[PACKET_CZ_SELL_ITEMS] = Sell;
}

}  // namespace

void OpenShop(Player& player, std::span<const int> wares) {
  player.Send(PacketBuilder(0x00C4).U32(player.speaker));
  player.awaited[PACKET_CZ_NPC_BUYSELL_CHOICE] = [wares](Player& customer, ByteReader choice) {
    choice.Skip(4);
    if (choice.U8() != 0) return OfferToBuy(customer);
    PacketBuilder list(0x00C6);
    customer.Send(PutWares(list, customer, wares));
    customer.awaited[PACKET_CZ_BUY_ITEMS] = [wares](Player& buyer, ByteReader packet) {
      Buy(buyer, ReadOrder(buyer, packet, wares));
    };
  };
}

// Every visit brings new points.
void OpenPointShop(Player& player) {
  static constexpr int kWares[] = {goods::kHoneyWater, goods::kFeather, goods::kWreath, goods::kOldCoin};
  static constexpr int kPoints = 1000;
  player.Send(PutWares(PacketBuilder(0x0287).U32(kPoints).U32(0), player, kWares));
  player.awaited[PACKET_CZ_BUY_WITH_POINTS] = [](Player& buyer, ByteReader packet) {
    enum { kBought = 0, kTooHeavy = 3, kWrongOrder = 5, kTooDear = 6 };
    packet.Skip(6);
    const Order order = ReadOrder(buyer, packet, kWares);
    const int result = order.items.empty()             ? kWrongOrder
                       : order.price > kPoints         ? kTooDear
                       : !CanCarry(buyer, order.items) ? kTooHeavy
                                                       : kBought;
    if (result == kBought) {
      for (const Item& item : order.items) HandOver(buyer, item);
    }
    buyer.Send(PacketBuilder(0x0289).U32(kPoints - (result == kBought ? order.price : 0)).U32(0).U16(result));
  };
}

// River stones for iron, one for one.
void OpenBarter(Player& player) {
  constexpr int kForStones = 1;
  player.Send(PacketBuilder(0x07E3).U32(kForStones));
  player.awaited[PACKET_CZ_MIX_REQUEST] = [](Player& giver, ByteReader packet) {
    for (packet.Skip(8); packet.Left() >= 4;) {
      const int index = packet.U16(), count = packet.U16();
      const Item* item = FindLoose(giver, index, count);
      if (item && item->id == goods::kRiverStone && Give(giver, {goods::kIron, count})) Lose(giver, index, count);
    }
  };
}

}  // namespace zone
