// Pet, homunculus and mercenary. They follow their owner; the last two also take orders, and strike.
#include <ctime>

#include "sample/figures/cast.h"
#include "sample/server/zone/rules.h"
#include "sample/texts/skill_catalog.h"

namespace zone {
namespace {

struct Breed {
  Actor::Kind kind;
  int job;
  Words name;
  int food;
};
constexpr Breed kBreeds[] = {{Actor::kPet, cast::kMossback, {"이끼등", "Mossback"}, goods::kApple},
                             {Actor::kHomunculus, 6001, {"불씨강아지", "Emberkit"}, goods::kApple},
                             {Actor::kMercenary, 6037, {"떠돌이 검객", "Hired Sword"}, 0}};
constexpr int kCompanionLevel = 5, kCompanionAttack = 14, kCompanionMotion = 600, kCompanionHp = 180, kCompanionSp = 40;

enum Sign { kIsYours = 0, kIntimacy = 1, kHunger = 2, kAccessory = 3, kPerformance = 4, kIsTame = 5 };

Actor* FindCompanion(Player& player, CompanionKind kind) { return player.zone.Find(player.companions[kind]); }

PacketBuilder MakePetSign(const Player& player, Sign sign, int value) {
  return PacketBuilder(0x01A4).U8(sign).U32(player.companions[kPet]).U32(value);
}

void Introduce(const Player& player, CompanionKind kind) {
  if (kind == kPet) player.Send(MakePetSign(player, kIsYours, 0));
  if (kind == kHomunculus) player.Send(PacketBuilder(0x0230).U8(0).U8(kIsYours).U32(player.companions[kind]).U32(0));
}

void SendSheet(Player& player, CompanionKind kind) {
  const Companion& own = player.own.companions[kind];
  const std::string_view name = own.name.empty() ? player.Read(kBreeds[kind].name) : own.name;
  PacketBuilder sheet(kind == kPet ? 0x01A2 : kind == kHomunculus ? 0x022E : 0x029B);
  const auto putPowers = [&] {
    for (const int value : {kCompanionAttack, 8, 20, 2, 6, 4, 15, kCompanionMotion}) sheet.U16(value);
  };
  if (kind == kMercenary) {
    sheet.U32(player.companions[kind]);
    putPowers();
    sheet.Text(name, 24).U16(kCompanionLevel).U32(kCompanionHp).U32(kCompanionHp).U32(kCompanionSp).U32(kCompanionSp);
    sheet.U32(std::time(nullptr) + 24 * 3600).U16(own.intimacy).U32(1).U32(0).U16(1);
  } else {
    sheet.Text(name, 24)
        .U8(!own.name.empty())
        .U16(kCompanionLevel)
        .U16(own.hunger)
        .U16(own.intimacy)
        .U16(own.accessory);
  }
  if (kind == kPet) sheet.U16(own.job);
  if (kind == kHomunculus) {
    putPowers();
    sheet.U16(kCompanionHp).U16(kCompanionHp).U16(kCompanionSp).U16(kCompanionSp).U32(30).U32(100).U16(0).U16(1);
  }
  player.Send(sheet);
  PacketBuilder list(kind == kHomunculus ? 0x0235 : 0x029D);
  if (kind != kPet) player.Send(PutFixedSkill(list, kind == kHomunculus ? skills::kWarmNuzzle : skills::kHiredBlow));
}

// The client must know the id before the actor appears, and takes the job from the actor afterwards.
void Summon(Player& player, CompanionKind kind) {
  const Companion& own = player.own.companions[kind];
  if (!own.job || player.companions[kind]) return;
  Actor& actor =
      player.zone.Add(kBreeds[kind].kind, own.job, player.map, player.zone.FindFreeCell(player.map, player.cell, 2));
  player.companions[kind] = actor.id;
  actor.owner = player.id;
  actor.info.level = kCompanionLevel;
  actor.info.accessory1 = own.accessory;
  actor.info.name = own.name;
  if (own.name.empty()) actor.name = kBreeds[kind].name;
  if (kind == kMercenary) {
    SendSheet(player, kind);
  } else {
    Introduce(player, kind);
  }
  LookAround(player);
  Introduce(player, kind);
  if (kind == kPet) player.Send(MakePetSign(player, kIsTame, 100));
  SendSheet(player, kind);
}

void SendAway(Player& player, CompanionKind kind) {
  if (Actor* actor = FindCompanion(player, kind)) player.zone.Remove(*actor);
  player.companions[kind] = 0;
}

void Dismiss(Player& player, CompanionKind kind) {
  SendAway(player, kind);
  player.own.companions[kind] = {};
}

void Feed(Player& player, CompanionKind kind) {
  Companion& own = player.own.companions[kind];
  const bool isFed = Spend(player, kBreeds[kind].food);
  if (isFed) {
    own.hunger = std::min(own.hunger + 20, 100);
    own.intimacy = std::min(own.intimacy + 100, 1000);
  }
  SendSheet(player, kind);
  player.Send(PacketBuilder(kind == kPet ? 0x01A3 : 0x022F).U8(isFed).U16(kBreeds[kind].food));
}

void SetAccessory(Player& player, Actor& pet, int itemId) {
  int& worn = player.own.companions[kPet].accessory;
  if (worn) HandOver(player, {worn});
  pet.info.accessory1 = worn = itemId;
  player.zone.SendAround(pet, MakePetSign(player, kAccessory, itemId));
}

void CommandPet(Player& player, ByteReader packet) {
  enum { kShowSheet, kFeed, kPerform, kIntoEgg, kUndress };
  Actor* pet = FindCompanion(player, kPet);
  const int command = packet.U8();
  if (!pet) return;
  if (command == kShowSheet) SendSheet(player, kPet);
  if (command == kFeed) Feed(player, kPet);
  if (command == kPerform) player.zone.SendAround(*pet, MakePetSign(player, kPerformance, 1));
  if (command == kUndress || command == kIntoEgg) {
    const int worn = player.own.companions[kPet].accessory;
    if (worn && !MayReceive(player, {worn})) {
      SendInventory(player);  // the client has put the pet away already
      Introduce(player, kPet);
      return SendSheet(player, kPet);
    }
    SetAccessory(player, *pet, 0);
  }
  if (command != kIntoEgg) return;
  if (Item* egg = FindIn(player.own.items, player.own.companions[kPet].egg)) egg->isDamaged = false;
  Dismiss(player, kPet);
}

// An egg is told from a pet by its level. All but the hatched one hold a newborn.
void DescribeEgg(Player& player, ByteReader packet) {
  constexpr int kEggMark = 10000;
  const Item* egg = FindIn(player.own.items, packet.U16());
  if (!egg || egg->id != goods::kMossbackEgg) return;
  const Companion own = egg->isDamaged ? player.own.companions[kPet] : Companion{};
  PacketBuilder sheet(0x01A2);
  sheet.Text(own.name.empty() ? player.Read(kBreeds[kPet].name) : own.name, 24).U8(!own.name.empty());
  sheet.U16(kEggMark + kCompanionLevel).U16(own.hunger).U16(own.intimacy).U16(own.accessory);
  player.Send(sheet.U16(kBreeds[kPet].job));
}

void EchoPet(Player& player, ByteReader packet) {
  if (const Actor* pet = FindCompanion(player, kPet)) {
    player.zone.SendAround(*pet, PacketBuilder(0x01AA).U32(pet->id).U32(packet.U32()));
  }
}

template <CompanionKind kKind>
void Rename(Player& player, ByteReader packet) {
  Actor* actor = FindCompanion(player, kKind);
  const std::string name = packet.Text(23);
  if (!actor || name.empty() || !actor->info.name.empty()) return;
  player.own.companions[kKind].name = actor->info.name = name;
  actor->name = {};
  SendNameAround(player.zone, *actor);
  SendSheet(player, kKind);
}

template <CompanionKind kKind>
void CommandFighter(Player& player, ByteReader packet) {
  constexpr int kFeed = 1, kDismiss = 2;
  if (kKind == kHomunculus) packet.Skip(2);
  const int command = packet.U8();
  if (!FindCompanion(player, kKind)) return;
  if (command == kDismiss) return Dismiss(player, kKind);
  if (kKind == kHomunculus && command == kFeed) {
    Feed(player, kKind);
  } else {
    SendSheet(player, kKind);
  }
}

Cell GetGoal(const Actor& actor) {
  return actor.IsWalking() ? Cell{actor.path.m_cells.back().x, actor.path.m_cells.back().y} : actor.cell;
}

// To the nearest cell beside where the owner will stand that no other companion has taken.
void Follow(Zone& zone, Actor& companion, const Player& owner) {
  const auto isTaken = [&](Cell cell) {
    return std::ranges::any_of(owner.companions, [&](Id id) {
      const Actor* other = zone.Find(id);
      return other && other != &companion && GetGoal(*other) == cell;
    });
  };
  const Cell middle = GetGoal(owner);
  std::optional<Cell> place;
  for (int x = middle.x - 1; x <= middle.x + 1; ++x) {
    for (int y = middle.y - 1; y <= middle.y + 1; ++y) {
      const Cell cell{x, y};
      if (cell == middle || !zone.IsFree(owner.map, cell) || isTaken(cell)) continue;
      if (!place || Distance(companion.cell, cell) < Distance(companion.cell, *place)) place = cell;
    }
  }
  if (place && companion.IsWalking() && GetGoal(companion) == *place) return;
  if (!place || !Walk(zone, companion, *place)) Approach(zone, companion, owner);
}

// A new order ends the last one.
Actor* TakeOrder(Player& player, ByteReader& packet) {
  Actor* actor = player.zone.Find(packet.U32());
  if (!actor || actor->owner != player.id || (actor->kind != Actor::kHomunculus && actor->kind != Actor::kMercenary)) {
    return nullptr;
  }
  actor->target = 0;
  return actor;
}

void OrderMove(Player& player, ByteReader packet) {
  if (Actor* actor = TakeOrder(player, packet)) Walk(player.zone, *actor, ReadCell(packet));
}

void OrderAttack(Player& player, ByteReader packet) {
  if (Actor* actor = TakeOrder(player, packet)) actor->target = packet.U32();
}

void OrderBack(Player& player, ByteReader packet) {
  if (Actor* actor = TakeOrder(player, packet)) Follow(player.zone, *actor, player);
}

constexpr Request kCompanionRequests[] = {{PACKET_CZ_PET_COMMAND, CommandPet},
                                          {PACKET_CZ_PET_EGG_INFO, DescribeEgg},
                                          {PACKET_CZ_PET_ACT, EchoPet},
                                          {PACKET_CZ_PET_RENAME, Rename<kPet>},
                                          {PACKET_CZ_HOMUN_RENAME, Rename<kHomunculus>},
                                          {PACKET_CZ_HOMUN_COMMAND, CommandFighter<kHomunculus>},
                                          {PACKET_CZ_MERC_COMMAND, CommandFighter<kMercenary>},
                                          {PACKET_CZ_COMPANION_MOVE, OrderMove},
                                          {PACKET_CZ_COMPANION_ATTACK, OrderAttack},
                                          {PACKET_CZ_COMPANION_MOVE_TO_OWNER, OrderBack}};

}  // namespace

Requests GetCompanionRequests() { return kCompanionRequests; }

void Adopt(Player& player, CompanionKind kind) {
  player.own.companions[kind].job = kBreeds[kind].job;
  Summon(player, kind);
}

bool DressPet(Player& player, int index) {
  Actor* pet = FindCompanion(player, kPet);
  if (pet) SetAccessory(player, *pet, Lose(player, index, 1).id);
  return pet;
}

bool UseCompanionSkill(Player& player, int skill, Id target) {
  constexpr int kNuzzleHp = 20;
  if (skill != skills::kWarmNuzzle && skill != skills::kHiredBlow) return false;
  Actor* user = FindCompanion(player, skill == skills::kWarmNuzzle ? kHomunculus : kMercenary);
  Actor* prey = player.zone.FindSeen(player, target);
  if (!user || !HasPassed(user->nextBlow)) return true;
  if (skill == skills::kWarmNuzzle) {
    user->nextBlow = NowMs() + 2 * kCompanionMotion;
    player.zone.SendAround(*user, PacketBuilder(0x011A).U16(skill).U16(kNuzzleHp).U32(player.id).U32(user->id).U8(1));
    Heal(player, kNuzzleHp, 0);
  } else if (prey && prey->kind == Actor::kMonster) {
    user->target = target;
    if (Distance(user->cell, prey->cell) <= 3)
      Strike(player.zone, *user, *prey, 2 * kCompanionAttack, kCompanionMotion);
  }
  return true;
}

void OfferEggs(Player& player) {
  if (player.own.companions[kPet].job)
    return Tell(player, {"펫은 한 마리만 데리고 다닐 수 있습니다.", "One pet at a time."});
  SendItemChoice(player, PACKET_ZC_PET_EGGS, [](const Item& item) { return item.id == goods::kMossbackEgg; });
  player.awaited[PACKET_CZ_PET_EGG_CHOICE] = [](Player& owner, ByteReader packet) {
    const int index = packet.U16();
    Item* egg = FindLoose(owner, index);
    if (!egg || egg->id != goods::kMossbackEgg) return;
    egg->isDamaged = true;
    owner.own.companions[kPet].egg = index;
    Adopt(owner, kPet);
  };
}

// The list of eggs comes when the wheel has stopped.
void StartTaming(Player& player, int tool) {
  player.Send(PacketBuilder(0x019E));
  player.awaited[PACKET_CZ_TAME_ATTEMPT] = [tool](Player& tamer, ByteReader packet) {
    const Item egg{goods::kMossbackEgg};
    Actor* wild = tamer.zone.FindSeen(tamer, packet.U32());
    const bool isTamed = wild && wild->kind == Actor::kMonster && wild->info.job == cast::kMossback &&
                         CanCarry(tamer, {&egg, 1}) && SpendTool(tamer, tool);
    tamer.Send(PacketBuilder(PACKET_ZC_TAME_RESULT).U8(isTamed));
    if (!isTamed) return;
    HandOver(tamer, egg);
    ReplaceMonster(tamer.zone, *wild, Zone::kOutOfSight);
    tamer.zone.After(4000, tamer, OfferEggs);
  };
}

void StartCollecting(Player& player) {
  player.Send(PacketBuilder(0x08B4));
  player.awaited[PACKET_CZ_COLLECT_ATTEMPT] = [](Player& collector, ByteReader packet) {
    const Actor* wild = collector.zone.FindSeen(collector, packet.U32());
    const bool isLucky = wild && wild->kind == Actor::kMonster && collector.zone.Roll(3) != 0;
    collector.Send(
        PacketBuilder(PACKET_ZC_COLLECT_RESULT).U8(isLucky && Give(collector, {GetMonsterLoot(wild->info.job)})));
  };
}

void ShowCompanions(Player& player) {
  for (const CompanionKind kind : {kPet, kHomunculus, kMercenary}) Summon(player, kind);
}

void HideCompanions(Player& player) {
  for (const CompanionKind kind : {kPet, kHomunculus, kMercenary}) SendAway(player, kind);
}

void MoveCompanion(Zone& zone, Actor& companion) {
  constexpr int kLost = 18;
  const Player& owner = *zone.FindPlayer(companion.owner);
  const int distance = Distance(companion.cell, owner.cell);
  companion.nextThought = NowMs() + 400;
  Actor* prey = zone.FindSeen(owner, companion.target);
  if (distance > kLost) {
    companion.path = {};
    companion.cell = zone.FindFreeCell(owner.map, owner.cell, 2);
    zone.SendAround(companion, PacketBuilder(0x0088).U32(companion.id).U16(companion.cell.x).U16(companion.cell.y));
  } else if (!prey || prey->kind != Actor::kMonster) {
    if (distance > (companion.kind == Actor::kPet ? 3 : 8)) Follow(zone, companion, owner);
  } else if (Distance(companion.cell, prey->cell) > 1) {
    Approach(zone, companion, *prey);
  } else if (HasPassed(companion.nextBlow)) {
    Halt(zone, companion);
    Strike(zone, companion, *prey, kCompanionAttack, kCompanionMotion);
  }
}

}  // namespace zone
