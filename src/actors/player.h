#pragma once

#include "actors/game_actor.h"

// The actor of the signed-in character.
class CPlayer : public CGameActor {
 public:
  CPlayer();
  bool OnProcess() override;
};
