#pragma once

#include "actors/render_object.h"

// The marker on the ground where the player has clicked.
class CMousePointer : public CRenderObject {
 public:
  enum Message : int {
    kShowAt = 1,  // a Vec2 with the world's x and z; not 0: in red
    kHideIn = 2,  // ticks; 0: at once
  };

  CMousePointer();
  bool OnProcess() override;
  MsgArg SendMsg(CGameObject* sender, int message, MsgArg a = 0, MsgArg b = 0, MsgArg c = 0, MsgArg d = 0) override;

  int m_showTicks = 0;  // 0: until it is hidden
};
