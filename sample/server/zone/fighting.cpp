// Blows, wounds, rest and death.
#include "sample/figures/cast.h"
#include "sample/server/zone/rules.h"

namespace zone {
namespace {

void Fall(Player& player) {
  Halt(player.zone, player);
  CancelTrade(player);
  CloseStall(player);
  while (!player.statuses.empty()) EndStatus(player, player.statuses.begin()->first);
  player.stance = Actor::kDead;
  player.target = 0;
  player.zone.SendAround(player, PacketBuilder(0x0080).U32(player.id).U8(Zone::kDied));
}

bool UseArrow(Player& player) {
  for (const auto& [index, item] : player.own.items) {
    if (item.wornAt != goods::kQuiver) continue;
    Lose(player, index, 1);
    return true;
  }
  player.Send(PacketBuilder(0x013B).U16(0));
  return false;
}

// Closing in is the client's part.
void Attack(Player& player) {
  Actor* victim = player.zone.FindSeen(player, player.target);
  const Powers powers = GetPowers(player);
  const bool mayGoOn = player.keepsAttacking;
  player.target = 0;
  if (!victim || victim->kind != Actor::kMonster || player.IsBusy()) return;
  if (Distance(player.cell, victim->cell) > powers.range + 1) {
    PacketBuilder tooFar(0x0139);
    tooFar.U32(victim->id).U16(victim->cell.x).U16(victim->cell.y).U16(player.cell.x).U16(player.cell.y);
    return player.Send(tooFar.U16(powers.range));
  }
  if (player.info.weapon == goods::kHuntersBow && !UseArrow(player)) return;
  Halt(player.zone, player);
  Strike(player.zone, player, *victim, powers.attack, powers.motion);
  if (mayGoOn) player.target = victim->id;
}

void OnceASecond(Player& player) {
  player.nextThought = NowMs() + 1000;
  ShowToParty(player);
  ShowToGuild(player);
  const CHARACTER_INFO& info = player.info;
  const bool rests = player.stance == Actor::kSitting;
  if ((rests || NowMs() / 1000 % 4 == 0) && (info.hp < info.maxHp || info.sp < info.maxSp)) {
    Heal(player, 1 + info.maxHp / 40, 1 + info.maxSp / 40);
  }
}

}  // namespace

void Live(Player& player) {
  for (const auto& [status, end] : std::map(player.statuses)) {
    if (HasPassed(end)) EndStatus(player, status);
  }
  if (HasPassed(player.nextThought)) OnceASecond(player);
  if (player.target && !player.cast && HasPassed(player.nextBlow)) Attack(player);
  for (const auto& [id, portal] : player.zone.actors) {
    if (portal.info.job == cast::kPortal && portal.map == player.map && Distance(portal.cell, player.cell) <= 1) {
      return portal.onContact(player);
    }
  }
}

void Strike(Zone& zone, Actor& attacker, Actor& victim, int attack, int motion) {
  int damage = attack + zone.Roll(attack / 3 + 1), missChance = 10;
  bool isCritical = false;
  if (const Player* player = zone.FindPlayer(attacker.id)) {
    const Powers powers = GetPowers(*player);
    isCritical = zone.Roll(100) < powers.critical;
    missChance -= powers.hit;
  }
  if (const Player* player = zone.FindPlayer(victim.id)) {
    const Powers powers = GetPowers(*player);
    damage = std::max(damage - powers.defence / 2, 1);
    missChance += powers.flee;
  }
  damage = isCritical ? 2 * damage : zone.Roll(100) < missChance ? 0 : damage;
  attacker.nextBlow = NowMs() + 2 * motion;
  ShowDeed(zone, attacker, isCritical ? kActCriticalBlow : kActBlow, victim.id, damage, motion);
  Hurt(zone, attacker, victim, damage);
}

// Monsters turn against the owner of a companion, which can't be hurt.
void Hurt(Zone& zone, const Actor& source, Actor& victim, int damage) {
  Player* foe = zone.FindPlayer(source.owner ? source.owner : source.id);
  if (foe && victim.kind == Actor::kMonster) {
    victim.target = foe->id;
    victim.nextThought = NowMs();
  }
  if (damage <= 0) return;
  victim.info.hp = std::max(victim.info.hp - damage, 0);
  if (Player* player = zone.FindPlayer(victim.id)) {
    SendHealth(*player);
    BreakCast(*player);
    if (player->info.hp == 0) return Fall(*player);
    if (player->stance == Actor::kSitting) {
      player->stance = Actor::kStanding;
      ShowDeed(zone, *player, kActStand);
    }
    if (!player->statuses.contains(kFirm)) Halt(zone, *player);
  } else if (victim.info.hp == 0) {
    Slay(zone, victim, foe);
  } else {
    Halt(zone, victim);
    zone.SendAround(victim, MakeGauge(victim));
  }
}

void Revive(Player& player) {
  if (!player.IsDead()) return;
  player.stance = Actor::kStanding;
  player.zone.SendAround(player, PacketBuilder(0x0148).U32(player.id).U16(0));
  Heal(player, player.info.maxHp / 2, 0);
}

PacketBuilder MakeGauge(const Actor& monster) {
  return PacketBuilder(0x0977).U32(monster.id).U32(monster.info.hp).U32(monster.info.maxHp);
}

}  // namespace zone
