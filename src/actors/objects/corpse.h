#pragma once

#include "actors/render_object.h"

// The last frame of an actor who has died. It fades away.
class CCorpse : public CRenderObject {
 public:
  CCorpse();
  bool OnProcess() override;
};
