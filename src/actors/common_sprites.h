#pragma once

#include <memory>

#include "actors/sprite_layer.h"

// The sprites that any object may need, looked up once and held as long as there is an object.
class CommonSprites {
 public:
  static std::shared_ptr<CommonSprites> Share();
  const SpriteFiles& GetDisguise();  // the monster of the day

  SpriteFiles m_nobody;  // what an object shows until it is given a sprite
  SpriteFiles m_shadow;

 private:
  SpriteFiles m_disguise;
  int m_disguiseJob = 0;
  std::uint32_t m_dateTick = 0;  // when the calendar was read last
};
