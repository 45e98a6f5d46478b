// Blows, wounds, rest and death.
#include "actors/game_actor.h"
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
  if (player.goal && HasPassed(player.nextStep)) SetOut(player);
  if (player.target && !player.cast && HasPassed(player.nextBlow)) Attack(player);
  if (player.IsDead()) return;
  for (const auto& [id, portal] : player.zone.actors) {
    if (portal.info.job == cast::kPortal && portal.map == player.map && Distance(portal.cell, player.cell) <= 1) {
      return portal.onContact(player);
    }
  }
}

void Strike(Zone& zone, Actor& attacker, Actor& victim, int attack, int motion) {
  int damage = attack + zone.Roll(attack / 3 + 1), missChance = 10;
  bool isCritical = false, isFelt = true;
  if (const Player* player = zone.FindPlayer(attacker.id)) {
    const Powers powers = GetPowers(*player);
    isCritical = zone.Roll(100) < powers.critical;
    missChance -= powers.hit;
  }
  if (const Player* player = zone.FindPlayer(victim.id)) {
    const Powers powers = GetPowers(*player);
    damage = std::max(damage - powers.defence / 2, 1);
    missChance += powers.flee;
    isFelt = !player->statuses.contains(kFirm);
  }
  damage = isCritical ? 2 * damage : zone.Roll(100) < missChance ? 0 : damage;
  attacker.nextBlow = NowMs() + 2 * motion;
  const ActorAction shown = isFelt ? kActBlow : kActEnduredBlow;
  ShowDeed(zone, attacker, isCritical ? kActCriticalBlow : shown, victim.id, damage, motion);
  victim.blows.push_back({NowMs() + GetBlowTime(attacker, motion), attacker.GetMaster(), damage, isFelt});
}

// As the client reckons it from the pictures of the attack and the missile's flight.
int GetBlowTime(const Actor& attacker, int motion, bool isSpell) {
  constexpr int kArrowsFlight = 192, kHootsFlight = 408;
  switch (attacker.kind) {
    case Actor::kPlayer: {
      const bool hasBow = attacker.info.weapon == goods::kHuntersBow;
      if (!hasBow) motion = std::min(motion, CGameActor::kUsualAttackTime);
      return isSpell ? motion * 5 / 3 : hasBow ? motion + kArrowsFlight : motion;
    }
    case Actor::kMercenary:
      return 504;
    default:
      if (attacker.info.job == cast::kHootling) return kHootsFlight;
      return 384 + (attacker.info.job == cast::kThistlebee ? kArrowsFlight : 0);
  }
}

void LandBlows(Zone& zone, Actor& victim) {
  const auto isUnderWay = [](const Blow& blow) { return !HasPassed(blow.landing); };
  const auto landed = std::ranges::stable_partition(victim.blows, isUnderWay);
  const std::vector<Blow> blows(landed.begin(), landed.end());
  victim.blows.erase(landed.begin(), landed.end());
  for (const Blow& blow : blows) Hurt(zone, victim, blow);
}

// Monsters turn against the owner of a companion, which can't be hurt.
void Hurt(Zone& zone, Actor& victim, const Blow& blow) {
  constexpr std::uint32_t kStagger = 300;
  if (victim.isGone || victim.IsDead()) return;
  Player* foe = zone.FindPlayer(blow.foe);
  if (foe && (!foe->hasMap || foe->map != victim.map)) foe = nullptr;
  if (foe && victim.kind == Actor::kMonster) {
    victim.target = foe->id;
    victim.nextThought = NowMs();
  }
  if (blow.damage <= 0) return;
  victim.info.hp = std::max(victim.info.hp - blow.damage, 0);
  // The client may show the blow a little later, and would stop a step that began in between.
  if (blow.isFelt) victim.nextStep = NowMs() + kStagger;
  if (Player* player = zone.FindPlayer(victim.id)) {
    SendHealth(*player);
    BreakCast(*player);
    if (player->info.hp == 0) return Fall(*player);
    if (player->stance == Actor::kSitting) {
      player->stance = Actor::kStanding;
      ShowDeed(zone, *player, kActStand);
    }
    player->isShaken |= blow.isFelt;
    if (blow.isFelt) Halt(zone, *player);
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
