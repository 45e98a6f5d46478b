#pragma once

#include "sample/files.h"

namespace art {

// Lends the village's figures to all that the client can name and nobody has drawn: later jobs and their mounts,
// companions, strangers and their shots. The figures must be there already.
void AddStandIns(SampleFiles& files);

}  // namespace art
