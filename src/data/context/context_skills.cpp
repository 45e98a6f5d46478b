#include <algorithm>

#include "data/client_context.h"
#include "data/context/tell_window.h"
#include "ui/window_id.h"

namespace {

using SkillList = std::list<SKILL_INFO>;

SKILL_INFO ById(const SkillList& skills, int id) {
  const auto skill = std::ranges::find(skills, id, &SKILL_INFO::m_skillId);
  return skill != skills.end() ? *skill : SKILL_INFO();
}

SKILL_INFO ByIndex(const SkillList& skills, int position) {
  if (position < 0 || position >= static_cast<int>(skills.size())) return {};
  return *std::next(skills.begin(), position);
}

// What a list takes of the server's news about a skill that it has.
enum News { kLevelOnly, kLevelAndRange, kAll };

void Update(SKILL_INFO& known, const SKILL_INFO& skill, News news) {
  known.m_level = skill.m_level;
  known.m_spCost = skill.m_spCost;
  known.m_upgradable = skill.m_upgradable;
  if (news != kLevelOnly) known.m_attackRange = skill.m_attackRange;
  if (news == kAll) known.m_targetType = skill.m_targetType;
}

// True when the skill is new in the list.
bool AddOrUpdate(SkillList& skills, const SKILL_INFO& skill, News news) {
  const auto known = std::ranges::find(skills, skill.m_skillId, &SKILL_INFO::m_skillId);
  if (known == skills.end()) {
    skills.push_back(skill);
    return true;
  }
  Update(*known, skill, news);
  return false;
}

constexpr int kFirstHomunSkill = 8000, kFirstMerSkill = 8200;

int GetLevel(const std::vector<int>& levels, int index) {
  return index >= 0 && index < static_cast<int>(levels.size()) ? levels[index] : 0;
}

void SetLevel(std::vector<int>& levels, int index, int level) {
  if (index >= 0 && index < static_cast<int>(levels.size())) levels[index] = level;
}

// The n-th job of the line that leads to the player's.
int GetInheritJobAt(CLuaHost& host, int position) {
  const int job = host.GetTableInt("JobInheritTable", position);
  const int other = host.GetTableInt("JOB_INHERIT_LIST2", job);
  return other != -1 ? other : job;
}

}  // namespace

// ---- Look-ups ----

SKILL_INFO CClientContext::GetSkillBySkillId(int id) const { return ById(m_skillList, id); }
SKILL_INFO CClientContext::GetHomunSkillById(int id) const { return ById(m_homunSkillList, id); }
SKILL_INFO CClientContext::GetMerSkillById(int id) const { return ById(m_merSkillList, id); }
SKILL_INFO CClientContext::GetAddedSkillById(int id) const { return ById(m_addedSkillList, id); }

SKILL_INFO CClientContext::GetSkillById(int id) const {
  return ById(IsHomunSkillId(id) ? m_homunSkillList : IsMerSkillId(id) ? m_merSkillList : m_skillList, id);
}

SKILL_INFO CClientContext::GetSkillByIndex(int position) const { return ByIndex(m_skillList, position); }
SKILL_INFO CClientContext::GetGuildSkillByIndex(int position) const { return ByIndex(m_guildSkillList, position); }
SKILL_INFO CClientContext::GetHomunSkillByIndex(int position) const { return ByIndex(m_homunSkillList, position); }
SKILL_INFO CClientContext::GetMerSkillByIndex(int position) const { return ByIndex(m_merSkillList, position); }

bool CClientContext::IsHomunSkillId(int id) { return id >= kFirstHomunSkill && id <= 8044; }

bool CClientContext::IsMerSkillId(int id) { return (id >= kFirstMerSkill && id <= 8240) || (id >= 8400 && id <= 8442); }

// ---- News from the server ----

bool CClientContext::AddOrUpdateSkill(const SKILL_INFO& skill, bool isRefreshed) {
  UpdateSkillTreeEntry(skill);
  const bool isNew = AddOrUpdate(m_skillList, skill, kLevelAndRange);
  if (isRefreshed) RefreshSkillWnds();
  return isNew;
}

