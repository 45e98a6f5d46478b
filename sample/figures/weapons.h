#pragma once

#include "sample/files.h"

namespace art {

// What the first jobs hold in their hands, and the light that a blow leaves behind.
void AddWeapons(SampleFiles& files);

}  // namespace art
