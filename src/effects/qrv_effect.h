#pragma once

#include "actors/render_object.h"

class CAbleToMakeEffect;

// One visual effect: lives while its frame count is below its duration.
class CQrvEffect : public CRenderObject {
 public:
  ~CQrvEffect() override;
  void Init(CAbleToMakeEffect* owner, int effectId, float x, float y, float z);
  bool OnProcess() override;

  CAbleToMakeEffect* m_master = nullptr;  // null: the owner is gone, and the effect ends
  int m_effectId = 0;
  int m_stateCnt = 0;
  int m_duration = 0;
  Vec3 m_launchArg;            // the place beside the owner
  float m_makerParam[4] = {};  // of the map's record
};
