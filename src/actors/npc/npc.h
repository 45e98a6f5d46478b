#pragma once

#include "actors/game_actor.h"

// People, monsters and companions that are drawn from one sprite.
class CNpc : public CGameActor {
 public:
  bool OnProcess() override { return ProcessState(); }
};
