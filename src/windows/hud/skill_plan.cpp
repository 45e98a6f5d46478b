#include "windows/hud/skill_plan.h"

#include <algorithm>

#include "app/modes/mode_messages.h"
#include "data/client_context.h"
#include "windows/items/item_drops.h"

namespace {

SKILL_INFO GetTreeSkill(int skillId) {
  const SKILL_INFO* entry = FindSkillTreeEntry(skillId);
  return entry ? *entry : CClientContext::GetInstance().GetSkillBySkillId(skillId);
}

// Without the levels that are only lent, by what the character wears for one.
int GetOwnLevel(const SKILL_INFO& skill) {
  int level = skill.m_level;
  CClientContext::GetInstance().GetSkillTransitionLevel(level, 0, skill.m_skillId);
  return level;
}

}  // namespace

int SkillPlan::GetAdded(int skillId) const {
  const auto planned = m_added.find(skillId);
  return planned != m_added.end() ? planned->second : 0;
}

int SkillPlan::GetPointsLeft() const {
  int points = CClientContext::GetInstance().m_skillPoint;
  for (const auto& [skillId, levels] : m_added) points -= levels;
  return points;
}

bool SkillPlan::Meets(int skillId, int level) const {
  return GetOwnLevel(GetTreeSkill(skillId)) + GetAdded(skillId) >= level;
}

bool SkillPlan::CanGrow(const SKILL_INFO& skill) const {
  if (skill.m_treePos < 0) return skill.m_upgradable;
  return !Meets(skill.m_skillId, skill.m_maxLevel) &&
         std::ranges::all_of(skill.m_needSkills, [this](const auto& need) { return Meets(need.first, need.second); });
}

void SkillPlan::Raise(const SKILL_INFO& skill) {
  if (MayRaise(skill)) ++m_added[skill.m_skillId];
}

void SkillPlan::Apply() {
  while (!IsEmpty()) Request(m_added.begin()->first);
}

void SkillPlan::Request(int skillId) {
  const int added = GetAdded(skillId);
  if (!m_added.erase(skillId)) return;
  SKILL_INFO current = GetTreeSkill(skillId), planned = current;
  planned.m_level = GetOwnLevel(current) + added;
  for (const auto& [needed, level] : planned.m_needSkills) Request(needed);
  CClientContext::GetInstance().ApplySkillLevelTransition(planned, current);
  for (int level = current.m_level; level < planned.m_level; ++level) AskServer(MM_SKILL_UP, skillId);
}
