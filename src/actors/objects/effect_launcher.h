#pragma once

#include "actors/able_to_make_effect.h"

// Stands unseen at a point to own one effect for a time. AM_INIT: position, effect id, lifetime, value.
class CDummyEffectLauncher : public CAbleToMakeEffect {
 public:
  static constexpr int kLifetimeWithValue = 333;  // only with this one the effect is told the value

  bool OnProcess() override { return GetElapsedFrames() <= static_cast<float>(m_lifetime); }
  MsgArg SendMsg(CGameObject* sender, int message, MsgArg a = 0, MsgArg b = 0, MsgArg c = 0, MsgArg d = 0) override;

  int m_lifetime = 0;  // frames of 24 ms, although callers take the number from tables of ticks
};
