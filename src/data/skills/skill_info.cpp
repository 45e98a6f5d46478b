#include "data/skills/skill_info.h"

#include <algorithm>

#include "data/client_context.h"

SKILL_INFO* FindSkillTreeEntry(int skillId) {
  for (std::list<SKILL_INFO>& tab : CClientContext::GetInstance().m_skillTreeTabs) {
    const auto skill = std::ranges::find(tab, skillId, &SKILL_INFO::m_skillId);
    if (skill != tab.end()) return &*skill;
  }
  return nullptr;
}

namespace {

template <class... Args>
bool Ask(const char* function, const char* signature, const Args&... args) {
  CLuaHost* host = CClientContext::GetInstance().m_luaHost;
  return host && host->CallFunc(function, signature, args...);
}

std::string AskName(const char* function, int skillId, std::string name) {
  Ask(function, "d>s", skillId, &name);
  return name;
}

}  // namespace

std::string GetSkillIdName(int skillId) { return AskName("GetSkillIdName", skillId, "Zero Skill"); }
std::string GetSkillName(int skillId) { return AskName("GetSkillName", skillId, "Unknown-Skill"); }

bool IsLevelUseSkill(int skillId) {
  bool isChosen = false;
  Ask("IsLevelUseSkill", "d>b", skillId, &isChosen);
  return isChosen;
}

std::string SKILL_INFO::GetIdName() const { return GetSkillIdName(m_skillId); }
std::string SKILL_INFO::GetName() const { return GetSkillName(m_skillId); }

int SKILL_INFO::GetLevelUseSpAmount(int level) const {
  int amount = level;
  Ask("GetLevelUseSpAmount", "dd>d", m_skillId, level, &amount);
  return amount;
}
