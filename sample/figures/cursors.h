#pragma once

#include "sample/files.h"

namespace art {

// "cursors.spr" and "cursors.act": what the mouse pointer says about the thing under it.
void AddCursors(SampleFiles& files);

}  // namespace art
