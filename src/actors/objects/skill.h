#pragma once

#include <cstdint>

#include "actors/game_actor.h"

// A unit of a skill that lies on the ground.
class CSkill : public CGameActor {
 public:
  explicit CSkill(std::uint32_t unitGid = 0) : m_unitGid(unitGid) {}

  std::uint32_t m_creatorGid = 0, m_unitGid = 0;
};
