// What happens when an item is used.
#include "sample/server/zone/rules.h"
#include "sample/texts/skill_catalog.h"

namespace zone {
namespace {

struct Usable {
  int id;
  void (*work)(Player& player);
};

constexpr Usable kUsables[] = {
    {goods::kFeather, WarpHome},
    {goods::kLens, OfferIdentifying},
    {goods::kMossCake, StartTaming},
    {goods::kToolBox, OfferMaking},
    {goods::kFireScroll,
     [](Player& player) {
       LendSkill(player, skills::kFlameArrow, skills::kEnemy, skills::Find(skills::kFlameArrow)->range);
     }},
};

void UseItem(Player& player, ByteReader packet) {
  const int index = packet.U16();
  const Item* item = FindLoose(player, index);
  const goods::Item* kind = item ? &Describe(*item) : nullptr;
  if (!item || (kind->kind != goods::kFood && kind->kind != goods::kUsable)) {
    return player.Send(PacketBuilder(0x00A8).U16(index).U16(0).U8(0));
  }
  player.zone.SendAround(player,
                         PacketBuilder(0x01C8).U16(index).U16(item->id).U32(player.id).U16(item->count - 1).U8(1));
  Take(player.own.items, index, 1);
  SendWeight(player);
  const Usable* usable = std::ranges::find(kUsables, kind->id, &Usable::id);
  usable != std::end(kUsables) ? usable->work(player) : Heal(player, kind->attack, kind->defence);
}

constexpr Request kUseRequests[] = {{0x0439, UseItem}};

}  // namespace

Requests GetUseRequests() { return kUseRequests; }

}  // namespace zone
