// Which skills the player, his companions and his guild have.
#include <algorithm>
#include <list>

#include "data/client_context.h"
#include "data/context/tell_window.h"
#include "packets/routes.h"
#include "ui/window_id.h"

namespace {

constexpr std::size_t kSkillRecord = 37;

void ReadSkillValues(SKILL_INFO& skill, Packet record) {
  skill.m_skillId = record.U16(0);
  skill.m_targetType = record.I32(2);
  skill.m_level = record.I16(6);
  skill.m_spCost = record.I16(8);
  skill.m_attackRange = record.I16(10);
}

SKILL_INFO ReadSkillRecord(Packet record) {
  SKILL_INFO skill;
  skill.m_isValid = 1;
  ReadSkillValues(skill, record);
  skill.m_upgradable = record.U8(36);
  skill.m_idName = skill.GetIdName();
  return skill;
}

bool IsKnownSkillId(int id) {
  return (id > 0 && id < CClientContext::kSkills) || CClientContext::IsHomunSkillId(id) ||
         CClientContext::IsMerSkillId(id);
}

void FillSkillList(Packet packet, bool (CClientContext::*add)(const SKILL_INFO&, bool)) {
  CClientContext& context = CClientContext::GetInstance();
  for (const Packet record : packet.Records(4, kSkillRecord)) {
    if (!IsKnownSkillId(record.U16(0))) continue;
    SKILL_INFO skill = ReadSkillRecord(record);
    context.OnSkillRecordChanged(skill);
    (context.*add)(skill, false);
  }
}

// Who has a spouse and no child.
bool MayAdoptChild(const std::list<SKILL_INFO>& skills) {
  constexpr int kOfMarried = 336, kOfChildren = 409, kOfParents = 410;
  const auto has = [&](int id) { return std::ranges::count(skills, id, &SKILL_INFO::m_skillId) != 0; };
  return has(kOfMarried) && !has(kOfChildren) && !has(kOfParents);
}

void OnOwnSkillList(CGameMode&, Packet packet) {
  CClientContext& context = CClientContext::GetInstance();
  context.m_skillList.clear();
  context.InitSkillTree();
  FillSkillList(packet, &CClientContext::AddOrUpdateSkill);
  context.m_canAdopt = MayAdoptChild(context.m_skillList);
  context.RefreshSkillWnds();
}

void OnHomunSkillList(CGameMode&, Packet packet) {
  CClientContext& context = CClientContext::GetInstance();
  context.m_homunSkillList.clear();
  FillSkillList(packet, &CClientContext::AddOrUpdateHomunSkill);
  context.RefreshHomunSkillWnds();
}

void OnMercenarySkillList(CGameMode&, Packet packet) {
  CClientContext& context = CClientContext::GetInstance();
  context.m_merSkillList.clear();
  FillSkillList(packet, &CClientContext::AddOrUpdateMerSkill);
  context.RefreshMerSkillWnds();
}

void OnGuildSkillList(CGameMode& mode, Packet packet) {
  constexpr int kLastGuildSkill = 10015;
  CClientContext& context = CClientContext::GetInstance();
  mode.m_skillUpSent = 0;
  context.m_guildSkillList.clear();
  for (const Packet record : packet.Records(6, kSkillRecord)) {
    if (record.U16(0) < kFirstGuildSkill || record.U16(0) > kLastGuildSkill) continue;
    SKILL_INFO skill = ReadSkillRecord(record);
    skill.m_attackRange = 0;
    context.AddOrUpdateGuildSkill(skill);
  }
  context.m_guildSkillPoint = packet.I16(4);
  context.InvalidateAllWindows();
  RefreshWindow(kWndGuildSkill);
}

void OnSkillChanged(CGameMode& mode, Packet packet) {
  CClientContext& context = CClientContext::GetInstance();
  mode.m_skillUpSent = 0;
  SKILL_INFO skill = context.GetSkillById(packet.U16(2));
  ReadSkillValues(skill, packet.Slice(2));
  skill.m_upgradable = packet.U8(14);
  context.OnSkillRecordChanged(skill);
  if (CClientContext::IsHomunSkillId(skill.m_skillId)) {
    context.AddOrUpdateHomunSkill(skill, true);
  } else if (CClientContext::IsMerSkillId(skill.m_skillId)) {
    context.AddOrUpdateMerSkill(skill, true);
  } else {
    context.AddOrUpdateSkillWithType(skill, true);
  }
}

void OnSkillLearned(CGameMode&, Packet packet) {
  const SKILL_INFO skill = ReadSkillRecord(packet.Slice(2));
  CClientContext::GetInstance().BeginSkillLevelTransition(skill);
  CClientContext::GetInstance().AddOrUpdateSkill(skill, true);
}

// An item lends it for one use, at once.
void OnSkillLent(CGameMode& mode, Packet packet) {
  SKILL_INFO skill = ReadSkillRecord(packet.Slice(2));
  CClientContext::GetInstance().AddOrUpdateAddedSkill(skill);
  mode.SendMsg(MM_START_SKILL, ToMsgArg(&skill), skill.m_level, 1);
}

void OnSkillLost(CGameMode&, Packet packet) {
  CClientContext& context = CClientContext::GetInstance();
  std::erase_if(context.m_skillList, [=](const SKILL_INFO& skill) { return skill.m_skillId == packet.U16(2); });
  context.EndSkillLevelTransition(packet.U16(2));
  for (std::list<SKILL_INFO>& tab : context.m_skillTreeTabs) {
    const auto skill = std::ranges::find(tab, packet.U16(2), &SKILL_INFO::m_skillId);
    if (skill == tab.end()) continue;
    tab.erase(skill);
    return context.RefreshSkillWnds();
  }
  context.RemoveExtraTreeSkill(packet.U16(2));
}

constexpr Route kSkillListRoutes[] = {
    {0x010F, OnOwnSkillList}, {0x0235, OnHomunSkillList}, {0x029D, OnMercenarySkillList}, {0x0162, OnGuildSkillList},
    {0x07E1, OnSkillChanged}, {0x0111, OnSkillLearned},   {0x0147, OnSkillLent},          {0x0441, OnSkillLost},
};

}  // namespace

Routes GetSkillListRoutes() { return kSkillListRoutes; }
