// The creatures of the meadow.
#include "sample/figures/cast.h"
#include "sample/server/zone/rules.h"

namespace zone {
namespace {

struct Species {
  int job;
  Words name;
  int level, hp, attack, exp;
  int speed;  // milliseconds a cell; 0: rooted
  int range;
  bool seeksQuarrel;
  int inMeadow, inVillage;
  int loot, rareLoot;
};

// clang-format off
constexpr Species kSpecies[] = {
    {cast::kMossback,   {"이끼등", "Mossback"},       1,  45,  3,   9, 420, 1, false, 8, 2, goods::kMoss,        goods::kMossbackCard},
    {cast::kAcornling,  {"도토링", "Acornling"},      2,  60,  4,  14, 300, 1, false, 6, 0, goods::kPineCone,    goods::kAcornCap},
    {cast::kPondhopper, {"연못뜀이", "Pondhopper"},   4,  95,  6,  28, 220, 1, false, 4, 0, goods::kWaterLily,   goods::kCopperRing},
    {cast::kPuffcap,    {"폴폴버섯", "Puffcap"},      5, 130,  7,  40, 380, 1, false, 3, 0, goods::kPineCone,    goods::kWreath},
    {cast::kThistlebee, {"엉겅퀴벌", "Thistlebee"},   6,  90,  8,  52, 200, 5, true,  2, 0, goods::kThistleDown, goods::kHuntersBow},
    {cast::kSnapweed,   {"덥석풀", "Snapweed"},       7, 170, 10,  60,   0, 3, true,  2, 0, goods::kRiverStone,  goods::kBoots},
    {cast::kHootling,   {"부엉돌이", "Hootling"},    12, 620, 22, 320, 260, 2, false, 1, 0, goods::kOwletCard,   goods::kHatchet},
};
// clang-format on

const Species& GetSpecies(int job) { return *std::ranges::find(kSpecies, job, &Species::job); }

places::Area GetField(const Species& species) {
  constexpr int kTame = 2, kWild = 6;  // levels
  return species.level <= kTame   ? places::kTameField
         : species.level >= kWild ? places::kWildField
                                  : places::kMonsterField;
}

void Spawn(Zone& zone, const Species& species, const std::string& map) {
  const places::Area area = map == places::kMeadow ? GetField(species) : places::kCrowd;
  const Cell somewhere{area.low.x + zone.Roll(area.high.x - area.low.x),
                       area.low.y + zone.Roll(area.high.y - area.low.y)};
  Actor& monster = zone.Add(Actor::kMonster, species.job, map, zone.FindFreeCell(map, somewhere, 2));
  monster.name = species.name;
  monster.direction = zone.Roll(8);
  monster.info.level = species.level;
  monster.info.hp = monster.info.maxHp = species.hp;
  if (species.speed) monster.info.speed = species.speed;
  monster.nextThought += zone.Roll(4000);
}

bool IsPrey(const Actor& monster, const Player& player, int distance) {
  return player.hasMap && player.map == monster.map && !player.IsDead() && !player.statuses.contains(kLyingLow) &&
         Distance(monster.cell, player.cell) <= distance;
}

}  // namespace

void AddMonsters(Zone& zone, const std::string& map) {
  for (const Species& species : kSpecies) {
    const int count = map == places::kMeadow ? species.inMeadow : map == places::kVillage ? species.inVillage : 0;
    for (int i = 0; i < count; ++i) Spawn(zone, species, map);
  }
}

Words GetMonsterName(int job) { return GetSpecies(job).name; }
int GetMonsterLoot(int job) { return GetSpecies(job).loot; }

void SendMonsterSheet(const Player& player, int job) {
  constexpr int kSmall = 0, kAnimal = 2, kEarth = 2;
  const Species& species = GetSpecies(job);
  PacketBuilder sheet(PACKET_ZC_MONSTER_SHEET);
  sheet.U16(job).U16(species.level).U16(kSmall).U32(species.hp).U16(0).U16(kAnimal).U16(0).U16(kEarth);
  for (int element = 0; element < 9; ++element) sheet.U8(100);
  player.Send(sheet);
}

void Wander(Zone& zone, Actor& actor) {
  actor.nextThought = NowMs() + 3000 + zone.Roll(6000);
  Walk(zone, actor, zone.FindFreeCell(actor.map, actor.home, 5));
}

void Approach(Zone& zone, Actor& actor, const Actor& other) {
  const auto toward = [](int from, int to) { return (from < to) - (to < from); };
  const Cell beside{other.cell.x + toward(other.cell.x, actor.cell.x),
                    other.cell.y + toward(other.cell.y, actor.cell.y)};
  if (actor.IsWalking() && Cell{actor.path.m_cells.back().x, actor.path.m_cells.back().y} == beside) return;
  if (!Walk(zone, actor, beside)) Walk(zone, actor, other.cell);
}

void MoveMonster(Zone& zone, Actor& monster) {
  constexpr int kNotices = 5, kGivesUp = 14, kMotion = 700;
  const Species& species = GetSpecies(monster.info.job);
  Player* prey = zone.FindPlayer(monster.target);
  if (prey && !IsPrey(monster, *prey, kGivesUp)) prey = nullptr;
  for (auto& [id, player] : zone.players) {
    if (!prey && species.seeksQuarrel && IsPrey(monster, player, kNotices)) prey = &player;
  }
  monster.target = prey ? prey->id : 0;
  monster.nextThought = NowMs() + 300;
  const bool canWalk = species.speed && !monster.isSnared;
  if (!prey) {
    if (canWalk) Wander(zone, monster);
  } else if (Distance(monster.cell, prey->cell) > species.range) {
    if (canWalk) Approach(zone, monster, *prey);
  } else if (HasPassed(monster.nextBlow)) {
    Halt(zone, monster);
    Strike(zone, monster, *prey, species.attack, kMotion);
  }
}

void Slay(Zone& zone, Actor& monster, Player* winner) {
  const Species& species = GetSpecies(monster.info.job);
  if (zone.Roll(100) < 80) DropLoot(zone, monster, {species.loot});
  if (zone.Roll(100) < 20) {
    Item rare{species.rareLoot};
    if (!IsPile(rare)) {
      rare.isIdentified = false;
      rare.isDamaged = zone.Roll(3) == 0;
    }
    DropLoot(zone, monster, rare);
  }
  ReplaceMonster(zone, monster, Zone::kDied);
  if (!winner) return;
  ShareExp(*winner, species.exp, species.exp);
  CountKill(*winner, species.job);
  if (species.job != cast::kHootling) return;
  zone.SendAround(*winner, PacketBuilder(0x010C).U32(winner->id));
  winner->Send(PacketBuilder(0x010B).U32(species.exp));
}

void ReplaceMonster(Zone& zone, Actor& monster, Zone::Exit exit) {
  constexpr std::uint32_t kAbsence = 12000;
  zone.Remove(monster, exit);
  zone.After(kAbsence, [&zone, job = monster.info.job, map = monster.map] { Spawn(zone, GetSpecies(job), map); });
}

}  // namespace zone
