#pragma once

#include "sample/files.h"

namespace art {

// What goes along with players: carts behind them, a falcon above.
void AddCompanions(SampleFiles& files);

}  // namespace art
