#pragma once

#include <memory>

#include "actors/able_to_make_effect.h"

class CGameActor;

// The client makes none of these. Each starts with AM_INIT and a position.

// The sprite of a hit, played once; in red when the second argument isn't 0.
class CBlowEffect : public CRenderObject {
 public:
  CBlowEffect();
  bool OnProcess() override;
  MsgArg SendMsg(CGameObject* sender, int message, MsgArg a = 0, MsgArg b = 0, MsgArg c = 0, MsgArg d = 0) override;
};

// A digit that rises and fades. After the position come the digit and its shift.
class CNumEffect : public CRenderObject {
 public:
  CNumEffect();
  bool OnProcess() override;
  MsgArg SendMsg(CGameObject* sender, int message, MsgArg a = 0, MsgArg b = 0, MsgArg c = 0, MsgArg d = 0) override;

  float m_startY = 0;
};

// A bump that rises from the ground and sinks again.
class CGndRiser : public CAbleToMakeEffect {
 public:
  ~CGndRiser() override;
  bool OnProcess() override;
  MsgArg SendMsg(CGameObject* sender, int message, MsgArg a = 0, MsgArg b = 0, MsgArg c = 0, MsgArg d = 0) override;
  void Render(const Matrix& /*view*/) override {}

  int m_duration = 0;
  Point m_groundCell;

 private:
  void SetBump(float offset) const;
};

class CMasterChaser : public CRenderObject {};

// Tells by the job's number alone, and so never makes a 3D model; null for numbers that no actor has. The client asks
// CGameMode::NewActorByJob instead.
std::unique_ptr<CGameActor> NewSpriteActor(int job);
