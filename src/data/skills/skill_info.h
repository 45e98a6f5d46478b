#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

struct SKILL_INFO {
  std::uint32_t m_isValid = 0;  // 0 in the record that look-ups give when they find nothing
  int m_skillId = 0, m_targetType = 0, m_level = 0, m_spCost = 0, m_upgradable = 0, m_attackRange = 0;
  std::string m_idName = "Unknown-Skill";
  int m_treePos = 0;  // in the skill tree, seven a row; -1 outside
  int m_maxLevel = 0, m_treeValue = 0;
  std::vector<std::pair<int, int>> m_needSkills;  // skill, level

  std::string GetIdName() const;
  std::string GetName() const;
  int GetLevelUseSpAmount(int level) const;
};

inline constexpr int kFirstGuildSkill = 10000;

// The skill's entry in the tabs of the player's skill tree; null when it has none.
SKILL_INFO* FindSkillTreeEntry(int skillId);

std::string GetSkillIdName(int skillId);
std::string GetSkillName(int skillId);
bool IsLevelUseSkill(int skillId);  // the player may choose the level
