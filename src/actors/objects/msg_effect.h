#pragma once

#include "actors/able_to_make_effect.h"

class CGameActor;

// A sprite that hangs on an actor: a cart, a falcon, a mark, an emotion, a digit of a number.
class CMsgEffect : public CAbleToMakeEffect {
 public:
  CGameActor* m_owner = nullptr;  // he tells it when he goes
  int m_kind = 0;
};
