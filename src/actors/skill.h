#pragma once

#include <cstdint>

#include "actors/able_to_make_effect.h"

// A unit of a skill that lies on the ground.
class CSkill : public CAbleToMakeEffect {
 public:
  std::uint32_t m_aid = 0;  // the unit's id
};
