#pragma once

#include <map>

struct SKILL_INFO;

// The levels that the player has chosen in the skill tree and not yet asked the server for.
class SkillPlan {
 public:
  bool IsEmpty() const { return m_added.empty(); }
  int GetAdded(int skillId) const;
  int GetPointsLeft() const;
  bool Meets(int skillId, int level) const;     // learned or planned that far
  bool CanGrow(const SKILL_INFO& skill) const;  // if there is a point for it
  bool MayRaise(const SKILL_INFO& skill) const { return GetPointsLeft() > 0 && CanGrow(skill); }

  void Raise(const SKILL_INFO& skill);
  void Apply();  // a request for each level; what a skill needs goes before it
  void Clear() { m_added.clear(); }

 private:
  void Request(int skillId);

  std::map<int, int> m_added;  // levels by skill
};
