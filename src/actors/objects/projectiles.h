#pragma once

#include <cstdint>

#include "actors/render_object.h"

// An arrow or a monster's bullet. Delays are pointers to a float, in frames of 24 ms, or null.
//   AM_INIT:  where it starts, the target's id, the delay, the attacker's job
//   AM_PLACE: where it starts, where it flies to, the delay
class CArrowEffect : public CRenderObject {
 public:
  bool OnProcess() override;
  MsgArg SendMsg(CGameObject* sender, int message, MsgArg a = 0, MsgArg b = 0, MsgArg c = 0, MsgArg d = 0) override;

  Vec3 m_startPos, m_velocity, m_targetPos;
  float m_speedFactor = 0;  // above 1 for a short shot
  float m_delay = 0;
  std::uint32_t m_targetGid = 0;  // 0: it flies to m_targetPos
  int m_frameCount = 0;

 private:
  bool Launch();
};

// A plant's attack, played once where its target stands. AM_INIT: the target's id, the delay, the attacker's job.
class CMandraAttackEffect : public CRenderObject {
 public:
  CMandraAttackEffect();
  bool OnProcess() override;
  MsgArg SendMsg(CGameObject* sender, int message, MsgArg a = 0, MsgArg b = 0, MsgArg c = 0, MsgArg d = 0) override;

  float m_delay = 0;
};
