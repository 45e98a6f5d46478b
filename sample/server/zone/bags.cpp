// What inventory, cart and storage have in common.
#include "sample/server/zone/rules.h"

namespace zone {
namespace {

Bag::const_iterator FindPile(const Bag& bag, const Item& item) {
  if (!IsPile(item)) return bag.end();
  return std::ranges::find_if(bag, [&](const auto& entry) { return entry.second.id == item.id; });
}

}  // namespace

// A file of an earlier run may hold what the catalog has lost since.
const goods::Item& Describe(const Item& item) {
  const goods::Item* kind = goods::Find(item.id);
  return kind ? *kind : *goods::Find(goods::kPineCone);
}

bool IsPile(const Item& item) {
  const goods::Kind kind = Describe(item).kind;
  return kind != goods::kWeapon && kind != goods::kArmour && kind != goods::kEgg && kind != goods::kPetGear;
}

int GetWeight(const Bag& bag) {
  int weight = 0;
  for (const auto& [index, item] : bag) weight += Describe(item).weight * item.count;
  return weight;
}

bool HasRoom(const Bag& bag, const Item& item) {
  const auto pile = FindPile(bag, item);
  if (pile != bag.end()) return pile->second.count + item.count <= kMostInPile;
  return bag.size() < kBagSize && item.count <= kMostInPile;
}

int Put(Bag& bag, const Item& item) {
  if (const auto pile = FindPile(bag, item); pile != bag.end()) {
    bag[pile->first].count += item.count;
    return pile->first;
  }
  int index = 2;  // 0 stands for money
  while (bag.contains(index)) ++index;
  bag[index] = item;
  return index;
}

Item Take(Bag& bag, int index, int count) {
  Item taken = bag.at(index);
  taken.count = count;
  taken.wornAt = 0;
  if ((bag[index].count -= count) <= 0) bag.erase(index);
  return taken;
}

Item* FindIn(Bag& bag, int index, int count) {
  const auto found = bag.find(index);
  return found != bag.end() && count > 0 && count <= found->second.count ? &found->second : nullptr;
}

int FindIndex(const Bag& bag, int itemId) {
  const auto found =
      std::ranges::find_if(bag, [=](const auto& entry) { return entry.second.id == itemId && !entry.second.wornAt; });
  return found == bag.end() ? 0 : found->first;
}

PacketBuilder& PutMarks(PacketBuilder& packet, const Item& item) {
  packet.U8(item.isIdentified).U8(item.isDamaged).U8(item.refinement);
  for (const int card : item.cards) packet.U16(card);
  return packet;
}

PacketBuilder& PutGear(PacketBuilder& packet, int index, const Item& item) {
  const goods::Item& kind = Describe(item);
  packet.U16(index).U16(item.id).U8(kind.kind).U16(kind.location).U16(item.wornAt).U8(item.refinement);
  for (const int card : item.cards) packet.U16(card);
  return packet.U32(0).U16(0).U16(kind.view).U8(item.isIdentified | item.isDamaged << 1);
}

void SendBag(const Player& player, const Bag& bag, int pilesPacket, int gearPacket) {
  PacketBuilder piles(pilesPacket), gear(gearPacket);
  for (const auto& [index, item] : bag) {
    const goods::Kind kind = Describe(item).kind;
    if (IsPile(item)) {
      piles.U16(index).U16(item.id).U8(kind).U16(item.count).U16(kind == goods::kAmmo ? goods::kQuiver : 0);
      piles.Text("", 12).U8(item.isIdentified);
    } else {
      PutGear(gear, index, item);
    }
  }
  player.Send(piles);
  player.Send(gear);
}

}  // namespace zone
