#pragma once

#include "base/math3d.h"
#include "base/message_arg.h"

// Everything that stands in the world.
class CGameObject {
 public:
  virtual ~CGameObject() = default;
  virtual bool OnProcess() { return true; }  // false: the world deletes the object
  virtual MsgArg SendMsg(CGameObject* /*sender*/, int /*message*/, MsgArg /*a*/ = 0, MsgArg /*b*/ = 0, MsgArg /*c*/ = 0,
                         MsgArg /*d*/ = 0) {
    return 0;
  }
  virtual void Render(const Matrix& /*view*/) {}
  virtual int Get8Dir(float rotation) const;
};

// A world direction as the camera sees it, 0 to 360 degrees; 0 without a game.
float GetAngleToCamera(float rotation);
