// The inventory: getting, wearing, dropping and picking up.
#include "sample/server/zone/rules.h"

namespace zone {
namespace {

// Hands are told by their items, head and back by their pictures.
void ShowOutfit(Player& player) {
  enum Part { kHands = 2, kHat = 4, kRobe = 12 };
  const auto wornId = [&](int location) { return FindWorn(player, location) ? FindWorn(player, location)->id : 0; };
  const auto view = [&](int location) { return wornId(location) ? Describe({wornId(location)}).view : 0; };
  CHARACTER_INFO& info = player.info;
  info.weapon = wornId(goods::kRightHand);
  info.shield = wornId(goods::kLeftHand) == info.weapon ? 0 : wornId(goods::kLeftHand);
  info.accessory2 = view(goods::kHead);
  info.robe = view(goods::kBack);
  for (const auto& [part, value] :
       {std::pair<Part, int>{kHands, info.weapon | info.shield << 16}, {kHat, info.accessory2}, {kRobe, info.robe}}) {
    player.zone.SendAround(player, PacketBuilder(0x01D7).U32(player.id).U8(part).U32(value));
  }
}

void TakeOff(Player& player, int index, Item& item) {
  player.Send(PacketBuilder(0x00AC).U16(index).U16(item.wornAt).U8(1));
  item.wornAt = 0;
}

void Wear(Player& player, ByteReader packet) {
  constexpr int kLeftFinger = 0x08, kRightFinger = 0x80;
  const int index = packet.U16();
  Item* item = FindLoose(player, index);
  const goods::Item* kind = item ? &Describe(*item) : nullptr;
  if (item && kind->kind == goods::kPetGear && DressPet(player, index)) {
    return player.Send(PacketBuilder(0x00AA).U16(index).U16(0).U16(0).U8(3));  // no word, but the next may follow
  }
  if (!item || !item->isIdentified || item->isDamaged || !kind->location || kind->kind == goods::kCard) {
    return player.Send(PacketBuilder(0x00AA).U16(index).U16(0).U16(0).U8(0));
  }
  int location = kind->location;
  if (location == goods::kFingers) location = FindWorn(player, kLeftFinger) ? kRightFinger : kLeftFinger;
  for (auto& [otherIndex, other] : player.own.items) {
    if (other.wornAt & location) TakeOff(player, otherIndex, other);
  }
  item->wornAt = location;
  if (location == goods::kQuiver) {
    player.Send(PacketBuilder(0x013C).U16(index));
    player.Send(PacketBuilder(0x013B).U16(3));
  } else {
    player.Send(PacketBuilder(0x00AA).U16(index).U16(location).U16(kind->view).U8(1));
  }
  ShowOutfit(player);
  SendStatus(player);
}

void Unwear(Player& player, ByteReader packet) {
  const int index = packet.U16();
  Item* item = FindIn(player.own.items, index);
  if (!item || !item->wornAt || player.IsBusy()) return player.Send(PacketBuilder(0x00AC).U16(index).U16(0).U8(0));
  TakeOff(player, index, *item);
  ShowOutfit(player);
  SendStatus(player);
}

void Drop(Player& player, ByteReader packet) {
  const int index = packet.U16(), count = packet.U16();
  const bool mayDrop = FindLoose(player, index, count);
  player.Send(PacketBuilder(0x00AF).U16(index).U16(mayDrop ? count : 0));
  if (!mayDrop) return;
  DropLoot(player.zone, player, Take(player.own.items, index, count));
  SendWeight(player);
}

void SendGain(const Player& player, int index, const Item& item, int result) {
  const goods::Item& kind = Describe(item);
  PacketBuilder packet(0x00A0);
  PutMarks(packet.U16(index).U16(item.count).U16(item.id), item);
  player.Send(packet.U16(kind.kind == goods::kCard ? goods::kNowhere : kind.location).U8(kind.kind).U8(result));
}

void PickUp(Player& player, ByteReader packet) {
  constexpr int kReach = 3, kOutOfReach = 1;
  Actor* thing = player.zone.FindSeen(player, packet.U32());
  if (!thing || thing->kind != Actor::kLoot || player.IsBusy() || Distance(player.cell, thing->cell) > kReach) {
    return SendGain(player, 0, {}, kOutOfReach);
  }
  if (!Give(player, thing->loot)) return;
  Halt(player.zone, player);
  ShowDeed(player.zone, player, kActPickUp, thing->id);
  player.zone.Remove(*thing);
}

void ShowEquipmentOf(Player& player, ByteReader packet) {
  const Player* other = player.zone.FindPlayer(packet.U32());
  if (!other) return;
  if (!other->own.showsEquipment)
    return Tell(player, {"장비를 보여 주지 않는 사람입니다.", "They keep that to themselves."});
  const CHARACTER_INFO& info = other->info;
  PacketBuilder view(0x0906);
  view.Text(info.name, 24).U16(info.job).U16(info.head).U16(info.accessory1).U16(info.accessory3).U16(info.accessory2);
  view.U16(info.robe).U16(info.headPalette).U16(info.bodyPalette).U8(other->sex);
  for (const auto& [index, item] : other->own.items) {
    if (item.wornAt && !IsPile(item)) PutGear(view, index, item);
  }
  player.Send(view);
}

void SetEquipmentShown(Player& player, ByteReader packet) {
  packet.Skip(4);
  player.own.showsEquipment = packet.U32() != 0;
  player.Send(PacketBuilder(0x02D9).U32(0).U32(player.own.showsEquipment));
}

constexpr Request kItemRequests[] = {
    {PACKET_CZ_EQUIP_ITEM, Wear}, {PACKET_CZ_TAKEOFF_EQUIP, Unwear},           {PACKET_CZ_DROP_ITEM, Drop},
    {PACKET_CZ_PICK_UP, PickUp},  {PACKET_CZ_VIEW_EQUIPMENT, ShowEquipmentOf}, {PACKET_CZ_CONFIG, SetEquipmentShown}};

}  // namespace

Requests GetItemRequests() { return kItemRequests; }

// Without what lies on the table of a trade or on the auction's form: the client has set that aside.
void SendInventory(Player& player) {
  Bag bag = player.own.items;
  std::map<int, int> aside{{player.auctionedIndex, 1}};
  if (player.trade) {
    for (const auto& [index, count] : player.trade->counts) aside[index] += count;
  }
  for (const auto& [index, count] : aside) {
    if (FindIn(bag, index, count)) Take(bag, index, count);
  }
  SendBag(player, bag, 0x0900, 0x0901);
  for (const auto& [index, item] : player.own.items) {
    if (item.wornAt == goods::kQuiver) player.Send(PacketBuilder(0x013C).U16(index));
  }
  ShowOutfit(player);
}

bool CanCarry(const Player& player, std::span<const Item> items) {
  Bag bag = player.own.items;
  for (const Item& item : items) {
    if (!HasRoom(bag, item)) return false;
    Put(bag, item);
  }
  return items.empty() || GetWeight(bag) <= GetPowers(player).weightLimit;
}

bool MayReceive(const Player& player, const Item& item) {
  constexpr int kTooHeavy = 2, kTooMany = 4;
  if (CanCarry(player, {&item, 1})) return true;
  SendGain(player, 0, item, HasRoom(player.own.items, item) ? kTooHeavy : kTooMany);
  return false;
}

bool Give(Player& player, const Item& item) {
  const bool mayReceive = MayReceive(player, item);
  if (mayReceive) HandOver(player, item);
  return mayReceive;
}

void HandOver(Player& player, const Item& item) {
  SendGain(player, Put(player.own.items, item), item, 0);
  SendWeight(player);
}

Item* FindLoose(Player& player, int index, int count) {
  Item* item = FindIn(player.own.items, index, count);
  const bool isHatched = item && item->isDamaged && Describe(*item).kind == goods::kEgg;
  return item && !item->wornAt && !isHatched && !player.IsBusy() ? item : nullptr;
}

Item Lose(Player& player, int index, int count) {
  const Item lost = Take(player.own.items, index, count);
  player.Send(PacketBuilder(0x07FA).U16(0).U16(index).U16(count));
  SendWeight(player);
  return lost;
}

bool Spend(Player& player, int itemId, int count) {
  const int index = FindIndex(player.own.items, itemId);
  if (!FindLoose(player, index, count)) return false;
  Lose(player, index, count);
  return true;
}

bool SpendTool(Player& player, int tool) { return tool == 0 || Spend(player, tool); }

const Item* FindWorn(const Player& player, int location) {
  for (const auto& [index, item] : player.own.items) {
    if (item.wornAt & location) return &item;
  }
  return nullptr;
}

void DropLoot(Zone& zone, const Actor& from, const Item& item) {
  constexpr std::uint32_t kLasts = 90000;
  Actor& thing = zone.Add(Actor::kLoot, 0, from.map, zone.FindFreeCell(from.map, from.cell, 1));
  thing.loot = item;
  zone.After(kLasts, [&zone, id = thing.id] {
    if (Actor* left = zone.Find(id)) zone.Remove(*left);
  });
}

}  // namespace zone