bool CClientContext::AddOrUpdateSkillWithType(const SKILL_INFO& skill, bool isRefreshed) {
  UpdateSkillTreeEntry(skill);
  const bool isNew = AddOrUpdate(m_skillList, skill, kAll);
  if (isRefreshed) RefreshSkillWnds();
  return isNew;
}

bool CClientContext::AddOrUpdateHomunSkill(const SKILL_INFO& skill, bool isRefreshed) {
  const bool isNew = AddOrUpdate(m_homunSkillList, skill, kAll);
  if (isRefreshed) RefreshHomunSkillWnds();
  return isNew;
}

bool CClientContext::AddOrUpdateMerSkill(const SKILL_INFO& skill, bool isRefreshed) {
  const bool isNew = AddOrUpdate(m_merSkillList, skill, kAll);
  if (isRefreshed) RefreshMerSkillWnds();
  return isNew;
}

bool CClientContext::AddOrUpdateAddedSkill(const SKILL_INFO& skill) {
  return AddOrUpdate(m_addedSkillList, skill, kLevelOnly);
}

bool CClientContext::AddOrUpdateGuildSkill(const SKILL_INFO& skill) {
  return AddOrUpdate(m_guildSkillList, skill, kLevelAndRange);
}

// ---- The skill tree ----

// The scripts fill the tabs job by job, from the first one to the player's own.
void CClientContext::InitSkillTree() {
  int jobs = 0;
  if (!m_luaHost || !m_luaHost->CallFunc("GetInheritJob", "d>d", m_job, &jobs) || jobs == -1) return;
  for (SkillList& tab : m_skillTreeTabs) tab.clear();
  m_skillTreeEntries.clear();
  for (int n = jobs; n >= 1; --n) {
    const int job = GetInheritJobAt(*m_luaHost, n);
    const bool hasNext = job != 0 && GetInheritJobAt(*m_luaHost, n + 1) != 0;
    m_luaHost->CallFunc("InitSkillTreeView", "dd", job, hasNext);
  }
}

void CClientContext::UpdateSkillTreeEntry(const SKILL_INFO& skill) {
  SKILL_INFO* entry = FindSkillTreeEntry(skill.m_skillId);
  if (!entry) {
    if (skill.m_isValid) AddOrUpdateExtraTreeSkill(skill);
    return;
  }
  Update(*entry, skill, kAll);
  if (skill.m_level != 0 && IsLevelUseSkill(skill.m_skillId)) {
    const int chosen = GetSkillUseLevel(skill.m_skillId);
    if (chosen <= 0 || chosen > skill.m_level) SetSkillUseLevel(skill.m_skillId, skill.m_level);
  }
  RefreshSkillWnds();
}

void CClientContext::AddOrUpdateExtraTreeSkill(const SKILL_INFO& skill) {
  const auto known = std::ranges::find(m_skillTreeEntries, skill.m_skillId, &SKILL_INFO::m_skillId);
  if (known != m_skillTreeEntries.end()) {
    Update(*known, skill, kAll);
    RefreshSkillWnds();
  } else if (skill.m_isValid) {
    SKILL_INFO& added = m_skillTreeEntries.emplace_back(skill);
    added.m_treePos = -1;
    added.m_treeValue = 0;
  }
}

void CClientContext::RemoveExtraTreeSkill(int skillId) {
  const auto skill = std::ranges::find(m_skillTreeEntries, skillId, &SKILL_INFO::m_skillId);
  if (skill == m_skillTreeEntries.end()) return;
  m_skillTreeEntries.erase(skill);
  RefreshSkillWnds();
}

// ---- The levels at which the player uses skills ----

void CClientContext::SetSkillUseLevel(int id, int level) {
  if (id > kFirstGuildSkill) {
    SetLevel(m_guildSkillUseLevels, id - kFirstGuildSkill, level);
  } else if (id > 0) {
    SetLevel(m_skillUseLevels, id, level);
  }
}

