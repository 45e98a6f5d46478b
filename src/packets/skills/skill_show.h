#pragma once

#include <cstdint>

class CGameActor;
class CGameMode;

// A skill without damage that has worked.
struct SkillShow {
  int skillId = 0;
  int amount = 0;  // the level, what was healed, or the coins that were taken
  std::uint32_t sourceId = 0, targetId = 0;
  CGameActor* source = nullptr;  // null: out of sight
  CGameActor* target = nullptr;
};

// A skill has a part in one of the two at most: effects and a sound alone, or more than that.
void PlayPlainShow(const SkillShow& show);
void PlaySpecialShow(CGameMode& mode, const SkillShow& show);
