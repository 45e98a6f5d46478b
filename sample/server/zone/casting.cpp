// Skills at work.
#include "sample/server/zone/rules.h"
#include "sample/texts/skill_catalog.h"

namespace zone {
namespace {

enum UnitKind { kFlames = 127, kTrap = 145, kWriting = 176 };

struct Use {
  Player& player;
  int skill, level;
  Actor& target;  // of a skill on the ground: the player
  Cell cell;
  std::string writing;
};

void ShowUse(const Use& use, int figure) {
  PacketBuilder packet(0x011A);
  use.player.zone.SendAround(use.player, packet.U16(use.skill).U16(figure).U32(use.target.id).U32(use.player.id).U8(1));
}

void Hit(const Use& use, int damageEach, int hits, bool isSpell = false) {
  constexpr int kBetweenHits = 200;
  const int motion = GetPowers(use.player).motion;
  PacketBuilder packet(0x01DE);
  packet.U16(use.skill).U32(use.player.id).U32(use.target.id).U32(NowMs()).U32(motion).U32(300);
  packet.U32(damageEach * hits).U16(use.level).U16(hits).U8(hits > 1 ? kActBlows : kActSkill);
  use.player.zone.SendAround(use.player, packet);
  for (int i = 0; i < hits; ++i) {
    const int delay = GetBlowTime(use.player, motion, isSpell) + i * kBetweenHits;
    use.target.blows.push_back({NowMs() + delay, use.player.id, damageEach});
  }
}

template <int kHits>
void HitWithWeapon(const Use& use) {
  Hit(use, GetPowers(use.player).attack * (4 + use.level) / (2 + kHits), kHits);
}

void HitWithArrows(const Use& use) { Hit(use, GetPowers(use.player).magic, use.level, true); }

template <int kHpPerLevel>
void Mend(const Use& use) {
  ShowUse(use, kHpPerLevel * use.level);
  if (Player* other = use.player.zone.FindPlayer(use.target.id)) {
    Revive(*other);
    Heal(*other, kHpPerLevel * use.level, 0);
  }
}

template <Status kStatus>
void Bestow(const Use& use) {
  ShowUse(use, use.level);
  Player* other = use.player.zone.FindPlayer(use.target.id);
  if (other && !other->IsDead()) StartStatus(*other, kStatus, 20000 + 20000 * use.level);
}

void LieLow(const Use& use) {
  ShowUse(use, use.level);
  if (use.player.statuses.contains(kLyingLow)) {
    EndStatus(use.player, kLyingLow);
  } else {
    StartStatus(use.player, kLyingLow, 600000);
  }
}

void Pinch(const Use& use) {
  ShowUse(use, use.level);
  if (use.player.zone.Roll(6) <= use.level) Give(use.player, {GetMonsterLoot(use.target.info.job)});
  Hurt(use.player.zone, use.target, {.foe = use.player.id});
}

template <UnitKind kKind, int kReach>
void Lay(const Use& use) {
  Zone& zone = use.player.zone;
  PacketBuilder packet(0x0117);
  zone.SendAround(use.player,
                  packet.U16(use.skill).U32(use.player.id).U16(use.level).U16(use.cell.x).U16(use.cell.y).U32(NowMs()));
  for (int x = use.cell.x - kReach; x <= use.cell.x + kReach; ++x) {
    Actor& unit = zone.Add(Actor::kSkillUnit, kKind, use.player.map, {x, use.cell.y});
    unit.owner = use.player.id;
    unit.info.level = use.level;
    if (kKind == kWriting) unit.info.name = use.writing.empty() ? " " : use.writing;
    zone.After(kKind == kFlames ? 4000 + 2000 * use.level : 60000, [&zone, id = unit.id] {
      if (Actor* left = zone.Find(id)) zone.Remove(*left);
    });
  }
}

struct Working {
  int skill;
  std::uint32_t castTime, cooldown;
  int element;
  void (*work)(const Use& use);
};

constexpr Working kWorkings[] = {
    {skills::kBandage, 0, 3000, 0, Mend<8>},
    {skills::kLieLow, 0, 0, 0, LieLow},
    {skills::kMightyBlow, 0, 1500, 0, HitWithWeapon<1>},
    {skills::kStandFirm, 0, 10000, 0, Bestow<kFirm>},
    {skills::kFrostArrow, 1200, 1000, 1, HitWithArrows},
    {skills::kFlameArrow, 1200, 1000, 3, HitWithArrows},
    {skills::kSparkArrow, 1200, 1000, 4, HitWithArrows},
    {skills::kFireHedge, 1500, 4000, 3, Lay<kFlames, 1>},
    {skills::kTwinArrows, 0, 1200, 0, HitWithWeapon<2>},
    {skills::kSnare, 0, 2000, 0, Lay<kTrap, 0>},
    {skills::kHealingLight, 0, 1000, 6, Mend<25>},
    {skills::kLightSteps, 900, 2000, 0, Bestow<kSwift>},
    {skills::kOpenStall, 0, 0, 0, [](const Use& use) { OfferVending(use.player, 2 + use.level); }},
    {skills::kChangeCart, 0, 0, 0, [](const Use& use) { ShowUse(use, 1); }},  // the client has opened the choice
    {skills::kQuickFingers, 0, 1500, 0, Pinch},
    {skills::kChalk, 0, 5000, 0, Lay<kWriting, 0>},
    {skills::kSpearThrust, 0, 1500, 0, HitWithWeapon<1>},
    {skills::kStoutHeart, 700, 3000, 6, Bestow<kStout>},
};

enum Failure { kNotPossible = 0, kTooLittleSp = 1, kNotYet = 4 };

void Fail(const Player& player, int skill, Failure cause) {
  player.Send(PacketBuilder(0x0110).U16(skill).U32(0).U8(0).U8(cause));
}

// Null when the skill can't go there.
Actor* Aim(Player& player, const skills::Skill& skill, Id targetId, Cell cell) {
  constexpr int kLeeway = 3;  // both may have walked on since the client measured
  const bool isOwn = skill.target == skills::kSelf || skill.target == skills::kGround || targetId == player.id;
  Actor* target = isOwn ? &player : player.zone.FindSeen(player, targetId);
  if (!target || (skill.target == skills::kEnemy) != (target->kind == Actor::kMonster)) return nullptr;
  const Cell place = skill.target == skills::kGround ? cell : target->cell;
  return Distance(player.cell, place) <= skill.range + kLeeway ? target : nullptr;
}

void Cast(Player& player, int id, int askedLevel, Id targetId, Cell cell, const std::string& writing) {
  const skills::Skill* skill = skills::Find(id);
  const Working* working = std::ranges::find(kWorkings, id, &Working::skill);
  const bool isLent = player.lentSkill == id && player.lentLevel == askedLevel;
  const int level = isLent ? askedLevel : std::min(askedLevel, GetSkillLevel(player, id));
  if (working == std::end(kWorkings) || level < 1 || player.IsBusy() || !Aim(player, *skill, targetId, cell)) {
    return Fail(player, id, kNotPossible);
  }
  if (player.cast || (player.cooldowns.contains(id) && !HasPassed(player.cooldowns[id])))
    return Fail(player, id, kNotYet);
  const int sp = isLent ? 0 : skill->GetSp(level), tool = isLent ? player.lendingTool : 0;
  if (player.info.sp < sp) return Fail(player, id, kTooLittleSp);

  Halt(player.zone, player);
  player.lentSkill = player.target = 0;
  const Id number = player.cast = player.zone.NextId();
  const auto finish = [=](Player& caster) {
    if (caster.cast != number) return;
    caster.cast = 0;
    Actor* target = Aim(caster, *skill, targetId, cell);
    if (!target || !SpendTool(caster, tool)) return Fail(caster, id, kNotPossible);
    caster.info.sp -= std::min<int>(sp, caster.info.sp);
    SendHealth(caster);
    caster.cooldowns[id] = NowMs() + working->cooldown;
    if (working->cooldown) caster.Send(PacketBuilder(0x043D).U16(id).U32(working->cooldown));
    working->work({caster, id, level, *target, cell, writing});
  };
  if (working->castTime == 0) return finish(player);
  PacketBuilder casting(0x07FB);
  casting.U32(player.id).U32(skill->target == skills::kGround ? 0 : targetId).U16(cell.x).U16(cell.y).U16(id);
  player.zone.SendAround(player, casting.U32(working->element).U32(working->castTime).U8(0));
  player.zone.After(working->castTime, player, finish);
}

void CastOnActor(Player& player, ByteReader packet) {
  const int level = packet.U16(), id = packet.U16();
  const Id target = packet.U32();
  if (!UseCompanionSkill(player, id, target)) Cast(player, id, level, target, {}, "");
}

void CastOnGround(Player& player, ByteReader packet) {
  const int level = packet.U16(), id = packet.U16();
  const Cell cell{packet.U16(), packet.U16()};
  Cast(player, id, level, 0, cell, ReadRest(packet));
}

constexpr Request kCastRequests[] = {{PACKET_CZ_USE_SKILL, CastOnActor},
                                     {PACKET_CZ_GROUND_SKILL, CastOnGround},
                                     {PACKET_CZ_GROUND_SKILL_TEXT, CastOnGround}};

}  // namespace

Requests GetCastRequests() { return kCastRequests; }

void BreakCast(Player& player) {
  if (player.cast) player.zone.SendAround(player, PacketBuilder(0x01B9).U32(player.id));
  player.cast = 0;
}

// At one level more than he has learned, which tells it from his own use of the skill: he may have changed his mind.
void LendSkill(Player& player, int id, int tool) {
  const skills::Skill& skill = *skills::Find(id);
  player.lentSkill = id;
  player.lentLevel = GetSkillLevel(player, id) + 1;
  player.lendingTool = tool;
  PacketBuilder packet(0x0147);
  player.Send(PutSkill(packet, id, skill.target, player.lentLevel, 0, skill.range, false));
}

void WorkSkillUnit(Zone& zone, Actor& unit) {
  unit.nextThought = NowMs() + (unit.info.job == kFlames ? 700 : 100);
  for (auto& [id, monster] : zone.actors) {
    const bool isNear = monster.map == unit.map && Distance(monster.cell, unit.cell) <= 1;
    if (monster.kind != Actor::kMonster || monster.isGone || !isNear) continue;
    if (unit.info.job == kFlames) {
      const int damage = 3 + 2 * unit.info.level;
      PacketBuilder burn(0x01DE);
      burn.U16(skills::kFireHedge).U32(unit.id).U32(id).U32(NowMs()).U32(0).U32(300).U32(damage);
      zone.SendAround(monster, burn.U16(unit.info.level).U16(1).U8(6));
      Hurt(zone, monster, {.foe = unit.owner, .damage = damage});
    } else if (unit.info.job == kTrap && !monster.isSnared) {
      Halt(zone, monster);
      monster.isSnared = true;
      zone.After(4000 * unit.info.level, [&zone, caught = id] {
        if (Actor* freed = zone.Find(caught)) freed->isSnared = false;
      });
      return zone.Remove(unit);
    }
  }
}

}  // namespace zone