int CClientContext::GetSkillUseLevel(int id) const {
  if (id > kFirstGuildSkill) return GetLevel(m_guildSkillUseLevels, id - kFirstGuildSkill);
  if (IsHomunSkillId(id)) return GetHomunSkillUseLevel(id);
  return id > 0 ? GetLevel(m_skillUseLevels, id) : 0;
}

int CClientContext::GetAnySkillUseLevel(int id) const {
  return IsMerSkillId(id) ? GetMerSkillUseLevel(id) : GetSkillUseLevel(id);
}

void CClientContext::SetHomunSkillUseLevel(int id, int level) {
  SetLevel(m_homunSkillUseLevels, id - kFirstHomunSkill, level);
}

int CClientContext::GetHomunSkillUseLevel(int id) const {
  return GetLevel(m_homunSkillUseLevels, id - kFirstHomunSkill);
}

void CClientContext::SetMerSkillUseLevel(int id, int level) {
  SetLevel(m_merSkillUseLevels, id - kFirstMerSkill, level);
}

int CClientContext::GetMerSkillUseLevel(int id) const { return GetLevel(m_merSkillUseLevels, id - kFirstMerSkill); }

// ---- Windows that show skills ----

void CClientContext::RefreshSkillWnds() {
  for (const int window : {kWndNewSkillList, kWndShortCut, kWndQuikSlot}) RefreshWindow(window);
}

void CClientContext::RefreshHomunSkillWnds() {
  for (const int window : {kWndSkillListHomun, kWndShortCut}) RefreshWindow(window);
}

void CClientContext::RefreshMerSkillWnds() {
  for (const int window : {kWndSkillListMer, kWndShortCut}) RefreshWindow(window);
}

// ---- Level transitions ----
// The player plans some levels at once and the server grants them one by one. Until it has granted the last one, the
// skill shows the level that was asked for.

void CClientContext::BeginSkillLevelTransition(const SKILL_INFO& skill) {
  const SKILL_INFO* entry = FindSkillTreeEntry(skill.m_skillId);
  if (!entry || entry->m_level >= skill.m_level || skill.m_level <= 0) return;
  m_skillLevelTransitions[skill.m_skillId] = {entry->m_level, skill.m_level};
  m_skillTransitionMarks[skill.m_skillId] = 1;
}

void CClientContext::OnSkillRecordChanged(SKILL_INFO& skill) {
  if (const auto transition = m_skillLevelTransitions.find(skill.m_skillId);
      transition != m_skillLevelTransitions.end()) {
    auto& [from, to] = transition->second;
    if (skill.m_level == from || skill.m_level > to) {
      m_finishedTransitions.push_back(skill.m_skillId);
    } else if (from < skill.m_level && skill.m_level < to) {
      from = skill.m_level;
      skill.m_level = to;
    }
  }
  FlushFinishedTransitions();
}

void CClientContext::ApplySkillLevelTransition(const SKILL_INFO& planned, SKILL_INFO& current) {
  const auto transition = m_skillLevelTransitions.find(current.m_skillId);
  if (transition == m_skillLevelTransitions.end()) return;
  const auto [from, to] = transition->second;
  current.m_level = from;
  if (planned.m_level == to) m_finishedTransitions.push_back(current.m_skillId);
}

void CClientContext::GetSkillTransitionLevel(int& level, int skillId, int askingId) {
  const auto transition = m_skillLevelTransitions.find(askingId);
  if (transition == m_skillLevelTransitions.end()) return;
  // The skill itself is told only once.
  if (askingId != skillId || m_skillTransitionMarks.erase(askingId)) level = transition->second.first;
}

void CClientContext::EndSkillLevelTransition(int id) {
  m_skillLevelTransitions.erase(id);
  m_skillTransitionMarks.erase(id);
}

void CClientContext::FlushFinishedTransitions() {
  for (const int id : m_finishedTransitions) EndSkillLevelTransition(id);
  m_finishedTransitions.clear();
}

void CClientContext::ResetFirstTransitionLevel() {
  if (!m_skillLevelTransitions.empty()) m_skillLevelTransitions.begin()->second.first = 0;
}
