#pragma once

#include "sample/paint/canvas.h"

namespace art {

// The game's name in golden letters of this height, with a dark edge.
Canvas DrawLogo(float letterHeight);

}  // namespace art
