// Work on items: the client gets a list, and answers with a choice from it.
#include "sample/server/zone/rules.h"

namespace zone {
namespace {

constexpr int kMakeable[] = {goods::kFruitKnife, goods::kPracticeSword, goods::kFishingSpear, goods::kHatchet};
constexpr int kBestRefinement = 10;

using ItemTest = std::function<bool(const Item&)>;

Item* FindChosen(Player& player, int index, const ItemTest& fits) {
  Item* item = FindLoose(player, index);
  return item && fits(*item) ? item : nullptr;
}

// An empty list would leave the player guessing.
bool HasWork(Player& player, const ItemTest& fits) {
  const auto isWork = [&](const auto& entry) { return FindChosen(player, entry.first, fits) != nullptr; };
  if (std::ranges::any_of(player.own.items, isWork)) return true;
  Tell(player, {"가방에 그럴 만한 물건이 없습니다.", "Nothing in your bag is fit for that."});
  return false;
}

void SendWorkpieces(Player& player, int packetId, const ItemTest& fits) {
  if (!HasWork(player, fits)) return;
  PacketBuilder list(packetId);
  for (const auto& [index, item] : player.own.items) {
    if (!FindChosen(player, index, fits)) continue;
    list.U16(index).U16(item.id).U8(item.refinement);
    for (const int card : item.cards) list.U16(card);
  }
  player.Send(list);
}

// The iron is worth more than what a shop gives for the tool.
int GetNeededIron(const Item& made) { return 1 + Describe(made).price / 100; }

// Each stone that goes in makes it finer.
void Forge(Player& player, int tool, ByteReader packet) {
  Item made{packet.U16()};
  if (std::ranges::find(kMakeable, made.id) == std::end(kMakeable)) return;
  const int iron = GetNeededIron(made);
  if (!FindLoose(player, FindIndex(player.own.items, goods::kIron), iron))
    return Tell(player, {"철이 모자랍니다.", "You don't have enough iron for that."});
  if (!MayReceive(player, made) || !SpendTool(player, tool)) return;
  Spend(player, goods::kIron, iron);
  while (packet.Left() > 0) {
    const int stone = packet.U16();
    if ((stone == goods::kRiverStone || stone == goods::kOldCoin) && Spend(player, stone)) ++made.refinement;
  }
  player.Send(PacketBuilder(0x018F).U16(0).U16(made.id));
  HandOver(player, made);
}

bool IsBroken(const Item& item) { return item.isDamaged; }

void Repair(Player& player, ByteReader packet) {
  const int index = packet.U16();
  Item* item = FindChosen(player, index, IsBroken);
  if (!item) return;
  item->isDamaged = false;
  player.Send(PacketBuilder(0x01FE).U16(index).U8(0));
  SendInventory(player);
}

bool MayBeRefined(const Item& item) {
  return Describe(item).kind == goods::kWeapon && item.isIdentified && item.refinement < kBestRefinement;
}

// The answer names the kind of weapon, not the piece.
void Refine(Player& player, ByteReader packet) {
  const int id = packet.I32();
  for (auto& [index, item] : player.own.items) {
    if (item.id != id || !FindChosen(player, index, MayBeRefined)) continue;
    if (!Spend(player, goods::kIron)) return player.Send(PacketBuilder(0x0223).U32(3).U16(goods::kIron));
    return player.Send(PacketBuilder(0x0188).U16(0).U16(index).U16(++item.refinement));
  }
}

bool IsStrange(const Item& item) { return !item.isIdentified; }

void Identify(Player& player, int tool, ByteReader packet) {
  const int index = packet.U16();
  Item* item = FindChosen(player, index, IsStrange);
  if (!item || !SpendTool(player, tool)) return;
  item->isIdentified = true;
  player.Send(PacketBuilder(0x0179).U16(index).U8(0));
}

ItemTest TakesCard(Player& player, int cardIndex) {
  const Item* card = FindLoose(player, cardIndex);
  const int location = card && Describe(*card).kind == goods::kCard ? Describe(*card).location : goods::kNowhere;
  return [location](const Item& item) {
    const goods::Item& kind = Describe(item);
    return (kind.location & location) && item.isIdentified && kind.slots > 0 && item.cards[kind.slots - 1] == 0;
  };
}

void ListCardTargets(Player& player, ByteReader packet) {
  SendItemChoice(player, PACKET_ZC_CARD_TARGETS, TakesCard(player, packet.U16()));
}

// The client uses the card up by itself.
void InsertCard(Player& player, ByteReader packet) {
  const int cardIndex = packet.U16(), index = packet.U16();
  Item* item = FindChosen(player, index, TakesCard(player, cardIndex));
  if (!item) return;
  *std::ranges::find(item->cards, 0) = Take(player.own.items, cardIndex, 1).id;
  player.Send(PacketBuilder(0x017D).U16(index).U16(cardIndex).U8(0));
  SendWeight(player);
}

constexpr Request kCraftRequests[] = {{PACKET_CZ_CARD_TARGETS_REQ, ListCardTargets},
                                      {PACKET_CZ_CARD_TARGET_CHOICE, InsertCard}};

}  // namespace

Requests GetCraftRequests() { return kCraftRequests; }

void SendItemChoice(Player& player, int packetId, const ItemTest& fits) {
  if (!HasWork(player, fits)) return;
  PacketBuilder list(packetId);
  for (const auto& [index, item] : player.own.items) {
    if (FindChosen(player, index, fits)) list.U16(index);
  }
  player.Send(list);
}

void OfferMaking(Player& player, int tool) {
  PacketBuilder list(0x018D);
  for (const int id : kMakeable) list.U16(id).Text("", 6);
  player.Send(list);
  player.awaited[PACKET_CZ_MAKE_ITEM] = [tool](Player& smith, ByteReader packet) { Forge(smith, tool, packet); };
}

void OfferRepair(Player& player) {
  SendWorkpieces(player, 0x01FC, IsBroken);
  player.awaited[PACKET_CZ_REPAIR_ITEM] = Repair;
}

void OfferRefining(Player& player) {
  SendWorkpieces(player, 0x0221, MayBeRefined);
  player.awaited[PACKET_CZ_REFINE_WEAPON] = Refine;
}

void OfferIdentifying(Player& player, int tool) {
  SendItemChoice(player, PACKET_ZC_IDENTIFY_CANDIDATES, IsStrange);
  player.awaited[PACKET_CZ_IDENTIFY_CHOICE] = [tool](Player& owner, ByteReader packet) {
    Identify(owner, tool, packet);
  };
}

void OfferArrows(Player& player) {
  static constexpr int kStuffs[] = {goods::kPineCone, goods::kThistleDown, goods::kIron};
  PacketBuilder list(PACKET_ZC_ARROW_RECIPES);
  for (const int id : kStuffs) list.U16(id);
  player.Send(list);
  player.awaited[PACKET_CZ_ARROW_RECIPE_CHOICE] = [](Player& fletcher, ByteReader packet) {
    const int* stuff = std::ranges::find(kStuffs, packet.U16());
    if (stuff == std::end(kStuffs)) return;
    if (!FindLoose(fletcher, FindIndex(fletcher.own.items, *stuff)))
      return Tell(fletcher, {"그 재료가 없습니다.", "You have none of that."});
    if (Give(fletcher, {goods::kReedArrow, Describe({*stuff}).price / Describe({goods::kReedArrow}).price}))
      Spend(fletcher, *stuff);
  };
}

void OfferCooking(Player& player) {
  constexpr int kCooking = 1;
  player.Send(PacketBuilder(PACKET_ZC_CRAFT_CHOICES).U16(kCooking).U16(goods::kBread).U16(goods::kHoneyWater));
  player.awaited[PACKET_CZ_CRAFT_CHOICE] = [](Player& cook, ByteReader packet) {
    packet.Skip(2);
    const int dish = packet.U16();
    if ((dish == goods::kBread || dish == goods::kHoneyWater) && Give(cook, {dish})) {
      cook.Send(PacketBuilder(0x018F).U16(2).U16(dish));
    }
  };
}

// Piles never part by themselves here, so two are made for the occasion.
void OfferMerging(Player& player) {
  Bag& bag = player.own.items;
  if (!MayReceive(player, {goods::kAcornCap, 6}) || bag.size() + 2 > kBagSize) return;
  const int first = Put(bag, {goods::kStrawHat}), second = Put(bag, {goods::kStrawHat});
  bag[first] = bag[second] = {goods::kAcornCap, 3};
  SendInventory(player);
  SendWeight(player);
  player.Send(PacketBuilder(0x096D).U16(first).U16(second));
  player.awaited[PACKET_CZ_MERGE_ITEMS] = [first, second](Player& owner, ByteReader) {
    const Item *kept = FindLoose(owner, first), *other = FindLoose(owner, second);
    if (!kept || !other || kept->id != other->id || !IsPile(*kept))
      return owner.Send(PacketBuilder(0x096F).U32(0).U8(1));
    owner.own.items[first].count += Take(owner.own.items, second, other->count).count;
    owner.Send(PacketBuilder(0x096F).U16(first).U16(kept->count).U8(0));
  };
}

}  // namespace zone
