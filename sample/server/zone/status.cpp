// A character's numbers: what they come from, how they grow, and the statuses that bend them.
#include "sample/server/zone/rules.h"
#include "sample/texts/skill_catalog.h"

namespace zone {
namespace {

enum Attribute { kStr, kAgi, kVit, kInt, kDex, kLuk, kAttributes };

// clang-format off
enum Parameter {
  kSpeed = 0, kBaseExp = 1, kJobExp = 2, kHp = 5, kMaxHp = 6, kSp = 7, kMaxSp = 8, kStatusPoints = 9, kLevel = 11,
  kSkillPoints = 12, kFirstAttribute = 13, kMoney = 20, kNextBaseExp = 22, kNextJobExp = 23, kWeight = 24,
  kWeightLimit = 25, kJobLevel = 55,
};
// clang-format on

constexpr int kHighestLevel = 99;  // from which the client shows an aura
constexpr int kHighestJobLevel = 40, kHighestAttribute = 80;

void SendValue(const Player& player, Parameter parameter, int value) {
  const bool isLarge = parameter == kBaseExp || parameter == kJobExp || (parameter >= kMoney && parameter < kWeight);
  player.Send(PacketBuilder(isLarge ? 0x00B1 : 0x00B0).U16(parameter).U32(value));
}

int GetCost(int attribute) { return 1 + attribute / 20; }

int GetBonus(const Player& player, int attribute) {
  const bool isBlessed = player.statuses.contains(kBlessed);
  int bonus = isBlessed && (attribute == kStr || attribute == kInt || attribute == kDex) ? 5 : 0;
  if (attribute == kAgi && player.statuses.contains(kSwift)) bonus += 5;
  for (const auto& [index, item] : player.own.items) {
    if (item.wornAt && attribute == kInt) bonus += std::ranges::count(item.cards, goods::kOwletCard);
    if (item.wornAt && attribute == kVit) bonus += std::ranges::count(item.cards, goods::kMossbackCard);
  }
  return bonus;
}

int GetTotal(const Player& player, int attribute) { return player.info.attr[attribute] + GetBonus(player, attribute); }

void SendExp(const Player& player) {
  SendValue(player, kNextBaseExp, GetNextExp(player.info.level));
  SendValue(player, kNextJobExp, GetNextExp(player.info.jobLevel));
  SendValue(player, kBaseExp, player.info.baseExp);
  SendValue(player, kJobExp, player.info.jobExp);
}

void Raise(Player& player, ByteReader packet) {
  const int parameter = packet.U16(), attribute = parameter - kFirstAttribute;
  CHARACTER_INFO& info = player.info;
  if (attribute < 0 || attribute >= kAttributes) return player.Send(PacketBuilder(0x00BC).U16(parameter).U8(0).U8(0));
  std::uint8_t& value = info.attr[attribute];
  const int before = value;
  for (int steps = packet.U8(); steps > 0 && value < kHighestAttribute && info.statusPoint >= GetCost(value); --steps) {
    info.statusPoint -= GetCost(value++);
  }
  player.Send(PacketBuilder(0x00BC).U16(parameter).U8(value != before).U8(value));
  SendStatus(player);
}

constexpr Request kStatusRequests[] = {{PACKET_CZ_STATUS_UP, Raise},
                                       {PACKET_CZ_REQ_STATUS, [](Player& player, ByteReader) {
                                          player.Send(PacketBuilder(0x00BC).U16(0).U8(0).U8(0));
                                          SendStatus(player);
                                        }}};

}  // namespace

Requests GetStatusRequests() { return kStatusRequests; }

Powers GetPowers(const Player& player) {
  const auto total = [&](int attribute) { return GetTotal(player, attribute); };
  const int level = player.info.level;
  Powers powers{.attack = level + total(kStr) / 2 + (player.statuses.contains(kStout) ? 10 : 0),
                .magic = level + 2 * total(kInt),
                .defence = total(kVit) / 5,
                .hit = total(kDex) / 5,
                .flee = total(kAgi) / 3,
                .critical = total(kLuk) / 2,
                .motion = 540 - 4 * total(kAgi),
                .range = 1,
                .weightLimit = 10000 + 200 * total(kStr)};
  for (const auto& [index, item] : player.own.items) {
    if (!item.wornAt) continue;
    const goods::Item& kind = Describe(item);
    powers.attack += kind.attack + (kind.kind == goods::kWeapon ? 2 * item.refinement : 0);
    powers.defence += kind.defence + (kind.kind == goods::kArmour ? item.refinement : 0);
    if (item.id == goods::kPracticeSword) powers.attack += 3 * GetSkillLevel(player, skills::kSwordPractice);
    if (item.id == goods::kHuntersBow) {
      powers.range = 5 + GetSkillLevel(player, skills::kKeenEyes);
      powers.attack += (total(kDex) - total(kStr)) / 2;  // it takes a sure hand, not a strong one
    }
  }
  return powers;
}

// The levels are left out: the client has them from the character server, and takes one from here for a gain.
void SendStatus(Player& player) {
  CHARACTER_INFO& info = player.info;
  info.maxHp = GetMostHp(info.level, GetTotal(player, kVit));
  info.maxSp = GetMostSp(info.level, GetTotal(player, kInt));
  info.hp = std::min(info.hp, info.maxHp);
  info.sp = std::min(info.sp, info.maxSp);
  info.speed = player.statuses.contains(kSwift) ? 110 : 150;

  const Powers powers = GetPowers(player);
  PacketBuilder block(0x00BD);
  block.U16(info.statusPoint);
  for (const int value : info.attr) block.U8(value).U8(GetCost(value));
  for (const int value : {powers.attack, 0, 0, powers.magic, powers.defence, 0, 0, 0, powers.hit, powers.flee, 0,
                          powers.critical, powers.motion, 0}) {
    block.U16(value);
  }
  player.Send(block);
  for (int i = 0; i < kAttributes; ++i) {
    player.Send(PacketBuilder(0x0141).U32(kFirstAttribute + i).U32(info.attr[i]).U32(GetBonus(player, i)));
  }
  player.Send(PacketBuilder(0x013A).U16(powers.range));
  SendValue(player, kSpeed, info.speed);
  SendValue(player, kMaxHp, info.maxHp);
  SendValue(player, kMaxSp, info.maxSp);
  SendValue(player, kSkillPoints, info.skillPoint);
  SendValue(player, kWeightLimit, powers.weightLimit);
  SendHealth(player);
  SendExp(player);
  // During a trade the client keeps these two itself.
  if (player.trade && player.trade->state >= Trade::kOpen) return;
  SendValue(player, kMoney, info.money);
  SendWeight(player);
}

void SendHealth(const Player& player) {
  SendValue(player, kHp, player.info.hp);
  SendValue(player, kSp, player.info.sp);
}

void SendWeight(const Player& player) { SendValue(player, kWeight, GetWeight(player.own.items)); }

bool Pay(Player& player, std::int64_t amount) {
  const std::int64_t left = player.info.money - amount;
  if (left < 0 || left > kMostMoney) return false;
  player.info.money = static_cast<std::int32_t>(left);
  SendValue(player, kMoney, player.info.money);
  return true;
}

int GetNextExp(int level) { return 10 * level * (level + 1); }

void GainExp(Player& player, int baseExp, int jobExp) {
  CHARACTER_INFO& info = player.info;
  const int level = info.level, jobLevel = info.jobLevel;
  player.Send(PacketBuilder(0x07F6).U32(player.id).U32(baseExp).U16(kBaseExp).U16(0));
  player.Send(PacketBuilder(0x07F6).U32(player.id).U32(jobExp).U16(kJobExp).U16(0));
  for (info.baseExp += baseExp; info.level < kHighestLevel && info.baseExp >= GetNextExp(info.level);) {
    info.baseExp -= GetNextExp(info.level++);
    info.statusPoint += 3;
  }
  for (info.jobExp += jobExp; info.jobLevel < kHighestJobLevel && info.jobExp >= GetNextExp(info.jobLevel);) {
    info.jobExp -= GetNextExp(info.jobLevel++);
    ++info.skillPoint;
  }
  info.baseExp = std::min(info.baseExp, GetNextExp(info.level));
  info.jobExp = std::min(info.jobExp, GetNextExp(info.jobLevel));
  if (info.level == level && info.jobLevel == jobLevel) return SendExp(player);

  SendStatus(player);
  const auto cheer = [&](Parameter parameter, int value, int effect) {
    SendValue(player, parameter, value);
    player.zone.SendAround(player, PacketBuilder(0x019B).U32(player.id).U32(effect), &player);
  };
  if (info.jobLevel != jobLevel) cheer(kJobLevel, info.jobLevel, 1);
  if (info.level == level) return;
  cheer(kLevel, info.level, 0);
  Heal(player, info.maxHp, info.maxSp);
}

void Heal(Player& player, int hp, int sp) {
  if (player.IsDead()) return;
  player.info.hp = std::min(player.info.hp + hp, player.info.maxHp);
  player.info.sp = std::min<int>(player.info.sp + sp, player.info.maxSp);
  SendHealth(player);
}

void ShowStatus(const Player& viewer, Id actor, int status, bool isOn, std::uint32_t ms, int value) {
  viewer.Send(PacketBuilder(0x0983).U16(status).U32(actor).U8(isOn).U32(ms).U32(ms).U32(value).U32(0).U32(0));
}

static void ShowStatusAround(Player& player, int status, bool isOn, std::uint32_t ms) {
  for (const auto& [id, viewer] : player.zone.players) {
    if (id == player.id || viewer.seen.contains(player.id)) ShowStatus(viewer, player.id, status, isOn, ms);
  }
  SendStatus(player);
}

void StartStatus(Player& player, int status, std::uint32_t ms) {
  player.statuses[status] = NowMs() + ms;
  ShowStatusAround(player, status, true, ms);
}

void EndStatus(Player& player, int status) {
  if (player.statuses.erase(status)) ShowStatusAround(player, status, false, 0);
}

}  // namespace zone
