#pragma once

#include "sample/files.h"

namespace art {

// The people who live in the village, and its signpost.
void AddVillagers(SampleFiles& files);

}  // namespace art
