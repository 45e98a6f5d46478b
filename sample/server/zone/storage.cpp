// Storage and cart, and what moves between them and the inventory.
#include "sample/server/zone/rules.h"

namespace zone {
namespace {

enum Holder { kInventory, kStorage, kCart };
constexpr int kCartWeightLimit = 60000;

Bag* GetBag(Player& player, Holder holder) {
  if (holder == kStorage) return player.isAtStorage ? &player.zone.records.storages[player.id] : nullptr;
  if (holder == kCart) return player.own.cartLook ? &player.own.cart : nullptr;
  return &player.own.items;
}

void SendCartLoad(const Player& player) {
  const Bag& cart = player.own.cart;
  player.Send(PacketBuilder(0x0121).U16(cart.size()).U16(kBagSize).U32(GetWeight(cart)).U32(kCartWeightLimit));
}

void SendStorageLoad(Player& player) {
  player.Send(PacketBuilder(0x00F2).U16(GetBag(player, kStorage)->size()).U16(kBagSize));
}

// False, and says so, when it doesn't fit.
bool Stow(Player& player, Holder holder, Bag& bag, const Item& item) {
  if (holder == kInventory) return Give(player, item);
  const bool isTooHeavy = holder == kCart && GetWeight(bag) + item.count * Describe(item).weight > kCartWeightLimit;
  if (isTooHeavy || !HasRoom(bag, item)) {
    player.Send(PacketBuilder(0x012C).U8(!isTooHeavy));
    return false;
  }
  PacketBuilder added(holder == kCart ? 0x01C5 : 0x01C4);
  player.Send(PutMarks(added.U16(Put(bag, item)).U32(item.count).U16(item.id).U8(Describe(item).kind), item));
  if (holder == kCart) {
    SendCartLoad(player);
  } else {
    SendStorageLoad(player);
  }
  return true;
}

template <Holder kFrom, Holder kTo>
void MoveItem(Player& player, ByteReader packet) {
  const int index = packet.U16(), count = packet.I32();
  Bag *from = GetBag(player, kFrom), *to = GetBag(player, kTo);
  if (!from || !to || player.IsBusy()) return;
  const Item* item = kFrom == kInventory ? FindLoose(player, index, count) : FindIn(*from, index, count);
  if (!item) return;
  Item moved = *item;
  moved.count = count;
  if (!Stow(player, kTo, *to, moved)) return;
  if (kFrom == kInventory) Lose(player, index, count);
  if (kFrom == kCart) TakeFromCart(player, index, count);
  if (kFrom == kStorage) {
    Take(*from, index, count);
    player.Send(PacketBuilder(0x00F6).U16(index).U32(count));
    SendStorageLoad(player);
  }
}

void ShowCart(const Player& player) {
  for (const auto& [id, viewer] : player.zone.players) {
    if (id != player.id && !viewer.seen.contains(player.id)) continue;
    ShowStatus(viewer, player.id, kHasCart, true, kEndless, player.own.cartLook);
  }
}

// Its load waits for the next one. Only the oldest form of the status makes the client forget its own cart.
void ReturnCart(Player& player, ByteReader) {
  if (!player.own.cartLook || player.IsBusy()) return;
  player.own.cartLook = 0;
  player.zone.SendAround(player, PacketBuilder(0x0196).U16(kHasCart).U32(player.id).U8(0));
  player.Send(PacketBuilder(0x012B));
}

void ChangeCart(Player& player, ByteReader packet) {
  constexpr int kLooks = 5;
  if (!player.own.cartLook) return;
  player.own.cartLook = std::clamp<int>(packet.U16(), 1, kLooks);
  ShowCart(player);
}

constexpr Request kStorageRequests[] = {
    {PACKET_CZ_INVEN_TO_STORE, MoveItem<kInventory, kStorage>},
    {PACKET_CZ_STORE_TO_INVEN, MoveItem<kStorage, kInventory>},
    {PACKET_CZ_INVEN_TO_CART, MoveItem<kInventory, kCart>},
    {PACKET_CZ_CART_TO_INVEN, MoveItem<kCart, kInventory>},
    {PACKET_CZ_STORE_TO_CART, MoveItem<kStorage, kCart>},
    {PACKET_CZ_CART_TO_STORE, MoveItem<kCart, kStorage>},
    {PACKET_CZ_CLOSE_STORE, [](Player& player, ByteReader) { CloseStorage(player); }},
    {PACKET_CZ_REMOVE_OPTION, ReturnCart},
    {PACKET_CZ_CART_CHOICE, ChangeCart},
};

}  // namespace

Requests GetStorageRequests() { return kStorageRequests; }

void OpenStorage(Player& player) {
  if (player.isAtStorage) return;  // the client would add the lists to those that it has
  player.isAtStorage = true;
  SendBag(player, *GetBag(player, kStorage), 0x0904, 0x0905);
  SendStorageLoad(player);
}

void CloseStorage(Player& player) {
  if (player.isAtStorage) player.Send(PacketBuilder(0x00F8));
  player.isAtStorage = false;
}

void GiveCart(Player& player) {
  if (player.own.cartLook) return;
  player.own.cartLook = 1;
  SendCart(player);
}

void SendCart(const Player& player) {
  if (!player.own.cartLook) return;
  ShowCart(player);
  SendBag(player, player.own.cart, 0x0902, 0x0903);
  SendCartLoad(player);
}

Item TakeFromCart(Player& player, int index, int count) {
  const Item taken = Take(player.own.cart, index, count);
  player.Send(PacketBuilder(0x0125).U16(index).U32(count));
  SendCartLoad(player);
  return taken;
}

}  // namespace zone
