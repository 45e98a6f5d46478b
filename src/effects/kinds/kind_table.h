#pragma once

#include <span>

#include "effects/kinds/prim_pen.h"
#include "effects/prim_kind_id.h"
#include "effects/routine.h"

namespace fx {

enum KindRule : int {
  kFollows = 1,  // it stays with its master also in frames without a tick
  kPainted = 2,  // scripts choose its colour; the others have their own, or a list of looks
};

struct PrimKind {
  int kind;
  Routine<CEffectPrim> step;
  void (*draw)(CEffectPrim& prim, PrimPen& pen) = nullptr;
  int rules = 0;
};
using PrimKinds = std::span<const PrimKind>;

const PrimKind* FindPrimKind(int kind);  // null: there is no such kind

// Each source of this folder has the rows of its kinds.
#define PRIM_KINDS(theme) PrimKinds theme();
#include "effects/kinds/themes.inc"
#undef PRIM_KINDS

}  // namespace fx
