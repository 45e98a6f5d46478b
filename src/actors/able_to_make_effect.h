#pragma once

#include <list>

#include "actors/render_object.h"

class CQrvEffect;

// An object that effects hang on. The world owns the effects; owner and effect tell each other when they go.
class CAbleToMakeEffect : public CRenderObject {
 public:
  ~CAbleToMakeEffect() override;
  MsgArg SendMsg(CGameObject* sender, int message, MsgArg a = 0, MsgArg b = 0, MsgArg c = 0, MsgArg d = 0) override;
  // Null when the effect is refused. The offset is turned by the angle.
  CQrvEffect* LaunchEffect(int effectId, float x = 0, float y = 0, float z = 0, float angle = 0);
  void StopEffect(int effectId);    // the oldest one with that id
  void RemoveEffect(int effectId);  // all with that id
  bool HasEffect(int effectId) const;
  bool IsOwnedEffect(const CQrvEffect* effect) const;

  int m_isEffect127Launched = 0;
  std::list<CQrvEffect*> m_effectList;
  CQrvEffect* m_slotEffectA = nullptr;
  CQrvEffect* m_slotEffectB = nullptr;

 private:
  void EndEffect(CQrvEffect* effect);
  void ForgetEffect(const CGameObject* effect);
};
