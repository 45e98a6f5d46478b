// Learning skills and using them.
#include "sample/server/zone/rules.h"
#include "sample/texts/skill_catalog.h"

namespace zone {
namespace {

bool IsOfJob(const skills::Skill& skill, int job) {
  constexpr int kFirstLaterJob = 7;
  constexpr int kGrewOutOf[] = {1, 4};
  const bool isLater = job >= kFirstLaterJob && job < kFirstLaterJob + std::ssize(kGrewOutOf);
  return skill.job == 0 || skill.job == job || (isLater && skill.job == kGrewOutOf[job - kFirstLaterJob]);
}

bool MayRise(const Player& player, const skills::Skill& skill) {
  return IsOfJob(skill, player.info.job) && GetSkillLevel(player, skill.id) < skill.maxLevel &&
         GetSkillLevel(player, skill.neededSkill) >= skill.neededLevel;
}

void Learn(Player& player, ByteReader packet) {
  const skills::Skill* skill = skills::Find(packet.U16());
  if (!skill) return;
  if (player.info.skillPoint > 0 && MayRise(player, *skill)) {
    --player.info.skillPoint;
    ++player.own.skills[skill->id];
  }
  const int level = GetSkillLevel(player, skill->id);
  PacketBuilder record(0x010E);
  player.Send(record.U16(skill->id).U16(level).U16(skill->GetSp(level)).U16(skill->range).U8(MayRise(player, *skill)));
  SendSkills(player);  // others may have come within reach
  SendStatus(player);
}

constexpr Request kSkillRequests[] = {{PACKET_CZ_SKILL_UP, Learn}};

}  // namespace

Requests GetSkillRequests() { return kSkillRequests; }

int GetSkillLevel(const Player& player, int skill) {
  const auto known = player.own.skills.find(skill);
  return known == player.own.skills.end() ? 0 : known->second;
}

PacketBuilder& PutSkill(PacketBuilder& packet, int id, int target, int level, int sp, int range, bool mayRise) {
  return packet.U16(id).U32(target).U16(level).U16(sp).U16(range).Text("", 24).U8(mayRise);
}

PacketBuilder& PutFixedSkill(PacketBuilder& packet, int id) {
  return PutSkill(packet, id, skills::Find(id)->target, 1, 0, skills::Find(id)->range, false);
}

void SendSkills(const Player& player) {
  PacketBuilder list(0x010F);
  for (const skills::Skill& skill : skills::kSkills) {
    const int level = GetSkillLevel(player, skill.id);
    const bool mayRise = MayRise(player, skill);
    if (level > 0 || mayRise) PutSkill(list, skill.id, skill.target, level, skill.GetSp(level), skill.range, mayRise);
  }
  player.Send(list);
}

}  // namespace zone
