// What happens when an item is used.
#include "sample/server/zone/rules.h"
#include "sample/texts/skill_catalog.h"

namespace zone {
namespace {

// What opens a choice is spent by the work that the player then chooses, if any.
struct Tool {
  int id;
  void (*offer)(Player& player, int tool);
};

constexpr Tool kTools[] = {
    {goods::kLens, OfferIdentifying},
    {goods::kMossCake, StartTaming},
    {goods::kToolBox, OfferMaking},
    {goods::kFireScroll, [](Player& player, int tool) { LendSkill(player, skills::kFlameArrow, tool); }},
};

void UseItem(Player& player, ByteReader packet) {
  const int index = packet.U16();
  const Item* item = FindLoose(player, index);
  const goods::Item* kind = item ? &Describe(*item) : nullptr;
  if (!item || (kind->kind != goods::kFood && kind->kind != goods::kUsable)) {
    return player.Send(PacketBuilder(0x00A8).U16(index).U16(0).U8(0));
  }
  const Tool* tool = std::ranges::find(kTools, kind->id, &Tool::id);
  if (tool != std::end(kTools)) {
    player.Send(PacketBuilder(0x00A8).U16(index).U16(0).U8(0));
    return tool->offer(player, kind->id);
  }
  player.zone.SendAround(player,
                         PacketBuilder(0x01C8).U16(index).U16(item->id).U32(player.id).U16(item->count - 1).U8(1));
  Take(player.own.items, index, 1);
  SendWeight(player);
  if (kind->id == goods::kFeather) return WarpHome(player);
  Heal(player, kind->attack, kind->defence);
}

constexpr Request kUseRequests[] = {{PACKET_CZ_USE_ITEM, UseItem}};

}  // namespace

Requests GetUseRequests() { return kUseRequests; }

}  // namespace zone
