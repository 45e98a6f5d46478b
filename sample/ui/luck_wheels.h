#pragma once

#include "sample/files.h"

namespace art {

// The machines of taming and collecting: wheels of fortune.
void AddLuckWheels(SampleFiles& files);

}  // namespace art
