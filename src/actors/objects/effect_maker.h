#pragma once

#include "actors/able_to_make_effect.h"

// A place on the map that starts its effect again and again while the player is near.
class CEffectMaker : public CAbleToMakeEffect {
 public:
  bool OnProcess() override;
  MsgArg SendMsg(CGameObject* sender, int message, MsgArg a = 0, MsgArg b = 0, MsgArg c = 0, MsgArg d = 0) override;
  void Render(const Matrix& /*view*/) override {}

  int m_counter = 360, m_period = 360;  // ticks since the last start and between two
  int m_effectId = -1;
  float m_params[4] = {};
};
